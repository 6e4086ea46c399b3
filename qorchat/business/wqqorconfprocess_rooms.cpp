// The answers about meeting rooms, places and templates.

#include "business/conferencerecords.h"
#include "business/wqqorconfprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"

#include <QDebug>
#include <QUrl>

namespace CONF = QORCLOUD::CONF;

namespace {

using Facade = WqQorUIInterface;
using Process = WqQorConfProcess;

// Each dialog that looks for a free room has its own signal. Tags that aren't listed go to the
// general signal, which passes the tag along.
const QMap<unsigned int, void (Facade::*)(WqConferenceRoomList)> FREE_ROOM_ASKERS{
    {RequestTag::ROOMS_FOR_CREATE, &Facade::sig_onConfRoomAvaliableForCreate},
    {RequestTag::ROOMS_FOR_GROUP, &Facade::sig_onConfRoomAvaliableForGroupCreate},
    {RequestTag::ROOMS_FOR_TEMPLATE, &Facade::sig_onConfRoomAvaliableForTemplateCreate},
    {RequestTag::ROOMS_FOR_PLACE, &Facade::sig_onConfRoomAvaliableForPlaceCreate},
};

// Here requests without a tag have an entry of their own, and answers with an unlisted tag are
// dropped.
const QMap<unsigned int, void (Facade::*)(QString, QString)> INVITATION_ASKERS{
    {RequestTag::NONE, &Facade::sig_onSharingConfroom},
    {RequestTag::LINK_FOR_PANEL, &Facade::sig_onSharingConfInfoForDisp},
    {RequestTag::COPY_ROOM_TEXT, &Facade::sig_onSharingConfroomInfo},
    {RequestTag::COPY_ROOM_LINK, &Facade::sig_onSharingConfroomLink},
};

/// They keep the service's order wherever they are shown.
WqConferenceRoomList orderedRooms(const Reply& answer)
{
    WqConferenceRoomList rooms = answer.result.list("data", roomOf);
    for (int i = 0; i < rooms.size(); ++i) {
        // The position in the answer becomes the order, written as text: three rooms get "0", "1"
        // and "2".
        rooms[i].setOrder(QString::number(i));
    }
    return rooms;
}

WqLocalConfRoom placeOf(const JsonReader& json)
{
    return WqLocalConfRoom(json.toObject());
}

} // namespace

void WqQorConfProcess::takeRooms()
{
    on(CONF::ROOMSEARCH, &Process::handleReturn_roomSearch);
    // The wish to create a conference at once ends with the refusal; otherwise the flag would
    // still be set when a later answer about rooms arrives.
    on(CONF::ROOMAVAILABLE, &Process::handleReturn_roomAvaliable, [this](const Answer& answer) {
        sendErrorOut(answer);
        wqcontext()->setCreateConf_now(false);
    });
    // Having no room is a normal case, so this handler replaces the default message with a line in
    // the log.
    on(CONF::ROOMOWNER, &Process::handleReturn_roomMyown,
       [](const Answer&) { qDebug() << "no meeting room of my own"; });
    on(CONF::ROOMINFO, &Process::handleReturn_roomInfo, [this](const Answer& answer) {
        // The flag is reset before the error signal, so a slot that runs at once already sees it
        // cleared.
        wqcontext()->setCreateConf_now(false);
        sendErrorOut(answer);
        emit pWqQorUIInterface()->sig_onConfRoominfoError();
    });
    // The window hears of the failure first, and the user then gets the reason.
    on(CONF::ROOMUPDATE, &Process::handleReturn_roomupdate, [this](const Answer& answer) {
        emit pWqQorUIInterface()->sig_onConfRoomupdateFailed();
        sendErrorOut(answer);
    });
    on(CONF::ROOMSHAREDLINK, &Process::handleReturn_confroom_share);
    on(CONF::LOCALROOMDETAIL, &Process::handle_localConfRoomDetail);
    on(CONF::LOCALROOMSEARCH, &Process::handle_localConfRoomeSearch);
}

void WqQorConfProcess::handleReturn_roomSearch(const Answer& answer)
{
    // One ordered list serves both the context and the signal, so the two can't differ in order.
    const WqConferenceRoomList rooms = orderedRooms(answer);
    wqcontext()->setMyavalibleConfRoom(rooms);
    emit pWqQorUIInterface()->sig_onConfRoomSearch(rooms);
}

void WqQorConfProcess::handleReturn_roomAvaliable(const Answer& answer)
{
    // A null pointer from value() means that the tag isn't listed, and the general signal takes
    // the answer.
    if (const auto signal = FREE_ROOM_ASKERS.value(answer.tag)) {
        emit(pWqQorUIInterface()->*signal)(orderedRooms(answer));
    } else {
        emit pWqQorUIInterface()->sig_onConfRoomAvaliable(orderedRooms(answer), answer.tag);
    }
}

