/*
 * Stands in for the network behind TransSDK: a sent text is only recorded, and what comes in is
 * whatever a test delivers. sendTextMessage appends to the list that frames() and lastFrame()
 * read, and deliver() passes a text to the processes that addQorProcess registered. Both lists are
 * global, so TransSDK objects share them under one mutex.
 */
#include "recordingtransport.h"

#include <algorithm>
#include <mutex>

using nlohmann::json;

namespace {

std::mutex mutex;
std::vector<std::string> sent;
std::vector<QORCLOUD::TransSDK::Process*> processes;

} // namespace

namespace Wire {

bool connected = true;
std::function<json(const json&)> answer;

void reset()
{
    const std::lock_guard lock(mutex);
    connected = true;
    answer = nullptr;
    // The registered processes stay; they leave through removeQorProcess.
    sent.clear();
}

std::vector<std::string> frames()
{
    const std::lock_guard lock(mutex);
    return sent;
}

json lastFrame()
{
    const auto all = frames();
    return all.empty() ? json() : json::parse(all.back());
}

void deliver(const std::string& text)
{
    std::vector<QORCLOUD::TransSDK::Process*> receivers;
    {
        const std::lock_guard lock(mutex);
        // A copy, because the lock must be free during onProcess: a receiver may send from there,
        // and sendTextMessage takes the same non-recursive mutex.
        receivers = processes;
    }
    for (auto* process : receivers) {
        process->onProcess(QORCLOUD::TRANS::TEXTMESSAGE_PROCESS, text);
    }
}

void deliver(const json& frame)
{
    deliver(frame.dump());
}

void push(const std::string& event, const json& elements)
{
    deliver(json{{"msg", "changed"},
                 {"collection", "stream-quivvel-notify-user"},
                 {"fields", {{"eventName", "u-anna/" + event}, {"args", elements}}}});
}

} // namespace Wire

namespace QORCLOUD {

class TransSDK::Private
{
};

TransSDK::TransSDK() = default;
TransSDK::~TransSDK() = default;

void TransSDK::addQorProcess(Process* process)
{
    const std::lock_guard lock(mutex);
    processes.push_back(process);
}

void TransSDK::removeQorProcess(Process* process)
{
    const std::lock_guard lock(mutex);
    processes.erase(std::remove(processes.begin(), processes.end(), process), processes.end());
}

int TransSDK::sendTextMessage(const std::string& text)
{
    {
        const std::lock_guard lock(mutex);
        if (!Wire::connected) {
            // 0 tells the caller that nothing left, and the text isn't recorded.
            return 0;
        }
        sent.push_back(text);
    }
    // Outside the lock, since deliver takes it again. The answer arrives before this method
    // returns.
    if (Wire::answer) {
        if (const auto frame = Wire::answer(json::parse(text)); !frame.is_null()) {
            Wire::deliver(frame);
        }
    }
    return 1;
}

std::string getErrMsgFromId(const std::string& code)
{
    return "text of " + code;
}

} // namespace QORCLOUD
