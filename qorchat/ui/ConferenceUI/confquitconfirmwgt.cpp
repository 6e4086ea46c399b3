/*
 * Asks the question before a meeting is quit and hands the pressed button on as a number. A press
 * emits the result first and the request to close second, so a listener has the answer before it
 * lets go of the dialog.
 */
#include "ui/ConferenceUI/confquitconfirmwgt.h"

#include "ui/CommonUI/form.h"

#include <QBoxLayout>
#include <QLabel>
#include <QVariant>

using namespace Form;

ConfQuitConfirmWgt::ConfQuitConfirmWgt(int mode, QWidget* parent)
    : MoveWidget(parent)
{
    // Host alone changes the dialog. A cohost, an attendee and an unknown number get the same two
    // buttons and texts.
    const bool isHost = mode == Host;
    setFixedWidth(400);
    QBoxLayout* layout = pageLayout(this, 8);
    QLabel* question = label("questionLbl", isHost ? tr("Make sure terminate the conference?")
                                                   : tr("Make sure leave the conference?"));
    question->setWordWrap(true);
    layout->addWidget(question);
    QLabel* tip = label("tipLbl", isHost ? tr("After leave the conference, host permissions will be transferred.")
                                         : tr("Make sure leave the conference."));
    tip->setWordWrap(true);
    layout->addWidget(tip);
    layout->addSpacing(16);

    QBoxLayout* buttons = rowLayout({}, 16);
    const auto offer = [this, buttons](const QString& text, bool isMain, Result result) {
        WqPublicBtn* answer = button(text, isMain ? BtnStyle_Solid : BtnStyle_Hollow);
        answer->setFocusPolicy(Qt::TabFocus); // Neither Return nor Escape answers here.
        buttons->addWidget(answer);
        connect(answer, &QPushButton::clicked, this, [this, result] {
            emit sig_Result(int(result));
            emit sig_closeDialog();
        });
    };
    offer(tr("Cancel"), false, Cancel);
    // The solid button is Leave with two buttons; with three, End takes over that look and Leave
    // turns hollow.
    offer(tr("Leave"), !isHost, Leave);
    if (isHost) {
        offer(tr("End"), true, End);
    }
    layout->addLayout(buttons);
    setFocus(); // Nor does the next blank of somebody who believes that he has left.
}
