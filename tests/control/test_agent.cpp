/*
 * Tests how the agent merges two views of a meeting: the engine knows people by ids such as "2",
 * the server by devices such as "d2". The Agent fixture is both the context that the library calls
 * back and the store's listener. Tests feed events to agent, store or logic, then compare the
 * listener's calls in told or the lines in the record of media. Engine calls may wait in the task
 * queue, so done() runs them before it returns what was written.
 */
#include "avsdkwrapper_qv.h"
#include "ccmanager_qv.h"
#include "doubles.h"
#include "featuresetting.h"
#include "qvagent.h"
#include "wqqorlogic_qv.h"

#include <fmt/format.h>

using namespace CC_AGENT;
using namespace QORCLOUD;
using nlohmann::json;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Writes down the controls of a meeting, too.
class MeetingEngine final : public Engine, public MeetingFeatureSettingInterface
{
public:
    using Text = const std::string&;

    // The controls below write one line each and return 0. They change no attendee, so asking for
    // a new host, for instance, leaves the roles as they were until a test reports the change.
    int lockMeeting(bool lock) override { return note("lock {}", lock); }
    int muteAudioAll(bool allow) override { return note("muteAll {}", allow); }
    int unmuteAudioAll() override { return note("unmuteAll"); }
    int unmuteAudio(Text user) override { return note("unmute {}", user); }
    int muteAudioLocal() override { return note("muteLocal"); }
    int muteVideo() override { return note("muteVideo"); }
    int stopAttendeeVideo(Text user) override { return note("stopVideo {}", user); }
    int setHost(Text user) override { return note("host {}", user); }
    int setCohost(Text user) override { return note("cohost {}", user); }
    int unSetCohost(Text user) override { return note("noCohost {}", user); }
    int putInWaitingRoom(Text user) override { return note("wait {}", user); }
    int RaiseHand() override { return note("hand"); }
    int StopShare() override { return note("stopShare"); }
    int startMonitorShare(int screen) override { return note("share {}", screen); }
    int AllowParticipantsToUnmuteSelf(bool allow) override { return note("allowUnmute {}", allow); }
    int AllowLocalRecording(Text user) override { return note("allowRecording {}", user); }
    int startLocalRecording(Text path) override { return note("record {}", path); }
    int startLiveStreamWithSteamingURL(Text url, Text key, Text page) override
    {
        return note("live {} {} {}", url, key, page);
    }
    int selectMic(std::string& id, std::string&) override { return note("mic {}", id); }
    int selectSpeaker(std::string& id, std::string&) override { return note("speaker {}", id); }
    int selectCamera(std::string& id) override { return note("camera {}", id); }
    int setMicVol(float& volume) override { return note("micVolume {}", volume); }
    // Fails without touching the volume and without a line in the record, so the engine
    // contributes no volume of its own.
    int getMicVol(float&) override { return -1; }
    std::vector<DeviceInfo> getMicList() override { return microphones; }
    bool isAudioMuted() override { return false; }
    bool isVideoOn() override { return true; }
    // The cast matters because the result is a void pointer. With several base classes the
    // interface part may lie at another address than this, and a reader that casts back to the
    // interface needs exactly that address.
    void* getMeetingFeatureSettingInterface() override { return static_cast<MeetingFeatureSettingInterface*>(this); }
    bool isShareOptionOn() override { return true; }
    int setVideoOption(bool on) override { return note("videoOption {}", on); }

    // Hides the member of the same name in Engine; getMicList() above returns this list, so this
    // is the one that tests change.
    std::vector<DeviceInfo> microphones{{"m1", "Built-in", true}, {"m2", "Headset", false}};

private:
    template<typename... Values>
    int note(const char* format, const Values&... values)
    {
        // The format arrives as a parameter and cannot be checked at compile time, hence
        // fmt::runtime. note("lock {}", true) writes "lock true".
        add(fmt::format(fmt::runtime(format), values...));
        return 0;
    }
};

/// Anna (1, on "d1") is host of "c1"; Ben (2, "d2") is a participant and Chen (3, "d3") a co-host. What reaches the
/// engine, the server or the application is written into the engine's record.
class Agent : public testing::Test, public ConfContext, public CCManagerInterface::Listener
{
protected:
    using Id = const std::string&;

