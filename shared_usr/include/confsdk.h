#pragma once

#include "avsdk.h"
#include "conflayout.h"
#include "confsdk_names.h"
#include "qorexport.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

class CCManagerInternal;
class QorConfSDKPrivate;

namespace spdlog {
class logger;
}

namespace QORCLOUD {

class TransSDK;

/// Conference control: schedules, places and steers conferences, and drives the audio/video engine.
///
/// Order of use: QorConfSDK_Factory::createInstance, setQorLogger, setListener, setMediaServiceListener, setQorTrans,
/// setInternal, setMediaServiceUIType, initMediaService. Any operation may be called from any thread.
class QOR_EXPORT ConfSDK
{
public:
    /// Called on any thread that has entered the library, in the order of the events and without any lock held. The
    /// calls to all listeners come one at a time, so none may block; each may send commands.
    class Listener
    {
    public:
        /// The answer to a command: a JSON object with "reqdata" (text: the request) and "result" (the server's
        /// answer with "type", "data" and "errMsg").
        virtual void onCtrlCommand(const std::string& type, const std::string& data) = 0;
        /// An event: a CONFNOTIFY name, or a pushed server event such as "ID/confmanager_event" with its data.
        virtual void onCtrlNotify(const std::string& type, const std::string& data) = 0;
        virtual ~Listener() = default;
    };

    /// The interpreters of the running meeting, named by their device ids. -1 where the engine knows no interpretation.
    class ConfInterpretationService
    {
    public:
        virtual std::vector<std::string> getInterpreterList() = 0;
        virtual int addInterpreter(const std::string& deviceId, int language1, int language2) = 0;
        virtual int removeInterpreter(const std::string& deviceId) = 0;
        virtual int modifyInterpreter(const std::string& deviceId, int language1, int language2) = 0;
        virtual int startInterpretation() = 0;
        virtual int stopInterpretation() = 0;

    protected:
        ~ConfInterpretationService() = default;
    };

    class ConfUiControlService
    {
    public:
        /// Brings the engine's meeting window to the front; -1 where the engine can't.
        virtual int backToConference() = 0;

    protected:
        ~ConfUiControlService() = default;
    };

    /// The gallery pages of a native video container. An index that names no container gives -1, 0 or false.
    class LayoutPageService
    {
    public:
        class Listener
        {
        public:
            /// Pages count from 1.
            virtual void onPageInfoChanged(int currentPage, int totalPage, int index) = 0;
            virtual ~Listener() = default;
        };

        virtual int getCurrentPageNo(int index) = 0;
        virtual int getCurrentPageSize(int index) = 0;
        virtual int getTotalCount(int index) = 0;
        virtual int getTotalPage(int index) = 0;
        virtual bool hasNextPage(int index) = 0;
        virtual bool hasPreviousPage(int index) = 0;
        virtual int gotoNextPage(int index) = 0;
        virtual int gotoPreviousPage(int index) = 0;
        virtual void setListener(Listener* listener) = 0;
        virtual ~LayoutPageService() = default;
    };

    /// The native video containers of a client with a meeting window of its own; the client numbers them.
    /// Given one before the call, the engine opens no window. They are forgotten when the call ends.
    class LayoutManagerService
    {
    public:
        class Listener
        {
        public:
            virtual void onLayoutModelChanged(CONF::LayoutModel model) = 0;
            virtual ~Listener() = default;
        };

        virtual void setVideoContainerHandle(void* hwnd, int index, CONF::RenderType renderType, int maxCount) = 0;
        /// The rectangle is in window points; scale turns them into pixels.
        virtual void noticeVideoWindowSizeChanged(QorRECT windowRect, float scale, int index) = 0;
        virtual void noticeVideoWindowVisible(bool visible, int index) = 0;
        virtual void setLayoutByJsonString(const std::string& json) = 0;
        virtual void setLayoutModel(CONF::LayoutModel model, int index) = 0;
        virtual void setListener(Listener* listener) = 0;
        virtual ~LayoutManagerService() = default;
    };

    class ConfControlService
    {
    public:
        /// A call is being set up or held.
        virtual bool isRunning() = 0;
        /// Hands tiles, in pixels, to the engine; always 0. A registered container shows them in place of the
        /// library's own layout from now on, and a device's tile appears as soon as the engine knows that device.
        virtual int setLayout(const std::vector<CONF::UserLayout>& layouts, QorRECT* rect, int index) = 0;

        virtual LayoutPageService* getLayoutPageService() = 0;
        virtual LayoutManagerService* getLayoutManagerService() = 0;
        /// These two are null while the engine doesn't offer the matching interface.
        virtual ConfInterpretationService* getConfInterpretationService() = 0;
        virtual ConfUiControlService* getConfUiControlService() = 0;

        // Geometry. The model is a CONF::LayoutModel, count the number of videos, index the place among them.
        /// Leaves width and height as they are when the model has no cells.
        virtual void getAspectRatio(QorRECT rect, int model, int count, int& width, int& height) = 0;
        /// The largest rectangle of the ratio, centred in the given one.
        virtual QorRECT CalulateAspectRatioRect(QorRECT rect, int width, int height) = 0;
        /// Where a video goes; all zero when the model has no such cell.
        virtual QorRECT CalulateElementRect(QorRECT rect, int model, int count, int index) = 0;
        virtual QorRECT CalulateCustomRect(CONF::CustomLayoutInfo info) = 0;

