#include "client.h"

#include "confsdk.h"
#include "meetingsdk.h"

#include <chrono>

using namespace std::chrono_literals;

Client::Client(const std::string& server, const std::string& folder)
{
    appinfo.dev_type = "QCD";
    appinfo.dev_model = "MAC";
    appinfo.app_ver = "1.0";
    appinfo.mobile_imei = "device-1";
    sdkinfo.server = server;
    sdkinfo.lang = "en_us";
    sdkinfo.writable_data_path = folder;
    sdkinfo.key = "demo-key";
    sdkinfo.secret = "demo-secret";
    manager.setSDKListener(this);
}

Client::~Client()
{
    manager.deinit();
    manager.setSDKListener(nullptr);
}

void Client::onReply(const std::string& module, const std::string& type, const std::string& data)
{
    onNotify(module, type, data);
}

void Client::onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    const std::lock_guard lock(m_mutex);
    m_calls[module + ' ' + type] = data;
}

int Client::start()
{
    return manager.APPInit(appinfo, sdkinfo);
}

bool Client::becomeReady()
{
    return start() == 0 && manager.loginByPassword(sdkinfo.server, "", "anna@harbour.test", "harbour", "") == 0 &&
           waitFor("CONF onMeetingReady");
}

bool Client::waitFor(const std::string& call)
{
    for (const auto end = std::chrono::steady_clock::now() + 60s; std::chrono::steady_clock::now() < end;) {
        if (heard(call)) {
            return true;
        }
        MeetingSdk::sharedSDK()->deliverReports(1);
        if (auto* conference = manager.getConfService()) {
            conference->DoInternalTaskMustCalledByUIThread();
        }
    }
    return false;
}

bool Client::heard(const std::string& call)
{
    const std::lock_guard lock(m_mutex);
    return m_calls.count(call) > 0;
}

std::string Client::dataOf(const std::string& call)
{
    const std::lock_guard lock(m_mutex);
    return m_calls[call];
}

void Client::forget()
{
    const std::lock_guard lock(m_mutex);
    m_calls.clear();
}
