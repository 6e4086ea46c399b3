#include "ui/MainUI/conferencelistwidget.h"

#include "business/sessionneeds.h"
#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "tools/clockwatch.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqtoolbtn.h"
#include "ui/ScheduleUI/conferencehistorywgt.h"
#include "ui/ScheduleUI/confsearchtrvw.h"
#include "ui/ScheduleUI/instantconference.h"
#include "ui/ScheduleUI/preconditions.h"

#include <algorithm>
#include <QDateTime>
#include <QPushButton>
#include <QStackedWidget>

namespace CONF = QORCLOUD::CONF;

namespace {

/// The service's clock may be a little behind.
double latestEnd()
{
    return double(QDateTime::currentMSecsSinceEpoch() - 60'000);
}

WqToolBtn* toolButton(const char* name, WqToolBtnType type)
{
    auto* button = new WqToolBtn;
    button->setFixedSize(80, 90);
    WqCustomStyle::setFont(button, FontSize12);
    button->setBtnType(type);
    button->setObjectName(name);
    return button;
}

template<class Entry, class Getter>
QList<Entry> without(QList<Entry> records, Getter idOf, const QString& id)
{
    const auto goes = [&](const Entry& record) { return (record.*idOf)() == id; };
    records.erase(std::remove_if(records.begin(), records.end(), goes), records.end());
    return records;
}

} // namespace

ConferenceListWidget::ConferenceListWidget(QWidget* parent)
    : QWidget(parent)
    , m_pages(Form::named<QStackedWidget>("stackedWidget"))
    , m_instantButton(toolButton("instantConfBtn", ToolBtn_NewConf))
    , m_joinButton(toolButton("joinConfBtn", ToolBtn_JoinConf))
    , m_confTree(Form::named<ConfSideTrvw>("wgtConfTree"))
    , m_roomTree(Form::named<ConfSideTrvw>("confRoomListTrvw"))
    , m_searchTree(Form::named<ConfSearchTrvw>("confSearchPage"))
    , m_endsAskedUntil(latestEnd())
{
    m_confListPage = makeConfListPage();
    m_pages->addWidget(m_confListPage);
    m_pages->addWidget(m_roomTree);
    m_pages->addWidget(m_searchTree);
    Form::fill(this, {m_pages});
    m_confTree->setEmptyTipString(tr("No scheduled conference"));
    m_roomTree->setGroups({ConfRow::roomGroup({}), ConfRow::templateGroup({}), ConfRow::placeGroup({})});
    initConnections();
    connectRoomList();
}

QWidget* ConferenceListWidget::makeConfListPage()
{
    WqToolBtn* schedule = toolButton("scheduleConfBtn", ToolBtn_ScheduleConf);
    connect(schedule, &QAbstractButton::clicked, this, [] {
        if (checkConnected()) {
            emit WqConnectManager::Instance()->sig_showCreateConferenceWgt();
        }
    });
    QWidget* tools = Form::row({nullptr, m_instantButton, nullptr, m_joinButton, nullptr, schedule, nullptr}, 0);
    tools->setObjectName("conferenceToolPanel");
    tools->layout()->setContentsMargins(0, 8, 0, 4);

    auto* history = Form::text<QPushButton>("historyLink", QObject::tr("History Confs"));
    history->setIcon(QIcon(":/Basic/QrcFile/Basic/icon_arrow_right.svg"));
    history->setIconSize({10, 12});
    history->setLayoutDirection(Qt::RightToLeft); // The arrow follows the words.
    history->setCursor(Qt::PointingHandCursor);
    connect(history, &QAbstractButton::clicked, this, [] {
        if (checkConnected()) {
            ConferenceHistoryWgt::open();
        }
    });
    return Form::column({tools, m_confTree, history}, 0);
}

void ConferenceListWidget::initConnections()
{
    using List = ConferenceListWidget;
    const WqConnectManager* hub = WqConnectManager::Instance();
    connect(m_instantButton, &QAbstractButton::clicked, new InstantConference(this), &InstantConference::start);
    connect(m_joinButton, &QAbstractButton::clicked, hub, &WqConnectManager::sig_showJoinConferenceWgt);
    connect(m_confTree, &ConfSideTrvw::sig_reachedBottom, this, &List::slot_loadMoreConf);
    const auto* clock = new ClockWatch(this);
    connect(clock, &ClockWatch::sig_changed, this, &List::updateCurrentData);
    connect(clock, &ClockWatch::sig_looked, this, &List::askAfterEnds);
    connect(hub, &WqConnectManager::sig_needChanged, this, &List::slot_conflistIsEmpty);
    connect(hub, &WqConnectManager::sig_openConfSettingPage, this, &List::slot_switchListPage);
    connect(hub, &WqConnectManager::sig_onSetFriendsNote, this, &List::updateCurrentData);

    for (const ConfSideTrvw* tree : {m_confTree, m_roomTree, static_cast<ConfSideTrvw*>(m_searchTree)}) {
        connect(tree, &ConfSideTrvw::sig_chosen, this, &List::sig_chosen);
    }

    const WqConfCtrl* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_conflistIsEmpty, this, &List::slot_conflistIsEmpty);
    connect(meetings, &WqConfCtrl::sig_activateConf, this,
            [this](const QString& id) { setStatus(id, ConfStatus::RUNNING); });
    connect(meetings, &WqConfCtrl::sig_deActivateConf, this,
            [this](const QString& id) { setStatus(id, ConfStatus::FUTURE); });
    connect(meetings, &WqConfCtrl::sig_onConfSearchNoMore, this, [this] {
        m_confTree->setShowLoadingIcon(false);
        m_confTree->setShowBottomTip(true);
    });
    connect(meetings, &WqConfCtrl::sig_onConfSearchFailed, this, [this] {
        m_confTree->setShowLoadingIcon(false);
        slot_conflistIsEmpty();
    });
    connect(meetings, &WqConfCtrl::sig_jumpToHistoryListPage, this, [] {
        WebLink::openConsole("/myconsole?key=%1&t=%2&target=/user/conference", appContext()->token(),
                             WqConfigMgr().getTenantId());
    });
    for (const auto signal : {&WqConfCtrl::sig_joinConfSuccess, &WqConfCtrl::sig_onCallEnd}) {
        connect(meetings, signal, this, &ConferenceListWidget::showMeetingState, Qt::QueuedConnection);
    }
}

