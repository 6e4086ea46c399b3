#pragma once

#include "confsdk.h"
#include "controlsdk.h"
#include "layoutmanager.h"
#include "listenerslot.h"

#include <map>
#include <nlohmann/json.hpp>

namespace QORCLOUD {
class AVSDKWrapper_QV;
}

/// The hub of the library: carries out what ConfSDK is asked for, and takes in what the server and the engine report.
/// There is one, and it lives until the process ends.
class QorConfSDKPrivate final : public QORCLOUD::ControlSDK::Listner,
                                public QORCLOUD::AVSDK::Listener,
                                public QORCLOUD::ConfSDK::ConfControlService,
                                public QORCLOUD::ConfSDK::ConfInterpretationService,
                                public QORCLOUD::ConfSDK::ConfUiControlService,
                                public QORCLOUD::ConfSDK::LayoutPageService,
                                public QORCLOUD::ConfSDK::LayoutManagerService
{
public:
    /// Who this client is, as the server said after the sign-in and with the registration of the device.
    struct _st_MyUserInfo
    {
        std::string my_dial_num;
        std::string user_id;
        std::string serial_number;
        std::string device_name;
        std::string device_type;
        std::string device_id;
        std::string tenant_id;
        bool is_meeting_room_device = false;
        std::string register_user_id;
        std::string register_user_name;
        std::string av_user; ///< the account at the engine's meeting service
        std::string av_pwd;  ///< Base64; for the engine's login alone
    };

    explicit QorConfSDKPrivate(const std::string& engine);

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

    void sendCommand(const std::string& type, const std::string& data);

    // From the server
    void onCtrlCommand(const std::string& type, const std::string& data) override;
    void onCtrlNotify(const std::string& type, const std::string& data) override;

    // To the application. Each returns false when there is no application listener; the internal listener then hears
    // nothing either.
    bool post_lsn_onReply(const std::string& module, const std::string& type, const std::string& data);
    /// The module "AV" goes to the media service's listener, any other to the conference listener.
    bool post_lsn_onNotify(const std::string& module, const std::string& type, const std::string& data);

    // Engine
    int initMediaService(const std::string& platform, const std::string& initPara);
    QORCLOUD::AVSDK* getMediaService();
    /// The name is that of the setter, for the log.
    void setCustomUIOption(QORCLOUD::CustomUIType type, bool visible, const char* name);
    int reinit();
    void DoInternalTaskMustCalledByUIThread();
    void onNotify(std::string group, std::string type, std::string data) override;

    // ConfControlService
    bool isRunning() override { return false; } // no call can be placed yet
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
        m_layout.getAspectRatio(model, count, width, height);
    }
    QORCLOUD::QorRECT CalulateAspectRatioRect(QORCLOUD::QorRECT rect, int width, int height) override
    {
        return LayoutManager::CalulateAspectRatioRect(rect, width, height);
    }
    QORCLOUD::QorRECT CalulateElementRect(QORCLOUD::QorRECT rect, int model, int count, int index) override
    {
        return m_layout.CalulateElementRect(rect, model, count, index);
    }
    QORCLOUD::QorRECT CalulateCustomRect(QORCLOUD::CONF::CustomLayoutInfo info) override
    {
        return LayoutManager::CalulateCustomRect(info);
    }
    void saveSortIndexConfig(std::string key, std::vector<std::string> ids) override
    {
        m_layout.saveSortIndexConfig(key, std::move(ids));
    }
    std::vector<std::string> getSortIndexConfig(std::string key) override { return m_layout.getSortIndexConfig(key); }
    std::vector<std::string> sortIndexByConfig(std::string key, std::vector<std::string> ids) override
    {
        return m_layout.sortIndexByConfig(key, ids);
    }

    // LayoutPageService and LayoutManagerService: no video container can be registered yet, so these answer as for an
    // unknown index.
    int getCurrentPageNo(int) override { return -1; }
    int getCurrentPageSize(int) override { return -1; }
    int getTotalCount(int) override { return 0; }
    int getTotalPage(int) override { return 0; }
    bool hasNextPage(int) override { return false; }
    bool hasPreviousPage(int) override { return false; }
    int gotoNextPage(int) override { return 0; }
    int gotoPreviousPage(int) override { return 0; }
    void setListener(LayoutPageService::Listener*) override {}
    void setVideoContainerHandle(void*, int, QORCLOUD::CONF::RenderType, int) override {}
    void noticeVideoWindowSizeChanged(QORCLOUD::QorRECT, float, int) override {}
    void noticeVideoWindowVisible(bool, int) override {}
    void setLayoutByJsonString(const std::string&) override {}
    void setLayoutModel(QORCLOUD::CONF::LayoutModel, int) override {}
    void setListener(LayoutManagerService::Listener*) override {}

    InternalConfSDK internalSdk;

private:
    void resume();
    void failCall();

    // Server events by family: the event's full name, its arguments as they came, and the first of them
    void confmanager_event(const std::string& type, const std::string& data, const nlohmann::json& event);
    void trans_server_autonomy(const std::string& type, const std::string& data, const nlohmann::json& event);
    void confevent_devicemgr_processor(const std::string& type, const std::string& data, const nlohmann::json& event);
    void registerDevice(const std::string& data, const nlohmann::json& event);

    bool createEngine(const std::string& platform, const std::string& initPara);
    /// Empty, with a line in the log, for a device that isn't in the conference.
    std::string getAvUseridFromDeviceID(const std::string& deviceId, const char* operation);
    QORCLOUD::MeetingInterpretationInterface* interpretation();
    QORCLOUD::MeetingUiControlInterface* uiControl();

    // What the engine reports, by type. A handler may rewrite the data; it returns whether the notification goes on to
    // the application.
    using AvHandler = bool (QorConfSDKPrivate::*)(const std::string& type, std::string& data);
    static const std::map<std::string, AvHandler>& _av_dispatcher_map();
    bool av_notification_filter(const std::string& group, const std::string& type, std::string& data);
    bool avfilter_onSdkReady(const std::string& type, std::string& data);
    bool avfilter_onLogin(const std::string& type, std::string& data);
    bool avfilter_onAuthIdentityExpired(const std::string& type, std::string& data);
    void reportReady(const std::string& data);
    void _av_login();

    ListenerSlot<QORCLOUD::ConfSDK::Listener> _listener;
    ListenerSlot<QORCLOUD::AVSDK::Listener> _avlistener;
    ListenerSlot<InternalListener> _lsn_for_guisdk;
    QORCLOUD::ControlSDK m_channel;
    LayoutManager m_layout;

    std::atomic<QORCLOUD::AVSDK*> _avsdk{nullptr};              // what everybody calls: the wrapper where there is one
    std::atomic<QORCLOUD::AVSDKWrapper_QV*> m_wrapper{nullptr}; // for the platform "QV"; never deleted
    std::atomic<bool> _is_avsdk_ready{false};
    std::atomic<bool> m_readyReported{false};
    std::atomic<bool> m_customUi{false};
    std::atomic<bool> m_stopped{false};

    std::mutex m_mutex; // guards what follows; never held while a listener, the engine or the transport is called
    _st_MyUserInfo m_myInfo;
    std::string _sdkName;
    std::string m_engineSettings; ///< the latest that the engine was started with
};

/// Null before the ConfSDK exists.
QorConfSDKPrivate* getConfContext();
