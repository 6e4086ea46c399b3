/*
 * Draws the rows of a conference tree itself and turns mouse releases in them into signals.
 * paint() wraps painter, option and index in a Row and picks a layout by the record's kind; the
 * layout then puts texts and marks from left to right along the Row's current line. sizeHint()
 * sets the heights that the fixed line offsets count on. Drawing and hit testing share
 * clickArea(), and m_hovered carries the button under the mouse from editorEvent() to the next
 * painting. While the spinner runs, its changing value repaints the viewport, which turns the ring
 * in the loading row.
 */
#include "ui/ScheduleUI/confsidetreeitemdelegate.h"

#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/ScheduleUI/confrows.h"
#include "ui/ScheduleUI/confsidetreemodel.h"

#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>
#include <QTreeView>

namespace {

using Model = ConfSideTreeModel;

constexpr int PICTURE_SIDE = 36;
// The picture starts at 18 and is 36 wide, so it ends at 54 and leaves 10 before the text.
constexpr int TEXT_LEFT = 64;
constexpr int TEXT_RIGHT = 20;
constexpr int LINE_HEIGHT = 18;
constexpr int GAP = 6;
constexpr int RADIUS = 8;
const QColor MUTED(0x5f, 0x69, 0x7c);

/// Where a click counts for a conference's button: more than is drawn.
QRect clickArea(const QRect& row, bool isUpper)
{
    // In a row that starts at 0 and is 300 wide, right() is 299, so both areas reach from x 219 to
    // 283. The upper one covers y 13 to 37, the lower one 42 to 66, and the gap between them
    // belongs to neither.
    return {row.right() - 80, row.top() + (isUpper ? 13 : 42), 65, 25};
}

template<class Owned>
QPixmap ownersPictureOf(const Owned& record)
{
    WqPerson owner;
    owner.setId(record.getOwnerId());
    // Without a nickname the record's own name stands in for the owner's.
    owner.setName(record.getOwnerNickName().isEmpty() ? record.getName() : record.getOwnerNickName());
    owner.setHeadUrl(record.getOwnerAvatarUrl());
    owner.setLocalPath(record.getLocalPath());
    return RowPictures::round(owner, PICTURE_SIDE);
}

/// A row without an icon shows its owner, whose portrait is fetched when the row is first seen.
QPixmap pictureOf(const WqAddressBook& record)
{
    // A path that starts with ':' names a Qt resource, which is the row's own icon. Templates are
    // WqConference objects too, so the first cast also catches them.
    if (!record.getLocalPath().startsWith(':')) {
        if (const auto* conference = dynamic_cast<const WqConference*>(&record)) {
            return ownersPictureOf(*conference);
        }
        if (const auto* room = dynamic_cast<const WqConferenceRoom*>(&record)) {
            return ownersPictureOf(*room);
        }
    }
    return RowPictures::round(record.getLocalPath(), record.getName(), PICTURE_SIDE);
}

} // namespace

/// One row while it is painted. Its texts and marks follow each other along a line.
class ConfSideTreeItemDelegate::Row
{
public:
    QString text(Model::Role role) const { return index.data(role).toString(); }
    bool flag(Model::Role role) const { return index.data(role).toBool(); }

    void beginLine(int top, int left = TEXT_LEFT, int spare = 0)
    {
        // The line ends TEXT_RIGHT before the row's right edge, and earlier by the spare room,
        // which paintConference() uses to keep its texts clear of the buttons.
        line = QRect(option.rect.left() + left, option.rect.top() + top,
                     option.rect.width() - left - TEXT_RIGHT - spare, LINE_HEIGHT);
    }

    /// Cut so that the spare room stays for what follows.
    void write(const QString& words, const QFont& font, const QColor& colour, int spare = 0)
    {
        const QFontMetrics metrics(font);
        // simplified() turns line breaks into blanks, so that a name with several lines still fits
        // on one.
        const QString fitting = metrics.elidedText(words.simplified(), Qt::ElideRight, line.width() - spare);
        painter->setFont(font);
        painter->setPen(colour);
        painter->drawText(line, Qt::AlignVCenter | Qt::TextSingleLine | Qt::TextDontClip, fitting);
        // What is left of the line starts behind the drawn words: after 50 pixels of text from x
        // 64, the next text or mark starts at 120.
        line.setLeft(line.left() + metrics.horizontalAdvance(fitting) + GAP);
    }

