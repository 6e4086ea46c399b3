/*
 * Draws each participant of a meeting as a row with small buttons, and turns clicks on them into
 * signals that carry a device id. The buttons are no widgets: buttonsOf() says which ones a row
 * has and calculateRect() where they are, and painting, clicks and tooltips all ask these two, so
 * they agree. checkAuth() compares the user's role with the participant's to decide what is
 * allowed. The model is only read here; a change shows once the model's data have changed.
 */
#include "ui/MeetingUI/confcontroldelegate.h"

#include "logic/confcontrollistmodel.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/rowpictures.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/MeetingUI/meetingparts.h"

#include <QAbstractItemView>
#include <QHelpEvent>
#include <QPainter>
#include <QToolTip>

namespace {

using Model = ConfControlListModel;

constexpr int ROW_HEIGHT = 56;
constexpr int SIDE = 36;
constexpr int CORNER = 8;
constexpr int SHORTEST_NAME = 64; ///< With less room than that, the role gives way.

// The parameter is the number of a model role, that is, which value to read; the result is the
// participant's or the user's role in the meeting.
int roleIn(const QModelIndex& index, int role)
{
    return MeetingRole::of(index.data(role).toInt());
}

bool has(const QModelIndex& index, int role)
{
    return index.data(role).toBool();
}

// Signals and the open menu refer to a participant by this id and not by the index, which may
// point to another row once the list changes.
QString deviceOf(const QModelIndex& index)
{
    return index.data(Model::Role_ExternalDeviceid).toString();
}

void fill(QPainter* painter, const QRect& place, const QColor& color, int corner = CORNER)
{
    painter->setPen(Qt::NoPen);
    painter->setBrush(color);
    painter->drawRoundedRect(place, corner, corner);
}

// Works on a copy of the person, whose picture path is replaced by the one that the model gives
// for the avatar.
QPixmap pictureOf(const QModelIndex& index)
{
    auto person = index.data(Model::Role_Person).value<WqPerson>();
    person.setLocalPath(index.data(Model::Role_Avatar).toString());
    return RowPictures::round(person, SIDE);
}

} // namespace

QRect ConfControlDelegate::calculateRect(const QStyleOptionViewItem& option, int part) const
{
    const QRect& row = option.rect;
    const int top = row.top() + (row.height() - SIDE) / 2;
    switch (part) {
    case Part_Row:
        return row;
    case Part_Avatar:
        return {row.left() + 10, top, SIDE, SIDE};
    case Part_Badge:
        return {row.left() + 28, top + 18, 18, 18};
    case Part_Name:
        return {row.left() + 56, top, 160, SIDE};
    case Part_Menu:
    case Part_Hand:
    case Part_Audio:
    case Part_Video:
        // Counts columns from the right, 46 apart, so the values of these parts must follow one
        // another in the enum from left to right. In a row from 0 to 399 the video button starts
        // at 399 - 45 = 354 and ends 10 before the edge; the part one below it starts at 308.
        return {row.right() - 45 - 46 * (Part_Video - part), top, SIDE, SIDE};
    default:
        // An empty rectangle contains no point, so an unknown part can't be hit.
        return {};
    }
}

QSize ConfControlDelegate::sizeHint(const QStyleOptionViewItem&, const QModelIndex&) const
{
    return {0, ROW_HEIGHT}; // As wide as the list.
}

bool ConfControlDelegate::checkAuth(const QModelIndex& index, ConfOperate operation) const
{
    const int me = roleIn(index, Model::Role_MyRoleInfo);
    const int other = roleIn(index, Model::Role_RoleInfo);
    // Relies on the order of the enum: from ConfOperate_HandDown on it is enough that the user
    // leads, whoever the participant is. A new operation must be put on the side whose rule it
    // needs.
    if (operation >= ConfOperate_HandDown) {
        return MeetingRole::leads(me);
    }
    if (me == MeetingRole::Host) {
        return other != MeetingRole::Host;
    }
    // Of the operations before ConfOperate_HandDown a cohost has only removing, and only for
    // participants who don't lead themselves.
    return me == MeetingRole::Cohost && operation == ConfOperate_Kick && !MeetingRole::leads(other);
}

