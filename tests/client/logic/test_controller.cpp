/*
 * Drives the conference controller without a real server or meeting. The tests send the facade the
 * messages that the library would send, answer the controller's requests by hand as JSON, and then
 * look at the signals it emits, the current conference in the context, the clipboard or the panel
 * given to the SDK. Part of the work travels as posted events, so a test delivers these before it
 * looks. The controller, the notice widget and the SDK manager are single instances that outlast a
 * test, so what one test sets in them can reach the next.
 */
#include "business/wqqoruiinterface.h"
#include "common/wqconnectmanager.h"
#include "dataDef/conferencevalues.h"
#include "dataDef/wqjsonconvert.h"
#include "logic/metatypes.h"
#include "logic/wqconfrecordctrl.h"
#include "support/inmeeting.h"
#include "support/json.h"
#include "tools/jsonreader.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QSignalSpy>
#include <QThreadPool>

namespace {

/// The controller, with a facade that the test speaks for.
class Controller : public InSession
{
protected:
    // The controller outlives this fixture, so each test has to point it at its own facade and set
    // the join way back to Page, which another test may have changed. The argument types must be
    // registered before queued signals can carry them.
    Controller()
    {
        registerMetaTypes();
        facade.setPContext(&context);
        meetings->setPWqQorUIInterface(&facade);
        meetings->setJoinWay(JoinWay::Page);
        context.setCurConf(conferenceOf("now"));
    }
    ~Controller() override
    {
        // Ends the toasts one by one until none is left, so that the next test doesn't find a
        // message from this one.
        while (!toast().isEmpty()) {
            endToast();
        }
    }

    static void deliver() { QCoreApplication::sendPostedEvents(); }
    // Passes the facade a successful reply. The request is repeated in "reqdata" as a JSON string
    // inside the JSON, and it is all that ties the answer to a conference: {"confid": "next"}
    // answers for "next" even when "now" was asked about first.
    void answer(const char* command, const QJsonObject& request, const QJsonObject& data)
    {
        const QJsonObject reply{{"reqdata", WqJsonConvert::QJsonToString(request)},
                                {"result", QJsonObject{{"type", "SUCCESS"}, {"data", data}}}};
        facade.slot_onCommond(command, WqJsonConvert::QJsonToString(reply));
    }

    WqQorUIInterface facade;
    WqConfCtrl* const meetings = WqConfCtrl::Instance();
    QObject listener;
};

class MailProgram : public QObject
{
    Q_OBJECT

public:
    // The handler is registered for the whole process and finds the slot by its name, so open must
    // remain a slot and the destructor must unregister it before the object is gone.
    MailProgram() { QDesktopServices::setUrlHandler("mailto", this, "open"); }
    ~MailProgram() override { QDesktopServices::unsetUrlHandler("mailto"); }

    Q_SLOT void open(const QUrl& url) { opened = url.toString(QUrl::FullyEncoded); }
    QString opened;
};

TEST_F(Controller, theLibrarysChangesReachTheWindows)
{
    QStringList heard;
    for (const auto& [signal, kind] : {std::pair(&WqConfCtrl::sig_onConfmgrConferenceChange, "conference"),
                                       std::pair(&WqConfCtrl::sig_onConfmgrEndpointChange, "endpoint"),
                                       std::pair(&WqConfCtrl::sig_onConfmgrParticipantChange, "participant")}) {
        // The kind is captured with an initialiser because C++17 doesn't let a lambda capture a
        // structured binding by name alone.
        QObject::connect(meetings, signal, &listener, [&heard, kind = kind](const WqConfChange& change) {
            const WqPerson person = change.getPerson();
            // Folds four flags into one word, so that a line shows whichever of them its change
            // carries.
            const bool on =
                change.getMuteAll() || change.getLockStatus() || person.getIsHost() || person.getAudioMute();
            heard << QStringList{kind, change.getConfId(), change.getOperation(), person.getExternalDeviceid(),
                                 on ? "on" : "off"}
                         .join(' ');
        });
    }
    // A message without a conference id counts for the current conference, "now". The two spaces
    // in an expected line enclose an empty device id. In the endpoint list the 7 is skipped while
    // its neighbours are still reported, and a "true" given as text or a list given as an object
    // leads to no signal at all.
    const std::pair<const char*, QStringList> CASES[] = {
        {R"({"action": "muteAll", "muteAll": true})", {"endpoint now confmgr_endpoint_mute_all  on"}},
        {R"({"action": "meetingLocked", "isLock": true, "conferenceId": "c2"})",
         {"conference c2 confmgr_conference_change_lock  on"}},
        {R"({"endpoints": [{"externalDeviceId": "d1", "action": "isHost", "isHost": true}, 7,
                           {"externalDeviceId": "d2", "action": "adminMute"}]})",
         {"participant now confmgr_participant_update_host d1 on", "endpoint now confmgr_endpoint_audio_mute d2 off"}},
        {R"({"action": "muteAll", "muteAll": "true", "endpoints": {}})", {}},
        {"rubbish", {}},
    };
    for (const auto& [message, expected] : CASES) {
        heard.clear();
        emit facade.sig_onSdkNotifyEnpointChange(message);
        deliver();
        EXPECT_EQ(heard, expected) << message;
    }
}

