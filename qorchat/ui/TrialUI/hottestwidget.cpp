/*
 * Builds a window with four tabs for trying out QHotkey: keys chosen by the user, a fixed list,
 * hot keys in threads of their own, and native key codes. In each of the tabs with hot keys, a box
 * that is checked registers them, and a press shows in a counter or toggles a check box. The
 * threading tab has no hot keys itself but moves two of the first tab's into threads, which run
 * from the constructor to the destructor.
 */
#include "ui/TrialUI/hottestwidget.h"

#include "qhotkey.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/QHotkey/singlekeysequenceedit.h"

#include <QCheckBox>
#include <QFormLayout>
#include <QGroupBox>
#include <QLabel>
#include <QLCDNumber>
#include <QSpinBox>
#include <QTabWidget>
#include <QToolButton>

namespace {

constexpr int MARGIN = 11;
constexpr int SPACING = 6;

struct FixedHotkey
{
    const char* name; ///< Of its widgets, with %1 for their kind.
    // Only shown in the label; key and modifiers are what is registered, so the three have to be
    // changed together.
    const char* keys;
    Qt::Key key;
    Qt::KeyboardModifiers modifiers;
};

// Each name must stay unique among the widgets. The last two entries differ in nothing else, so
// two QHotkey objects stand for the same combination.
const FixedHotkey FIXED_HOTKEYS[] = {
    {"hotkeyF%1", "F", Qt::Key_F, Qt::NoModifier},
    {"hotkeyCtrlAltMetaF12%1", "ctrl+alt+meta+F12", Qt::Key_F12,
     Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier},
    {"hotkeyCtrlShiftCancel%1", "ctrl+shift+cancel", Qt::Key_Cancel, Qt::ControlModifier | Qt::ShiftModifier},
    {"hotkeyMetaDel%1", "meta+del", Qt::Key_Delete, Qt::MetaModifier},
    {"hotkeyNumlock%1", "numlock", Qt::Key_NumLock, Qt::NoModifier},
    {"hotkeyCtrl5%1", "ctrl+5", Qt::Key_5, Qt::ControlModifier},
    {"hotkeyShiftTab%1", "shift+Tab", Qt::Key_Tab, Qt::ShiftModifier},
    {"hotkeyShift%1", "shift+,", Qt::Key_Comma, Qt::ShiftModifier},
    {"hotkeyShift%1_2", "shift+;", Qt::Key_Semicolon, Qt::ShiftModifier},
    {"hotkeyShiftAltK%1", "shift+alt+K", Qt::Key_K, Qt::ShiftModifier | Qt::AltModifier},
    {"hotkeyShiftAltK%1_2", "shift+alt+K", Qt::Key_K, Qt::ShiftModifier | Qt::AltModifier},
};

// The macro only marks the text for translation. explainedTab looks it up through
// HotTestWidget::tr, so the context given here must stay "HotTestWidget".
constexpr const char* ABOUT_TESTS = QT_TRANSLATE_NOOP(
    "HotTestWidget", "<b>Testing:</b> Please press the combinations listed below to check whether they work properly "
                     "or not. Everytime a "
                     "shortcut is triggered, the checkbox will toggle it's value. Set the test active to begin.");

constexpr const char* ABOUT_THREADS = QT_TRANSLATE_NOOP(
    "HotTestWidget",
    "<p>This test was designed to try out multi-threaded shortcuts. The QHotkey class is completly <b>threadsafe</b>, "
    "but this test can help to see if it acutally works (It does).</p>"
    "<p>If activated, <i>Hotkey 4 and Hotkey 5 </i>of the Playground will each run on their own thread. This means:</p>"
    "<ul><li><u>Mainthread:</u> Hotkey 1, 2, 3</li><li><u>Second thread:</u> Hotkey 4</li>"
    "<li><u>Third thread:</u> Hotkey 5</li></ul>"
    "<p><b>Note:</b> The two hotkeys will be moved to the threads. For simplicity-reasons, you can't move them back in "
    "this test (But its possible, just not done here). Restart the test to get them back.</p>");

constexpr const char* ABOUT_NATIVE = QT_TRANSLATE_NOOP(
    "HotTestWidget",
    "<p>QHotkey allows you to set native shortcuts explicitly. These, of course, only work on the platform they were "
    "choosen for. All platform use special constants for their key codes and modifiers, which makes it pretty simple "
    "to use them from code. If you want to test them out here, google for the tables.</p>"
    "<p>In most cases, you will not need to specify native shortcuts directly. However, as explaind on previos tabs, "
    "some shotcuts may not be creatable from Qt's key (e.g. Numblock numbers). In that case, you can set the "
    "directly.</p><p><u>Example: Ctrl+A</u></p>"
    "<ul><li><b>Windows:</b> Key: <i>0x0041</i>, Modifier: <i>0x0002</i></li>"
    "<li><b>X11:</b> Key: <i>0x0026</i>, Modifier: <i>0x0004</i></li>"
    "<li><b>OsX:</b> Key: <i>0x0000</i>, Modifier: <i>0x0100</i></li></ul>");

template<class Widget>
Widget* named(const QString& name)
{
    // The pointer from qPrintable is good only until this statement ends.
    return Form::named<Widget>(qPrintable(name));
}

/// A tab that begins with an explanation.
QWidget* explainedTab(const char* name, const char* explanation, QWidget* content)
{
    auto* label = new QLabel(HotTestWidget::tr(explanation));
    label->setTextFormat(Qt::RichText);
    label->setWordWrap(true);
    QWidget* tab = Form::column({label, content, nullptr}, MARGIN);
    tab->setObjectName(name);
    tab->layout()->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    return tab;
}

/// Counts the hot key's presses, and is lit while the box is checked.
QLCDNumber* counterOf(const QString& name, const QHotkey* hotkey, const QCheckBox* box)
{
    auto* counter = named<QLCDNumber>(name);
    // Matches a box that starts unchecked; from then on toggled keeps the two in step.
    counter->setEnabled(false);
    counter->setFrameStyle(QFrame::Panel | QFrame::Sunken);
    counter->setSegmentStyle(QLCDNumber::Flat);
    counter->setStyleSheet("* { color: rgb(85, 255, 0); background: black; } :disabled { color: rgb(120, 120, 120); }");
    QObject::connect(box, &QCheckBox::toggled, counter, &QWidget::setEnabled);
    // The count lives in the display alone, so showing 0 resets it. With the counter as the
    // receiver, a press reported from another thread is queued to the GUI thread, which keeps this
    // working after moveToThreads.
    QObject::connect(hotkey, &QHotkey::activated, counter, [counter] { counter->display(counter->intValue() + 1); });
    return counter;
}

/// Can't change while the box is checked.
QSpinBox* hexField(const char* name, const QCheckBox* box)
{
    auto* field = Form::named<QSpinBox>(name);
    // The limit is decimal and shows as 0x3b9ac9ff. No value is negative, so the later conversion
    // to quint32 loses nothing.
    field->setRange(0, 999999999);
    field->setDisplayIntegerBase(16);
    field->setPrefix("0x");
    QObject::connect(box, &QCheckBox::toggled, field, &QWidget::setDisabled);
    return field;
}

} // namespace

