/*
 * Builds the meeting's window and fills it from the SDK. refresh() takes one reading of the state
 * for head, people, notices and bar, and keeps the own user in m_self, which the click handlers
 * rely on until the next refresh(). Those handlers don't relabel the controls: they send commands
 * to the SDK or report the click, and a later refresh() shows the result. The parts are made once,
 * in the constructor, and afterwards only hidden, shown and relabelled.
 */
#include "meetingwindow.h"

#include "showing.h"

#include <QApplication>
#include <QClipboard>
#include <QCloseEvent>
#include <QHBoxLayout>
#include <QMenu>
#include <QScreen>
#include <QTimer>
#include <QVBoxLayout>

using namespace Showing;

namespace {

constexpr int G = Look::GRID;

/// "987 654 321": numbers are read aloud and typed.
QString spaced(std::int64_t number)
{
    QString text = QString::number(number);
    // Goes from the right, so that a blank put in doesn't shift the places still to come: 1234567
    // gets one at 4, then at 1, and becomes "1 234 567". Stopping above 0 keeps 987654321 from
    // starting with a blank.
    for (int i = text.size() - 3; i > 0; i -= 3) {
        text.insert(i, ' ');
    }
    return text;
}

} // namespace

MeetingWindow::MeetingWindow(MeetingSdk& sdk, const Look::Style& style, Media& media)
    : m_sdk(sdk)
    , m_style(style)
    , m_media(sdk, style, media)
{
    setObjectName("window");
    // Closing the last window normally ends a Qt application; this one doesn't count for that.
    setAttribute(Qt::WA_QuitOnClose, false);
    setStyleSheet(m_style.sheet());
    setWindowTitle(m_style.say("Meeting"));
    setMinimumSize(70 * G, 48 * G);
    const QRect room = screen()->availableGeometry().marginsRemoved({G, G, G, 5 * G}); // for the desktop's frame
    resize(QSize(110 * G, 76 * G).boundedTo(room.size()));
    move(room.center() - rect().center());

    m_people = new PeopleGrid(m_style);
    m_notices = new MeetingNotices(sdk, m_style);
    m_message = plainLabel("heading");
    m_message->setAlignment(Qt::AlignCenter);
    m_message->setWordWrap(true);

    auto* middle = new QVBoxLayout;
    middle->setContentsMargins(2 * G, 0, 2 * G, 2 * G);
    middle->setSpacing(G);
    middle->addWidget(m_notices);
    // Grid and message have the same stretch, but refresh() shows just one of them, which then
    // gets all the height that the notices leave.
    middle->addWidget(m_people, 1);
    middle->addWidget(m_message, 1);

    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(0);
    layout->addWidget(makeHead());
    layout->addLayout(middle, 1);
    layout->addWidget(makeBar());
    // The button is in no layout, and the head, which joined the window after it, would cover it
    // and take its clicks.
    m_information->raise();

    // Level and pictures go straight to their widgets, without a refresh(). The button exists only
    // since makeBar(), so this can't move up.
    connect(&m_media.microphone, &Microphone::levelChanged, m_microphoneButton, &ControlButton::setLevel);
    connect(&m_media.camera, &Camera::pictureChanged, m_people, &PeopleGrid::setPicture);
    connect(&m_media, &OwnMedia::troubleEnded, this, &MeetingWindow::refresh);
    setFocus(); // of the window itself: no button is pressed by a key that was meant for something else
    refresh();
}

// ---- Its parts ----

QWidget* MeetingWindow::makeHead()
{
    // Here, and at this very place, the program may put an information button of its own.
    m_information = new QToolButton(this);
    m_information->setIcon(Look::icon("info-circle", Look::QUIET_TEXT));
    m_information->setIconSize({16, 16});
    m_information->setGeometry(5, 23, 23, 23);
    m_information->setToolTip(m_style.say("Meeting information"));
    m_information->setAccessibleName(m_information->toolTip());
    connect(m_information, &QToolButton::clicked, this, [this] { showInformation(*m_information); });

    m_title = plainLabel("title");
    m_subtitle = plainLabel("quiet");
    m_recording = plainLabel();
    m_recording->setText(m_style.say("Recording"));
    m_recording->setStyleSheet(QString("color: %1").arg(Look::WARNING.name()));

    auto* texts = new QVBoxLayout;
    texts->setSpacing(0);
    texts->addWidget(m_title);
    texts->addWidget(m_subtitle);
    auto* head = new QWidget;
    head->setFixedHeight(9 * G);
    auto* layout = new QHBoxLayout(head);
    layout->setContentsMargins(5 * G, G, 2 * G, G);
    layout->addLayout(texts, 1);
    layout->addWidget(m_recording);
    return head;
}