    void writeName(int spare = 0)
    {
        write(text(Model::Role_Name), WqCustomStyle::getFont(FontSize14), skinColor(&ColorStyle::palette_Text), spare);
    }

    void writeDetail(const QString& words, int spare = 0)
    {
        write(words, WqCustomStyle::getFont(FontSize12), MUTED, spare);
    }

    void mark(const QString& path, int side)
    {
        // Shared by all rows and kept between paintings, so that an icon isn't set up anew each
        // time a row is drawn.
        static QHash<QString, QIcon> icons;
        if (!icons.contains(path)) {
            icons.insert(path, QIcon(path));
        }
        // Centred in the height of the line: a mark of 12 in a line of 18 starts 3 below its top.
        icons[path].paint(painter, QRect(line.left(), line.top() + (LINE_HEIGHT - side) / 2, side, side));
        line.setLeft(line.left() + side + GAP);
    }

    void box(const QRect& area, const QColor& fill, const QColor& outline, int radius)
    {
        // Half a pixel inwards puts the thin outline on the middle of the pixels; on their edges,
        // antialiasing would smear it over two.
        painter->setBrush(fill);
        painter->setPen(outline);
        painter->drawRoundedRect(QRectF(area).adjusted(0.5, 0.5, -0.5, -0.5), radius, radius);
    }

    void centre(const QRect& area, const QString& words, const QFont& font, const QColor& colour)
    {
        painter->setFont(font);
        painter->setPen(colour);
        painter->drawText(area, Qt::AlignCenter, words);
    }

    void paintCard()
    {
        // A selected row keeps its colour under the mouse, as the selection is asked first.
        const bool isSelected = option.state.testFlag(QStyle::State_Selected);
        if (isSelected || option.state.testFlag(QStyle::State_MouseOver)) {
            const QColor ground = skinColor(isSelected ? &ColorStyle::palette_Button : &ColorStyle::palette_Window);
            box(option.rect.adjusted(10, 3, -10, -3), ground, ground, RADIUS);
        }
        // The centre of a QRect with an even height is the upper of the two middle pixels, hence
        // the 1: in a row 70 high it is 34, the picture starts at 17, and 17 stay free above and
        // below. The cast needs an index that comes straight from a ConfSideTreeModel, so no proxy
        // model may stand between it and the view.
        painter->drawPixmap(
            QRect(option.rect.left() + 18, option.rect.center().y() - PICTURE_SIDE / 2 + 1, PICTURE_SIDE, PICTURE_SIDE),
            pictureOf(*static_cast<const Model*>(index.model())->recordAt(index)));
    }

    void paintTwoLines(const QString& detail)
    {
        beginLine(15);
        writeName();
        beginLine(37);
        writeDetail(detail);
    }

    QPainter* const painter;
    const QStyleOptionViewItem& option;
    const QModelIndex& index;
    QRect line = {}; ///< What is left of it.
};

ConfSideTreeItemDelegate::ConfSideTreeItemDelegate(QTreeView* view)
    : QStyledItemDelegate(view)
    , m_view(view)
{
    // Qt counts angles anticlockwise, so falling values turn the ring clockwise. Five rounds of a
    // second each end the spinner by itself if nobody stops it, and getShowLoadingIcon() is false
    // from then on.
    m_spinner.setStartValue(360);
    m_spinner.setEndValue(0);
    m_spinner.setDuration(1000);
    m_spinner.setLoopCount(5);
    const auto repaint = [view] { view->viewport()->update(); };
    connect(&m_spinner, &QVariantAnimation::valueChanged, view, repaint);
    // The last change of value comes while the spinner still counts as running, so the ring would
    // stay on screen without this repaint.
    connect(&m_spinner, &QVariantAnimation::finished, view, repaint);
}

