/*
 * Runs the whole client against a local service and checks that contacts, groups, departments and
 * devices stay the same on both sides. Changes come from the user through the hub's signals, from
 * other people through plain clients, or straight from an edit of the service's state. The tests
 * then compare sorted text lines taken from the service with lines taken from the application
 * context, and the contacts tree with one built anew from that context. Restarts, cut connections,
 * refused requests and damaged files come in between, and counts of the received requests show
 * whether the client used its cache or loaded again.
 */
#include "../ui/AddressBookUI/treerows.h"
#include "dataDef/wqlocalconfroom.h"
#include "directorytest.h"
#include "logic/wqadbkctrl.h"
#include "ui/AddressBookUI/addressbookpersontreeview.h"

#include <QAbstractItemModelTester>
#include <random>

using nlohmann::json;

namespace {

const std::string BOOK = "/api/quivvel/addressbook/1.0";

QString text(const std::string& value)
{
    return QString::fromStdString(value);
}

class DirectoryCache : public DirectoryClient
{
protected:
    /// A line for each classification and for each of its members.
    QStringList atService()
    {
        // These lines are compared character by character with those of inContext(), so both must
        // be changed together. The order is written as 100000 plus its number, so 2 becomes
        // "100002", as the context holds it. A default classification appears as "default",
        // whatever name either side has for it.
        QStringList lines;
        service.run([&](State& state) {
            for (const Contacts::Kind kind : {Contacts::People, Contacts::Groups}) {
                const Contacts::Book& book = state.part<Contacts>().book(kind, tenantId, userId);
                for (const Contacts::Set& set : book.sets) {
                    lines << text(set.id + " " + std::to_string(100000 + set.order) + " " +
                                  (set.isDefault ? "default" : set.name));
                }
                for (const Contacts::Contact& contact : book.contacts) {
                    lines << text(contact.setId + " holds " + contact.id + " " +
                                  contactName(state, kind, tenantId, contact.id) + " " + contact.remark);
                }
            }
        });
        // Neither side promises an order, so both sort their lines before they are compared.
        lines.sort();
        return lines;
    }

    // Describes the context in the format of atService(). A member that the lookups by id don't
    // find, or that is filed under another classification than its own, gets "hides" in place of
    // "holds". No line of the service says that, so such a disagreement within the context fails
    // the comparison.
    static QStringList inContext()
    {
        const WqAppContext& context = *appContext();
        const QStringList defaults{context.getAddressDefaultClassfication(), context.getGroupDefaulClassfication()};
        QStringList lines;
        for (const auto& set :
             context.getCacheClassification().values() + context.getGroupCacheClassification().values()) {
            lines << set->getId() + " " + set->getOrder() + " " +
                         (defaults.contains(set->getId()) ? "default" : set->getName());
            for (const auto& member : set->getChildMap()) {
                const auto person = member.dynamicCast<WqPerson>();
                const QString id = member->getId();
                // Groups must be the very same object in the lookup and in the classification.
                // Persons are looked up among the favourites of an enterprise tenant, or among the
                // friends otherwise.
                const bool isKnown = !person                     ? context.getGroupByID(id) == member
                                     : context.getIsEnterprise() ? context.isFavorite(id)
                                                                 : context.isMyFiends(id);
                lines << member->getSetId() + (isKnown && member->getSetId() == set->getId() ? " holds " : " hides ") +
                             id + " " + member->getName() + " " + (person ? person->getRemarkName() : "");
            }
        }
        lines.sort();
        return lines;
    }

    /// What the contacts tree must show by the context: its sections of groups and of persons.
    static QString treeByContext()
    {
        // Fills a new model from the context in one go. The live tree has been changed step by
        // step, so a difference between the two means that one of those steps went wrong.
        const bool isEnterprise = appContext()->getIsEnterprise();
        TreeModel model;
        model.setupModelData({{"1", Section::Groups.record({})},
                              {"2", (isEnterprise ? Section::Favorites : Section::Friends).record({})}});
        model.setupGroupModelData(appContext()->getGroupCacheClassification());
        model.setupPersonModelData(appContext()->getCacheClassification());
        model.setupFavoriteModelData(appContext()->getCacheClassification());
        return contactsIn(model);
    }

    /// Groups show without their classifications, which have a row only until the next load.
    static QString contactsIn(const TreeModel& model)
    {
        QStringList groups;
        for (TreeItem* item : model.getItem(model.findIndex(Section::Groups.id))->children()) {
            // Looks at each row below the section and at that row's children, so a group is found
            // whether it stands directly in the section or still under a classification.
            for (const TreeItem* group : QVector<TreeItem*>{item} + item->children()) {
                if (group->getType() == ItemType::Group) {
                    groups << group->getId() + group->getName();
                }
            }
        }
        groups.sort();
        const char* persons = appContext()->getIsEnterprise() ? Section::Favorites.id : Section::Friends.id;
        return groups.join(' ') + " | " + rowsBelow(model, model.findIndex(persons), Qt::AccessibleTextRole);
    }

    // Finds the model through the widgets of the running client. Without a contacts tree it is
    // null, and the callers use it unchecked, so the client has to be started first.
    static TreeModel* treeModel()
    {
        for (QWidget* widget : QApplication::allWidgets()) {
            if (const auto* tree = qobject_cast<AddressBookPersonTreeView*>(widget)) {
                return tree->treeModel();
            }
        }
        return nullptr;
    }