ControlButton* MeetingWindow::addControl(QLayout* bar, void (MeetingWindow::*onClick)())
{
    auto* button = new ControlButton(m_style);
    bar->addWidget(button);
    connect(button, &QAbstractButton::clicked, this, onClick);
    return button;
}

QWidget* MeetingWindow::makeBar()
{
    auto* controls = new QHBoxLayout;
    controls->setSpacing(G);
    m_microphoneButton = addControl(controls, &MeetingWindow::onMicrophoneClicked);
    m_cameraButton = addControl(controls, &MeetingWindow::onCameraClicked);
    m_shareButton = addControl(controls, &MeetingWindow::onShareClicked);
    m_inviteButton = addControl(controls, &MeetingWindow::onInviteClicked);
    // The one control whose look doesn't change; showBar() labels the other three.
    m_inviteButton->show("person-plus", m_style.say("Invite"));
    m_leaveButton = new QPushButton(m_style.say("Leave"));
    m_leaveButton->setObjectName("leave");
    m_leaveButton->setFocusPolicy(Qt::TabFocus); // After "Cancel", the next blank would ask again.
    m_leaveButton->setAutoDefault(true);         // the Return key presses it, too
    connect(m_leaveButton, &QPushButton::clicked, this, &MeetingWindow::onLeaveClicked);

    m_hint = plainLabel("quiet");
    m_hint->setAlignment(Qt::AlignCenter);
    // A hidden widget takes no room in the layout, so the bar is higher only while say() shows a
    // hint.
    m_hint->hide();

    auto* bar = new QFrame;
    bar->setObjectName("bar");
    auto* row = new QHBoxLayout;
    row->addLayout(controls);
    row->addStretch(1);
    row->addWidget(m_leaveButton);
    auto* layout = new QVBoxLayout(bar);
    layout->setContentsMargins(2 * G, G, 2 * G, G);
    layout->setSpacing(G / 2);
    layout->addWidget(m_hint);
    layout->addLayout(row);
    return bar;
}

// ---- What it shows ----

void MeetingWindow::refresh()
{
    const MeetingSdkWindowState state = service().state();
    const std::vector<MeetingSdkUserInfo> people = everybody(m_sdk);
    m_self = actions().getMyself();
    const bool isIn = isInside(state.status);
    m_people->setVisible(isIn);
    m_people->show(people, state.sharingUser);
    m_message->setVisible(!isIn);
    m_message->setText(waitingText(state.status));
    showHead(state, people);
    // Before the notices: a device that can't be opened makes its trouble here, and the same pass
    // shows it.
    m_media.follow(m_self);
    m_notices->refresh(state, people, m_media.trouble());
    showBar(state);
}

QString MeetingWindow::waitingText(MeetingSdkMeetingStatus status) const
{
    switch (status) {
    case MeetingSdkMeetingStatus_WaitingForHost:
        return m_style.say("Waiting for the host to start the meeting");
    case MeetingSdkMeetingStatus_InWaitingRoom:
        return m_style.say("The host will let you in soon");
    // Also reached once inside, but refresh() hides the label then, so the text doesn't matter.
    default:
        return m_style.say("Joining…");
    }
}

void MeetingWindow::showHead(const MeetingSdkWindowState& state, const std::vector<MeetingSdkUserInfo>& people)
{
    m_information->setVisible(!state.infoButtonHidden);
    m_recording->setVisible(state.recording);
    m_title->setText(m_style.say("Meeting %1").arg(spaced(state.meetingNumber)));
    setWindowTitle(m_title->text());
    QStringList parts;
    // With a host named Ada among three people, the line names her as host and then says "3
    // people"; with nobody in the list it stays empty.
    for (const MeetingSdkUserInfo& person : people) {
        if (person.isHost()) {
            parts << m_style.say("%1 is host").arg(name(person));
        }
    }
    if (people.size() == 1) {
        parts << m_style.say("1 person");
    } else if (!people.empty()) {
        // arg() fills only numbered places such as %1, so %n is replaced by hand.
        parts << m_style.say("%n people").replace("%n", QString::number(people.size()));
    }
    m_subtitle->setText(parts.join("  ·  "));
}