TEST_F(Controller, eachEndpointListGoesToWhoeverAskedForIt)
{
    QSignalSpy forInvitation(meetings, &WqConfCtrl::sig_onEndpointsForInvite);
    QSignalSpy forList(meetings, &WqConfCtrl::sig_onEndpoints);
    // Both requests are out before either is answered, and the replies name only the conference,
    // so the controller has to remember for each one what its list was wanted for.
    meetings->reqEndpoints("now", WqConfCtrl::ENDPOINTS_FOR_INVITE);
    meetings->reqEndpoints("next", WqConfCtrl::ENDPOINTS_FOR_LIST);
    deliver();
    answer(
        "confControlendpoints", {{"confid", "now"}},
        json(
            R"({"endpoints": [{"meetingRoomDevice": true, "deviceId": "d7", "deviceName": "Bay", "adminMute": true}]})"));
    answer("confControlendpoints", {{"confid", "next"}}, {});
    deliver();
    ASSERT_EQ(forInvitation.size(), 1);
    ASSERT_EQ(forList.size(), 1);
    EXPECT_EQ(forList[0][0].value<WqConfChange>().getConfId(), "next");
    // With an empty list, value(0) gives a default person, so the comparison below fails instead
    // of the access.
    const WqPerson device = forInvitation[0][1].value<WqUserList>().value(0);
    EXPECT_EQ((QStringList{device.getId(), device.getType(), device.getDispUserName()}),
              (QStringList{"d7", "ENDPOINT", "Bay"}));
    EXPECT_TRUE(device.getAudioMute());
}

TEST_F(Controller, anInvitationIsSharedAsAskedEvenIfAJoinComesBetween)
{
    // The answer for "now" arrives first and says "Other". It must not be taken for the invitation
    // of "a&b", whose answer follows, so each share checks that the controller goes by the
    // conference id and not by the order of arrival.
    const auto share = [this](WqConfCtrl::ShareType type) {
        meetings->slot_prepareMeetingPanel();
        meetings->slot_sharingConfInfo("a&b", type);
        answer("confsharedlink", {{"conferenceid", "now"}, {"lang", "en"}}, {{"content", "Other"}});
        answer("confsharedlink", {{"conferenceid", "a&b"}, {"lang", "en"}},
               {{"content", R"(Join "us" & talk)"}, {"link", "https://link"}});
        deliver();
    };
    WqConference current = conferenceOf("now");
    current.setUsePmi(false);
    context.setCurConf(current);
    context.setWqconfList({conferenceOf("a&b")});

    share(WqConfCtrl::SHARE_TEXT);
    // The quotes around "us" are dropped from the shared text. In the mail below, the ampersands
    // of title and text become %26, as a bare one would begin a new field of the mailto address.
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "Join us & talk");
    share(WqConfCtrl::SHARE_LINK);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "https://link");
    MailProgram mail;
    share(WqConfCtrl::SHARE_MAIL);
    EXPECT_EQ(mail.opened, "mailto:?subject=About%20a%26b&body=Join%20us%20%26%20talk");
}

TEST_F(Controller, aRequestNeedsItsConferenceAndItsDevice)
{
    QSignalSpy made(meetings, &WqConfCtrl::sig_confControlMakeHost);
    QSignalSpy reclaimed(meetings, &WqConfCtrl::sig_confControlReclaimhost);
    // With true the current conference's host is made, with false reclaimed. The third call has no
    // device and the last has no conference, so neither may add a signal to the two spies.
    meetings->reqSetHost("d1", true);
    meetings->reqSetHost("d2", false);
    meetings->reqSetHost({}, true);
    context.setCurConf({});
    meetings->reqSetHost("d3", true);
    EXPECT_EQ(made, (QList<QVariantList>{{"now", "d1"}}));
    EXPECT_EQ(reclaimed, (QList<QVariantList>{{"now", "d2"}}));
}

