/*
 * Builds the whole client inside the test process, takes it to the login window, signs in through
 * the same signal bus as the application and takes it down again. Waiting is done by polling while
 * Qt's events go on. After a sign-in it also waits until the other threads sleep, so that leftover
 * requests don't reach into the test.
 */
#include "support/signedinclient.h"

#include "common/trustedauthorities.h"
#include "logic/wqconfctrl.h"
#include "meetingfrontend.h"
#include "meetingsdk.h"
#include "qorchat/workmananger.h"
#include "ui/MainUI/mainpanelwgt.h"

namespace {

bool isAnotherThreadAtWork()
{
    const QDir threads("/proc/self/task");
    for (const QString& id : threads.entryList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        const QByteArray line = readFile(threads.filePath(id + "/stat"));
        // The thread's name stands in parentheses and may hold spaces or a parenthesis itself, so
        // the state is sought behind the last one: "42 (a) b) S 1" gives S. A thread that has
        // ended meanwhile gives an empty state and counts as asleep.
        const QByteArray state = line.mid(line.lastIndexOf(')') + 2, 1);
        // The main thread has the process's number as its id, and is left out because it runs this
        // very check.
        if (id.toLongLong() != QCoreApplication::applicationPid() && (state == "R" || state == "D")) {
            return true;
        }
    }
    return false;
}

} // namespace

/// The service is in this process, so they have ended when all threads sleep.
void letRequestsEnd()
{
    constexpr int QUIET_LOOKS = 10; // Between two looks, work may have passed through this thread unseen.
    int quiet = 0;
    waitFor([&] {
        // One busy look starts the count again. With 2 ms between looks, ten quiet ones take at
        // least 18 ms.
        quiet = isAnotherThreadAtWork() ? 0 : quiet + 1;
        return quiet == QUIET_LOOKS;
    });
}

WholeClient::WholeClient(const QString& server)
    : m_server(server)
{
    trustAuthorityFile();
    WqConfigMgr configuration;
    configuration.setDeployMode("enterprise");
    configuration.setEnterpriseServer(server);

    QObject ears;
    bool isStarted = false;
    // Connected before start(), so that an early signal isn't missed. The connection ends with the
    // local receiver, and nothing writes to isStarted after this constructor.
    QObject::connect(AppSignals::Instance(), &AppSignals::sig_noUpdateOrSkipUpdate, &ears, [&] { isStarted = true; });
    m_workflow = std::make_unique<WorkMananger>();
    m_workflow->init();
    m_workflow->showLogin();
    m_meetings = std::make_unique<MeetingFrontEnd>(*MeetingSdk::sharedSDK());
    m_workflow->start();
    EXPECT_TRUE(waitFor([&] { return isStarted; })) << "The client doesn't start";
}

WholeClient::~WholeClient()
{
    // What is queued still finds its receivers alive; the second settle() carries out the
    // deletions that the teardown has put off.
    settle();
    m_workflow->slot_aboutToQuitTest();
    m_meetings.reset();
    m_workflow.reset();
    settle();
}

bool WholeClient::signIn(const QString& account, const QString& tenantId, const QString& password)
{
    WqConfigMgr configuration;
    configuration.setClientServer(m_server);
    configuration.setTenantId(tenantId);
    SignIn::begin(LoginMode::PASSWORD, SignIn::Asker::LoginWindow);
    emit AppSignals::Instance()->sig_login(account, password, m_server, tenantId);
    const bool isOpen = waitFor([] { return shown<MainPanelWgt>(); });
    letRequestsEnd();
    return isOpen;
}

SignedInClient::SignedInClient()
{
    const auto* meetings = WqConfCtrl::Instance();
    // Queued, so the flag changes only when events are processed, after the receivers that are
    // connected directly.
    QObject::connect(
        meetings, &WqConfCtrl::sig_onCallConnected, &m_ears, [this] { isInCall = true; }, Qt::QueuedConnection);
    QObject::connect(meetings, &WqConfCtrl::sig_onCallEnd, &m_ears, [this] { isInCall = false; }, Qt::QueuedConnection);
}

bool SignedInClient::signIn(const QString& account, const QString& tenantId)
{
    // Without this, make_unique would build the second client before the assignment ends the
    // first, and two would run at once.
    client.reset();
    client = std::make_unique<WholeClient>(QString::fromStdString(service.address()));
    return client->signIn(account, tenantId);
}
