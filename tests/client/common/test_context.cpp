/*
 * Checks the application context: server addresses, paths, error texts, conference lists, page
 * requests and the join history. Most tests use the context of the fixture and follow its state
 * from one call to the next, so the order of the calls is part of the test. Where something must
 * be read from disk, a new WqAppContext is made, because the context loads it when it is
 * constructed. Several getters also hand over and clear what they return, which the tests show by
 * calling them twice.
 */
#include "support/session.h"

#include "common/wqconfigmgr.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqerrorinfo.h"

#include <QDateTime>

namespace {

TEST_F(InSession, readsServerAddressesAsPeopleTypeThem)
{
    const struct
    {
        const char* address;
        const char* server;
    } cases[] = {
        {"meet.example", "https://meet.example"},
        {"http://meet.example:8080/", "http://meet.example:8080"},
        {"https://meet.example//", "https://meet.example/"},
        {"", "https://meet.example/"}, // Nothing to change to.
        {"https://", "https://meet.example/"},
        {"HTTP://meet.example", "https://HTTP://meet.example"},
    };
    EXPECT_EQ(context.server(), "");
    for (const auto& [address, server] : cases) {
        context.setServer(address);
        EXPECT_EQ(context.server(), server) << address;
    }
}

TEST_F(NewUser, startsWithTheKnownServers)
{
    const QString list = configPath("plugins/whitelist.json");
    // The 7 is no object and must be skipped without harm to the entries before it.
    writeFile(list, R"({"serverlist": [{"server": "one.example", "appid": "first"}, {"server": "two.example"}, 7],
                        "default": "one.example"})");
    WqAppContext context;
    EXPECT_EQ(context.server(), "https://one.example");
    EXPECT_EQ(context.appCode(), "first");
    // The app id is found although scheme and closing slash differ from the list. With a path
    // behind the host the address is no longer a known server and the app id is empty.
    context.setServer("http://one.example/");
    EXPECT_EQ(context.appCode(), "first");
    context.setServer("one.example/path");
    EXPECT_EQ(context.appCode(), "");

    // An empty file, JSON that breaks off, the wrong kind at the top, wrong types inside and bytes
    // that aren't UTF-8 must each leave the server empty.
    for (const char* broken :
         {"", "{\"serverlist\": [", "[1, 2]", "{\"serverlist\": \"x\", \"default\": 5}", "\xff\xfe"}) {
        writeFile(list, broken);
        EXPECT_EQ(WqAppContext().server(), "") << broken;
    }
}

TEST_F(InSession, keepsIdsFromOutsideInsideTheUsersFolders)
{
    const QString images = context.remoteUserImagesPath();
    EXPECT_EQ(context.remoteUserAvatar("u-ben"), images + "/u-ben_avatar");
    EXPECT_EQ(context.remoteUserAvatar("ben@harbour.test"), images + "/ben@harbour.test_avatar");

    // The id with a null character needs its length of 3 given, as the text would otherwise end
    // after the "u".
    const QString hostile[] = {
        "../../global.ini", "/etc/passwd", "a/b", "..", "u\\b", QString::fromLatin1("u\0b", 3), "u\nb",
        QString(5000, 'x'), "陈晨"};
    QStringList paths;
    for (const QString& id : hostile) {
        const QString path = context.remoteUserAvatar(id);
        // cleanPath() resolves "..", so an id that climbs out of the folder, or makes a folder
        // below it, gives another parent and fails.
        EXPECT_EQ(QFileInfo(QDir::cleanPath(path)).path(), images) << id.toStdString();
        // Common file systems allow 255 bytes for a name, so the id of 5000 characters has to be
        // shortened.
        EXPECT_LT(QFileInfo(path).fileName().size(), 200);
        // Replacing bad characters must not make two ids alike, or one user would get the picture
        // of another.
        EXPECT_FALSE(paths.contains(path)) << id.toStdString();
        paths.append(path);
        context.setCurrentUserID(id);
        EXPECT_EQ(QFileInfo(QDir::cleanPath(context.myPath())).path(), context.appStoragePath()) << id.toStdString();
        // Set back because the next round compares with the folder of pictures that was read
        // before the user was changed.
        context.setCurrentUserID("u-anna");
    }
}