    Agent()
    {
        // The logic gets its context, and the store its listener, before the first event.
        logic->setConfptr(this);
        store.addListener(this);
        store.init({});
        // The engine has to know the attendees before avInMeeting(), since the agent is given ids
        // there and no names or roles.
        attend("1", "Anna").isHost = true;
        attend("2", "Ben");
        attend("3", "Chen").isCohost = true;
        agent.avInMeeting("c1", "1", "d1", "u1");
        // The first entry has no externalGuid and so cannot be matched to an engine id. It must
        // not keep the two after it from being taken in.
        agent.qorcloudEPListResponse({{{"deviceId", "no engine id"}}, endpoint("2", "d2"), endpoint("3", "d3")});
        // Drops what the set-up itself told the listener, so tests see just their own events.
        told.clear();
    }

    _st_AttendeeStatus& attend(const std::string& id, const char* name)
    {
        // Creates the attendee or updates the existing one. The returned reference stays valid
        // when others are added, as map elements do not move.
        auto& attendee = media.attendees[id];
        attendee.userid = id;
        attendee.name = name;
        // Everybody starts muted, so an unmute reported later is a real change.
        attendee.a_mute = true;
        return attendee;
    }
    void arrive(const std::string& id, const char* name)
    {
        attend(id, name);
        // The event carries just the id, so the name must already be with the engine, which is why
        // attend() comes first.
        agent.avUserJoin({{"userid", id}});
    }
    static json endpoint(const std::string& id, const char* device)
    {
        // The user id is derived from the device: "d2" belongs to "u-d2".
        return {{"externalGuid", id}, {"deviceId", device}, {"userId", std::string("u-") + device}};
    }
    static std::string names(const std::vector<EPStatus>& endpoints)
    {
        std::string text;
        for (const auto& each : endpoints) {
            // Each name is followed by a space, including the last, which is why the expected
            // texts end with one.
            text += each.displayName + " ";
        }
        return text;
    }
    std::string done()
    {
        // Runs tasks until none is left, including those that a task adds. The record is emptied
        // as well, so two calls in a row give the second one an empty text unless something
        // happened between them.
        while (FnTaskQueue::getInstance()->size() > 0) {
            wrapper.runTask();
        }
        return fmt::format("{}", fmt::join(media.take(), "; "));
    }

    // Runs the event at once on the calling thread, so its effects are there when the call
    // returns.
    void runInGate(const std::function<void()>& event) override { event(); }
    AVSDK* engine() override { return &wrapper; }
    AVSDKWrapper_QV* engineWrapper() override { return &wrapper; }
    CCManagerInternal* getCCAgentService() override { return &store; }
    QVAgent* getQVAgent() override { return &agent; }
    bool hasCustomUi() override { return isCustom; }
    void sendCommand(Id type, Id data) override { media.add(type + " " + data); }
    // Written in the same form as sendCommand(), so an expected line does not show which of the
    // two ways was taken.
    void sendToServer(Id type, Id data) override { media.add(type + " " + data); }
    // Keeps the type and drops the data, while notifyApplication() does the reverse.
    void replyToApplication(Id type, Id) override { media.add("reply " + type); }
    void notifyApplication(Id, Id data) override { media.add(data); }
    json syncControlPanel(bool syncing) override { return {{"syncing", syncing}}; }

    void OnEPJoin(const std::vector<EPStatus>& all) override { told.push_back("join " + names(all)); }
    void OnLocalEPJoin(Id confId, Id epId) override { told.push_back("own " + confId + " " + epId); }
    void OnEPChanged(const std::vector<EPStatus>& all) override
    {
        // The number is the change mask of the first endpoint, as in "Emil 1". The list must not
        // be empty.
        told.push_back(names(all) + std::to_string(all[0].changeMask.to_ulong()));
    }
    void OnEPLeave(Id id) override { told.push_back("leave " + id); }

    // The order of these members matters. The wrapper points to media, the store receives the
    // queue, and the agent refers to the store and the queue, so each has to be constructed before
    // its user and destroyed after it.
    MeetingEngine media;
    AVSDKWrapper_QV wrapper{&media, [] {}};
    const std::shared_ptr<CCManagerEventQueue> queue = std::make_shared<CCManagerEventQueue>();
    CCManagerQVImpl store{*this, queue};
    QVAgent agent{*this, store, queue};
    const std::unique_ptr<WqQorLogic_Interface> logic = WqQorLogic_Factory::createInstance(LTYPE_QV);
    bool isCustom = false;
    std::vector<std::string> told;
};

} // namespace

