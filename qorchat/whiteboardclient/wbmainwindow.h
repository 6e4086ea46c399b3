#pragma once

#include "whiteboardclient/customwidget/formattoolpanel.h"
#include "whiteboardclient/entity/canvas.h"
#include "whiteboardclient/entity/wqshapebase.h"

#include <QMainWindow>
#include <QMap>
#include <QSet>
#include <QTimer>
#include <utility>

class CanvasListView;
class PainterScene;
class PainterView;
class QStackedWidget;
class QToolButton;
class WBMainWindowCtrl;
class WqPageControl;

/// The window of one whiteboard: the tools, the canvas that is shown, and the list of all. It passes the user's wishes
/// to its controller and carries out what that reports. It shows itself once its canvas has arrived, and deletes
/// itself and the controller when it can't open, or has closed and sent all changes.
class WBMainWindow : public QMainWindow
{
    Q_OBJECT

public:
    /// The title is the name of the conversation.
    WBMainWindow(WBMainWindowCtrl* ctrl, const QString& title, QWidget* parent = nullptr);
    ~WBMainWindow() override;

    WBMainWindowCtrl* getWBMainWindowCtrl() const { return m_ctrl; }
    /// On a first run, a whiteboard without a canvas gets one.
    void setFirstRun(bool isFirst) { m_isFirstRun = isFirst; }
    /// True only the first time that it is asked.
    bool firstRun() { return std::exchange(m_isFirstRun, false); }
    /// Null while there is no canvas.
    PainterScene* curScene() const;
    /// Writes that canvas as "wqimage.png", and tells how that went.
    void saveInto(const QString& folder, const QString& canvasID);

    /// Whether a closed window stays, to send what waits for the service's word.
    bool hasWaitingChanges() const;

    static void tellCannotOpen();

public slots:
    // The tool is that of all canvases.
    void onCursorSelectAction();
    void onDrawLineAction() { setScenesToolType(FigureType::Line); }
    void onDrawArrow() { setScenesToolType(FigureType::ArrowSoild); }
    void onDrawRectangleAction() { setScenesToolType(FigureType::Rectangle); }
    void onDrawOvalAction() { setScenesToolType(FigureType::Oval); }
    void onDrawTriangleAction() { setScenesToolType(FigureType::Triangle); }
    void onDrawGraffitiAction() { setScenesToolType(FigureType::Graffiti); }
    void onDrawText() { setScenesToolType(FigureType::Text); }
    void onErase() { setScenesToolType(FigureType::Erase); }
    // So is the pen.
    void onPenColorChanged(const FormatToolPanel::wb_common_color& acceptColor);
    void slot_penWeightSelect(int weight);
    void slot_penFontSizeSelect(int fontSize);

    void onChooseDoc();
    void onSaveToFile();
    void onPageChanged(int num);

    // What the controller reports.
    /// The canvases that are there already keep what the user is doing on them.
    void slot_resetCanvasList(const QList<QSharedPointer<Canvas>>& canvass);
    void slot_canvasAdd(const QSharedPointer<Canvas>& canvas);
    void slot_canvasLocalSwitch(const QString& id);
    void slot_canvasLocalDelete(const QString& id);
    void slot_replayHistory(const QString& canvasID, const QJsonArray& objlist);
    void slot_clearAllFinished(const QString& canvasID);
    void slot_WhiteboardDemonstration() { showCentred(); }
    /// Marks the first canvas in the list.
    void slot_restoreLastCanvas();
    void slot_renderAllThumbnail();

    // Not used by the client itself.
    /// No figure is taken back: it only puts the pointer back to the arrow.
    void onUndo() { setCursor(Qt::ArrowCursor); }
    /// Sets one of four font sizes, counted from 1, on the canvas that is shown.
    void onTextSizeChange(int index);
    void setCursorBySVG(const QString& file) { setCursor(QPixmap(file)); }
    /// An active window reads the canvases anew; any other shows itself.
    void slot_canvasCreate(const QString& id);

signals:
    void sig_recordClearAll();
    void sig_uploadFile(const QString& filepath);

protected:
    void closeEvent(QCloseEvent* event) override;

private:
    void initWidgets();
    void initConnections();
    QWidget* createToolColumn();
    QWidget* createCanvasPanel();
    void createFigureToolBar();
    void slot_canvasHandle();
    void showCentred();
    void askToClear();
    /// The window has no view for documents, so none opens.
    static bool openPdf(const QString& path);
    /// Ends a closed window that stayed for its waiting changes, once they are sent or given up.
    void finishClosing();

    // Tools.
    void setScenesToolType(const QString& type);
    /// Gives all scenes the tool, and marks its button.
    void applyTool();
    /// The same for the pen.
    void initScene();
    void slot_showDrawPanel();
    void slot_showFormatPanel();

    // Canvases.
    PainterScene* sceneOf(const QString& canvasID) const;
    /// A function that calls the slot on the scene of the canvas that its first argument names.
    template<class... Arguments>
    auto onScene(void (PainterScene::*slot)(Arguments...));
    void addCanvas(const QSharedPointer<Canvas>& canvas);
    /// Shows that there is none for an id that isn't listed.
    void showCanvas(const QString& id);
    /// Once the user has finished what he is drawing or typing.
    void showNextCanvas();
    void finishOpening();
    void failOpening();
    void onHistoryFailed(const QString& canvasID);
    /// A little later, together with the changes that follow.
    void slot_renderThumbnail(const QString& canvasID);
    void renderStaleThumbnails();

    WBMainWindowCtrl* const m_ctrl;
    QMap<QString, PainterView*> m_views; ///< By canvas id. Each owns its scene.
    QString m_nextCanvas;                ///< The one that the whiteboard shows, also while the user is busy on another.
    QSet<QString> m_staleThumbnails;
    QTimer m_thumbnailTimer;
    bool m_isFirstRun = false;
    QString m_tool = FigureType::Line;
    QString m_shape = m_tool; ///< The last tool that draws a shape. Its button shows it.
    bool m_isSelecting = false;
    QString m_folder; ///< Where the last picture went.

    QWidget* m_toolColumn = nullptr;
    QToolButton* m_selectBtn = nullptr;
    QToolButton* m_drawBtn = nullptr;
    QToolButton* m_textBtn = nullptr;
    QToolButton* m_formatBtn = nullptr;
    QToolButton* m_eraserBtn = nullptr;
    QStackedWidget* m_stack = nullptr;
    QWidget* m_noCanvas = nullptr;
    QWidget* m_canvasPanel = nullptr;
    QToolButton* m_collapseBtn = nullptr;
    CanvasListView* m_list = nullptr;
    WqPageControl* m_pageControl = nullptr;
};
