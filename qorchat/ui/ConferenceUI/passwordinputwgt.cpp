/*
 * Prompts for a conference password and reports through sig_input_finished: 1 with the text, or 0
 * with an empty one. Both buttons share a slot that tells them apart by sender(); closeEvent
 * reports the 0 for whatever closes the prompt unanswered.
 */
#include "ui/ConferenceUI/passwordinputwgt.h"

#include "common/constants.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui_passwordinputwgt.h"

#include <QRegularExpressionValidator>
#include <utility>

PasswordInputWgt::PasswordInputWgt(QWidget* parent)
    : MoveWidget(parent)
    , ui(std::make_unique<Ui::PasswordInputWgt>())
{
    ui->setupUi(this);
    ui->pwdLet->setValidator(new QRegularExpressionValidator(QRegularExpression(PASSCODE_PATTERN), this));
    ui->pwdLet->setPlaceholderText(QObject::tr("Please input 4~6 digits"));
    ui->cancelBtn->setBtnStyle(BtnStyle_Hollow);
    ui->okBtn->setBtnStyle(BtnStyle_Solid);
    setAnswerButtons(ui->okBtn, ui->cancelBtn);
    connect(ui->okBtn, &QAbstractButton::clicked, this, &PasswordInputWgt::slot_itemBtn_clicked);
    connect(ui->cancelBtn, &QAbstractButton::clicked, this, &PasswordInputWgt::slot_itemBtn_clicked);
}

PasswordInputWgt::~PasswordInputWgt() = default;

void PasswordInputWgt::slot_itemBtn_clicked()
{
    if (sender() == ui->okBtn) {
        // The validator lets an unfinished entry stand while it is typed, so the press has to
        // check it. The prompt then stays open.
        if (!ui->pwdLet->hasAcceptableInput()) {
            WqMsgTip::instance()->addMsgTip(ui->pwdLet->placeholderText());
            return;
        }
        // Set before close(), so that closeEvent doesn't report a 0 as well.
        m_isAnswered = true;
        emit sig_input_finished(1, ui->pwdLet->text());
    }
    close();
}

void PasswordInputWgt::closeEvent(QCloseEvent* event)
{
    if (!std::exchange(m_isAnswered, true)) {
        emit sig_input_finished(0, {});
    }
    MoveWidget::closeEvent(event);
}