TEST_F(InSession, tellsErrorsInTheLanguageOfTheInterface)
{
    for (const int language : {0, 1, 2}) {
        WqErrorInfo info;
        info.language = language;
        // The language is part of the key. With language 1 set, a look-up of "NO_ROOM" finds
        // "NO_ROOM_1".
        context.appendErrorInfo(QString("NO_ROOM_%1").arg(language), info);
    }
    for (const int language : {0, 1, 2}) {
        context.configMgr()->setAppLang(QString::number(language));
        EXPECT_EQ(context.getErrorInfo("NO_ROOM").language, language);
    }
    // An unknown key gives an info with language -1 and not that of another error.
    EXPECT_EQ(context.getErrorInfo("UNKNOWN").language, -1);
}

TEST_F(InSession, handsOverWhatWaitsOnlyOnce)
{
    context.setOperationAfterGetUserinfo(WqAppContext::START_P2P_CONFERENCE);
    EXPECT_EQ(context.getOperationAfterGetUserinfo(), WqAppContext::START_P2P_CONFERENCE);
    EXPECT_EQ(context.getOperationAfterGetUserinfo(), WqAppContext::NO_OPERATION);

    WqConference conference;
    conference.setId("c1");
    context.setCreateTempMeanwhile(true, conference);
    bool create = false;
    WqConference taken;
    context.getCreateTempMeanwhile(create, taken);
    EXPECT_TRUE(create);
    EXPECT_EQ(taken.getId(), "c1");
    // The second call must overwrite both arguments, which still hold the values of the first.
    context.getCreateTempMeanwhile(create, taken);
    EXPECT_FALSE(create);
    EXPECT_EQ(taken.getId(), "");
}

TEST_F(InSession, searchesConferencesFromYesterdayOnByWholeDays)
{
    const PeriodWithTimestamp range = context.getConfSearchRange();
    const QDate today = QDate::currentDate();
    // Both ends lie at midnight, whatever the time of day. On 10 May the range runs from 9 May
    // 00:00 to 6 November 00:00.
    EXPECT_EQ(QDateTime::fromMSecsSinceEpoch(range.start), today.addDays(-1).startOfDay());
    EXPECT_EQ(QDateTime::fromMSecsSinceEpoch(range.end), today.addDays(180).startOfDay());
}

TEST_F(InSession, keepsWhatTheUserHasPlannedBeyondTheFirstPageOfConferences)
{
    const auto planned = [](const char* id, double start, const char* owner = "u-anna", const char* series = "") {
        WqConference conference;
        conference.setId(id);
        conference.setStartTime(start);
        conference.setOwnerId(owner);
        conference.setParentId(series);
        return conference;
    };
    const auto ids = [this] {
        QStringList all;
        for (const WqConference& conference : context.getWqconfList()) {
            all << conference.getId();
        }
        return all.join(' ');
    };
    const QList<WqConference> page{planned("first", 1), planned("last", 5)};
    const WqConference date = planned("s-8", 8, "u-anna", "s");
    // The page ends at start time 5. "over" starts at 2, within the page, which would have listed
    // it, so it is dropped. "ben's" belongs to somebody else. "mine" starts later and stays, and
    // of the series "s" the date s-8, put after s-7, is the one that remains.
    for (const auto& one : {planned("over", 2), planned("mine", 6), planned("ben's", 6, "u-ben"),
                            planned("s-7", 7, "u-anna", "s"), date}) {
        context.putPlannedConf(one);
    }
    context.setConfPage(page, true);
    EXPECT_EQ(ids(), "first last mine s-8");
    // Counts the two conferences that came with the page and not the two that were kept beside
    // them. Counting those would skip entries of the next page.
    EXPECT_EQ(context.confPageOffset(), 2U);
    // The next page brings "mine" and s-8 itself, and neither may appear twice.
    context.addConfPage({planned("mine", 6), date, planned("s-9", 9, "u-anna", "s")});
    EXPECT_EQ(ids(), "first last mine s-8 s-9");
    context.removeConf(planned("s-7", 7, "u-anna", "s"));
    context.setConfPage(page, true);
    EXPECT_EQ(ids(), "first last mine") << "any date stands for a series that goes";
    context.putPlannedConf(date);
    // False says that no further page follows. The list is then complete, and a planned conference
    // that it lacks isn't kept.
    context.setConfPage(page, false);
    EXPECT_EQ(ids(), "first last");
    context.putPlannedConf(date);
    // A lost connection makes the context forget what was planned, even though more pages follow
    // again.
    context.setServerConnectedStatus(false);
    context.setConfPage(page, true);
    EXPECT_EQ(ids(), "first last") << "it may have been deleted meanwhile";
}