void ConfSideTreeItemDelegate::setShowLoadingIcon(bool show)
{
    if (show) {
        m_spinner.start();
    } else {
        m_spinner.stop();
    }
    // Stopping the spinner early doesn't emit finished(), so the repaint has to be asked for here.
    m_view->viewport()->update();
}

void ConfSideTreeItemDelegate::setShowBottomTip(bool show)
{
    m_showsBottomTip = show;
    m_view->viewport()->update();
}

QSize ConfSideTreeItemDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const QString kind = index.data(Model::Role_Type).toString();
    if (kind != ConfRow::GROUP) {
        return {option.rect.width(), kind == ConfRow::CONFERENCE ? 80 : 70};
    }
    if (index.data(Model::Role_Id) == ConfRow::LOADING) {
        return {option.rect.width(), 20};
    }
    // A nameless group only holds its rows together. It gets a single pixel, and paint() draws
    // nothing for it.
    return {option.rect.width(), index.data(Model::Role_Name).toString().isEmpty() ? 1 : 46};
}

void ConfSideTreeItemDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option,
                                     const QModelIndex& index) const
{
    Row row{painter, option, index};
    const QString kind = row.text(Model::Role_Type);
    // The view goes on to other rows with the same painter, so pen, brush, font and hints must be
    // as before when this one is done.
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // The card comes first, since its fill would cover texts drawn before it.
    if (kind != ConfRow::GROUP) {
        row.paintCard();
    }
    if (kind == ConfRow::CONFERENCE) {
        paintConference(row);
    } else if (kind == ConfRow::ROOM) {
        paintRoom(row);
    } else if (kind == ConfRow::TEMPLATE) {
        row.paintTwoLines(QObject::tr("Conference room") + ": " + row.text(Model::Role_ConfRoomTitle));
    } else if (kind == ConfRow::PLACE) {
        row.paintTwoLines(QObject::tr("Department") + ": " + row.text(Model::Role_ConfRoomNumber));
    } else if (row.text(Model::Role_Id) == ConfRow::LOADING) {
        paintListEnd(row);
    } else if (!row.text(Model::Role_Name).isEmpty()) {
        paintGroup(row);
    }
    painter->restore();
}

void ConfSideTreeItemDelegate::paintGroup(Row& row) const
{
    const bool isLink = row.text(Model::Role_Id) == ConfRow::MORE;
    QFont font = WqCustomStyle::getFont(isLink ? FontSize13 : FontSize14);
    font.setWeight(QFont::DemiBold);
    // Groups get no card, so the underline is what shows the focus.
    font.setUnderline(row.option.state.testFlag(QStyle::State_HasFocus));
    if (isLink) {
        row.centre(row.option.rect, row.text(Model::Role_Name), font, skinColor(&ColorStyle::palette_Highlight));
        return;
    }
    // The arrow takes 16 to 28, and with the gap the name starts at 34.
    row.beginLine(16, 16);
    row.mark(m_view->isExpanded(row.index) ? ":/Basic/QrcFile/Basic/treeopen.svg"
                                           : ":/Basic/QrcFile/Basic/treeclose.svg",
             12);
    row.write(row.text(Model::Role_Name), font, skinColor(&ColorStyle::palette_Text));
}

void ConfSideTreeItemDelegate::paintListEnd(Row& row) const
{
    // The ring goes before the tip if both are switched on.
    if (getShowLoadingIcon()) {
        QRect ring(0, 0, 14, 14);
        ring.moveCenter(row.option.rect.center());
        row.painter->setPen(QPen(MUTED, 2, Qt::SolidLine, Qt::RoundCap));
        // drawArc() takes sixteenths of a degree: a value of 90 becomes 1440. The sweep of 270
        // degrees leaves a quarter of the ring open.
        row.painter->drawArc(ring, m_spinner.currentValue().toInt() * 16, 270 * 16);
    } else if (m_showsBottomTip) {
        row.centre(row.option.rect, tr("No more"), WqCustomStyle::getFont(FontSize12), MUTED);
    }
}

