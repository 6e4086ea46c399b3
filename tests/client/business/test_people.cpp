/*
 * Checks what the facade learns about people: Anna's own details, other users, departments,
 * favourites, pictures and service addresses. Requests run on the business thread and their
 * answers are awaited on the main thread, either as lines from the fixture or through connections
 * a test makes itself. Several tests let requests overlap or fail, to see that an answer reaches
 * only the one it is meant for.
 */
#include "business/wqqoruserlistprocess.h"
#include "common/requesttags.h"
#include "facadetest.h"

#include <QImage>
#include <QJsonArray>

namespace {

/// Anna is signed in.
class People : public Client
{
protected:
    void SetUp() override
    {
        // Connected before start(), so that no early signal is lost.
        hear(facade.get(), &WqQorUIInterface::sig_onMyinfoOK, [] { return QString("own details"); });
        hear(facade.get(), &WqQorUIInterface::sig_onSearchUserInfoByID,
             [](const WqPerson& person) { return "details of " + person.getName(); });
        hear(facade.get(), &WqQorUIInterface::sig_onSearchUserInfo,
             [](const WqPerson& person, unsigned int) { return "found " + person.getId(); });
        hear(facade.get(), &WqQorUIInterface::sig_onCommonResult,
             [](const QString& status, const QString&) { return "refused " + status; });
        start();
        signIn();
        ASSERT_TRUE(says("provisioning"));
    }

    bool havePictures(const QStringList& ids)
    {
        // Pictures are stored as files some time after the details, so their existence is polled.
        return waitFor([&] {
            return std::all_of(ids.begin(), ids.end(),
                               [this](const QString& id) { return QFile::exists(context.remoteUserAvatar(id)); });
        });
    }
};

TEST_F(People, knowWhoTheyAreWhoeverElseIsLookedUp)
{
    facade->dealBaseInfo();
    // Asked while Anna's own details may still be under way; the two answers must not be mixed up.
    ask([this] { facade->slot_userDetailIinfoByUid("u-ben"); });
    ASSERT_TRUE(says("own details"));
    EXPECT_TRUE(says("details of Ben Okafor"));
    const auto self = context.getMySelfInfo();
    EXPECT_EQ(self->getName(), "Anna Berg");
    EXPECT_EQ(self->getEmail(), "anna@harbour.test");
    EXPECT_FALSE(self->getMyOwnDialNumber().isEmpty());
    // Roles come with a separate answer, hence the wait.
    EXPECT_TRUE(waitFor([&] { return self->getRoles().contains("admin"); }));

    ask([this] { facade->slot_userRoleByUid("u-ben"); });
    // Asked after Ben's roles, so waiting for its refusal gives them time to arrive before the
    // check.
    ask([this] { facade->slot_userDetailIinfoByUid("nobody"); });
    EXPECT_TRUE(says("refused WqQorUserListProcess"));
    EXPECT_TRUE(self->getRoles().contains("admin")) << "these are Ben's";
    EXPECT_TRUE(havePictures({"u-anna", "u-ben"}));
}

TEST_F(People, areToldWhyTheServiceRefused)
{
    // A second listener on the same signal: each refusal now gives two lines, the status from
    // SetUp and then the reason.
    hear(facade.get(), &WqQorUIInterface::sig_onCommonResult, [](const QString&, const QString& why) { return why; });
    hear(facade.get(), &WqQorUIInterface::sig_onGetDepartmentUpdateTime,
         [](const QString& id, qlonglong time) { return "time " + id + QString::number(time); });
    hear(facade.get(), &WqQorUIInterface::sig_onGetOperationData,
         [](bool good, const QString& type, const QJsonObject&) { return (good ? "changes " : "no changes") + type; });
    auto* f = facade.get();
    const QStringList told{"refused WqQorUserListProcess", "NOT_NOW"}; // The transport has no text for this type.
    // Each row holds the part of a request that the service refuses, the call that sends it and
    // the lines expected in order. The bulk request ends with an empty id and time 0, which reads
    // "time 0", and the operation data first reports no changes.
    const struct
    {
        const char* what;
        std::function<void()> request;
        QStringList signals_;
    } table[] = {
        {"quivvelGetUserById", [f] { f->slot_mySelfDetailInfo(); }, told},
        {"/u-anna/role", [f] { f->slot_userRoleByUid("u-anna"); }, told},
        {"quivvelSearchUser", [f] { f->slot_userSearchByPhone("ben"); }, told},
        {"/company/name", [f] { f->slot_getCompanyInfo(); }, told},
        {"/department/search", [f] { f->slot_getDepartment("/"); }, told},
        {"/info/bulk", [f] { f->slot_getDepartmentBulk({"/"}); }, {"time 0"}},
        {"/enterprisecontact", [f] { f->slot_addFavorite("u-ben", "friends"); }, told},
        {"/enterprisecontact", [f] { f->slot_delFavorite("u-ben"); }, told},
        {"/user/search", [f] { f->slot_searchDepartment("ben"); }, told},
        {"/operation/", [f] { f->slot_getOperationdata("human", "u-anna", 0); }, QStringList("no changes") + told},
    };
    for (const auto& row : table) {
        // Each row is compared with the whole list, so the lines of the previous one have to go.
        said.clear();
        service().refuseNext(row.what, "NOT_NOW");
        ask(row.request);
        EXPECT_TRUE(waitFor([&] { return said.size() >= row.signals_.size(); })) << row.what;
        EXPECT_EQ(said, row.signals_) << row.what;
    }
    // Nothing from a refused request may have reached Anna's own details, so her name is still
    // empty.
    EXPECT_EQ(context.getMySelfInfo()->getName(), "");

    // This time doesn't fit into 32 bits, so the check below shows whether it gets cut on the way.
    ask([f] { f->slot_getOperationdata("group", "u-anna", 1'700'000'000'123); });
    EXPECT_TRUE(says("changes group"));
    EXPECT_EQ(service().received("/operation/group?ts=1700000000123&").size(), 1u);
}

TEST_F(Client, belongsToTheCompanyWhoseNameComesLater)
{
    // The first question for the name stays unanswered, so the department has to do without it.
    service().ignoreNext("/company/name");
    start();
    signIn("harbour", "clara"); // who is in no department
    ASSERT_TRUE(says("provisioning"));
    facade->dealBaseInfo();
    const auto department = [this] { return context.getMySelfInfo()->getDepartmentName(); };
    // Until the name is known the root stands in its place.
    EXPECT_TRUE(waitFor([&] { return department() == "/"; }));
    // Asked again and answered this time, which has to correct the department already set.
    QMetaObject::invokeMethod(facade.get(), &WqQorUIInterface::slot_getCompanyInfo);
    EXPECT_TRUE(waitFor([&] { return department() == "Harbour Studio"; }));
}

TEST_F(People, areFoundInTheWholeCompany)
{
    ask([this] { facade->slot_userSearchByPhone("nobody at all"); });
    // Nobody found is a person with an empty id, so nothing follows the word.
    EXPECT_TRUE(says("found"));
    QString key;
    QStringList found;
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onSearchDepartment, &ears,
                     [&](const QString& text, const WqAddressBookOutMap& people) {
                         key = text;
                         found = people.keys();
                     });
    // No part of it may lead to another address.
    ask([this] { facade->slot_searchDepartment("a/b?c#%2"); });
    // The text must come back exactly as it was typed, not in its encoded form.
    EXPECT_TRUE(waitFor([&] { return key == "a/b?c#%2"; }));
    EXPECT_EQ(found, QStringList());
    ask([this] { facade->slot_searchDepartment("陈"); });
    // A name outside ASCII has to survive the way to the service and find the person.
    EXPECT_TRUE(waitFor([&] { return found == QStringList("u-chen"); }));
}