// The buttons come from left to right and the list is never empty, as sound and video are always
// in it; paint() relies on both when it ends the name before the first button. A button that isn't
// allowed is still listed, since its picture tells the state.
QVector<ConfControlDelegate::Button> ConfControlDelegate::buttonsOf(const QModelIndex& index, bool isMarked) const
{
    // Sorting borrows the two rightmost places, so Part_Audio then stands for moving to the top.
    // Code that gets a part has to look at m_isSorting first, as click() does.
    if (m_isSorting) {
        return {{Part_Audio, "icon_meeting_stick", tr("Set Top"), true},
                {Part_Video, "icon_meeting_drag", tr("Drag Drop Sort"), true}};
    }
    QVector<Button> buttons;
    if (isMarked && checkAuth(index, ConfOperate_Kick)) { // Who may do anything in the menu may do that.
        buttons << Button{Part_Menu, "icon_meeting_moremenu", tr("Menu"), true};
    }
    if (has(index, Model::Role_HandUp)) {
        buttons << Button{Part_Hand, "icon_meeting_handdown", tr("Hand Down"), checkAuth(index, ConfOperate_HandDown)};
    }
    const bool mayMute = checkAuth(index, ConfOperate_Audio);
    buttons << (!has(index, Model::Role_HaveMicphone)
                    ? Button{Part_Audio, "icon_meeting_audionone", tr("Micphone Disable"), mayMute}
                : has(index, Model::Role_AudioMute) ? Button{Part_Audio, "icon_meeting_audiooff", tr("Unmute"), mayMute}
                                                    : Button{Part_Audio, "icon_meeting_audioon", tr("Mute"), mayMute});
    const bool mayStop = checkAuth(index, ConfOperate_Video);
    buttons << (!has(index, Model::Role_HaveCamera)
                    ? Button{Part_Video, "icon_meeting_videonone", tr("Camera Disable"), mayStop}
                : has(index, Model::Role_VideoMute)
                    ? Button{Part_Video, "icon_meeting_videooff", tr("Start Video"), mayStop}
                    : Button{Part_Video, "icon_meeting_videoon", tr("Stop Video"), mayStop});
    return buttons;
}

void ConfControlDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    static const QMap<QString, QString> badges{{"QCD", "icon_meeting_device_desktop"},
                                               {"QCM", "icon_meeting_device_mobile"}};
    const WqCustomStyle* skin = WqCustomStyle::instance();
    const bool hasFocus = option.state.testFlag(QStyle::State_HasFocus);
    // The row whose menu is open stays marked after the mouse has left it, so it can be seen whom
    // the menu is about.
    const bool isMarked =
        hasFocus || option.state.testFlag(QStyle::State_MouseOver) || (m_menu && deviceOf(index) == m_menuDeviceId);

    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    fill(painter, option.rect, hasFocus ? skin->getAccentSoft() : skinColor(&ColorStyle::palette_AlternateBase));
    painter->drawPixmap(calculateRect(option, Part_Avatar), pictureOf(index));
    if (const QString badge = badges.value(index.data(Model::Role_EndpointType).toString()); !badge.isEmpty()) {
        // Moved by 3, the badge covers 31 to 48 from the row's left while the avatar ends at 45,
        // so it juts out a little. The radius of half its width makes a disc, and the icon of 12
        // leaves a rim of 3.
        const QRect place = calculateRect(option, Part_Badge).translated(3, 3);
        fill(painter, place, skinColor(&ColorStyle::palette_Base), place.width() / 2);
        paintIcon(painter, badge, place, 12);
    }
    const QVector<Button> buttons = buttonsOf(index, isMarked);
    for (const Button& button : buttons) {
        const QRect place = calculateRect(option, button.part);
        if (button.isAllowed && (isMarked || m_isSorting)) {
            fill(painter, place, skinColor(&ColorStyle::palette_Light));
        }
        paintIcon(painter, button.icon, place, 18);
    }
    QRect name = calculateRect(option, Part_Name);
    // Replaces the fixed width of 160 by the room there is. In a row from 0 to 399 with sound and
    // video only, the name runs from 56 to 304; when marking adds the menu button at 216, it ends
    // at 212.
    name.setRight(calculateRect(option, buttons.first().part).left() - 4);
    painter->setPen(skinColor(&ColorStyle::palette_Text));
    paintName(painter, name, index);
    painter->restore();
}

void ConfControlDelegate::paintName(QPainter* painter, QRect place, const QModelIndex& index) const
{
    const int role = roleIn(index, Model::Role_RoleInfo);
    QString suffix = role == MeetingRole::Host ? tr("(Host)") : role == MeetingRole::Cohost ? tr("(CoHost)") : "";
    painter->setFont(WqCustomStyle::getFont(FontSize14));
    const QFontMetrics metrics = painter->fontMetrics();
    // The role is kept whole and the name is shortened, until too little is left for the name.
    // With a suffix 50 wide, a place of 157 leaves 107 and keeps it; a place of 100 leaves 50, so
    // the suffix goes and the name gets all 100.
    if (place.width() - metrics.horizontalAdvance(suffix) < SHORTEST_NAME) {
        suffix.clear();
    }
    const QString name = metrics.elidedText(index.data(Model::Role_Name).toString().simplified(), Qt::ElideRight,
                                            place.width() - metrics.horizontalAdvance(suffix));
    painter->drawText(place, Qt::AlignLeft | Qt::AlignVCenter, name + suffix);
}

