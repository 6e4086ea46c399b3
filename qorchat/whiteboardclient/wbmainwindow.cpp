// The window's widgets, and the tools.

#include "whiteboardclient/wbmainwindow.h"

#include "bringforward.h"
#include "common/wqsysteminfo.h"
#include "tools/background.h"
#include "tools/savefile.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "whiteboardclient/controller/wbmainwindowctrl.h"
#include "whiteboardclient/customwidget/canvaslistview.h"
#include "whiteboardclient/customwidget/drawtoolpanel.h"
#include "whiteboardclient/customwidget/wqpagecontrol.h"
#include "whiteboardclient/entity/painterscene.h"
#include "whiteboardclient/entity/painterview.h"

#include <QActionGroup>
#include <QBoxLayout>
#include <QDebug>
#include <QFileDialog>
#include <QGuiApplication>
#include <QLabel>
#include <QScreen>
#include <QStackedWidget>
#include <QToolBar>
#include <QToolButton>
#include <QVariantAnimation>

namespace {

constexpr QSize LARGEST_WINDOW(1754, 1340);
constexpr QSize SMALLEST_WINDOW(640, 420);
constexpr QSize AROUND_WINDOW(96, 96);
constexpr QSize LARGEST_PICTURE(4096, 4096);
constexpr int TOOL_COLUMN_WIDTH = 57;
// Together with the handle's 16 this gives 231, the width by which slot_canvasHandle() tells that
// the panel is fully open.
constexpr int LIST_WIDTH = 215;
constexpr QSize HANDLE_SIZE(16, 40);
constexpr int FOLD_MS = 300;

// The button is made without a parent; the layout hands it to the column's widget, which then owns
// it. Without a picture the icon comes later, from applyTool() for the draw button and from
// onPenColorChanged() for the format button.
QToolButton* addTool(QBoxLayout* column, const char* name, const QString& tip, const QString& picture = {})
{
    auto* button = new QToolButton;
    button->setObjectName(name);
    button->setToolTip(tip);
    button->setAccessibleName(tip);
    if (!picture.isEmpty()) {
        button->setIcon(QIcon(":/img/toolbar/Whiteboard_" + picture + ".svg"));
    }
    button->setIconSize({20, 20});
    button->setFixedSize(36, 36);
    column->addWidget(button, 0, Qt::AlignHCenter);
    return button;
}

} // namespace

WBMainWindow::WBMainWindow(WBMainWindowCtrl* ctrl, const QString& title, QWidget* parent)
    : QMainWindow(parent)
    , m_ctrl(ctrl)
    , m_folder(QDir::homePath())
{
    setObjectName("WBMainWindow");
    setWindowTitle(title.isEmpty() ? tr("Whiteboard") : tr("Whiteboard - %1").arg(title));
    setAttribute(Qt::WA_DeleteOnClose);
    // Closing this window as the last one open doesn't end the application.
    setAttribute(Qt::WA_QuitOnClose, false);
    setContextMenuPolicy(Qt::NoContextMenu);
    setMinimumSize(SMALLEST_WINDOW);
    // Comes first, since applyTool() and initScene() set icons and check marks on buttons that it
    // creates.
    initWidgets();
    initConnections();
    applyTool();
    initScene();
}

WBMainWindow::~WBMainWindow()
{
    // The window owns its controller, and deletes it while the views still exist.
    delete m_ctrl;
    // The list is emptied before a view is deleted, so that whatever walks through m_views
    // meanwhile meets no deleted view. A scene is disconnected first, or its last signals could
    // reach a window that is half destroyed.
    for (PainterView* view : std::exchange(m_views, {})) {
        view->painterScene()->disconnect(this);
        delete view;
    }
}

void WBMainWindow::closeEvent(QCloseEvent* event)
{
    // Finishing the input may itself make a change, so it has to come before the question whether
    // changes are waiting.
    for (const PainterView* view : qAsConst(m_views)) {
        view->painterScene()->finishInput();
    }
    // With changes still waiting the window is only hidden, and finishClosing() deletes it later.
    setAttribute(Qt::WA_DeleteOnClose, !hasWaitingChanges());
    QMainWindow::closeEvent(event);
}

bool WBMainWindow::hasWaitingChanges() const
{
    return std::any_of(m_views.begin(), m_views.end(),
                       [](const PainterView* view) { return view->painterScene()->hasWaitingChanges(); });
}