    bool agreesWithService()
    {
        // The result of the wait is ignored on purpose: the comparison after it fails with both
        // lists in the message, which tells more than a timeout.
        waitFor([this] { return inContext() == atService(); });
        EXPECT_EQ(inContext(), atService());
        // A load may be renewing the context on its own thread, and the tree follows.
        QString shown;
        QString expected;
        // Both texts are taken again on each try, because the context may be replaced while the
        // tree catches up. An expectation computed once could be out of date.
        waitFor([&] { return (shown = contactsIn(*treeModel())) == (expected = treeByContext()); });
        EXPECT_EQ(shown, expected);
        // Also false if anything failed earlier in the same test, so a caller that asserts on it
        // stops there too.
        return !HasFailure();
    }

    /// Without the logs, the client shows its cache as it is.
    bool startFromCacheAlone()
    {
        // The old client has to be gone before the refusals are set, or it could use them up
        // itself. The ids lose their two-letter prefix for the sign-in: "u-anna" becomes "anna"
        // and "t-harbour" becomes "harbour". Success includes that no contacts were loaded whole.
        client.reset();
        service.forgetReceived();
        service.refuseNext("/operation/human");
        service.refuseNext("/operation/group");
        return start(userId.substr(2), tenantId.substr(2)) && wholeLoads() == 0;
    }

    // Matches the loads of persons and those of groups alike, so one full load of both counts as
    // two.
    std::size_t wholeLoads() const { return service.received("/contact/?type=").size(); }

    /// How many requests of this kind named the id.
    std::ptrdiff_t requests(const char* what, const char* id) const
    {
        // Searches the body as text, so an id that is part of a longer string counts as well.
        const auto all = service.received(what);
        return std::count_if(all.begin(), all.end(),
                             [id](const auto& request) { return request.body.dump().find(id) != std::string::npos; });
    }

    // The group must be known to the context, since the pointer is used unchecked.
    static QStringList memberNames(const QString& groupId)
    {
        QStringList names;
        for (const auto& member : appContext()->getGroupByID(groupId)->getMembers()) {
            names << member->getName();
        }
        return names;
    }

    // A listing that failed and one that is empty both give an empty list here. Tests that need
    // the difference look at the optional itself.
    static QStringList names(const std::optional<WqAddressBookOutMap>& entries)
    {
        QStringList names;
        for (const auto& entry : entries.value_or(WqAddressBookOutMap())) {
            names << entry->getName();
        }
        return names;
    }
};

/// The user and another person change contacts and groups by chance.
class ChangingDirectory : public DirectoryCache, public testing::WithParamInterface<const char*>
{
protected:
    // With nothing to choose from it gives "none", so the requests are also tried with an id that
    // doesn't exist.
    QString anyOf(const QStringList& ids) { return ids.isEmpty() ? "none" : ids.at(int(chance() % ids.size())); }
    // Mixes a Chinese character, an apostrophe and double quotes, so that names test encoding and
    // quoting on their way through requests, cache and tree.
    QString newName() { return QString("名's \"%1\"").arg(chance() % 1000); }
    QString anyPerson() { return anyOf(others); }
    // The ids are taken in their display order, so a drawn number means the same position whatever
    // order the map has.
    QString anySet() { return anyOf(inTheirOrderIds(appContext()->getCacheClassification())); }
    QString anyGroupSet() { return anyOf(inTheirOrderIds(appContext()->getGroupCacheClassification())); }
    QString anyGroup() { return anyOf(appContext()->getAllGroup().keys()); }

    static QStringList inTheirOrderIds(const WqAddressBookOutMap& sets)
    {
        QStringList ids;
        for (const auto& set : inTheirOrder(sets)) {
            ids << set->getId();
        }
        return ids;
    }

    void changeAsUser()
    {
        const bool isEnterprise = appContext()->getIsEnterprise();
        // The actions are wrapped in lambdas so that only the chosen one draws its ids and sends
        // its request. Some will name things that are missing or not permitted. That is fine,
        // because the test asks only whether both sides agree afterwards.
        const std::function<void()> changes[] = {
            [&] { emit hub->sig_addressClassfication_add(newName()); },
            [&] { emit hub->sig_addressClassfication_updateName(anySet(), newName()); },
            [&] { emit hub->sig_addressClassfication_order(anySet(), 2); },
            [&] { emit hub->sig_addressClassfication_move(anyPerson(), anySet()); },
            [&] { emit hub->sig_addressClassfication_move(anyPerson(), {}); },
            [&] { emit hub->sig_addressClassfication_del(anySet()); },
            [&] { emit hub->sig_setFriendsNote(anyPerson(), chance() % 3 ? newName() : ""); },
            [&] {
                // In an enterprise tenant a person is added as a favourite at once. Elsewhere an
                // answer to a contact request takes its place, and it agrees in about two of three
                // cases.
                emit isEnterprise ? hub->sig_addFavorite(anyPerson(), anySet())
                                  : hub->sig_answerAddMe(anyPerson(), chance() % 3 ? "agree" : "refuse");
            },
            [&] { emit isEnterprise ? hub->sig_delFavorite(anyPerson()) : hub->sig_delFriends(anyPerson()); },
            [&] { emit hub->sig_groupsetAdd(newName()); },
            [&] { emit hub->sig_groupsetRename(anyGroupSet(), newName()); },
            [&] { emit hub->sig_groupsetChangeOrder(anyGroupSet(), 2); },
            [&] { emit hub->sig_groupSetMove(anyGroup(), anyGroupSet()); },
            [&] { emit hub->sig_groupsetDel(anyGroupSet()); },
            [&] { emit hub->sig_groupCreate(newName(), others, chance() % 2 ? "MYGROUPITEM" : "", "all", false); },
            [&] { emit hub->sig_groupChangeName(anyGroup(), newName()); },
            [&] { emit chance() % 2 ? hub->sig_groupLeave(anyGroup()) : hub->sig_groupDel(anyGroup()); },
        };
        changes[chance() % std::size(changes)]();
    }