void ConferenceListWidget::connectRoomList()
{
    using List = ConferenceListWidget;
    connect(m_roomTree, &ConfSideTrvw::sig_confRoominfo, this, &List::slot_confRoominfo);
    connect(m_searchTree, &ConfSideTrvw::sig_confRoominfo, this, &List::slot_confRoominfo);

    WqConfCtrl* meetings = WqConfCtrl::Instance();
    connect(meetings, &WqConfCtrl::sig_onConfRoominfo, meetings, &WqConfCtrl::sig_setCurConfRoom);
    connect(meetings, &WqConfCtrl::sig_onConfTemplateCreate, this, &List::showTemplates);
    connect(meetings, &WqConfCtrl::sig_onConfTemplateSearch, this, &List::showTemplates);
    connect(meetings, &WqConfCtrl::sig_onlocalConfRoomSearch, this, &List::slot_insertLocalConfRoomList);
    connect(meetings, &WqConfCtrl::sig_onConfPlaceUpdateNotify, this,
            [meetings] { emit meetings->sig_localConfRoomSearch(); });
    connect(meetings, &WqConfCtrl::sig_onConfPlaceCreateNotify, this,
            [this](const WqLocalConfRoom& place) { replacePlace(place.getId(), {place}); });
    connect(meetings, &WqConfCtrl::sig_onConfPlaceDelNotify, this, [this](const QString& id) { replacePlace(id, {}); });
}

void ConferenceListWidget::setConfList(const WqConferenceList& list)
{
    m_confTree->setShowLoadingIcon(false);
    m_conferences.clear();
    for (const WqConference& conference : list) {
        if (conference.getStatus() != ConfStatus::FINISHED) {
            m_conferences.insert(conference.getId(), ConfRow::entryOf(conference));
        }
    }
    showConferences();
}

void ConferenceListWidget::insertConf(const WqConference& conference)
{
    if (conference.getStatus() == ConfStatus::FINISHED) {
        deleteConf(conference);
        return;
    }
    m_conferences.insert(conference.getId(), ConfRow::entryOf(conference));
    showConferences();
    if (m_confTree->chosen().id.isEmpty() && treeInFront() == m_confTree) {
        slot_toSelectId();
    }
}

