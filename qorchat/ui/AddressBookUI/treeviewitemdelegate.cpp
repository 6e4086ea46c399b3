/*
 * Draws each row by the type of its TreeItem and answers mouse, tooltip and editor events for the
 * same rows. Painting and hit testing take their rectangles from the same functions, so a button
 * reacts exactly where it is drawn. Input changes no record here: apart from opening and closing
 * headings, it leaves as signals, and a new name reaches the model only through setName. The view
 * has to be set before headings are painted or clicked, since their open state is read from it.
 * The unread dot and the focused answer are set from outside and only read while painting.
 */
#include "ui/AddressBookUI/treeviewitemdelegate.h"

#include "tools/plaintext.h"
#include "ui/AddressBookUI/addressbookpersontreeview.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/AddressBookUI/treemodel.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QFocusEvent>
#include <QHelpEvent>
#include <QLineEdit>
#include <QPainter>
#include <QToolTip>

namespace {

constexpr int ROW_HEIGHT = 46;
constexpr int REQUEST_HEIGHT = 66;
constexpr int EDGE = 10;
constexpr int CORNER = 8;
/// Where what stands below a section begins, before the view's indentation.
constexpr int INSET = 32;
constexpr int PICTURE = 24;
constexpr int REQUEST_PICTURE = 32;
constexpr QRgb WARNING = 0xc93b46;

// The cast is unchecked: the index must come straight from a TreeModel, not from a proxy.
const TreeItem& itemOf(const QModelIndex& index)
{
    return *static_cast<const TreeModel*>(index.model())->getItem(index);
}

/// Whether the row's menu would have an entry.
bool hasMenuButton(const TreeItem& item)
{
    const QString id = item.getId();
    return item.getType() == ItemType::Classification || id == Section::Groups.id || id == Section::Friends.id ||
           id == Section::Favorites.id;
}

QRect messageLine(const QRect& row)
{
    return {QPoint(row.left() + 68, row.top() + 34), QPoint(row.right() - 190, row.top() + 52)};
}

void drawText(QPainter* painter, const QRect& place, const QString& text, FontSizeType size,
              QFont::Weight weight = QFont::Normal, const QColor& colour = skinColor(&ColorStyle::palette_Text),
              Qt::Alignment alignment = Qt::AlignLeft)
{
    QFont font = WqCustomStyle::getFont(size);
    font.setWeight(weight);
    painter->setFont(font);
    painter->setPen(colour);
    // simplified() turns line breaks into spaces, so that text of several lines stays on one and
    // is shortened as a whole.
    painter->drawText(place, static_cast<int>(alignment | Qt::AlignVCenter),
                      QFontMetrics(font).elidedText(text.simplified(), Qt::ElideRight, place.width()));
}

/// In the middle of the place.
void drawIcon(QPainter* painter, const QRect& place, const QString& path, int side)
{
    QRect square(0, 0, side, side);
    square.moveCenter(place.center());
    QIcon(path).paint(painter, square);
}

void paintGround(QPainter* painter, const QStyleOptionViewItem& option, bool showsChoice)
{
    const bool isChosen = showsChoice && option.state.testFlag(QStyle::State_Selected);
    const bool hasFocus = option.state.testFlag(QStyle::State_HasFocus);
    // A row that is selected but may not show it gets a ground only from focus or the mouse, in
    // the hover colour.
    if (!isChosen && !hasFocus && !option.state.testFlag(QStyle::State_MouseOver)) {
        return;
    }
    painter->setPen(Qt::NoPen);
    painter->setBrush(isChosen && hasFocus ? WqCustomStyle::instance()->getAccentSoft()
                      : isChosen           ? skinColor(&ColorStyle::delegateColor_selected)
                                           : skinColor(&ColorStyle::delegateColor_hover));
    const QRect row = option.rect;
    // The left side counts from the edge of the viewport and not from row.left(), so that indented
    // rows get a ground as wide as the others. A row 46 high has one of 40, with 3 pixels free
    // above and below.
    painter->drawRoundedRect(QRect(QPoint(EDGE, row.top() + 3), row.bottomRight() - QPoint(EDGE, 3)), CORNER, CORNER);
}

void drawPicture(QPainter* painter, const TreeItem& item, const QRect& row, int left, int side)
{
    // Centred in the row's height: a picture of 24 in a row of 46 begins 11 pixels down, one of 32
    // in a request of 66 begins 17 down.
    painter->drawPixmap(QRect(left, row.top() + (row.height() - side) / 2, side, side),
                        RowPictures::round(*item.getItemData(), side));
}

void paintEntry(QPainter* painter, const QRect& row, const TreeItem& item)
{
    drawPicture(painter, item, row, row.left() + INSET, PICTURE);
    // The text begins at 32 + 24 + 10 = 66 pixels, to the right of the picture.
    drawText(painter, row.adjusted(INSET + PICTURE + 10, 0, -2 * EDGE, 0), item.getRemarkName(), FontSize14);
}

void paintAnswerButton(QPainter* painter, const QRect& place, const QString& text, const QColor& colour, bool hasFocus)
{
    painter->setPen(hasFocus ? QPen(colour, 2) : QPen(QColor(0xd3d7df)));
    painter->setBrush(skinColor(&ColorStyle::palette_Base));
    // The half pixel puts an outline one pixel wide on the centres of the pixels, where
    // antialiasing doesn't blur it over two.
    painter->drawRoundedRect(QRectF(place).adjusted(0.5, 0.5, -0.5, -0.5), 5, 5);
    drawText(painter, place, text, FontSize14, QFont::Medium, colour, Qt::AlignHCenter);
}

void paintRequest(QPainter* painter, const QRect& row, const TreeItem& item, const QString& focusedAnswer)
{
    drawPicture(painter, item, row, row.left() + Form::MARGIN, REQUEST_PICTURE);
    // The name takes the same strip as the message, 21 pixels higher.
    drawText(painter, messageLine(row).translated(0, -21), item.getRemarkName(), FontSize14, QFont::Medium);
    drawText(painter, messageLine(row), TreeViewItemDelegate::tr("Additional Msg:") + item.getVerifyInfo(), FontSize12,
             QFont::Normal, WqCustomStyle::QUIET_TEXT);
    const QString status = item.getStatus();
    // A request shows its two buttons only while it waits. Once answered it shows the answer
    // instead, and with any other status nothing.
    if (status == RequestStatus::Waiting) {
        paintAnswerButton(painter, TreeViewItemDelegate::agreeButton(row), TreeViewItemDelegate::tr("Agree"),
                          WqCustomStyle::instance()->getAccentColor(), focusedAnswer == RequestStatus::Agreed);
        paintAnswerButton(painter, TreeViewItemDelegate::refuseButton(row), TreeViewItemDelegate::tr("Refuse"), WARNING,
                          focusedAnswer == RequestStatus::Refused);
    } else if (status == RequestStatus::Agreed || status == RequestStatus::Refused) {
        // United, the two rectangles give the answer all the room of the buttons and the gap
        // between them.
        drawText(painter, TreeViewItemDelegate::agreeButton(row) | TreeViewItemDelegate::refuseButton(row),
                 status == RequestStatus::Agreed ? TreeViewItemDelegate::tr("Agreed")
                                                 : TreeViewItemDelegate::tr("Refused"),
                 FontSize14, QFont::Normal, WqCustomStyle::QUIET_TEXT, Qt::AlignRight);
    }
}

} // namespace