    void changeAsOther()
    {
        const std::string id = anyPerson().toStdString();
        PlainClient other(service);
        other.login(id.substr(2) + "@" + GetParam() + ".test", tenantId);
        // Creates a group that includes the user and returns the service's whole reply, from which
        // the renaming below takes the new room's id.
        const auto create = [&] { return other.call("createPrivateGroup", {newName().toStdString(), {userId}}); };
        const std::function<void()> changes[] = {
            [&] { other.call("saveRoomSettings", {create()["data"]["rid"], "roomName", "Renamed"}); },
            [&] { other.call("eraseRoom", {anyGroup().toStdString()}); },
            [&] { other.rest("post", BOOK + "/contactrequest", {{"receiveUserId", userId}}); },
            [&] { edit([&](DirectoryEditor editor) { editor.renamePerson(id, newName().toStdString()); }); },
        };
        changes[chance() % std::size(changes)]();
    }

    // Has to be declared before the list of people, because members are initialised in the order
    // of their declaration and that list depends on it.
    const bool isHarbour = GetParam() == std::string("harbour");
    const QStringList others =
        isHarbour ? QStringList{"u-ben", "u-dora", "u-grace"} : QStringList{"u-ines", "u-fangyu", "u-kofi"};
    // The fixed seed gives the same series of numbers in each run, which helps to repeat a
    // failure.
    std::mt19937 chance{13};
};

} // namespace

TEST_P(ChangingDirectory, equalsTheServiceAfterChangesCutsAndRestarts)
{
    const char* user = isHarbour ? "anna" : "luis";
    ASSERT_TRUE(start(user, GetParam()));
    // Rounds 0 and 2 end with a cut connection, round 1 with a restart of the client, and round 3
    // goes straight on to the start from the cache. Each round makes 25 changes, 5 by another
    // person and 20 by the user.
    for (int round = 0; round < 4; ++round) {
        SCOPED_TRACE(round);
        // Aborts as soon as the model breaks the rules of Qt's item models. It is owned by the
        // model it watches and goes away with it, and each round attaches one because a restart
        // may have brought a new tree.
        new QAbstractItemModelTester(treeModel(), QAbstractItemModelTester::FailureReportingMode::Fatal, treeModel());
        for (int step = 0; step < 25; ++step) {
            step % 5 == 0 ? changeAsOther() : changeAsUser();
            // Without this wait the change might not have reached the service yet, and the two
            // sides could agree on the old state.
            ASSERT_TRUE(catchUp());
            ASSERT_TRUE(agreesWithService()) << step;
        }
        if (round == 1) {
            ASSERT_TRUE(start(user, GetParam()));
        } else if (round != 3) {
            // Cleared before the cut, so that only lists that arrive from here on end the wait
            // below. The other person's four changes follow the cut at once and may fall into the
            // time without a connection.
            hasPersons = hasGroups = false;
            service.dropConnections();
            for (int step = 0; step < 4; ++step) {
                changeAsOther();
            }
            ASSERT_TRUE(waitFor([this] { return hasPersons && hasGroups; }));
        }
        ASSERT_TRUE(agreesWithService());
    }
    // After all these changes the cache alone must give the same picture. This shows that the
    // client stored what it showed and didn't merely hold it in memory.
    ASSERT_TRUE(startFromCacheAlone());
    EXPECT_EQ(inContext(), atService());
}

// The tenants take different paths: harbour is an enterprise with favourites, while lagoon has
// friends and contact requests.
INSTANTIATE_TEST_SUITE_P(Tenants, ChangingDirectory, testing::Values("harbour", "lagoon"),
                         [](const auto& tenant) { return tenant.param; });

TEST_F(DirectoryCache, servesTheNextStartWithWhatChangedMeanwhile)
{
    ASSERT_TRUE(start());
    // The client is away while the names change, so it can't be told directly. At the next start
    // it has to ask what it missed, and a count of zero whole loads shows that it did so without
    // fetching everything again.
    client.reset();
    service.forgetReceived();
    edit([](DirectoryEditor editor) {
        editor.renamePerson("u-ben", "Benjamin");
        editor.deletePerson("u-sofia");
    });
    ASSERT_TRUE(start());
    EXPECT_EQ(inContext(), atService());
    EXPECT_EQ(wholeLoads(), 0u);
    EXPECT_TRUE(waitFor([] { return appContext()->getGroupByID("g-dinner")->getOwner() == "u-chen"; }));
}

