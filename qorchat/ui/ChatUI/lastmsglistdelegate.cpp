#include "ui/ChatUI/lastmsglistdelegate.h"

#include "dataDef/chatkinds.h"
#include "dataDef/lastmsgmodeldata.h"
#include "tools/plaintext.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/ChatUI/chattext.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/EmojiUI/emojitranscode.h"

#include <QAbstractItemView>
#include <QPainter>
#include <QTextBlock>
#include <QTextDocument>
#include <QTextEdit>

namespace {

using Row = LastMsgModelData;

constexpr int ROW_HEIGHT = 56;
constexpr int MARGIN = 10;
constexpr int AVATAR_EDGE = 36;
constexpr int LINE_HEIGHT = 18;
constexpr int EMOJI_EDGE = 17;
constexpr int LARGEST_COUNT = 99;

/// Draws as much of the text as fits at the left of the line, and takes that much off the line.
void drawFrom(QPainter* painter, QRect& line, const QString& text)
{
    const QString shown = painter->fontMetrics().elidedText(text, Qt::ElideRight, line.width());
    painter->drawText(line, Qt::AlignVCenter | Qt::TextSingleLine, shown);
    line.setLeft(shown == text ? line.left() + painter->fontMetrics().horizontalAdvance(shown) : line.right() + 1);
}

void drawHtml(QPainter* painter, QRect line, const QString& html)
{
    QTextDocument document;
    document.setHtml(html);
    for (const ChatText::Piece& piece : ChatText::piecesOf(document, 0, document.firstBlock().length() - 1)) {
        if (piece.kind != ChatText::Piece::Emoji) {
            drawFrom(painter, line, QString(piece.text).replace('\n', ' '));
        } else if (line.width() >= EMOJI_EDGE) {
            const QPixmap emoji(EmojiTransCode::pathOf(EmojiTransCode::codeOf(piece.image)));
            painter->drawPixmap(line.left(), line.top(), EMOJI_EDGE, EMOJI_EDGE, emoji);
            line.setLeft(line.left() + EMOJI_EDGE);
        } else {
            drawFrom(painter, line, "...");
            return;
        }
    }
}

void drawBadge(QPainter* painter, const QRect& avatar, int count, bool isMuted)
{
    const QString text = count > LARGEST_COUNT ? "..." : QString::number(count);
    painter->setFont(WqCustomStyle::getFont(FontSize10));
    QRect badge(0, 0, qMax(16, painter->fontMetrics().horizontalAdvance(text) + 8), 16);
    badge.moveTopRight(avatar.topRight() + QPoint(5, -4));
    painter->setPen(Qt::NoPen);
    painter->setBrush(QColor(isMuted ? "#A6ADB8" : "#FF0000"));
    painter->drawRoundedRect(badge, 8, 8);
    painter->setPen(Qt::white);
    painter->drawText(badge, Qt::AlignCenter, text);
}

void drawNameAndTime(QPainter* painter, QRect line, const QModelIndex& index)
{
    const QString time = index.data(Row::Role_DisplayTime).toString().trimmed();
    painter->setFont(WqCustomStyle::getFont(FontSize10));
    painter->drawText(line, Qt::AlignRight | Qt::AlignVCenter, time);
    line.setRight(line.right() - painter->fontMetrics().horizontalAdvance(time) - 8);

    QFont font = WqCustomStyle::getFont(FontSize14);
    font.setWeight(QFont::Medium);
    painter->setFont(font);
    drawFrom(painter, line, index.data(Row::Role_SessionName).toString());
}

} // namespace

LastMsgListDelegate::LastMsgListDelegate(QAbstractItemView* view)
    : QAbstractItemDelegate(view)
    , m_view(view)
{
}

QString LastMsgListDelegate::contentOf(const QModelIndex& index)
{
    const QString draft = index.data(Row::Role_DraftStr).toString();
    if (!draft.isEmpty()) {
        return draft;
    }
    const QString content = index.data(Row::Role_DisplayContent).toString();
    const QString sender =
        senderNameOf(index.data(Row::Role_SenderId).toString(), index.data(Row::Role_SenderName).toString(),
                     index.data(Row::Role_SessionId).toString());
    const bool namesSender = index.data(Row::Role_SessionType) == SessionType::Group && !sender.isEmpty() &&
                             !tellsItsSender(index.data(Row::Role_MsgType).toInt());
    return namesSender ? isolated(sender.toHtmlEscaped()) + ": " + content : content;
}

