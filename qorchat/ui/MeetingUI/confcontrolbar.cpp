/*
 * Builds the row of meeting buttons and changes their look when told to. The constructor creates
 * and arranges everything, then calls the same show methods that later report changes, so each
 * button has one place that decides its picture and caption. No click is connected here: the
 * buttons are public for others to connect to. What can be pressed is settled in two separate
 * places, setAllButtonEnabled() for most buttons and showRole() for recording.
 */
#include "ui/MeetingUI/confcontrolbar.h"

#include "logic/confcontrollistmodel.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqicontextbtn.h"
#include "ui/CustomUI/wqslider.h"
#include "ui/MeetingUI/meetingparts.h"
#include "ui/MeetingUI/tilelayout.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QPainter>

using namespace MeetingParts;

namespace {

constexpr int HEIGHT = 70;
constexpr int FIRST_VOLUME = 40;
constexpr int MOST_TRIED_TILES = 18;

// Sets picture, tooltip and text together, so nothing of the former state is left on a button that
// changes its meaning.
void dress(QPushButton* button, const QString& icon, const QString& caption, const QString& folder = "Icon")
{
    button->setIcon(meetingIcon(icon, folder));
    button->setToolTip(caption);
    button->setText(caption);
}

// Without an icon the button stays bare. That is for buttons whose look depends on a state, and
// the constructor must call the matching show method for each of them.
QPushButton* barButton(const char* name, const QString& icon = {}, const QString& caption = {})
{
    auto* button = named<WqIconTextBtn>(name);
    // Tab reaches the button, but a mouse click doesn't move the keyboard focus to it.
    button->setFocusPolicy(Qt::TabFocus);
    if (!icon.isEmpty()) {
        dress(button, icon, caption);
    }
    return button;
}

} // namespace

ConfControlBar::ConfControlBar(QWidget* parent)
    : QWidget(parent)
    , microphone(barButton("tbtnMicphone"))
    , camera(barButton("tbtnCamera"))
    , share(barButton("tbtnShare"))
    , participants(barButton("tbtnConfMgr", "icon_meeting_control", tr("Participants")))
    , invite(barButton("tbtnConfInvite", "icon_meeting_invite", tr("Invite")))
    , view(barButton("tbtnGallery"))
    , viewMenu(iconButton("layoutMenuBtn", "icon_meeting_layoutmenu", tr("Select Layout")))
    , record(barButton("tbtnRecord"))
    , settings(barButton("tbtnDeviceSet", "icon_meeting_setting", tr("Settings")))
    , terminate(barButton("tbtnTerminate", "icon_meeting_hangup", tr("End")))
    , hangup(barButton("tbtnHangup", "icon_meeting_leave", tr("Leave")))
    , speaker(barButton("tbtnSpeaker", "icon_meeting_speakeron", tr("Speaker")))
    , volume(named<WqSlider>("volSlider"))
    , userCount(named<QComboBox>("userCountCbb"))
{
    setObjectName("wgtControlBar");
    setAttribute(Qt::WA_StyledBackground);
    setFixedHeight(HEIGHT);
    participants->setCheckable(true);
    viewMenu->setFixedSize(20, view->sizeHint().height());
    viewMenu->setIconSize({10, 10});
    speaker->setCheckable(true);
    volume->setOrientation(Qt::Horizontal);
    volume->setValue(FIRST_VOLUME);
    // Both ends are included, which gives 19 entries, and the index of an entry equals the number
    // it shows.
    for (int count = 0; count <= MOST_TRIED_TILES; ++count) {
        userCount->addItem(QString::number(count));
    }

    auto* layout = new QHBoxLayout(this);
    layout->setContentsMargins(10, 1, 10, 0);
    layout->setSpacing(0);
    layout->addWidget(volume);
    layout->addWidget(userCount);
    // Keeps the others in the middle, where there is room for that.
    layout->addItem(new QSpacerItem(hangup->sizeHint().width(), 0, QSizePolicy::Maximum));
    layout->addStretch();
    for (QPushButton* button :
         {speaker, microphone, camera, share, participants, invite, view, viewMenu, record, settings}) {
        layout->addWidget(button);
    }
    // The two stretches share the spare width evenly. On the right stands either End or Leave, as
    // showRole() shows just one of them, and the spacer on the left makes up for it with the width
    // of Leave.
    layout->addStretch();
    layout->addWidget(terminate);
    layout->addWidget(hangup);

    speaker->hide();
    volume->hide();
    userCount->hide();
    record->hide(); // The meeting service records nothing.
    // From here on the starting state is set: most buttons are disabled until the bar is told
    // otherwise, while Leave isn't touched and can be pressed from the start.
    setAllButtonEnabled(false);
    showMicrophone(true, false);
    showCamera(true, false);
    showSharing(false);
    showLayout(LayoutMode::GalleryAuto);
    showRecording(false);
    showRole(MeetingRole::Unknown);
}