void ConfSideTreeItemDelegate::paintConference(Row& row) const
{
    // While the menu is open the mouse is usually outside the row, so the current row keeps its
    // buttons by itself. This counts on the row with the menu being the current one.
    const bool hasButtons =
        row.option.state.testFlag(QStyle::State_MouseOver) || (m_isMenuShown && row.index == m_view->currentIndex());
    // The buttons are painted before the texts, because their width decides where the texts are
    // cut: buttons 40 wide take 46 off each line. paintButtons() also moves the Row's line, so
    // beginLine() has to follow it.
    const int spare = hasButtons ? paintButtons(row) + GAP : 0;
    row.beginLine(12, TEXT_LEFT, spare);
    row.writeName();

    row.beginLine(33, TEXT_LEFT, spare);
    row.writeDetail(row.text(Model::Role_ConfStartTimeStr));
    if (row.flag(Model::Role_IsCrossDays)) {
        row.write("+1", WqCustomStyle::getFont(FontSize10), MUTED);
    }
    if (row.flag(Model::Role_IsRecurrConf)) {
        row.mark(":/Icon/QrcFile/Icon/periodic_meeting_normal.svg", 14);
    }

    row.beginLine(51, TEXT_LEFT, spare);
    row.writeDetail(QObject::tr("Number") + " : " + row.text(Model::Role_ConfRoomNumber));
    const QColor accent = skinColor(&ColorStyle::palette_Highlight);
    // A conference with this flag shows the badge in place of its status. The badge is left out
    // unless all of it fits into what the number has left of the line.
    if (!row.flag(Model::Role_UsrPmi)) {
        row.write(ConfRow::statusName(row.text(Model::Role_ConfStatus)), WqCustomStyle::getFont(FontSize12), accent);
    } else if (const QRect badge(row.line.left(), row.line.top() + 2, 24, 14); row.line.contains(badge)) {
        row.box(badge, accent, accent, 3);
        row.centre(badge, "PMI", WqCustomStyle::getFont(FontSize9), skinColor(&ColorStyle::palette_Base));
    }
}

int ConfSideTreeItemDelegate::paintButtons(Row& row) const
{
    const bool isOver = row.text(Model::Role_ConfStatus) == ConfStatus::FINISHED;
    // Details can be opened at any time, but Join is greyed while the conference SDK is running.
    const bool isEnabled = isOver || !WqConfCtrl::Instance()->getSdkIsRunning();
    const QString caption = isOver ? tr("Details") : tr("Join");
    const QFont font = WqCustomStyle::getFont(FontSize12);
    // A caption 30 wide gives a button of 46, and one of 20 gets the least width, 40. The lower
    // button takes the same width, so that both line up.
    const int width = qMax(40, QFontMetrics(font).horizontalAdvance(caption) + 16);
    const auto paintButton = [&](Button button, bool enabled) {
        // The drawn button keeps to the right end of its click area, 2 pixels inside. With an area
        // from 219 to 283 and a width of 40 it reaches from 242 to 281; the 1 is there because
        // right() is the last pixel inside a QRect.
        QRect area = clickArea(row.option.rect, button == UpperButton).adjusted(0, 0, -2, 0);
        area.setLeft(area.right() - width + 1);
        const bool isHovered = enabled && m_hovered == button;
        row.box(area, skinColor(enabled ? &ColorStyle::palette_Base : &ColorStyle::palette_Window),
                skinColor(isHovered ? &ColorStyle::palette_Highlight : &ColorStyle::palette_Dark), 5);
        return area;
    };
    // The box is drawn while the arguments are worked out, so the caption comes on top of it.
    row.centre(paintButton(UpperButton, isEnabled), caption, font,
               skinColor(isEnabled ? &ColorStyle::palette_Text : &ColorStyle::palette_PlaceholderText));
    if (!isOver) {
        const QPoint middle = paintButton(LowerButton, true).center();
        // mark() paints at the left end of the line and centres in its height, so the line is laid
        // around the button's middle. The arrow then reaches from 5 before the middle to 6 behind
        // it, both across and down.
        row.line = QRect(middle - QPoint(5, LINE_HEIGHT / 2 - 1), QSize(12, LINE_HEIGHT));
        row.mark(":/Basic/QrcFile/Basic/treeopen.svg", 12);
    }
    return width;
}

