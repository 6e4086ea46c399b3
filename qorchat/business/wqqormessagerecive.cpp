/*
 * Reports from the service come in through dispath_Quivvel(), which finds a handler by the event's
 * family and runs it once for each element of the data. The chat, conference, device and directory
 * families then choose again by the element's own "event". Handlers change the shared context
 * first and then tell the facade through its signals. News of the directory is thinned out by a
 * pause, and live chat messages wait in a list behind a gate with a time limit, so both timers
 * belong to the state that the handlers share.
 */
#include "business/wqqormessagerecive.h"

#include "business/wqqoruiinterface.h"
#include "common/wqappcontext.h"
#include "filemanager/wqhttpdownloader.h"
#include "tools/jsonreader.h"

#include <algorithm>
#include <chrono>
#include <QDebug>
#include <QJsonDocument>
#include <QTimer>
#include <utility>

namespace {

/// An administrator's tool may change hundreds of people in a row.
constexpr std::chrono::seconds DIRECTORY_PAUSE(1);

} // namespace

WqQorMessageRecive::WqQorMessageRecive(QObject* parent)
    : QObject(parent)
    , m_holdLimit(new QTimer(this))
    , m_directoryPause(new QTimer(this))
{
    iniQuivvelHandle();
    // This timer repeats by nature. It ends because openGate() runs processMsg(), which stops it
    // once the gate is open.
    connect(m_holdLimit, &QTimer::timeout, this, &WqQorMessageRecive::openGate);
    m_directoryPause->setSingleShot(true);
    m_directoryPause->setInterval(DIRECTORY_PAUSE);
    connect(m_directoryPause, &QTimer::timeout, this, &WqQorMessageRecive::lookAfterDirectory);
    // It never gets a file.
    connect(new WqHttpDownloader(this), &WqHttpDownloader::sig_downloadFinished, this,
            &WqQorMessageRecive::slot_onDownLoadFinished);
}

void WqQorMessageRecive::slot_onDownLoadFinished(bool ok, const QString&)
{
    if (ok) {
        emit pWqQorUIInterface()->sig_onAvatarOk();
    } else {
        qDebug() << "a picture couldn't be fetched";
    }
}

void WqQorMessageRecive::iniQuivvelHandle()
{
    // The values are pointers to members, so a handler needs no registration beyond its row here,
    // but it must have the signature of Take.
    m_families = {
        {"addressbook_contactrequest", &WqQorMessageRecive::onRequest},
        {"addressbook_contactrequest_agree", &WqQorMessageRecive::onAgree},
        {"addressbook_contactrequest_delete", &WqQorMessageRecive::onDel},
        {"addressbook_change_me", &WqQorMessageRecive::onAddressbook_change_me},
        {"confmanager_event", &WqQorMessageRecive::onConf},
        {"chatmanager_event", &WqQorMessageRecive::onChatManagerChange},
        {"devicemgr_event", &WqQorMessageRecive::onDevice},
        {"authmgr_event", &WqQorMessageRecive::onAuthmgrEvent},
        {"trans_proxy_event", &WqQorMessageRecive::onTranProxyEvent},
        {"addressbook_delgroup", &WqQorMessageRecive::onAddressbook_delgroup},
        {"addressbook_addgroup", &WqQorMessageRecive::onAddressbook_addgroup},
        {"addressbook_addgroup_me", &WqQorMessageRecive::onAddressbook_addgroup_me},
        {"addressbook_delgroup_me", &WqQorMessageRecive::onAddressbook_delgroup_me},
        {"quivvel_whiteboard_event", &WqQorMessageRecive::onQuivvel_whiteboard_event},
    };
}

void WqQorMessageRecive::dispath_Quivvel(const QString& type, const QString& data)
{
    if (!type.contains('/')) {
        return;
    }
    // Section 1 is what follows the first slash: "a/devicemgr_event/b" and "/devicemgr_event" both
    // give "devicemgr_event".
    const QString family = type.section('/', 1, 1);
    // An unknown family yields a null pointer to member, which the check below relies on.
    const Take take = m_families.value(family);
    if (!take) {
        qDebug() << "no handler for" << family;
        return;
    }
    // Text that isn't a JSON array, even a single object, becomes an empty array, and no handler
    // runs. An element that isn't an object still reaches the handler, as an empty one.
    const QJsonArray elements = QJsonDocument::fromJson(data.toUtf8()).array();
    for (const QJsonValue& element : elements) {
        (this->*take)(element.toObject());
    }
}

void WqQorMessageRecive::onChatManagerChange(const JsonReader& event)
{
    static const QMap<QString, Take> takers{
        {"create-direct-room", &WqQorMessageRecive::onCreateDirectRoom},
        {"receive-create-direct-room", &WqQorMessageRecive::onReceiveCreateDirectRoom},
        {"send-message", &WqQorMessageRecive::onSendMessage},
        {"receive-message", &WqQorMessageRecive::onReceiveMessage},
        {"withdraw-message", &WqQorMessageRecive::onWithdrawMessage},
        {"receive-withdraw-message", &WqQorMessageRecive::onReceiveWithdrawMessage},
        {"confirm-message", &WqQorMessageRecive::onConfirmMessage},
        {"get-room-list", &WqQorMessageRecive::onGetRoomList},
        {"get-room-info", &WqQorMessageRecive::onGetRoomInfo},
        {"load-missed-messages", &WqQorMessageRecive::onLoadMissedMessages},
        {"get-offline-messages", &WqQorMessageRecive::onGetOfflineMessages},
        {"set-room-profile", &WqQorMessageRecive::onSetRoomProfile},
        {"room-change-announcement-update", &WqQorMessageRecive::onGroupAnnouncementChanged},
        {"room-change-invitation-mode-update", &WqQorMessageRecive::onGroupInvitationModeChanged},
        {"room-change-name-update", &WqQorMessageRecive::onGroupNameChanged},
        {"room-change-role-add-owner", &WqQorMessageRecive::onGroupOwnerChanged},
        {"room-change-encrypted-update", &WqQorMessageRecive::onGroupEncryptedChanged},
    };
    // A profile's event carries more than its name.
    const QString name = event.text("event");
    // A name that merely contains "set-room-profile" is cut down to that key, since the lookup
    // needs an exact match. Other unknown names are dropped without a word.
    if (const Take take = takers.value(name.contains("set-room-profile") ? "set-room-profile" : name)) {
        (this->*take)(event);
    }
}

