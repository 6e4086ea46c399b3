/*
 * Fills the designer's form with a banner, a tip and a percentage.
 */
#include "ui/CustomUI/wqloading.h"

#include "ui_wqloading.h"

WqLoading::WqLoading(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::WqLoading>())
{
    ui->setupUi(this);
    setFixedSize(size());
}

// Defined here because the unique_ptr needs the complete Ui class.
WqLoading::~WqLoading() = default;

void WqLoading::setBanner(const QPixmap& banner)
{
    // A banner 400 pixels wide at a ratio of 2 takes up 200.
    ui->bannerLbl->setFixedSize(banner.size() / banner.devicePixelRatio());
    ui->bannerLbl->setPixmap(banner);
}

void WqLoading::setTipText(const QString& text)
{
    ui->tipLbl->setText(text);
}

void WqLoading::hideProgress()
{
    ui->progressBar->hide();
}

void WqLoading::slot_setProgress(qlonglong bytesRead, qlonglong totalBytes)
{
    // An unknown total leaves the bar alone; 50 of 200 bytes show 25.
    if (totalBytes > 0) {
        ui->progressBar->setValue(static_cast<int>(static_cast<double>(bytesRead) / totalBytes * 100));
    }
}
