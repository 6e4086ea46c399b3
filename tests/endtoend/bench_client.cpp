// The built client's figures: the time to its first window, and its memory and processor use when it is left alone.

#include "support/builtclient.h"
#include "support/figures.h"

#include <ctime>
#include <QElapsedTimer>
#include <QTest>

namespace {

QByteArray aboutProcess(const BuiltClient& client, const char* file)
{
    QFile source(QString("/proc/%1/%2").arg(client.program.processId()).arg(file));
    return source.open(QIODevice::ReadOnly) ? source.readAll() : QByteArray();
}

double processorSeconds(const BuiltClient& client)
{
    // The process's own clock: the ticks in /proc are as large as what is measured.
    clockid_t clock{};
    timespec time{};
    clock_getcpuclockid(pid_t(client.program.processId()), &clock);
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

void leaveAlone(const BuiltClient& client, const char* state)
{
    constexpr int SECONDS = 20;
    QTest::qWait(5000); // Tips go, and what was asked for arrives.
    const double before = processorSeconds(client);
    QTest::qWait(SECONDS * 1000);
    const QString kilobytes = QRegularExpression(R"(VmRSS:\s*(\d+))").match(aboutProcess(client, "status")).captured(1);
    figures() << state << ": " << kilobytes.toInt() / 1024 << " MB, "
              << (processorSeconds(client) - before) / SECONDS * 100 << " % of a core\n";
}

} // namespace

TEST(BuiltClient, figures)
{
    LocalService service;
    BuiltClient anna(service);
    anna.set("app/loglevel", "");
    QElapsedTimer clock;
    clock.start();
    anna.start();
    ASSERT_TRUE(waitFor([&] { return anna.find("LoginMainWgt").has_value(); }));
    figures() << "first window: " << clock.elapsed() << " ms\n";

    ASSERT_TRUE(anna.signIn("anna@harbour.test"));
    leaveAlone(anna, "main frame");

    ASSERT_TRUE(anna.click("reddotBtn_Msg"));
    ASSERT_TRUE(anna.click("row=~Harbour redesign"));
    ASSERT_TRUE(anna.click("openWhiteBoard"));
    leaveAlone(anna, "and a chat");
    ASSERT_TRUE(anna.click("Click to open"));
    leaveAlone(anna, "and a whiteboard");

    anna.openLink("qorcloud://join/?p=" + QByteArray("d=603000001").toBase64());
    ASSERT_TRUE(anna.click("joinBtn"));
    ASSERT_TRUE(anna.sees("tbtnConfMgr"));
    leaveAlone(anna, "and a meeting");
}