void WqQorMessageRecive::onDevice(const JsonReader& event)
{
    const QString name = event.text("event");
    const WqLocalConfRoom room(event.toObject());
    // This list is a copy. Changes count only once setLocalConfRoomList() has put it back, which
    // happens before the signal so that listeners find the new state.
    WqLocalConfRoomList rooms = wqcontext()->getLocalConfRoomList();
    const auto known = std::find_if(rooms.begin(), rooms.end(),
                                    [&room](const WqLocalConfRoom& other) { return other.getId() == room.getId(); });
    // Worked out before the list is touched, because append() and erase() may leave the iterator
    // invalid.
    const bool isKnown = known != rooms.end();
    if (name == "devicemgr_localroom_create") {
        // A room reported as new twice is replaced, so the list holds no second entry with its id.
        if (isKnown) {
            *known = room;
        } else {
            rooms.append(room);
        }
        wqcontext()->setLocalConfRoomList(rooms);
        emit pWqQorUIInterface()->sig_onConfPlaceCreateNotify(room);
    } else if (name == "devicemgr_localroom_change") {
        // A change to a room that isn't listed adds nothing, yet it is still announced.
        if (isKnown) {
            *known = room;
        }
        wqcontext()->setLocalConfRoomList(rooms);
        emit pWqQorUIInterface()->sig_onConfPlaceUpdateNotify(room);
    } else if (name == "devicemgr_localroom_delete") {
        // Erasing end() would be undefined, so an unlisted room only gets its signal.
        if (isKnown) {
            rooms.erase(known);
        }
        wqcontext()->setLocalConfRoomList(rooms);
        emit pWqQorUIInterface()->sig_onConfPlaceDelNotify(room.getId());
    }
}

void WqQorMessageRecive::onAuthmgrEvent(const JsonReader& event)
{
    if (event.text("event") == "department_change") {
        announceDirectory();
    }
}

void WqQorMessageRecive::onTranProxyEvent(const JsonReader& event)
{
    if (event.text("event") != "user_info_change") {
        return;
    }
    // Must leave the pause running, as it does in either case: the ids collected below are looked
    // up only when it ends.
    announceDirectory();
    const bool isDeletion = event.text("action") == "user-delete";
    for (const QString& id : event.texts("userIds")) {
        if (isDeletion) {
            wqcontext()->delFavorte(id);
            wqcontext()->delPerson(id);
            emit pWqQorUIInterface()->sig_onDelFavorite(id);
        } else {
            // A set, so somebody who changes several times within the pause is looked up once.
            m_changedUsers.insert(id);
        }
    }
}

void WqQorMessageRecive::announceDirectory()
{
    // With changes at 0, 0.3 and 0.6 seconds, the first is told at once. The other two only set
    // the flag, and lookAfterDirectory() tells them together at 1 second.
    m_hasDirectoryChanged = m_directoryPause->isActive();
    if (!m_hasDirectoryChanged) {
        emit pWqQorUIInterface()->sig_onDepartmentChanged();
        m_directoryPause->start();
    }
}

void WqQorMessageRecive::lookAfterDirectory()
{
    auto* facade = pWqQorUIInterface();
    if (std::exchange(m_hasDirectoryChanged, false)) {
        emit facade->sig_onDepartmentChanged();
    }
    // Taking the set out leaves an empty one behind, so ids that arrive during the work below wait
    // for the next pause and don't disturb the loop.
    const QSet<QString> changed = std::exchange(m_changedUsers, {});
    const auto rooms = wqcontext()->allRoomMap();
    for (const QString& id : changed) {
        // The user's own record has its own request. Others are looked up only if they are a known
        // person or have a direct room here.
        if (id == wqcontext()->currentUserID()) {
            facade->slot_mySelfDetailInfo();
        } else if (wqcontext()->getPersonByID(id) || rooms.contains(directRoomWith(id))) {
            facade->slot_lookUpUser(id);
        }
    }
    // Lists of members hold the names as they were.
    for (const WqGroupPtr& group : wqcontext()->getAllGroup()) {
        // any_of asks for a group's members once, however many of them have changed. With nobody
        // changed, no group is asked for.
        if (std::any_of(changed.begin(), changed.end(), [&](const QString& id) { return group->haveMember(id); })) {
            facade->slot_groupGetUserofRoomsfromSearver(group->getId());
        }
    }
}

void WqQorMessageRecive::onQuivvel_whiteboard_event(const JsonReader& event)
{
    emit pWqQorUIInterface()->sig_onWhiteboardNotify(event.toObject());
}

void WqQorMessageRecive::setIsOfflineMsgFinish(bool finished)
{
    // Only the atomic flag is touched, since the list and the timer have no protection against
    // other threads. Messages already held pass at the next processMsg(), brought on by a new
    // message or by the hold limit.
    m_isOfflineMsgFinish = finished;
}
