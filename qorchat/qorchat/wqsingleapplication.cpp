#include "qorchat/wqsingleapplication.h"

#include "common/appsignals.h"
#include "common/trustedauthorities.h"
#include "maccontrol.h"
#include "ui/MeetingUI/watermarkwgt.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QDeadlineTimer>
#include <QDebug>
#include <QFileOpenEvent>
#include <QLineEdit>
#include <QLocalSocket>
#include <QStackedLayout>
#include <QThread>
#include <QThreadPool>
#include <QTimer>

namespace {

/// For a client that has just started, or is about to end.
constexpr int HAND_OVER_TIMEOUT_MS = 10'000;

const char RAISE[] = "new instances";
constexpr char END = '\0'; ///< of a message
constexpr char TAKEN = '+';

/// The next control within this part of the window, where Tab would lead.
QWidget* nextStop(QWidget* from, const QWidget* part)
{
    const auto isStop = [part](const QWidget* widget) {
        return widget->focusPolicy() & Qt::TabFocus && widget->isEnabled() && part->isAncestorOf(widget) &&
               widget->isVisibleTo(part);
    };
    QWidget* next = from->nextInFocusChain();
    while (next != from && !isStop(next)) {
        next = next->nextInFocusChain();
    }
    return next;
}

/// Qt hands the focus of what is hidden to the next control. The next blank of somebody who is typing would press it if
/// it is a button, so the widget around that gets the focus instead. From there, Tab leads into it.
void keepFocusFromButtons(QWidget* changed, bool isShown)
{
    QWidget* const around = changed->parentWidget();
    const bool isPage = qobject_cast<QStackedLayout*>(around->layout());
    QWidget* const focused = changed->window()->focusWidget();
    QWidget* heir = nullptr;
    if (isShown) {
        if (isPage && focused == around) {
            heir = changed->focusWidget() ? changed->focusWidget() : nextStop(around, changed);
        }
    } else if (isPage && (focused ? changed->isAncestorOf(focused) : around->isVisible())) {
        around->setFocus(); // Until the next page is shown. A page that had the focus itself has lost it already.
    } else if (changed->isAncestorOf(focused)) {
        heir = nextStop(focused, changed->window());
    }
    // A link has the focus by Tab alone, too.
    if (heir && (heir->focusPolicy() == Qt::TabFocus || qobject_cast<QAbstractButton*>(heir))) {
        heir->parentWidget()->setFocus();
    }
}

/// The window, or a part of it: fields and lists come and go above buttons, and notices above the video. Null beside a
/// menu and the like, where one clicks to close it.
const QWidget* placeOf(const QObject* clicked, const QEvent* click)
{
    const auto* const widget = static_cast<const QWidget*>(clicked);
    const QWidget* const window = widget->window();
    if (window->windowType() == Qt::Popup &&
        !window->geometry().contains(static_cast<const QMouseEvent*>(click)->globalPos())) {
        return nullptr;
    }
    const bool isOwnPlace = qobject_cast<const QLineEdit*>(widget) || qobject_cast<const WaterMarkWgt*>(widget) ||
                            qobject_cast<const QAbstractItemView*>(widget->parentWidget());
    return isOwnPlace ? widget : window;
}

/// Also a move with the button held: a list that gets it without the press begins to drag.
bool endsClick(const QEvent& event)
{
    return event.type() == QEvent::MouseButtonRelease ||
           (event.type() == QEvent::MouseMove && static_cast<const QMouseEvent&>(event).buttons() != Qt::NoButton);
}

} // namespace

WqSingleApplication::WqSingleApplication(int& argc, char** argv, QString key)
    : QApplication(argc, argv)
    , m_instanceKey(key)
{
    installEventFilter(this);
    m_localServer.setSocketOptions(QLocalServer::UserAccessOption);
    connect(&m_localServer, &QLocalServer::newConnection, this, &WqSingleApplication::receiveMessage);
    connect(this, &QCoreApplication::aboutToQuit, this, &WqSingleApplication::clean);
    for (const auto end :
         {&AppSignals::sig_quit, &AppSignals::sig_restart, &AppSignals::sig_logout, &AppSignals::sig_switchAccount}) {
        connect(AppSignals::Instance(), end, this, &WqSingleApplication::clean);
    }
}