TEST_F(People, ofADepartmentKeepWhatTheUserMadeOfThem)
{
    auto ben = person("u-ben", "friends", "Ben");
    // A name given by the user, which the service's data below must not overwrite.
    ben->setRemarkName("Benny");
    context.addPerson(ben);
    QStringList people;
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onGetDepartment, &ears, [&](const WqAddressBookOutMap& map) {
        for (const auto& entry : map) {
            // The map can hold entries that aren't people, so only users are noted.
            if (entry->getType() == "enterprise_user") {
                people.append(entry->getId());
            }
        }
    });
    QString time;
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onGetDepartmentUpdateTime, &ears,
                     [&](const QString& id, qlonglong at) { time = id + (at > 0 ? " changed" : ""); });
    ask([this] { facade->slot_getDepartmentBulk({"/"}); });
    EXPECT_TRUE(waitFor([&] { return time == "/ changed"; }));

    // The details come first because they bring the department's id, which the next request needs.
    ask([this] { facade->slot_userDetailIinfoByUid("u-ben"); });
    ASSERT_TRUE(says("details of Ben Okafor"));
    const QString department = context.getPersonByID("u-ben")->getDepartmentId();
    ask([=] { facade->slot_getDepartment(department); });
    EXPECT_TRUE(waitFor([&] { return people.contains("u-ben"); }));
    // Ben has now come by way of his details and his department, and still has his remark.
    EXPECT_EQ(context.getPersonByID("u-ben")->getRemarkName(), "Benny");
    EXPECT_TRUE(havePictures({"u-ben"}));
}

