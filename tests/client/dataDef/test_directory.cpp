/*
 * Feeds JSON, well formed or not, and plain setter calls to the client's data classes and reads
 * the outcome back through their getters. WqPerson is at the centre: groups hold such objects, and
 * its base WqAddressBook is what folders hold. No test shares objects with another, so their order
 * is free. Within a test the order counts: many calls go to an object that is already filled, to
 * show what is replaced, what is cleared and what stays.
 */
#include "support/json.h"

#include "dataDef/wqclassification.h"
#include "dataDef/wqgroup.h"
#include "dataDef/wqjsonconvert.h"
#include "dataDef/wqpersondetailinfo.h"
#include "dataDef/wqreqfriend.h"
#include "dataDef/wqroom.h"

#include <thread>

namespace {

TEST(Person, readsEveryShapeOfUser)
{
    WqPerson person;
    EXPECT_FALSE(person.parse({}));
    EXPECT_EQ(person.getType(), "USER");

    EXPECT_TRUE(person.parse(json(R"({"_id": "u1", "type": "user", "status": "online", "active": true, "name": "李四",
        "username": "lisi", "externalDeviceId": "d1", "emails": [{"address": "a@b.c"}, {"address": "second"}]})")));
    EXPECT_EQ(person.getId(), "u1");
    EXPECT_EQ(person.getStatus(), "online");
    EXPECT_EQ(person.getPinyin(), "lisi");
    EXPECT_EQ(person.getUserName(), "lisi");
    EXPECT_EQ(person.getExternalDeviceid(), "d1");
    EXPECT_EQ(person.getEmail(), "a@b.c");

    // Rubbish leaves a person without a name, not a crash; without addresses the old one stays.
    EXPECT_TRUE(person.parse(json(R"({"_id": 7, "name": ["x"], "active": "true", "emails": {}})")));
    EXPECT_EQ(person.getId(), "");
    EXPECT_EQ(person.getName(), "");
    EXPECT_FALSE(person.getActive());
    EXPECT_EQ(person.getEmail(), "a@b.c");

    // The result is false although the person has been read, so the getters are what counts. The
    // external id needs more than 32 bits and must come out as text with every digit.
    EXPECT_FALSE(person.parseFromUserManager(R"({"status": 200, "data": {"_id": "u2", "name": "Ben",
        "avatarUrl": "b.png", "phone_number": "110", "emails": "b@b.c",
        "services": {"avinfo": {"externalUserId": 98765432101, "externalUserName": "ben", "externalCredential": "c"}}}})"));
    EXPECT_EQ(person.getId(), "u2");
    EXPECT_EQ(person.getHeadUrl(), "b.png");
    EXPECT_EQ(person.getAvinfo().externalUserId, "98765432101");
    person.parseFromUserManager(R"({"status": 500, "data": {"_id": "u3"}})");
    EXPECT_EQ(person.getId(), "u2");

    EXPECT_FALSE(person.parseFromString("no JSON"));
    // An array is valid JSON and so gives true, yet it holds no person and the old one stays.
    EXPECT_TRUE(person.parseFromString("[]"));
    EXPECT_EQ(person.getId(), "u2");
}

TEST(Person, isDraggedWithWhatTheViewsNeed)
{
    WqPerson person;
    person.setId("u1");
    person.setName("李四");
    person.setHeadUrl("a.png");
    person.setExternalDeviceid("d1");
    person.setAudioMute(true);
    EXPECT_EQ(person.toMimeDataJson(),
              QString(R"({"AudioMute":true,"ExternalDeviceid":"d1","HeadUrl":"a.png","Id":"u1",)"
                      R"("LocalPath":"","Name":"李四","VideoMute":false})"));

    WqPerson dropped;
    dropped.fromMimeDataJson(person.toMimeDataJson());
    EXPECT_EQ(dropped.toMimeDataJson(), person.toMimeDataJson());
    // Values of the wrong kind leave the old ones: "false" is a text, so the sound stays muted,
    // and 3 is no id. LocalMute is read although it isn't among the keys written above.
    dropped.fromMimeDataJson(R"({"AudioMute": "false", "Id": 3, "LocalMute": true})");
    EXPECT_EQ(dropped.getId(), "u1");
    EXPECT_TRUE(dropped.getAudioMute());
    EXPECT_TRUE(dropped.getLocalMuteAudio());
}

TEST(Person, keepsThePinyinOfTheRemark)
{
    WqPerson person;
    person.setName("张三");
    EXPECT_EQ(person.getPinyin(), "zhangsan");
    person.setRemarkName("老王");
    EXPECT_EQ(person.getPinyin(), "laowang");
    // After the new name and the removal of the remark the pinyin is still laowang, while the
    // display name is already 李四: the sort key isn't computed anew when a remark goes.
    person.setName("李四");
    person.setRemarkName("");
    EXPECT_EQ(person.getPinyin(), "laowang");
    EXPECT_EQ(person.getDisplayName(), "李四");
}

TEST(Person, isFoundByEveryName)
{
    WqPerson person;
    person.setName("曾小红");
    person.setRemarkName("Boss 王");
    // 曾 can be read zeng or ceng, and both must find the person. Case doesn't matter, and "boss w"
    // runs from the Latin word into the pinyin of 王.
    for (const char* text : {"曾", "zengxiaohong", "cengxiao", "BOSS", "boss w", "王"}) {
        EXPECT_TRUE(person.searchPerson(text)) << text;
    }
    // An empty text finds nobody rather than everybody.
    for (const char* text : {"", "hung", "li"}) {
        EXPECT_FALSE(person.searchPerson(text)) << text;
    }
    // A new name counts at once, although the sort key stays.
    person.setName("李四");
    EXPECT_TRUE(person.searchPerson("lisi"));
}

TEST(Person, isReadInOneStep)
{
    const auto shared = QSharedPointer<WqPerson>::create();
    // Id, name and user name are equal within each object, so a copy made halfway through a parse
    // would show itself by two that differ.
    const QJsonObject people[] = {json(R"({"_id": "Anna", "name": "Anna", "username": "Anna", "type": "USER"})"),
                                  json(R"({"_id": "Ben", "name": "Ben", "username": "Ben", "type": "USER"})")};
    shared->parse(people[0]);
    std::thread writer([&] {
        for (int i = 0; i < 5000; ++i) {
            shared->parse(people[i % 2]);
        }
    });
    for (int i = 0; i < 5000; ++i) {
        const WqPerson copy(*shared);
        ASSERT_EQ(copy.getId(), copy.getName());
        ASSERT_EQ(copy.getUserName(), copy.getName());
    }
    // The writer refers to locals of this test, so it has to end before they go.
    writer.join();
}

TEST(PersonDetail, keepsEveryAddress)
{
    WqPersonDetailInfo detail;
    EXPECT_FALSE(detail.parse("{"));
    EXPECT_TRUE(detail.parse(R"({"user": {"_id": "u1", "emails": [{"address": "a"}, 5], "lastLogin": "now"}})"));
    EXPECT_EQ(detail.getEmails(), QStringList({"a", ""}));
    EXPECT_EQ(detail.getLastLogin(), "now");
    EXPECT_EQ(detail.getPerson().getEmail(), "a");
}

TEST(AddressBook, flattensAnyEntry)
{
    auto person = QSharedPointer<WqPerson>::create();
    person->setId("u1");
    person->setName("李四");
    person->setDepartmentName("Sales");
    person->setRequestDetail("Hello");
    // The copy is a plain entry: name, pinyin and request detail come along, the person's
    // department doesn't.
    const WqAddressBook flat(person.staticCast<WqAddressBook>());
    EXPECT_EQ(flat.getName(), "李四");
    EXPECT_EQ(flat.getPinyin(), "lisi");
    EXPECT_EQ(flat.getRequestDetail(), "Hello");
    EXPECT_EQ(flat.getDepartmentName(), "");
    EXPECT_EQ(WqAddressBook(nullptr).getId(), "");
}

TEST(Group, holdsAMemberOnce)
{
    const auto member = [](const char* id, const char* userName) {
        auto person = QSharedPointer<WqPerson>::create();
        person->setId(id);
        person->setUserName(userName);
        return person;
    };
    const auto ids = [](const WqGroup& group) {
        QStringList found;
        for (const auto& person : group.getMembers()) {
            found += person->getId();
        }
        return found;
    };
    WqGroup group;
    // The second a takes the place of the first and moves to the end, hence b, a. The look-up by
    // user name follows: new leads to a, and anna to nobody. A null pointer isn't added.
    for (const auto& person : {member("a", "anna"), member("b", "ben"), member("a", "new"), {}}) {
        group.addMember(person);
    }
    EXPECT_EQ(ids(group), QStringList({"b", "a"}));
    EXPECT_EQ(group.userNameToID("new"), "a");
    EXPECT_EQ(group.userNameToID("anna"), "");

    group.removeMember(member("a", "new")); // Another object.
    group.removeMemberByID("c");
    EXPECT_TRUE(group.haveMember("a"));
    group.removeMemberByName("new");
    EXPECT_EQ(ids(group), QStringList("b"));
}

TEST(Group, showsItsNameWithoutTheSuffix)
{
    // The part from the last underscore on is hidden. If the same part stands twice at the end,
    // both go, so x_1_1 shows x while Team_2024_2 loses no more than _2.
    const char* const cases[][2] = {{"Sales", "Sales"}, {"Sales_8f3k2", "Sales"}, {"a_b_c", "a_b"},
                                    {"x_1_1", "x"},     {"team_", "team"},        {"Team_2024_2", "Team_2024"}};
    for (const auto& [full, shown] : cases) {
        WqGroup group;
        group.setRealName(full);
        EXPECT_EQ(group.getName(), shown);
        EXPECT_EQ(group.getRealName(), full);
    }
}

TEST(Classification, ordersNumbersAsTexts)
{
    // Small numbers are raised by 100000 so that they sort as texts: "7" comes after "10", but
    // "100007" comes before "100010". What is large enough already stays, xyz counts as 0, and the
    // word groups is kept.
    const char* const cases[][2] = {{"7", "100007"}, {"99999", "199999"}, {"100005", "100005"}, {"xyz", "100000"},
                                    {"", "100000"},  {"-5", "99995"},     {"groups", "groups"}};
    WqClassification folder;
    EXPECT_EQ(folder.getOrder(), "");
    for (const auto& [order, stored] : cases) {
        folder.setOrder(order);
        EXPECT_EQ(folder.getOrder(), stored);
    }
}

TEST(Classification, removesConferencesByTheEndOfTheirKey)
{
    const auto child = [](const char* id, const char* order) {
        auto entry = QSharedPointer<WqAddressBook>::create();
        entry->setId(id);
        entry->setOrder(order);
        return entry;
    };
    WqClassification folder;
    // addChildByOrder files a child under its order, addChild under its id. The third child has
    // the order of the second and so replaces it.
    folder.addChildByOrder(child("c1", "1000_c1"));
    folder.addChildByOrder(child("c2", "2000_c2"));
    folder.addChildByOrder(child("new", "2000_c2"));
    folder.addChild(child("u1", ""));
    const auto second = child("u10", "");
    folder.addChild(second);
    folder.addChild({});

    // Every key ends in an empty text, so an empty id must be ignored or it would match the whole
    // folder.
    folder.removeChildByid("");
    // c1 is found as the end of 1000_c1, whereas u1 below has to match the whole key, so u10
    // stays.
    folder.removeChildByid("c1");
    folder.removeChildByKey("u1");
    // Another object with the same id isn't the child that was added, so this removes nothing.
    folder.removeChild(child("u10", ""));
    EXPECT_EQ(folder.getChildMap().keys(), QStringList({"2000_c2", "u10"}));
    EXPECT_EQ(folder.getChildMap().value("2000_c2")->getId(), "new");
    folder.removeChild(second);
    EXPECT_EQ(folder.getChildMap().size(), 1);
}

TEST(FriendRequest, isThatOfWhoAsks)
{
    WqReqFriend request;
    request.parseFromReq(json(R"({"_id": "u1", "name": "Ben", "avatarUrl": "b.png", "status": "agree"})"));
    EXPECT_EQ(request.getId(), "u1");
    EXPECT_EQ(request.getName(), "Ben");
    EXPECT_EQ(request.getHeadUrl(), "b.png");
    EXPECT_EQ(request.getStatus(), "apply");
    EXPECT_EQ(request.getType(), "newFriend");
}

TEST(Room, readsTheServersObject)
{
    QList<WqRoom> rooms;
    // An entry that is no object still makes a room, an empty one of type -1. Timeouts lose their
    // fraction, and numbers that don't fit an unsigned type, 1e300 and -5, become 0.
    WqJsonConvert::ToWqBelongRoom(R"({"result": [
        {"_id": "r1", "t": "d", "name": "ben", "muted": ["x"], "ro": true, "u": {"username": "anna"}, "jitsiTimeout": 1.9,
         "lastMessage": {"_id": "m1", "msg": "Hi", "_updatedAt": {"$date": 1700000000000}, "u": {"name": "Ben"}}},
        {"_id": "r2", "t": "p", "jitsiTimeout": 1e300, "lastMessage": {"_updatedAt": {"$date": -5}}},
        "rubbish"]})",
                                  rooms);
    ASSERT_EQ(rooms.size(), 3);
    EXPECT_EQ(rooms[0].getType(), 0);
    EXPECT_EQ(rooms[0].getMutedList(), QStringList("x"));
    EXPECT_TRUE(rooms[0].getReadOnly());
    EXPECT_EQ(rooms[0].getCreator(), "anna");
    EXPECT_EQ(rooms[0].getJitsiTimeout(), 1u);
    EXPECT_EQ(rooms[0].getNTime(), 1700000000000u);
    EXPECT_EQ(rooms[0].getLastMsgSenderName(), "Ben");
    EXPECT_EQ(rooms[1].getType(), 1);
    EXPECT_EQ(rooms[1].getJitsiTimeout(), 0u);
    EXPECT_EQ(rooms[1].getNTime(), 0u);
    EXPECT_EQ(rooms[2].getType(), -1);
    EXPECT_EQ(rooms[2].getStatus(), "0");

    // With a parent, t p means type 2 instead of 1. The parent set here outlives the parse of an
    // object that doesn't mention it.
    rooms[0].setPrid("parent");
    rooms[0].parse(json(R"({"t": "p"})"));
    EXPECT_EQ(rooms[0].getType(), 2);
}

