#pragma once

#include <QFont>

class QLabel;
class RoundHeadLabel;

/// What the two forms of the user's menu, WqMenu and WqPopMenu, show and do alike.
namespace UserMenu {

constexpr int HEAD_HEIGHT = 104;

/// For the user's name or department.
QLabel* makeLine(const char* name, QFont::Weight weight);
/// Cuts a text that is too long; the tool tip has it all.
void showInLine(QLabel* line, const QString& text);
/// The user's picture, which follows its downloads.
RoundHeadLabel* makeHead();
QString ownDepartment();
void showOwnPicture(RoundHeadLabel* head);
/// Whether the user has a role beyond the common one.
bool mayManage();

void showOwnCard();
void openPersonalCenter();
void openManagement();
void showSettings();
void showAbout();
void logOut();

} // namespace UserMenu
