// The answers about meeting rooms, places and templates.

#include "business/conferencerecords.h"
#include "business/wqqorconfprocess.h"
#include "business/wqqoruiinterface.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"

#include <QDebug>

namespace CONF = QORCLOUD::CONF;

namespace {

using Facade = WqQorUIInterface;

const QMap<unsigned int, void (Facade::*)(WqConferenceRoomList)> FREE_ROOM_ASKERS{
    {RequestTag::ROOMS_FOR_CREATE, &Facade::sig_onConfRoomAvaliableForCreate},
    {RequestTag::ROOMS_FOR_GROUP, &Facade::sig_onConfRoomAvaliableForGroupCreate},
    {RequestTag::ROOMS_FOR_TEMPLATE, &Facade::sig_onConfRoomAvaliableForTemplateCreate},
    {RequestTag::ROOMS_FOR_PLACE, &Facade::sig_onConfRoomAvaliableForPlaceCreate},
    {RequestTag::ROOMS_FOR_STATUS, &Facade::sig_onConfRoomAvaliableForStatus},
};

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
    on(CONF::ROOMSEARCH, [this](const Answer& answer) {
        const WqConferenceRoomList rooms = orderedRooms(answer);
        wqcontext()->setMyavalibleConfRoom(rooms);
        emit pWqQorUIInterface()->sig_onConfRoomSearch(rooms);
    });
    on(
        CONF::ROOMOWNER,
        [this](const Answer& answer) {
            emit pWqQorUIInterface()->sig_onMyownConfRoom(answer.result.list("data", roomOf));
        },
        [](const Answer&) { qDebug() << "没有获取到我的会议室"; });
    on(
        CONF::ROOMINFO,
        [this](const Answer& answer) {
            emit pWqQorUIInterface()->sig_onConfRoominfo(WqConferenceRoom(answer.data().toObject()));
        },
        [this](const Answer& answer) {
            wqcontext()->setCreateConf_now(false);
            sendErrorOut(answer);
            emit pWqQorUIInterface()->sig_onConfRoominfoError();
        });
    on(
        CONF::ROOMUPDATE,
        [this](const Answer& answer) {
            emit pWqQorUIInterface()->sig_onConfRoomupdate(WqConferenceRoom(answer.data().toObject()));
        },
        [this](const Answer& answer) {
            emit pWqQorUIInterface()->sig_onConfRoomupdateFailed();
            sendErrorOut(answer);
        });
    on(CONF::ROOMSHAREDLINK, [this](const Answer& answer) {
        if (const auto signal = INVITATION_ASKERS.value(answer.tag)) {
            emit(pWqQorUIInterface()->*signal)(answer.data().text("content"), answer.data().text("link"));
        }
    });
}

void WqQorConfProcess::takeFreeRooms()
{
    on(
        CONF::ROOMAVAILABLE,
        [this](const Answer& answer) {
            const bool noWarning = answer.tag == RequestTag::ROOMS_WITHOUT_WARNING;
            if (answer.tag == RequestTag::NONE || noWarning) {
                emit pWqQorUIInterface()->sig_onConfRoomAvaliable(orderedRooms(answer), noWarning);
            } else if (const auto signal = FREE_ROOM_ASKERS.value(answer.tag)) {
                emit(pWqQorUIInterface()->*signal)(orderedRooms(answer));
            }
        },
        [this](const Answer& answer) {
            sendErrorOut(answer);
            wqcontext()->setCreateConf_now(false);
            emit pWqQorUIInterface()->sig_onConfRoomAvaliableFailed();
        });
}

void WqQorConfProcess::takePlaces()
{
    on(CONF::LOCALROOMDETAIL,
       [this](const Answer& answer) { emit pWqQorUIInterface()->sig_onlocalConfRoomDetail(placeOf(answer.data())); });
    on(CONF::LOCALROOMSEARCH, [this](const Answer& answer) {
        const WqLocalConfRoomList places = answer.result.list("data", placeOf);
        wqcontext()->setLocalConfRoomList(places);
        emit pWqQorUIInterface()->sig_onlocalConfRoomSearch(places);
    });
}

void WqQorConfProcess::takeTemplates()
{
    // The lists follow the pushes; whoever changed a template hears here that it is done.
    const auto onChange = [this](const char* command, const Take& announce) {
        on(command, [this, command, announce](const Answer& answer) {
            announce(answer);
            emit pWqQorUIInterface()->sig_onConfRequestEnded(command, answer.result.text("type"),
                                                             answer.result.toObject());
        });
    };
    onChange(CONF::TEMPLATEUPDATE, [this](const Answer& answer) {
        emit pWqQorUIInterface()->sig_onConfTemplateUpdate(WqConference(answer.data().toObject()));
    });
    onChange(CONF::TEMPLATECREATE, [this](const Answer& answer) {
        WqConference created;
        created.setId(answer.result.text("data"));
        emit pWqQorUIInterface()->sig_onConfTemplateCreate(created);
    });
    onChange(CONF::TEMPLATEDELETE, [this](const Answer& answer) {
        emit pWqQorUIInterface()->sig_onConfTemplateDelete(answer.data().text("templateid"));
    });
    on(CONF::TEMPLATEDETAIL,
       [this](const Answer& answer) { emit pWqQorUIInterface()->sig_onConfTemplateDetail(templateOf(answer.data())); });
    on(CONF::TEMPLATESEARCH, [this](const Answer& answer) {
        const WqConferenceList templates = answer.result.list("data", templateOf);
        wqcontext()->setConfTempList(templates);
        emit pWqQorUIInterface()->sig_onConfTemplateSearch(templates);
    });
}
