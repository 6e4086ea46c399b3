/*
 * Checks separate pieces of the program's start: reading port arguments, placing a window, loading
 * a table of error codes, and telling the user why the client can't go on. The last of these open
 * message boxes that would block the test, so a timer reads and accepts them.
 */
#include "common/wqsysteminfo.h"
#include "qorchat/workmananger.h"
#include "qorchat/wqcmdparser.h"
#include "support/widgets.h"

#include <QMessageBox>
#include <QScreen>

namespace {

/// A user who reads every message box and accepts it.
class Told : public NewUser
{
protected:
    Told()
    {
        // The timer also fires in the event loop that a modal box runs, so the blocked caller gets
        // to continue.
        QObject::connect(&reader, &QTimer::timeout, [this] {
            if (auto* box = shown<QMessageBox>()) {
                told = box->text();
                box->accept();
            }
        });
        reader.start(10);
    }

    WorkMananger client;
    QString told;
    QTimer reader;
};

} // namespace

TEST(WqCmdParser, readsTheNumbersOfPorts)
{
    const char* arguments[] = {"client", "--port=80=1", "--port2=x", "--port3", "--Port4=4"};
    const WqCmdParser parser(int(std::size(arguments)), const_cast<char**>(arguments));
    // The value ends at the second equals sign, so "80=1" gives 80. Text that is no number gives
    // 0, a missing value an invalid one.
    EXPECT_EQ(parser.getCmd("port"), 80);
    EXPECT_EQ(parser.getCmd("port2"), 0);
    EXPECT_FALSE(parser.getCmd("port3").isValid() || parser.getCmd("Port4").isValid());
}

TEST(WqSystemInfo, leavesRoomForTheTitleOfAHighWindow)
{
    const int room = QGuiApplication::primaryScreen()->availableSize().height();
    const auto top = [](int height) { return WqSystemInfo::Instance()->getMiddlePos({100, height}).y(); };
    EXPECT_EQ(top(300), (room - 300) / 2);
    // Plain centring would give 20 here and -20 in the next line.
    EXPECT_EQ(top(room - 40), 8);
    EXPECT_EQ(top(room + 40), 0);
}

TEST_F(NewUser, anEditionsTableOfErrorCodesIsRead)
{
    const QString table = QCoreApplication::applicationDirPath() + "/errorcode.json";
    writeFile(table, R"({"4711": "Out of order"})");
    WorkMananger client;
    client.loadJsonErrorCode();
    // The table lies beside the test program, not in a temporary folder, and would otherwise reach
    // later tests.
    QFile::remove(table);
    EXPECT_EQ(appContext()->codeToString("4711"), "Out of order");
}

TEST_F(Told, aDesktopAccountsRefusalIsToldAndEndsTheProgram)
{
    // Deferred until the event loop runs, since ending the program has no effect before that.
    QTimer::singleShot(0, &client, [&] { client.slot_onDeepinCloudAuthoriz(false, {}, {}); });
    EXPECT_EQ(QApplication::exec(), 0);
    EXPECT_EQ(told, "Your account has been logged out and login failed!");
}

// "unshare -rn" runs it without a network.
TEST_F(Told, aMissingNetworkIsTold)
{
    const bool isConnected = client.netErrorQuit();
    EXPECT_EQ(isConnected, WqSystemInfo::Instance()->connectedCardCounts() > 0);
    EXPECT_EQ(told, isConnected ? "" : "network error,can not start");
}
