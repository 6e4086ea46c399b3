/*
 * Drives one session context through adding, moving and deleting people and groups, through room
 * settings and the user's own record, and compares its caches and signals with what is expected.
 * The fixture registers two classifications, names "default" as the fallback and turns signals
 * into lines of one list, so a test can check what was announced and in which order. The last test
 * cuts these connections and lets three threads work on the same context.
 */
#include "support/session.h"

#include "dataDef/wqconference.h"
#include "provisioning/advancedoptionsworker.h"
#include "provisioning/wqprovision.h"

#include <thread>
#include <vector>

namespace {

/// The session's directory, with two classifications and what its signals said.
class Directory : public InSession
{
protected:
    // People and groups get separate classification objects under the same id, so a child put into
    // one cache does not turn up in the other. The lambdas are connected without a receiver and so
    // run at once on the thread that emits.
    Directory()
    {
        for (const char* id : {"default", "friends"}) {
            context.updateClassification(classification(id));
            context.updateGroupCacheClassification(classification(id));
        }
        context.setAddressDefaultClassfication("default");
        context.setGroupDefaulClassfication("default");
        QObject::connect(&context, &WqAppContext::sig_onAddressBookChange,
                         [this](const WqAddressBook& entry) { said.append(entry.getId() + ' ' + entry.getName()); });
        QObject::connect(&context, &WqAppContext::sig_onRoomProfileChange,
                         [this](const QString& rid) { said.append("room " + rid); });
        QObject::connect(&context, &WqAppContext::sig_onRoomProfileChanged, [this](WqRoom before, WqRoom after) {
            said.append(QString("unread %1 to %2").arg(before.getUnReadCount()).arg(after.getUnReadCount()));
        });
    }

    static QSharedPointer<WqClassification> classification(const QString& id)
    {
        auto classification = QSharedPointer<WqClassification>::create();
        classification->setId(id);
        return classification;
    }

    static QSharedPointer<WqGroup> group(const QString& id, const QString& setId)
    {
        auto group = QSharedPointer<WqGroup>::create();
        group->setId(id);
        group->setSetId(setId);
        return group;
    }

    // An unknown classification and an empty one both give an empty list.
    QStringList shownIn(const QString& setId) const
    {
        const auto set = context.getCacheClassification().value(setId);
        return set ? set->getChildMap().keys() : QStringList();
    }

    QStringList groupsIn(const QString& setId) const
    {
        const auto set = context.getGroupCacheClassification().value(setId);
        return set ? set->getChildMap().keys() : QStringList();
    }