TEST_F(DirectoryCache, keepsAUsersTenantsApart)
{
    ASSERT_TRUE(start());
    ASSERT_TRUE(start("anna", "lagoon"));
    EXPECT_EQ(inContext(), atService());
    EXPECT_FALSE(appContext()->getIsEnterprise());
    // The start from the cache and the comparison with the service both go by this member, so it
    // is set back to the first tenant. The first tenant's cache must have outlasted a session of
    // the same user in the other one.
    tenantId = "t-harbour";
    ASSERT_TRUE(startFromCacheAlone());
    EXPECT_EQ(inContext(), atService());
}

TEST_F(DirectoryCache, thatIsDamagedOrUnusableCostsAWholeLoad)
{
    ASSERT_TRUE(start());
    // The path comes from the context, so it is fetched while the client is still signed in.
    const QDir folder(appContext()->myTenantPath());
    const QStringList files{"EnterpriseCache.db", "GroupUserCache.db", "TestAdbk2.db"};
    client.reset();
    for (const QString& file : files) {
        const QByteArray content = readFile(folder.filePath(file));
        // The first 4096 bytes stay, so the file still looks like a database and turns out to be
        // damaged only once something is read from it.
        writeFile(folder.filePath(file), content.left(4096) + QByteArray(content.size() - 4096, 'x'));
    }
    ASSERT_TRUE(start());
    EXPECT_EQ(inContext(), atService());
    ASSERT_TRUE(startFromCacheAlone()); // It was made anew.

    client.reset();
    for (const QString& file : files) {
        // A folder with the file's name can be neither opened as a database nor replaced by a new
        // one. The client then has no cache to use and has to get contacts, departments and
        // members from the service.
        ASSERT_TRUE(QFile::remove(folder.filePath(file)) && folder.mkdir(file));
    }
    ASSERT_TRUE(start());
    EXPECT_EQ(inContext(), atService());
    EXPECT_TRUE(names(listing("d-brand")).contains("Marco Bellini"));
    emit hub->sig_groupDetail("g-dinner");
    EXPECT_TRUE(waitFor([] { return memberNames("g-dinner").size() == 4; }));
}

TEST_F(DirectoryCache, aRefusalIsToldOnceAndChangesNothing)
{
    ASSERT_TRUE(start());
    const QString group = "g-redesign";
    // Each pair names a request by a part of its address or method and the action that sends it.
    // The text must match what the action really sends, or the refusal would stay set and no
    // message would come.
    const std::pair<const char*, std::function<void()>> requests[] = {
        {"leaveRoom", [&] { emit hub->sig_groupLeave(group); }},
        {"eraseRoom", [&] { emit hub->sig_groupDel(group); }},
        {"saveRoomSettings", [&] { emit hub->sig_groupChangeName(group, "Other"); }},
        {"addUsersToRoom", [&] { emit hub->sig_groupInviteUser(group, {"u-dora"}); }},
        {"removeUsersFromRoom", [&] { emit hub->sig_groupKickUser(group, {"u-ben"}); }},
        {"quivvelRoomTransfer", [&] { emit hub->sig_groupChangeOwner(group, "u-anna", "u-ben"); }},
        {"createPrivateGroup", [&] { emit hub->sig_groupCreate("New", {"u-ben"}, {}, "all", false); }},
        {"/contactgroup/s-project", [&] { emit hub->sig_addressClassfication_del("s-project"); }},
        {"/contactgroup/?type=HUMANS", [&] { emit hub->sig_addressClassfication(); }},
        {"/contact/?type=HUMANS", [&] { emit hub->sig_addressClassfication(); }},
        {"/contact/?type=GROUP", [&] { emit hub->sig_groupClassfication(); }},
        {"/department/search", [&] { EXPECT_FALSE(listing("d-sales")); }},
    };
    for (const auto& [what, ask] : requests) {
        SCOPED_TRACE(what);
        // The messages are cleared and the refusal is set before the action, in that order, so
        // that the one message counted below belongs to this request.
        told.clear();
        service.refuseNext(what);
        ask();
        // Waits for the first message and then until the client has caught up, so that a second
        // message for the same refusal would be there to be counted.
        ASSERT_TRUE(waitFor([this] { return !told.isEmpty(); }) && catchUp());
        EXPECT_EQ(told.size(), 1);
        EXPECT_FALSE(told.first().isEmpty());
        EXPECT_EQ(inContext(), atService());
    }
    // Checks what the comparison of lines doesn't cover: the refused requests must not have
    // changed the owner, marked the group as deleted or added the invited member.
    const WqGroupPtr record = appContext()->getGroupByID(group);
    EXPECT_EQ(record->getOwner(), "u-anna");
    EXPECT_FALSE(record->getToDeleted() || record->haveMember("u-dora"));
}

