/*
 * Shows grouped conferences, rooms, templates or places and turns the choice of a row into a
 * request for its details. A choice by mouse, key or toSelectId ends in slot_itemLeftBtnClicked,
 * which remembers the row's kind and id, announces it and then asks for what suits its kind. A
 * filling resets the model, so no index outlives it: refill puts selection, folding and scroll
 * position back from remembered ids. Meanwhile m_isRefilling keeps currentChanged and onScrolled
 * from taking these steps for the user's.
 */
#include "ui/ScheduleUI/confsidetrvw.h"

#include "common/requesttags.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/ScheduleUI/confsidetreeitemdelegate.h"
#include "ui/ScheduleUI/confsidetreemodel.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QScopedValueRollback>
#include <QScrollBar>

namespace {

using Model = ConfSideTreeModel;
using Action = std::function<void()>;
using Request = void (WqConfCtrl::*)(QString id, QString start, unsigned int tag);

// An invalid index gives an empty text, because QModelIndex::data then returns an empty QVariant.
// keyPressEvent and slot_itemLeftBtnClicked rely on this when they read a row before checking it.
QString textOf(const QModelIndex& index, Model::Role role)
{
    return index.data(role).toString();
}

bool isOver(const QModelIndex& index)
{
    return textOf(index, Model::Role_ConfStatus) == ConfStatus::FINISHED;
}

/// The request holds the row's values, since a push may take the row away before it is sent.
Action detailsRequest(const QModelIndex& index, Request request, unsigned int tag)
{
    return [request, tag, id = textOf(index, Model::Role_Id), start = textOf(index, Model::Role_ConfStartTimeByorder)] {
        // request points to one of WqConfCtrl's signals. Calling it on the instance emits it, so
        // the same code serves sig_confInfo and sig_shortConfInfo.
        emit(WqConfCtrl::Instance()->*request)(id, start, tag);
    };
}

void joinOrLookBack(const QModelIndex& index)
{
    // A finished conference is looked up in the history. Another one is joined, but not while the
    // SDK is already running: then the click does nothing.
    if (isOver(index)) {
        detailsRequest(index, &WqConfCtrl::sig_confInfo, RequestTag::HISTORY_INFO)();
    } else if (!WqConfCtrl::Instance()->getSdkIsRunning()) {
        // The id is noted before the signal goes out, so that whoever handles the request or its
        // answer already finds it.
        appContext()->setJoinNowAfterConfInfo(textOf(index, Model::Role_Id));
        detailsRequest(index, &WqConfCtrl::sig_shortConfInfo, RequestTag::NONE)();
    }
}

/// The tags are for a conference of its own, for an occurrence, and for its series.
void addChange(QMenu* menu, const QString& name, const QModelIndex& index, Request request,
               const std::array<unsigned int, 3>& tags)
{
    // "Edit" on a conference of its own sends EDIT at once. In a series it opens a submenu, whose
    // entries send EDIT_OCCURRENCE or EDIT_SERIES.
    if (!index.data(Model::Role_IsRecurrConf).toBool()) {
        menu->addAction(name, detailsRequest(index, request, tags[0]));
        return;
    }
    QMenu* which = menu->addMenu(name);
    which->addAction(QObject::tr("Single Conference"), detailsRequest(index, request, tags[1]));
    which->addAction(QObject::tr("Series of Conferences"), detailsRequest(index, request, tags[2]));
}

void fillMenu(QMenu* menu, const QModelIndex& index)
{
    using namespace RequestTag;
    // An invitee of a conference in which the owner invites gets one entry, the number. Others can
    // copy the invitation, and a future conference can also be edited. Editing is offered to
    // invitees too, since CreateConferenceWgt::edit turns it into a MemberEdit for them; deleting
    // is left to the owner.
    const bool isOwner = textOf(index, Model::Role_OwnerId) == appContext()->currentUserID();
    if (!isOwner && textOf(index, Model::Role_ConfMode) == InviteMode::OWNER_INVITES) {
        menu->addAction(ConfSideTrvw::tr("Copy conference number to clipboard"),
                        [number = textOf(index, Model::Role_ConfRoomNumber)] {
                            QGuiApplication::clipboard()->setText(number);
                            WqMsgTip::instance()->addMsgTip(
                                ConfSideTrvw::tr("ConfRoomNumber has been copied to the clipboard"));
                        });
        return;
    }
    menu->addAction(QCoreApplication::translate("PageConference", "Copy invite information"),
                    [id = textOf(index, Model::Role_Id)] {
                        emit WqConfCtrl::Instance()->sig_sharingConfInfo(id, WqConfCtrl::SHARE_TEXT);
                    });
    if (textOf(index, Model::Role_ConfStatus) != ConfStatus::FUTURE) {
        return;
    }
    addChange(menu, QCoreApplication::translate("PageConference", "Edit"), index, &WqConfCtrl::sig_confInfo,
              {EDIT, EDIT_OCCURRENCE, EDIT_SERIES});
    if (isOwner) {
        addChange(menu, QCoreApplication::translate("PageConference", "Delete"), index, &WqConfCtrl::sig_shortConfInfo,
                  {DELETE_CONFERENCE, DELETE_OCCURRENCE, DELETE_SERIES});
    }
}

} // namespace