/// Above a full screen the bar is no active window, so its buttons don't show by themselves who gets the keys.
void ConfControlBar::paintEvent(QPaintEvent*)
{
    // focusWidget() names the child that would get the keys, even while this window isn't the
    // active one.
    const QWidget* button = focusWidget();
    if (isWindow() && button && button != this) {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(WqCustomStyle::instance()->getAccentColor());
        // The half pixels put the thin line on the middle of the pixels, which keeps it sharp. A
        // button at x = 100 that is 60 wide gets a frame from 101.5 to 158.5.
        painter.drawRoundedRect(QRectF(button->geometry()).adjusted(1.5, 0.5, -1.5, -0.5), 5, 5);
    }
}

void ConfControlBar::setAllButtonEnabled(bool enabled)
{
    // Recording is left out because showRole() decides about it, and a change here would overwrite
    // that.
    for (QPushButton* button : {microphone, camera, share, participants, invite, view, viewMenu, settings}) {
        button->setEnabled(enabled);
    }
}

// A missing device outweighs the other argument: with exists false, isMuted is ignored. Otherwise
// the picture shows the present state and the caption what a click is for, so an open microphone
// reads "Mute".
void ConfControlBar::showMicrophone(bool exists, bool isMuted)
{
    if (!exists) {
        dress(microphone, "icon_meeting_microphonenone", tr("Micphone Disable"));
    } else if (isMuted) {
        dress(microphone, "icon_meeting_microphoneoff", tr("Unmute"));
    } else {
        dress(microphone, "icon_meeting_microphoneon", tr("Mute"));
    }
}

void ConfControlBar::showCamera(bool exists, bool isOff)
{
    if (!exists) {
        dress(camera, "icon_meeting_cameranone", tr("Camera Disable"));
    } else if (isOff) {
        dress(camera, "icon_meeting_cameraoff", tr("Start Video"));
    } else {
        dress(camera, "icon_meeting_cameraon", tr("Stop Video"));
    }
}

void ConfControlBar::showSharing(bool isSharing)
{
    dress(share, isSharing ? "icon_conf_stop" : "icon_meeting_shareddesktop",
          isSharing ? tr("stop sharing") : tr("Share Screen"));
}

void ConfControlBar::showLayout(int mode)
{
    static const QMap<int, QString> icons{{LayoutMode::GalleryAuto, "layout_gallery"},
                                          {LayoutMode::SpeakerAuto, "layout_speaker"},
                                          {LayoutMode::Server, "layout_server"}};
    // Any mode that isn't in the map gets the picture for a custom layout, so a new mode needs an
    // entry only if it has a picture of its own.
    dress(view, icons.value(mode, "layout_custom"), tr("View"), "Layout");
}

void ConfControlBar::showRecording(bool isRecording)
{
    dress(record, isRecording ? "button_stop recording" : "button_start recording",
          isRecording ? tr("Stop Record") : tr("Record"));
}

// Exactly one of the two ways out is visible: the host gets End, and everyone else, with an
// unknown role too, gets Leave.
void ConfControlBar::showRole(int role)
{
    record->setEnabled(MeetingRole::leads(role));
    terminate->setVisible(role == MeetingRole::Host);
    hangup->setVisible(role != MeetingRole::Host);
}
