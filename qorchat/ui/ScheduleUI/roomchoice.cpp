#include "ui/ScheduleUI/roomchoice.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/CustomUI/wqconfroompopupdelegate.h"

#include <algorithm>
#include <QListView>
#include <utility>

namespace CONF = QORCLOUD::CONF;

namespace {

const QString PLACEHOLDER_ID = "emptyConfRoom";

WqConferenceRoomList withMode(const WqConferenceRoomList& rooms, const QString& mode)
{
    WqConferenceRoomList found;
    std::copy_if(rooms.begin(), rooms.end(), std::back_inserter(found),
                 [&](const WqConferenceRoom& room) { return room.getMode() == mode; });
    return found;
}

template<class Test>
int indexWhere(const WqConferenceRoomList& rooms, Test test)
{
    const auto found = std::find_if(rooms.begin(), rooms.end(), test);
    return found == rooms.end() ? -1 : int(found - rooms.begin());
}

int indexOf(const WqConferenceRoomList& rooms, const QString& id)
{
    return indexWhere(rooms, [&](const WqConferenceRoom& room) { return room.getRoomId() == id; });
}

int indexOfSize(const WqConferenceRoomList& rooms, int limit)
{
    return indexWhere(rooms, [&](const WqConferenceRoom& room) {
        return room.getMode() == RoomMode::SHARED && room.getParticipantLimit() == limit;
    });
}

WqConferenceRoom placeholder()
{
    WqConferenceRoom room;
    room.setRoomId(PLACEHOLDER_ID);
    room.setTitle(RoomChoice::tr("There are no shared rooms available at the selected time"));
    room.setMode(RoomMode::SHARED);
    return room;
}

QVariantMap entryOf(const WqConferenceRoom& room)
{
    const int limit = room.getParticipantLimit();
    return {{"number", room.getRoomNumber()},
            {"limit", limit > 0 ? '(' + QString::number(limit) + RoomChoice::tr("people") + ')' : QString()},
            {"vip", room.getVip()},
            {"name", room.getDisplayName()},
            {"roomId", room.getRoomId()},
            {"available", room.availble()},
            {"mode", room.getMode()}};
}

} // namespace

RoomChoice::Window RoomChoice::seriesOf(const WqConference& series)
{
    return {qint64(series.getStartTime()), qint64(series.getDuration()), series.getCron(),
            series.getRecurrenceStartTimeTime(), series.getRecurrenceEndTime()};
}

RoomChoice::RoomChoice(QWidget* parent)
    : CComboBoxIgnoreScroll(parent)
    , m_delegate(new WqConfRoomPopupDelegate)
    , m_availability(new OwnRequest(this))
{
    setObjectName("numberCbb");
    setFixedHeight(55);
    setSizeAdjustPolicy(AdjustToMinimumContentsLengthWithIcon);
    setIgnoreWheelEvent(true);
    setMakePopupUpwards(true);
    setMaxVisibleItems(10);
    setView(new QListView);
    m_delegate->setParent(this);
    setItemDelegate(m_delegate);
    const WqConferenceRoomList bookable = appContext()->getMyavalibleConfRoom();
    setUIConfRoomList(bookable, (withMode(bookable, RoomMode::PERSONAL) + bookable).value(0).getRoomId());

    connect(m_delegate, &WqConfRoomPopupDelegate::sig_sendClickedItemData, this, &RoomChoice::slot_sendClickedItemData);
    connect(m_delegate, &WqConfRoomPopupDelegate::sig_showAllPublicConfRoom, this,
            &RoomChoice::slot_showAllPublicConfRoom, Qt::QueuedConnection);
    connect(this, QOverload<int>::of(&QComboBox::activated), this, [this](int index) {
        if (mapData(index).isEmpty()) {
            setCurrentIndex(findData(m_chosenId)); // Only a room is a choice.
        } else {
            slot_numberCbbActived();
        }
    });

    // The details are taken while they are announced, so not through a queue.
    const WqConfCtrl* controller = WqConfCtrl::Instance();
    connect(controller, &WqConfCtrl::sig_onConfRoominfo, this, &RoomChoice::slot_onConfRoominfo);
    connect(controller, &WqConfCtrl::sig_onConfRoominfoError, this, [this] {
        if (takeDetailsAnswer()) {
            emit sig_detailsFailed();
        }
    });
    connect(controller, &WqConfCtrl::sig_onConfRoomAvaliable, this, &RoomChoice::slot_onConfRoomAvaliable);
    const auto giveUp = [this] {
        m_reopensPopup = false;
        m_isUpToDate = !takeAnswer();
    };
    connect(m_availability, &OwnRequest::sig_refused, this, giveUp);
    connect(m_availability, &OwnRequest::sig_lost, this, giveUp);
}