void WBMainWindow::finishClosing()
{
    // The missing attribute tells that closeEvent() has put the deletion off. A window that is
    // merely hidden still has it from the constructor and stays, as does one that has been shown
    // again.
    if (isHidden() && !testAttribute(Qt::WA_DeleteOnClose) && !hasWaitingChanges()) {
        // Deferred, since the destructor also deletes the controller and the views, and one of
        // them may be further up the call stack.
        deleteLater();
    }
}

void WBMainWindow::showCentred()
{
    // screenAt() returns null if the pointer is on no screen; the window's own screen is used
    // then.
    const QScreen* underMouse = QGuiApplication::screenAt(QCursor::pos());
    // Width and height are limited separately: an available 1920 by 1080 leaves 1824 by 984, which
    // gives a window of 1754 by 984. The move below needs this new size.
    resize(LARGEST_WINDOW.boundedTo((underMouse ? underMouse : screen())->availableSize() - AROUND_WINDOW));
    move(WqSystemInfo::Instance()->getMiddlePos(size()));
    bringForward(this);
}

// Widgets

void WBMainWindow::initWidgets()
{
    auto* noCanvas = new QLabel(tr("This whiteboard has no canvas. Press + to add one."));
    noCanvas->setObjectName("noCanvasLbl");
    noCanvas->setAlignment(Qt::AlignCenter);
    noCanvas->setWordWrap(true);
    m_noCanvas = noCanvas;
    m_stack = new QStackedWidget;
    m_stack->setObjectName("canvasStack");
    // The first page added becomes the current one, so the hint shows until a canvas takes its
    // place.
    m_stack->addWidget(m_noCanvas);

    setCentralWidget(new QWidget);
    auto* row = new QHBoxLayout(centralWidget());
    row->setContentsMargins({});
    row->setSpacing(0);
    row->addWidget(createToolColumn());
    // The stretch gives the canvas the width that its fixed neighbours leave, also while the panel
    // folds.
    row->addWidget(m_stack, 1);
    row->addWidget(createCanvasPanel());
    createFigureToolBar();
}

QWidget* WBMainWindow::createToolColumn()
{
    m_toolColumn = new QWidget;
    m_toolColumn->setObjectName("toolColumn");
    m_toolColumn->setFixedWidth(TOOL_COLUMN_WIDTH);
    auto* separator = new QWidget;
    separator->setObjectName("toolSeparator");
    separator->setFixedSize(24, 1);

    auto* column = new QVBoxLayout(m_toolColumn);
    column->setContentsMargins({});
    column->setSpacing(8);
    column->addStretch();
    m_selectBtn = addTool(column, "selectBtn", tr("select"), "Choice");
    m_drawBtn = addTool(column, "drawBtn", tr("draw"));
    m_textBtn = addTool(column, "textBtn", tr("text"), "text");
    m_formatBtn = addTool(column, "formatBtn", tr("format"));
    m_eraserBtn = addTool(column, "eraserBtn", tr("eraser"), "Erase");
    column->addWidget(separator, 0, Qt::AlignHCenter);
    const QToolButton* clear = addTool(column, "clearBtn", tr("clear"), "delete");
    QToolButton* file = addTool(column, "fileBtn", tr("file"), "file");
    file->hide(); // No document can be shown.
    const QToolButton* save = addTool(column, "saveBtn", tr("save"), "save");
    column->addStretch();

    // Format is left out, as it opens a panel and isn't a state. A click toggles a checkable
    // button by itself, so applyTool() has to set the marks anew from the tool in use.
    for (QToolButton* tool : {m_selectBtn, m_drawBtn, m_textBtn, m_eraserBtn}) {
        tool->setCheckable(true);
    }
    connect(m_selectBtn, &QToolButton::clicked, this, &WBMainWindow::onCursorSelectAction);
    connect(m_drawBtn, &QToolButton::clicked, this, &WBMainWindow::slot_showDrawPanel);
    connect(m_textBtn, &QToolButton::clicked, this, &WBMainWindow::onDrawText);
    connect(m_formatBtn, &QToolButton::clicked, this, &WBMainWindow::slot_showFormatPanel);
    connect(m_eraserBtn, &QToolButton::clicked, this, &WBMainWindow::onErase);
    connect(clear, &QToolButton::clicked, this, &WBMainWindow::askToClear);
    connect(file, &QToolButton::clicked, this, &WBMainWindow::onChooseDoc);
    connect(save, &QToolButton::clicked, this, &WBMainWindow::onSaveToFile);
    return m_toolColumn;
}

