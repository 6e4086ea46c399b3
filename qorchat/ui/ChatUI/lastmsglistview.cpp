#include "ui/ChatUI/lastmsglistview.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqmsgctrl.h"
#include "tools/clockwatch.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/ChatUI/chattext.h"
#include "ui/ChatUI/lastmsglistdelegate.h"
#include "ui/ChatUI/lastmsglistmodel.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/EmojiUI/emojitranscode.h"

#include <QApplication>
#include <QMouseEvent>
#include <QTextDocument>

namespace {

constexpr int LONGEST_DRAFT = 300;

void showPage(Navigation::Page page)
{
    emit AppSignals::Instance()->sig_ctrlJumpPage(Navigation::Unchanged, Navigation::Unchanged, page);
}

} // namespace

LastMsgListView::LastMsgListView(QWidget* parent)
    : QListView(parent)
    , m_model(new LastMsgListModel(this))
    , m_sorted(new LastMsgSortFilter(this))
{
    m_sorted->setSourceModel(m_model);
    m_sorted->sort(0, Qt::DescendingOrder);
    setModel(m_sorted);
    setItemDelegate(new LastMsgListDelegate(this));
    setFocusPolicy(Qt::NoFocus);
    setFrameShape(NoFrame);
    setSelectionMode(NoSelection);
    setSpacing(3);
    setUniformItemSizes(true);
    setVerticalScrollMode(ScrollPerPixel);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    RowPictures::keepCurrent(this);
    connect(new ClockWatch(this), &ClockWatch::sig_changed, viewport(), qOverload<>(&QWidget::update));
    connect(m_sorted, &QAbstractItemModel::modelReset, this, &LastMsgListView::markCurrentRow);
}

void LastMsgListView::setCurIndex(const QString& sessionId)
{
    m_curSessionId = sessionId;
    m_scrollsToCurrent = true;
    markCurrentRow();
}

void LastMsgListView::markCurrentRow()
{
    setCurrentIndex(m_sorted->mapFromSource(m_model->getModelIndex(m_curSessionId)));
    if (currentIndex().isValid() && std::exchange(m_scrollsToCurrent, false)) {
        scrollTo(currentIndex());
    }
}

QString LastMsgListView::replaceDocumentToText(const QTextDocument* doc)
{
    if (!doc) {
        return {};
    }
    QString text;
    for (const ChatText::Piece& piece : ChatText::piecesOf(*doc, 0, LONGEST_DRAFT)) {
        const bool isPicture = piece.kind == ChatText::Piece::Picture;
        text += !piece.isAttachment() ? piece.text : isPicture ? tr("[picture]") : tr("[File]");
    }
    return EmojiTransCode::instance()->ChangeCharterToQrc(text.simplified(), true);
}

void LastMsgListView::slot_saveDraftDoc(const QString& sessionId, const QTextDocument* doc)
{
    m_model->setDraft(sessionId, replaceDocumentToText(doc));
}

void LastMsgListView::mousePressEvent(QMouseEvent* event)
{
    const QString sessionId = indexAt(event->pos()).data(LastMsgModelData::Role_SessionId).toString();
    if (sessionId.isEmpty()) {
        return;
    }
    if (event->button() == Qt::LeftButton) {
        m_pressedAt = event->timestamp();
        slot_changeCurSession(sessionId);
    } else if (event->button() == Qt::RightButton) {
        slot_showSessionMenu(sessionId);
    }
}

/// The first click may have ended a search, and brought another conversation to this place. Beside an open menu, it has
/// only closed that.
void LastMsgListView::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (event->timestamp() - m_pressedAt > ulong(QApplication::doubleClickInterval())) {
        mousePressEvent(event);
    }
}

void LastMsgListView::openOnlyRow()
{
    if (m_sorted->rowCount() == 1) {
        slot_changeCurSession(m_sorted->index(0, 0).data(LastMsgModelData::Role_SessionId).toString());
    }
}

void LastMsgListView::slot_changeCurSession(const QString& sessionId)
{
    const ChatPeer peer = ChatPeer::of(sessionId);
    showPage(peer.type == SessionType::Group ? Navigation::GroupChatPage : Navigation::PersonChatPage);
    emit WqMsgCtrl::Instance()->sig_setCurChatInfo(peer.entry(), peer.type);
}

void LastMsgListView::slot_showSessionMenu(const QString& sessionId)
{
    auto* menu = WqPopUpMenu::forOnce(this);
    using View = LastMsgListView;
    const auto add = [&](const QString& text, void (View::*slot)(const QString&)) {
        menu->addAction(text, this, [this, slot, sessionId] { (this->*slot)(sessionId); });
    };
    const QSharedPointer<WqRoom> room = appContext()->getRoomPtrByID(sessionId);
    room->getTop() ? add(tr("UnTop"), &View::slot_untop) : add(tr("Top"), &View::slot_top);
    room->getMute() ? add(tr("UnMute"), &View::slot_unMute) : add(tr("mute"), &View::slot_mute);
    add(tr("Delete"), &View::slot_delete);
    menu->popup(QCursor::pos());
}

void LastMsgListView::askForProfile(const QString& sessionId, const QString& key, bool value)
{
    emit WqMsgCtrl::Instance()->sig_setRoomProfile(sessionId, key, value);
}

void LastMsgListView::slot_delete(const QString& sessionId)
{
    const auto onAnswer = [this, sessionId](int answer) {
        if (answer != BoxAnswer::Yes) {
            return;
        }
        WqMsgCtrl* const messages = WqMsgCtrl::Instance();
        if (sessionId == m_curSessionId) {
            emit messages->sig_setCurChatInfo({}, SessionType::NoSession);
            showPage(Navigation::NoChatPage);
        }
        emit messages->sig_delDataBySessionId(sessionId);
    };
    // A message that came meanwhile may have brought another row under the mouse.
    const QString name = ChatPeer::of(sessionId).entry()->getName().toHtmlEscaped();
    WqDialogManager::Instance()->ask(this, tr("Make sure delete this session?"),
                                     name + "<br>" + tr("After delete the session will clears the message record."),
                                     onAnswer);
}