        // The order in which people are shown, kept in memory under a key such as the conference's id.
        virtual void saveSortIndexConfig(std::string key, std::vector<std::string> ids) = 0;
        virtual std::vector<std::string> getSortIndexConfig(std::string key) = 0;
        /// The ids in the kept order, followed by those that it lacks.
        virtual std::vector<std::string> sortIndexByConfig(std::string key, std::vector<std::string> ids) = 0;

    protected:
        ~ConfControlService() = default;
    };

    // Listeners aren't owned. Null takes one away, and then no call to the old one is running any more (unless the
    // caller is that call).
    /// A new listener hears at once, in this call, of the engine calls that wait for the UI thread.
    void setListener(Listener* listener);
    /// Receives the engine's notifications that are meant for the application, under the group "AV".
    void setMediaServiceListener(AVSDK::Listener* listener);

    void setQorLogger(std::shared_ptr<spdlog::logger> logger);
    /// The transport must live until stop() or the next call.
    void setQorTrans(TransSDK* trans);

    /// Leaves a running meeting, ends the engine's work and everything that the library has queued or scheduled.
    /// No listener is called any more once it returns. setQorTrans() and initMediaService() make the object usable
    /// again; listeners and settings stay.
    void stop();

    /// Carries out a CONF command; the data is a JSON text. Each request to the server gets one answer through the
    /// listener, with an SDK error as its "type" when it can't be sent, is lost, or is unanswered for 15 s.
    /// CONF::STARTCONF leads to "onCallConnected", a waiting state, an exception or "onCallEnd", unless a call is
    /// running already; an end that the user hasn't asked for is explained by CONFNOTIFY::CONF_EVENT_REASON.
    void sendCommand(const std::string& type, const std::string& data);

    /// A call waits until it can start: what is missing for it is asked for at once, and not after a pause.
    void wantCall();

    /// Runs one queued engine call. Call it on the UI thread, once for each notification
    /// CONFNOTIFY::DO_INTERNAL_TASK_MUST_IN_UI_THREAD.
    void DoInternalTaskMustCalledByUIThread();

    /// Makes the engine "QV", "JC" or "QC" and starts it with the settings, a JSON text. 0, -1 when the engine can't be
    /// made, or what the engine answers; whether it is ready comes later as the notification "onSdkReady".
    int initMediaService(const std::string& platform, const std::string& initPara);
    int cleanMediaService(); ///< obsolete: does nothing and returns 0
    /// Null before initMediaService(); afterwards the same object until the process ends.
    AVSDK* getMediaService();
    /// Never null.
    ConfControlService* getConfControlService();
    /// Logs the engine out and drops what is queued; blocks for a moment. Always 0.
    int reinit();

    /// "CUSTOMIZE": the application has a meeting window of its own; anything else means the engine's.
    void setMediaServiceUIType(const std::string& uiType);
    /// Application settings, a JSON text; "AppWritableDataPath" names the folder for the library's files.
    void setInternal(const std::string& json);

    // Who this client is, known once the server has registered the device.
    bool isMeetingRoomDevice();
    std::string getUniformUserID();
    std::string getUniformUserName();
    std::string getMyInfo(); ///< a JSON object

    // Pieces of the engine's meeting window. Without effect before initMediaService().
    void setMeetingPanelVisible(bool visible);
    void setInviteButtonVisible(bool visible);
    void setShareButtonVisible(bool visible);
    void setRecordButtonVisible(bool visible);
    void setChatButtonVisible(bool visible);

private:
    friend class QorConfSDK_Factory;
    ConfSDK(const std::string& engine, const std::string& lang);
    ~ConfSDK() = delete; // lives until the process ends

    QorConfSDKPrivate* const d;
};

/// Makes the one ConfSDK of the process.
class QOR_EXPORT QorConfSDK_Factory
{
public:
    /// The engine is "QV", "JC" or "QC", the language "zh_cn", "zh_tw" or "en_us". Later calls return the first object
    /// whatever they are given.
    static ConfSDK* createInstance(const std::string& engine, const std::string& lang);
    /// Null before createInstance().
    static ConfSDK* getInstance();

private:
    static std::atomic<ConfSDK*> _sdk;
    static std::mutex _mutex;
};

} // namespace QORCLOUD

/// A second listener, which receives everything that the application's listeners receive, after them.
class QOR_EXPORT InternalListener
{
public:
    // The default bodies print what arrives, without passwords and the like.
    virtual void onReply(const std::string& module, const std::string& type, const std::string& data);
    virtual void onNotify(const std::string& module, const std::string& type, const std::string& data);

protected:
    ~InternalListener() = default;
};

/// The entry for the SDK manager's agents.
class QOR_EXPORT InternalConfSDK
{
public:
    /// As ConfSDK::setListener().
    void setListener(InternalListener* listener);
    /// As ConfSDK::sendCommand(); the module isn't used.
    void sendCommand(const std::string& module, const std::string& type, const std::string& data);
    /// The conference-control agent; null but for the engine "QV".
    CCManagerInternal* getCCAgent();
};

/// Null before QorConfSDK_Factory::createInstance().
QOR_EXPORT InternalConfSDK* getInternalConfSDK();