QWidget* WBMainWindow::createCanvasPanel()
{
    m_collapseBtn = new QToolButton;
    m_collapseBtn->setObjectName("collapseBtn");
    m_collapseBtn->setToolTip(tr("Show or hide the canvases"));
    m_collapseBtn->setAccessibleName(m_collapseBtn->toolTip());
    m_collapseBtn->setIcon(QIcon(":/img/canvas_collapse.svg"));
    m_collapseBtn->setIconSize({12, 12});
    m_collapseBtn->setFixedSize(HANDLE_SIZE);
    connect(m_collapseBtn, &QToolButton::clicked, this, &WBMainWindow::slot_canvasHandle);
    m_list = new CanvasListView;
    m_list->setAccessibleName(tr("Canvases"));
    m_list->setMaximumWidth(LIST_WIDTH);
    // Ignored lets the list become narrower than its size hint, so that it can shrink with the
    // panel.
    m_list->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Expanding);

    m_canvasPanel = new QWidget;
    m_canvasPanel->setObjectName("canvasPanel");
    m_canvasPanel->setFixedWidth(HANDLE_SIZE.width() + LIST_WIDTH);
    auto* row = new QHBoxLayout(m_canvasPanel);
    row->setContentsMargins({});
    row->setSpacing(0);
    row->addWidget(m_collapseBtn);
    row->addWidget(m_list, 1);
    return m_canvasPanel;
}

/// The tools as actions, with the page control. The bar is hidden: the column of buttons has taken its place.
void WBMainWindow::createFigureToolBar()
{
    const std::tuple<QString, const char*, void (WBMainWindow::*)()> tools[] = {
        {"straight line", "Draw a Line", &WBMainWindow::onDrawLineAction},
        {"arrow", "Draw a arrow", &WBMainWindow::onDrawArrow},
        {"rectangle", "Draw a Rectangle", &WBMainWindow::onDrawRectangleAction},
        {"round", "Draw a Oval", &WBMainWindow::onDrawOvalAction},
        {"triangle", "Draw a Triangle", &WBMainWindow::onDrawTriangleAction},
        {"curve", "Draw as you like", &WBMainWindow::onDrawGraffitiAction},
        {"text", "Draw Text", &WBMainWindow::onDrawText},
        {"eraser", "erase", &WBMainWindow::onErase},
    };
    QToolBar* bar = addToolBar("Figure Type");
    auto* group = new QActionGroup(bar);
    for (const auto& [picture, text, slot] : tools) {
        QAction* action = bar->addAction(QIcon(":/img/Whiteboard_" + picture + ".svg"), text, this, slot);
        action->setCheckable(true);
        group->addAction(action);
    }
    group->actions().constFirst()->setChecked(true);
    m_pageControl = new WqPageControl;
    m_pageControl->setFixedSize(200, 30);
    connect(m_pageControl, &WqPageControl::sig_changePage, this, &WBMainWindow::onPageChanged);
    bar->addWidget(m_pageControl);
    bar->hide();
}

/// Nothing brings back what is cleared, and the dustbin may be meant for the one figure that is selected.
void WBMainWindow::askToClear()
{
    // The canvas is remembered while the question is open. If another has become the current one
    // by the time of the answer, nothing is cleared, since the user agreed to lose the former.
    const auto onAnswer = [this, canvas = m_ctrl->curCanvasID()](int answer) {
        if (answer == BoxAnswer::Yes && canvas == m_ctrl->curCanvasID()) {
            emit sig_recordClearAll();
        }
    };
    // The message contains markup, so a title such as "a < b" must be escaped to appear as it is.
    const QString board = windowTitle().toHtmlEscaped(); // Another one may ask the same.
    WqDialogManager::Instance()->ask(this, tr("Clear the whole canvas?"),
                                     board + "<br>" + tr("All that anybody has drawn on it will be deleted."),
                                     onAnswer);
}

void WBMainWindow::onPageChanged(int num)
{
    if (num != 0) {
        m_pageControl->setCurrentPageNum(0);
    } else if (PainterScene* scene = curScene()) {
        m_pageControl->updatePageNum(0);
        scene->clearAll();
    }
}

