#include "business/wqqoruiinterface.h"
#include "logic/metatypes.h"
#include "logic/wqconfrecordctrl.h"
#include "support/inmeeting.h"
#include "tools/jsonreader.h"
#include "ui/CustomUI/wqnotifywgt.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QThreadPool>

namespace {

/// The controller, with a facade that the test speaks for.
class Controller : public InSession
{
protected:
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
        while (!toast().isEmpty()) {
            endToast();
        }
    }

    static void deliver() { QCoreApplication::sendPostedEvents(); }

    WqQorUIInterface facade;
    WqConfCtrl* const meetings = WqConfCtrl::Instance();
    QObject listener;
};

class MailProgram : public QObject
{
    Q_OBJECT

public:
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
        QObject::connect(meetings, signal, &listener, [&heard, kind = kind](const WqConfChange& change) {
            const WqPerson person = change.getPerson();
            const bool on =
                change.getMuteAll() || change.getLockStatus() || person.getIsHost() || person.getAudioMute();
            heard << QStringList{kind, change.getConfId(), change.getOperation(), person.getExternalDeviceid(),
                                 on ? "on" : "off"}
                         .join(' ');
        });
    }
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

TEST_F(Controller, anEndpointListGoesToWhoeverAskedAndTheNextToAll)
{
    QSignalSpy forInvitation(meetings, &WqConfCtrl::sig_onEndpointsForInvite);
    QSignalSpy forList(meetings, &WqConfCtrl::sig_onEndpoints);
    meetings->reqEndpoints("now", WqConfCtrl::ENDPOINTS_FOR_INVITE);
    emit facade.sig_onEndpoints({}, {});
    emit facade.sig_onEndpoints({}, {});
    deliver();
    EXPECT_EQ(forInvitation.size(), 1);
    EXPECT_EQ(forList.size(), 1);
}

TEST_F(Controller, anInvitationIsSharedAsAskedEvenIfAJoinComesBetween)
{
    const auto share = [this](WqConfCtrl::ShareType type) {
        emit meetings->sig_sharingConfInfo("a&b", type);
        emit facade.sig_prepareMeetingPanel();
        emit facade.sig_onSharingConfInfo(R"(Join "us" & talk)", "https://link");
        deliver();
    };
    WqConference current = conferenceOf("now");
    current.setUsePmi(false);
    context.setCurConf(current);
    context.setWqconfList({conferenceOf("a&b")});

    share(WqConfCtrl::SHARE_TEXT);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "Join us & talk");
    share(WqConfCtrl::SHARE_LINK);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "https://link");
    MailProgram mail;
    share(WqConfCtrl::SHARE_MAIL);
    EXPECT_EQ(mail.opened, "mailto:?subject=About%20a%26b&body=Join%20us%20%26%20talk");
}

TEST_F(Controller, thePanelIsGatheredAndLeftWithTheSdk)
{
    WqConfigMgr().setTenantId("t&1");
    emit facade.sig_prepareMeetingPanel();
    emit facade.sig_onSharingConfInfoForDisp("text", "https://link");
    deliver();
    emit WqConnectManager::Instance()->sig_onGetPrivacyurlForReport2({{"reportUrl", "https://report"}});
    const auto panel =
        JsonReader::fromText(QString::fromStdString(QORCLOUD::SDKManager::getInstance()->getMeetingPanel()));
    EXPECT_EQ(panel.text("title"), "About now");
    EXPECT_EQ(panel.text("inviteLink"), "https://link");
    EXPECT_EQ(panel.text("reportUrl"), "https://report?tid=t%261&cid=now&wid=u-anna");
}

TEST_F(Controller, onlyANumberThatWasTypedAndIsNoSecretIsRemembered)
{
    const auto recordsAfterJoining = [this](JoinWay way, bool hasPanel) {
        WqConference conference = conferenceOf("now");
        conference.setConferenceDialNumber("601234567");
        context.setCurConf(conference);
        meetings->setJoinWay(way);
        QORCLOUD::SDKManager::getInstance()->setUICustomization(QORCLOUD::MEETING_PANEL, hasPanel);
        emit facade.sig_onConfmgrEndpointChange({});
        deliver();
        QThreadPool::globalInstance()->waitForDone();
        return WqConfRecordCtrl().readConfRecord().size();
    };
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
    const Case CASES[] = {{NotifyType_ConfInvite, "wanted", {"accept"}},
                          {NotifyType_ConfInvite, "other", {"reject", "join"}},
                          {NotifyType_ConfEnding, "wanted", {"join"}}};
    auto* notice = WqNotifyWgt::instance();
    for (const Case& one : CASES) {
        QStringList heard;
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
