/*
 * Asks for confirmation and reports the answer: each button sends its own signal with the state of
 * the hidden box, then asks for the dialog to be closed.
 */
#include "ui/MeetingUI/confmuteallwgt.h"

#include "ui/CommonUI/form.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QLabel>
#include <QVariant>

using namespace Form;

ConfMuteAllWgt::ConfMuteAllWgt(bool, QWidget* parent)
    : MoveWidget(parent)
{
    setObjectName("ConfMuteAllWgt");
    setWindowTitle(tr("Mute All Advanced Operations"));
    setFixedWidth(400);
    WqPublicBtn* cancel = button(tr("Cancel"), BtnStyle_Hollow);
    WqPublicBtn* ok = button(tr("Confirm"), BtnStyle_Solid);
    QBoxLayout* layout = pageLayout(this, 24);
    layout->addWidget(label("titleTipLbl", tr("All participants will be mute ")));
    auto* allowUnmute = named<QCheckBox>("allowUnmuteCheckBox", tr("allow unmute by conference member themselves"));
    allowUnmute->setChecked(true);
    layout->addWidget(allowUnmute);
    allowUnmute->hide();
    layout->addLayout(rowLayout({cancel, ok}, 16));
    setAnswerButtons(ok, cancel);
    ok->setFocus();

    // Both member pointers have the same type, so one loop can wire either button to its signal.
    for (const auto& [answer, signal] :
         {std::pair(ok, &ConfMuteAllWgt::sig_Accept), std::pair(cancel, &ConfMuteAllWgt::sig_Reject)}) {
        connect(answer, &QPushButton::clicked, this, [this, allowUnmute, signal = signal] {
            // The answer goes out first, so that directly connected listeners have it before the
            // closing begins.
            emit(this->*signal)(allowUnmute->isChecked());
            emit sig_closeDialog();
        });
    }
}