void MeetingWindow::showBar(const MeetingSdkWindowState& state)
{
    // The lines after the early return read m_self unchecked, so an empty one must count as not
    // being in.
    const bool isIn = isInside(state.status) && m_self;
    for (ControlButton* button : {m_microphoneButton, m_cameraButton}) {
        button->setVisible(isIn);
    }
    m_shareButton->setVisible(isIn && !state.shareButtonHidden);
    m_inviteButton->setVisible(isIn && !state.inviteButtonHidden);
    if (!isIn) {
        return;
    }
    const bool isHeard = Showing::isHeard(m_self);
    m_microphoneButton->show(isHeard ? "mic" : "mic-mute", m_style.say(isHeard ? "Mute" : "Unmute"), !isHeard);
    const bool isSeen = m_self->isVideoOn();
    m_cameraButton->show(isSeen ? "camera-video" : "camera-video-off",
                         m_style.say(isSeen ? "Stop video" : "Start video"), !isSeen);
    const bool isSharing = state.sharingUser == m_self->getUserID();
    m_shareButton->show("display", m_style.say(isSharing ? "Stop sharing" : "Share"), isSharing);
}

// ---- What its buttons do ----

void MeetingWindow::onMicrophoneClicked()
{
    if (!m_self) {
        return;
    }
    const bool isHeard = Showing::isHeard(m_self);
    // Checked only for unmuting, so that muting works even when no microphone is left.
    if (!isHeard && m_sdk.getSettingService()->getAudioSetting()->getAudioDeviceList(true).empty()) {
        return say(m_style.say("No microphone was found"));
    }
    actions().actionMeetingWithCmd(isHeard ? MeetingSdkActionMeetingCmd_MuteAudio
                                           : MeetingSdkActionMeetingCmd_UnMuteAudio,
                                   m_self->getUserID(), false);
}

void MeetingWindow::onCameraClicked()
{
    if (!m_self) {
        return;
    }
    const bool isSeen = m_self->isVideoOn();
    // Only a hint, without a return: unlike the sound above, video is asked for even so.
    if (!isSeen && m_sdk.getSettingService()->getVideoSetting()->getCameraList().empty()) {
        say(m_style.say("No camera was found: the others see your initials"));
    }
    actions().actionMeetingWithCmd(
        isSeen ? MeetingSdkActionMeetingCmd_MuteVideo : MeetingSdkActionMeetingCmd_UnMuteVideo, 0, false);
}

void MeetingWindow::onShareClicked()
{
    // Read anew, since somebody may have begun to share after the last refresh(). 0 means nobody.
    // If the own ID is 7, then 0 starts, 7 stops, and 9 gives the hint and reports nothing.
    const auto sharer = service().state().sharingUser;
    const bool isSharing = m_self && sharer == m_self->getUserID();
    if (sharer != 0 && !isSharing) {
        return say(m_style.say("Somebody else is sharing"));
    }
    isSharing ? meeting().getASController()->stopShare() : meeting().getASController()->startShare();
    service().clicked(MeetingSdkWindowClick_Share);
}

void MeetingWindow::onInviteClicked()
{
    // With the flag set no popup opens here; the click is reported either way.
    if (!service().state().inviteButtonReportsOnly) {
        showInformation(*m_inviteButton);
    }
    service().clicked(MeetingSdkWindowClick_Invite);
}

