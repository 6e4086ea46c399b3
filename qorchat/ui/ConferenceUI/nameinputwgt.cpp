/*
 * Prompts for a guest name, prefilled with the stored one, and reports through sig_input_finished.
 * Ok goes through accept, which trims and stores the name; Cancel goes straight to close, and
 * closeEvent reports the 0.
 */
#include "ui/ConferenceUI/nameinputwgt.h"

#include "common/wqconfigmgr.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <QBoxLayout>
#include <QLineEdit>
#include <utility>

using namespace Form;

NameInputWgt::NameInputWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_name(field("nameLet", tr("Name displayed in conference")))
{
    setFixedWidth(380);
    m_name->setText(WqConfigMgr().getGuestName());
    WqPublicBtn* cancel = button(tr("Cancel"), BtnStyle_Hollow);
    WqPublicBtn* ok = button(tr("Ok"), BtnStyle_Solid);
    QBoxLayout* layout = pageLayout(this, MARGIN);
    layout->addWidget(m_name);
    layout->addLayout(rowLayout({cancel, ok}, 16));

    setAnswerButtons(ok, cancel);
    connect(ok, &QPushButton::clicked, this, &NameInputWgt::accept);
    connect(cancel, &QPushButton::clicked, this, &QWidget::close);
}

void NameInputWgt::accept()
{
    const QString name = m_name->text().trimmed();
    if (name.isEmpty()) {
        WqMsgTip::instance()->addMsgTip(tr("The display name cannot be empty!"));
        return;
    }
    WqConfigMgr().setGuestName(name);
    // Before the signal and close(), or closeEvent would report a cancel after the answer.
    m_isAnswered = true;
    emit sig_input_finished(1, name);
    close();
}

void NameInputWgt::closeEvent(QCloseEvent* event)
{
    // exchange returns the old flag and sets it, so a second close stays silent.
    if (!std::exchange(m_isAnswered, true)) {
        emit sig_input_finished(0, {});
    }
    MoveWidget::closeEvent(event);
}
