/*
 * Holds the parts of a conference client together: state machine, server channel, engine, agent
 * and the application's listeners. Shared state such as _myInfo and _conf is guarded by the gate,
 * which public calls enter with a Gate::Event. What the application should hear is queued with
 * gate.afterwards() and delivered through tell() or the reply listener. stop() silences the
 * listeners and ends everything, and resume(), which setQorTrans() calls, makes the object usable
 * again.
 */
#include "qorconfsdkprivate.h"

#include "av_msg_filter.h"
#include "avsdkwrapper_qv.h"
#include "ccmanager_qv.h"
#include "conf_state.h"
#include "h323callout.h"
#include "portalreporter.h"
#include "qorjson.h"
#include "qvagent.h"
#include "wqqorlogic_interface.h"

#include <algorithm>
#include <filesystem>

using namespace Qor;
using namespace QORCLOUD;

namespace {

std::atomic<QorConfSDKPrivate*> g_confsdk_private{nullptr};

} // namespace

QorConfSDKPrivate* getConfContext()
{
    return g_confsdk_private;
}

QorConfSDKPrivate::QorConfSDKPrivate(const std::string& engine)
    : _sdkName(engine)
    , machine(std::make_unique<ConfStateMachine>(*this))
    , callout(std::make_unique<H323Callout>(*this))
    , reporter(std::make_unique<PortalReporter>(*this))
    , m_filter(std::make_unique<AvNotificationFilter>(*this))
    , m_logic(WqQorLogic_Factory::createInstance(engine == "JC" ? LTYPE_JC : LTYPE_QV))
{
    QOR_DEBUG("{}() enter", __func__);
    m_logic->setConfptr(this);
    layout.setConfptr(this);
    // Other engines leave _cc_manager and m_qvAgent empty, which is why later methods test them.
    // The manager and the QV agent share one event queue, and the manager has to exist first
    // because the agent takes a reference to it.
    if (engine == "QV") {
        const auto events = std::make_shared<CCManagerEventQueue>();
        _cc_manager = std::make_shared<CCManagerQVImpl>(*this, events);
        m_qvAgent = std::make_unique<QVAgent>(*this, *_cc_manager, events);
        _cc_manager->addListener(&layout);
    }
    needs.add(CallNeed::Registration, [this] { machine->send_register(); });
    needs.add(CallNeed::EngineLogin, [this] { _av_login(); });
    // Signal names Registration as its prerequisite; the two needs above stand by themselves.
    needs.add(CallNeed::Signal, [this] { machine->server.sendLatest(); }, {CallNeed::Registration});
    // Published last, so that whoever gets the pointer from getConfContext() finds the needs and
    // the agent set up.
    g_confsdk_private = this;
}

QorConfSDKPrivate::~QorConfSDKPrivate() = default;

void QorConfSDKPrivate::setConfListener(ConfSDK::Listener* listener)
{
    // Set before the wrapper announces again, so that the announcement meets the new listener.
    _listener.set(listener);
    // Engine calls that were queued before anybody could hear of them would wait for ever.
    if (const auto wrapper = m_wrapper.load(); wrapper && listener) {
        wrapper->announceAgain();
    }
}

void QorConfSDKPrivate::setQorTrans(TransSDK* trans)
{
    // Listeners have to be awake before the transport is set, or what comes in over it could meet
    // paused ones.
    resume();
    channel.setQorTrans(trans);
}

void QorConfSDKPrivate::setInternal(const std::string& json)
{
    const auto path = Json::text(Json::parse(json), "AppWritableDataPath");
    if (path.empty()) {
        return;
    }
    std::error_code error;
    // With an error code this doesn't throw, and a directory that exists already is no error. A
    // failure is only logged.
    std::filesystem::create_directories(path + "/avatar/", error);
    if (error) {
        QOR_ERROR("create avater dir faild. error={}", error.message());
    }
}

