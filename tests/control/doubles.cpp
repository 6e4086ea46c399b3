/*
 * Stands in for the media engine and the transport by defining AVSDK_Factory and TransSDK itself,
 * so code that uses them reaches the doubles. Engine and Application turn calls into lines of a
 * Record, which threads can write and wait on; queries about attendees are answered from Engine's
 * fields. Outgoing frames land in g_wire, and receive() hands incoming messages to the registered
 * processes, with push() wrapping an event for it. The globals do not own what they point to, and
 * g_wire must be set before anything is sent.
 */
#include "doubles.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

using namespace QORCLOUD;

Engine* g_engine = nullptr;
Wire* g_wire = nullptr;

// One list serves all TransSDK objects, so receive() reaches a process whichever object it was
// added through.
static std::vector<TransSDK::Process*> g_processes;

void Record::add(const std::string& line)
{
    const std::lock_guard lock(m_mutex);
    m_lines.push_back(line);
    // Wakes every waiter, since each may be waiting for a different line.
    m_changed.notify_all();
}

std::vector<std::string> Record::lines()
{
    const std::lock_guard lock(m_mutex);
    // Returns a copy made under the lock, so the caller can go through it while other threads add
    // lines.
    return m_lines;
}

void Record::clear()
{
    const std::lock_guard lock(m_mutex);
    m_lines.clear();
}

bool Record::waitFor(const std::string& line)
{
    std::unique_lock lock(m_mutex);
    // The condition is checked before the first wait, so a line that is already there returns at
    // once. The whole line has to match, and it stays in the record.
    return m_changed.wait_for(lock, std::chrono::seconds(10),
                              [&] { return std::find(m_lines.begin(), m_lines.end(), line) != m_lines.end(); });
}

std::vector<std::string> Record::take()
{
    const std::lock_guard lock(m_mutex);
    // Reading and emptying happen under one lock, so a line added meanwhile is either in this
    // result or in the next, never lost or given twice.
    return std::exchange(m_lines, {});
}

std::optional<std::string> Record::restOf(const std::string& beginning)
{
    std::optional<std::string> rest;
    std::unique_lock lock(m_mutex);
    m_changed.wait_for(lock, std::chrono::seconds(10), [&] {
        // Only a match at position 0 counts: "reply a " finds "reply a {}" and gives "{}".
        const auto found = std::find_if(m_lines.begin(), m_lines.end(),
                                        [&](const std::string& line) { return line.rfind(beginning, 0) == 0; });
        if (found != m_lines.end()) {
            rest = found->substr(beginning.size());
        }
        // Tests for presence and not for content, so a line that ends right after the beginning
        // gives an empty string. After the timeout the result has no value.
        return rest.has_value();
    });
    return rest;
}

void Application::onCtrlCommand(const std::string& type, const std::string& data)
{
    add("reply " + type + " " + data);
}

void Application::onCtrlNotify(const std::string& type, const std::string& data)
{
    add("notify " + type + " " + data);
}

void Application::onNotify(std::string, std::string type, std::string data)
{
    // The group is not written down, so a test cannot tell events apart by it.
    add("av " + type + " " + data);
}

int Engine::init(const std::string& initPara)
{
    add("init " + initPara);
    return 0;
}

int Engine::cleanup()
{
    add("cleanup");
    return 0;
}

int Engine::login(const std::string& user, const std::string& password)
{
    add("login " + user + " " + password);
    return 0;
}

int Engine::logout()
{
    add("logout");
    return 0;
}

int Engine::join(const std::string& number, const std::string& password, const std::string&)
{
    // Gives "join 100 with 1234", or just "join 100" when the password is empty. The display name
    // is not recorded.
    add("join " + number + (password.empty() ? "" : " with " + password));
    return joinResult;
}

int Engine::endMeeting()
{
    add("endMeeting");
    return 0;
}

int Engine::changeUserName(const std::string& userid, const std::string& name, bool)
{
    add("rename " + userid + " " + name);
    return 0;
}

int Engine::startCloudRecording()
{
    add("startCloudRecording");
    return 0;
}

int Engine::callH323device(const std::string& name, const std::string& address, const std::string&, const std::string&)
{
    add("call " + name + " " + address);
    return 0;
}

