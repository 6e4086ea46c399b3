/*
 * Checks how log lines are written, filtered, masked and cleaned up. The fixture starts a fresh
 * file and installs myMessageOutput, so Qt's own logging calls end up in global_logfile, and
 * written() reads that file back. File and level are process-wide state, which is why each fixture
 * test sets the level before it logs.
 */
#include "common/clientlog.h"
#include "common/wqlog.h"
#include "common/wqlogmanager.h"
#include "support/session.h"

#include <atomic>
#include <gmock/gmock.h>
#include <QDirIterator>
#include <thread>

namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

class Log : public testing::Test
{
protected:
    Log()
    {
        startNewFile();
        qInstallMessageHandler(myMessageOutput);
    }
    ~Log() override { qInstallMessageHandler(nullptr); }

    /// One that starts in the same millisecond has the same name.
    static void startNewFile()
    {
        startLogFile(true);
        // A file of that name left by a test just before would otherwise add its lines to what
        // written() returns.
        QFile::remove(global_logfile.fileName());
    }
    static std::string written() { return readFile(global_logfile.fileName()).toStdString(); }
};

TEST_F(Log, theEndClosesTheFileAndLosesNoLaterLine)
{
    global_loglevel = "TRUE";
    qInfo("before");
    testing::internal::CaptureStdout();
    mainexit();
    const QString said = QString::fromStdString(testing::internal::GetCapturedStdout());
    EXPECT_EQ(said, QString("main==================exit\n").repeated(3));
    EXPECT_FALSE(global_logfile.isOpen());
    // Logging goes on after the file was closed: the line must be added to the same file without
    // wiping "before".
    qInfo("after");
    EXPECT_THAT(written(), testing::AllOf(HasSubstr("before"), HasSubstr("after")));
}

TEST_F(Log, letsOneKindThroughOrAll)
{
    // A level names one kind and is no threshold: "WARNING" shuts out critical lines too, and only
    // "TRUE" lets all four through.
    const struct
    {
        const char* level;
        const char* kinds;
    } examples[] = {{"", ""},
                    {"nonsense", ""},
                    {"debug", "DEBUG "},
                    {"WARNING", "WARNING "},
                    {"CRITICAL", "CRITICAL "},
                    {"TRUE", "DEBUG INFO WARNING CRITICAL "}};
    for (const auto& example : examples) {
        startNewFile();
        global_loglevel = example.level;
        qDebug("one");
        qInfo("one");
        qWarning("one");
        qCritical("one");
        QString kinds;
        for (const QString& line : QString::fromStdString(written()).split('\n', Qt::SkipEmptyParts)) {
            // Counted from the right, because the colour reset that ends one message starts the
            // next line and has a bracket itself. " [INFO] [  0] one" gives "INFO"; the reset
            // alone at the end gives just the escape character, which is removed below.
            kinds += line.section('[', -2, -2).section(']', 0, 0) + ' ';
        }
        EXPECT_EQ(kinds.remove("\033").trimmed(), QString(example.kinds).trimmed()) << example.level;
    }
}

TEST_F(Log, writesOneLineForAMessage)
{
    global_loglevel = "TRUE";
    const QMessageLogContext context("/src/ui/window.cpp", 12, "void Window::show(int)", nullptr);
    // Placeholders in the text must come out unchanged, so it may not be used as a format. The
    // path is cut to the file name, and the function loses its result type and arguments.
    myMessageOutput(QtDebugMsg, context, "50%1 %s");
    EXPECT_THAT(written(), EndsWith(" [DEBUG] [window.cpp Window::show 12] 50%1 %s\n\033[0m"));
    EXPECT_THAT(written(), Not(HasSubstr("\033[31m")));
    // Red comes from the word in the text, not from the kind of message.
    myMessageOutput(QtDebugMsg, {}, "An Error");
    EXPECT_THAT(written(), HasSubstr("\033[31m"));
    EXPECT_THAT(written(), EndsWith(" [DEBUG] [  0] An Error\n\033[0m"));
    {
        const WqLog log("init");
    }
    EXPECT_THAT(written(), HasSubstr("\"enters\" \"init\"\n"));
}