// First nobody is told any more, then the server hears that the user goes, and then what runs is ended.
void QorConfSDKPrivate::stop()
{
    QOR_DEBUG("{}() enter", __func__);
    m_stopped = true;
    _listener.pause();
    _avlistener.pause();
    _lsn_for_guisdk.pause();
    layout.pageListener.pause();
    layout.modelListener.pause();
    // Leaving has to happen while the channel still has its transport, which is taken away right
    // after this block.
    runInGate([this] {
        if (machine->get_state() > AVSTATE_IDLE) {
            machine->leave_conf(true);
        }
        layout.clear();
        needs.forget();
    });
    channel.setQorTrans(nullptr);
    m_logic->endFun();
    Utils::XTimer::stop();
    if (const auto wrapper = m_wrapper.load()) {
        wrapper->clear();
    }
    if (const auto engine = _avsdk.load()) {
        engine->cleanup();
    }
    m_readyReported = false;
    // Taken only now and held to the end. The engine and the timers are ended without it, so a
    // callback that is still finishing can enter the gate.
    const Gate::Event event(gate);
    machine->reset();
    timers.cancelAll();
    _myInfo = {};
    updateIdentity();
    // Comes after every step that might still have queued something.
    gate.clear();
}

void QorConfSDKPrivate::resume()
{
    Utils::XTimer::start();
    // The exchange lets one caller through after each stop(), even if two come at once. For the
    // others, and before any stop(), only the timer is started.
    if (!m_stopped.exchange(false)) {
        return;
    }
    _listener.resume();
    _avlistener.resume();
    _lsn_for_guisdk.resume();
    layout.pageListener.resume();
    layout.modelListener.resume();
    if (const auto wrapper = m_wrapper.load()) {
        wrapper->announceAgain();
    }
}

void QorConfSDKPrivate::runInGate(const std::function<void()>& event)
{
    // Held until the event returns, and released as well if it throws.
    const Gate::Event held(gate);
    event();
}

// ---- Identity ----

_st_MyUserInfo QorConfSDKPrivate::myInfo()
{
    const Gate::Event event(gate);
    // The copy is made while the gate is held, so the caller gets a consistent record that he may
    // keep.
    return _myInfo;
}

std::string QorConfSDKPrivate::getUserID()
{
    const Gate::Event event(gate);
    // A room device goes by its device id, everybody else by the user id.
    return _myInfo.is_meeting_room_device ? _myInfo.device_id : _myInfo.user_id;
}

std::string QorConfSDKPrivate::getDispName()
{
    const Gate::Event event(gate);
    if (_myInfo.is_meeting_room_device) {
        return _myInfo.device_name;
    }
    // A guest is registered under the name with which he came first, and may give another one for each conference.
    const bool isGivenHere = _myInfo.register_user_name.empty() || channel.isGuestLogined();
    // With "A" registered and "B" given for the conference, a guest is called "B" and a signed-in
    // user "A". Without a registered name, "B" is used for both.
    return isGivenHere && !_conf.dispname.empty() ? _conf.dispname : _myInfo.register_user_name;
}

void QorConfSDKPrivate::updateIdentity()
{
    // The channel is told separately, so whoever changes _myInfo has to call this afterwards, as
    // stop() does.
    channel.setUserinfo({_myInfo.is_meeting_room_device, _myInfo.device_id, _myInfo.user_id});
}

// ---- What a call needs ----

void QorConfSDKPrivate::wantCall()
{
    // One hold for both, so no other event in the gate comes between them.
    const Gate::Event event(gate);
    needs.want(CallNeed::Registration);
    needs.want(CallNeed::EngineLogin);
}

void QorConfSDKPrivate::onSignalResult(const std::string& method, bool isTaken)
{
    if (method != CONFSIGNAL::METHOD::REGISTER) {
        machine->server.onResult(method, isTaken);
    } else if (!isTaken) { // a good one gets a signal
        needs.onAnswer(CallNeed::Registration, false);
    }
}

void QorConfSDKPrivate::onDisconnected(bool isSignedOut)
{
    // A lost connection only pauses the needs. Signing out drops them and ends a call that still
    // waits for the user's answer.
    if (!isSignedOut) {
        return needs.pause();
    }
    needs.forget();
    if (machine->get_state() == AVSTATE_PASSIVE_WAITING_UI_CONFIRM) { // its CANCEL would reach nobody
        machine->end_call();
        post_lsn_onNotify("CONF", CONFNOTIFY::CANCELED, "{}");
    }
}

// ---- The conference ----

bool QorConfSDKPrivate::isRunning()
{
    const Gate::Event event(gate);
    return machine->isRunning();
}

std::string QorConfSDKPrivate::getAvUseridFromDeviceID(const std::string& deviceId)
{
    // Empty without an agent.
    return _cc_manager ? _cc_manager->getAvUserid(deviceId) : std::string();
}

nlohmann::json QorConfSDKPrivate::syncControlPanel(bool syncing)
{
    const Gate::Event event(gate);
    // Set before the report is built, within the same hold of the gate, so that the report is made
    // with the new value.
    _conf.is_syncing = syncing;
    return reporter->buildWholeReport({});
}

