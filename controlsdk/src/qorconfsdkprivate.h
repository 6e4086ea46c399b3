#pragma once

#include "callserver.h"
#include "confcontext.h"
#include "confrecords.h"
#include "confsdk.h"
#include "controlsdk.h"
#include "layoutmanager.h"
#include "listenerslot.h"
#include "xtimer.h"

class AvNotificationFilter;
class ConfStateMachine;
class H323Callout;
class PortalReporter;
class WqQorLogic_Interface;

/// The hub of the library: carries out what ConfSDK is asked for, and takes in what the server and the engine report.
/// There is one, and it lives until the process ends.
///
/// The one rule for shared state: everything in this object and in its components is read and written inside an event
/// of `gate`. Whatever enters the library (a command, a service call, a server message, an engine report, a timer)
/// holds a Gate::Event from its first step to its last, so no component needs a lock of its own. Inside an event the
/// engine may be called and frames may be sent, since neither waits nor calls back. The application is never called and
/// no thread is joined there: what an event tells the listeners leaves after the gate, in order.
class QorConfSDKPrivate final : public ConfContext,
                                public QORCLOUD::ControlSDK::Listner,
                                public QORCLOUD::AVSDK::Listener,
                                public QORCLOUD::ConfSDK::ConfControlService,
                                public QORCLOUD::ConfSDK::ConfInterpretationService,
                                public QORCLOUD::ConfSDK::ConfUiControlService,
                                public QORCLOUD::ConfSDK::LayoutPageService,
                                public QORCLOUD::ConfSDK::LayoutManagerService
{
public:
    explicit QorConfSDKPrivate(const std::string& engine);
    ~QorConfSDKPrivate() override;

    // Settings
    void setConfListener(QORCLOUD::ConfSDK::Listener* listener);
    void setMediaServiceListener(QORCLOUD::AVSDK::Listener* listener) { _avlistener.set(listener); }
    void setListenerForInternalSDK(InternalListener* listener) { _lsn_for_guisdk.set(listener); }
    void setQorTrans(QORCLOUD::TransSDK* trans);
    void setInternal(const std::string& json);
    void setMediaServiceUIType(const std::string& uiType) { m_customUi = uiType == "CUSTOMIZE"; }
    void stop();

    // Identity
    _st_MyUserInfo myInfo();
    std::string getUserID();
    std::string getDispName();

    // ConfContext
    void runInGate(const std::function<void()>& event) override;
    QORCLOUD::AVSDK* engine() override { return _avsdk; }
    QORCLOUD::AVSDKWrapper_QV* engineWrapper() override { return m_wrapper; }
    CCManagerInternal* getCCAgentService() override { return _cc_manager.get(); }
    QVAgent* getQVAgent() override { return m_qvAgent.get(); }
    bool hasCustomUi() override { return m_customUi; }
    void sendCommand(const std::string& type, const std::string& data) override;
    void sendToServer(const std::string& type, const std::string& data) override { channel.sendCommand(type, data); }
    void replyToApplication(const std::string& type, const std::string& data) override;
    void notifyApplication(const std::string& type, const std::string& data) override;
    nlohmann::json syncControlPanel(bool syncing) override;

    // From the server
    void onCtrlCommand(const std::string& type, const std::string& data) override;
    void onSignalResult(const std::string& method, bool isTaken) override;
    void onDisconnected(bool isSignedOut) override;
    void onCtrlNotify(const std::string& type, const std::string& data) override;

    // To the application, after the gate. Without an application listener the internal listener hears nothing either.
    /// The module "AV" goes to the media service's listener, any other to the conference listener.
    void post_lsn_onNotify(const std::string& module, const std::string& type, const std::string& data);

    /// A call waits: what is missing for it is asked for at once.
    void wantCall();

    // The conference
    WqQorLogic_Interface* logic() { return m_logic.get(); }
    /// Empty for a device that isn't in the conference, or that the engine hasn't named.
    std::string getAvUseridFromDeviceID(const std::string& deviceId);
    /// The host has come with one of this platform's own clients.
    bool isQorconfHostInMeeting();
    void requestEndpoints();
    /// Asks the server to send its commands for the conference to this device.
    void turnAsController();
    /// Prepares the agent for the call's conference.
    void create_grpc_connection();
    void destory_grpc_connection();
    /// Forgets who was in the engine's meeting; the call may go on in another.
    void forgetPeople();
    /// Everything forgets the call that is over.
    void forgetCall();

    // Engine
    int initMediaService(const std::string& platform, const std::string& initPara);
    QORCLOUD::AVSDK* getMediaService();
    /// The name is that of the setter, for the log.
    void setCustomUIOption(QORCLOUD::CustomUIType type, bool visible, const char* name);
    int reinit();
    void DoInternalTaskMustCalledByUIThread();
    void onNotify(std::string group, std::string type, std::string data) override;
    /// Once it is ready it is logged in, and the application is told.
    void setEngineReady(bool isReady);
    bool checkIsHost();

    // ConfControlService
    bool isRunning() override;
    int setLayout(const std::vector<QORCLOUD::CONF::UserLayout>& layouts, QORCLOUD::QorRECT* rect, int index) override;
    LayoutPageService* getLayoutPageService() override { return this; }
    LayoutManagerService* getLayoutManagerService() override { return this; }
    ConfInterpretationService* getConfInterpretationService() override;
    ConfUiControlService* getConfUiControlService() override;

    // ConfInterpretationService and ConfUiControlService
    std::vector<std::string> getInterpreterList() override;
    int addInterpreter(const std::string& deviceId, int language1, int language2) override;
    int removeInterpreter(const std::string& deviceId) override;
    int modifyInterpreter(const std::string& deviceId, int language1, int language2) override;
    int startInterpretation() override;
    int stopInterpretation() override;
    int backToConference() override;

    // ConfControlService: geometry and order
    void getAspectRatio(QORCLOUD::QorRECT, int model, int count, int& width, int& height) override
    {
        layout.getAspectRatio(model, count, width, height);
    }
    QORCLOUD::QorRECT CalulateAspectRatioRect(QORCLOUD::QorRECT rect, int width, int height) override
    {
        return LayoutManager::CalulateAspectRatioRect(rect, width, height);
    }
    QORCLOUD::QorRECT CalulateElementRect(QORCLOUD::QorRECT rect, int model, int count, int index) override
    {
        return layout.CalulateElementRect(rect, model, count, index);
    }
    QORCLOUD::QorRECT CalulateCustomRect(QORCLOUD::CONF::CustomLayoutInfo info) override
    {
        return LayoutManager::CalulateCustomRect(info);
    }
    void saveSortIndexConfig(std::string key, std::vector<std::string> ids) override
    {
        layout.saveSortIndexConfig(key, std::move(ids));
    }
    std::vector<std::string> getSortIndexConfig(std::string key) override { return layout.getSortIndexConfig(key); }
    std::vector<std::string> sortIndexByConfig(std::string key, std::vector<std::string> ids) override
    {
        return layout.sortIndexByConfig(key, ids);
    }

    // LayoutPageService
    int getCurrentPageNo(int index) override;
    int getCurrentPageSize(int index) override;
    int getTotalCount(int index) override;
    int getTotalPage(int index) override;
    bool hasNextPage(int index) override;
    bool hasPreviousPage(int index) override;
    int gotoNextPage(int index) override;
    int gotoPreviousPage(int index) override;
    void setListener(LayoutPageService::Listener* listener) override { layout.pageListener.set(listener); }

    // LayoutManagerService
    void setVideoContainerHandle(void* hwnd, int index, QORCLOUD::CONF::RenderType renderType, int maxCount) override;
    void noticeVideoWindowSizeChanged(QORCLOUD::QorRECT windowRect, float scale, int index) override;
    void noticeVideoWindowVisible(bool visible, int index) override;
    void setLayoutByJsonString(const std::string& json) override;
    void setLayoutModel(QORCLOUD::CONF::LayoutModel model, int index) override;
    void setListener(LayoutManagerService::Listener* listener) override { layout.modelListener.set(listener); }

    /// In the form of the engine's platform. False when no engine took the tiles.
    bool giveLayoutToEngine(const std::vector<QORCLOUD::CONF::UserLayout>& layouts, QORCLOUD::QorRECT* rect, int index);

    // What the components share
    Gate gate;
    timer::manager timers{gate};
    CallNeeds needs{[this](auto pause) { m_needsAlarm.set(pause); }};
    _st_MyUserInfo _myInfo;
    QorConference _conf;
    std::string _sdkName; ///< "QV", "JC" or "QC"

    // Components
    InternalConfSDK internalSdk;
    QORCLOUD::ControlSDK channel{*this, gate, timers};
    const std::unique_ptr<ConfStateMachine> machine;
    const std::unique_ptr<H323Callout> callout;
    const std::unique_ptr<PortalReporter> reporter;
    LayoutManager layout;

private:
    void resume();

    // Commands that need more than the channel
    void startConference(const std::string& data);
    bool namesRingingCall(const nlohmann::json& info) const;
    void parseConfinfo(const nlohmann::json& info);
    std::string withOwnIds(const std::string& type, const std::string& data);
    void checkSyncCommand(nlohmann::json& request) const;

    // Answers that concern the library
    void onLoginInfo(const nlohmann::json& login);
    void onRecordingAllowed(const nlohmann::json& reply);
    void updateIdentity();

    // Server events by family: the event's full name, its arguments as they came, and the first of them
    void confmanager_event(const std::string& type, const std::string& data, const nlohmann::json& event);
    void callmaster_event(const std::string& type, const std::string& data, const nlohmann::json& event);
    void callmaster_ctrl_cmd(const std::string& type, const std::string& data, const nlohmann::json& event);
    void trans_server_autonomy(const std::string& type, const std::string& data, const nlohmann::json& event);
    void confevent_devicemgr_processor(const std::string& type, const std::string& data, const nlohmann::json& event);
    void onParticipantJoin(const std::string& type, const std::string& data, const nlohmann::json& event);
    void onJoinMsgMyOwn(const nlohmann::json& event);
    void registerDevice(const std::string& data, const nlohmann::json& event);

    bool createEngine(const std::string& platform, const std::string& initPara);
    void reportReady();
    void _av_login();
    QORCLOUD::MeetingInterpretationInterface* interpretation();
    QORCLOUD::MeetingUiControlInterface* uiControl();

    /// At once.
    bool tell(const std::string& module, const std::string& type, const std::string& data);

    const std::unique_ptr<AvNotificationFilter> m_filter;
    const std::unique_ptr<WqQorLogic_Interface> m_logic;
    std::shared_ptr<CCManagerInternal> _cc_manager; ///< null but for "QV"
    std::unique_ptr<QVAgent> m_qvAgent;             ///< null but for "QV"
    Qor::Utils::Alarm m_needsAlarm{[this] { runInGate([this] { needs.askDue(); }); }};
    bool _is_avsdk_ready = false;
    std::string m_engineSettings; ///< the latest that the engine was started with

    // Used outside the gate
    ListenerSlot<QORCLOUD::ConfSDK::Listener> _listener;
    ListenerSlot<QORCLOUD::AVSDK::Listener> _avlistener;
    ListenerSlot<InternalListener> _lsn_for_guisdk;
    std::atomic<QORCLOUD::AVSDK*> _avsdk{nullptr};              // what everybody calls: the wrapper where there is one
    std::atomic<QORCLOUD::AVSDKWrapper_QV*> m_wrapper{nullptr}; // for the platform "QV"; never deleted
    std::atomic<bool> m_customUi{false};
    std::atomic<bool> m_readyReported{false};
    std::atomic<bool> m_stopped{false};
};

/// Null before the ConfSDK exists.
QorConfSDKPrivate* getConfContext();
