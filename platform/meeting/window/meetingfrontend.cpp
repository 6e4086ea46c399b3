/*
 * Connects the SDK to the meeting's windows: it creates, shows and removes them as the state of
 * the meeting demands. Word of waiting reports may come on any thread; it is queued to the
 * receiver's thread, where deliver() lets the SDK deliver them and calls refresh() if the state
 * has changed. refresh() decides whether the meeting is shown in the program's containers or in a
 * window of its own, and showComponent() calls it first when the meeting is asked for. The SDK
 * shares ownership of the link, so close() empties the link instead of relying on its destruction.
 */
#include "meetingfrontend.h"

#include "audiopanel.h"
#include "bringforward.h"
#include "devicetests.h"
#include "embeddedmeeting.h"
#include "mediadevices.h"
#include "meetingwindow.h"
#include "settingsdialog.h"
#include "showing.h"

#include <mutex>
#include <QApplication>
#include <QCursor>
#include <QPointer>
#include <QScreen>
#include <QWindow>

namespace {

/// A button of the program in the meeting window.
class OwnButton : public MeetingSdkWindowButton
{
public:
    // The button is a child of the meeting window and may be destroyed before this handle, hence
    // the QPointer and the checks.
    explicit OwnButton(QToolButton* button)
        : m_button(button)
    {
    }
    ~OwnButton() override
    {
        if (m_button) {
            m_button->deleteLater(); // it may be its own click that ends it
        }
    }
    void setHidden(bool hidden) override
    {
        if (m_button) {
            m_button->setHidden(hidden);
        }
    }

private:
    const QPointer<QToolButton> m_button;
};

class WindowHandle : public MeetingSdkWindow
{
public:
    explicit WindowHandle(MeetingWindow* window)
        : m_window(window)
    {
    }

    MeetingSdkRect contentFrame() const override
    {
        // A window that is gone or hidden has an empty frame.
        if (!m_window || !m_window->isVisible()) {
            return {};
        }
        const QRect frame(m_window->mapToGlobal({0, 0}), m_window->size());
        return {double(frame.x()), double(frame.y()), double(frame.width()), double(frame.height())};
    }

    std::shared_ptr<MeetingSdkWindowButton> addImageButton(const MeetingSdkRect& frame, const std::string& image,
                                                           std::function<void()> onClick) override
    {
        if (!m_window) {
            // The caller still gets a handle, whose methods then do nothing.
            return std::make_shared<OwnButton>(nullptr);
        }
        auto* button = new QToolButton(m_window);
        // This one name stands for an icon of the resource; any other is taken as the path of an
        // image file.
        const bool isInformation = image == "button_info";
        button->setIcon(isInformation ? Look::icon("info-circle", Look::QUIET_TEXT)
                                      : QIcon(QString::fromStdString(image)));
        if (isInformation) {
            button->setToolTip(m_window->look().say("Meeting information"));
            button->setAccessibleName(button->toolTip());
        }
        // The button is a child of the window, so the frame counts from the window's top left
        // corner.
        button->setGeometry(QRectF(frame.x, frame.y, frame.width, frame.height).toRect());
        // Leaves a margin around the icon: a button of 32x32 gets one of 25x25.
        button->setIconSize(button->size() - QSize(7, 7));
        // With the button as context, the callback goes when the button does.
        QObject::connect(button, &QToolButton::clicked, button, std::move(onClick));
        // A child added to a window that is already visible stays hidden until it is shown.
        button->show();
        return std::make_shared<OwnButton>(button);
    }

private:
    const QPointer<MeetingWindow> m_window;
};

} // namespace

class MeetingFrontEnd::Link final : public MeetingSdkFrontEnd
{
public:
    Link(MeetingSdk& sdk, const SkinSource& skin, Media& media)
        : m_sdk(sdk)
        , m_media(media)
        , m_skin(skin)
        , m_tests(std::make_unique<DeviceTests>(sdk, media))
        , m_receiver(std::make_unique<QObject>())
    {
        // Belongs to the receiver, so close() ends the watching of devices too.
        new MediaDevices(*sdk.getWindowService(), media, m_receiver.get());
    }