QRect TreeViewItemDelegate::agreeButton(const QRect& row)
{
    // The buttons are 72 wide, so a step of 80 leaves a gap of 8.
    return refuseButton(row).translated(-80, 0);
}

QRect TreeViewItemDelegate::refuseButton(const QRect& row)
{
    // right() is the last pixel inside the row. Starting 71 before the margin with a width of 72
    // therefore ends the button exactly Form::MARGIN pixels before it.
    return {row.right() - Form::MARGIN - 71, row.top() + 15, 72, Form::FIELD_HEIGHT};
}

QRect TreeViewItemDelegate::menuButton(const QRect& row)
{
    // 7 pixels down centres a button of 32 in a row of 46.
    return {row.right() - EDGE - 36, row.top() + 7, 32, 32};
}

const AddressBookPersonTreeView* TreeViewItemDelegate::tree() const
{
    // The cast gives null for any other kind of view and also while no view is set, so callers
    // have to test the result.
    return qobject_cast<AddressBookPersonTreeView*>(view);
}

void TreeViewItemDelegate::setName(const QModelIndex& index, const QString& name)
{
    // Goes through the view, because index.model() is const. The index must belong to the view's
    // model.
    view->model()->setData(index, name);
}

QSize TreeViewItemDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    return {option.rect.width(), itemOf(index).getType() == ItemType::Request ? REQUEST_HEIGHT : ROW_HEIGHT};
}

void TreeViewItemDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const TreeItem& item = itemOf(index);
    const QString type = item.getType();
    // Told by its id and tested before the type, so this row is never painted as a heading or an
    // entry.
    const bool isNewFriends = item.getId() == Section::NewFriends.id;
    // The view uses one painter for all rows; without save and restore, the pen, brush, font and
    // hints set here would carry over into the next row.
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    paintGround(painter, option, isNewFriends || (!isHeading(type) && type != ItemType::Request));
    if (isNewFriends) {
        paintNewFriends(painter, option.rect, item.getName());
    } else if (isHeading(type)) {
        paintHeading(painter, option, index);
    } else if (type == ItemType::Request) {
        // There is one focused answer for the whole list, so only the row with the focus may show
        // it.
        paintRequest(painter, option.rect, item, option.state.testFlag(QStyle::State_HasFocus) ? focusedAnswer : "");
    } else {
        paintEntry(painter, option.rect, item);
    }
    painter->restore();
}

void TreeViewItemDelegate::paintNewFriends(QPainter* painter, const QRect& row, const QString& name) const
{
    const QRect icon(row.left() + 18, row.top(), 20, row.height());
    drawIcon(painter, icon, ":/icons/deepin/builtin/texts/newFriendIcon_36px.svg", icon.width());
    drawText(painter, row.adjusted(46, 0, -40, 0), name, FontSize14, QFont::DemiBold);
    if (isDrawUnRead) {
        painter->setPen(Qt::NoPen);
        painter->setBrush(QColor(WARNING));
        // The dot sits where other rows have their menu button.
        painter->drawEllipse(QPointF(menuButton(row).center()), 4, 4);
    }
    painter->fillRect(QRect(2 * EDGE, row.bottom(), row.right() - 4 * EDGE, 1),
                      skinColor(&ColorStyle::delegateColor_selected));
}

void TreeViewItemDelegate::paintHeading(QPainter* painter, const QStyleOptionViewItem& option,
                                        const QModelIndex& index) const
{
    const TreeItem& item = itemOf(index);
    const QRect row = option.rect;
    const bool isSection = item.getType() == ItemType::Root;
    const bool isOpen = view->isExpanded(index);
    const QRect arrow(row.left() + (isSection ? 18 : INSET), row.top(), 12, row.height());
    drawIcon(painter, arrow,
             QString(":/Basic/QrcFile/Basic/%1%2.svg")
                 .arg(isSection ? "tree" : "classification_", isOpen ? "open" : "close"),
             isSection ? 12 : 10);

    QRect name(QPoint(arrow.right() + 9, row.top()), row.bottomRight() - QPoint(2 * EDGE, 0));
    // While its menu is open the row keeps the button, even when the mouse has moved off it into
    // the menu.
    const bool hasItsMenu = tree() && tree()->getMenuPopUpIndex() == index;
    if (hasMenuButton(item) && (hasItsMenu || option.state.testFlag(QStyle::State_MouseOver))) {
        drawIcon(painter, menuButton(row), ":/Icon/QrcFile/Icon/icon_meeting_moremenu.svg", 16);
        // The name gives way to the button, and below to the note, so that a long one is shortened
        // and not painted over.
        name.setRight(menuButton(row).left());
    } else if (isOpen && item.childCount() == 0) {
        const QString note = tree() && tree()->isLoading(index) ? tr("Loading...") : tr("Empty");
        drawText(painter, name, note, FontSize12, QFont::Normal, WqCustomStyle::QUIET_TEXT, Qt::AlignRight);
        // Has to follow the drawing of the note: drawText leaves its font on the painter, and only
        // in that font does the measured width fit.
        name.setRight(name.right() - painter->fontMetrics().horizontalAdvance(note) - 8);
    }
    drawText(painter, name, item.getName(), isSection ? FontSize14 : FontSize13,
             isSection ? QFont::DemiBold : QFont::Normal);
}

void TreeViewItemDelegate::click(const QModelIndex& index)
{
    // New Friends comes first, so that a click on it opens the requests and never folds the row
    // like a heading.
    const TreeItem& item = itemOf(index);
    if (item.getId() == Section::NewFriends.id) {
        emit sig_itemNewFriendReqClicked();
    } else if (isHeading(item.getType())) {
        view->setExpanded(index, !view->isExpanded(index));
    } else {
        emit sig_itemLeftBtnClicked(index);
    }
}