ConfSideTrvw::ConfSideTrvw(QWidget* parent)
    : QTreeView(parent)
    , m_model(new ConfSideTreeModel(this))
    , m_delegate(new ConfSideTreeItemDelegate(this))
{
    setFrameStyle(QFrame::NoFrame);
    setModel(m_model);
    setItemDelegate(m_delegate);
    setHeaderHidden(true);
    setIndentation(0);
    setEditTriggers(NoEditTriggers);
    setExpandsOnDoubleClick(false);
    setItemsExpandable(false); // toggleGroup does it, and remembers.
    // Without tracking, moves would come only while a button is held, and those are the ones that
    // mouseMoveEvent drops.
    setMouseTracking(true);
    // Scroll positions thus count pixels, not rows, both in refill and in onScrolled.
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    RowPictures::keepCurrent(this);

    connect(m_delegate, &ConfSideTreeItemDelegate::sig_groupClicked, this, &ConfSideTrvw::toggleGroup);
    connect(m_delegate, &ConfSideTreeItemDelegate::sig_itemJoinBtnClicked, this, joinOrLookBack);
    connect(m_delegate, &ConfSideTreeItemDelegate::sig_itemRightBtnClicked, this,
            &ConfSideTrvw::slot_itemRightBtnClicked);
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, &ConfSideTrvw::onScrolled);
}

void ConfSideTrvw::setGroups(const QList<WqClassificationPtr>& groups)
{
    WqAddressBookOutMap byId;
    for (const WqClassificationPtr& group : groups) {
        byId.insert(group->getId(), group);
    }
    refill([&] { m_model->setDataMap(byId); });
}

void ConfSideTrvw::insertClassification(const WqClassificationPtr& group)
{
    refill([&] { m_model->insertClassification(group); });
}

void ConfSideTrvw::expandClassification(const QString& name)
{
    for (int row = 0; row < m_model->rowCount(); ++row) {
        const QModelIndex group = m_model->index(row, 0);
        if (textOf(group, Model::Role_Name) == name) {
            // Taking the id out of the set matters as much as expanding: the next refill would
            // fold the group again.
            m_foldedGroups.remove(textOf(group, Model::Role_Id));
            expand(group);
        }
    }
}

void ConfSideTrvw::refill(const std::function<void()>& change)
{
    // Resetting, selecting and scrolling below raise the same signals as the user does. The flag
    // holds until the function returns and keeps them from sending requests.
    const QScopedValueRollback refilling(m_isRefilling, true);
    const int position = verticalScrollBar()->value();
    change();
    // The reset has dropped the expanded state. Groups are open unless their id is in
    // m_foldedGroups, so everything is opened first and the exceptions are folded afterwards.
    expandAll();
    const QModelIndex row = rowOf(m_chosen);
    if (row.isValid()) {
        setCurrentIndex(row);
    } else {
        // The chosen row is gone. Forgetting it makes chosen() empty and lets toSelectId move on
        // to the first row.
        m_chosen = {};
    }
    for (const QString& id : std::as_const(m_foldedGroups)) {
        // An id whose group is absent stays in the set, so the group is folded again if a later
        // refill brings it back.
        collapse(m_model->find(ConfRow::GROUP, id));
    }
    // Comes last, when the rows have their final height. If the content has become shorter, the
    // scroll bar limits the value to its new maximum.
    verticalScrollBar()->setValue(position);
}