void WBMainWindow::slot_canvasHandle()
{
    const int whole = HANDLE_SIZE.width() + LIST_WIDTH;
    // setFixedWidth() sets the maximum too, so this is true only for a fully open panel of 231. A
    // click in the middle of a fold, say at 150, therefore opens the panel, whichever way it was
    // moving.
    const bool collapses = m_canvasPanel->maximumWidth() == whole;
    m_collapseBtn->setIcon(QIcon(collapses ? ":/img/canvas_expand.svg" : ":/img/canvas_collapse.svg"));
    // A fold that is still running would compete with the new one for the width. A finished one
    // stays a child of the panel until the next click deletes it here.
    delete m_canvasPanel->findChild<QVariantAnimation*>({}, Qt::FindDirectChildrenOnly);
    auto* fold = new QVariantAnimation(m_canvasPanel);
    fold->setDuration(FOLD_MS);
    fold->setEasingCurve(QEasingCurve::InCubic);
    // Beginning at the present width lets an interrupted fold turn round without a jump.
    fold->setStartValue(m_canvasPanel->width());
    fold->setEndValue(collapses ? HANDLE_SIZE.width() : whole);
    connect(fold, &QVariantAnimation::valueChanged, m_canvasPanel,
            [this](const QVariant& width) { m_canvasPanel->setFixedWidth(width.toInt()); });
    fold->start();
}

// Tools

void WBMainWindow::onCursorSelectAction()
{
    // m_tool stays as it is, so the scenes keep their tool and the draw button its shape.
    m_isSelecting = true;
    applyTool();
}

void WBMainWindow::setScenesToolType(const QString& type)
{
    m_tool = type;
    m_isSelecting = false;
    setCursor(Qt::ArrowCursor);
    applyTool();
}

// Brings scenes and buttons in line with m_tool and m_isSelecting, so whoever changes one of these
// has to call it afterwards.
void WBMainWindow::applyTool()
{
    for (const PainterView* view : qAsConst(m_views)) {
        PainterScene* scene = view->painterScene();
        if (scene->toolType() != m_tool) {
            scene->setToolType(m_tool);
        }
        m_isSelecting ? scene->openMoveModel() : scene->closeMoveModel();
    }
    const QIcon shape = DrawToolPanel::iconOf(m_tool);
    // A null icon means that the tool isn't a shape of the draw panel. m_shape and the button then
    // keep the last shape: after an oval and then the text tool, the button still shows the oval,
    // and slot_showDrawPanel() goes back to it.
    if (!shape.isNull()) {
        m_shape = m_tool;
        m_drawBtn->setIcon(shape);
    }
    // While the user selects, m_tool still names the former tool, whose button must not look
    // pressed.
    m_selectBtn->setChecked(m_isSelecting);
    m_drawBtn->setChecked(!m_isSelecting && !shape.isNull());
    m_textBtn->setChecked(!m_isSelecting && m_tool == FigureType::Text);
    m_eraserBtn->setChecked(!m_isSelecting && m_tool == FigureType::Erase);
}

// Carries the pen from the context, which other whiteboard windows share, to the views of this
// one. The colour also gives the format button its icon.
void WBMainWindow::initScene()
{
    const WB_CURRENT_PEN_SETTINGS pen = WqWhiteBoardContext::Instance()->curPenSettings();
    slot_penWeightSelect(pen.weight);
    slot_penFontSizeSelect(pen.fontSize);
    onPenColorChanged(pen.color);
}

void WBMainWindow::onPenColorChanged(const FormatToolPanel::wb_common_color& acceptColor)
{
    m_formatBtn->setIcon(acceptColor.icon);
    for (const PainterView* view : qAsConst(m_views)) {
        view->painterScene()->setCurrentColor(acceptColor.color);
    }
}

void WBMainWindow::slot_penWeightSelect(int weight)
{
    for (const PainterView* view : qAsConst(m_views)) {
        view->painterScene()->setCurrentPenWidth(weight);
    }
}

void WBMainWindow::slot_penFontSizeSelect(int fontSize)
{
    for (const PainterView* view : qAsConst(m_views)) {
        view->painterScene()->setCurrentFontSize(fontSize);
    }
}

void WBMainWindow::onTextSizeChange(int index)
{
    static const QMap<int, int> sizes{{1, 12}, {2, 16}, {3, 14}, {4, 32}};
    // An index outside 1 to 4 changes nothing. Unlike slot_penFontSizeSelect(), this reaches the
    // current scene alone.
    if (PainterScene* scene = curScene(); scene && sizes.contains(index)) {
        scene->setCurrentFontSize(sizes.value(index));
    }
}

