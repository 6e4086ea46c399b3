/*
 * Runs the SDK facade against recording doubles, with the tests playing server, engine and
 * application. Control connects the doubles to a new facade and brings it up to a registered
 * device, and Calls continues from that state. Server messages enter through push(), engine events
 * through Engine::report(), and sent(), heard() and asked() each empty one of the records in which
 * the reactions land. Some work waits for the UI thread, so asked() runs the queued tasks before
 * it reads. accept() and refuse() answer the call named by callId, so dial() or ring() has to come
 * first.
 */
#include "controltest.h"

#include "fntaskqueue.h"
#include "qorjson.h"

#include <future>

using namespace QORCLOUD;
using namespace Qor;
using nlohmann::json;

// The device id is also the first part of the event names pushed to "d1/...", and regUserId equals
// the userid that becomeReady() reports. Change them together.
const json REGISTRATION{{"event", "device_register"}, {"deviceId", "d1"},           {"serialNumber", "S1"},
                        {"dialNumber", "4711"},       {"deviceType", "QCD"},        {"deviceName", "Desk"},
                        {"regUserId", "u-anna"},      {"regUserName", "Anna"},      {"isMeetingRoomDevice", false},
                        {"mediaPlatform", "QV"},      {"qvUserName", "anna-media"}, {"qvPassword", "c2VjcmV0"}};

// Works on its own copy, so a shared constant such as REGISTRATION can be passed in. A member of
// that name is replaced, otherwise it is added.
json with(json value, const char* name, const json& member)
{
    value[name] = member;
    return value;
}

// Also works on a copy. Erasing a name that an object lacks changes nothing.
json without(json value, const char* name)
{
    value.erase(name);
    return value;
}

static void pushSignal(const json& startLine, const std::string& method, const std::string& callId, const json& body)
{
    // The cseq ends with the method, such as "123456789 INVITE", so an answer like OK or ERROR
    // still tells which request it belongs to.
    push("d1/callmaster_event", {{"startLine", startLine},
                                 {"signalHeader",
                                  {{"from", {{"dialNumber", "100"}}},
                                   {"to", {{"dialNumber", "100"}}},
                                   {"contact", json::object()},
                                   {"cseq", "123456789 " + method},
                                   {"callId", callId}}},
                                 {"signalBody", body}});
}

Control::Control()
{
    // Both globals are set before the facade exists, because the factory hands out g_engine and
    // the transport reads g_wire without a null check.
    g_engine = &engine;
    g_wire = &wire;
    // The facade lives until its process ends, and so it does here.
    static auto& facades = *new std::vector<std::unique_ptr<QorConfSDKPrivate>>;
    // The vector is allocated and never deleted, so no facade is destroyed at exit. Growing it
    // moves the owning pointers but not the facades, which keeps sdk valid.
    facades.push_back(std::make_unique<QorConfSDKPrivate>("QV"));
    sdk = facades.back().get();
    sdk->setConfListener(&application);
    sdk->setMediaServiceListener(&application);
    sdk->setQorTrans(&trans);
}

Control::~Control()
{
    // The facade outlives this fixture and its application member. It is stopped first and then
    // loses both listeners, which would otherwise point to a destroyed object.
    sdk->stop();
    sdk->setConfListener(nullptr);
    sdk->setMediaServiceListener(nullptr);
    setErrMsgLanguage("zh_cn");
}

void Control::startEngine()
{
    // report() calls through the notifier, which is null until the library has set it, so
    // initialisation has to precede the engine's onSdkReady. The tasks are run once before that
    // event and once after it, and the records are then emptied.
    EXPECT_EQ(sdk->initMediaService("QV", "{}"), 0);
    sdk->DoInternalTaskMustCalledByUIThread();
    engine.report("onSdkReady", R"({"result":0})");
    sdk->DoInternalTaskMustCalledByUIThread();
    engine.clear();
    application.clear();
}

void Control::registerDevice()
{
    push("d1/devicemgr_event", REGISTRATION);
    // The OK carries REGISTER in its cseq and an empty call id, as it answers the registration and
    // no call.
    pushSignal({{"command", "OK"}}, "REGISTER", "", json::object());
}

void Control::becomeReady()
{
    setErrMsgLanguage("en_us");
    startEngine();
    // The signed-in user is announced before the device, whose regUserId names the same "u-anna".
    receive({{"msg", "internal_info"}, {"userid", "u-anna"}, {"tenantId", "t-harbour"}});
    registerDevice();
    sdk->DoInternalTaskMustCalledByUIThread();
    engine.clear();
    application.clear();
    wire.clear();
}

void Control::settle()
{
    // The callback shares ownership of the promise, because this function may return while
    // set_value() is still finishing on another thread.
    const auto told = std::make_shared<std::promise<void>>();
    auto done = told->get_future();
    sdk->gate.afterwards([told] { told->set_value(); });
    done.wait();
}

json Control::replyTo(const std::string& type)
{
    // The search starts at the oldest line, so an earlier answer of the same type is found first
    // unless the record was cleared. The space after the type keeps a longer type with the same
    // beginning from matching.
    const auto reply = application.restOf("reply " + type + " ");
    settle();
    return Json::parse(reply.value_or(""));
}

// ---- Calls ----

Calls::Calls()
{
    // The engine double starts with a joinResult of 7; calls here need a join that succeeds.
    engine.joinResult = 0;
    becomeReady();
}