QModelIndex ConfSideTrvw::rowOf(const Key& key) const
{
    // find takes an empty id for "the first of the kind", so a key without an id must not get that
    // far.
    return key.id.isEmpty() ? QModelIndex() : m_model->find(key.kind, key.id);
}

bool ConfSideTrvw::toSelectId()
{
    // The wish is used up here, whether or not its row is found.
    QModelIndex row = rowOf(std::exchange(m_toSelect, {}));
    if (!row.isValid() && !m_chosen.id.isEmpty()) {
        slot_itemLeftBtnClicked(rowOf(m_chosen));
        return true;
    }
    // Takes the first row of the first kind that has any. With no conferences but two rooms, the
    // first room is found in the second pass and kept through the other two.
    for (const char* kind : {ConfRow::CONFERENCE, ConfRow::ROOM, ConfRow::TEMPLATE, ConfRow::PLACE}) {
        row = row.isValid() ? row : m_model->find(kind, {});
    }
    // Setting the current index to what it already is raises no currentChanged, so the details
    // have to be asked for directly. Without any row both indexes are invalid and the slot returns
    // at once.
    if (row == currentIndex()) {
        slot_itemLeftBtnClicked(row);
    } else {
        setCurrentIndex(row);
    }
    return row.isValid();
}

void ConfSideTrvw::currentChanged(const QModelIndex& current, const QModelIndex& previous)
{
    update(previous);
    // While refilling, the selection is merely put back: a push must not ask for the details
    // again.
    if (current.isValid() && !m_isRefilling) {
        slot_itemLeftBtnClicked(current);
        scrollTo(current);
    }
}

void ConfSideTrvw::slot_itemLeftBtnClicked(const QModelIndex& index)
{
    const Key row{textOf(index, Model::Role_Type), textOf(index, Model::Role_Id)};
    // A group can be current but not chosen. m_chosen keeps the last real row, and the next refill
    // makes that one current again.
    if (!index.isValid() || row.kind == ConfRow::GROUP) {
        return;
    }
    // Both keys are set before the signal, so a receiver that calls chosen() gets the new row.
    // Clearing m_toSelect lets the user's choice win over a row named earlier.
    m_chosen = row;
    m_toSelect = {};
    emit sig_chosen(row.id, textOf(index, Model::Role_Name));
    if (!appContext()->getServerConnectedStatus()) {
        return;
    }
    if (row.kind == ConfRow::ROOM) {
        emit sig_confRoominfo(row.id);
    } else if (row.kind == ConfRow::TEMPLATE) {
        emit WqConfCtrl::Instance()->sig_confTemplateDetail(row.id);
    } else if (row.kind == ConfRow::PLACE) {
        emit WqConfCtrl::Instance()->sig_localConfRoomDetail(row.id);
    } else if (!appContext()->getConfById(row.id).getId().isEmpty()) { // Else it is history, which has its own page.
        detailsRequest(index, &WqConfCtrl::sig_confInfo, RequestTag::NONE)();
    }
}

void ConfSideTrvw::slot_itemRightBtnClicked(const QModelIndex& index)
{
    auto* menu = WqPopUpMenu::forOnce(this);
    fillMenu(menu, index);
    // popup returns at once, so the delegate's flag can be taken back only when the menu hides.
    connect(menu, &QMenu::aboutToHide, this, [this] {
        m_delegate->setMenuIsShowed(false);
        viewport()->update();
    });
    m_delegate->setMenuIsShowed(true);
    // A row that ends at (300, 80) in the viewport gets its menu at (240, 70), so the menu
    // overlaps the row a little.
    menu->popup(viewport()->mapToGlobal(visualRect(index).bottomRight() - QPoint(60, 10)));
}