TEST_F(Agent, idsMeetInEitherOrderAndOutliveASecondStart)
{
    // For Dora the server's record comes first: her device has no engine id yet and nobody is
    // told. For Emil the engine comes first, so he joins at once and the later record of the
    // server is told as a change.
    agent.qorcloudPJoin(endpoint("4", "d4"));
    EXPECT_EQ(store.getAvUserid("d4"), "");
    arrive("4", "Dora");
    arrive("5", "Emil");
    agent.qorcloudPJoin(endpoint("5", "d5"));
    EXPECT_THAT(told, ElementsAre("join Dora ", "join Emil ", "Emil 1"));

    told.clear();
    // A second start for the same conference tells everybody again: first Anna, then her own
    // device, then the others in one list. Known pairs of ids survive, Dora's and Emil's included.
    agent.avInMeeting("c1", "1", "d1", "u1");
    EXPECT_THAT(told, ElementsAre("join Anna ", "own c1 d1", "join Ben Chen Dora Emil "));
    for (const std::string id : {"1", "2", "3", "4", "5"}) {
        EXPECT_EQ(store.getAvUserid("d" + id), id);
    }
}

TEST_F(Agent, aDeviceThatCameAgainOutlivesItsFormerSelf)
{
    arrive("7", "Ben again");
    // Engine id 7 takes over the device "d2", which belonged to id 2 until now.
    agent.qorcloudPJoin(endpoint("7", "d2"));
    // The former self is made to share, so that its leaving also has to end the sharing of the
    // conference.
    agent.shareStatusChanged("2", true);
    agent.avUserLeft({{"userid", "2"}});
    // The late departure of 2 must not remove the device's new pair with 7, and the user must not
    // be listed twice.
    EXPECT_EQ(store.getAvUserid("d2"), "7");
    EXPECT_EQ(names(store.getEPStatusByUserId("u-d2")), "Ben again ");
    EXPECT_FALSE(store.getConfOption("c1")->ConfShareStatus.sharing);
}

TEST_F(Agent, aRecordOfTheServerReplacesTheStoredOne)
{
    json listed = {endpoint("9", "d9"), endpoint("2", "d7")};
    // Ben's record gets a new name and the device "d7", while his engine id stays 2.
    listed[1].update({{"name", "Benny"}, {"externalDeviceId", "d7"}});
    std::string deviceId;
    // The result is the index in the list, or -1 if the id is missing. Id 2 is found at index 1,
    // and that call also leaves its device in deviceId, which is used further down.
    EXPECT_EQ(findAvUseridInJsonEp(listed, "3", deviceId), -1);
    EXPECT_EQ(findAvUseridInJsonEp(listed, "2", deviceId), 1);

    auto endpoints = listed.get<std::vector<EPStatus>>();
    EXPECT_EQ(findEpByAvUseridInCCEpList(endpoints, "2").role, PARTICIPANT);
    // An id that is not in the list gives an endpoint that carries the id itself as its epId, so
    // the caller always gets an object.
    EXPECT_EQ(findEpByAvUseridInCCEpList(endpoints, "8").epId, "8");
    store.UpdateEPStatus(endpoints);
    // Id 9 is in the list but unknown to the engine, so Ben alone is told.
    EXPECT_THAT(told, ElementsAre("Benny 0"));
    EXPECT_EQ(store.getAvUserid(deviceId), "2");
    // One engine id has one device: once "d7" leads to 2, the former "d2" must lead nowhere.
    EXPECT_EQ(store.getAvUserid("d2"), "");
}