void ConfSideTreeItemDelegate::paintRoom(Row& row)
{
    constexpr int markSide = 18;
    const bool isVip = row.flag(Model::Role_Vip);
    row.beginLine(15);
    // The mark and the gap before it need 24, which a long name has to leave free; otherwise the
    // mark would be pushed out of the line.
    row.writeName(isVip ? markSide + GAP : 0);
    if (isVip) {
        row.mark(":/Icon/QrcFile/Icon/icon_VIP_light.svg", markSide);
    }
    const bool isShared = row.text(Model::Role_ConfRoomMode) == RoomMode::SHARED;
    row.beginLine(37);
    row.writeDetail(tr("conf number:") + row.text(Model::Role_ConfRoomNumber) + " (" +
                        tr("%1 peoples").arg(row.text(Model::Role_Limit)) + ")",
                    isShared ? markSide : 0);
    if (isShared) {
        row.mark(":/Icon/QrcFile/Icon/icon_public_confRoom.svg", 14);
    }
}

ConfSideTreeItemDelegate::Button ConfSideTreeItemDelegate::buttonAt(const QPoint& point, const QRect& area,
                                                                    const QModelIndex& index)
{
    if (index.data(Model::Role_Type) != ConfRow::CONFERENCE) {
        return NoButton;
    }
    if (clickArea(area, true).contains(point)) {
        return UpperButton;
    }
    // Has to agree with paintButtons(), which draws no lower button for a finished conference. A
    // click there counts as one on the plain row.
    const bool hasMenu = index.data(Model::Role_ConfStatus) != ConfStatus::FINISHED;
    return hasMenu && clickArea(area, false).contains(point) ? LowerButton : NoButton;
}

bool ConfSideTreeItemDelegate::editorEvent(QEvent* event, QAbstractItemModel*, const QStyleOptionViewItem& option,
                                           const QModelIndex& index)
{
    if (event->type() != QEvent::MouseMove && event->type() != QEvent::MouseButtonRelease) {
        return false;
    }
    const auto* mouse = static_cast<QMouseEvent*>(event);
    const Button button = buttonAt(mouse->pos(), option.rect, index);
    // Stores the new button and compares it with the old one in one step, so that the row is
    // repainted only when the mouse enters or leaves a button and not with each move.
    if (std::exchange(m_hovered, button) != button) {
        m_view->update(index);
    }
    // For a move button() is NoButton, so only releases of the left button get past this line.
    if (mouse->button() != Qt::LeftButton) {
        return false;
    }
    if (button == UpperButton) {
        emit sig_itemJoinBtnClicked(index);
    } else if (button == LowerButton) {
        emit sig_itemRightBtnClicked(index);
    } else if (index.data(Model::Role_Type) == ConfRow::GROUP) {
        emit sig_groupClicked(index);
    }
    // The event counts as not handled even after a signal, so that the view's own handling still
    // follows.
    return false;
}

bool ConfSideTreeItemDelegate::helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                                         const QModelIndex& index)
{
    const QString kind = index.data(Model::Role_Type).toString();
    // This also takes in groups without a name. Their tip is empty, and for an empty text QToolTip
    // shows nothing and hides a tip that is still open.
    const bool isNamedGroup = kind == ConfRow::GROUP && index.data(Model::Role_Id) != ConfRow::MORE;
    if (event->type() != QEvent::ToolTip || (!isNamedGroup && kind != ConfRow::ROOM)) {
        return QStyledItemDelegate::helpEvent(event, view, option, index);
    }
    const QString tip = index.data(isNamedGroup ? Model::Role_Name : Model::Role_ConfRoomNumber).toString();
    // Escaped because QToolTip renders what looks like HTML: a group named "<b>" would otherwise
    // show no name. The rectangle makes the tip vanish once the mouse leaves the row.
    QToolTip::showText(event->globalPos(), tip.toHtmlEscaped(), view->viewport(), option.rect);
    return true;
}