void WqQorConfProcess::handleReturn_roomMyown(const Answer& answer)
{
    // These rooms are read without orderedRooms(), so no order is set on them here.
    emit pWqQorUIInterface()->sig_onMyownConfRoom(answer.result.list("data", roomOf));
}

void WqQorConfProcess::handleReturn_roomInfo(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfRoominfo(WqConferenceRoom(answer.data().toObject()));
}

QJsonObject WqQorConfProcess::room_update(const WqConferenceRoom& room)
{
    // The room's id is percent-encoded because it is part of the path: "a b" becomes "a%20b".
    const QString url = "/api/quivvel/confmgr/1.0/meetingroom/" + QString(QUrl::toPercentEncoding(room.getRoomId()));
    // The request bears the command that takeRooms() registers, which ties its answer to the
    // handlers for a room's change.
    return commonJson(CONF::ROOMUPDATE, url, "put", room.toUpdate());
}

void WqQorConfProcess::handleReturn_roomupdate(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfRoomupdate(WqConferenceRoom(answer.data().toObject()));
}

void WqQorConfProcess::handleReturn_confroom_share(const Answer& answer)
{
    // The four signals share one signature, so the content and the link must be passed in this
    // order for all of them.
    if (const auto signal = INVITATION_ASKERS.value(answer.tag)) {
        emit(pWqQorUIInterface()->*signal)(answer.data().text("content"), answer.data().text("link"));
    }
}

void WqQorConfProcess::handle_localConfRoomDetail(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onlocalConfRoomDetail(placeOf(answer.data()));
}

void WqQorConfProcess::handle_localConfRoomeSearch(const Answer& answer)
{
    const WqLocalConfRoomList places = answer.result.list("data", placeOf);
    // The context is brought up to date before the signal, so a slot that asks it for the places
    // finds the new ones.
    wqcontext()->setLocalConfRoomList(places);
    emit pWqQorUIInterface()->sig_onlocalConfRoomSearch(places);
}

void WqQorConfProcess::takeTemplates()
{
    // None of these has a refusal handler, so a refused template request shows its error, and the
    // methods below run for successes alone.
    on(CONF::TEMPLATEDETAIL, &Process::handle_confTemplateDetail);
    on(CONF::TEMPLATESEARCH, &Process::handle_confTemplateSearch);
    on(CONF::TEMPLATECREATE, &Process::handle_confTemplateCreate);
    on(CONF::TEMPLATEUPDATE, &Process::handle_confTemplateUpdate);
    on(CONF::TEMPLATEDELETE, &Process::handle_confTemplateDelete);
}

void WqQorConfProcess::handle_confTemplateDetail(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfTemplateDetail(templateOf(answer.data()));
}

void WqQorConfProcess::handle_confTemplateSearch(const Answer& answer)
{
    // The new list replaces the one in the context and is then sent on, so an empty answer empties
    // both.
    const WqConferenceList templates = answer.result.list("data", templateOf);
    wqcontext()->setConfTempList(templates);
    emit pWqQorUIInterface()->sig_onConfTemplateSearch(templates);
}

void WqQorConfProcess::handle_confTemplateCreate(const Answer& answer)
{
    WqConference created;
    // As with a new conference, the answer holds just the id, and the rest of the template stays
    // empty in this signal.
    created.setId(answer.result.text("data"));
    emit pWqQorUIInterface()->sig_onConfTemplateCreate(created);
    endTemplateChange(CONF::TEMPLATECREATE, answer);
}

void WqQorConfProcess::handle_confTemplateUpdate(const Answer& answer)
{
    emit pWqQorUIInterface()->sig_onConfTemplateUpdate(WqConference(answer.data().toObject()));
    endTemplateChange(CONF::TEMPLATEUPDATE, answer);
}

void WqQorConfProcess::handle_confTemplateDelete(const Answer& answer)
{
    // The id comes from the answer's data. The signal about the deletion goes first, and the
    // general end of the request follows.
    emit pWqQorUIInterface()->sig_onConfTemplateDelete(answer.data().text("templateid"));
    endTemplateChange(CONF::TEMPLATEDELETE, answer);
}

void WqQorConfProcess::endTemplateChange(const char* command, const Answer& answer) const
{
    // For a refusal on() emits this signal itself, but for a success it doesn't. The three
    // template changes therefore emit it here, so whoever waits for the end of a change gets it
    // once in either case.
    emit pWqQorUIInterface()->sig_onConfRequestEnded(command, answer.result.text("type"), answer.result.toObject());
}