HotTestWidget::HotTestWidget(QWidget* parent)
    : QWidget(parent)
    , tabWidget(Form::named<QTabWidget>("tabWidget"))
{
    setObjectName("HotTestWidget");
    setWindowTitle(tr("HotTestWidget"));
    resize(520, 520);
    tabWidget->addTab(makePlayTab(), tr("Playground"));
    tabWidget->addTab(makeTestTab(), tr("Testings"));
    tabWidget->addTab(makeThreadTab(), tr("Threading"));
    tabWidget->addTab(makeNativeTab(), tr("Native Shortcut"));
    Form::fill(this, {tabWidget});
    layout()->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    // The threads run from the start, whether they are used or not, so their event loops are ready
    // when hot keys are moved to them.
    for (QThread& thread : m_threads) {
        thread.start();
    }
}

HotTestWidget::~HotTestWidget()
{
    // Destroying a QThread that still runs ends the program, so each is told to quit and waited
    // for. The members go after this body, so the moved hot keys are deleted when their threads
    // have stopped.
    for (QThread& thread : m_threads) {
        thread.quit();
        thread.wait();
    }
}

QWidget* HotTestWidget::makePlayTab()
{
    auto* tab = Form::named<QWidget>("playTab");
    auto* grid = new QGridLayout(tab);
    grid->setSpacing(SPACING);
    grid->setContentsMargins(MARGIN, MARGIN, MARGIN, MARGIN);
    for (int row = 0; row < int(m_playground.size()); ++row) {
        addPlayRow(grid, row);
    }
    // The empty row after the last one takes the spare height: with rows 0 to 4, rowCount() is 5,
    // and row 5 stretches.
    grid->setRowStretch(grid->rowCount(), 1);
    return tab;
}

