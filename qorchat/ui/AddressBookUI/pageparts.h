#pragma once

#include <QStringList>

class ElidedLabel;
class QBoxLayout;
class QComboBox;
class QWidget;

/// What the pages and dialogs of people and groups share, beyond what all windows are made of.
namespace PageParts {

/// How long the name of a group, of a classification, or a remark may be.
constexpr int MAX_NAME_LENGTH = 32;

constexpr char CHAT_ICON[] = ":/Icon/QrcFile/Icon/icon_IM_chat.svg";
constexpr char RECOMMEND_ICON[] = ":/Icon/QrcFile/Icon/icon_IM_friend recommendation.svg";
constexpr char MEETING_ICON[] = ":/Icon/QrcFile/Icon/icon_basic_meeting.svg";
constexpr char EDIT_ICON[] = ":/DStyle/QrcFile/DStyle/edit_12px.svg";
constexpr char ADD_ICON[] = ":/DStyle/QrcFile/DStyle/button_add_12px.svg";

/// For a setting that counts at once.
QComboBox* choice(const char* name, const QStringList& entries);
/// The owner has the choice, everybody else reads it. The box emits nothing.
void showChoice(QComboBox* box, ElidedLabel* text, int index, bool isOwner);
/// Puts a page's title with these buttons, and a line, at the top of its column.
void addTitleBar(QBoxLayout* column, const QString& title, const QList<QWidget*>& buttons);
/// The buttons at the foot of a dialog, sharing its width.
QWidget* buttonBar(QWidget* cancel, QWidget* ok);

} // namespace PageParts
