#include "doubles.h"

#include <openssl/evp.h>

using namespace QORCLOUD;

Libraries libraries;

class WqIMSDK_private
{
};

void Libraries::called(const std::string& call)
{
    const std::lock_guard lock(mutex);
    calls.push_back(call);
}

std::size_t Libraries::count(const std::string& call)
{
    const std::lock_guard lock(mutex);
    return std::size_t(std::count(calls.begin(), calls.end(), call));
}

std::string encrypted(const std::string& text)
{
    const auto bytes = [](auto& buffer) { return reinterpret_cast<unsigned char*>(buffer.data()); };
    const std::string key = QOR_SERVER_KEY;
    std::string plain = text, cipher(text.size() + 32, '\0'), encoded(cipher.size() * 2, '\0');
    int length = 0, rest = 0;
    auto* context = EVP_CIPHER_CTX_new();
    EVP_EncryptInit_ex(context, EVP_aes_256_ecb(), nullptr, reinterpret_cast<const unsigned char*>(key.data()),
                       nullptr);
    EVP_EncryptUpdate(context, bytes(cipher), &length, bytes(plain), int(plain.size()));
    EVP_EncryptFinal_ex(context, bytes(cipher) + length, &rest);
    EVP_CIPHER_CTX_free(context);
    encoded.resize(std::size_t(EVP_EncodeBlock(bytes(encoded), bytes(cipher), length + rest)));
    return nlohmann::json{{"type", "SUCCESS"}, {"data", encoded}}.dump();
}

std::string encrypted(const nlohmann::json& privacy)
{
    return encrypted(privacy.dump());
}

void Application::onReply(const std::string& module, const std::string& type, const std::string& data)
{
    hear("reply " + module + ' ' + type, data);
}

void Application::onNotify(const std::string& module, const std::string& type, const std::string& data)
{
    hear("notify " + module + ' ' + type, data);
}

void Application::hear(const std::string& call, const std::string& data)
{
    {
        const std::lock_guard lock(m_mutex);
        m_calls.emplace_back(call, data);
    }
    if (onCall) {
        onCall(call);
    }
}

std::vector<std::string> Application::heard()
{
    const std::lock_guard lock(m_mutex);
    std::vector<std::string> names;
    for (const auto& [name, data] : m_calls) {
        names.push_back(name);
    }
    return names;
}

std::string Application::dataOf(const std::string& call)
{
    const std::lock_guard lock(m_mutex);
    for (auto entry = m_calls.rbegin(); entry != m_calls.rend(); ++entry) {
        if (entry->first == call) {
            return entry->second;
        }
    }
    return "never heard";
}

void Application::forget()
{
    const std::lock_guard lock(m_mutex);
    m_calls.clear();
}

ManagerTest::ManagerTest()
{
    std::string name = std::filesystem::temp_directory_path() / "manager-XXXXXX";
    folder = mkdtemp(name.data());
    libraries.calls.clear();
    libraries.authentication = libraries.mediaService = 0;
    libraries.hasWebsocket = true;
    libraries.get = [this](const std::string&) { return encrypted(privacy); };
    libraries.post.clear();
    appinfo.dev_type = "QCD";
    appinfo.dev_model = "MAC";
    appinfo.mobile_imei = "device-1";
    sdkinfo.server = "https://server.test";
    sdkinfo.lang = "en_us";
    sdkinfo.writable_data_path = folder;
    sdkinfo.key = "key";
    sdkinfo.secret = "secret";
    manager.setSDKListener(&application);
}

ManagerTest::~ManagerTest()
{
    manager.setSDKListener(nullptr);
    manager.deinit();
    std::filesystem::remove_all(folder);
}

int ManagerTest::start()
{
    return manager.APPInit(appinfo, sdkinfo);
}

void ManagerTest::becomeReady()
{
    libraries.media->onNotify("AuthServiceEvent", "onSdkReady", R"({"result":0})");
    libraries.transport->onTransNotify("loginstatus_ok", "{}");
    libraries.conference->onCtrlNotify("confsdknotify_callsignal_ok", "");
    libraries.media->onNotify("AuthServiceEvent", "onLogin", R"({"result":0})");
}

