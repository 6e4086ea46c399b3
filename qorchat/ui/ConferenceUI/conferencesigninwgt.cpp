/*
 * Keeps the start time of the check-in and sends the same value back on each click, so that the
 * receiver can tell which check-in is meant.
 */
#include "ui/ConferenceUI/conferencesigninwgt.h"

#include "ui_conferencesigninwgt.h"

ConferenceSignInWgt::ConferenceSignInWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::ConferenceSignInWgt>())
{
    ui->setupUi(this);
    ui->pushButton->setBtnStyle(BtnStyle_Solid);
}

ConferenceSignInWgt::~ConferenceSignInWgt() = default;

void ConferenceSignInWgt::setSignInfo(qint64 t, int)
{
    m_signTime = t;
}

void ConferenceSignInWgt::on_pushButton_clicked()
{
    emit sig_checkIn(m_signTime);
}
