/*
 * Wires the business facade together, starts and ends the SDK, and sends raw commands to it. The
 * constructor creates the processes and joins their signals; setPContext() must follow before
 * slot_startThread() runs, because the network check and the SDK's start both use the context.
 * Requests leave as JSON text through send() and sendText(), while the SDK's reports reach the
 * business thread through queued signals. The atomic m_isStarting and m_isEnding let a start on
 * the business thread and an end on another thread take notice of each other.
 */
#include "business/wqqoruiinterface.h"

#include "business/sessionneeds.h"
#include "business/wqqorchannelprocess.h"
#include "business/wqqorconfig.h"
#include "business/wqqorconfprocess.h"
#include "business/wqqormessagerecive.h"
#include "business/wqqoruserlistprocess.h"
#include "business/wqrecentmsgprocess.h"
#include "common/appsignals.h"
#include "common/clientlog.h"
#include "common/trustedauthorities.h"
#include "common/wqappcontext.h"
#include "common/wqlog.h"
#include "common/wqsysteminfo.h"
#include "common/wqwhitelabelconfig.h"
#include "dataDef/wqjsonconvert.h"
#include "instance.h"
#include "logic/settingworkflow.h"
#include "maccontrol.h"
#include "sdkresult.h"
#include "tools/jsonreader.h"

#include <QDebug>
#include <QNetworkAccessManager>
#include <QStandardPaths>
#include <QThread>
#include <QTimer>
#include <QUuid>

using QORCLOUD::SDKManager;
using std::chrono::seconds;

namespace {

/// For a chat message's confirmation.
constexpr seconds SEND_LIMIT(10);

// The setting is an index into the table: 2 gives "zh_tw". A value outside 0 to 2, such as 3 or
// -1, falls back to "zh_cn".
const char* languageForSdk()
{
    constexpr const char* names[] = {"en_us", "zh_cn", "zh_tw"};
    const int language = WqConfigMgr::systemLang();
    return language >= 0 && language < 3 ? names[language] : "zh_cn";
}

QORCLOUD::APPINFO appInfo()
{
    const auto& system = *WqSystemInfo::Instance();
    QORCLOUD::APPINFO info;
    info.os_ver = system.curPlatformVer().toStdString();
    info.app_ver = system.getAppVersion().toStdString();
    // A stranger's service needn't know the computer again.
    const QString device = isVisit() ? QUuid::createUuid().toString(QUuid::Id128) : system.selectHostMacAddr();
    info.mobile_imei = device.toStdString();
    info.dev_type = "QCD";
    info.dev_model = "MAC";
    info.app_id = GetBundleIdentifier().toStdString();
    info.reserved = R"({"useRozazaSDKUI":true})";
    return info;
}

QORCLOUD::SDKINFO sdkInfo(const QString& server, const QString& folder)
{
    QORCLOUD::SDKINFO info;
    info.server = server.toStdString();
    info.lang = languageForSdk();
    info.writable_data_path = folder.toStdString();
    if (!isVisit()) { // Another service doesn't know the key, and could use its proof at home.
        const WqWhiteLabelConfig deployment;
        info.key = deployment.sdkKey().toStdString();
        info.secret = deployment.sdkSecret().toStdString();
    }
    return info;
}

} // namespace