TEST_F(DirectoryCache, overlappingLoadsLeaveTheWholeDirectory)
{
    ASSERT_TRUE(start());
    service.forgetReceived();
    // The inner connection is made once the new classification is confirmed. From then on each
    // list has to hold three, the two from before and "Meanwhile". An answer to one of the earlier
    // loads that still has two would show up here, even if a later list put it right.
    QObject::connect(hub, &WqConnectManager::sig_onAddressClassfication_add, &ears, [this] {
        QObject::connect(hub, &WqConnectManager::sig_onAddressAllUser, &ears, [](const WqAddressBookOutMap& sets) {
            EXPECT_EQ(sets.size(), 3) << "It was gone again for a moment.";
        });
    });
    emit hub->sig_addressClassfication();
    emit hub->sig_addressClassfication();
    emit hub->sig_addressClassfication_add("Meanwhile");
    // Only persons are loaded here, so two requests mean that both loads have reached the service.
    ASSERT_TRUE(waitFor([this] { return wholeLoads() >= 2; }) && catchUp());
    EXPECT_TRUE(agreesWithService());
    EXPECT_EQ(appContext()->getCacheClassification().size(), 3);
}

TEST_F(DirectoryCache, aLoadWithoutAnAnswerHoldsNoLaterOneUp)
{
    ASSERT_TRUE(start());
    const auto load = [this] {
        // Cleared before the requests, so that only answers to this load can set them again.
        hasPersons = hasGroups = false;
        emit hub->sig_addressClassfication();
        emit hub->sig_groupClassfication();
    };
    const auto areShown = [this] { return hasPersons && hasGroups; };
    // In the first round the unanswered loads stay pending and a later one must still get through.
    // In the second the connection is cut as well: the lists then have to come without being asked
    // for, and another load has to work after that.
    for (const bool isCutOff : {false, true}) {
        service.forgetReceived();
        service.ignoreNext("/contact/?type=HUMANS");
        service.ignoreNext("/contact/?type=GROUP");
        load();
        // Both requests must have arrived and been ignored before the test goes on, or the later
        // load could be the one that is left unanswered.
        ASSERT_TRUE(waitFor([this] { return wholeLoads() == 2; }));
        if (isCutOff) {
            service.dropConnections();
            ASSERT_TRUE(waitFor(areShown) && catchUp());
        }
        load();
        EXPECT_TRUE(waitFor(areShown)) << isCutOff;
    }
}

TEST_F(DirectoryCache, ownDetailsThatWereCutOffComeWithTheNextConnection)
{
    service.ignoreNext("quivvelGetUserById");
    service.ignoreNext("/company/name");
    ASSERT_TRUE(start());
    // The connection may be cut only after both requests have arrived. If it were cut earlier,
    // they might be sent on the new connection only, and nothing would have been lost.
    ASSERT_TRUE(waitFor([this] {
        return !service.received("quivvelGetUserById").empty() && !service.received("/company/name").empty();
    }));
    service.dropConnections();
    EXPECT_TRUE(waitFor([] { return appContext()->getMySelfInfo()->getName() == "Anna Berg"; }));
    EXPECT_TRUE(waitFor([] { return appContext()->getCompanyName() == "Harbour Studio"; }));
}

TEST_F(DirectoryCache, listsADepartmentAgainOnlyWhenItHasChanged)
{
    ASSERT_TRUE(start());
    const QStringList design = names(listing("d-design"));
    // Departments come before persons. The second listing below must give the same without another
    // request, so the count stays at one.
    EXPECT_EQ(design, QStringList({"Brand", "Motion", "Anna Berg", "Elif Demir", "刘洋"}));
    EXPECT_EQ(names(listing("d-design")), design);
    EXPECT_EQ(requests("/department/search", "d-design"), 1);
    // A department that was listed must not pass for one of the user's contacts.
    EXPECT_FALSE(appContext()->isMyFiends("d-brand"));

    // One edit for each way in which a listing can go out of date: persons moved or added,
    // departments added, moved, deleted or renamed.
    edit([](DirectoryEditor editor) {
        editor.movePerson("u-elif", "d-sales");
        editor.addDepartment("d-empty", "Nobody here", "d-design");
        editor.moveDepartment("d-motion", "");
        editor.deleteDepartment("d-brand");
        editor.renameDepartment("d-empty", "Empty");
        editor.addPerson("zoe", "Zoe", "d-design");
    });
    EXPECT_TRUE(names(listing("d-sales")).contains("Elif Demir"));
    // Motion and Elif Demir have moved away, and Brand is deleted, so its people now stand in the
    // department above it. Empty and Zoe are new.
    EXPECT_EQ(names(listing("d-design")),
              QStringList({"Empty", "Anna Berg", "刘洋", "Marco Bellini", "Sofia Marin", "周敏", "Zoe"}));
    // A department without entries is a successful listing with an empty map. A failed one would
    // have no value and compare unequal.
    EXPECT_EQ(listing("d-empty"), WqAddressBookOutMap());
    // Even if this request is refused, the listing of the top level must contain the department
    // that was moved there.
    service.refuseNext("/info/bulk");
    EXPECT_TRUE(names(listing("/")).contains("Motion"));
}