void ConfControlDelegate::paintIcon(QPainter* painter, const QString& name, const QRect& place, int side) const
{
    // Each icon is loaded at its first use and then kept, as painting happens often.
    if (!m_icons.contains(name)) {
        m_icons.insert(name, MeetingParts::meetingIcon(name));
    }
    // The margin comes from the width but is used on all four sides, so the place should be
    // square: 36 with an icon of 18 gives 9.
    const int margin = (place.width() - side) / 2;
    m_icons[name].paint(painter, place.adjusted(margin, margin, -margin, -margin));
}

bool ConfControlDelegate::editorEvent(QEvent* event, QAbstractItemModel*, const QStyleOptionViewItem& option,
                                      const QModelIndex& index)
{
    const auto* release = event->type() == QEvent::MouseButtonRelease ? static_cast<QMouseEvent*>(event) : nullptr;
    if (!release || release->button() != Qt::LeftButton) {
        return false;
    }
    // Asks for the buttons of a marked row, since the mouse is on it and the menu button is
    // therefore showing.
    for (const Button& button : buttonsOf(index, true)) {
        if (!button.isAllowed || !calculateRect(option, button.part).contains(release->pos())) {
            continue;
        }
        if (button.part == Part_Menu) {
            showMenu(index, const_cast<QWidget*>(option.widget), release->globalPos());
        } else {
            click(button.part, index);
        }
        break;
    }
    // False even after a hit, so the view goes on with its own handling of the click.
    return false;
}

void ConfControlDelegate::click(Part part, const QModelIndex& index)
{
    if (m_isSorting) {
        if (part == Part_Audio) {
            emit sig_reqSetTop(deviceOf(index));
        }
    } else if (part == Part_Hand) {
        emit sig_reqHandUp(deviceOf(index), false);
    } else if (part == Part_Audio && has(index, Model::Role_HaveMicphone)) {
        // The flag is the state that is wanted, not the present one: for a muted participant it is
        // false. Without a device nothing is sent.
        emit sig_reqAudioMute(deviceOf(index), !has(index, Model::Role_AudioMute));
    } else if (part == Part_Video && has(index, Model::Role_HaveCamera)) {
        emit sig_reqVideoMute(deviceOf(index), !has(index, Model::Role_VideoMute));
    }
}

void ConfControlDelegate::showMenu(const QModelIndex& index, QWidget* view, const QPoint& globalPosition)
{
    if (m_isSorting || !checkAuth(index, ConfOperate_Kick)) {
        return;
    }
    m_menuDeviceId = deviceOf(index);
    m_menu = WqPopUpMenu::forOnce(view);
    const auto offer = [this](const QString& text, auto signal, bool flag) {
        // The id is copied into the action, because m_menuDeviceId changes with the next menu. The
        // signal is a pointer to a member, so one helper serves all entries.
        m_menu->addAction(text, this, [this, signal, flag, id = m_menuDeviceId] { emit(this->*signal)(id, flag); });
    };
    const int role = roleIn(index, Model::Role_RoleInfo);
    // Endpoints of this type are offered neither of the two roles, but they can still be removed.
    const bool isRoomDevice = index.data(Model::Role_EndpointType) == "H323_SIP";
    if (!isRoomDevice && checkAuth(index, ConfOperate_SetHost)) {
        offer(tr("Set Host"), &ConfControlDelegate::sig_reqSetHost, true);
    }
    if (!isRoomDevice && checkAuth(index, ConfOperate_SetCoHost) && role != MeetingRole::Unknown) {
        const bool isCohost = role == MeetingRole::Cohost;
        // One entry for both directions: a cohost is offered the removal of the role with false,
        // others the role with true.
        offer(isCohost ? tr("UnSet CoHost") : tr("Set CoHost"), &ConfControlDelegate::sig_reqSetCoHost, !isCohost);
    }
    offer(tr("Kick out member"), &ConfControlDelegate::sig_reqKick, true);
    m_menu->popup(globalPosition);
}

bool ConfControlDelegate::helpEvent(QHelpEvent* event, QAbstractItemView* view, const QStyleOptionViewItem& option,
                                    const QModelIndex& index)
{
    if (event->type() != QEvent::ToolTip) {
        return QAbstractItemDelegate::helpEvent(event, view, option, index);
    }
    QString text;
    if (calculateRect(option, Part_Name).contains(event->pos())) {
        text = asPlainText(index.data(Model::Role_Name).toString());
    }
    // Looked up after the name so that a button wins where they overlap. The name's place ends at
    // 215 here, and in a row narrower than 400 the menu button begins before that.
    for (const Button& button : buttonsOf(index, true)) {
        if (button.isAllowed && calculateRect(option, button.part).contains(event->pos())) {
            text = button.toolTip;
        }
    }
    // An empty text hides a tip that is still showing. The tip also goes away when the mouse
    // leaves the row.
    QToolTip::showText(event->globalPos(), text, view, option.rect);
    return true;
}
