/*
 * Checks that a signed-in client gets its complete data although single requests fail, and that it
 * asks again after a broken connection. belongings() turns the data of the session into one text,
 * so that two sign-ins can be compared as a whole. An undisturbed sign-in sets the measure, and
 * later ones must reach the same text. The tests that depend on SessionNeeds::pauses set it before
 * signing in.
 */
#include "business/sessionneeds.h"

#include "common/navigation.h"
#include "dataDef/wqclassification.h"
#include "dataDef/wqconference.h"
#include "dataDef/wqgroup.h"
#include "provisioning/advancedoptionsworker.h"
#include "support/signedinclient.h"
#include "ui/CustomUI/needhint.h"

using namespace std::chrono_literals;

namespace {

// The getter is a pointer to a member function, so one template serves conferences and rooms
// alike. The ids are sorted because the order of arrival may differ between two sign-ins.
template<class Record, class Getter>
QString idsOf(const QList<Record>& records, Getter idOf)
{
    QStringList ids;
    for (const Record& record : records) {
        ids << (record.*idOf)();
    }
    ids.sort();
    return ids.join(' ');
}

QString idsOf(const WqAddressBookOutMap& sets)
{
    QString ids;
    // The name of a set goes before its children, so that a child under the wrong set changes the
    // text. A set "Team" with a and b gives "Team: a b ".
    for (const WqAddressBookPtr& set : sets) {
        ids += set->getName() + ": " + QStringList(set->getChildMap().keys()).join(' ') + ' ';
    }
    return ids;
}

/// What the service has given for the session.
std::string belongings()
{
    const WqAppContext& context = *appContext();
    QStringList all{
        context.getMySelfInfo()->getName(),
        context.getMySelfInfo()->getRoles().join(' '),
        context.getCompanyName(),
        context.getOptWorker().getConfROpts().join(' '),
        idsOf(context.getWqconfList(), &WqConference::getId),
        idsOf(context.getConfTempList(), &WqConference::getId),
        idsOf(context.getMyavalibleConfRoom(), &WqConferenceRoom::getRoomId),
        idsOf(context.getLocalConfRoomList(), &WqLocalConfRoom::getId),
        idsOf(context.getCacheClassification()),
        idsOf(context.getGroupCacheClassification()),
        QStringList(context.getDevices().keys()).join(' '),
        QStringList(context.allRoomMap().keys()).join(' '),
    };
    // The owner is included so that a group that is known by name but lacks its owner counts as a
    // difference.
    for (const WqGroupPtr& group : context.getAllGroup()) {
        all << group->getName() + " of " + group->getOwner();
    }
    return all.join('\n').toStdString();
}

class Session : public SignedInClient
{
protected:
    /// Signs in on a new computer once for each request that a session makes, with that one request disturbed.
    void expectAllDespite(const std::function<void(const std::string& request)>& disturb)
    {
        // Short pauses let the client try again soon, which matters because the loop below signs
        // in anew for each request.
        SessionNeeds::pauses = {50ms, 1s, 500ms};
        ASSERT_TRUE(signIn());
        const std::string all = belongings();
        std::set<std::string> requests;
        for (const auto& request : service.received()) {
            // Requests without a user id aren't made in the name of the signed-in user and are
            // left out.
            if (!request.userId.empty()) {
                // The query is cut off, so "/a?x=1" and "/a?x=2" are one entry. Without a question
                // mark find() returns npos and the whole name is kept.
                requests.insert(request.name.substr(0, request.name.find('?')));
            }
        }
        // Guards the loop below, which would pass without testing much if few requests had been
        // recorded.
        EXPECT_GT(requests.size(), 15u);
        for (const std::string& request : requests) {
            // The old client goes before its folder does, and both go before the disturbance is
            // set up. Otherwise stored data could stand in for the missing answer, or the old
            // client could use up the disturbance.
            client.reset();
            QDir(home.path()).removeRecursively();
            disturb(request);
            EXPECT_TRUE(signIn()) << request;
            // The messaging library gives a silent request up after half a minute, which is as long as one wait lasts.
            const auto hasAll = [&] { return belongings() == all; };
            // The second wait begins only if the first has run out.
            EXPECT_TRUE(waitFor(hasAll) || waitFor(hasAll)) << request << '\n' << belongings();
        }
    }
};

TEST_F(Session, hasEverythingWhicheverRequestIsRefusedOnce)
{
    expectAllDespite([this](const std::string& request) { service.refuseNext(request); });
}

TEST_F(Session, hasEverythingWhicheverRequestIsNeverAnswered)
{
    expectAllDespite([this](const std::string& request) { service.ignoreNext(request); });
}

TEST_F(Session, saysThatSomethingIsMissingAndAsksForItWhenAPageOpens)
{
    // With an hour between tries none comes by itself during the test, so the hint can vanish only
    // because a page was opened.
    SessionNeeds::pauses = {1h, 1h, 1h};
    for (int i = 0; i < 5; ++i) {
        service.refuseNext("/conference/search");
    }
    ASSERT_TRUE(signIn());
    ASSERT_TRUE(waitFor([] { return shown<NeedHint>(); }));
    EXPECT_EQ(shown("wgtConfTree")->accessibleDescription(), "") << "There may be conferences";
    // The page is opened again each time the condition is checked. Each opening may use up one of
    // the refusals that are left, until a search is answered.
    EXPECT_TRUE(waitFor([this] {
        emit hub->sig_ctrlJumpPage(Navigation::ConferencesTab, Navigation::ConferenceList,
                                   Navigation::LastConferencePage);
        return !shown<NeedHint>();
    }));
    EXPECT_FALSE(appContext()->getWqconfList().isEmpty());
}

TEST_F(Session, hearsOfWhatHasChangedWhileItsConnectionWasBroken)
{
    ASSERT_TRUE(signIn());
    // Requests of the sign-in itself must not count as those made after the break.
    service.forgetReceived();
    service.dropConnections();
    for (const char* request : {"/conference/search", "/meetingroom/search", "/operation/human", "/operation/group",
                                "quivvelGetUserById", "/company/name", "getRoomList", "getOfflineMessages"}) {
        EXPECT_TRUE(waitFor([&] { return !service.received(request).empty(); })) << request;
    }
    // Checked last, when the other requests have arrived and a wrong one would have had time to
    // show.
    EXPECT_TRUE(service.received("/settings/clients").empty()) << "The main frame would open anew";
}

} // namespace