TEST_F(DirectoryCache, aColleagueNeitherReplacesAFavouriteNorBringsOneBack)
{
    ASSERT_TRUE(start());
    // The classification's pointer is followed unchecked, so this may be called only as long as
    // s-project exists. It isn't used again after the deletion below.
    const auto ben = [] { return appContext()->getCacheClassification()["s-project"]->getChildMap().value("u-ben"); };
    const WqAddressBookPtr favourite = ben();
    ASSERT_TRUE(favourite && listing("d-client"));
    // Compares pointers, not contents: listing a department that Ben is in must leave the
    // favourite's own object in place, with its classification.
    EXPECT_EQ(ben(), favourite);
    emit hub->sig_delFavorite("u-ben");
    emit hub->sig_addressClassfication_del("s-project");
    // The department is listed again after the favourite and its classification are gone. Learning
    // about Ben as a colleague must not file him as a favourite again.
    ASSERT_TRUE(catchUp() && listing("d-client"));
    EXPECT_EQ(inContext(), atService());
}

TEST_F(DirectoryCache, givesMembersUntilTheServiceHasOthers)
{
    const auto open = [this](const QStringList& expected) {
        emit hub->sig_groupDetail("g-dinner");
        return waitFor([&] { return memberNames("g-dinner") == expected; });
    };
    QStringList members{"陈晨", "Anna Berg", "李娜", "Ben Okafor"};
    // The first start fetches the members and stores them. After the second, the same list has to
    // appear without a request for the room's users.
    ASSERT_TRUE(start() && open(members) && start());
    service.forgetReceived();
    ASSERT_TRUE(open(members));
    EXPECT_TRUE(service.received("getUsersOfRoom").empty());

    // Nobody tells a client without a connection.
    hasGroups = false;
    service.stop();
    edit([](DirectoryEditor editor) { editor.deletePerson("u-chen"); });
    service.start();
    ASSERT_TRUE(waitFor([this] { return hasGroups; }));
    // The first of the members is the deleted person, so the rest of the list is expected. The
    // stored members must be recognised as out of date although no message about the change could
    // arrive.
    EXPECT_TRUE(open(members.mid(1)));
    EXPECT_EQ(appContext()->getGroupByID("g-dinner")->getOwner(), "u-anna");
}

TEST_F(DirectoryCache, aGroupFollowsWhatItsOwnerDoes)
{
    ASSERT_TRUE(start());
    PlainClient chen(service);
    chen.login("chen@harbour.test");
    const WqGroupPtr group = appContext()->getGroupByID("g-dinner");
    int details = 0;
    QObject listener;
    QObject::connect(hub, &WqConnectManager::sig_onGroupDetail, &listener, [&] { ++details; });
    // Asked twice in a row, before an answer can come. Both calls are answered by a signal, but
    // only one request goes to the service.
    emit hub->sig_groupDetail("g-dinner");
    emit hub->sig_groupDetail("g-dinner");
    ASSERT_TRUE(waitFor([&] { return details == 2 && !group->getMembers().isEmpty(); }));
    EXPECT_EQ(service.received("getRoomById").size(), 1u);

    chen.call("saveRoomSettings", {"g-dinner", "roomAnnouncement", "At seven"});
    chen.call("saveRoomSettings", {"g-dinner", "encrypted", true});
    chen.call("quivvelSetEnrollmentType", {"g-dinner", "all"});
    chen.call("addUsersToRoom", json::array({{{"rid", "g-dinner"}, {"users", {"u-ruth"}}}}));
    chen.call("removeUsersFromRoom", json::array({{{"rid", "g-dinner"}, {"userIds", {"u-lina"}}}}));
    chen.call("quivvelRoomTransfer", {"g-dinner", "u-anna"});
    edit([](DirectoryEditor editor) { editor.renamePerson("u-ben", "Benjamin"); });
    const QStringList members{"陈晨", "Anna Berg", "Benjamin", "Ruth Adler"};
    // Waits for the changes that were made last, the new owner and the new names. The
    // announcement, the encryption and the invitation type were set before them, so they are
    // checked below without a wait of their own.
    ASSERT_TRUE(waitFor([&] { return group->getOwner() == "u-anna" && memberNames("g-dinner") == members; }));
    EXPECT_EQ(group->getannouncement(), "At seven");
    EXPECT_EQ(group->getInvitationType(), "all");
    EXPECT_TRUE(group->getIsEncrypted());

    // An empty text takes the announcement away.
    emit hub->sig_groupPublicNotify("g-dinner", {});
    EXPECT_TRUE(waitFor([&] { return group->getannouncement().isEmpty(); }));
}

TEST_F(DirectoryCache, eachAnswerToARequestKeepsItsOwnOutcome)
{
    PlainClient kofi(service);
    kofi.login("kofi@lagoon.test");
    kofi.rest("post", BOOK + "/contactrequest", {{"receiveUserId", "u-luis"}});
    ASSERT_TRUE(start("luis", "lagoon"));
    // Two people are waiting for an answer, the one who has just asked and one who was there
    // already.
    ASSERT_TRUE(waitFor([] { return appContext()->getAddMelist().size() == 2; }));
    // The answers are sent without a pause between them, so both are under way at once. If the
    // client kept only the latest, the refusal could be applied to both or the wrong person become
    // a friend.
    emit hub->sig_answerAddMe("u-fangyu", "agree");
    emit hub->sig_answerAddMe("u-kofi", "refuse");
    ASSERT_TRUE(catchUp() && startFromCacheAlone());
    // The agreed person is among the known users and the refused one isn't, and this is read from
    // the cache, so both outcomes were stored as well.
    EXPECT_EQ(appContext()->allUserMap().keys(), QStringList({"u-anna", "u-fangyu", "u-ines"}));

    // Now the user asks the person he refused. The friendship begins when the other side agrees
    // and ends for both when the other side deletes the contact.
    emit hub->sig_addFriends("u-kofi", {}, "s-sailing");
    ASSERT_TRUE(catchUp());
    kofi.rest("put", BOOK + "/contactrequest", {{"applyUserId", "u-luis"}, {"status", "agree"}});
    EXPECT_TRUE(agreesWithService());
    EXPECT_TRUE(appContext()->isMyFiends("u-kofi"));
    kofi.rest("delete", BOOK + "/user/u-kofi/contact/u-luis");
    EXPECT_TRUE(waitFor([] { return !appContext()->isMyFiends("u-kofi"); }));
}