void ConferenceListWidget::deleteConf(const WqConference& conference)
{
    m_conferences.remove(conference.getId());
    showConferences();
}

void ConferenceListWidget::expandClassification(const QString& name)
{
    m_confTree->expandClassification(name);
}

void ConferenceListWidget::showConferences()
{
    const WqClassificationPtr root = ConfRow::byDay(m_conferences.values(), ConfRow::EarliestFirst);
    root->addChildByOrder(ConfRow::lastRow(ConfRow::LOADING, {}));
    m_confTree->insertConfs(root);
    m_searchTree->refreshSearchResult();
    slot_conflistIsEmpty();
}

void ConferenceListWidget::slot_conflistIsEmpty()
{
    m_confTree->setOpenEmptyTip(m_conferences.isEmpty() &&
                                SessionNeeds::state(Need::Conferences) == Qor::NeedState::Had);
    if (m_isConfListPage) {
        emit WqConfCtrl::Instance()->sig_ifConflistEmpty(m_conferences.isEmpty());
    }
}

void ConferenceListWidget::slot_loadMoreConf()
{
    if (m_confTree->isLoading() || !appContext()->getServerConnectedStatus()) {
        return;
    }
    m_confTree->setShowLoadingIcon(true);
    const PeriodWithTimestamp range = appContext()->getConfSearchRange();
    emit WqConfCtrl::Instance()->sig_confSearchWithLimit(
        range.start, range.end, ConfRow::PAGE_SIZE, appContext()->confPageOffset(), true, false, RequestTag::NEXT_PAGE);
}

/// Nobody reports the end of a conference that nobody came to. Another one may go on, so each end is asked after once.
void ConferenceListWidget::askAfterEnds()
{
    const double before = std::exchange(m_endsAskedUntil, latestEnd());
    const auto hasEnded = [&](const ConfRow::Conference& conference) {
        const double end = ConfRow::endOf(*conference);
        return end > before && end <= m_endsAskedUntil;
    };
    if (appContext()->getServerConnectedStatus() &&
        std::any_of(m_conferences.cbegin(), m_conferences.cend(), hasEnded)) {
        emit sig_outdated();
    }
}

void ConferenceListWidget::setStatus(const QString& id, const char* status)
{
    WqConference conference = appContext()->getConfById(id);
    if (conference.getId().isEmpty()) {
        return;
    }
    conference.setStatus(status);
    appContext()->putConf(conference);
    updateConf(conference);
    if (id == appContext()->getCurShowDetailId()) {
        slot_toSelectId();
    }
}

void ConferenceListWidget::showMeetingState()
{
    const bool isInMeeting = WqConfCtrl::Instance()->getSdkIsRunning();
    m_instantButton->setBtnType(isInMeeting ? ToolBtn_ReturnConf : ToolBtn_NewConf);
    m_joinButton->setEnabled(!isInMeeting);
    m_confTree->viewport()->update();
}

void ConferenceListWidget::showGroup(const WqClassificationPtr& group)
{
    m_roomTree->insertClassification(group);
    m_searchTree->refreshSearchResult();
    if (!m_isConfListPage) {
        slot_toSelectId();
    }
}

void ConferenceListWidget::setConfRoomList(const WqConferenceRoomList& rooms)
{
    WqConferenceRoomList entries;
    for (const WqConferenceRoom& room : rooms) {
        entries.append(ConfRow::entryOf(room));
    }
    appContext()->setMyavalibleConfRoom(entries);
    initConfRoomToSelectId();
    showGroup(ConfRow::roomGroup(entries));
}

void ConferenceListWidget::deleteConfRoom(const QString& roomId)
{
    setConfRoomList(without(appContext()->getMyavalibleConfRoom(), &WqConferenceRoom::getRoomId, roomId));
}

void ConferenceListWidget::showTemplates()
{
    showGroup(ConfRow::templateGroup(appContext()->getConfTempList()));
}

void ConferenceListWidget::deleteConfTemp(const QString& id)
{
    showGroup(ConfRow::templateGroup(without(appContext()->getConfTempList(), &WqConference::getId, id)));
}