    QStringList said;
};

TEST_F(Directory, showsEveryPersonInOneClassification)
{
    // The id u1 is the start of u10, so a lookup that matches only part of an id would mix the two
    // up.
    context.addPerson(person("u1", "friends", "Ben"));
    context.addPerson(person("u10", "friends", "Chen"));
    EXPECT_EQ(said, QStringList({"u1 Ben", "u10 Chen"}));
    EXPECT_EQ(shownIn("friends"), QStringList({"u1", "u10"}));

    // Another record in another set, and the very record with another set.
    context.addPerson(person("u1", "default"));
    EXPECT_EQ(shownIn("friends"), QStringList("u10"));
    EXPECT_EQ(shownIn("default"), QStringList("u1"));
    const auto ben = context.getPersonByID("u1");
    // The shared record is changed in place, so when it is added again it already says "friends"
    // and no longer tells which set showed it. The old place under "default" must be found some
    // other way.
    ben->setSetId("friends");
    context.addPerson(ben);
    EXPECT_EQ(shownIn("friends"), QStringList({"u1", "u10"}));
    EXPECT_EQ(shownIn("default"), QStringList());

    context.delPerson("u1");
    context.delPerson("unknown");
    EXPECT_EQ(shownIn("friends"), QStringList("u10"));
    EXPECT_TRUE(context.isMyFiends("u10"));
    EXPECT_FALSE(context.isMyFiends("u1"));
    context.addPerson(nullptr);
    context.addFavorite(nullptr);
    EXPECT_EQ(context.allUserMap().size(), 1);
}

TEST_F(Directory, ofAnEnterpriseShowsOnlyFavourites)
{
    context.setIsEnterprise(true);
    context.addFavorite(person("u1", "default"));
    context.addPerson(person("u1", "friends"));
    EXPECT_EQ(shownIn("friends"), QStringList());
    EXPECT_EQ(shownIn("default"), QStringList("u1"));
    context.delFavorte("u1");
    // u1 was also added as a person of "friends". Deleting a set moves its people to "default", as
    // the next test expects, but here that must not bring u1 back into view.
    context.delClassification("friends");
    EXPECT_FALSE(context.isFavorite("u1"));
    EXPECT_EQ(shownIn("default"), QStringList());
}

TEST_F(Directory, leavesNobodyInADeletedClassification)
{
    context.addPerson(person("u1", "friends"));
    context.addFavorite(person("u2", "friends"));
    context.addGroup(group("g1", "friends"));
    EXPECT_TRUE(context.delClassification("friends"));
    // The second call finds nothing to delete and says so. Groups sit in a cache of their own,
    // which has its own deletion.
    EXPECT_FALSE(context.delClassification("friends"));
    context.delGroupCacheClassification("friends");
    EXPECT_EQ(context.getPersonByID("u1")->getSetId(), "default");
    EXPECT_EQ(shownIn("default"), QStringList({"u1", "u2"}));
    EXPECT_EQ(groupsIn("default"), QStringList("g1"));
}

TEST_F(Directory, changesRecordsForAllWhoHoldThem)
{
    context.addPerson(person("u1", "friends"));
    // Held before the change, so the new name shows up here only if the shared record itself is
    // changed and not replaced.
    const auto held = context.getPersonByID("u1");
    context.updateRemarkName("u1", "Captain");
    context.updateRemarkName("unknown", "Nobody");
    EXPECT_EQ(held->getDisplayName(), "Captain");

    context.addGroup(group("g1", "friends"));
    context.addGroup(group("g2", "unknown"));
    said.clear();
    const auto crew = context.getGroupByID("g1");
    context.updateGroupName("g1", "Crew");
    context.updateGroupName("g2", "Shown by default");
    context.updateGroupName("unknown", "Nobody");
    EXPECT_EQ(crew->getName(), "Crew");
    // Groups are announced through the same signal as people, hence the form id and name. The
    // unknown group adds no line.
    EXPECT_EQ(said, QStringList({"g1 Crew", "g2 Shown by default"}));

    context.addUserToGroup("g1", held);
    EXPECT_TRUE(crew->haveMember("u1"));
    context.delPerson("u1");
    // The member outlives the deleted person and shows the plain name "Ben", not the remark
    // "Captain" given above.
    EXPECT_EQ(crew->getByUserID("u1")->getDisplayName(), "Ben");
    EXPECT_EQ(crew->getByUserID("u1")->getPinyin(), "ben");
    context.delGroup("g1");
    context.delGroup("unknown");
    EXPECT_EQ(context.getAllGroup().keys(), QStringList("g2"));
}

TEST_F(Directory, knowsTheUser)
{
    context.addPerson(person("u-anna", "friends"));
    // The user's own id is not taken in as a contact. Until setMyself supplies a record,
    // getMySelfInfo gives one with the id, and a name set meanwhile is lost.
    EXPECT_TRUE(context.getPersonByID("u-anna").isNull());
    EXPECT_EQ(context.getMySelfInfo()->getId(), "u-anna");
    context.setMyUserName("lost");
    EXPECT_EQ(context.getMySelfInfo()->getName(), "");

    const auto anna = person("u-anna", "", "Anna");
    context.setMyself(anna);
    context.setMyUserName("Anna Berg");
    EXPECT_EQ(context.getPersonByID("u-anna"), anna);
    EXPECT_EQ(anna->getName(), "Anna Berg");
}

TEST_F(Directory, tellsWhatChangedInARoom)
{
    // The rows share one room and build on each other: the silent step to 4 is why "mute" reports
    // unread 4 to 4. Case matters in a key: "Top" with 0 is announced, but getTop stays true from
    // the "top" row.
    const struct
    {
        const char* key;
        int value;
        bool notify;
        QStringList said;
    } cases[] = {
        {"unread", 3, true, {"room r1", "unread 0 to 3"}},
        {"unread", 4, false, {}},
        {"mute", 1, true, {"room r1", "unread 4 to 4"}},
        {"top", 1, true, {"room r1"}},
        {"lastmsgseq", 9, true, {}},
        {"Top", 0, true, {"room r1"}},
    };
    // Until the room has been asked for by getRoomPtrByID, its settings are refused without a
    // signal.
    EXPECT_FALSE(context.setRoomProfile("r1", "top", 1, true));
    const auto room = context.getRoomPtrByID("r1");
    EXPECT_EQ(said, QStringList());
    for (const auto& each : cases) {
        said.clear();
        EXPECT_TRUE(context.setRoomProfile("r1", each.key, each.value, each.notify));
        EXPECT_EQ(said, each.said) << each.key;
    }
    EXPECT_TRUE(room->getTop());
    EXPECT_TRUE(room->getMute());
    EXPECT_EQ(room->getLastMsgSeq(), 9);
}

/// What the GUI, the business and a library thread do to one session at the same time.
TEST_F(Directory, servesThreeThreadsAtOnce)
{
    constexpr int ROUNDS = 2'000;
    int torn = 0;
    // The texts written below repeat a single letter, for example 27 times "b" in round 27, so two
    // different letters in one text prove a read in the middle of a write.
    const auto isWhole = [](const QString& text) { return text.isEmpty() || text == QString(text.size(), text.at(0)); };
    // Reads and writes the duration inside one changeCurConf call. Two threads do this 2000 times
    // each, so a lost update leaves the total short of 4000 above the default.
    const auto count = [](WqConference& current) { current.setDuration(current.getDuration() + 1); };
    const auto business = [&] {
        for (int round = 0; round < ROUNDS; ++round) {
            const QString id = QString::number(round % 50);
            context.addPerson(person(id, round % 2 ? "friends" : "default"));
            context.addGroup(group(id, "friends"));
            context.setRoomProfile(id, "unread", round, true);
            context.changeCurConf(count);
            context.delClassification("friends");
            context.updateClassification(classification("friends"));
            // Removes the person half a cycle away, so people come and go while the main thread
            // walks over them. Groups are not deleted, so 50 remain.
            context.delPerson(QString::number((round + 25) % 50));
        }
    };
    const auto library = [&] {
        for (int round = 0; round < ROUNDS; ++round) {
            const QString text(round % 100, QChar('a' + round % 26));
            context.setToken(text);
            context.setCurrentUserID(text);
            context.setProvision(WqProvision(QStringList()));
            context.setOptWorker(AdvancedOptionsWorker(R"({"engine": {}})"));
            WqConference conference;
            conference.setId(text);
            context.setWqconfList({conference});
            context.changeCurConf([&](WqConference& current) { current.setId(text); });
            context.myDeviceId = text;
        }
    };
    // The recording lambdas would otherwise append to one unguarded list from several threads.
    QObject::disconnect(&context, nullptr, nullptr, nullptr);
    std::vector<std::thread> threads;
    threads.emplace_back(business);
    threads.emplace_back(library);
    for (int round = 0; round < ROUNDS; ++round) {
        torn += !isWhole(context.token()) + !isWhole(context.myDeviceId);
        for (const auto& known : context.allUserMap()) {
            torn += known->getName() != "Ben";
        }
        context.getRoomPtrByID(QString::number(round % 50))->getUnReadCount();
        context.getConfById(context.getCurConf().getId());
        context.changeCurConf(count);
        context.getCacheClassification();
        context.getOptWorker().getConfROpts();
        context.getMySelfInfo();
        context.remoteUserAvatar("u-ben");
    }
    // The results are read after both threads ended. Destroying a std::thread that is still
    // joinable would end the program.
    for (std::thread& thread : threads) {
        thread.join();
    }
    EXPECT_EQ(torn, 0);
    EXPECT_EQ(context.getCurConf().getDuration(), WqConference().getDuration() + 2 * ROUNDS);
    EXPECT_EQ(context.getAllGroup().size(), 50);
}

} // namespace
