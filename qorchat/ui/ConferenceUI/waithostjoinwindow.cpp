/*
 * Shows a fixed-size waiting notice and turns an attempt to close it into a signal for its owner.
 */
#include "ui/ConferenceUI/waithostjoinwindow.h"

#include "ui/CommonUI/form.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QIcon>
#include <QLabel>

using namespace Form;

WaitHostJoinWindow::WaitHostJoinWindow(QWidget* parent)
    : QWidget(parent, Qt::Window | Qt::WindowTitleHint | Qt::CustomizeWindowHint | Qt::WindowCloseButtonHint)
{
    setWindowTitle(tr("Wait for the moderator to start the meeting"));
    setFixedSize(380, 243);
    QLabel* icon = label("iconLbl");
    icon->setPixmap(QIcon(":/Icon/QrcFile/Icon/icon_waiting.svg").pixmap(58));

    QBoxLayout* layout = pageLayout(this, 20);
    layout->addStretch();
    // The tip reuses the window's title, so the title has to be set before this.
    for (QLabel* line : {icon, label("waitTipLbl", windowTitle())}) {
        line->setAlignment(Qt::AlignCenter);
        layout->addWidget(line);
    }
    layout->addStretch();
}

void WaitHostJoinWindow::closeEvent(QCloseEvent* event)
{
    emit sig_closeConfMainWindow();
    // An ignored close event leaves the window open. A call to close() from code ends here too, so
    // the owner has to hide or delete the window.
    event->ignore();
}