TEST_F(DirectoryCache, aFriendWhoHadAskedTooKeepsHisPlaceAndHisRemark)
{
    PlainClient ines(service);
    ines.login("ines@lagoon.test");
    ines.rest("post", BOOK + "/contactrequest", {{"receiveUserId", "u-luis"}});
    ASSERT_TRUE(start("luis", "lagoon"));
    // She is a friend already, in a classification of her own and with a remark. Agreeing to her
    // request must not file her anew under the default one or clear the remark.
    emit hub->sig_answerAddMe("u-ines", "agree");
    ASSERT_TRUE(catchUp() && agreesWithService());
    const WqUserPointer friendOfLuis = appContext()->getPersonByID("u-ines");
    EXPECT_EQ(friendOfLuis->getSetId(), "s-sailing");
    EXPECT_EQ(friendOfLuis->getDisplayName(), "Skipper Inês");
}

TEST_F(DirectoryCache, anUnknownUserIsAskedForOnceAndRemembered)
{
    ASSERT_TRUE(start());
    // Returns at once with what is known and, for an unknown id, sets off a request. The waits
    // below call it again and again, so the count of one also shows that the repeated calls send
    // nothing more.
    const auto nameOf = [](const char* id) { return WqAdbkCtrl::Instance()->getAddressBookByID(id)->getName(); };
    EXPECT_EQ(WqAdbkCtrl::Instance()->getAddressBookByID("u-gone")->getType(), "0");
    ASSERT_TRUE(waitFor([&] { return nameOf("u-gone").isEmpty() && nameOf("u-ruth") == "Ruth Adler"; }));
    EXPECT_EQ(requests("quivvelGetUserById", "u-gone"), 1);
    // Nobody asked for this person by hand, so an id that the service doesn't know must not lead
    // to a message.
    EXPECT_EQ(told, QStringList());

    ASSERT_TRUE(start());
    // The request would stay without an answer, so the name can come only from what the client
    // stored before the restart.
    service.ignoreNext("quivvelGetUserById");
    EXPECT_TRUE(waitFor([&] { return nameOf("u-ruth") == "Ruth Adler"; }));

    client.reset();
    // Renamed while the client is away. The stored name has to give way to the new one after the
    // next start.
    edit([](DirectoryEditor editor) { editor.renamePerson("u-ruth", "Ruth Stone"); });
    ASSERT_TRUE(start());
    EXPECT_TRUE(waitFor([&] { return nameOf("u-ruth") == "Ruth Stone"; }));
}

TEST_F(DirectoryCache, newNamesReachWhoeverKnowsThePeopleInOneGo)
{
    ASSERT_TRUE(start());
    // The members have to be loaded first, so that the renaming below meets names that the client
    // already holds.
    emit hub->sig_groupGetUserofRooms("g-dinner");
    ASSERT_TRUE(waitFor([] { return memberNames("g-dinner").contains("陈晨"); }));
    service.run([](State& state) { // Whom the context doesn't know.
        auto& chat = state.part<Chat>();
        Chat::Message hello;
        hello.id = "hello";
        hello.senderId = "u-ruth";
        // The id of a conversation between two people is made of both their ids, one after the
        // other.
        chat.post(state, *chat.room(state, "u-annau-ruth", "u-ruth", "t-harbour"), hello);
    });
    const auto nameOf = [](const char* id) { return WqAdbkCtrl::Instance()->getAddressBookByID(id)->getName(); };
    ASSERT_TRUE(waitFor([&] { return nameOf("u-ruth") == "Ruth Adler"; }));
    service.forgetReceived();
    // Nine changes in a single edit, for three people whom the client knows in different ways: the
    // user himself, a group member and the sender of a message.
    edit([](DirectoryEditor editor) {
        for (const char* name : {"First", "Second", "Third"}) {
            for (const char* id : {"u-anna", "u-chen", "u-ruth"}) {
                editor.renamePerson(id, name);
            }
        }
    });
    EXPECT_TRUE(waitFor([&] { return nameOf("u-ruth") == "Third"; }));
    EXPECT_TRUE(waitFor([] { return appContext()->getMySelfInfo()->getName() == "Third"; }));
    // The user and the group's owner are members and the sender isn't, so the new name appears
    // twice.
    EXPECT_TRUE(waitFor([] { return memberNames("g-dinner").count("Third") == 2; }));
    // Counted since the requests were forgotten above. However many names change at once, the
    // members are fetched a single time.
    EXPECT_EQ(requests("getUsersOfRoom", "g-dinner"), 1);
}