    /// Nothing is opened or delivered any more, though other threads may still hold on to this.
    void close()
    {
        // Declared outside the locked block, so the receiver is destroyed at the end of close(),
        // without the mutex held. Calls still queued to it are dropped by Qt, so no deliver() runs
        // after that.
        std::unique_ptr<QObject> receiver;
        {
            const std::lock_guard lock(m_mutex);
            receiver.swap(m_receiver);
        }
        m_audioPanel.reset();
        m_settings.reset();
        m_window.reset();
        m_embedded.reset();
        m_tests.reset();
    }

    void reportsWaiting() override
    {
        const std::lock_guard lock(m_mutex);
        // One queued call serves any number of reports: ten that come before deliver() runs lead
        // to one delivery. After close() there is no receiver, and nothing is queued.
        if (m_receiver && !std::exchange(m_isComing, true)) {
            QMetaObject::invokeMethod(m_receiver.get(), [this] { deliver(); }, Qt::QueuedConnection);
        }
    }

    // Just a mark; deliver() refreshes once for however many changes came with the reports.
    void stateChanged() override { m_hasChanged = true; }

    MeetingSdkError showComponent(MeetingSdkMeetingComponent component, std::shared_ptr<MeetingSdkWindow>* window,
                                  bool show, bool, const MeetingSdkRect& frame) override
    {
        switch (component) {
        case MeetingSdkMeetingComponent_Window:
            return showMeeting(window, show, frame);
        case MeetingSdkMeetingComponent_Audio:
            // The first request marks him as asked and goes on to the panel; later ones in the
            // same meeting succeed without it. A request to hide the panel gets past this.
            if (show && (isHeard() || std::exchange(m_isAsked, true))) { // he comes back after a broken connection
                return MeetingSdkError_Success;
            }
            if (!m_audioPanel) {
                m_audioPanel = std::make_unique<AudioPanel>(m_sdk, m_style);
                QObject::connect(m_audioPanel.get(), &QDialog::accepted, m_audioPanel.get(), [this] {
                    // Accepted during a broken connection, the question counts as not asked, so
                    // the next request shows the panel again.
                    m_isAsked = m_presence != Presence::Lost; // A "yes" is lost while the connection is broken.
                });
            }
            if (const QWidget* meeting = m_embedded ? m_embedded->window() : m_window.get()) { // Else it stands behind.
                // windowHandle() is null until the native window exists, and winId() creates it.
                m_audioPanel->winId();
                m_audioPanel->windowHandle()->setTransientParent(meeting->windowHandle());
            }
            return place(*m_audioPanel, show, frame);
        case MeetingSdkMeetingComponent_Settings:
            if (!hasSettings()) {
                return MeetingSdkError_NotAuthenticated;
            }
            // Has to come before the check below: it may drop a hidden dialog, which is then built
            // with the new skin.
            takeSkin();
            if (!m_settings) {
                m_settings = std::make_unique<SettingsDialog>(m_sdk, m_style);
            }
            return place(*m_settings, show, frame);
        }
        // Reached by values outside of the enumeration.
        return MeetingSdkError_InvalidParameter;
    }

    MeetingSdkError startTest(const MeetingSdkDeviceTest& test) override
    {
        // Just the camera preview is refused in a meeting; the other tests may start.
        if (isInMeeting() && test.kind == MeetingSdkDeviceTest::CameraPreview) {
            return MeetingSdkError_InMeeting;
        }
        return m_tests->start(test);
    }

    MeetingSdkError stopTest(MeetingSdkDeviceTest::Kind kind) override
    {
        m_tests->stop(kind);
        return MeetingSdkError_Success;
    }

    void endTests() override { m_tests->end(); }

    std::vector<MeetingSdkScreen> screens() const override
    {
        // The screen of the first visible window moves to the front: with a window on the third,
        // the order 1, 2, 3 becomes 3, 1, 2.
        QList<QScreen*> screens = QGuiApplication::screens();
        for (const QWindow* window : QGuiApplication::topLevelWindows()) {
            if (const int at = screens.indexOf(window->screen()); window->isVisible() && at >= 0) {
                screens.move(at, 0);
                break;
            }
        }
        std::vector<MeetingSdkScreen> found;
        for (const QScreen* screen : screens) {
            const QRectF frame = screen->geometry();
            // The number is the place in Qt's own order, counted from 1, and not the place in this
            // list.
            found.push_back({QGuiApplication::screens().indexOf(const_cast<QScreen*>(screen)) + 1,
                             {frame.x(), frame.y(), frame.width(), frame.height()}});
        }
        return found;
    }

