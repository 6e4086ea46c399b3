/*
 * Puts a test inside a running conference: a sign-in is played through to success, then the user,
 * the device and the conference are set directly in the context.
 */
#pragma once

#include "common/wqconnectmanager.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "support/widgets.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/LoginUI/loginmainwgt.h"

inline WqConference conferenceOf(const QString& id, const QString& ownerId = "u-anna", double start = 0)
{
    WqConference conference;
    conference.setId(id);
    conference.setTitle("About " + id);
    conference.setRoomId("room");
    conference.setOwnerId(ownerId);
    conference.setStartTime(start);
    return conference;
}

/// The whole client, wired but with no service. Anna is signed in, and in the conference "now".
class InMeeting : public NewUser
{
protected:
    InMeeting()
    {
        client.init();
        SignIn::begin(LoginMode::PASSWORD, SignIn::Asker::LoginWindow);
        SignIn::succeed();
        context->setCurrentUserID("u-anna");
        context->myDeviceId = "d-anna";
        context->setCurConf(conferenceOf("now"));
    }
    ~InMeeting() override
    {
        // Pending work runs first, since it may still raise a toast. Ending one can show the next,
        // hence the loop.
        settle();
        while (!toast().isEmpty()) {
            endToast();
        }
    }

    // Stays the first member: the pointers below are fetched only once it is constructed.
    WorkMananger client;
    WqAppContext* const context = appContext();
    WqConfCtrl* const meetings = WqConfCtrl::Instance();
    WqConnectManager* const hub = WqConnectManager::Instance();
};