namespace QORCLOUD {

class TransSDK::Private
{
};

TransSDK::TransSDK() = default;
TransSDK::~TransSDK() = default;

void TransSDK::init(const TRANSINFO& info)
{
    libraries.called("transport init");
    libraries.info = info;
}

void TransSDK::stop()
{
    libraries.called("transport stop");
}

void TransSDK::setQorLogger(std::shared_ptr<spdlog::logger>) {}

void TransSDK::setAppListener(Listener* listener)
{
    libraries.transport = listener;
}

int TransSDK::sdkAuth()
{
    libraries.called("transport sdkAuth " + libraries.info.sdkKey);
    return libraries.authentication;
}

int TransSDK::loginBytoken(const std::string& server, const std::string&, const std::string& token, bool is_guest,
                           const std::string&)
{
    libraries.called("loginBytoken " + server + ' ' + token + (is_guest ? " guest" : ""));
    return 0;
}

int TransSDK::loginByBindcode(const std::string&, const std::string&, const std::string&, const std::string&)
{
    return 0;
}

int TransSDK::loginByPassword(const std::string&, const std::string&, const std::string&, const std::string&,
                              const std::string&)
{
    return 0;
}

int TransSDK::loginByGuest(const std::string&, const std::string&, const std::string&, const std::string&,
                           const std::string&)
{
    return 0;
}

int TransSDK::loginByOAuth(const std::string& server, const std::string& token, const std::string& secret)
{
    libraries.called("loginByOAuth " + server + ' ' + token + ' ' + secret);
    return 0;
}

int TransSDK::loginBySAML(const std::string&, const std::string&)
{
    return 0;
}

int TransSDK::logout()
{
    libraries.called("transport logout");
    return 0;
}

bool TransSDK::canSend() const
{
    return true;
}

void TransSDK::sendPingMsg() {}

bool TransSDK::hasPongMsg() const
{
    return false;
}

bool TransSDK::isRetryConnStopped() const
{
    return false;
}

void TransSDK::directRetryConn() {}
void TransSDK::setOSNetworkStatus(bool) {}
void TransSDK::setAppInForeground(bool) {}

void TransSDK::setDeviceName(const std::string& name)
{
    libraries.deviceName = name;
}

std::string TransSDK::HttpGet(const std::string& url, long*)
{
    libraries.lastGet = url;
    return libraries.get(url);
}

std::string TransSDK::HttpPost(const std::string& url, const std::string& body)
{
    libraries.lastPost = url + ' ' + body;
    return libraries.post;
}

bool TransSDK::websocketTest(const std::string&)
{
    return libraries.hasWebsocket;
}

int TransSDK::getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                            std::string& tenantId, std::string& clientAddress, std::string&)
{
    libraries.called("tenant " + server + ' ' + type + ' ' + data);
    tenantId = "t 1";
    clientAddress = "https://tenant.test";
    return 0;
}

int TransSDK::getTenantDetailInfo(const std::string&, const std::string&, const std::string&, std::string&,
                                  std::string&)
{
    return 0;
}

int setErrMsgLanguage(const std::string&)
{
    return 0;
}

std::string getErrMsgFromId(const std::string& code)
{
    return code;
}

std::string getErrMsgFromId(int code)
{
    return "error " + std::to_string(code);
}

IMSDK::IMSDK(INFO) {}
IMSDK::~IMSDK() = default;
void IMSDK::setQorLogger(std::shared_ptr<spdlog::logger>) {}
void IMSDK::setQorTrans(TransSDK*) {}

void IMSDK::setListener(Listener* listener)
{
    libraries.messaging = listener;
}

void IMSDK::sendCommand(const std::string& type, const std::string& json)
{
    libraries.called("IM " + type + ' ' + json);
}

void IMSDK::stop()
{
    libraries.called("messaging stop");
}

std::atomic<ConfSDK*> QorConfSDK_Factory::_sdk{nullptr};

ConfSDK::ConfSDK(const std::string&, const std::string&)
    : d(nullptr)
{
}

ConfSDK* QorConfSDK_Factory::createInstance(const std::string& engine, const std::string& lang)
{
    libraries.called("conference for " + engine);
    if (!_sdk) {
        _sdk = new ConfSDK(engine, lang);
    }
    return _sdk;
}

void ConfSDK::setListener(Listener* listener)
{
    libraries.conference = listener;
}

void ConfSDK::setMediaServiceListener(AVSDK::Listener* listener)
{
    libraries.media = listener;
}

void ConfSDK::setQorLogger(std::shared_ptr<spdlog::logger>) {}
void ConfSDK::setQorTrans(TransSDK*) {}
void ConfSDK::wantCall() {}

void ConfSDK::stop()
{
    libraries.called("conference stop");
}

void ConfSDK::sendCommand(const std::string& type, const std::string& data)
{
    libraries.called("CONF " + type + ' ' + data);
}

int ConfSDK::initMediaService(const std::string& platform, const std::string& initPara)
{
    libraries.mediaSettings = initPara;
    libraries.called("engine " + platform);
    return libraries.mediaService;
}

AVSDK* ConfSDK::getMediaService()
{
    return nullptr;
}

void ConfSDK::setMediaServiceUIType(const std::string& uiType)
{
    libraries.called("user interface " + uiType);
}

void ConfSDK::setInternal(const std::string&) {}

bool ConfSDK::isMeetingRoomDevice()
{
    return false;
}

std::string ConfSDK::getUniformUserID()
{
    return "u-1";
}

std::string ConfSDK::getUniformUserName()
{
    return "Anna";
}

void ConfSDK::setMeetingPanelVisible(bool visible)
{
    libraries.called(std::string("panel ") + (visible ? "shown" : "hidden"));
}

void ConfSDK::setInviteButtonVisible(bool) {}
void ConfSDK::setShareButtonVisible(bool) {}
void ConfSDK::setRecordButtonVisible(bool) {}

void ConfSDK::setChatButtonVisible(bool visible)
{
    libraries.called(std::string("chat ") + (visible ? "shown" : "hidden"));
}

} // namespace QORCLOUD

void InternalListener::onReply(const std::string&, const std::string&, const std::string&) {}
void InternalListener::onNotify(const std::string&, const std::string&, const std::string&) {}
void InternalConfSDK::setListener(InternalListener*) {}

InternalConfSDK* getInternalConfSDK()
{
    static InternalConfSDK sdk;
    return &sdk;
}