TEST_F(Log, changesFilesWhileOthersWrite)
{
    // The files are looked up in the folder: the other thread may be opening global_logfile at any time.
    const auto linesInAllFiles = [] {
        int lines = 0;
        QDirIterator files(global_cacheLocation, {"*.log"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            lines += readFile(files.next()).count("line ");
        }
        return lines;
    };
    global_loglevel = "TRUE";
    const int before = linesInAllFiles();
    std::atomic<bool> isDone{false};
    std::thread other([&isDone] {
        for (int i = 0; i < 200; ++i) {
            qDebug() << "line" << i;
        }
        isDone = true;
    });
    // Switches files for as long as the other thread logs. Its 200 lines must each land in some
    // file, neither lost nor doubled.
    while (!isDone) {
        startLogFile(false);
    }
    other.join();
    EXPECT_EQ(clientLogFolder(), global_cacheLocation);
    EXPECT_EQ(linesInAllFiles() - before, 200);
}

TEST(LogText, hidesSecrets)
{
    // A value is masked to its true end: an escaped quote inside a text does not end it, while in
    // nested JSON the escaped quote does. Text that breaks off is masked to its last character.
    // "rememberPwd" and plain sentences stay as they are. A link keeps its host, unless a user
    // name and password stand before it.
    const struct
    {
        const char* message;
        const char* logged;
    } examples[] = {
        {R"({"user":"anna","password":"a \"b, c","loginToken":"x y"})",
         R"({"user":"anna","password":***,"loginToken":***})"},
        {R"("{\"zak\":\"a b\",\"user\":\"anna\"}")", R"("{\"zak\":***,\"user\":\"anna\"}")"},
        {R"({"tokens":["a","b"],"user":"anna"})", R"({"tokens":***],"user":"anna"})"},
        {R"(QMap(("pwd", QVariant(QString, "a b"))))", R"(QMap(("pwd", QVariant(QString, ***))))"},
        {R"({"passcode":123456,"rememberPwd":true})", R"({"passcode":***,"rememberPwd":true})"},
        {"x?token=abc%20d&g=1", "x?token=***&g=1"},
        {"to qorcloud://join/?p=cHc9MQ== now", "to qorcloud://join/*** now"},
        {R"("{\"a\":\"https://b:1/c?d=1\",\"e\":1}")", R"("{\"a\":\"https://b:1/***\",\"e\":1}")"},
        {R"({"a":"https:\/\/b\/c\/d","e":1})", R"({"a":"https:\/\/b/***","e":1})"},
        {R"(QUrl("https://anna:pw@b") http://b:1)", R"(QUrl("https:///***") http://b:1)"},
        {R"({"a":"https://b/c?d\u003d1\u0026pw\u003d2"})",
         R"({"a":"https://b/***"})"}, // As some services write "=" and "&".
        {R"({"user":"anna","secret":"cut of)", R"({"user":"anna","secret":***)"},
        {R"(token "abc" user "anna")", R"(token *** user "anna")"},
        {R"(X-Auth-Token: abc user)", "X-Auth-Token: *** user"},
        {"need password!", "need password!"},
        {"token expired for anna", "token expired for anna"},
    };
    for (const auto& example : examples) {
        EXPECT_EQ(maskSecrets(example.message), example.logged);
    }
    // Very long input must not make the masking give up, nor hide the link that follows.
    const QString longLink = "https://b/" + QString(1'000'000, 'c');
    EXPECT_EQ(maskSecrets(longLink + " https://b/d"), "https://b/*** https://b/***");
}

TEST(OldFiles, areDeletedByTheTimeInTheirName)
{
    WqLogManager manager;
    // All these files are written just now, so only the date in the name can tell their age.
    const auto logOf = [&](int days) {
        const QString name =
            "com.example." + QDate::currentDate().addDays(days).toString("yyyy-MM-dd") + "-10-00-00-000.log";
        return manager.cacheLocation() + '/' + name;
    };
    const QString notes = manager.cacheLocation() + "/notes.log";
    for (const QString& path : {logOf(-10), logOf(-3), logOf(0), notes}) {
        writeFile(path, "");
    }
    // With -7 the log of ten days ago goes and that of three days ago stays. With 0 below, the
    // latter goes too and today's stays. notes.log has no date and survives both.
    manager.deleteLogFile(-7);
    EXPECT_FALSE(QFile::exists(logOf(-10)));
    EXPECT_TRUE(QFile::exists(logOf(-3)));
    deleteLogFile(0);
    EXPECT_FALSE(QFile::exists(logOf(-3)));
    EXPECT_TRUE(QFile::exists(logOf(0)));
    EXPECT_TRUE(QFile::exists(notes));
}

} // namespace