bool TreeViewItemDelegate::editorEvent(QEvent* event, QAbstractItemModel* model, const QStyleOptionViewItem& option,
                                       const QModelIndex& index)
{
    // Only the release of a button acts; presses and all other events take the base class's way.
    if (event->type() != QEvent::MouseButtonRelease) {
        return QStyledItemDelegate::editorEvent(event, model, option, index);
    }
    const auto* const mouse = static_cast<QMouseEvent*>(event);
    const TreeItem& item = itemOf(index);
    // Rows without a waiting request have no answer buttons, so a click at that place counts as
    // one on the row.
    const bool waits = item.getStatus() == RequestStatus::Waiting;
    if (mouse->button() == Qt::RightButton) {
        emit sig_itemRightBtnClicked(index);
    } else if (mouse->button() != Qt::LeftButton) {
        return false;
    } else if (hasMenuButton(item) && menuButton(option.rect).contains(mouse->pos())) {
        emit sig_itemRightBtnClicked(index);
    } else if (waits && agreeButton(option.rect).contains(mouse->pos())) {
        emit sig_itemApplyAddFriend(item.getId(), RequestStatus::Agreed);
    } else if (waits && refuseButton(option.rect).contains(mouse->pos())) {
        emit sig_itemApplyAddFriend(item.getId(), RequestStatus::Refused);
    } else {
        click(index);
    }
    return true;
}

bool TreeViewItemDelegate::helpEvent(QHelpEvent* event, QAbstractItemView* itemView, const QStyleOptionViewItem& option,
                                     const QModelIndex& index)
{
    if (event->type() != QEvent::ToolTip || !index.isValid()) {
        return QStyledItemDelegate::helpEvent(event, itemView, option, index);
    }
    const TreeItem& item = itemOf(index);
    // Both texts may be shortened in the row, so the tooltip gives the one under the mouse in
    // full.
    const bool isOnMessage = item.getType() == ItemType::Request && messageLine(option.rect).contains(event->pos());
    // With the row's rectangle given, the tooltip goes away as soon as the mouse leaves the row.
    QToolTip::showText(event->globalPos(), asPlainText(isOnMessage ? item.getVerifyInfo() : item.getRemarkName()),
                       itemView, option.rect);
    return true;
}

QWidget* TreeViewItemDelegate::createEditor(QWidget* parent, const QStyleOptionViewItem&,
                                            const QModelIndex& index) const
{
    // Without an editor the row can't be edited, so only classifications can be renamed in place.
    if (itemOf(index).getType() != ItemType::Classification) {
        return nullptr;
    }
    auto* const editor = new QLineEdit(parent);
    editor->setObjectName("classificationNameLet");
    editor->setMaxLength(PageParts::MAX_NAME_LENGTH);
    editor->setClearButtonEnabled(true);
    return editor;
}

void TreeViewItemDelegate::setEditorData(QWidget* editor, const QModelIndex& index) const
{
    auto* const field = static_cast<QLineEdit*>(editor);
    // The view calls this again when the row's data changes while the editor is open. What the
    // user has typed must survive that; setText() clears the modified flag, so an untouched field
    // still follows the model.
    if (!field->isModified()) {
        field->setText(itemOf(index).getName());
        field->selectAll();
    }
}

void TreeViewItemDelegate::setModelData(QWidget* editor, QAbstractItemModel*, const QModelIndex& index) const
{
    const auto* const field = static_cast<const QLineEdit*>(editor);
    // The name goes out as typed: simplified() only serves to find a blank one. Blank, untouched
    // and unchanged names end the editing without a request.
    const QString name = field->text();
    // The row may have got another name meanwhile.
    if (index.isValid() && field->isModified() && !name.simplified().isEmpty() && name != itemOf(index).getName()) {
        emit sig_renameClassification(itemOf(index).getId(), name, index);
    }
}

void TreeViewItemDelegate::updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option,
                                                const QModelIndex&) const
{
    // Starts 8 pixels left of the inset and takes 5 off the top and the bottom, which leaves 36 of
    // a row's 46.
    editor->setGeometry(option.rect.adjusted(INSET - 8, 5, -EDGE, -5));
}

bool TreeViewItemDelegate::eventFilter(QObject* editor, QEvent* event)
{
    // For the base class a lost focus ends the editing and commits the text. When the whole window
    // loses its focus, the event is kept from it and false is returned, so that the field still
    // handles the event itself and stays open.
    const bool isWindowLeft = event->type() == QEvent::FocusOut &&
                              static_cast<const QFocusEvent*>(event)->reason() == Qt::ActiveWindowFocusReason;
    return !isWindowLeft && QStyledItemDelegate::eventFilter(editor, event);
}