    MeetingSdkPoint mouseLocation() const override
    {
        const QPoint point = QCursor::pos();
        return {double(point.x()), double(point.y())};
    }

private:
    void deliver()
    {
        {
            const std::lock_guard lock(m_mutex);
            // Cleared before the delivery, so that a report arriving meanwhile queues another one
            // and isn't left lying.
            m_isComing = false;
        }
        // Outside the lock: if a delivery led to reportsWaiting() on this thread, it would wait
        // for the mutex forever.
        m_sdk.deliverReports();
        // The mark is taken back first, so a change told during refresh() counts for the next
        // delivery.
        if (std::exchange(m_hasChanged, false)) {
            refresh();
        }
    }

    // The window is one way to show the meeting and the containers the other; either means that it
    // is under way.
    bool isInMeeting() const { return m_window || m_embedded; }

    /// Whom the panel about the sound has nothing to ask: its "no" would leave his microphone on.
    bool isHeard() const
    {
        return Showing::isHeard(
            ask(ask(m_sdk.getMeetingService(), &MeetingSdkMeetingService::getMeetingActionController),
                &MeetingSdkMeetingActionController::getMyself));
    }

    /// The program takes the window whenever it enters. Who comes back after a broken connection may be elsewhere, and
    /// who has waited may be typing in another of the program's windows. From a dialog the keys are taken: he would
    /// answer it unseen.
    MeetingSdkError showMeeting(std::shared_ptr<MeetingSdkWindow>* window, bool show, const MeetingSdkRect& frame)
    {
        // Brings the presence up to date and creates the window if it is due, as both are needed
        // below.
        refresh();
        // A caller who wants the window handed out is entering the meeting. Without that pointer
        // it is a plain request to show or hide: the presence stays, and the keys are taken.
        const Presence before = window ? std::exchange(m_presence, Presence::In) : Presence::Out;
        const bool isBack = before == Presence::Lost;
        const QWidget* const usersWindow = QApplication::activeWindow();
        // The keys are left alone only when he has waited and another window of the program that
        // isn't modal is active.
        const bool takesKeys = before != Presence::Waiting || !usersWindow || usersWindow->isModal();
        if (m_embedded) { // no window to hand out, and none to hide
            return show && !isBack ? m_embedded->raise(takesKeys) : MeetingSdkError_Success;
        }
        if (!m_window) {
            return MeetingSdkError_NotInMeeting;
        }
        if (window) {
            *window = std::make_shared<WindowHandle>(m_window.get());
        }
        // After a broken connection the window stays as it is; even the frame is not applied.
        return isBack ? MeetingSdkError_Success : place(*m_window, show, frame, takesKeys);
    }

    /// Later, since it may be a click in it that ended the meeting.
    static void dismiss(QWidget* window)
    {
        if (window) {
            // Asked before hide(), since a hidden window no longer has the keys.
            if (hasKeys(window)) {
                rememberKeys();
            }
            window->hide();
            window->deleteLater();
        }
    }

