#pragma once

#include "sdkmanager.h"

#include <map>
#include <mutex>
#include <string>

/// An application on the SDK manager that does the main thread's work whenever it waits.
class Client : public QORCLOUD::SDKManager::Listener
{
public:
    /// Keeps its files in the folder.
    Client(const std::string& server, const std::string& folder);
    ~Client();

    void onReply(const std::string& module, const std::string& type, const std::string& data) override;
    void onNotify(const std::string& module, const std::string& type, const std::string& data) override;

    int start();
    /// Starts, signs Anna in and waits until she could join a meeting.
    bool becomeReady();

    /// Calls are named "CONF onMeetingReady".
    bool waitFor(const std::string& call);
    bool heard(const std::string& call);
    std::string dataOf(const std::string& call);
    void forget();

    QORCLOUD::SDKManager& manager = *QORCLOUD::SDKManager::getInstance();
    QORCLOUD::APPINFO appinfo;
    QORCLOUD::SDKINFO sdkinfo;

private:
    std::mutex m_mutex;
    std::map<std::string, std::string> m_calls;
};