TEST_F(InSession, namesTheUserInMeetings)
{
    EXPECT_EQ(context.getVideoDisplayName(), "");
    // The name of the person serves until a display name has been set, which then goes first.
    context.setMyself(person("u-anna", "", "Anna"));
    EXPECT_EQ(context.getVideoDisplayName(), "Anna");
    context.setVideoDisplayName("Anna from the harbour");
    EXPECT_EQ(context.getVideoDisplayName(), "Anna from the harbour");
}

TEST_F(InSession, givesAnAnswerToThePageThatAsked)
{
    const QString name = "confRoominfo";
    const QUuid closed = QUuid::createUuid();
    const QUuid page = QUuid::createUuid();
    // Plays one answer from the service and tells whether the page could take it. A request can be
    // taken while its answer is being announced, and whatever nobody takes is dropped afterwards.
    const auto answer = [&] {
        bool handled = false;
        context.announceAnswer(name, [&] { handled = !context.dequeueRequest(name, page).isNull(); });
        return handled;
    };
    // The queue is now closed, page, page. Four answers therefore give false, true, true and
    // false, the last because the queue is empty.
    context.enqueueRequest(name, closed);
    context.enqueueRequest(name, page);
    context.enqueueRequest(name, page);
    EXPECT_TRUE(context.dequeueRequest(name, page).isNull());

    EXPECT_FALSE(answer()); // That of the page that has closed.
    EXPECT_TRUE(answer());
    EXPECT_TRUE(answer());
    EXPECT_FALSE(answer());

    // An answer that nobody waits for doesn't take what is asked meanwhile.
    context.announceAnswer(name, [&] { context.enqueueRequest(name, page); });
    // Removing a request under another name must leave this queue as it is.
    context.removeFirstRequest("confRoomupdate");
    EXPECT_EQ(context.dequeueRequest(name, page), page);

    // Names that the context doesn't know aren't queued at all.
    context.enqueueRequest("unknown", page);
    EXPECT_TRUE(context.dequeueRequest("unknown", page).isNull());
}

TEST_F(InSession, remembersTheNumbersJoinedLast)
{
    EXPECT_EQ(context.getQuickJoinHistory(), QStringList());
    for (const char* number : {"1", "2", "3", "2", "4", "5", "6"}) {
        context.enqueueQuickJoinHistory(number);
    }
    // Five numbers are kept, the newest first. The second "2" changes nothing and doesn't move to
    // the front: after it the list is 3, 2, 1, and the 6 at the end pushes out the 1.
    const QStringList last{"6", "5", "4", "3", "2"};
    EXPECT_EQ(context.getQuickJoinHistory(), last);
    // A new context finds the same list, so it has been stored and not just remembered.
    EXPECT_EQ(WqAppContext().getQuickJoinHistory(), last);
    context.clearQuickJoinHistory();
    EXPECT_EQ(WqAppContext().getQuickJoinHistory(), QStringList());
}

} // namespace
