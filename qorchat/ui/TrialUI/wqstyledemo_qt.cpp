// The two pages of Qt's own widgets.

#include "ui/CustomUI/wqslider.h"
#include "ui/TrialUI/specimens.h"
#include "ui/TrialUI/wqstyledemo.h"

#include <QQuickWidget>
#include <QtWidgets>

using namespace Specimen;

namespace {

constexpr char HINT[] = " Hint text";

/// "%1" in the pattern counts from 1.
QStringList series(const QString& pattern, int count)
{
    QStringList texts;
    for (int i = 1; i <= count; ++i) {
        texts.append(QString(pattern).replace("%1", QString::number(i)));
    }
    return texts;
}

template<class Button>
Button* wide(const char* name, const QString& words)
{
    return sized(text<Button>(name, words), 200, 30);
}

QToolButton* tool(const char* name, const QString& words, Qt::ToolButtonStyle style)
{
    auto* button = wide<QToolButton>(name, words);
    button->setFocusPolicy(Qt::StrongFocus);
    button->setToolButtonStyle(style);
    return button;
}

template<class Edit>
Edit* hinted(const char* name)
{
    auto* edit = named<Edit>(name);
    edit->setPlaceholderText(tr(HINT));
    return edit;
}

QFrame* frame(const char* name, int style)
{
    auto* made = named<QFrame>(name);
    made->setFrameStyle(style);
    return made;
}

QWidget* commonButtons()
{
    QDialogButtonBox* answers = sized(okAndCancel("buttonBox"), 200, 30);
    answers->setCenterButtons(true);
    QCalendarWidget* calendar = sized(named<QCalendarWidget>("calendarWidget"), 344, 240);
    calendar->setVerticalHeaderFormat(QCalendarWidget::NoVerticalHeader); // Its seven days need all of the width.
    const auto link = [](const char* name) {
        return sized(text<QCommandLinkButton>(name, "CommandLinkButton"), 200, 40);
    };
    return grid(
        "buttons",
        {{wide<QLabel>("label", "TextLabel")},
         {wide<QPushButton>("pushButton_normal", "PushButton"), wide<QRadioButton>("radioButton", "RadioButton")},
         {checkable(wide<QPushButton>("pushButton_check", "PushButton:check")),
          disabled(wide<QRadioButton>("radioButton_2", "RadioButton"))},
         {disabled(wide<QPushButton>("pushButton_disable", "PushButton:disable")),
          wide<QCheckBox>("checkBox", "CheckBox")},
         {tool("toolButton", "ToolButton", Qt::ToolButtonTextOnly),
          disabled(wide<QCheckBox>("checkBox_2", "CheckBox"))},
         {checkable(tool("toolButton_3", "ToolButton:check", Qt::ToolButtonTextBesideIcon), true),
          checkable(link("commandLinkButton"), true)},
         {disabled(sized(tool("toolButton_2", "ToolButton:disable", Qt::ToolButtonTextUnderIcon), 200, 50)),
          disabled(link("commandLinkButton_2"))},
         {answers},
         {progress("progressBar"), sized(oriented<WqSlider>("horizontalSlider", Qt::Horizontal), 200, 30)},
         {sized(named<QLCDNumber>("lcdNumber"), 200, 60), calendar}});
}

QWidget* commonViews()
{
    auto* list = named<QListWidget>("listWidget");
    list->addItems(series(tr("New item %1"), 7));
    auto* tree = named<QTreeWidget>("treeWidget");
    tree->setHeaderLabels(series(tr("New column %1"), 8));
    for (const QString& entry : series(tr("New item"), 7)) {
        tree->addTopLevelItem(new QTreeWidgetItem({entry}));
    }
    auto* table = named<QTableWidget>("tableWidget");
    table->setColumnCount(9);
    table->setRowCount(9);
    table->setHorizontalHeaderLabels(series(tr("New column"), 9));
    table->setVerticalHeaderLabels(series(tr("New row"), 9));
    const QList<QWidget*> views{list, tree, table};
    for (QWidget* view : views) {
        view->setMinimumHeight(100);
        view->setMaximumHeight(300);
    }
    return Form::column(views, 10);
}

QWidget* commonFields()
{
    const QList<QWidget*> fields{combo("comboBox", QStringList("ComboBox") + series(tr("New item %1"), 7)),
                                 named<QSpinBox>("spinBox"),
                                 named<QDoubleSpinBox>("doubleSpinBox"),
                                 named<QTimeEdit>("timeEdit"),
                                 named<QDateEdit>("dateEdit"),
                                 named<QDateTimeEdit>("dateTimeEdit"),
                                 hinted<QLineEdit>("lineEdit"),
                                 hinted<QTextEdit>("textEdit"),
                                 hinted<QPlainTextEdit>("plainTextEdit"),
                                 hinted<QTextBrowser>("textBrowser")};
    for (QWidget* field : fields) {
        field->setMinimumHeight(Form::FIELD_HEIGHT);
        field->setFocusPolicy(Qt::StrongFocus);
    }
    return Form::column(fields, 10);
}

template<class Widget>
QList<QWidget*> twice(const char* name, const char* second, bool isSecondEnabled = true)
{
    auto* other = named<Widget>(second);
    other->setEnabled(isSecondEnabled);
    return {named<Widget>(name), other};
}

template<class Button>
QList<QWidget*> onAndOff(const char* name, const char* second, const QString& words)
{
    return {text<Button>(name, words), disabled(text<Button>(second, words))};
}

QWidget* allButtons()
{
    QWidget* holder = grid(
        "QWidget0",
        {onAndOff<QPushButton>("pushButton", "pushButton_48", "PushButton"),
         onAndOff<QToolButton>("toolButton_4", "toolButton_5", "..."),
         onAndOff<QPushButton>("pushButton_4", "pushButton_50", "PushButton"),
         onAndOff<QPushButton>("pushButton_5", "pushButton_47", "PushButton"), twice<QWidget>("widget_3", "widget_4"),
         onAndOff<QRadioButton>("radioButton_3", "radioButton_5", "RadioButton"),
         onAndOff<QCheckBox>("checkBox_3", "checkBox_5", "CheckBox"),
         onAndOff<QCommandLinkButton>("commandLinkButton_3", "commandLinkButton_4", "CommandLinkButton")});
    gridOf(holder)->setRowMinimumHeight(4, 30);
    gridOf(holder)->addWidget(okAndCancel("buttonBox_2"), 8, 0, 1, 2);
    return holder;
}

QWidget* allViews()
{
    return grid("QWidget_2", {{named<QListWidget>("listWidget_2"), named<QListView>("listView")},
                              {named<QTreeWidget>("treeWidget_2"), named<QTreeView>("treeView")},
                              {named<QTableWidget>("tableWidget_2"), named<QTableView>("tableView")},
                              {nullptr, named<QColumnView>("columnView")}});
}

QWidget* allContainers()
{
    auto* group = named<QGroupBox>("groupBox_3");
    group->setTitle("GroupBox");
    auto* toolBox = named<QToolBox>("toolBox");
    auto* tabs = named<QTabWidget>("tabWidget_2");
    auto* stack = named<QStackedWidget>("stackedWidget");
    for (const QString& number : series("%1", 2)) {
        toolBox->addItem(new QWidget, "Page " + number);
        tabs->addTab(new QWidget, "Tab " + number);
        stack->addWidget(new QWidget);
    }
    auto* dock = named<QDockWidget>("dockWidget");
    dock->setWidget(new QWidget);
    QWidget* holder = grid("QWidget_3", {{group, scrolled("scrollArea_4", new QWidget)},
                                         {nullptr, tabs},
                                         {},
                                         {stack},
                                         {named<QMdiArea>("mdiArea"), dock}});
    gridOf(holder)->addWidget(toolBox, 1, 0, 2, 1);
    gridOf(holder)->addWidget(frame("frame", QFrame::StyledPanel | QFrame::Raised), 2, 1, 2, 1);
    return sized(holder, 400, 400);
}

QWidget* allInputs()
{
    return grid("QWidget_4", {{combo("comboBox_3", {"11111111111", "2222222222", "33333333", "444444444"}),
                               combo("comboBox_4", {"1111111111", "22222222", "33333"}, true)},
                              twice<QFontComboBox>("fontComboBox", "fontComboBox_2", false),
                              twice<QLineEdit>("lineEdit_4", "lineEdit_5"),
                              twice<QTextEdit>("textEdit_2", "textEdit_3", false),
                              twice<QPlainTextEdit>("plainTextEdit_2", "plainTextEdit_3"),
                              twice<QSpinBox>("spinBox_2", "spinBox_3"),
                              twice<QDoubleSpinBox>("doubleSpinBox_2", "doubleSpinBox_3"),
                              twice<QTimeEdit>("timeEdit_2", "timeEdit_3"),
                              twice<QDateEdit>("dateEdit_2", "dateEdit_3"),
                              twice<QDateTimeEdit>("dateTimeEdit_2", "dateTimeEdit_3"),
                              twice<QDial>("dial", "dial_2"),
                              twice<QKeySequenceEdit>("keySequenceEdit", "keySequenceEdit_2"),
                              {oriented<QScrollBar>("horizontalScrollBar", Qt::Horizontal),
                               oriented<QScrollBar>("verticalScrollBar", Qt::Vertical)},
                              {oriented<QSlider>("horizontalSlider_2", Qt::Horizontal),
                               oriented<QSlider>("verticalSlider", Qt::Vertical)}});
}

QWidget* allDisplays()
{
    auto* quick = named<QQuickWidget>("quickWidget");
    quick->setResizeMode(QQuickWidget::SizeRootObjectToView);
    // Without OpenGL, that widget would leave its whole window black.
    QWidget* openGl = QOpenGLContext().create() ? named<QOpenGLWidget>("openGLWidget") : nullptr;
    return grid("widget_5", {{text<QLabel>("label_15", "TextLabel"), named<QLCDNumber>("lcdNumber_2")},
                             {nullptr, progress("progressBar_2")},
                             {named<QTextBrowser>("textBrowser_2"), frame("line", QFrame::HLine | QFrame::Sunken),
                              frame("line_2", QFrame::VLine | QFrame::Sunken)},
                             {named<QGraphicsView>("graphicsView"), openGl},
                             {named<QCalendarWidget>("calendarWidget_2"), quick}});
}

QWidget* longColumn(const char* name, const QList<QWidget*>& parts)
{
    QWidget* content = Form::column(parts + QList<QWidget*>{nullptr});
    content->setMinimumHeight(2000);
    return scrolled(name, content);
}

} // namespace

QWidget* WqStyleDemo::makeCommonPage()
{
    QWidget* page = Form::row({Form::column({commonButtons(), nullptr}), commonViews(), commonFields()}, 10);
    page->layout()->setContentsMargins(10, 10, 10, 10);
    page->setMaximumHeight(700);
    return page;
}

QWidget* WqStyleDemo::makeCataloguePage()
{
    return grid("tab_3", {{longColumn("scrollArea", {allButtons(), allViews(), allContainers()}),
                           longColumn("scrollArea_3", {allInputs(), allDisplays()})}});
}