void Calls::dial(const json& information)
{
    sdk->sendCommand(CONF::STARTCONF, information.dump());
    // lines() leaves the frames in the record, so sent() still reports them. The loop does not
    // stop at a match: the newest INVITE wins, and without any the previous callId stays.
    for (const auto& frame : wire.lines()) {
        if (auto call = json::parse(frame); call["id"] == "INVITE_MQ_CALLMASTER") {
            callId = call["params"][0]["payload"]["signalHeader"]["callId"];
        }
    }
}

void Calls::accept(const json& meeting)
{
    pushSignal({{"command", "ACCEPTED"}}, "INVITE", callId,
               {{"sdpParameters", json::object()}, {"conferenceId", "c1"}, {"externalDialNumber", meeting}});
}

void Calls::refuse(const char* message, const char* answered, const json& reason)
{
    // The method in answered goes into the cseq, so the same error can refuse an INVITE or another
    // request of this call.
    pushSignal({{"command", "ERROR"}, {"statusCode", {{"code", 400}, {"message", message}, {"reason", reason}}}},
               answered, callId, json::object());
}

void Calls::signal(const char* command, json body)
{
    // emplace() keeps a conferenceId that the caller has already put into the body; "c1" is just
    // the default.
    body.emplace("conferenceId", "c1");
    // An OK answers a REGISTER, while other commands are their own method: "INVITE" gives the cseq
    // "123456789 INVITE".
    const std::string method = command == std::string("OK") ? "REGISTER" : command;
    pushSignal({{"command", command}}, method, "of-the-server", body);
}

void Calls::ring(const char* meeting)
{
    // Set to the id that signal() uses, so that later answers refer to the incoming call.
    callId = "of-the-server";
    signal("INVITE", {{"sdpParameters", json::object()}, {"externalDialNumber", meeting}, {"title", "Budget"}});
}

void Calls::connect(const char* userid)
{
    engine.report("onCallConnected", json{{"is_host", engine.isHost.load()}, {"userid", userid}}.dump());
}

void Calls::endMeeting(const char* reason)
{
    // The engine reports the end and its reason as two events, in this order.
    engine.report("onCallEnd", R"({"result":0})");
    engine.report("onEndReason", json{{"reason", reason}}.dump());
}

void Calls::enter(bool asHost)
{
    // Roles and attendees are in place before the call starts, as the library may ask the engine
    // for them at any step. Exactly one of the two is host: Anna with asHost, otherwise Ben.
    engine.isHost = asHost;
    for (const char* id : {"1", "2"}) {
        engine.attendees[id].userid = id;
    }
    engine.attendees["1"].isHost = asHost;
    engine.attendees["2"].isHost = !asHost;
    dial({{"conferenceDialNumber", "100"}, {"passcode", "1234"}});
    accept();
    connect();
    joinEvent("d2", "2");
    forget();
}

void Calls::joinEvent(const char* deviceId, const char* userid, const char* confId)
{
    push("u/confmanager_event", {{"event", "confmgr_endpoint_change"},
                                 {"operation", "confmgr_participant_join"},
                                 {"confId", confId},
                                 {"endpoint", {{"deviceId", deviceId}, {"externalGuid", userid}, {"userId", "u"}}}});
}

Calls::Lines Calls::sent()
{
    Lines lines;
    for (const auto& text : wire.take()) {
        auto frame = json::parse(text);
        // On a frame without params these accesses create empty members instead of failing, so it
        // counts as a request and is listed by its id.
        auto& call = frame["params"][0];
        if (call["type"] != "MQ_CALLMASTER") {
            lines.push_back(frame["id"] == "id" ? Json::text(call, "type") + " " + call["payload"].dump()
                                                : Json::text(frame, "id"));
            continue;
        }
        lastSignal = call["payload"];
        const auto command = Json::text(lastSignal["startLine"], "command");
        // An ERROR with code 603 becomes "ERROR 603", an ACK with the externalGuid "1" becomes
        // "ACK 1", and a signal without a guid is listed by its command alone.
        const auto detail = command == "ERROR" ? lastSignal["startLine"]["statusCode"]["code"].dump()
                                               : Json::text(lastSignal["signalBody"], "externalGuid");
        lines.push_back(detail.empty() ? command : command + " " + detail);
    }
    return lines;
}

Calls::Lines Calls::heard()
{
    settle();
    Lines lines;
    for (const auto& line : application.take()) {
        // Requests to run a UI task are left out, since asked() runs those tasks. The constant
        // ends with a space because the record writes one even before empty data.
        if (line == RUN_ONE_CALL || line.rfind("reply ", 0) == 0) {
            continue;
        }
        // The type stands between the first and second space. For example, "notify confsdknotify_x
        // {"reason":"r"}" becomes "x r"; a line without the prefix keeps its bare type.
        const auto begin = line.find(' ') + 1;
        const auto end = line.find(' ', begin);
        auto type = line.substr(begin, end - begin);
        if (const std::string prefix = "confsdknotify_"; type.rfind(prefix, 0) == 0) {
            const auto data = Json::parse(line.substr(end));
            const auto code = Json::text(data, "type", Json::text(data, "reason"));
            type = type.substr(prefix.size()) + (code.empty() ? "" : " " + code);
        }
        lines.push_back(type);
    }
    return lines;
}

Calls::Lines Calls::asked()
{
    // Running a task may queue another, so the size is read again after each pass.
    while (FnTaskQueue::getInstance()->size() > 0) {
        sdk->DoInternalTaskMustCalledByUIThread();
    }
    return engine.take();
}

void Calls::forget()
{
    // The UI tasks run first, because they may still send frames or notify the application, and
    // the next two calls then drop those as well. lastSignal may change here; callId does not.
    asked();
    sent();
    heard();
}