void WBMainWindow::slot_showDrawPanel()
{
    setScenesToolType(m_shape); // Who wants no other shape draws on.
    auto* panel = new DrawToolPanel(this);
    // The panel's signals lead to the same slots as the actions of the hidden tool bar.
    connect(panel, &DrawToolPanel::sig_drawLineAction, this, &WBMainWindow::onDrawLineAction);
    connect(panel, &DrawToolPanel::sig_drawGraffitiAction, this, &WBMainWindow::onDrawGraffitiAction);
    connect(panel, &DrawToolPanel::sig_drawRectangleAction, this, &WBMainWindow::onDrawRectangleAction);
    connect(panel, &DrawToolPanel::sig_drawOvalAction, this, &WBMainWindow::onDrawOvalAction);
    connect(panel, &DrawToolPanel::sig_drawTriangleAction, this, &WBMainWindow::onDrawTriangleAction);
    connect(panel, &DrawToolPanel::sig_drawArrow, this, &WBMainWindow::onDrawArrow);
    connect(panel, &DrawToolPanel::sig_acceptFormat, panel, &QWidget::close);
    panel->popUpBeside(m_drawBtn);
}

void WBMainWindow::slot_showFormatPanel()
{
    initScene(); // Another window may have changed the pen.
    auto* panel = new FormatToolPanel(this);
    connect(panel, &FormatToolPanel::sig_penColorSelect, this, &WBMainWindow::onPenColorChanged);
    connect(panel, &FormatToolPanel::sig_penWeightSelect, this, &WBMainWindow::slot_penWeightSelect);
    connect(panel, &FormatToolPanel::sig_penFontSizeSelect, this, &WBMainWindow::slot_penFontSizeSelect);
    connect(panel, &FormatToolPanel::sig_formatAccepted, panel, &QWidget::close);
    panel->popUpBeside(m_formatBtn);
}

// Files

void WBMainWindow::onChooseDoc()
{
    auto* dialog = new QFileDialog(this, tr("Please select a file to open"), m_folder, "*.pdf");
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    WqFileDialog::shape(dialog);
    dialog->setFileMode(QFileDialog::ExistingFile);
    connect(dialog, &QFileDialog::fileSelected, this, [this](const QString& path) {
        m_folder = QFileInfo(path).path();
        openPdf(path);
    });
    dialog->open();
}

bool WBMainWindow::openPdf(const QString&)
{
    qDebug() << "page count:" << 0;
    return false;
}

void WBMainWindow::onSaveToFile()
{
    auto* dialog = new QFileDialog(this, tr("Please select a file path"), m_folder);
    dialog->setAttribute(Qt::WA_DeleteOnClose);
    WqFileDialog::shape(dialog);
    dialog->setFileMode(QFileDialog::Directory);
    dialog->setOption(QFileDialog::ShowDirsOnly);
    // open() returns at once, and the current canvas may change while the dialog is shown. So the
    // ID is taken now, and saveInto() looks the scene up again.
    connect(dialog, &QFileDialog::fileSelected, this,
            [this, canvas = m_ctrl->curCanvasID()](const QString& folder) { saveInto(folder, canvas); });
    dialog->open();
}

/// Somebody else may have turned the page meanwhile.
void WBMainWindow::saveInto(const QString& folder, const QString& canvasID)
{
    PainterScene* scene = sceneOf(canvasID);
    // The canvas may have been removed while the dialog was open.
    if (!scene) {
        WqMsgTip::instance()->addMsgTip(tr("The picture could not be saved."));
        return;
    }
    m_folder = folder;
    // Both steps come before the painting: what is still being typed or drawn should be in the
    // picture, a selection should not.
    scene->finishInput();
    scene->clearSelection();
    const QSize whole = scene->sceneRect().size().toSize();
    // A canvas within 4096 by 4096 keeps its size, as it is then bounded to itself. One of 8000 by
    // 2000 is bounded to 4096 by 2000, and fitting it in there with its proportions gives 4096 by
    // 1024.
    const QImage image = scene->picture(whole.scaled(whole.boundedTo(LARGEST_PICTURE), Qt::KeepAspectRatio));
    // The scene was painted above, in the window's own thread. What is left to the background,
    // finding a free name and writing the file, needs just the image and the folder. An empty path
    // stands for a failure.
    inBackground(
        this,
        [image, folder] {
            const QString path = freePath(QDir(folder).filePath("wqimage.png"));
            return savePicture(image, path) ? path : QString();
        },
        [](const QString& path) {
            WqMsgTip::instance()->addMsgTip(path.isEmpty() ? tr("The picture could not be saved.")
                                                           : tr("Saved as %1").arg(path));
        });
}