void HotTestWidget::addPlayRow(QGridLayout* grid, int row)
{
    // Rows count from 0, names and labels from 1: row 3 is "Hotkey 4".
    const QString number = QString::number(row + 1);
    auto* box = named<QCheckBox>("hotkeyCheckbox_" + number);
    box->setText(tr("Hotkey &%1:").arg(number));
    // The hot key has no parent. The unique_ptr owns it, and moveToThread would refuse an object
    // with a parent.
    m_playground[row] = {std::make_unique<QHotkey>(), box};
    QHotkey* hotkey = m_playground[row].hotkey.get();
    auto* edit = named<SingleKeySequenceEdit>("hotkeySequenceEdit_" + number);
    QLCDNumber* counter = counterOf("hotkeyCount_" + number, hotkey, box);
    auto* reset = named<QToolButton>("resetButton_" + number);
    reset->setArrowType(Qt::LeftArrow);

    // The field reports as it loses the focus, so it is disabled before the hot key is registered.
    connect(box, &QCheckBox::toggled, edit, &QWidget::setDisabled);
    connect(box, &QCheckBox::toggled, hotkey, &QHotkey::setRegistered);
    // The second argument registers the new keys at once if the box is checked; otherwise they
    // wait for the box.
    const auto takeKeys = [hotkey, box](const QKeySequence& keys) { hotkey->setShortcut(keys, box->isChecked()); };
    // Direct, so that it runs in the GUI thread even after the hot key has moved to another one:
    // it reads the check box, which no other thread may touch.
    connect(edit, &SingleKeySequenceEdit::sig_setKeySequence, hotkey, takeKeys, Qt::DirectConnection);
    connect(reset, &QToolButton::clicked, counter, [counter] { counter->display(0); });

    int column = 0;
    for (QWidget* widget : QList<QWidget*>{box, edit, new QLabel(tr("Count:")), counter, reset}) {
        grid->addWidget(widget, row, column++);
    }
}

QWidget* HotTestWidget::makeTestTab()
{
    auto* group = Form::named<QGroupBox>("groupBox");
    group->setTitle(tr("Test Active:"));
    group->setCheckable(true);
    // Nothing is registered until the user checks the group; the hot keys below are created with
    // false for the same reason.
    group->setChecked(false);
    auto* form = new QFormLayout(group);
    form->setSpacing(SPACING);
    for (const FixedHotkey& fixed : FIXED_HOTKEYS) {
        // The kind goes in where %1 stands: "hotkeyShift%1_2" becomes "hotkeyShiftCheckBox_2".
        auto* box = named<QCheckBox>(QString(fixed.name).arg("CheckBox"));
        form->addRow(tr("Hotkey: %1").arg(fixed.keys), box);
        const auto* hotkey = new QHotkey(fixed.key, fixed.modifiers, false, this);
        connect(group, &QGroupBox::toggled, hotkey, &QHotkey::setRegistered);
        connect(hotkey, &QHotkey::activated, box, &QCheckBox::toggle);
    }
    return explainedTab("testTab", ABOUT_TESTS, group);
}

QWidget* HotTestWidget::makeThreadTab()
{
    auto* box = Form::text<QCheckBox>("threadEnableCheckBox", tr("Enable Threaded Hotkeys"));
    QFont bold;
    bold.setBold(true);
    box->setFont(bold);
    connect(box, &QCheckBox::clicked, this, [this, box] {
        // Disabled for good after the first click: an object can only be moved by the thread it
        // lives in, so a second run from here couldn't move the two again.
        box->setEnabled(false);
        moveToThreads();
    });
    return explainedTab("threadTab", ABOUT_THREADS, box);
}

void HotTestWidget::moveToThreads()
{
    // Unchecking the boxes unregisters the hot keys while they still live in this thread, so none
    // is moved while registered. The user checks them again afterwards, and setRegistered then
    // runs in the hot key's own thread.
    for (const Playground& row : m_playground) {
        row.checkBox->setChecked(false);
    }
    // Indexes 3 and 4 are Hotkey 4 and Hotkey 5, as the tab's text promises. The playground needs
    // at least five rows for this.
    m_playground[3].hotkey->moveToThread(&m_threads[0]);
    m_playground[4].hotkey->moveToThread(&m_threads[1]);
    // Back to the playground, which is the first tab added.
    tabWidget->setCurrentIndex(0);
}

QWidget* HotTestWidget::makeNativeTab()
{
    auto* hotkey = new QHotkey(this);
    auto* box = Form::named<QCheckBox>("registeredCheckBox");
    QSpinBox* key = hexField("nativeKeySpinBox", box);
    QSpinBox* modifiers = hexField("nativeModifiersSpinBox", box);
    // One call serves both ways, as checked says whether to register. With 0x41 and 0x2 in the
    // fields, checking registers that pair, and unchecking sets the same pair unregistered.
    // hexField locks both fields meanwhile, so they keep showing what is registered.
    connect(box, &QCheckBox::toggled, hotkey, [=](bool checked) {
        hotkey->setNativeShortcut({quint32(key->value()), quint32(modifiers->value())}, checked);
    });

    auto* fields = new QWidget;
    auto* form = new QFormLayout(fields);
    form->setContentsMargins({});
    form->setSpacing(SPACING);
    form->addRow(tr("Key:"), key);
    form->addRow(tr("Modifiers:"), modifiers);
    form->addRow(tr("Registered:"), box);
    form->addRow(tr("Count:"), counterOf("nativeCount", hotkey, box));
    return explainedTab("nativeTab", ABOUT_NATIVE, fields);
}
