// One person at the SDK, for tests that need several: the libraries exist once in a process.
//
//     caller SERVER FOLDER ACCOUNT
//
// Each line of its input is a conference command, a blank and its data. On the standard error it tells every reply and
// notification as "TYPE DATA", and whenever they change the device ids of who is there as "people [...]" and of who is
// muted as "muted [...]". It ends with its input.
#include "ccmanager_internal.h"
#include "confsdk.h"
#include "meetingsdk.h"
#include "sdkmanager.h"

#include <iostream>
#include <poll.h>
#include <set>

using namespace QORCLOUD;

namespace {

void say(const std::string& type, const std::string& data)
{
    std::fprintf(stderr, "%s %s\n", type.c_str(), data.c_str());
}

class Teller : public SDKManager::Listener
{
public:
    void onReply(const std::string&, const std::string& type, const std::string& data) override { say(type, data); }
    void onNotify(const std::string&, const std::string& type, const std::string& data) override { say(type, data); }

    void tellOfPeople()
    {
        CCManagerInterface* agent = getInternalConfSDK()->getCCAgent();
        std::map<std::string, std::set<std::string>> now{{"people", {}}, {"muted", {}}};
        for (const auto& endpoint : agent->getEPStatus("")) {
            if (!endpoint.externalId.empty()) {
                now["people"].insert(endpoint.epId);
            }
            if (!endpoint.externalId.empty() && endpoint.AudioStatus.muted) {
                now["muted"].insert(endpoint.epId);
            }
        }
        for (const auto& [what, ids] : now) {
            if (std::exchange(m_told[what], ids) != ids) {
                say(what, nlohmann::json(ids).dump());
            }
        }
    }

private:
    std::map<std::string, std::set<std::string>> m_told;
};

/// False at the end of the input.
bool obey(SDKManager& manager)
{
    pollfd input{0, POLLIN, 0};
    if (std::cin.rdbuf()->in_avail() <= 0 && poll(&input, 1, 0) <= 0) {
        return true;
    }
    std::string line;
    if (!std::getline(std::cin, line)) {
        return false;
    }
    const auto blank = line.find(' ');
    manager.sendCommand("CONF", line.substr(0, blank), line.substr(blank + 1));
    return true;
}

} // namespace

int main(int argc, char** argv)
{
    if (argc != 4) {
        return 2;
    }
    std::ios::sync_with_stdio(false);
    APPINFO application;
    application.dev_type = "QCD";
    application.dev_model = "MAC";
    application.app_ver = "1.0";
    application.mobile_imei = argv[3];
    SDKINFO settings;
    settings.server = argv[1];
    settings.lang = "en_us";
    settings.writable_data_path = argv[2];
    settings.key = "demo-key";
    settings.secret = "demo-secret";

    Teller teller;
    SDKManager& manager = *SDKManager::getInstance();
    manager.setSDKListener(&teller);
    const bool isStarted = manager.APPInit(application, settings) == 0 &&
                           manager.loginByPassword(argv[1], "", argv[3], "harbour", "") == 0;
    while (isStarted && obey(manager)) {
        MeetingSdk::sharedSDK()->deliverReports(5);
        if (auto* conference = manager.getConfService()) {
            conference->DoInternalTaskMustCalledByUIThread();
            teller.tellOfPeople();
        }
    }
    manager.deinit();
    manager.setSDKListener(nullptr);
    return isStarted ? 0 : 1;
}
