/*
 * Checks Rozaza_IPC against a second messenger that plays the application at the other end. The
 * two use one pair of loopback ports in swapped roles: peer is built with (events, commands) and
 * link with (commands, events). Commands travel from link to peer and are read with nextCommand.
 * Events travel the other way and end up in Notifier, which gathers them under a lock until a test
 * has enough. The last test sets an agent and its conference listener in front of the link and
 * also checks which library calls they cause.
 */
#include "doubles.h"
#include "guisdkrozazaagent.h"
#include "localipcmessenger.h"
#include "rozazaipc.h"
#include "sdkmanagerprivate.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace QORCLOUD;
using testing::ElementsAre;

namespace {

// The port stays 0 in the zeroed address, so bind lets the system choose a free one and
// getsockname reads it back. Closing the probe frees the port for the messenger that takes it
// next.
int freePort()
{
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    const int probe = socket(AF_INET, SOCK_DGRAM, 0);
    bind(probe, reinterpret_cast<sockaddr*>(&address), length);
    getsockname(probe, reinterpret_cast<sockaddr*>(&address), &length);
    close(probe);
    return ntohs(address.sin_port);
}

class Notifier : public RozAza_Commu_Interface::Listener
{
public:
    void onNotify(const std::string& group, const std::string& type, const std::string& data) override
    {
        const std::lock_guard lock(m_mutex);
        m_events.push_back(group + ' ' + type + ' ' + data);
        m_changed.notify_all();
    }

    std::vector<std::string> waitFor(std::size_t count)
    {
        std::unique_lock lock(m_mutex);
        // After ten seconds the events so far are returned, so a missing one fails the comparison
        // and doesn't hang the test.
        m_changed.wait_for(lock, std::chrono::seconds(10), [&] { return m_events.size() >= count; });
        return m_events;
    }

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::vector<std::string> m_events;
};

} // namespace

/// The link with the enterprise application's side of it.
class LinkTest : public ManagerTest
{
protected:
    std::string nextCommand()
    {
        std::string command;
        for (int i = 0; i < 50 && peer.recvMsg(command) <= 0; ++i) {
        }
        return command;
    }

    // Members are built in this order, so both ports exist before peer and link take them. The
    // notifier stands before the link and is therefore destroyed after it, as the link is handed a
    // pointer to it.
    const int commands = freePort();
    const int events = freePort();
    LocalIPCMessenger peer{events, commands, 200};
    Notifier notifier;
    Rozaza_IPC link{true, commands, events};
};

TEST_F(LinkTest, sendsCommandsAsJson)
{
    link.showUI(true);
    // The space at the end of the method name is part of the expected text.
    EXPECT_EQ(nextCommand(), R"({"bvalue":true,"method":"showUI_Rozaza "})");
    link.returnMeeting();
    EXPECT_EQ(nextCommand(), R"({"method":"returnMeeting_Rozaza"})");
    // Text that is no JSON is kept for getMeetingPanel but not sent: the next command to arrive is
    // already that of the second panel, without its null passcode.
    link.setMeetingPanel("no JSON");
    EXPECT_EQ(link.getMeetingPanel(), "no JSON");
    link.setMeetingPanel(R"({"title":"Tea","passcode":null})");
    EXPECT_EQ(nextCommand(), R"({"method":"setMeetingPanel","title":"Tea"})");
}

TEST_F(LinkTest, turnsTheApplicationsEventsIntoNotifications)
{
    link.setNotifier(&notifier);
    EXPECT_EQ(link.init("{}"), -1);
    EXPECT_EQ(link.init(R"({"domain":"d"})"), 0);
    const std::string sent[] = {R"({"notify_type":"onLogin","data":{"deviceid":"d-1"}})",
                                R"({"notify_type":"onLogin","data":{"deviceid":5}})",
                                "no JSON",
                                R"({"notify_type":7})",
                                R"({"notify_type":"onCallConnected"})",
                                R"({"notify_type":"onCallFailed"})",
                                R"({"notify_type":"onCallEnd"})"};
    for (const auto& event : sent) {
        peer.sendMsg(event);
    }
    // Seven messages are sent, two of which give nothing: the one without JSON and the one with a
    // numeric notify_type. With onSdkReady, which no message asked for, that makes 7 - 2 + 1 = 6.
    // The userid of onCallConnected is still d-1, so the numeric deviceid was passed on but not
    // remembered.
    EXPECT_THAT(notifier.waitFor(6),
                ElementsAre(R"(AuthServiceEvent onSdkReady {"result":0})",
                            R"(AuthServiceEvent onLogin {"deviceid":"d-1"})",
                            R"(AuthServiceEvent onLogin {"deviceid":5})",
                            R"(MeetingServiceEvent onCallConnected {"is_host":false,"result":0,"userid":"d-1"})",
                            "MeetingServiceEvent onCallFailed null", R"(MeetingServiceEvent onCallEnd {"result":0})"));
}

TEST_F(LinkTest, theAgentFollowsTheCall)
{
    ASSERT_EQ(start(), 0);
    SDKManagerPrivate state;
    state.sdk_conf_ = manager.getConfService();
    state.rozaza_link_ = &link;
    GuiSDK_Rozaza_Agent agent(&state, true);
    agent.activeConferenceWindow();
    EXPECT_EQ(nextCommand(), R"({"method":"returnMeeting_Rozaza"})");

    GuiSDKAgent_internalConfListener call(agent);
    // Drops the calls made by the start, so that the list at the end holds only what the listener
    // caused.
    libraries.calls.clear();
    call.onNotify("AV", "WaitingForHost", "{}");
    EXPECT_EQ(nextCommand(), R"({"bvalue":true,"method":"showJBHUI"})");
    call.onNotify("AV", "onCallPrepare", R"({"confid":"c-1"})");
    // A confid that is no string doesn't replace the remembered one: the terminate command below
    // still names c-1.
    call.onNotify("AV", "onCallPrepare", R"({"confid":2})");
    call.onNotify("CONF", "onLeaveMeetingBtnClicked", "");
    call.onNotify("AV", "onTerminateMeetingBtnClicked", "");
    EXPECT_THAT(libraries.calls,
                ElementsAre("CONF endconf ", R"(CONF confControlterminate {"confid":"c-1","version":"2.0"})"));
}