void MeetingWindow::onLeaveClicked()
{
    if (service().state().leaveButtonReportsOnly) {
        return service().clicked(MeetingSdkWindowClick_Leave);
    }
    // Also the way out while m_self is empty. Only a host is asked, since the menu's other choice
    // ends the meeting for all.
    if (!m_self || !m_self->isHost()) {
        return leave(MeetingSdkLeaveMeetingCmd_Leave);
    }
    // Not waited for: the meeting, and with it the window, may end while the menu is open.
    auto* menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    connect(menu->addAction(m_style.say("Leave meeting")), &QAction::triggered, this,
            [this] { leave(MeetingSdkLeaveMeetingCmd_Leave); });
    connect(menu->addAction(m_style.say("End for everyone")), &QAction::triggered, this,
            [this] { leave(MeetingSdkLeaveMeetingCmd_End); });
    // The menu isn't shown yet, so its size is taken from the hint. It opens upwards with the
    // right edges in line: a menu 120 wide over a button 80 wide begins 40 to the left of it.
    const QSize size = menu->sizeHint();
    menu->popup(m_leaveButton->mapToGlobal({m_leaveButton->width() - size.width(), -size.height() - G / 2}));
}

void MeetingWindow::leave(MeetingSdkLeaveMeetingCmd how)
{
    // Reported first, since leaving ends the meeting and with it this window. A host who dismisses
    // the menu doesn't get here, so no click is reported for him.
    service().clicked(MeetingSdkWindowClick_Leave);
    meeting().leaveMeetingWithCmd(how);
}

void MeetingWindow::closeEvent(QCloseEvent* event)
{
    // An accepted event would hide the window while the meeting runs on. A host gets the menu
    // instead, and where the program has taken over leaving, it just hears of it.
    event->ignore();
    onLeaveClicked();
}

/// Number and names, beside the button that asked for them.
void MeetingWindow::showInformation(const QWidget& button)
{
    auto* popup = new QFrame(this, Qt::Popup);
    popup->setAttribute(Qt::WA_DeleteOnClose);
    popup->setObjectName("surface");
    auto* rows = new QGridLayout(popup);
    rows->setContentsMargins(2 * G, 2 * G, 2 * G, 2 * G);
    rows->setHorizontalSpacing(3 * G);
    rows->setVerticalSpacing(G);
    const auto addRow = [&](const char* title, const QString& text) {
        const int row = rows->rowCount();
        QLabel* heading = plainLabel("quiet");
        heading->setText(m_style.say(title));
        QLabel* value = plainLabel();
        value->setText(text);
        rows->addWidget(heading, row, 0);
        rows->addWidget(value, row, 1);
    };
    const std::int64_t number = service().state().meetingNumber;
    addRow("Meeting number", spaced(number));
    for (const std::uint32_t id : actions().getParticipantsList()) {
        // A participant may have left since the list was read; then there is no user for the ID.
        if (const auto person = actions().getUserByUserID(id); person && person->isHost()) {
            addRow("Host", name(*person));
        }
    }
    if (m_self) {
        addRow("Your name", name(*m_self));
    }
    auto* copy = new QPushButton(m_style.say("Copy number"));
    rows->addWidget(copy, rows->rowCount(), 0, 1, 2);
    connect(copy, &QPushButton::clicked, popup, [this, popup, number] {
        QApplication::clipboard()->setText(QString::number(number));
        // WA_DeleteOnClose defers the deletion to the event loop, so this lambda still exists when
        // it goes on to say().
        popup->close();
        say(m_style.say("Copied"));
    });
    // Needed before the placing, which reads the popup's height while it is still unshown.
    popup->adjustSize();
    // Opens towards the middle of the window. At a height of 600 the border is 300: the
    // information button, near the top, gets the popup below it, and "Invite", in the bar, above
    // it.
    const bool isAbove = button.mapTo(this, {0, 0}).y() > height() / 2;
    popup->move(button.mapToGlobal({0, isAbove ? -popup->height() - G : button.height() + 3 * G}));
    popup->show();
    copy->setFocus();
}

/// For a few seconds, above the buttons.
void MeetingWindow::say(const QString& hint)
{
    m_hint->setText(hint);
    m_hint->show();
    // With the label as context, the timer does nothing once that is gone. The text is compared so
    // that an old timer spares a newer hint: after "Copied" at 0 seconds and "Somebody else is
    // sharing" at 3, the second stays until 7.
    QTimer::singleShot(4000, m_hint, [this, hint] {
        if (m_hint->text() == hint) {
            m_hint->hide();
        }
    });
}
