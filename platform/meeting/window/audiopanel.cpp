/*
 * Builds a dialog with two answers and acts on one of them: accepting it asks the meeting's action
 * controller to unmute the own user, while rejecting it just closes it. The SDK is captured by
 * reference and must outlive the panel.
 */
#include "audiopanel.h"

#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

AudioPanel::AudioPanel(MeetingSdk& sdk, const Look::Style& style)
{
    constexpr int G = Look::GRID;
    // Closing this panel as the last visible window must not end the program.
    setAttribute(Qt::WA_QuitOnClose, false);
    // It comes by itself: the next blank of somebody who is writing would answer it.
    setAttribute(Qt::WA_ShowWithoutActivating);
    setWindowFlag(Qt::WindowDoesNotAcceptFocus);
    setStyleSheet(style.sheet());
    setWindowTitle(style.say("Join audio"));

    auto* question = new QLabel(style.say("Do you want to speak and be heard?"));
    question->setObjectName("heading");
    question->setAlignment(Qt::AlignCenter);
    question->setWordWrap(true);
    auto* join = new QPushButton(style.say("Join with the computer's sound"));
    join->setObjectName("primary");
    auto* leave = new QPushButton(style.say("Continue without sound"));
    connect(join, &QPushButton::clicked, this, &QDialog::accept);
    connect(leave, &QPushButton::clicked, this, &QDialog::reject);
    connect(this, &QDialog::accepted, this, [&sdk] {
        auto* actions = ask(sdk.getMeetingService(), &MeetingSdkMeetingService::getMeetingActionController);
        // Looked up at the click, not when the panel is built, since the meeting may have changed
        // in between. Without an own user, nothing is sent.
        if (const auto self = ask(actions, &MeetingSdkMeetingActionController::getMyself)) {
            actions->actionMeetingWithCmd(MeetingSdkActionMeetingCmd_UnMuteAudio, self->getUserID(), false);
        }
    });

    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(4 * G, 4 * G, 4 * G, 4 * G);
    layout->setSpacing(G);
    layout->addStretch(1);
    layout->addWidget(question);
    layout->addSpacing(2 * G);
    layout->addWidget(join, 0, Qt::AlignCenter);
    layout->addWidget(leave, 0, Qt::AlignCenter);
    layout->addStretch(1);
}