void ConferenceListWidget::slot_insertLocalConfRoomList(const WqLocalConfRoomList& places)
{
    const WqClassificationPtr group = ConfRow::placeGroup(places);
    QMap<QString, WqLocalConfRoom> byDevice;
    for (const WqLocalConfRoom& place : places) {
        for (const QString& deviceId : place.getDeviceIds()) {
            byDevice.insert(deviceId, place);
        }
    }
    appContext()->setLocalConfRoomList(places);
    appContext()->setWqLocalConfRoomListMap({{group->getName(), group}});
    appContext()->setDev_ConfPlaceMap(byDevice);
    showGroup(group);
}

void ConferenceListWidget::replacePlace(const QString& id, const WqLocalConfRoomList& by)
{
    slot_insertLocalConfRoomList(without(appContext()->getLocalConfRoomList(), &WqLocalConfRoom::getId, id) + by);
}

void ConferenceListWidget::updateCurrentData()
{
    setConfRoomList(appContext()->getMyavalibleConfRoom());
    setConfList(appContext()->getWqconfList());
    if (m_isConfListPage) {
        slot_toSelectId();
    }
}

void ConferenceListWidget::slot_confRoominfo(const QString& roomId)
{
    appContext()->enqueueRequest(CONF::ROOMINFO, m_roomInfoRequestId);
    emit WqConfCtrl::Instance()->sig_confRoominfo(roomId);
}

ConfSideTrvw* ConferenceListWidget::treeOfTab() const
{
    return m_isConfListPage ? m_confTree : m_roomTree;
}

ConfSideTrvw* ConferenceListWidget::treeInFront() const
{
    return m_isSearching ? m_searchTree : treeOfTab();
}

void ConferenceListWidget::setToSelectId(const QString& kind, const QString& id)
{
    (kind == ConfRow::CONFERENCE ? m_confTree : m_roomTree)->setToSelectId(kind, id);
}

void ConferenceListWidget::initConfToSelectId(const QString& preferredId)
{
    if (!m_confTree->chosen().id.isEmpty() || m_conferences.isEmpty()) {
        return;
    }
    const auto distance = [now = double(QDateTime::currentMSecsSinceEpoch())](const ConfRow::Conference& conference) {
        return std::pair(qAbs(conference->getStartTime() - now), conference->getOrder());
    };
    const auto nearest =
        std::min_element(m_conferences.cbegin(), m_conferences.cend(),
                         [&](const auto& one, const auto& other) { return distance(one) < distance(other); });
    setToSelectId(ConfRow::CONFERENCE, m_conferences.contains(preferredId) ? preferredId : nearest.key());
}

void ConferenceListWidget::initConfRoomToSelectId()
{
    if (m_roomTree->chosen().id.isEmpty()) {
        setToSelectId(ConfRow::ROOM, appContext()->getMyConfRoom().getRoomId());
    }
}

void ConferenceListWidget::slot_toSelectId()
{
    ConfSideTrvw* tree = m_searchTree->chosen().id.isEmpty() ? treeOfTab() : m_searchTree;
    if (!tree->toSelectId()) {
        emit WqConfCtrl::Instance()->sig_ifConflistEmpty(true);
    }
}

void ConferenceListWidget::slot_switchListPage(bool showsRooms)
{
    m_isConfListPage = !showsRooms;
    m_isSearching = false;
    m_searchTree->seachTextChanged({}, m_isConfListPage);
    showPage();
    slot_toSelectId();
}

void ConferenceListWidget::searchTextChanged(const QString& text)
{
    const ConfSideTrvw::Key hit = m_searchTree->chosen();
    m_isSearching = !text.isEmpty();
    m_searchTree->seachTextChanged(text, m_isConfListPage);
    showPage();
    if (!hit.id.isEmpty() && m_searchTree->chosen().id.isEmpty()) {
        // What the user has found stays on the page.
        setToSelectId(hit.kind, hit.id);
        slot_toSelectId();
    }
}

void ConferenceListWidget::showHit()
{
    if (m_isSearching && isVisible()) {
        m_searchTree->toSelectId();
    }
}

void ConferenceListWidget::showPage()
{
    m_pages->setCurrentWidget(treeInFront() == m_confTree ? m_confListPage : treeInFront());
}