void RoomChoice::pin(const WqConferenceRoom& room)
{
    presetRoom = room;
    const bool isMissing = !room.getRoomId().isEmpty() && indexOf(m_listed, room.getRoomId()) < 0;
    setUIConfRoomList(isMissing ? m_listed + WqConferenceRoomList{room} : m_listed, room.getRoomId());
}

void RoomChoice::setBooked(const WqConference& conference)
{
    m_bookedId = conference.getId();
    WqConferenceRoom room = appContext()->getConfRoomByID(conference.getRoomId());
    if (room.getRoomId().isEmpty()) {
        room.setRoomId(conference.getRoomId());
        room.setTitle(conference.getRoomTitle());
        room.setMode(RoomMode::SHARED);
        room.setRoomNumber(conference.getConferenceDialNumber());
        room.setParticipantLimit(conference.getParticipantLimit());
    }
    pin(room);
}

void RoomChoice::setGeneratesNumber(bool generates)
{
    m_generatesNumber = generates;
    setPaintNumber(!generates);
    m_delegate->setPaintNumber(!generates);
    if (generates && m_timeChanged && !isBookable()) {
        askAvailability(m_window, true);
    }
}

void RoomChoice::choose(const QString& roomId)
{
    setCurrentIndex(roomId.isEmpty() ? -1 : findData(roomId));
    slot_numberCbbActived();
}

void RoomChoice::chooseFirst(const WqConferenceRoomList& free)
{
    if (presetRoom.getRoomId().isEmpty() && withMode(m_listed, RoomMode::PERSONAL).isEmpty()) {
        const WqConferenceRoomList rooms = free.isEmpty() ? WqConferenceRoomList{placeholder()} : free;
        setUIConfRoomList(rooms, rooms.first().getRoomId());
    }
    slot_numberCbbActived();
}

WqConferenceRoom RoomChoice::getCurConfroom() const
{
    return m_listed.value(indexOf(m_listed, currentData().toString()));
}

bool RoomChoice::isBookable() const
{
    const WqConferenceRoom room = getCurConfroom();
    return !room.getRoomId().isEmpty() && room.getRoomId() != PLACEHOLDER_ID && room.availble();
}

void RoomChoice::slot_numberCbbActived()
{
    const WqConferenceRoom room = getCurConfroom();
    m_chosenId = room.getRoomId();
    if (appContext()->getConfRoomByID(room.getRoomId()).getRoomId().isEmpty()) {
        emit sig_roomDetails(room); // The service would tell no more.
        return;
    }
    appContext()->enqueueRequest(CONF::ROOMINFO, roomInfoRequestId);
    emit WqConfCtrl::Instance()->sig_confRoominfo(room.getRoomId());
    emit sig_choiceChanged();
}

bool RoomChoice::takeDetailsAnswer()
{
    return !appContext()->dequeueRequest(CONF::ROOMINFO, roomInfoRequestId).isNull();
}

void RoomChoice::slot_onConfRoominfo(const WqConferenceRoom& room)
{
    if (!takeDetailsAnswer()) {
        return;
    }
    const int index = indexOf(m_listed, currentData().toString());
    if (index >= 0 && m_listed.at(index).getRoomId() == room.getRoomId()) {
        const bool isFree = m_listed.at(index).availble();
        m_listed[index] = room;
        m_listed[index].setAvailble(isFree);
        emit sig_roomDetails(room);
    }
}

void RoomChoice::askAvailability(const Window& window, bool timeChanged)
{
    m_window = window;
    m_timeChanged = m_timeChanged || timeChanged;
    if (m_step == Idle) {
        ask(AwaitsOffered);
    } else {
        m_isOutdated = true;
    }
}

void RoomChoice::ask(Step step)
{
    m_step = step;
    m_isUpToDate = true;
    const bool oneOfEachSize = step == AwaitsOffered && !showAllPublicRooms;
    const qint64 end = m_window.start + m_window.duration;
    const unsigned int tag = m_availability->begin();
    WqConfCtrl* controller = WqConfCtrl::Instance();
    if (m_window.cron.isEmpty()) {
        emit controller->sig_confRoomAvaliable(m_window.start, end, oneOfEachSize, m_bookedId, tag);
    } else {
        emit controller->sig_confRoomAvaliableRecurr(m_window.start, end, m_window.firstDay, m_window.lastDay,
                                                     m_window.cron, oneOfEachSize, m_bookedId, tag);
    }
}

