// The dialogs around a meeting. Nothing is sent anywhere.

#include "client/show/show.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "sdkmanager.h"
#include "ui/ConferenceUI/breakoutroomtipwgt.h"
#include "ui/ConferenceUI/conferenceconflictwgt.h"
#include "ui/ConferenceUI/conferenceextendwgt.h"
#include "ui/ConferenceUI/conferencesigninwgt.h"
#include "ui/ConferenceUI/confmemberinvite.h"
#include "ui/ConferenceUI/confquitconfirmwgt.h"
#include "ui/ConferenceUI/confselectsharewgt.h"
#include "ui/ConferenceUI/incomingcalls.h"
#include "ui/ConferenceUI/nameinputwgt.h"
#include "ui/ConferenceUI/oconfinfowgt.h"
#include "ui/ConferenceUI/roominvitepage.h"
#include "ui/ConferenceUI/waithostjoinwindow.h"
#include "ui/CustomUI/wqnotifywgt.h"
#include "ui/MeetingUI/conferencemainwgt.h"
#include "ui/MeetingUI/conferencemainwgt_dtk.h"
#include "ui/SelectPersonUI/personpicker.h"

#include <QAbstractButton>
#include <QComboBox>

namespace {

// Makes a person for the invitation dialog only. Unlike the people in the chat exhibits, it isn't
// added to the app context.
WqUserPointer person(const QString& id, const QString& name)
{
    const auto made = WqUserPointer::create();
    made->setId(id);
    made->setName(name);
    made->setType("USER");
    return made;
}

// tab is the object name of the button that opens the wanted page. It is looked up without a
// check, so it has to match a button in the dialog.
QWidget* invitation(const char* tab)
{
    auto* dialog = new ConfMemberInvite;
    dialog->setPersonData(
        PersonPicker::folderOf("Platform", {person("u-ben", "Ben Okafor"), person("u-chen", "陈静")}));
    // One of the two selected people, u-chen, is also in the folder above and the other, u-anna,
    // isn't, so both cases are covered. The list takes the users themselves, hence the
    // dereferencing.
    dialog->initSelectedPersons({*person("u-anna", "Anna Lindqvist"), *person("u-chen", "陈静")});
    dialog->findChild<QAbstractButton*>(tab)->click();
    return framed(dialog);
}

QWidget* guestsInvitation()
{
    auto* dialog = new ConfMemberInvite;
    // Inviting people is turned off as well as the dialog being limited to rooms.
    dialog->enablePeopleInvite(false);
    dialog->setTabType(ConfMemberInvite::RoomOnly);
    return framed(dialog);
}

QWidget* dialIn()
{
    auto* page = new RoomInvitePage({"192.0.2.10", "192.0.2.11"}, "601234567");
    page->setFixedSize(525, 430);
    // Indexes start at 0, so this picks the second entry and shows the page after a change from
    // its first choice.
    page->findChild<QComboBox*>()->setCurrentIndex(1);
    return page;
}

QWidget* information()
{
    // The details are handed to the SDK manager before the popup is made, since setConfInfo()
    // below gets an empty value. The title contains a tag to show whether it is displayed as plain
    // text. In this raw string a closing parenthesis followed by a quotation mark would end the
    // text early.
    QORCLOUD::SDKManager::getInstance()->setMeetingPanel(
        R"({"title": "<b>Design review</b> of the harbour's new terminal and its piers", "passcode": "2468",
            "conferenceDialNumber": "601234567", "ownerName": "Anna Lindqvist",
            "inviteLink": "https://meet.harbour.example/join/?p=ZD02MDEyMzQ1NjcmcHc9MjQ2OA"})");
    auto* popup = new OConfInfoWgt;
    popup->setConfInfo({});
    return popup;
}

// The call is shown through the shared notification widget: IncomingCalls is given that instance,
// and the same one is returned as the exhibit.
QWidget* ringing()
{
    WqConference conference;
    conference.setId("c-review");
    conference.setOwnerId("u-ben");
    conference.setOwnerNickName("Ben Okafor");
    (new IncomingCalls(WqNotifyWgt::instance()))->ring(conference);
    return WqNotifyWgt::instance();
}

QWidget* breakout()
{
    auto* tip = new BreakoutRoomTipWgt;
    // The status is set before the tip is returned, so it is never seen without one.
    tip->setStatus(BreakoutRoomTipWgt::Joining);
    return tip;
}

QWidget* conflict()
{
    WqConference next;
    next.setTitle("Release planning");
    next.setRoomId("r-pier");
    next.setOwnerId("u-anna");
    // A fixed start, not one counted from now, so the dialog shows the same date on every run.
    next.setStartTime(1'800'000'000'000);
    next.setDuration(3'600'000);
    auto* dialog = new ConferenceConflictWgt;
    dialog->setConflictConfData({next});
    return framed(dialog);
}

QWidget* waitingRoom()
{
    // Builds the whole conference window and has its centre widget switch to the waiting room. The
    // outer frame is returned, so the title bar and borders are part of the exhibit.
    auto* frame = new ConferenceMainWgt_dtk;
    frame->getCenterWgt()->slot_showWaitRoom();
    return frame;
}

// Gives the app a current conference, with a title, a limit and a passcode, for dialogs that read
// it from the context. It has to run before they are built.
void inConference()
{
    WqConference conference;
    conference.setTitle("Design review");
    conference.setParticipantLimit(100);
    conference.setPassCode("2468");
    // Comes last, once the local object is complete, so nothing that reacts to the call sees a
    // half-filled conference.
    appContext()->setCurConf(conference);
}

// "end" and "leave" are the same dialog, built for the host and for an attendee. The three
// "invite-" entries that call invitation() differ only in the tab they click.
const Exhibits meeting("meeting",
                       {
                           {"ringing", ringing},
                           {"end", [] { return framed(new ConfQuitConfirmWgt(ConfQuitConfirmWgt::Host)); }},
                           {"leave", [] { return framed(new ConfQuitConfirmWgt(ConfQuitConfirmWgt::Attendee)); }},
                           {"invite-contacts", [] { return invitation("addrInvtWgt"); }},
                           {"invite-phone", [] { return invitation("phoneInvtWgt"); }},
                           {"invite-room", [] { return invitation("confRoomInvtWgt"); }},
                           {"invite-guest", guestsInvitation},
                           {"invite-dial-in", dialIn},
                           {"information", information},
                           {"extend", [] { return framed(new ConferenceExtendWgt); }},
                           {"conflict", conflict},
                           {"check-in", [] { return framed(new ConferenceSignInWgt); }},
                           {"breakout", breakout},
                           {"wait", [] { return new WaitHostJoinWindow; }},
                           {"waiting-room", waitingRoom},
                           {"name", [] { return framed(new NameInputWgt); }},
                           {"share", [] { return framed(new ConfSelectShareWgt); }},
                       },
                       inConference);

} // namespace
