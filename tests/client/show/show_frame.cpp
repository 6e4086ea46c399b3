// The main frame and the settings window.

#include "client/doubles/media.h"
#include "client/show/show.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/MainUI/conferencelistwidget.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/SettingUI/settingwgt.h"

namespace {

// Made on the first call and shared from then on, so withoutDevices() empties the lists of the
// same object that signIn() created.
Media& media()
{
    static Media* const engine = new Media; // The windows are open to the end.
    return *engine;
}

// Puts the app into the state of a signed-in, connected user. Both groups of exhibits below name
// it as their set-up, and signedOut() later takes part of it back.
void signIn()
{
    WqAppContext& context = *appContext();
    context.setToken("token");
    SignIn::succeed();
    context.setSdkInitRet(0);
    context.setEnableIM(true);
    context.setEnableAV(true);
    context.setServerConnectedStatus(true);
    context.setNetworkConnectedStatus(true);
    context.isCustomerization = true;
    // Called only for its effect: the engine exists before any window is built.
    media();
}

QWidget* frame(bool isConnected)
{
    auto* frame = new MainPanelWgt_dtk;
    frame->getCenterWgt()->slot_onUpdateUnreadCount(3);
    // The context is changed before the signal is emitted, so a receiver that asks the context
    // finds the new value. For "offline" this overrides the true that signIn() set.
    appContext()->setServerConnectedStatus(isConnected);
    emit AppSignals::Instance()->sig_serverConnectedStatusChanged(isConnected);
    return frame;
}

// A negative minutesFromNow gives a start in the past: -10 becomes -600 seconds, a conference that
// began ten minutes ago. 24 * 60 is 1440 minutes, the same time tomorrow.
WqConference conference(const QString& id, const QString& title, int minutesFromNow, const QString& status)
{
    WqConference planned;
    planned.setId(id);
    planned.setRoomId("r-1");
    planned.setTitle(title);
    planned.setOwnerId("u-anna");
    planned.setOwnerNickName("Anna Lindqvist");
    planned.setConferenceDialNumber("603000001");
    planned.setStartTime(QDateTime::currentDateTime().addSecs(minutesFromNow * 60).toMSecsSinceEpoch());
    planned.setDuration(3'600'000);
    planned.setStatus(status);
    planned.setUsePmi(false);
    return planned;
}

/// The list with its marks, and the first one's page.
QWidget* conferences()
{
    QWidget* panel = frame(true);
    const WqConference running = conference("c-1", "Harbour redesign", -10, ConfStatus::RUNNING);
    WqConference weekly = conference("c-2", "Weekly planning", 24 * 60, ConfStatus::FUTURE);
    // Only this one is marked as recurring and given a parent id, so the list holds a running, a
    // recurring and a plain planned conference.
    weekly.setConfType(WqConference::CONF_TYPE::RECURRING);
    weekly.setParentId("s-2");
    panel->findChild<ConferenceListWidget*>()->setConfList(
        {running, weekly, conference("c-3", "The pier, its lights and everything else", 26 * 60, ConfStatus::FUTURE)});
    emit AppSignals::Instance()->sig_ctrlJumpPage(Navigation::ConferencesTab, Navigation::ConferenceList,
                                                  Navigation::LastConferencePage);
    // Names the conference whose page is wanted before the next signal delivers its data. Both
    // carry the id "c-1".
    appContext()->setCurShowDetailId("c-1");
    emit WqConfCtrl::Instance()->sig_onConfInfo(running);
    return panel;
}

QWidget* contacts()
{
    const auto colleagues = WqClassificationPtr::create();
    colleagues->setId("default");
    colleagues->setName("My colleagues");
    for (const char* name : {"Ben Okafor", "刘洋", "Sofia Rossi"}) {
        const auto person = WqUserPointer::create();
        // The name doubles as the id, which is why the look-up further down asks for "Ben Okafor"
        // and not for an id like "u-ben".
        person->setId(name);
        person->setName(name);
        appContext()->addPerson(person);
        colleagues->addChild(person);
    }
    // The map is keyed by the folder's own id. It is stored before the frame is built, so a list
    // that reads the cache in its constructor finds the people.
    appContext()->setCacheClassification({{colleagues->getId(), colleagues}});
    QWidget* panel = frame(true);
    emit AppSignals::Instance()->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList,
                                                  Navigation::PersonPage);
    emit WqConnectManager::Instance()->sig_showPersonDetailInfo(appContext()->getPersonByID("Ben Okafor"));
    return panel;
}

QWidget* settings(int page)
{
    auto* settings = new SettingWgt;
    settings->jumpPage(page);
    return framed(settings);
}

// The lists are emptied before the settings window exists, so the window finds no device from the
// start. The page is the one that "devices" shows.
QWidget* withoutDevices()
{
    media().microphones.clear();
    media().speakers.clear();
    media().cameras.clear();
    return settings(2);
}

// Ends the session that signIn() began and stores the server settings before the window is built,
// so its constructor already sees a signed-out user.
QWidget* signedOut(int page)
{
    SignIn::end();
    WqConfigMgr().setDeployMode("enterprise");
    WqConfigMgr().setEnterpriseServer("https://meet.example.com");
    return settings(page);
}

const Exhibits frames("frame",
                      {{"connected", [] { return frame(true); }},
                       {"offline", [] { return frame(false); }},
                       {"conferences", conferences},
                       {"contacts", contacts}},
                      signIn);

// "devices", "no_devices" and "guest" all open page 2. They differ only in the state prepared
// beforehand: signed in, without devices, and signed out.
const Exhibits pages("settings",
                     {
                         {"devices", [] { return settings(2); }},
                         {"shortcuts", [] { return settings(4); }},
                         {"no_devices", withoutDevices},
                         {"guest", [] { return signedOut(2); }},
                         {"service", [] { return signedOut(5); }},
                     },
                     signIn);

} // namespace
