// The canvases, as the controller reports them.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "whiteboardclient/controller/wbmainwindowctrl.h"
#include "whiteboardclient/customwidget/canvaslistview.h"
#include "whiteboardclient/entity/painterscene.h"
#include "whiteboardclient/entity/painterview.h"
#include "whiteboardclient/wbmainwindow.h"

#include <QDebug>
#include <QStackedWidget>

namespace {

/// Changes that come within this time share one new thumbnail.
constexpr int THUMBNAIL_DELAY_MS = 400;

} // namespace

// The return type is deduced, so this definition has to stand above initConnections(), which uses
// it. A report about a canvas that has no view is dropped without a word.
template<class... Arguments>
auto WBMainWindow::onScene(void (PainterScene::*slot)(Arguments...))
{
    return [this, slot](const QString& canvasID, Arguments... arguments) {
        if (PainterScene* scene = sceneOf(canvasID)) {
            (scene->*slot)(arguments...);
        }
    };
}

// What the user does in the list goes to the controller alone. The views change when the
// controller reports back, so a local wish and somebody else's change take the same path.
void WBMainWindow::initConnections()
{
    using Ctrl = WBMainWindowCtrl;
    connect(m_list, &CanvasListView::sig_createOneNewCanvas, m_ctrl, &Ctrl::slot_canvasCreateNew);
    connect(m_list, &CanvasListView::sig_canvasSwitch, m_ctrl, &Ctrl::slot_canvasSwitch);
    connect(m_list, &CanvasListView::sig_canvasDelete, m_ctrl, &Ctrl::slot_canvasDelete);

    connect(m_ctrl, &Ctrl::sig_resetCanvasList, this, &WBMainWindow::slot_resetCanvasList);
    connect(m_ctrl, &Ctrl::sig_onCanvasAdd, this, &WBMainWindow::slot_canvasAdd);
    connect(m_ctrl, &Ctrl::sig_canvasLocalSwitch, this, &WBMainWindow::slot_canvasLocalSwitch);
    connect(m_ctrl, &Ctrl::sig_onCanvasDelete, this, &WBMainWindow::slot_canvasLocalDelete);
    connect(m_ctrl, &Ctrl::sig_replayHistory, this, &WBMainWindow::slot_replayHistory);
    connect(m_ctrl, &Ctrl::sig_recordWritten, this, onScene(&PainterScene::replayHistory));
    connect(m_ctrl, &Ctrl::sig_recordUpdateByID, this, onScene(&PainterScene::slot_recordUpdateByID));
    connect(m_ctrl, &Ctrl::sig_recordDeleteByID, this, onScene(&PainterScene::slot_recordDeleteByID));
    connect(m_ctrl, &Ctrl::sig_onRecordClearAll, this, &WBMainWindow::slot_clearAllFinished);
    connect(m_ctrl, &Ctrl::sig_writeRefused, this, onScene(&PainterScene::takeBack));
    connect(m_ctrl, &Ctrl::sig_openFailed, this, &WBMainWindow::failOpening);
    connect(m_ctrl, &Ctrl::sig_historyFailed, this, &WBMainWindow::onHistoryFailed);
    connect(m_ctrl, &Ctrl::sig_failed, this, tip);
    connect(m_ctrl, &Ctrl::sig_WhiteboardDemonstration, this, &WBMainWindow::slot_WhiteboardDemonstration);
    connect(m_ctrl, &Ctrl::sig_renderAllThumbnail, this, &WBMainWindow::slot_renderAllThumbnail);
    connect(m_ctrl, &Ctrl::sig_canvasSwitchPrevious, this, &WBMainWindow::slot_restoreLastCanvas);
    connect(this, &WBMainWindow::sig_recordClearAll, m_ctrl, &Ctrl::slot_recordClearAll);
    connect(this, &WBMainWindow::sig_uploadFile, m_ctrl, &Ctrl::slot_uploadFile);
    // Queued, so that the scenes hear it first.
    connect(m_ctrl, &Ctrl::sig_recordWritten, this, &WBMainWindow::finishClosing, Qt::QueuedConnection);
    connect(m_ctrl, &Ctrl::sig_replayHistory, this, &WBMainWindow::finishClosing, Qt::QueuedConnection);
    connect(m_ctrl, &Ctrl::sig_outOfStep, this, &WBMainWindow::finishClosing, Qt::QueuedConnection);

    m_thumbnailTimer.setSingleShot(true);
    m_thumbnailTimer.setInterval(THUMBNAIL_DELAY_MS);
    connect(&m_thumbnailTimer, &QTimer::timeout, this, &WBMainWindow::renderStaleThumbnails);
}

PainterScene* WBMainWindow::sceneOf(const QString& canvasID) const
{
    const PainterView* view = m_views.value(canvasID);
    return view ? view->painterScene() : nullptr;
}

// The controller keeps the id of the shown canvas, so whatever changes that id also changes the
// result here.
PainterScene* WBMainWindow::curScene() const
{
    return sceneOf(m_ctrl->curCanvasID());
}

