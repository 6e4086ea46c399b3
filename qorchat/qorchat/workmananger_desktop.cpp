// What the desktop may lack or refuse at the start.

#include "business/wqqoruiinterface.h"
#include "common/wqsysteminfo.h"
#include "qorchat/workmananger.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QCoreApplication>
#include <QDebug>
#include <QMessageBox>

bool WorkMananger::netErrorQuit()
{
    if (WqSystemInfo::Instance()->connectedCardCounts() > 0) {
        return true;
    }
    QMessageBox box(QMessageBox::NoIcon, " ", tr("network error,can not start"));
    box.setWindowIcon(WqCustomStyle::instance()->getAppThemeIcon());
    box.setFont(WqCustomStyle::getFont(FontSize17));
    box.addButton(tr("cancel"), QMessageBox::RejectRole);
    box.addButton(tr("ok"), QMessageBox::AcceptRole);
    box.setStyleSheet("QLabel { min-width: 200px; min-height: 50px; } QPushButton { width: 100px; height: 36px; }");
    // Blocks here in an event loop of its own until the user closes the box. Which button he takes
    // doesn't matter: the result is false either way, and ending the program is left to the
    // caller.
    box.exec();
    return false;
}

void WorkMananger::slot_onDeepinCloudAuthoriz(bool ret, const QString& status, const QString& secret)
{
    if (ret) {
        pQorUIInterface->callback_oauthLogin(status, secret);
    } else {
        qDebug() << "the desktop's account gave no sign-in";
        deepinQuitConfirm();
    }
}

void WorkMananger::deepinQuitConfirm()
{
    // Modal, so the exit below waits until he has closed it.
    QMessageBox(QMessageBox::NoIcon, " ", tr("Your account has been logged out and login failed!")).exec();
    // Only tells the event loop to end: this call returns, and the callers run on before the loop
    // stops.
    QCoreApplication::exit(0);
}