bool QorConfSDKPrivate::isQorconfHostInMeeting()
{
    std::map<std::string, _st_AttendeeStatus> attendees;
    if (engine()) {
        engine()->getAllAttendeeStatus(attendees);
    }
    // Without an engine the map stays empty and the answer is false.
    return std::any_of(attendees.begin(), attendees.end(), [](const auto& attendee) {
        return attendee.second.isHost && isOwnClient(attendee.second.participantId);
    });
}

void QorConfSDKPrivate::requestEndpoints()
{
    if (!_conf.confid.empty()) {
        channel.sendOwnRequest(CONF::ENDPOINTS, {{"confid", _conf.confid}});
    }
}

void QorConfSDKPrivate::turnAsController()
{
    if (!_conf.confid.empty()) {
        channel.sendOwnRequest(CONF::TURNASCONTROLLER,
                               {{"conferenceid", _conf.confid}, {"externaldeviceid", _myInfo.device_id}});
    }
}

void QorConfSDKPrivate::create_grpc_connection()
{
    if (!_cc_manager) {
        return;
    }
    // Uses the conference id and the identity as they are at this moment, so both have to be
    // filled in before the call.
    _cc_manager->init({_conf.confid, _myInfo.tenant_id, _myInfo.user_id, _myInfo.serial_number, _myInfo.device_id, "",
                       _myInfo.is_meeting_room_device});
    if (_sdkName != "JC") {
        return;
    }
    const auto& info = _conf.grpcInfo;
    if (info.contains("serviceNameSpace") && info.contains("serverAddr") && info.contains("loginToken")) {
        _cc_manager->connectServer(Json::text(info, "serverAddr"), Json::text(info, "loginToken"));
    } else {
        QOR_ERROR("json ERROR! grpcInfo field member is null");
    }
}

void QorConfSDKPrivate::destory_grpc_connection()
{
    if (_cc_manager) {
        _cc_manager->disconnectServer();
    }
}

void QorConfSDKPrivate::forgetPeople()
{
    // Drops only what concerns the people and keeps the rest of _conf; forgetCall() drops both.
    _conf.av_userid.clear();
    _conf.is_waiting_myself_join = true;
    callout->reset();
    if (m_qvAgent) {
        m_qvAgent->leaveConference();
    }
}

void QorConfSDKPrivate::forgetCall()
{
    // The reset comes first, so that forgetPeople() has the last word on is_waiting_myself_join.
    _conf.reset();
    destory_grpc_connection();
    forgetPeople();
}

// ---- To the application ----

void QorConfSDKPrivate::replyToApplication(const std::string& type, const std::string& data)
{
    // Type and data are captured by value, because the caller's strings may be gone when the gate
    // runs this. The GUI listener hears the reply only if the application's listener got it.
    gate.afterwards([this, type, data] {
        if (_listener.call([&](auto& listener) { listener.onCtrlCommand(type, data); })) {
            _lsn_for_guisdk.call([&](auto& listener) { listener.onReply("CONF", type, data); });
        } else {
            QOR_ERROR("QorConfSDKPrivate::post_lsn_onReply _listener is null");
        }
    });
}

void QorConfSDKPrivate::notifyApplication(const std::string& type, const std::string& data)
{
    post_lsn_onNotify("CONF", type, data);
}

void QorConfSDKPrivate::post_lsn_onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    gate.afterwards([this, module, type, data] { tell(module, type, data); });
}

// Calls the listeners at once, whereas post_lsn_onNotify() goes through the gate. "AV" goes to
// _avlistener and any other module to _listener, which isn't told the module. The result says
// whether that listener was reached.
bool QorConfSDKPrivate::tell(const std::string& module, const std::string& type, const std::string& data)
{
    const bool av = module == "AV";
    const bool told = av ? _avlistener.call([&](auto& listener) { listener.onNotify(module, type, data); })
                         : _listener.call([&](auto& listener) { listener.onCtrlNotify(type, data); });
    if (!told) {
        QOR_ERROR("QorConfSDKPrivate::post_lsn_onNotify {} is null", av ? "_avlistener" : "_listener");
        return false;
    }
    // Only after the main listener was reached. Every module except "AV" is reported here as
    // "CONF".
    _lsn_for_guisdk.call([&](auto& listener) { listener.onNotify(av ? "AV" : "CONF", type, data); });
    return true;
}