int Engine::cancelCallH323device()
{
    add("cancelCall");
    return 0;
}

int Engine::hangupH323device(const std::string& userid, const std::string&)
{
    add("hangup " + userid);
    return 0;
}

bool Engine::checkIsHost()
{
    return isHost;
}

int Engine::getAttendeeStatusByUserid(_st_AttendeeStatus& status, const std::string& userid)
{
    const auto found = attendees.find(userid);
    if (found == attendees.end()) {
        // An unknown id leaves the status as the caller passed it.
        return -1;
    }
    status = found->second;
    return 0;
}

int Engine::getAllAttendeeStatus(std::map<std::string, _st_AttendeeStatus>& all)
{
    all = attendees;
    return 0;
}

int Engine::leave()
{
    add("leave");
    return 0;
}

int Engine::muteAudio(const std::string& userid, bool flag)
{
    add(fmt::format("muteAudio {} {}", userid, flag));
    // A result other than 0, like the 5 of unmuteAudioLocal(), so a test can recognise it where
    // the library passes it on.
    return 9;
}

bool Engine::setAllowUnmute(const std::string& userid, bool allow)
{
    add(fmt::format("setAllowUnmute {} {}", userid, allow));
    return true;
}

int Engine::unmuteAudioLocal()
{
    add("unmuteAudioLocal");
    return 5;
}

int Engine::admitToMeeting(const std::string& userid)
{
    add("admitToMeeting " + userid);
    return 0;
}

int Engine::setLayout(std::vector<QorUserLayout>& given, QorRECT*, int index)
{
    // The tiles are kept whole for closer checks, while the line shows users and devices alone,
    // such as "setLayout 0 [1/d1 2/d2]".
    tiles = given;
    std::vector<std::string> users;
    for (const auto& tile : tiles) {
        users.push_back(tile.userid + "/" + tile.deviceid);
    }
    add(fmt::format("setLayout {} [{}]", index, fmt::join(users, " ")));
    return 0;
}

void Engine::setCustomUIOption(CustomUIType type, bool flag)
{
    add(fmt::format("setCustomUIOption {} {}", int(type), flag));
}

namespace QORCLOUD {

void AVSDK_Factory::setQorLogger(std::shared_ptr<spdlog::logger>) {}

AVSDK* AVSDK_Factory::createInstance(const std::string&, const std::string&)
{
    // The same engine goes to every caller, whatever the arguments, and stays the property of the
    // test.
    return g_engine;
}

class TransSDK::Private
{
};

TransSDK::TransSDK() = default;
TransSDK::~TransSDK() = default;

void TransSDK::addQorProcess(Process* process)
{
    g_processes.push_back(process);
}

void TransSDK::removeQorProcess(Process* process)
{
    // Removes every entry of this process, even if it was added twice.
    g_processes.erase(std::remove(g_processes.begin(), g_processes.end(), process), g_processes.end());
}

int TransSDK::sendTextMessage(const std::string& text)
{
    if (!g_wire->isConnected) {
        // Without a connection the frame is not recorded either, so the wire's record holds just
        // what went out.
        return 0;
    }
    g_wire->add(text);
    const auto id = nlohmann::json::parse(text).value("id", "");
    if (id.find("_MQ_CALLMASTER") != std::string::npos) {
        // The answer arrives on the sender's thread before this function returns, so a process
        // must cope with being called while it is still sending. Setting signalResult beforehand
        // lets a test make the signal fail.
        receive({{"msg", "result"}, {"id", id}, {"type", g_wire->signalResult.load()}});
    }
    return 1;
}

bool TransSDK::isGuestLogined() const
{
    return g_wire->isGuest;
}

} // namespace QORCLOUD

void receive(const nlohmann::json& message)
{
    // Goes through a copy, because a process may add or remove processes while it handles the
    // message.
    for (auto* process : std::vector(g_processes)) {
        process->onProcess(TRANS::TEXTMESSAGE_PROCESS, message.dump());
    }
}

void push(const std::string& eventName, const nlohmann::json& event)
{
    receive({{"msg", "changed"},
             {"collection", "stream-quivvel-notify-user"},
             {"fields", {{"eventName", eventName}, {"args", nlohmann::json::array({event})}}}});
}

std::size_t registeredProcesses()
{
    return g_processes.size();
}