void ConfSideTrvw::toggleGroup(const QModelIndex& index)
{
    const QString id = textOf(index, Model::Role_Id);
    if (id == ConfRow::MORE) {
        // scrollTo may have opened a group that is still in the set. Such a group loses its entry
        // here, fails the second test and goes on to the last branch, which enters it again and
        // folds it.
        emit WqConfCtrl::Instance()->sig_jumpToHistoryListPage();
    } else if (m_foldedGroups.remove(id) && !isExpanded(index)) {
        // A nameless group, as insertConfs files it, isn't folded.
        expand(index);
    } else if (!textOf(index, Model::Role_Name).isEmpty()) {
        m_foldedGroups.insert(id);
        collapse(index);
    }
}

void ConfSideTrvw::onScrolled(int position)
{
    if (m_isRefilling) {
        return;
    }
    // Where all rows fit, minimum and maximum are both 0. Testing for 0 first keeps that from
    // counting as the bottom.
    if (position == 0) {
        setShowBottomTip(false);
    } else if (position == verticalScrollBar()->maximum()) {
        emit sig_reachedBottom();
    }
}

void ConfSideTrvw::setShowLoadingIcon(bool show)
{
    m_delegate->setShowLoadingIcon(show);
}

bool ConfSideTrvw::isLoading() const
{
    return m_delegate->getShowLoadingIcon();
}

void ConfSideTrvw::setShowBottomTip(bool show)
{
    m_delegate->setShowBottomTip(show);
}

void ConfSideTrvw::setOpenEmptyTip(bool open)
{
    m_showsEmptyTip = open;
    // Takes the text as it is now. setEmptyTipString merely stores it, so it has to be called
    // before this for the description to match.
    setAccessibleDescription(open ? m_emptyTip : QString());
    viewport()->update();
}

void ConfSideTrvw::enterEvent(QEvent* event)
{
    verticalScrollBar()->show();
    QTreeView::enterEvent(event);
}

void ConfSideTrvw::leaveEvent(QEvent* event)
{
    verticalScrollBar()->hide();
    QTreeView::leaveEvent(event);
}

void ConfSideTrvw::paintEvent(QPaintEvent* event)
{
    QTreeView::paintEvent(event);
    if (!m_showsEmptyTip) {
        return;
    }
    constexpr int side = 48;
    QPainter painter(viewport());
    // In a viewport of 300 by 500 the picture stands at x = (300 - 48) / 2 = 126 and y = 200 - 48
    // = 152. Its bottom is 199, so the text begins at 215.
    const QRect picture((viewport()->width() - side) / 2, viewport()->height() * 2 / 5 - side, side, side);
    QIcon(":/Icon/QrcFile/Icon/empty_conferences.svg").paint(&painter, picture);
    painter.setFont(WqCustomStyle::getFont(FontSize14));
    painter.setPen(QColor(0x6a, 0x74, 0x88));
    painter.drawText(viewport()->rect().adjusted(16, picture.bottom() + 16, -16, 0),
                     Qt::AlignHCenter | Qt::TextWordWrap, m_emptyTip);
}

void ConfSideTrvw::keyPressEvent(QKeyEvent* event)
{
    const QModelIndex row = currentIndex();
    const QString kind = textOf(row, Model::Role_Type);
    const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (isReturn && kind == ConfRow::GROUP) {
        toggleGroup(row);
    } else if (isReturn && kind == ConfRow::CONFERENCE && isOver(row)) {
        joinOrLookBack(row);
    } else if (event->key() == Qt::Key_Menu && kind == ConfRow::CONFERENCE && !isOver(row)) {
        slot_itemRightBtnClicked(row);
    } else {
        QTreeView::keyPressEvent(event);
    }
}

void ConfSideTrvw::mousePressEvent(QMouseEvent* event)
{
    // Has to be compared before the base class handles the press, which may choose the clicked
    // row. Afterwards a first click would look like a second one and ask twice.
    const bool isChosenAlready = indexAt(event->pos()) == rowOf(m_chosen);
    QTreeView::mousePressEvent(event);
    if (isChosenAlready) {
        slot_itemLeftBtnClicked(rowOf(m_chosen)); // Its details may have failed to come.
    }
}

/// Dragging chooses nothing: each row on the way would be asked for.
void ConfSideTrvw::mouseMoveEvent(QMouseEvent* event)
{
    if (event->buttons() == Qt::NoButton) {
        QTreeView::mouseMoveEvent(event);
    }
}