TEST_F(Agent, nothingIsCarriedIntoTheNextMeeting)
{
    // Leaves traces in both places that have to be cleared, the sharing of the local endpoint and
    // the lock of the conference.
    agent.shareStatusChanged("1", true);
    agent.lockStatusChanged("c1", true);
    EXPECT_TRUE(store.getConfOption("c1")->locked);
    agent.leaveConference();
    EXPECT_THAT(store.getLayoutEPStatus(), IsEmpty());
    EXPECT_EQ(store.getAvUserid("d2"), "");
    EXPECT_EQ(store.getConfPermission("c1"), 0);

    // The engine still has the same attendees and ids, so a pair or a status left over from "c1"
    // would show up here.
    agent.avInMeeting("c2", "1", "d1", "u1");
    EXPECT_EQ(store.getAvUserid("d2"), "");
    EXPECT_FALSE(store.localEndpoint().ShareStatus.sharing);
    // The microphones are there again in the new meeting, as many as the engine lists.
    EXPECT_EQ(store.localEndpoint().AudioStatus.microphones.size(), 2U);
}

TEST_F(Agent, listsComeInTheirOrders)
{
    arrive("4", "Zoe");
    arrive("5", "Yan");
    arrive("6", "Abe");
    // The second report changes nothing, so it must not be told; the expected list below has a
    // single "Zoe 2".
    agent.muteStatusChanged("audio", "4", false);
    agent.muteStatusChanged("audio", "4", false);
    agent.shareStatusChanged("5", true);
    // Skips the three joins at the front of told.
    EXPECT_THAT(std::vector(told.begin() + 3, told.end()), ElementsAre("Zoe 2", "Yan 0"));
    // The host Anna comes first, then the co-host Chen, the unmuted Zoe and the sharing Yan. Abe
    // and Ben follow by name, although Ben's id is lower and he was there earlier.
    EXPECT_EQ(names(store.getEPStatus("c1")), "Anna Chen Zoe Yan Abe Ben ");
    // Yan speaks, then Ben, and then somebody unknown, who must not disturb the order.
    for (const char* speaker : {"5", "2", "nobody"}) {
        agent.activeSpeakerChanged({{"userid", speaker}});
    }
    // The latest speaker comes first, then the one before him. The others follow by engine id: 1,
    // 3, 4 and 6.
    EXPECT_EQ(names(store.getLayoutEPStatus()), "Ben Yan Anna Chen Zoe Abe ");
    // Starting at 4 skips Ben, Yan, Anna and Chen. Two are left, fewer than the 25 asked for, and
    // the list simply ends there.
    EXPECT_EQ(names(store.getLayoutEPStatus(4, 25)), "Zoe Abe ");
}

TEST_F(Agent, theLocalDevicesFollowTheEngine)
{
    // The engine now lists m2 before m1. A mere change of order is not worth telling, nor is a
    // default device that nobody knows.
    std::swap(media.microphones[0], media.microphones[1]);
    agent.localMediaDeviceChanged("microphone");
    agent.localDefaultDeviceChanged("microphone", "unknown");
    EXPECT_THAT(told, IsEmpty());
    agent.localDefaultDeviceChanged("microphone", "m2");
    // The empty device id means the microphone in use, which is m2 since the line above.
    store.setIntEPAudioDeviceStatus(CMD_MIC_VOLUME, "c1", "", "", 55);
    const auto microphones = store.localEndpoint().AudioStatus.microphones;
    // The store has kept its own order despite the swap: index 0 is still m1 and index 1 is m2.
    EXPECT_FALSE(microphones[0].selected);
    EXPECT_EQ(microphones[1].volume, 55);
    store.setBoolEPAudioDeviceStatus(CMD_SELECT_MIC, "c1", "", "m1", true);
    EXPECT_FALSE(store.localEndpoint().AudioStatus.microphones[1].selected);
    // After the swap the last entry is m1, so the engine loses the microphone that was selected
    // just before.
    media.microphones.pop_back();
    agent.localMediaDeviceChanged("microphone");
    EXPECT_THAT(told, ElementsAre("Anna 2", "Anna 2"));
}