// The timers are children of the facade, so moveToThread() takes them along and slot_startThread()
// can find them.
WqQorUIInterface::WqQorUIInterface(QObject* parent)
    : QObject(parent)
    , m_networkTimer(new QTimer(this))
    , m_sendTimer(new QTimer(this))
    , m_users(new WqQorUserListProcess(this))
    , m_recentMessages(new WqRecentMsgProcess(this))
    , m_groups(new WqQorChannelProcess(this))
    , m_conferences(new WqQorConfProcess(this))
    , m_events(new WqQorMessageRecive(this))
    , m_settings(new WqQorConfig(this))
    , m_needs(new SessionNeeds(*this))
{
    connect(m_networkTimer, &QTimer::timeout, this, &WqQorUIInterface::slot_timeout);
    m_sendTimer->setObjectName("sendTimer");
    m_sendTimer->setInterval(SEND_LIMIT);
    connect(m_sendTimer, &QTimer::timeout, this, &WqQorUIInterface::slot_sendMessageTimeout);

    // What the SDK reports is handled one by one, in the order in which it came, and never inside another handler.
    connect(this, &WqQorUIInterface::sig_dealCommon, this, &WqQorUIInterface::slot_onCommond, Qt::QueuedConnection);
    connect(this, &WqQorUIInterface::sig_dealNotify, this, &WqQorUIInterface::slot_onNotify, Qt::QueuedConnection);
    connect(this, &WqQorUIInterface::sig_doOAuthLogin, this, &WqQorUIInterface::slot_loginByOAuthToken,
            Qt::QueuedConnection);

    // The receiver may be a slot or another signal of the facade. Being queued, it runs only after
    // the process has returned from the code that emitted.
    const auto queue = [this](auto* process, auto signal, auto receiver) {
        connect(process, signal, this, receiver, Qt::QueuedConnection);
    };
    queue(m_users, &WqQorUserListProcess::sig_onCommonResult, &WqQorUIInterface::sig_onCommonResult);
    queue(m_users, &WqQorUserListProcess::sig_onReqFriends, &WqQorUIInterface::sig_onReqFriends);
    queue(m_users, &WqQorUserListProcess::sig_onGetClassfication, &WqQorUIInterface::slot_addressBook);
    queue(m_groups, &WqQorChannelProcess::sig_onGetClassfication, &WqQorUIInterface::slot_GroupList);
    // Connects each listed signal to the process's renewLoad(). For example, sig_onOtherDel()
    // makes the contacts load anew, and sig_onGroupKicked() the groups. With the facade as context
    // object, the lambda runs on the facade's thread.
    const auto renewAfter = [this](DirectoryProcess* process, auto... changes) {
        (connect(this, changes, this, [process] { process->renewLoad(); }), ...);
    };
    using Facade = WqQorUIInterface;
    renewAfter(m_users, &Facade::sig_onOtherAgree, &Facade::sig_onAnswerAddMe, &Facade::sig_onAddFavorite,
               &Facade::sig_onOtherDel, &Facade::sig_onDelPerson, &Facade::sig_onDelFavorite);
    renewAfter(m_groups, &Facade::sig_onGroupInvited, &Facade::sig_onGroupCreate, &Facade::sig_onGroupKicked,
               &Facade::sig_onGroupLeave, &Facade::sig_onGroupDel);
    queue(m_needs, &SessionNeeds::sig_givenUp, &WqQorUIInterface::giveUpSignIn);

    // The business thread hears nothing while the SDK starts, and a silent server can hold that up for long.
    const auto* hub = AppSignals::Instance();
    // A direct connection runs on the thread that emits, so it doesn't wait for the business
    // thread's event loop.
    connect(hub, &AppSignals::sig_quit, this, [this] { endUnstarted(false); }, Qt::DirectConnection);
    for (const auto restart : {&AppSignals::sig_restart, &AppSignals::sig_switchAccount}) {
        connect(hub, restart, this, [this] { endUnstarted(true); }, Qt::DirectConnection);
    }
}

WqQorUIInterface::~WqQorUIInterface()
{
    // Set before anything else: a start that hasn't reached APPInit() then skips it, and one that
    // is inside returns without telling the hub.
    m_isEnding = true;
    auto* manager = SDKManager::getInstance();
    manager->setSDKListener(nullptr);
    // A thread can't wait for its own end, so the loop below would never finish there. Deleted on
    // its own thread, the facade calls deinit() just once and leaves the thread running.
    const bool hasThread = thread() != QThread::currentThread();
    if (hasThread) {
        thread()->requestInterruption();
        // Ends the event loop; finished() then stops the timers and deletes the network manager.
        thread()->quit();
    }
    // Once more for as long as the thread is busy: it may be about to start the SDK.
    do {
        manager->deinit();
    } while (hasThread && !thread()->wait(10));
}

void WqQorUIInterface::setPContext(WqAppContext* context)
{
    m_context = context;
    // The element type is spelled out because the six pointers have different classes, from which
    // the compiler can't deduce one. A new process must be added here, or its context and facade
    // stay null.
    for (WqQorProcess* process : std::initializer_list<WqQorProcess*>{m_users, m_recentMessages, m_groups,
                                                                      m_conferences, m_events, m_settings}) {
        process->setPWqAppContext(context);
        process->setPWqQorUIInterface(this);
    }
}

WqAppContext* WqQorUIInterface::context() const
{
    return m_context;
}

void WqQorUIInterface::slot_startThread()
{
    const WqLog log("slot_startThread");
    // What lives on a thread ends on it.
    m_network = new QNetworkAccessManager;
    // Qt still carries out deferred deletions when a thread finishes, so deleteLater() works
    // although the event loop is over.
    connect(thread(), &QThread::finished, m_network, &QObject::deleteLater);
    // The search is recursive, so it also finds timers that belong to the facade's children, as
    // long as they exist by now.
    for (QTimer* timer : findChildren<QTimer*>()) {
        // A timer may be stopped only on its own thread. finished() is emitted on that thread, and
        // the direct connection keeps the call there.
        connect(thread(), &QThread::finished, timer, &QTimer::stop, Qt::DirectConnection);
    }

    // Checks at once, so the network's state is in the context before the SDK starts. The timer's
    // first tick is five seconds away, and can't be handled while initSdkManager() holds the
    // thread.
    slot_timeout();
    m_networkTimer->start(seconds(5));
    initSdkManager();
}