bool RoomChoice::takeAnswer()
{
    m_step = Idle;
    if (!std::exchange(m_isOutdated, false)) {
        return true;
    }
    ask(AwaitsOffered);
    return false;
}

void RoomChoice::slot_onConfRoomAvaliable(const WqConferenceRoomList& rooms, unsigned int tag)
{
    const Step step = m_step;
    if (!m_availability->hasTag(tag) || !takeAnswer()) {
        return;
    }
    if (step == AwaitsOffered) {
        availableRooms = rooms;
        ask(AwaitsFree);
        return;
    }
    rebuild(rooms);
    if (std::exchange(m_reopensPopup, false)) {
        showPopup();
    }
}

void RoomChoice::slot_showAllPublicConfRoom()
{
    showAllPublicRooms = true;
    if (m_window.duration > 0) {
        m_reopensPopup = true;
        askAvailability(m_window, true);
    }
    setUIConfRoomList(WqConferenceRoomList(m_listed), m_chosenId);
}

void RoomChoice::rebuild(const WqConferenceRoomList& free)
{
    const WqConferenceRoomList shared = withMode(availableRooms, RoomMode::SHARED);
    WqConferenceRoomList rooms = withMode(appContext()->getMyavalibleConfRoom(), RoomMode::PERSONAL) + shared;
    WqConferenceRoom chosen = getCurConfroom();
    const bool isShared = chosen.getMode() == RoomMode::SHARED;
    const bool isFree = indexOf(free, chosen.getRoomId()) >= 0;
    const bool isPinned = !presetRoom.getRoomId().isEmpty();
    const bool mayChange = m_timeChanged ? m_generatesNumber : !isPinned;

    if (chosen.getRoomId() == PLACEHOLDER_ID || (isShared && !isFree && mayChange && !shared.isEmpty())) {
        const int sameSize = indexOfSize(shared, chosen.getParticipantLimit());
        chosen = shared.value(qMax(sameSize, 0), rooms.value(0));
    } else if (!chosen.getRoomId().isEmpty() && indexOf(rooms, chosen.getRoomId()) < 0) {
        const int sameSize = indexOfSize(rooms, chosen.getParticipantLimit());
        if (isShared && isFree && !showAllPublicRooms && sameSize >= 0) {
            rooms[sameSize] = chosen;
        } else if (isFree || isPinned || !rooms.isEmpty()) {
            rooms.append(chosen);
        }
    }
    for (WqConferenceRoom& room : rooms) {
        room.setAvailble(indexOf(free, room.getRoomId()) >= 0);
    }
    if (rooms.isEmpty()) {
        chosen = placeholder();
        rooms = {chosen};
    }
    setUIConfRoomList(rooms, chosen.getRoomId());
}

void RoomChoice::setUIConfRoomList(const WqConferenceRoomList& rooms, const QString& chosenId)
{
    m_listed = rooms;
    clear();
    const auto addRooms = [this](const WqConferenceRoomList& group) {
        for (const WqConferenceRoom& room : group) {
            addItem(room.getDisplayName(), entryOf(room));
        }
    };
    const WqConferenceRoomList personal = withMode(rooms, RoomMode::PERSONAL);
    const WqConferenceRoomList shared = withMode(rooms, RoomMode::SHARED);
    const bool hasSharedHeader = !shared.isEmpty() && !showAllPublicRooms;
    if (!personal.isEmpty()) {
        addItem(tr("Personal conference room"), "group_0");
        addRooms(personal);
    }
    if (!personal.isEmpty() && !shared.isEmpty()) {
        addItem(QString(), "%-%");
    }
    if (hasSharedHeader) {
        addItem(tr("Shared conference room"), "group_1");
    }
    addRooms(shared);
    if (hasSharedHeader) {
        addItem(tr("All available shared conference rooms"), "btn_1");
    }
    m_chosenId = chosenId;
    setCurrentIndex(chosenId.isEmpty() ? -1 : findData(chosenId));
    setEnabled(chosenId != PLACEHOLDER_ID);
    emit sig_choiceChanged();
}