TEST_F(Agent, operationsNeedTheirRightAndReachTheirTarget)
{
    struct Case
    {
        // Kept as a function, so that the same operation can run twice, first with Anna as host
        // and later as participant.
        std::function<int()> operation;
        int asHost;
        // The whole text from done(), so a row also fails if the operation does more than it
        // should.
        const char* effect;
        int asParticipant; ///< without any effect, unless it is the host's answer too
    };
    CCManagerInterface& a = store;
    const std::string c = "c1";
    // Devices are named by the server's ids and must reach the engine as its own: renaming "d2"
    // gives "rename 2 Benny", while the engine id "2" in the same place is refused with 13. The
    // refused rows have an empty effect, which shows that nothing got through. A row must not rely
    // on the effect of an earlier one, as the engine double merely records.
    const std::vector<Case> cases = {
        {[&] { return a.setBoolConfOption(CMD_LOCK, c, true); }, 0, "lock true", 12},
        {[&] { return a.setBoolConfOption(CMD_MUTE_ALL, c, false); }, 0, "unmuteAll", 12},
        {[&] { return a.setBoolConfOption(CMD_RECORD, c, true); }, 0, R"(confPrerecord {"confid":"c1","record":true})",
         12},
        {[&] { return a.setBoolConfOption(Command(999), c, true); }, 12, "", 12},
        {[&] { return a.setIntConfOption(CMD_LOCK, c, 1); }, 11, "", 11},
        {[&] { return a.setAuthListConfOption(CMD_ALLOW_UNMUTE, c, {}); }, 0, "allowUnmute false", 12},
        {[&] { return a.setAuthListConfOption(CMD_ALLOW_UNMUTE, c, {{EP_AuthType, "d2"}}); }, 1, "", 12},
        {[&] { return a.setAuthListConfOption(CMD_ALLOW_RECORDING, c, {{EP_AuthType, "d2"}}); }, 0, "allowRecording 2",
         12},
        {[&] { return a.setAuthListConfOption(CMD_ALLOW_RECORDING, c, {{EP_AuthType, "x"}}); }, 11, "", 12},
        {[&] { return a.setChatTypeConfOption(CMD_LOCK, c, {}); }, 11, "", 11},
        {[&] { return a.setLayoutConfOption(CMD_LOCK, c, {}); }, 11, "", 11},
        {[&] { return a.setRecordStatusConfOption(CMD_RECORD, c, RECORD_STOP, {}); }, 0,
         R"(confPrerecord {"confid":"c1","record":false})", 12},
        {[&] { return a.setLiveStatusConfOption(CMD_LIVE_STREAM, c, {"key", "url", "page"}); }, 0, "live url key page",
         12},
        {[&] { return a.setBoolConfAction(CMD_END, c, true); }, 0, "endconf {}", 12},
        {[&] { return a.setBoolConfAction(CMD_RECLAIM_HOST, c, true); }, 0, "", 0},
        {[&] { return a.setBoolEPCCStatus(CMD_RENAME, c, "d2", true); }, 11, "", 11},
        {[&] { return a.setStringEPCCStatus(CMD_RENAME, c, "d2", "Benny"); }, 0, "rename 2 Benny", 12},
        {[&] { return a.setRoleEPCCStatus(CMD_MAKE_HOST, c, "d2", HOST); }, 0, "host 2", 12},
        {[&] { return a.setRoleEPCCStatus(CMD_REVOKE_ROLE, c, "d3", HOST); }, 0, "noCohost 3", 12},
        {[&] { return a.setRoleEPCCStatus(CMD_REVOKE_ROLE, c, "d2", HOST); }, 1, "", 12},
        {[&] { return a.setRoleEPCCStatus(CMD_MAKE_HOST, c, "2", HOST); }, 13, "", 12},
        {[&] { return a.setBoolEPCCAction(CMD_REMOVE, c, "d2", true); }, 0,
         R"(confControldisconnectparticipant {"confid":"c1","externalDeviceId":"d2"})", 12},
        {[&] { return a.setMoveToEPCCAction(CMD_MOVE_TO, c, "d2", "waitroom"); }, 0, "wait 2", 12},
        {[&] { return a.setMoveToEPCCAction(CMD_MOVE_TO, c, "d2", "waitingroom"); }, 11, "", 12},
        {[&] { return a.setBoolEPLocalStatus(CMD_RAISE_HAND, c, true); }, 0, "hand", 0},
        {[&] { return a.setBoolEPAudioStatus(CMD_MUTE_AUDIO, c, "d2", true); }, 0, "muteAudio 2 true", 12},
        {[&] { return a.setBoolEPAudioStatus(CMD_MUTE_AUDIO, c, "d1", true); }, 0, "muteLocal", 0},
        {[&] { return a.setBoolEPAudioStatus(CMD_AUTO_JOIN_AUDIO, c, "d1", true); }, 12, "", 12},
        {[&] { return a.setBoolEPAudioDeviceStatus(CMD_SELECT_MIC, c, "", "m2", true); }, 0, "mic m2", 0},
        {[&] { return a.switchBoolEPAudioDeviceStatus(CMD_SWITCH_SPEAKER, c, "1", "s", true); }, 0, "speaker s", 0},
        {[&] { return a.setIntEPAudioDeviceStatus(CMD_MIC_VOLUME, c, "d2", "", 55); }, 11, "", 11},
        {[&] { return a.setBoolEPVideoStatus(CMD_MUTE_VIDEO, c, "d2", true); }, 0, "stopVideo 2", 11},
        {[&] { return a.setBoolEPVideoStatus(CMD_MUTE_VIDEO, c, "d1", true); }, 0, "muteVideo", 0},
        {[&] { return a.setBoolEPVideoStatus(CMD_VIDEO_OPTION, c, "d1", true); }, 0, "videoOption true", 11},
        {[&] { return a.setBoolEPVideoDeviceStatus(CMD_SELECT_CAMERA, c, "d1", "v", true); }, 0, "camera v", 0},
        {[&] { return a.switchBoolEPVideoDeviceStatus(CMD_SELECT_CAMERA, c, "d1", "v", true); }, -1, "", -1},
        {[&] { return a.setLocalRecordStatus(CMD_RENAME, c, "d1", RECORD_START, "/r"); }, 0, "record /r", 12},
        {[&] { return a.setShareEPLocalStatus(Command(5), c, SHARE_SCREEN, 2); }, 0, "share 2", 12},
        {[&] { return a.setShareEPLocalStatus(Command(5), c, SHARE_STOP, 0); }, 0, "stopShare", 0},
    };
    for (const auto& each : cases) {
        // The trace shows the row's index, which is computed from its address. The loop therefore
        // has to use references and not copies.
        SCOPED_TRACE(&each - cases.data());
        EXPECT_EQ(each.operation(), each.asHost);
        // Called for each row, so that tasks and lines of one operation cannot slip into the next
        // row's text.
        EXPECT_EQ(done(), each.effect);
    }

    // The engine says of a co-host who became host that he is no co-host.
    media.attendees["1"].isHost = false;
    // Chen becomes host after the engine has stopped calling Anna one, which turns her into a
    // participant for the second run.
    agent.hostStatusChanged("3");
    agent.cohostStatusChanged("3", false);
    // The report that he is no co-host must not take the new role away from him.
    EXPECT_EQ(store.getEPStatusByEpId("d3")->role, HOST);
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases.data());
        EXPECT_EQ(each.operation(), each.asParticipant);
        // An equal answer in both runs means that the role makes no difference, so the effect is
        // the same too: muting oneself gives 0 and "muteLocal" twice. Locking gives 0 and then 12,
        // so the second run expects no effect.
        EXPECT_EQ(done(), each.asParticipant == each.asHost ? each.effect : "");
    }
}

