#pragma once

#include "ui/CustomUI/wqpublicbtn.h"

#include <QLabel>

class ElidedLabel;
class QBoxLayout;
class QComboBox;

/// What the pages and dialogs of the contacts are made of, so that they look alike. The name is the object's.
namespace PageParts {

constexpr int CONTROL_HEIGHT = 36;
constexpr int MARGIN = 24;
/// How long the name of a group, of a classification, or a remark may be.
constexpr int MAX_NAME_LENGTH = 32;

constexpr char CHAT_ICON[] = ":/Icon/QrcFile/Icon/icon_IM_chat.svg";
constexpr char RECOMMEND_ICON[] = ":/Icon/QrcFile/Icon/icon_IM_friend recommendation.svg";
constexpr char MEETING_ICON[] = ":/Icon/QrcFile/Icon/icon_basic_meeting.svg";
constexpr char EDIT_ICON[] = ":/DStyle/QrcFile/DStyle/edit_12px.svg";
constexpr char ADD_ICON[] = ":/DStyle/QrcFile/DStyle/button_add_12px.svg";

/// The skin knows the roles "caption", "heading" and "pageTitle".
QLabel* label(const char* name, const QString& text, const char* role = "caption");
ElidedLabel* valueLabel(const char* name);
WqPublicBtn* button(const char* name, const QString& text, WqBtnStyle style, const QString& icon = {});
/// A square with a picture; the tool tip says what it does.
WqPublicBtn* iconButton(const char* name, const QString& toolTip, WqBtnStyle style, const QString& icon, int side);
/// The owner has the choice, everybody else reads it. The box emits nothing.
void showChoice(QComboBox* box, ElidedLabel* text, int index, bool isOwner);
/// Puts a page's title with these buttons, and a line, at the top of its column.
void addTitleBar(QBoxLayout* column, const QString& title, const QList<QWidget*>& buttons);
QBoxLayout* centredRow(const QList<QWidget*>& buttons);
/// The column of a dialog of this width.
QBoxLayout* dialogColumn(QWidget* dialog, int width);
/// The buttons at the foot of a dialog, sharing its width.
QWidget* buttonBar(QWidget* cancel, QWidget* ok);

} // namespace PageParts
