// Signs in to a service and prints what it sends, to see with one's own eyes what arrives.
#include "qorjson.h"
#include "qorlogger.h"
#include "transsdk.h"

#include <cstring>
#include <future>
#include <iostream>
#include <spdlog/sinks/stdout_color_sinks.h>

using namespace QORCLOUD;
namespace Json = Qor::Json;

namespace {

// Takes both kinds of callbacks: status notices decide the outcome that main() waits for, and
// pushed messages are printed.
class Printer : public TransSDK::Listener, public TransSDK::Process
{
public:
    void onTransCommand(const std::string&, const std::string&) override {}

    void onTransNotify(const std::string& type, const std::string& text) override
    {
        const auto json = Json::parse(text);
        const bool isSignedIn = type == TRANS::LOGINSTATUS_OK;
        if (isSignedIn) {
            std::cout << "signed in as " << Json::text(json, "userid") << " of " << Json::text(json, "tenantId")
                      << std::endl;
        } else if (type != TRANS::SERVERSTATUS_CONNECTED) {
            std::cout << type << ": " << Json::text(json, "errMsg", "as wished") << std::endl;
        }
        // A promise takes one value only; a second would throw. Being connected is no outcome yet:
        // connected, then signed in sets true once, and a later notice is printed without touching
        // the promise.
        if (!m_isTold && (isSignedIn || type != TRANS::SERVERSTATUS_CONNECTED)) {
            m_outcome.set_value(isSignedIn);
        }
        m_isTold = m_isTold || type != TRANS::SERVERSTATUS_CONNECTED;
    }

    void onProcess(const std::string&, const std::string& text) override
    {
        const auto json = Json::parse(text);
        // Answers and other protocol messages pass silently; only changes are shown, after
        // masking.
        if (Json::text(json, "msg") == "changed") {
            std::cout << Json::masked(Json::member(json, "fields")) << std::endl;
        }
    }

    // Blocks until the first outcome. To be called once, as a promise gives out its future a
    // single time.
    bool isSignedIn() { return m_outcome.get_future().get(); }

private:
    std::promise<bool> m_outcome;
    bool m_isTold = false;
};

} // namespace

int main(int argc, char** argv)
{
    // The program's name counts, too: three arguments make argc 4, and a fourth is accepted only
    // if it is --once.
    const bool isOnce = argc == 5 && !std::strcmp(argv[4], "--once");
    if (argc != 4 && !isOnce) {
        std::cerr << "usage: signin SERVER ACCOUNT PASSWORD [--once]\n"
                     "Prints who is signed in and what the service pushes, until Return is pressed.\n";
        return 2;
    }
    spdlog::stderr_color_mt(QOR_LOGGER_NAME)->set_level(spdlog::level::warn); // where the libraries look for it

    // Declared before the transport and so destroyed after it, as the transport holds pointers to
    // it.
    Printer printer;
    TransSDK trans;
    trans.setAppListener(&printer);
    trans.addQorProcess(&printer);
    TRANSINFO info;
    info.serverUrl = argv[1];
    info.deviceType = "QCD";
    info.deviceModel = "MAC";
    info.language = "en_us";
    trans.init(info);
    // When the call itself is refused, the second half isn't evaluated; waiting there for a notice
    // might never end.
    if (trans.loginByPassword(argv[1], "", argv[2], argv[3], "") != 0 || !printer.isSignedIn()) {
        return 1;
    }
    if (!isOnce) {
        std::cin.get();
    }
    trans.logout();
    trans.stop();
    return 0;
}