TEST_F(Agent, theApplicationsCommandsReachTheEngineByItsIds)
{
    // Devices are translated here as well: "d2" in the guid becomes "muteAudio 2 false". An
    // unknown device, a text in place of a boolean and data that is no object must each pass
    // without an effect or an exception.
    const std::tuple<const char*, json, const char*> cases[] = {
        {CONF::MUTEAUDIOLOCAL, {{"mute", true}}, "muteLocal"},
        {CONF::MUTEAUDIOLOCAL, {{"mute", false}}, ""}, // this engine forbids it
        {CONF::MUTEAUDIO, {{"guid", "d2"}, {"mute", true}}, "muteAudio 2 false"},
        {CONF::MUTEAUDIO, {{"guid", "d2"}, {"mute", false}}, "unmute 2"},
        {CONF::MUTEAUDIO, {{"guid", "stranger"}, {"mute", true}}, ""},
        {CONF::MUTEAUDIO, {{"guid", "d2"}, {"mute", "yes"}}, ""},
        {CONF::MUTEALL, {{"mute", true}, {"allowUnmute", false}}, "muteAll false"},
        {CONF::MUTEALL, {{"mute", false}}, ""},
        {CONF::MUTEVIDEO, {{"guid", "d3"}, {"mute", true}}, "stopVideo 3"},
        {CONF::MAKEHOST, {{"externalDeviceId", "d2"}}, "host 2"},
        {CONF::MAKECOHOST, {{"externalDeviceId", "d2"}, {"bCohost", true}}, "cohost 2"},
        {CONF::LOCKMEETING, {{"lock", true}}, "lock true"},
        {CONF::LOCKMEETING, "no object", ""},
    };
    for (const auto& [type, data, effect] : cases) {
        // dump() turns even the plain text "no object" into valid JSON, so that row tests the
        // wrong kind of value and not a parse error.
        logic->sendCommand(type, data.dump());
        EXPECT_EQ(done(), effect) << type << data;
    }
}