WqSingleApplication::~WqSingleApplication() = default;

WqSingleApplication::Start WqSingleApplication::handOver(const QString& link)
{
    const QDeadlineTimer end(HAND_OVER_TIMEOUT_MS);
    while (MacControl::isAppRunning()) {
        if (sendMessage(RAISE) && (link.isEmpty() || sendMessage(link))) {
            return Start::HandedOver;
        }
        if (end.hasExpired()) {
            qCritical() << "another client runs, but doesn't answer";
            return Start::Blocked;
        }
        QThread::msleep(50);
    }
    QLocalServer::removeServer(m_instanceKey); // Left behind by a client that didn't end well.
    if (!m_localServer.listen(m_instanceKey)) {
        qCritical() << "can't take links:" << m_localServer.errorString();
    }
    // It takes a while to read them, and the first window needs no connection: after that.
    QTimer::singleShot(0, this, [] { QThreadPool::globalInstance()->start(trustAuthorityFile); });
    return Start::Alone;
}

bool WqSingleApplication::sendMessage(const QString& message)
{
    QLocalSocket socket;
    socket.connectToServer(m_instanceKey);
    // A client that has frozen is still connected to, but answers nothing.
    const bool isTaken = socket.waitForConnected(HAND_OVER_TIMEOUT_MS) && socket.write(message.toUtf8() + END) > 0 &&
                         socket.waitForReadyRead(HAND_OVER_TIMEOUT_MS);
    if (!isTaken) {
        qDebug() << socket.errorString();
    }
    return isTaken;
}

void WqSingleApplication::receiveMessage()
{
    QLocalSocket* const socket = m_localServer.nextPendingConnection();
    if (!socket) {
        return;
    }
    connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
    connect(socket, &QLocalSocket::readyRead, this, [this, socket] {
        if (!socket->peek(socket->bytesAvailable()).endsWith(END)) {
            return;
        }
        const QString message = QString::fromUtf8(socket->readAll().constData());
        socket->write(&TAKEN, 1);
        socket->flush();
        if (!message.isEmpty()) {
            handle(message);
        }
    });
}

void WqSingleApplication::handle(const QString& message)
{
    emit messageAvailable(message);
    if (message == RAISE) {
        emit AppSignals::Instance()->sig_showMainWgt(true);
    } else {
        emit AppSignals::Instance()->sig_joinConfFromWeb(message);
    }
}

void WqSingleApplication::clean()
{
    m_localServer.close();
    MacControl::leaveVisit();
}

bool WqSingleApplication::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::FileOpen) {
        const QUrl url = static_cast<QFileOpenEvent*>(event)->url();
        if (!url.isEmpty()) {
            emit AppSignals::Instance()->sig_joinConfFromWeb(url.toString());
        }
    } else if ((event->type() == QEvent::Hide || event->type() == QEvent::Show) && watched->isWidgetType()) {
        auto* const widget = static_cast<QWidget*>(watched);
        // What only goes with its window, or comes back with it, keeps the focus.
        if (!widget->isWindow() && widget->isHidden() == (event->type() == QEvent::Hide)) {
            keepFocusFromButtons(widget, event->type() == QEvent::Show);
        }
    } else if (event->type() == QEvent::MouseButtonPress && watched->isWidgetType()) {
        m_pressed = placeOf(watched, event);
        m_isStray = false;
    } else if (event->type() == QEvent::MouseButtonDblClick && watched->isWidgetType()) {
        // The first click has closed or opened something above this place.
        const QWidget* const place = placeOf(watched, event);
        m_isStray = m_pressed && place && place != m_pressed;
        return m_isStray;
    } else if (m_isStray && watched->isWidgetType() && endsClick(*event)) {
        return true;
    }
    return QApplication::eventFilter(watched, event);
}