void WqQorUIInterface::initSdkManager()
{
    auto* hub = AppSignals::Instance();
    auto* manager = SDKManager::getInstance();
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::CacheLocation);
    manager->createSDKLogger((folder + "/sdk/sdklog.log").toStdString(), 10 * 1024 * 1024, 10);
    // Set before APPInit(), so that reports made during the start find a listener.
    manager->setSDKListener(this);
    // APPInit() blocks the business thread until it has a result. If the end has already begun,
    // the start counts as failed without being tried.
    const int result =
        m_isEnding ? SDK_UNINITIALIZED : manager->APPInit(appInfo(), sdkInfo(m_context->server(), folder));
    trustAuthorityFile(); // A quick sign-in fetches pictures before the pool's thread may have read them.
    m_context->setSdkInitRet(result);
    // Cleared on every outcome, failure and ending included, and only after the context holds the
    // result.
    m_isStarting = false;
    if (m_isEnding) {
        return;
    }
    // Unless the program is ending, the hub hears exactly one of two signals: sig_sdkInitRet()
    // with the error code here, or sig_sdkInitSucceed() below.
    if (result != SDK_OK) {
        qCritical() << "the SDK didn't start:" << result;
        emit hub->sig_sdkInitRet(result);
        return;
    }
    const bool customized = manager->getUIType() == "CUSTOMIZE";
    m_context->setIsConfroomMode(customized);
    m_context->isCustomerization = customized;
    // The client's log of each further day lies in the folder itself.
    for (const QString& logs : {clientLogFolder(), folder + "/sdk", folder}) {
        manager->setFilePath(logs.toStdString(), "LOG");
    }
    // Comes last, so that receivers find the conference mode and the log paths already set.
    emit hub->sig_sdkInitSucceed();
}

void WqQorUIInterface::slot_timeout()
{
    const bool connected = MacControl::isNetworkAvailabel();
    m_context->setNetworkConnectedStatus(connected);
    // Sent after every check, also when nothing has changed, so receivers must bear repeats.
    emit AppSignals::Instance()->sig_networkConnectedStatusChanged(connected);
}

int WqQorUIInterface::connectedCardCounts()
{
    return WqSystemInfo::Instance()->connectedCardCounts();
}

QString WqQorUIInterface::tokenForLogin() const
{
    return m_settings->loginToken();
}

// The counter is atomic, so it can be read and set from different threads.
int WqQorUIInterface::getBeatHeartLostCount() const
{
    return m_beatHeartLostCount;
}

void WqQorUIInterface::setBeatHeartLostCount(int count)
{
    m_beatHeartLostCount = count;
}

bool WqQorUIInterface::getShouldLogin() const
{
    return m_shouldLogin;
}

void WqQorUIInterface::setShouldLogin(bool should)
{
    m_shouldLogin = should;
}

void WqQorUIInterface::send(const char* module, const char* command, const QJsonObject& request)
{
    sendText(module, command, WqJsonConvert::QJsonToString(request));
}

void WqQorUIInterface::sendText(const char* module, const std::string& command, const QString& text)
{
    SDKManager::getInstance()->sendCommand(module, command, text.toStdString());
}

void WqQorUIInterface::slot_sendCommand(const QString& cmd)
{
    // Only the name is read from the JSON; the text itself goes on unchanged. A command with the
    // id "x1" is sent to the module "IM" under the name "x1".
    const QString name = JsonReader::fromText(cmd).text("id");
    sendText("IM", name.toStdString(), cmd);
}

void WqQorUIInterface::slot_sendCMD(const QString&, const QString& data)
{
    SDKManager::getInstance()->sendTextMessage(data.toStdString());
}

void WqQorUIInterface::slot_error(QAbstractSocket::SocketError error)
{
    qDebug() << "slot_error=========" << error;
    // Without an id this fails every message that is queued or waits, not just one.
    sendMsgFaild();
}

// Only the two Windows models touch the audio and video settings, with 1 and -1; another text
// leaves them alone. The model itself is handed to the SDK, the settings and the system
// information in each case.
void WqQorUIInterface::slot_switchModel(const QString& text)
{
    SDKManager::getInstance()->setDeviceModel(text.toStdString());
    if (text == "WINDOWS") {
        SettingWorkflow().syncAVconfig(1);
    } else if (text == "WINDOWS_CP") {
        SettingWorkflow().syncAVconfig(-1);
    }
    m_settings->setDeviceModel(text);
    WqSystemInfo::Instance()->setDeviceModel(text);
    // Must stay last: the restart has to find the new model stored, and direct receivers run
    // inside this emit.
    emit AppSignals::Instance()->sig_restart();
}
