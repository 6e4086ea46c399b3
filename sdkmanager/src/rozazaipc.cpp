#include "rozazaipc.h"

#include "localipcmessenger.h"
#include "qorjson.h"
#include "qorlogger.h"

#include <csignal>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace QORCLOUD {

using nlohmann::json;

namespace {

constexpr unsigned RECEIVE_TIMEOUT = 200;
constexpr char PROGRAM_NAME[] = QOR_ENTERPRISE_APP; // with the separator that it needs after the folder

std::string getCurrentProgramDir()
{
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path().string();
}

/// A program that ends together with this object.
class ChildProcess
{
public:
    ~ChildProcess()
    {
        if (m_id <= 0) {
            return;
        }
        kill(m_id, SIGKILL);
        waitpid(m_id, nullptr, 0);
    }

    /// 0 or an error number.
    int start(const std::string& path)
    {
        std::string program = path;
        char empty[] = "";
        char* arguments[] = {program.data(), empty, empty, nullptr};
        return m_id > 0 ? 0 : posix_spawn(&m_id, path.c_str(), nullptr, nullptr, arguments, environ);
    }

private:
    pid_t m_id = 0;
};

} // namespace

void RozAza_Commu_Interface::Listener::onNotify(const std::string& group, const std::string& type,
                                                const std::string& data)
{
    QOR_DEBUG("Rozaza_IPC onNotify, group={}, type={}, {} bytes", group, type, data.size());
}

RozAza_Commu_Interface::RozAza_Commu_Interface(bool receive)
    : receive_(receive)
{
}

void RozAza_Commu_Interface::setNotifier(Listener* notifier)
{
    _notifier = notifier;
}

void RozAza_Commu_Interface::sendNotify(const std::string& group, const std::string& type, const std::string& data)
{
    if (auto* notifier = _notifier.load()) {
        notifier->onNotify(group, type, data);
    } else {
        QOR_ERROR("Error: RozAza_Commu_Interface::sendNotify - _notifier is INVALID!");
    }
}

class Rozaza_IPC::Private
{
public:
    Private(int sendPort, int receivePort)
        : messenger(sendPort, receivePort, RECEIVE_TIMEOUT)
    {
    }

    int send(json command, const char* method)
    {
        command["method"] = method;
        messenger.sendMsg(Qor::Json::dump(command));
        return 0;
    }

    LocalIPCMessenger messenger;
    ChildProcess rozaza_process_;
    std::atomic<bool> running_{true};
    std::thread receiver;
    std::mutex mutex; ///< guards what follows
    std::string deviceid_;
    std::string meeting_panel_;
};

Rozaza_IPC::Rozaza_IPC(bool receive, int sendPort, int receivePort)
    : RozAza_Commu_Interface(receive)
    , d(std::make_unique<Private>(sendPort, receive ? receivePort : 0))
{
}

Rozaza_IPC::~Rozaza_IPC()
{
    d->running_ = false;
    if (d->receiver.joinable()) {
        d->receiver.join();
    }
}

int Rozaza_IPC::init(const std::string& init_para)
{
    QOR_DEBUG("Rozaza_IPC::init()");
    if (!receive_) {
        return 0;
    }
    const auto path = getCurrentProgramDir() + PROGRAM_NAME;
    QOR_DEBUG("rozaza path={}", path);
    if (const int error = d->rozaza_process_.start(path); error != 0) {
        QOR_ERROR("Rozaza_IPC, run rozaza failed, err={}", std::strerror(error));
    }
    if (d->messenger.isReady() && !d->receiver.joinable()) {
        d->receiver = std::thread([this] {
            while (d->running_) {
                std::string message;
                if (d->messenger.recvMsg(message) > 0) {
                    processNotification(message);
                }
            }
        });
    }
    const auto settings = Qor::Json::parse(init_para);
    if (settings.is_null()) {
        QOR_ERROR("Error: Rozaza_IPC::init() parse init_para failed");
        return -1;
    }
    if (!Qor::Json::member(settings, "domain").is_string()) {
        QOR_ERROR("Error: Rozaza_IPC::init() init_para no domain");
        return -1;
    }
    sendNotify("AuthServiceEvent", "onSdkReady", R"({"result":0})");
    return 0;
}

int Rozaza_IPC::processNotification(const std::string& message)
{
    const auto event = Qor::Json::parse(message);
    if (event.is_null()) {
        QOR_ERROR("Error: processNotification() parse msg failed, {} bytes", message.size());
        return -1;
    }
    const auto type = Qor::Json::text(event, "notify_type");
    const auto& data = Qor::Json::member(event, "data");
    QOR_DEBUG("processNotification(), notify_type={}", type);
    if (type == "onLogin") {
        {
            const std::lock_guard lock(d->mutex);
            d->deviceid_ = Qor::Json::text(data, "deviceid", d->deviceid_);
        }
        sendNotify("AuthServiceEvent", type, Qor::Json::dump(data));
    } else if (type == "onCallConnected") {
        std::unique_lock lock(d->mutex);
        const json call{{"is_host", false}, {"result", 0}, {"userid", d->deviceid_}};
        lock.unlock();
        sendNotify("MeetingServiceEvent", type, Qor::Json::dump(call));
    } else if (type == "onCallEnd") {
        sendNotify("MeetingServiceEvent", type, R"({"result":0})");
    } else if (type == "onCallFailed") {
        sendNotify("MeetingServiceEvent", type, Qor::Json::dump(data));
    }
    return 0;
}

int Rozaza_IPC::showJBHUI(bool show)
{
    return d->send({{"bvalue", show}}, "showJBHUI");
}

int Rozaza_IPC::returnMeeting()
{
    return d->send(json::object(), "returnMeeting_Rozaza");
}

int Rozaza_IPC::setRozazaSDKUI(bool use)
{
    return d->send({{"bvalue", use}}, "setRozazaSDKUI_Rozaza");
}

int Rozaza_IPC::showUI(bool show)
{
    return d->send({{"bvalue", show}}, "showUI_Rozaza "); // the application knows it with the blank
}

void Rozaza_IPC::setMeetingPanel(const std::string& meetingpanel)
{
    {
        const std::lock_guard lock(d->mutex);
        d->meeting_panel_ = meetingpanel;
    }
    const auto panel = json::parse(meetingpanel, nullptr, false);
    if (panel.is_discarded()) {
        QOR_ERROR("Error: setMeetingPanel() parse meetingpanel failed, {} bytes", meetingpanel.size());
        return;
    }
    json command{{"method", "setMeetingPanel"}};
    command.merge_patch(panel);
    d->messenger.sendMsg(Qor::Json::dump(command));
}

std::string Rozaza_IPC::getMeetingPanel()
{
    const std::lock_guard lock(d->mutex);
    return d->meeting_panel_;
}

} // namespace QORCLOUD