    /// The meeting is shown as long as it lasts: in the program's containers once it has one, else in a window.
    void refresh()
    {
        const MeetingSdkWindowState state = m_sdk.getWindowService()->state();
        const MeetingSdkMeetingStatus status = state.status;
        const bool isOver = status == MeetingSdkMeetingStatus_Idle || status == MeetingSdkMeetingStatus_Failed ||
                            status == MeetingSdkMeetingStatus_Ended;
        // Presence becomes In only through showMeeting(). From there a broken connection makes it
        // Lost, and it stays Lost after the connection returns, until showMeeting() reads it.
        if (!Showing::isInside(status)) {
            const bool isWaiting =
                status == MeetingSdkMeetingStatus_WaitingForHost || status == MeetingSdkMeetingStatus_InWaitingRoom;
            m_presence = isWaiting ? Presence::Waiting : Presence::Out;
        } else if (m_presence == Presence::In && status == MeetingSdkMeetingStatus_Reconnecting) {
            m_presence = Presence::Lost;
        }
        // True at the first refresh of a new meeting. The skin has to be taken here, before there
        // is a window, because takeSkin() does nothing once there is one.
        if (!isOver && !isInMeeting()) {
            m_tests->end(); // the devices are the meeting's now
            takeSkin();
        }
        if (isOver || isHeard()) {
            // The question has settled itself, be it because the meeting is over or because he is
            // heard.
            dismiss(m_audioPanel.release());
        }
        if (isOver) {
            // The next meeting asks again.
            m_isAsked = false;
            dismiss(m_window.release());
            m_embedded.reset();
        } else if (m_embedded) {
            // Once in the containers, the meeting stays there until it is over, even if they go.
            m_embedded->refresh();
        } else if (EmbeddedMeeting::hasRoom(state)) {
            // A container that turns up during the meeting takes over from the window.
            dismiss(m_window.release());
            m_embedded = std::make_unique<EmbeddedMeeting>(m_sdk, m_style, m_media);
        } else if (m_window) {
            m_window->refresh();
        } else {
            m_window = std::make_unique<MeetingWindow>(m_sdk, m_style, m_media);
            bringForward(m_window.get()); // The dialog that led here may only now leave the keys to another window.
        }
        m_tests->refresh();
        if (m_settings && m_settings->isVisible()) {
            // An open dialog is hidden when the settings are no longer to be had, for instance
            // after the SDK has stopped.
            hasSettings() ? m_settings->refresh() : m_settings->hide();
        }
    }

    /// Not before the SDK is authenticated, and not after it has stopped.
    bool hasSettings() const { return ask(m_sdk.getSettingService(), &MeetingSdkSettingService::getAudioSetting); }

    static MeetingSdkError place(QWidget& window, bool show, const MeetingSdkRect& frame, bool takesKeys = true)
    {
        // A frame without width or height leaves the window's place and size as they are.
        if (frame.width > 0 && frame.height > 0) {
            window.setGeometry(QRectF(frame.x, frame.y, frame.width, frame.height).toRect());
        }
        if (show) {
            bringForward(&window, takesKeys);
        } else {
            window.hide();
        }
        return MeetingSdkError_Success;
    }

    /// Windows that are open keep theirs.
    void takeSkin()
    {
        if (isInMeeting() || (m_settings && m_settings->isVisible())) {
            return;
        }
        // A hidden dialog was built with the old skin and is made anew when it is next asked for.
        m_settings.reset();
        // Without a source the default skin is used.
        m_style = {m_skin ? m_skin() : MeetingSkin()};
    }

    MeetingSdk& m_sdk;
    Media& m_media;
    const SkinSource m_skin;
    // EmbeddedMeeting keeps a reference to this. It is declared before the windows, so that it is
    // destroyed after them.
    Look::Style m_style;
    bool m_hasChanged = false;
    bool m_isAsked = false; ///< in this meeting, whether he wants to be heard
    // Waiting is for the host or in the waiting room, In is after the window was asked for on
    // entering, and Lost is a connection broken after that.
    enum class Presence { Out, Waiting, In, Lost } m_presence = Presence::Out;
    // At most one of this and m_embedded is set; refresh() gives up the window before it creates
    // the other.
    std::unique_ptr<MeetingWindow> m_window;
    std::unique_ptr<EmbeddedMeeting> m_embedded;
    std::unique_ptr<AudioPanel> m_audioPanel;
    std::unique_ptr<SettingsDialog> m_settings;
    std::unique_ptr<DeviceTests> m_tests;

    std::mutex m_mutex; ///< guards what reportsWaiting() uses
    // Its thread is where reports are delivered. Null once close() has run.
    std::unique_ptr<QObject> m_receiver;
    bool m_isComing = false;
};

MeetingFrontEnd::MeetingFrontEnd(MeetingSdk& sdk, const SkinSource& skin)
    : MeetingFrontEnd(sdk, skin, Media::real())
{
}

MeetingFrontEnd::MeetingFrontEnd(MeetingSdk& sdk, const SkinSource& skin, Media& media)
    : m_sdk(sdk)
    , m_link(std::make_shared<Link>(sdk, skin, media))
{
    m_sdk.getWindowService()->setFrontEnd(m_link);
}

MeetingFrontEnd::~MeetingFrontEnd()
{
    // The link is taken from the SDK first and emptied afterwards. Another thread may still hold
    // it and call reportsWaiting(), which then finds no receiver.
    m_sdk.getWindowService()->setFrontEnd(nullptr);
    m_link->close();
}
