/*
 * Shows how far a download has come and ends in one of two ways, completion or cancellation. The
 * bar is fed either by the file manager's signals, filtered by the message id that the caller has
 * set, or by slot_setProgress, which spreads one bar over several downloads. Both endings share
 * m_isOver: the first to come sets it, emits its signal and closes the window, and the other then
 * does nothing.
 */
#include "ui/CommonUI/wqdownloaddialog.h"

#include "common/wqsysteminfo.h"
#include "filemanager/wqfilemanager.h"
#include "ui/CommonUI/form.h"

#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <utility>

namespace {

constexpr int WHOLE = 100;

int percentOf(qlonglong part, qlonglong total)
{
    // The total must be positive, which both callers check. Doubles keep part * 100 from
    // overflowing, and the cast drops the fraction: 1 of 3 gives 33, while 5 of 4 is cut to 100.
    return int(qBound(0.0, double(part) * WHOLE / double(total), double(WHOLE)));
}

} // namespace

WqDownloadDialog::WqDownloadDialog(QWidget* parent)
    : MoveWidget(parent)
    , bannerLbl(Form::named<QLabel>("bannerLbl"))
    , progressBar(Form::named<QProgressBar>("progressBar"))
    , tipLbl(Form::named<QLabel>("tipLbl"))
{
    iniUI();
    setFixedSize(580, 300);
    move(WqSystemInfo::Instance()->getMiddlePos(size()));
    setWindowFlags(Qt::Window | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint);
    setAttribute(Qt::WA_DeleteOnClose);
    setAttribute(Qt::WA_StyledBackground);
    setWindowModality(Qt::ApplicationModal);

    using Self = WqDownloadDialog;
    const auto* files = WqFileManager::Instance();
    connect(files, &WqFileManager::sig_downloadFinished, this, &Self::slot_downloadFinished, Qt::QueuedConnection);
    connect(files, &WqFileManager::sig_downloadProgress, this, &Self::slot_downloadProgress, Qt::QueuedConnection);
    connect(files, &WqFileManager::sig_downloadError, this, &Self::slot_downloadError, Qt::QueuedConnection);
}

void WqDownloadDialog::iniUI()
{
    bannerLbl->setFixedSize(150, 127);
    progressBar->setFixedSize(320, 6);
    progressBar->setTextVisible(false);
    progressBar->setValue(0);
    tipLbl->setAlignment(Qt::AlignCenter);
    tipLbl->setWordWrap(true);
    auto* cancelBtn = Form::text<QPushButton>("cancelBtn", tr("cancel"));
    cancelBtn->setFixedSize(100, 35);
    connect(cancelBtn, &QPushButton::clicked, this, &WqDownloadDialog::slot_cancelDownload);
    setAnswerButtons(nullptr, cancelBtn);

    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(24, 24, 24, 16);
    layout->setSpacing(12);
    layout->addWidget(bannerLbl, 0, Qt::AlignHCenter);
    layout->addWidget(progressBar, 0, Qt::AlignHCenter);
    layout->addWidget(tipLbl);
    layout->addWidget(cancelBtn, 0, Qt::AlignHCenter);
}

void WqDownloadDialog::setBanner(const QPixmap& picture)
{
    // The label is sized in logical pixels: a picture of 300 x 254 with a ratio of 2 takes 150 x
    // 127.
    bannerLbl->setFixedSize(picture.size() / picture.devicePixelRatio());
    bannerLbl->setPixmap(picture);
}

void WqDownloadDialog::setTipText(const QString& text)
{
    tipLbl->setText(text);
}

void WqDownloadDialog::setDownloadCount(int count)
{
    m_downloadCount = count;
    progressBar->setMaximum(count * WHOLE);
}

void WqDownloadDialog::slot_setProgress(qlonglong bytesRead, qlonglong totalBytes)
{
    if (totalBytes > 0) {
        // Each finished download is worth 100 steps. With three downloads the maximum is 300, and
        // one finished plus half of the next gives 100 + 50 = 150.
        progressBar->setValue(m_finishedCount * WHOLE + percentOf(bytesRead, totalBytes));
    }
}

void WqDownloadDialog::slot_downloadProgress(const QString& msgId, qlonglong bytesSend, qlonglong bytesTotal)
{
    if (msgId != m_msgId || bytesTotal <= 0) {
        return;
    }
    progressBar->setValue(percentOf(bytesSend, bytesTotal));
    // Full progress counts as the end. If the finished signal follows, m_isOver swallows it.
    if (bytesSend >= bytesTotal) {
        slot_downloadFinished(msgId);
    }
}

void WqDownloadDialog::slot_downloadFinished(const QString& msgId, const QString&)
{
    // The id is compared first, so that another download's end can't set the flag.
    if (msgId == m_msgId && !std::exchange(m_isOver, true)) {
        emit sig_downloadFinished();
        close();
    }
}

void WqDownloadDialog::slot_downloadError(const QString& msgId, const QString&, const QString& msg)
{
    if (msgId == m_msgId) {
        // An error neither sets m_isOver nor closes the window: the text stays readable until the
        // user cancels. trimmed() drops the blank when there is no detail.
        setTipText((tr("The download failed.") + ' ' + msg).trimmed());
    }
}

void WqDownloadDialog::slot_cancelDownload()
{
    if (!std::exchange(m_isOver, true)) {
        emit sig_cancelDownload();
        close();
    }
}
