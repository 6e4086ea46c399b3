/*
 * Turns the hub's requests into whiteboards on the service and windows on the screen. A creation
 * joins a queue whose first entry alone is under way; its answer makes room for the next one and
 * ends in a signal for the card or in a tip. Opening looks the window up by whiteboard id and
 * builds it, with its controller, when there is none. initBase() makes the connections that both
 * paths run over, and closeAll() waits on the same window map before the caller goes on.
 */
#include "whiteboardclient/wqwhiteboardqor.h"

#include "bringforward.h"
#include "business/reply.h"
#include "business/wqqoruiinterface.h"
#include "common/appsignals.h"
#include "ui/ChatUI/chatpeer.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "whiteboardclient/controller/wbmainwindowctrl.h"
#include "whiteboardclient/wbmainwindow.h"
#include "whiteboardclient/wqwhiteboardtools.h"

using namespace WqWhiteboardTools;

namespace {

constexpr std::chrono::milliseconds LAST_CHANGES_LIMIT(800);

} // namespace

WqWhiteBoardQor::~WqWhiteBoardQor()
{
    for (const auto& window : qAsConst(m_windows)) {
        delete window;
    }
}

void WqWhiteBoardQor::initBase()
{
    const auto* hub = AppSignals::Instance();
    const auto* facade = pWqQorUIInterface();
    connect(hub, &AppSignals::sig_createOneWhiteboard, this, &WqWhiteBoardQor::slot_createOneWhiteboard);
    connect(hub, &AppSignals::sig_openOneWhiteboard, this, &WqWhiteBoardQor::slot_openOneWhiteboard);
    connect(this, &WqWhiteBoardQor::sig_sendCommand, facade, &WqQorUIInterface::slot_sendCommand);
    connect(facade, &WqQorUIInterface::sig_onWhiteBoardOperation, this, &WqWhiteBoardQor::slot_onOperationReturn);
}

void WqWhiteBoardQor::closeAll(const std::function<void()>& goOn)
{
    for (const auto& window : qAsConst(m_windows)) {
        if (window) {
            window->close();
        }
    }
    if (!hasWaitingChanges()) {
        goOn();
        return;
    }
    auto* limit = new QTimer(this);
    // Runs goOn once, whichever comes first, the time-out or the last window's end: the active
    // timer is the mark that it hasn't run yet. The timer mustn't be made single-shot, since such
    // a timer is already inactive when it reports its time-out, and goOn would be skipped.
    const auto finish = [limit, goOn] {
        if (limit->isActive()) {
            limit->stop();
            limit->deleteLater();
            goOn();
        }
    };
    const auto finishIfSent = [this, finish] {
        if (!hasWaitingChanges()) {
            finish();
        }
    };
    connect(limit, &QTimer::timeout, this, finish);
    for (const auto& window : qAsConst(m_windows)) {
        if (window) {
            // Queued, so that goOn doesn't run inside a window's destructor. With the timer as
            // receiver, calls that are still pending go away with it.
            connect(window, &QObject::destroyed, limit, finishIfSent, Qt::QueuedConnection);
        }
    }
    limit->start(LAST_CHANGES_LIMIT);
}

bool WqWhiteBoardQor::hasWaitingChanges() const
{
    return std::any_of(m_windows.begin(), m_windows.end(),
                       [](const auto& window) { return window && window->hasWaitingChanges(); });
}

void WqWhiteBoardQor::slot_createOneWhiteboard(const QString& title, const QString& rid)
{
    const QJsonObject creation{{"rid", rid}, {"title", title}, {"description", ""}};
    // The same title for the same room counts once while it's queued or under way; after its
    // answer it can be asked for again.
    if (m_creations.contains(creation)) {
        return;
    }
    m_creations << creation;
    // With requests A, B and C in a row, A makes the size 1 and is sent, while B and C wait; A's
    // answer then sends B.
    if (m_creations.size() == 1) {
        sendFirstCreation();
    }
}

void WqWhiteBoardQor::sendFirstCreation()
{
    emit sig_sendCommand(
        methodCall(WhiteboardOperation::GroupCreate, {restCall("put", "group/create", m_creations.first())}));
}

void WqWhiteBoardQor::slot_onOperationReturn(const QString& oprationID, const QString& msg)
{
    if (oprationID != WhiteboardOperation::GroupCreate || m_creations.isEmpty()) {
        return;
    }
    // The entry leaves the queue whether the service agreed or refused, so a refusal doesn't hold
    // up the next ones.
    const QString rid = m_creations.takeFirst().value("rid").toString();
    if (!m_creations.isEmpty()) {
        sendFirstCreation();
    }
    const Reply reply(stringToJson(msg));
    const QString wbid = reply.data().text("_id");
    if (reply.succeeded() && !wbid.isEmpty()) {
        emit AppSignals::Instance()->sig_prepareSendWhiteboardCard(wbid, rid);
    } else {
        WqMsgTip::instance()->addMsgTip(tr("The whiteboard could not be created."));
    }
}

void WqWhiteBoardQor::slot_openOneWhiteboard(const QString&, const QString& rid, const QString& wbid,
                                             const QString& msgId)
{
    QPointer<WBMainWindow>& window = m_windows[wbid];
    if (!window) {
        window = createWindow(rid, wbid, msgId);
    } else if (window->getWBMainWindowCtrl()->roomId() != rid) { // The card was forwarded from its room.
        WBMainWindow::tellCannotOpen();
    } else if (!window->getWBMainWindowCtrl()->isOpening()) {
        bringForward(window); // It may be closed, and still sending its last changes.
    }
}

WBMainWindow* WqWhiteBoardQor::createWindow(const QString& rid, const QString& wbid, const QString& msgId)
{
    auto* ctrl = new WBMainWindowCtrl(rid, wbid, msgId, this);
    const auto* facade = pWqQorUIInterface();
    connect(ctrl, &WBMainWindowCtrl::sig_sendCommand, facade, &WqQorUIInterface::slot_sendCommand);
    connect(facade, &WqQorUIInterface::sig_onWhiteBoardOperation, ctrl, &WBMainWindowCtrl::slot_onOperationReturn);
    connect(facade, &WqQorUIInterface::sig_onWhiteboardNotify, ctrl, &WBMainWindowCtrl::slot_onWhiteboardNotify);
    connect(AppSignals::Instance(), &AppSignals::sig_serverConnectedStatusChanged, ctrl,
            &WBMainWindowCtrl::slot_onConnectionChanged);

    auto* window = new WBMainWindow(ctrl, ChatPeer::of(rid).entry()->getName());
    window->setFirstRun(true);
    // Comes after the connections, so that nothing it emits is lost.
    ctrl->open();
    return window;
}