TEST(JsonConvert, leavesOutUsersWithoutALogin)
{
    QList<WqPerson> users;
    // The later texts hold no users and leave the list as it is; it isn't cleared.
    for (const char* text : {R"({"users": [{"username": "anna"}, {"name": "Ben"}, 5]})", "[]", ""}) {
        WqJsonConvert::toWqUserList(text, users);
    }
    ASSERT_EQ(users.size(), 1);
    EXPECT_EQ(users.first().getUserName(), "anna");
    EXPECT_EQ(WqJsonConvert::stringToObject("[1]"), QJsonObject());
    EXPECT_EQ(WqJsonConvert::QJsonToString(json(R"({"b": [1], "a": "ü"})")), QString(R"({"a":"ü","b":[1]})"));
}

} // namespace

TEST(Person, isFoundByEveryWayInWhichHisNamesAreRead)
{
    // 乐 is le or yue and 重 is chong or zhong, so one reading for each character isn't enough. The
    // first pair is spelt out because a list of bare braces has no type to deduce.
    for (const auto& [name, typed] :
         {std::pair("李乐", "lile"), {"重庆", "chongqing"}, {"曾小贤", "zeng"}, {"曾乐", "zengle"}}) {
        WqPerson named;
        named.setName(name);
        EXPECT_TRUE(named.searchPerson(typed)) << name;
        WqPerson remarked;
        remarked.setName("Ben");
        remarked.setRemarkName(name);
        EXPECT_TRUE(remarked.searchPerson(typed)) << name;
    }
}