QString LastMsgListDelegate::prefixOf(const QModelIndex& index)
{
    if (!index.data(Row::Role_DraftStr).toString().isEmpty()) {
        return tr("[Draft]");
    }
    if (index.data(Row::Role_IsSpMsg).toBool()) {
        return tr("[Not sent]");
    }
    const bool isMentioned = index.data(Row::Role_IsAtMsg).toBool() && index.data(Row::Role_UnReadCount).toInt() > 0;
    return isMentioned ? tr("[You were mentioned]") : QString();
}

void LastMsgListDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const bool isCurrent = index == m_view->currentIndex();
    const bool isMuted = index.data(Row::Role_IsMute).toBool();
    const QColor ink = skinColor(isCurrent ? &ColorStyle::palette_HighlightedText : &ColorStyle::palette_Text);
    const QRect row = option.rect;
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);

    painter->setPen(Qt::NoPen);
    painter->setBrush(skinColor(isCurrent ? &ColorStyle::palette_Highlight : &ColorStyle::palette_AlternateBase));
    painter->drawRoundedRect(row, 8, 8);
    if (index.data(Row::Role_IsTop).toBool()) {
        painter->setBrush(isCurrent ? ink : WqCustomStyle::instance()->getAccentColor());
        painter->drawRoundedRect(QRect(row.left() + 2, row.top() + 14, 3, row.height() - 28), 1, 1);
    }

    const QRect avatar(row.left() + MARGIN, row.top() + MARGIN, AVATAR_EDGE, AVATAR_EDGE);
    const ChatPeer peer = ChatPeer::of(index.data(Row::Role_SessionId).toString());
    painter->drawPixmap(avatar, RowPictures::round(*peer.entry(), AVATAR_EDGE));
    if (const int unread = index.data(Row::Role_UnReadCount).toInt(); unread > 0) {
        drawBadge(painter, avatar, unread, isMuted);
    }

    QRect line(QPoint(avatar.right() + 1 + MARGIN, avatar.top() - 1), QPoint(row.right() - MARGIN, avatar.top()));
    line.setHeight(LINE_HEIGHT);
    painter->setPen(ink);
    drawNameAndTime(painter, line, index);

    line.translate(0, LINE_HEIGHT + 2);
    if (isMuted) {
        const QIcon mute = WqCustomStyle::getColouredIcon(":/Icon/QrcFile/Icon/icon_chat_mute.svg", ink, 12);
        mute.paint(painter, {line.right() - 11, line.top() + 3, 12, 12});
        line.setRight(line.right() - LINE_HEIGHT);
    }
    painter->setFont(WqCustomStyle::getFont(FontSize12));
    if (const QString prefix = prefixOf(index); !prefix.isEmpty()) {
        painter->setPen(isCurrent ? ink : QColor("#d0202c"));
        drawFrom(painter, line, prefix + ' ');
    }
    painter->setPen(isCurrent ? ink : QColor(WqCustomStyle::QUIET_TEXT));
    drawHtml(painter, line, contentOf(index));
    painter->restore();
}

QSize LastMsgListDelegate::sizeHint(const QStyleOptionViewItem&, const QModelIndex&) const
{
    return {0, ROW_HEIGHT};
}

QWidget* LastMsgListDelegate::createEditor(QWidget* parent, const QStyleOptionViewItem&, const QModelIndex&) const
{
    return new QTextEdit(parent);
}

void LastMsgListDelegate::setEditorData(QWidget* editor, const QModelIndex& index) const
{
    static_cast<QTextEdit*>(editor)->setPlainText(index.data(Row::Role_DisplayContent).toString());
}

void LastMsgListDelegate::setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& index) const
{
    model->setData(index, static_cast<QTextEdit*>(editor)->toPlainText(), Row::Role_DisplayContent);
}

void LastMsgListDelegate::updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                                               const QModelIndex&) const
{
    editor->setGeometry(option.rect);
}