TEST_F(DirectoryCache, aMessageBringsTheGroupThatTheClientHasntHeardOf)
{
    ASSERT_TRUE(start());
    service.run([](State& state) {
        auto& chat = state.part<Chat>();
        Chat::Room& room = chat.createGroup(state, "g-new", "t-harbour", "Lighthouse", {"u-ben", "u-anna"});
        // Files the group under the user's contacts, as the comparison takes its groups from
        // there. The client has to find out both that the group exists and where it belongs.
        state.part<Contacts>().add(state, Contacts::Groups, "t-harbour", "u-anna", room.id);
        Chat::Message hello;
        hello.id = "hello";
        hello.senderId = "u-ben";
        chat.post(state, room, hello);
    });
    EXPECT_TRUE(agreesWithService());
    EXPECT_TRUE(appContext()->haveGroup("g-new"));
}

TEST_F(DirectoryCache, aPlaceIsHeldOnceHoweverOftenItIsReported)
{
    ASSERT_TRUE(start() && waitFor([] { return !appContext()->getLocalConfRoomList().isEmpty(); }));
    // Pushes one event about the place "p-new" and returns the titles of all entries with that id.
    // An entry held twice would therefore give two titles.
    const auto report = [this](const std::string& what, const char* title) {
        const json event{{"event", "devicemgr_localroom_" + what}, {"localRoomId", "p-new"}, {"title", title}};
        service.ignoreNext("/localroom/search"); // The list asks again, and the service doesn't know this place.
        service.push(userId, "devicemgr_event", json::array({event}));
        catchUp();
        QStringList titles;
        for (const WqLocalConfRoom& place : appContext()->getLocalConfRoomList()) {
            if (place.getId() == "p-new") {
                titles << place.getName();
            }
        }
        return titles;
    };
    // A change to an unknown place adds nothing. Creating it a second time replaces the title, so
    // "Loft" stands alone and not next to "Attic", and the deletion leaves no entry.
    EXPECT_EQ(report("change", "Unknown"), QStringList());
    EXPECT_EQ(report("create", "Attic"), QStringList("Attic"));
    EXPECT_EQ(report("create", "Loft"), QStringList("Loft"));
    EXPECT_EQ(report("change", "Roof"), QStringList("Roof"));
    EXPECT_EQ(report("delete", ""), QStringList());
}

TEST_F(DirectoryCache, listsTheDevicesAndTellsWhenOneIsGone)
{
    ASSERT_TRUE(start());
    ASSERT_TRUE(waitFor([] { return appContext()->getDevices().size() == 3; }));
    EXPECT_TRUE(appContext()->getDeviceByID("e-pier").dynamicCast<WqPerson>()->getIsHandUp());

    QStringList heard;
    QObject listener;
    QObject::connect(hub, &WqConnectManager::sig_onGetDeviceDetails, &listener, [&](const WqPerson& device) {
        heard << device.getId() + " " + device.getType() + " " + device.getDispUserName();
    });
    // Adds each key as an entry of its own, so the number of entries depends on how many devices
    // the batch returned.
    QObject::connect(hub, &WqConnectManager::sig_onGetDeviceBatch, &listener,
                     [&](const WqAddressBookOutMap& devices) { heard << devices.keys(); });
    QObject::connect(hub, &WqConnectManager::sig_onCommonResult, &listener,
                     [&](const QString& status) { heard << status; });
    emit hub->sig_getDeviceDetails("e-pier");
    emit hub->sig_getDeviceDetails("e-gone");
    emit hub->sig_getDeviceBatch({"e-hall", "e-gone"});
    // Four entries are due: one for the known device, two for the missing one, which gives details
    // without a name and then a status, and one for the batch, which leaves the missing device
    // out.
    ASSERT_TRUE(waitFor([&] { return heard.size() >= 4; }));
    EXPECT_EQ(heard, QStringList({"e-pier ENDPOINT Ground floor", "e-gone ENDPOINT ", "DEVICE_NOT_FOUND", "e-hall"}));
}

TEST_F(DirectoryCache, givesWayToAServiceThatHasForgottenEverything)
{
    ASSERT_TRUE(start());
    // Leaves the client with a stored state that the new service knows nothing about: one
    // classification more and one group less than at the beginning.
    emit hub->sig_addressClassfication_add("Short-lived");
    emit hub->sig_groupLeave("g-dinner");
    ASSERT_TRUE(catchUp());
    client.reset();

    // Another service with its own state and address. The fixture's service is still there, but
    // the new client talks only to this one.
    const LocalService restarted;
    client = std::make_unique<WholeClient>(text(restarted.address()));
    ASSERT_TRUE(client->signIn("anna@harbour.test"));
    // The group that was left is back and the added classification is gone, so the client has
    // taken over the service's state in place of its own.
    EXPECT_TRUE(waitFor(
        [] { return appContext()->haveGroup("g-dinner") && appContext()->getCacheClassification().size() == 2; }));
    // The client belongs to the fixture and would outlive the local service, so it has to go
    // first.
    client.reset();
}
