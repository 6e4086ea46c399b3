/*
 * Shows a frameless window above all others while the screen is shared. Its constructor stacks a
 * row of launchers, hidden at first, on a bar with the text, the recording sign and the stop
 * button. The layout fixes the window to the size its visible parts need, so showing or hiding one
 * resizes it, and the corners are cut anew. The stop button only asks for the end by a signal; the
 * window closes once slot_onStopShareDesktop hears that the share has stopped.
 */
#include "ui/MeetingUI/confdesktopsharewgt.h"

#include "compositing.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/MeetingUI/meetingparts.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QLabel>

using namespace MeetingParts;

namespace {

constexpr int CORNER = 8; // as in the skin
// In pixels, not characters, as elidedText expects.
constexpr int LONGEST_NAME = 200;
constexpr int ROW_HEIGHT = 50;

QWidget* launchers()
{
    auto* top = named<QWidget>("widget_top");
    top->setFixedHeight(ROW_HEIGHT);
    top->setLayout(
        Form::rowLayout({iconButton("btn_manage", "icon_meeting_control"), iconButton("btn_chat", "icon_meeting_chat"),
                         iconButton("btn_moreMenu", "icon_meeting_moremenu")},
                        0));
    top->layout()->setAlignment(Qt::AlignCenter);
    return top;
}

} // namespace

ConfDesktopShareWgt::ConfDesktopShareWgt(QWidget* parent)
    : QWidget(parent, Qt::Window | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint)
    , m_top(launchers())
    , m_text(label("lbl_confnum"))
    , m_recording(label("recordStatus"))
    , m_stop(named<QPushButton>("btn_stopDesktopShare", meetingIcon("icon_conf_stop"), ' ' + tr("stop sharing")))
{
    setObjectName("ConfDesktopShareWgt");
    setWindowTitle(tr("Share Screen"));
    // Without compositing the desktop can't blend a translucent window with what lies behind it.
    setAttribute(Qt::WA_TranslucentBackground, isDesktopCompositing());
    m_recording->setPixmap(meetingIcon("icon_cloudvideo").pixmap(16));
    m_recording->hide();
    m_stop->setFixedHeight(34);
    m_stop->setFocusPolicy(Qt::NoFocus); // Keys that are meant for what is shown may reach the bar.
    connect(m_stop, &QPushButton::clicked, this, &ConfDesktopShareWgt::sig_stopDesktopShare);

    auto* bar = named<QWidget>("widget_bottom");
    bar->setMinimumWidth(360);
    bar->setFixedHeight(ROW_HEIGHT);
    auto* contents = new QHBoxLayout(bar);
    contents->setContentsMargins(16, 0, 8, 0);
    contents->setSpacing(16);
    contents->addWidget(createSwitches());
    contents->addWidget(m_text, 1);
    contents->addWidget(m_recording);
    contents->addWidget(m_stop);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(0, 0, 0, 0);
    // The user can't resize the window; it follows the layout's size hint instead.
    layout->setSizeConstraint(QLayout::SetFixedSize);
    layout->setSpacing(0);
    layout->addWidget(m_top);
    layout->addWidget(bar);
    m_top->hide();
    // Appearing must not take the focus from the application that is being shown.
    setAttribute(Qt::WA_ShowWithoutActivating);
    setFocus(); // Not its button, where a key that is meant for what is shown would end the share.
}

QWidget* ConfDesktopShareWgt::createSwitches()
{
    using Bar = ConfDesktopShareWgt;
    const auto switchFor = [this](const char* name, const char* icon, void (Bar::*signal)(bool)) {
        QPushButton* button = iconButton(name, icon);
        button->setCheckable(true);
        // clicked and not toggled, so that setting the state from code sends no signal back.
        connect(button, &QPushButton::clicked, this, signal);
        return button;
    };
    auto* switches = named<QWidget>("widget_bottom_left");
    switches->setLayout(
        Form::rowLayout({switchFor("btn_speaker", "icon_meeting_speakeron", &Bar::sig_changeSpeaker),
                         switchFor("btn_micphone", "icon_meeting_microphoneon", &Bar::sig_changeMicphone),
                         switchFor("btn_camera", "icon_meeting_cameraon", &Bar::sig_changeCamera)},
                        0));
    switches->hide();
    return switches;
}

void ConfDesktopShareWgt::showTopWidget(bool show)
{
    m_top->setVisible(show);
    // Applies the new size at once instead of with the next layout event.
    layout()->activate();
}

void ConfDesktopShareWgt::setSharerName(const QString& name)
{
    // Line breaks in a name become spaces, and a long name is cut before it goes into the
    // sentence, so the words around it stay whole.
    m_text->setText(tr("%1 is sharing").arg(fontMetrics().elidedText(name.simplified(), Qt::ElideRight, LONGEST_NAME)));
    adjustSize();
}

void ConfDesktopShareWgt::showRecordStatus(bool isRecording)
{
    m_recording->setVisible(isRecording);
}

void ConfDesktopShareWgt::showShareBtn(bool show)
{
    m_stop->setVisible(show);
}

void ConfDesktopShareWgt::slot_onStopShareDesktop(bool hasStopped, const QString&)
{
    // After a failed stop the bar stays, as the screen may still be shared.
    if (hasStopped) {
        close();
    }
}

/// The bar is the only sign that the screen is shared: who closes it stops the share.
void ConfDesktopShareWgt::closeEvent(QCloseEvent* event)
{
    // Only a close from the window system is spontaneous. The close() in slot_onStopShareDesktop
    // is not, so an ended share isn't asked to stop again.
    if (event->spontaneous()) {
        emit sig_stopDesktopShare();
    }
}

void ConfDesktopShareWgt::resizeEvent(QResizeEvent*)
{
    // The cut depends on the size, so it is repeated whenever that changes.
    WqCustomStyle::cutCorners(this, CORNER);
}