TEST_F(Agent, theListGoesOnOnlyToAnApplicationWithItsOwnWindow)
{
    // Dora is known to the engine, but no join event is reported. The server's list alone has to
    // connect her device with her id.
    attend("4", "Dora");
    const json reply = {{"result", {{"type", "SUCCESS"}, {"data", {{"endpoints", {endpoint("4", "d4")}}}}}}};
    logic->onCtrlCommand(CONF::ENDPOINTS, reply.dump());
    EXPECT_EQ(store.getAvUserid("d4"), "4");
    // Without a window of its own the application hears nothing, although the list has been taken
    // in.
    EXPECT_EQ(done(), "");
    isCustom = true;
    // A failed reply is passed on too, so that an application with its own window gets an answer
    // to its request.
    logic->onCtrlCommand(CONF::ENDPOINTS, R"({"result":{"type":"SERVER_ERROR"}})");
    EXPECT_EQ(done(), "reply confControlendpoints");
}

TEST_F(Agent, theServersCommandsArePassedOnAndAnsweredInOrder)
{
    // Builds the exact text sent to the server. Doubled braces stand for single ones, and the two
    // slots take the command's id and its result as raw JSON, so "null" appears without quotes.
    // The members are in alphabetical order because the JSON library sorts them.
    const auto answer = [](const char* id, const char* data) {
        return fmt::format(R"(controlCommandResp {{"id":"id","method":"quivvel","msg":"method","params":[{{"payload":)"
                           R"({{"cmdId":"{}","operator":"123","retCode":"OK","retData":{}}},"type":"MQ_CONFMGR"}}]}})",
                           id, data);
    };
    // The first command is complete. The next four must leave no trace: one lacks its cmdId, one
    // has no details of what to record, one is an empty list and one is not JSON. The last two
    // show that the commands after them are still handled.
    for (const char* command : {
             R"([{"event":"ctrl_cmd_mute","cmdId":"a","deviceId":"d2","mute":true}])",
             R"([{"event":"ctrl_cmd_mute","deviceId":"d2","mute":true}])",
             R"([{"event":"ctrl_cmd_record_meeting","cmdId":"x"}])",
             "[]",
             "rubbish",
             R"([{"event":"ctrl_cmd_block_video","cmdId":"b","blockVideo":true,"deviceIds":["d2","d3"]}])",
             R"([{"event":"ctrl_cmd_start_sync_control_panel","cmdId":"c","syncing":true}])",
         }) {
        logic->onCtrlNotify(CONFEVENT::CONFMANAGER, command);
    }
    // Waits for the answer to the last command. As answers come in order, everything before it is
    // recorded by then; without it the comparison below would make no sense, so the test stops
    // here.
    ASSERT_TRUE(media.waitFor(answer("c", R"({"syncing":true})")));
    // Blocking two devices gives one notification for each, and the answer follows after both. The
    // last entry is left open because the wait above has already matched it.
    EXPECT_THAT(media.take(),
                ElementsAre(R"({"action":"muteAttendeeAudio","deviceId":"d2","mute":true})", answer("a", "null"),
                            R"({"action":"blockAttendeeVideo","deviceId":"d2","isBlock":true})",
                            R"({"action":"blockAttendeeVideo","deviceId":"d3","isBlock":true})", answer("b", "null"),
                            testing::_));
    // Ending is not final: a command that arrives afterwards must still be carried out and
    // answered.
    logic->endFun();
    logic->onCtrlNotify(CONFEVENT::CONFMANAGER, R"([{"event":"ctrl_cmd_lock_meeting","cmdId":"d","lock":true}])");
    EXPECT_TRUE(media.waitFor(answer("d", "null")));
}