TEST_F(Controller, onlyThisDevicesJoinCompletesTheCurrentConference)
{
    const auto titleAfterJoinOf = [this](const QString& own, const QString& device) {
        context.myDeviceId = own;
        // The event arrives as a JSON array in text form, and the slot changes the context before
        // it returns, which is why the title can be read without delivering events.
        facade.slot_onNotify("u-anna/confmanager_event",
                             QString(R"([{"event": "confmgr_endpoint_change", "operation": "confmgr_participant_join",
                                          "title": "Review", "inviteMode": "1",
                                          "endpoint": {"externalDeviceId": "%1"}}])")
                                 .arg(device));
        return context.getCurConf().getTitle();
    };
    context.setCurConf(conferenceByNumber("601", "2468"));
    // Two empty ids are equal and still don't make the join this device's own. Otherwise any join
    // reported without a device id would fill in the conference before the client knows its own
    // id.
    EXPECT_EQ(titleAfterJoinOf("", ""), "");
    EXPECT_EQ(titleAfterJoinOf("mine", "other"), "");
    EXPECT_EQ(titleAfterJoinOf("mine", "mine"), "Review");
    EXPECT_EQ(context.getCurConf().getInviteMode(), InviteMode::OWNER_INVITES);
    // The event names no passcode, so the join has to be merged into the current conference.
    // Replacing it would lose the "2468" that was typed.
    EXPECT_EQ(context.getCurConf().getPassCode(), "2468");
    deliver();
}

TEST_F(Controller, thePanelIsGatheredAndLeftWithTheSdk)
{
    // The ampersand shows that ids are encoded in the report address: "t&1" has to appear as
    // t%261, or it would split the query.
    WqConfigMgr().setTenantId("t&1");
    emit facade.sig_prepareMeetingPanel();
    emit facade.sig_onSharingConfInfoForDisp("text", "https://link");
    deliver();
    // The report address is the last piece to come. The panel is read straight after this signal,
    // so the controller has to hand it to the SDK before the emit returns.
    emit WqConnectManager::Instance()->sig_onGetPrivacyurlForReport2({{"reportUrl", "https://report"}});
    const auto panel =
        JsonReader::fromText(QString::fromStdString(QORCLOUD::SDKManager::getInstance()->getMeetingPanel()));
    EXPECT_EQ(panel.text("title"), "About now");
    EXPECT_EQ(panel.text("inviteLink"), "https://link");
    EXPECT_EQ(panel.text("reportUrl"), "https://report?tid=t%261&cid=now&wid=u-anna");
}

TEST_F(Controller, onlyANumberThatWasTypedAndIsNoSecretIsRemembered)
{
    context.myDeviceId = "d-own";
    WqPerson self;
    self.setExternalDeviceid(context.myDeviceId);
    WqConfChange joined;
    joined.setOperation("confmgr_participant_join");
    joined.setPerson(self);
    const auto recordsAfterJoining = [&](JoinWay way, bool hasPanel) {
        WqConference conference = conferenceOf("now");
        conference.setConferenceDialNumber("601234567");
        context.setCurConf(conference);
        meetings->setJoinWay(way);
        QORCLOUD::SDKManager::getInstance()->setUICustomization(QORCLOUD::MEETING_PANEL, hasPanel);
        emit facade.sig_onConfmgrEndpointChange(joined);
        deliver();
        // Work started by the join may still be running in the global pool, and counting the
        // records earlier could miss one.
        QThreadPool::globalInstance()->waitForDone();
        return WqConfRecordCtrl().readConfRecord().size();
    };
    // The records add up over the three calls, so the two joins that must store nothing come
    // first. Only a typed number together with a custom meeting panel is kept.
    EXPECT_EQ(recordsAfterJoining(JoinWay::Page, true), 0);
    EXPECT_EQ(recordsAfterJoining(JoinWay::Number, false), 0);
    EXPECT_EQ(recordsAfterJoining(JoinWay::Number, true), 1);
}

TEST_F(Controller, aJoinAnswersAnInvitationAndLeavesOtherNoticesAlone)
{
    struct Case
    {
        WqNotifyType type;
        const char* about;
        QStringList expected;
    };
    // Joining the conference of an open invitation accepts it, with no separate join signal. An
    // invitation to another conference is rejected before the join begins, and a notice of another
    // type stays unanswered even if it is about the same conference.
    const Case CASES[] = {{NotifyType_ConfInvite, "wanted", {"accept"}},
                          {NotifyType_ConfInvite, "other", {"reject", "join"}},
                          {NotifyType_ConfEnding, "wanted", {"join"}}};
    auto* notice = WqNotifyWgt::instance();
    for (const Case& one : CASES) {
        QStringList heard;
        // Declared after the list, so it is destroyed first and takes its connections along. The
        // lambdas of an earlier round would otherwise write to a list that no longer exists.
        QObject ear;
        QObject::connect(meetings, &WqConfCtrl::sig_confBeginJoin, &ear, [&] { heard << "join"; });
        QObject::connect(notice, &WqNotifyWgt::sig_Accept, &ear, [&] { heard << "accept"; });
        QObject::connect(notice, &WqNotifyWgt::sig_Reject, &ear, [&] { heard << "reject"; });
        WqNotifyInfo info;
        info.notifyType = one.type;
        info.userData = one.about;
        notice->showBottomTip(info);
        meetings->slot_checkBellRing(conferenceOf("wanted"));
        EXPECT_EQ(heard, one.expected) << one.type << one.about;
        notice->closeBottomTip();
    }
}

} // namespace

#include "test_controller.moc"