// Brings the views in line with the list: adds the new canvases, removes those no longer listed,
// then switches to one of the rest.
void WBMainWindow::slot_resetCanvasList(const QList<QSharedPointer<Canvas>>& canvass)
{
    // firstRun() stands first so that any list uses up the flag. A later empty list then takes the
    // way below and opens a window without a canvas.
    if (firstRun() && canvass.isEmpty()) {
        if (m_views.isEmpty()) { // Else the news of somebody's canvas has passed the list.
            m_ctrl->createFirstCanvas();
        }
        return;
    }
    // Starts with all known ids and loses each one that the list names, so those left over were
    // deleted.
    QStringList gone = m_views.keys();
    QString shown = canvass.isEmpty() ? QString() : canvass.last()->id();
    for (const auto& canvas : canvass) {
        addCanvas(canvas);
        gone.removeOne(canvas->id());
        // The last canvas with sw() set wins, else the last in the list. With A, B and C and only
        // B set, it starts as C, becomes B at the second turn and stays so.
        shown = canvas->sw() ? canvas->id() : shown;
    }
    // Removal comes after adding. Otherwise, if no old canvas were listed, m_views would run empty
    // on the way and the window would finish opening without a canvas.
    for (const QString& id : qAsConst(gone)) {
        slot_canvasLocalDelete(id);
    }
    if (m_views.isEmpty()) {
        finishOpening();
        return;
    }
    slot_canvasLocalSwitch(shown);
    for (const auto& canvas : canvass) {
        // The shown one is left out because slot_canvasLocalSwitch() has asked for its history
        // already.
        if (canvas->id() != shown) { // For its thumbnail.
            m_ctrl->slot_canvasGetHistory(canvas->id());
        }
    }
}

void WBMainWindow::slot_canvasAdd(const QSharedPointer<Canvas>& canvas)
{
    addCanvas(canvas);
    slot_canvasLocalSwitch(canvas->id());
}

void WBMainWindow::slot_canvasCreate(const QString& id)
{
    if (!isActiveWindow()) {
        showCentred();
        return;
    }
    showCanvas(id);
    m_ctrl->slot_canvasObtainList();
}

void WBMainWindow::slot_restoreLastCanvas()
{
    m_list->setCurrentRow(0);
}

void WBMainWindow::addCanvas(const QSharedPointer<Canvas>& canvas)
{
    const QString id = canvas->id();
    // A canvas can be reported again, by a further list for instance. A second view would replace
    // the first in the map and lose its scene.
    if (id.isEmpty() || m_views.contains(id)) {
        return;
    }
    auto* scene = new PainterScene;
    scene->setCurCanvasID(id);
    scene->setCurrentRoomid(m_ctrl->roomId());
    scene->setCurrentUserID(appContext()->currentUserID());
    connect(scene, &PainterScene::sig_sendOperation, m_ctrl, &WBMainWindowCtrl::slot_sendMQOperation);
    connect(m_ctrl, &WBMainWindowCtrl::sig_outOfStep, scene, &PainterScene::revertUnconfirmed);
    connect(m_ctrl, &WBMainWindowCtrl::sig_reconnected, scene, &PainterScene::sendTextsWithHistory);
    // Queued, so that the scene has returned from its signal before showCanvas() calls
    // finishInput() on it.
    connect(scene, &PainterScene::sig_inputEnded, this, &WBMainWindow::showNextCanvas, Qt::QueuedConnection);
    connect(scene, &PainterScene::sig_renderCurThumbnail, this, [this, id] { slot_renderThumbnail(id); });
    auto* view = new PainterView(scene);
    view->setAccessibleName(tr("Canvas"));
    scene->setParent(view);
    m_views.insert(id, view);
    m_stack->addWidget(view);
    m_list->addCanvas(canvas);
    // These go through all scenes, which now include the new one, so it starts with the tool and
    // pen in use.
    applyTool();
    initScene();
}

void WBMainWindow::slot_canvasLocalSwitch(const QString& id)
{
    if (!m_views.contains(id)) {
        qCritical().noquote() << QString("[ERROR] can not find canvas! id=%1").arg(id);
        return;
    }
    // Set even when the user is busy: showNextCanvas() then does nothing, and sig_inputEnded calls
    // it again later. The history is asked for in either case.
    m_nextCanvas = id;
    showNextCanvas();
    m_ctrl->slot_canvasGetHistory(id);
}

void WBMainWindow::showNextCanvas()
{
    const PainterScene* shown = curScene();
    const bool isInUse = shown && shown->isInUse();
    // The call may come late, when the wanted canvas is already shown or has been deleted.
    if (!isInUse && m_nextCanvas != m_ctrl->curCanvasID() && m_views.contains(m_nextCanvas)) {
        showCanvas(m_nextCanvas);
    }
}

