/*
 * Offers a choice of durations and sends the chosen one, then asks to be closed; cancelling only
 * asks to be closed.
 */
#include "ui/ConferenceUI/conferenceextendwgt.h"

#include "ui_conferenceextendwgt.h"

#include <QStyledItemDelegate>

ConferenceExtendWgt::ConferenceExtendWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::ConferenceExtendWgt>())
{
    ui->setupUi(this);
    ui->comboBox->setItemDelegate(new QStyledItemDelegate(this)); // The default one ignores the skin.
    ui->cancelBtn->setBtnStyle(BtnStyle_Hollow);
    ui->okBtn->setBtnStyle(BtnStyle_Solid);
}

ConferenceExtendWgt::~ConferenceExtendWgt() = default;

void ConferenceExtendWgt::on_okBtn_clicked()
{
    // The entries in the form must be bare numbers: "30" gives 30, but "30 min" would give 0.
    emit sig_extendConference(ui->comboBox->currentText().toInt());
    emit sig_closeDialog();
}

void ConferenceExtendWgt::on_cancelBtn_clicked()
{
    emit sig_closeDialog();
}