TEST_F(People, becomeFavourites)
{
    QString favourite;
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onAddFavorite, &ears,
                     [&](const WqUserPointer& person) { favourite = person->getId(); });
    // Clearing the same variable makes the removal visible, as it held an id before.
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onDelFavorite, &ears, [&] { favourite.clear(); });
    ask([this] { facade->slot_addFavorite("u-dora", "friends"); });
    EXPECT_TRUE(waitFor([&] { return favourite == "u-dora"; }));
    EXPECT_TRUE(context.isFavorite("u-dora"));
    ask([this] { facade->slot_delFavorite("u-dora"); });
    EXPECT_TRUE(waitFor([&] { return favourite.isEmpty(); }));
    EXPECT_FALSE(context.isFavorite("u-dora"));
    // Adding her as a favourite also fetched her picture.
    EXPECT_TRUE(havePictures({"u-dora"}));
}

TEST_F(People, useTheirAccountAtTheChatServer)
{
    const QString path = home.filePath("face.png");
    QImage face(8, 8, QImage::Format_RGB32);
    face.fill(Qt::red);
    ASSERT_TRUE(face.save(path));
    hear(facade.get(), &WqQorUIInterface::sig_onUpdateAvatar, [](const QString& file) { return "now " + file; });

    // Used directly on this thread, not through the facade's, so the calls below need no ask().
    WqQorUserListProcess account;
    account.setPWqAppContext(&context);
    account.setPWqQorUIInterface(facade.get());
    account.rocket_updateAvatarHttp(path);
    // A missing file has to be reported as a failure, with no picture sent.
    account.rocket_updateAvatarHttp(home.filePath("missing.png"));
    EXPECT_TRUE(says("now " + path));
    EXPECT_TRUE(says("refused local_10106_avatarUpdateFailed"));
    EXPECT_TRUE(account.rocket_updateAvatarWebsocket("missing.png").isEmpty());
    const QString uri = account.rocket_updateAvatarWebsocket(path).value("params").toArray().first().toString();
    // The value is a data URI; what follows its first comma is the picture in base64.
    const QByteArray sent = QByteArray::fromBase64(uri.section(',', 1).toLatin1());
    // Compares the pixels, so the picture may be encoded anew on the way.
    EXPECT_EQ(QImage::fromData(sent), face);

    context.setCurrentPassWord("harbour");
    // The empty first argument isn't the current password, so the change is refused here and, as
    // the last check shows, no request leaves.
    EXPECT_FALSE(account.user_changeMyPassword({}, "new"));
    // Begins only now, so it counts just the lines of the next call.
    const LogLines log;
    account.getUserList();
    // The @ of the user name has to appear as %40.
    EXPECT_EQ(log.count("/api/v1/users.getAvatar?username=ben%40harbour.test"), 1);
    EXPECT_TRUE(service().received("/api/v1/users.updateOwnBasicInfo").empty());
}

TEST_F(People, askForTheServicesAddressesEachForThemselves)
{
    QStringList heard;
    const auto note = [&](const char* who) {
        // Keeps the first five letters, enough to see that an address came, whatever it is.
        return
            [&heard, who](const QJsonObject& data) { heard.append(who + data.value("reportUrl").toString().left(5)); };
    };
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onGetPrivacyurl, &ears, note("anybody "));
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onGetPrivacyurlForReport1, &ears, note("history "));
    QObject::connect(facade.get(), &WqQorUIInterface::sig_onGetPrivacyurlForReport2, &ears, note("meeting "));
    service().refuseNext("/1.0/ops/privacy/url");
    // Its tag must not pass to the next request, which asks for nobody in particular.
    ask([this] { facade->slot_getPrivacyurl(RequestTag::PRIVACY_FOR_HISTORY); }); // refused
    ask([this] { facade->slot_getPrivacyurl(RequestTag::NONE); });
    EXPECT_TRUE(waitFor([&] { return heard.size() == 1; }));

    // The 5 has no listener here: together with the earlier answer four requests succeed, but only
    // three are heard.
    const unsigned int tags[] = {RequestTag::PRIVACY_FOR_HISTORY, 5, RequestTag::PRIVACY_FOR_PANEL};
    for (const unsigned int tag : tags) {
        ask([this, tag] { facade->slot_getPrivacyurl(tag); });
    }
    EXPECT_TRUE(waitFor([&] { return heard.size() == 3; }));
    // The answers may come in any order.
    heard.sort();
    EXPECT_EQ(heard, QStringList({"anybody https", "history https", "meeting https"}));

    // The same address can be asked for by a command in JSON; this time the result is kept in the
    // context.
    ask([this] { facade->slot_sendCommand(R"({"id":"update_getprivacyurl"})"); });
    EXPECT_TRUE(waitFor([&] { return context.getPrivacyUrl() == context.server() + "/pages/privacy"; }));
}

} // namespace