void WBMainWindow::showCanvas(const QString& id)
{
    // Must precede the change of the current id, by which curScene() finds the scene that is being
    // left.
    if (PainterScene* left = curScene()) {
        left->finishInput();
    }
    // Some callers come here directly. Without this, the next showNextCanvas() would go back to an
    // earlier choice.
    m_nextCanvas = id;
    m_ctrl->setCurCanvasID(id);
    QWidget* view = m_views.value(id);
    m_stack->setCurrentWidget(view ? view : m_noCanvas);
    m_stack->currentWidget()->setFocus();
    m_toolColumn->setEnabled(view != nullptr);
    m_list->setCurrentRow(m_list->getRowById(id));
}

void WBMainWindow::slot_canvasLocalDelete(const QString& id)
{
    // Taken out first, so that curScene() no longer finds this scene and showCanvas() doesn't
    // finish its input. A repeated report ends here.
    PainterView* view = m_views.take(id);
    if (!view) {
        return;
    }
    view->painterScene()->disconnect(m_ctrl); // What was being typed has no place to go.
    view->painterScene()->disconnect(this);
    const int row = m_list->getRowById(id);
    m_list->removeCanvas(row);
    if (id == m_ctrl->curCanvasID() && m_views.isEmpty()) {
        showCanvas({});
        finishOpening();
    } else if (id == m_ctrl->curCanvasID()) {
        // The canvas that moves up into the row follows, or the new last one. With three canvases,
        // deleting row 2 leaves two views, and qMin(2, 1) gives row 1.
        slot_canvasLocalSwitch(m_list->getCanvasList().at(qMin(row, m_views.size() - 1))->id());
    }
    m_stack->removeWidget(view);
    // The scene is a child of the view and goes with it.
    view->deleteLater();
}

void WBMainWindow::slot_replayHistory(const QString& canvasID, const QJsonArray& objlist)
{
    if (PainterScene* scene = sceneOf(canvasID)) {
        scene->setHistory(objlist);
        scene->setBloadingHistory(false);
    }
    // Only the shown canvas decides when the window appears. The other histories just fill their
    // scenes.
    if (canvasID == m_ctrl->curCanvasID()) {
        finishOpening();
    }
}

void WBMainWindow::slot_clearAllFinished(const QString& canvasID)
{
    if (PainterScene* scene = sceneOf(canvasID)) {
        setCursor(Qt::ArrowCursor);
        scene->onFigureCleared();
    }
}

void WBMainWindow::onHistoryFailed(const QString& canvasID)
{
    if (canvasID != m_ctrl->curCanvasID()) { // It is asked for again when it is shown.
        return;
    }
    if (m_ctrl->isOpening()) {
        failOpening();
    } else {
        tip(tr("The canvas could not be loaded."));
    }
}

// Every history of the shown canvas leads here, so outside of opening it must do nothing.
void WBMainWindow::finishOpening()
{
    if (!m_ctrl->isOpening()) {
        return;
    }
    m_ctrl->finishOpening();
    if (m_views.isEmpty()) {
        showCanvas({});
    }
    showCentred();
}

void WBMainWindow::failOpening()
{
    // The window lives on until the event loop deletes it, and a second failure in that time would
    // show the message twice.
    m_ctrl->disconnect(this);
    tellCannotOpen();
    deleteLater();
}

void WBMainWindow::tellCannotOpen()
{
    tip(tr("The whiteboard could not be opened."));
}

// A running timer isn't restarted, so steady drawing can't put the picture off for ever. Changes
// at 0, 100 and 300 ms are all drawn at 400 ms.
void WBMainWindow::slot_renderThumbnail(const QString& canvasID)
{
    m_staleThumbnails << canvasID;
    if (!m_thumbnailTimer.isActive()) {
        m_thumbnailTimer.start();
    }
}

void WBMainWindow::slot_renderAllThumbnail()
{
    m_staleThumbnails = QSet<QString>(m_views.keyBegin(), m_views.keyEnd());
    renderStaleThumbnails();
}

void WBMainWindow::renderStaleThumbnails()
{
    const PainterScene* shown = curScene();
    if (shown && shown->isInGesture()) { // The figure under the pointer goes first.
        // The set stays as it is, so the same canvases are tried again after the next interval.
        m_thumbnailTimer.start();
        return;
    }
    // The set is emptied before the loop, so an id put back by slot_renderThumbnail() lands in the
    // new set and not in the one being walked.
    for (const QString& id : std::exchange(m_staleThumbnails, {})) {
        PainterScene* scene = sceneOf(id);
        if (!scene) {
            continue;
        }
        if (scene->isWaiting()) {
            slot_renderThumbnail(id);
            continue;
        }
        if (scene != shown) { // A hidden view isn't laid out.
            scene->setViewSize(m_stack->size());
        }
        // Scaled to the screen's pixels: a ratio of 2 doubles the size.
        const QImage picture = scene->picture(Canvas::THUMBNAIL_SIZE * devicePixelRatioF());
        m_list->setThumbnail(m_list->getRowById(id), QPixmap::fromImage(picture));
    }
}
