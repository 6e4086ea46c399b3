/*
 * Builds the parts that the user's menus share and carries out their entries. The makers return
 * new widgets without a parent, so the caller has to put them into a layout or delete them. Texts
 * and roles are read from the account's info at the time of the call; the picture is also
 * refreshed later, when a download for this user is announced. The entries keep no state: each
 * either opens a console page through WebLink or emits a signal of the connect manager for its
 * listeners to act on.
 */
#include "ui/CustomUI/usermenu.h"

#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CustomUI/weblink.h"

#include <algorithm>

namespace {

const int HEAD_SIZE = 65;
const int TEXT_WIDTH = 125;

} // namespace

QLabel* UserMenu::makeLine(const char* name, QFont::Weight weight)
{
    auto* line = new QLabel;
    line->setObjectName(name);
    line->setFixedWidth(TEXT_WIDTH);
    line->setTextFormat(Qt::PlainText);
    QFont font;
    font.setWeight(weight);
    line->setFont(font);
    return line;
}

void UserMenu::showInLine(QLabel* line, const QString& text)
{
    Form::setElidedText(line, text, TEXT_WIDTH);
}

RoundHeadLabel* UserMenu::makeHead()
{
    auto* head = new RoundHeadLabel;
    head->setObjectName("headLbl");
    head->setFixedSize(HEAD_SIZE, HEAD_SIZE);
    head->setAttribute(Qt::WA_TransparentForMouseEvents); // The whole line is one entry.
    showOwnPicture(head);
    // The head is also the context of the connection, which therefore ends with it, so the lambda
    // can't reach a deleted label.
    QObject::connect(WqConnectManager::Instance(), &WqConnectManager::sig_onDownloadAvatar, head,
                     [head](const QString& userId) {
                         if (userId == appContext()->currentUserID()) {
                             showOwnPicture(head);
                         }
                     });
    return head;
}

void UserMenu::showOwnPicture(RoundHeadLabel* head)
{
    head->setHeadImage(RoundHeadLabel::pictureIn(appContext()->getMySelfInfo()->getLocalPath(), HEAD_SIZE));
}

bool UserMenu::mayManage()
{
    const QStringList roles = appContext()->getMySelfInfo()->getRoles();
    // An empty list, or one of "user" alone, gives false; "user" with "admin" gives true.
    return std::any_of(roles.begin(), roles.end(), [](const QString& role) { return role != "user"; });
}

QString UserMenu::ownDepartment()
{
    // The sign stands for the company, whose name a tenant without a directory is never told.
    const QString name = appContext()->getMySelfInfo()->getDepartmentName();
    return name == "/" ? QString() : name;
}

void UserMenu::showOwnCard()
{
    emit WqConnectManager::Instance()->sig_showPersonInfoView(0, appContext()->getMySelfInfo());
}

void UserMenu::openPersonalCenter()
{
    // The token fills %1 and the tenant %2; openManagement() passes them the other way round, as
    // its path needs.
    WebLink::openConsole("/myconsole?key=%1&t=%2&target=/user/info", appContext()->token(),
                         WqConfigMgr().getTenantId());
}

void UserMenu::openManagement()
{
    WebLink::openConsole("/console/impersonation?tenantId=%1&type=client&token=%2", WqConfigMgr().getTenantId(),
                         appContext()->token());
}

void UserMenu::showSettings()
{
    emit WqConnectManager::Instance()->sig_showSetting(Navigation::EquipmentSettings);
}

void UserMenu::showAbout()
{
    emit WqConnectManager::Instance()->sig_showAbout();
}

void UserMenu::logOut()
{
    // Nothing is logged out here: the argument tells the check what it is for.
    emit WqConnectManager::Instance()->sig_checkConfRunning(CHECK_BEFORE_LOGOUT);
}
