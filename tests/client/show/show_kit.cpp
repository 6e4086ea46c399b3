// The kit in every state.

#include "client/show/show.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqiconbtn.h"
#include "ui/CustomUI/wqicontextbtn.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqmessagebox.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqpopupmenu.h"
#include "ui/CustomUI/wqpublicbtn.h"
#include "ui/CustomUI/wqslider.h"
#include "ui/CustomUI/wqtitlebar.h"
#include "ui/CustomUI/wqtitlelabel.h"
#include "ui/CustomUI/wqtoolbtn.h"

#include <functional>
#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QCommandLineParser>
#include <QDir>
#include <QGridLayout>
#include <QLabel>
#include <QListWidget>
#include <QMouseEvent>
#include <QMovie>
#include <QProgressBar>
#include <QRadioButton>
#include <QSpinBox>
#include <QSvgRenderer>
#include <QSvgWidget>
#include <QTabWidget>
#include <QTextEdit>
#include <QTimeEdit>
#include <QTranslator>

namespace {

// StateCount has to stay last: it is the number of states and the bound of the loops in table().
// The values start at 0 without gaps because they index STATES and give the column.
enum State { Normal, Hovered, Pressed, Checked, Disabled, Focused, StateCount };
// In the order of the enum, one caption for each state: STATES[Pressed] is STATES[2], "pressed". A
// new state needs an entry in both.
const char* const STATES[] = {"normal", "hovered", "pressed", "checked", "disabled", "focused"};

using Make = std::function<QWidget*()>;

/// The widget as if the mouse or the keyboard were at it. Only one can have the focus, so that one is a picture.
QWidget* inState(const Make& make, State state)
{
    // A new widget for each state, since the changes made below stay on it.
    QWidget* widget = make();
    // Null for a widget that isn't a button. The pressed and checked states then leave the widget
    // as it is, so those columns look like "normal".
    auto* button = qobject_cast<QAbstractButton*>(widget);
    // Imitates the mouse for styles and handlers alike. Polishing comes first, so that the style
    // has set the widget up before the event arrives. The attribute is what underMouse() reports,
    // and the Enter event reaches widgets that react in code. sendEvent() delivers at once, so
    // events on the stack are fine.
    const auto putMouseOver = [&] {
        widget->ensurePolished();
        widget->setAttribute(Qt::WA_UnderMouse);
        QEvent enter(QEvent::Enter);
        QApplication::sendEvent(widget, &enter);
        if (button) {
            // A button may decide by the mouse position whether it is hovered, so it also gets a
            // move to its centre with no mouse button held.
            QMouseEvent move(QEvent::MouseMove, button->rect().center(), Qt::NoButton, Qt::NoButton, Qt::NoModifier);
            QApplication::sendEvent(button, &move);
        }
    };
    switch (state) {
    case Hovered:
        putMouseOver();
        break;
    case Pressed:
        if (button) {
            putMouseOver();
            // Gives the pressed look without emitting pressed() or clicked(), so no action is
            // triggered.
            button->setDown(true);
        }
        break;
    case Checked:
        if (button) {
            // Needed first: setChecked() has no effect on a button that isn't checkable.
            button->setCheckable(true);
            button->setChecked(true);
        }
        break;
    case Disabled:
        widget->setEnabled(false);
        break;
    case Focused: {
        // A widget that can't take the focus, such as a QProgressBar, is replaced by a note.
        // Nobody owns it yet, so it has to be deleted here.
        if (widget->focusPolicy() == Qt::NoFocus) {
            delete widget;
            return new QLabel("takes none");
        }
        // Lives only until the picture is taken. The layout makes the widget a child of this
        // window, so both are destroyed on return, and the label keeps just the grabbed pixels.
        QWidget window;
        auto* column = new QVBoxLayout(&window);
        column->addWidget(widget);
        // The height of 0 is raised to the minimum that the layout needs, so the window is 140
        // wide, or wider if the widget requires it, and just high enough.
        window.resize(140, 0);
        window.show();
        window.activateWindow();
        // A widget holds the focus only in the active window. This tells Qt directly, without
        // waiting for the window system to answer activateWindow().
        QApplication::setActiveWindow(&window);
        // The reason says that the focus came from the keyboard, as some styles draw a focus frame
        // only then.
        widget->setFocus(Qt::TabFocusReason);
        // Lets pending events, such as those for showing and activating the window, be handled
        // before the grab.
        QApplication::processEvents();
        auto* picture = new QLabel;
        picture->setPixmap(widget->grab());
        return picture;
    }
    default:
        break;
    }
    return widget;
}

// Calls each maker once for every state and lays the results out in a grid. Row 0 holds the
// captions and column 0 the names, hence the + 1 on both: the third entry when pressed goes to row
// 3, column 3.
QWidget* table(const QVector<QPair<QString, Make>>& rows)
{
    auto* page = new QWidget;
    auto* grid = new QGridLayout(page);
    grid->setSpacing(16);
    for (int state = Normal; state < StateCount; ++state) {
        grid->addWidget(new QLabel(STATES[state]), 0, state + 1);
        // The state columns share the spare width equally, while the column of names keeps to what
        // it needs.
        grid->setColumnStretch(state + 1, 1);
    }
    for (int row = 0; row < rows.size(); ++row) {
        grid->addWidget(new QLabel(rows[row].first), row + 1, 0);
        for (int state = Normal; state < StateCount; ++state) {
            grid->addWidget(inState(rows[row].second, static_cast<State>(state)), row + 1, state + 1);
        }
    }
    // An empty row after the last one takes up the spare height, so the others stay together at
    // the top. With the twelve entries of buttons() this is row 13.
    grid->setRowStretch(rows.size() + 1, 1);
    return page;
}

// Turns a set-up function into a maker that table() can call repeatedly. The function is captured
// by copy because the maker outlives this call. Widget has to be named by the caller, as it can't
// be deduced from a generic lambda. The new widget has no parent until a layout takes it.
template<class Widget>
Make with(const std::function<void(Widget*)>& setUp)
{
    return [setUp] {
        auto* widget = new Widget;
        setUp(widget);
        return widget;
    };
}

Make publicButton(WqBtnStyle style)
{
    // The style is captured by value, as the lambda runs long after publicButton() has returned.
    return with<WqPublicBtn>([style](auto* button) {
        button->setText(WqMsgBox::tr("OK"));
        button->setFixedHeight(36);
        button->setBtnStyle(style);
    });
}

// All the entries that are QAbstractButtons are made checkable for the "checked" column, including
// those that normally aren't, such as a QPushButton.
QWidget* buttons()
{
    return table({
        {"solid", publicButton(BtnStyle_Solid)},
        {"hollow", publicButton(BtnStyle_Hollow)},
        {"flat", publicButton(BtnStyle_Flat)},
        {"flatcheck", publicButton(BtnStyle_FlatCheck)},
        {"underline", publicButton(BtnStyle_Underline)},
        {"switch", publicButton(BtnStyle_Switch)},
        {"floating", publicButton(BtnStyle_Floating)},
        {"QPushButton", with<QPushButton>([](auto* button) { button->setText("Browse…"); })},
        {"WqIconBtn", with<WqIconBtn>([](auto* button) {
             button->setFixedSize(32, 32);
             button->setBtnType(IconBtn_ConfMicOn);
         })},
        {"WqToolBtn", with<WqToolBtn>([](auto* button) {
             button->setFixedSize(66, 90);
             button->setBtnType(ToolBtn_NewConf);
         })},
        {"QCheckBox", with<QCheckBox>([](auto* box) { box->setText("Auto Login"); })},
        {"QRadioButton", with<QRadioButton>([](auto* box) { box->setText("每周"); })},
    });
}

// The Qt widgets in this table aren't buttons, so inState() changes them only for hovered,
// disabled and focused.
QWidget* fields()
{
    return table({
        {"WqInputLineEdit", with<WqInputLineEdit>([](auto* edit) {
             edit->setFixedHeight(36);
             edit->setClearButtonEnabled(true);
             edit->setText("Anna 安娜");
         })},
        {"empty", with<QLineEdit>([](auto* edit) { edit->setPlaceholderText("Email/Mobile"); })},
        {"QComboBox", with<QComboBox>([](auto* box) { box->addItems({"by week", "每月"}); })},
        {"editable", with<QComboBox>([](auto* box) {
             box->setEditable(true);
             box->addItems({"Room 4.12", "会议室"});
         })},
        {"QSpinBox", with<QSpinBox>([](auto* box) { box->setValue(30); })},
        {"QTimeEdit", with<QTimeEdit>([](auto* edit) { edit->setTime({9, 30}); })},
        {"QTextEdit", with<QTextEdit>([](auto* edit) {
             // A text edit takes all the height it can get, so it is fixed to keep its row low.
             edit->setFixedHeight(60);
             edit->setText("Two lines\nof notes");
         })},
        {"WqSlider", with<WqSlider>([](auto* slider) {
             slider->setOrientation(Qt::Horizontal);
             slider->setValue(40);
         })},
        {"QProgressBar", with<QProgressBar>([](auto* bar) {
             // A bar only 6 pixels high has no room for the percentage. With Qt's default range of
             // 0 to 100, the value 40 fills two fifths of it.
             bar->setTextVisible(false);
             bar->setFixedHeight(6);
             bar->setValue(40);
         })},
    });
}

// Stacks three layouts: the artwork with the loading animation, the larger buttons, and a grid of
// the small icon buttons.
QWidget* pictures()
{
    auto* page = new QWidget;
    auto* column = new QVBoxLayout(page);
    auto* brand = new QHBoxLayout;
    column->addLayout(brand);
    for (const char* file : {"qorcloud", "pc_login_logo", "bg_welcome_page", "launch"}) {
        auto* picture = new QSvgWidget(QString(":/Common/QrcFile/Common/%1.svg").arg(file));
        // An SVG widget stretches its picture to its own size, so it is fixed to the size that the
        // file itself gives.
        picture->setFixedSize(picture->renderer()->defaultSize());
        brand->addWidget(picture);
    }
    auto* loading = new QLabel;
    // The label is the movie's parent because setMovie() doesn't take ownership. The movie is thus
    // freed together with the label.
    auto* movie = new QMovie(":/Icon/QrcFile/Icon/loading.gif", {}, loading);
    movie->setScaledSize({102, 50});
    loading->setMovie(movie);
    movie->start();
    brand->addWidget(loading);

    auto* tools = new QHBoxLayout;
    column->addLayout(tools);
    // Steps through the enum by number, so the types have to be consecutive. One added outside
    // these two ends wouldn't be shown.
    for (int type = ToolBtn_NewConf; type <= ToolBtn_HostConf; ++type) {
        auto* button = new WqToolBtn;
        button->setFixedSize(66, 90);
        button->setBtnType(static_cast<WqToolBtnType>(type));
        tools->addWidget(button);
    }
    for (const bool enabled : {true, false}) {
        auto* button = new WqIconTextBtn;
        button->setFixedSize(60, 64);
        button->setIcon(QIcon(":/Common/QrcFile/Common/icon_phone_green.svg"));
        button->setToolTip("Call");
        button->setEnabled(enabled);
        tools->addWidget(button);
    }

    auto* icons = new QGridLayout;
    column->addLayout(icons);
    int place = 0;
    for (int type = IconBtn_Face; type <= IconBtn_Conf_Setting; ++type) {
        auto* button = new WqIconBtn;
        button->setBtnType(static_cast<WqIconBtnType>(type));
        // Some numbers in the range leave the button without a "Type" property after setBtnType().
        // Such a button is dropped, and place isn't advanced, so the grid has no gaps.
        if (!button->property("Type").isValid()) {
            delete button;
            continue;
        }
        button->setFixedSize(32, 32);
        button->setToolTip(button->property("Type").toString());
        // Eighteen to a row: place 17 ends row 0, place 18 starts row 1, and place 40 is row 2,
        // column 4.
        icons->addWidget(button, place / 18, place % 18);
        ++place;
    }
    return page;
}

QWidget* others()
{
    auto* page = new QWidget;
    auto* column = new QVBoxLayout(page);
    column->setSpacing(16);
    auto* title = new WqTitleLabel;
    title->setText("Contacts 通讯录");
    title->setFont(WqCustomStyle::getFont(FontSize17));
    column->addWidget(title);
    auto* list = new QListWidget;
    // Makes 29 rows, "Row 1" to "Row 29". The current row set below counts from 0, so index 2
    // selects "Row 3".
    for (int row = 1; row < 30; ++row) {
        list->addItem(QString("Row %1").arg(row));
    }
    list->setCurrentRow(2);
    column->addWidget(list);
    for (const auto type : {WqTitleBar::TitleButton_All, WqTitleBar::TitleButton_Close}) {
        auto* bar = new WqTitleBar;
        bar->setShowType(type);
        bar->setHeight(40);
        bar->setTitle("Title");
        column->addWidget(bar);
    }
    return page;
}

QWidget* openMenu(WqMenuType type)
{
    auto* menu = new WqPopUpMenu;
    menu->setMenuType(type);
    // The menu has no parent to free it, so it deletes itself when it is closed.
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu->addAction("Add Friend");
    menu->addAction("创建群组")->setEnabled(false);
    menu->addSeparator();
    QAction* mute = menu->addAction("Mute");
    mute->setCheckable(true);
    mute->setChecked(true);
    // Made a child of the outer menu because addMenu() doesn't take ownership. It is then deleted
    // along with that menu.
    auto* more = new WqPopUpMenu(menu);
    more->setMenuType(NoArrow);
    more->setTitle("Multi Language");
    more->addAction("English");
    menu->addMenu(more);
    // Highlights the first entry as if the mouse were over it.
    menu->setActiveAction(menu->actions().first());
    // popup() returns at once, whereas exec() would wait until the menu is closed and so hold up
    // the return below.
    menu->popup(QCursor::pos());
    return menu;
}

// Each box is created and returned without waiting for an answer.
const Exhibits exhibits("kit",
                        {
                            {"buttons", buttons},
                            {"fields", fields},
                            {"pictures", pictures},
                            {"others", others},
                            {"question",
                             [] {
                                 return WqDialogManager::Instance()->createMsgBox(
                                     "Exit the app",
                                     "The conference is in progress, are you sure want to exit the app?", "question");
                             }},
                            {"news",
                             [] {
                                 return WqDialogManager::Instance()->createMsgBox(
                                     "tips",
                                     "Connecting to the service failed.<br>Check the network, "
                                     "then try again. <a href='diagnose'>Diagnose</a>",
                                     "news", true, -1, true);
                             }},
                            {"long",
                             [] {
                                 // The sentence has 14 characters, so twelve copies make a text of
                                 // 168 without a single space to break at.
                                 return WqDialogManager::Instance()->createMsgBox(
                                     "提示", QString("会议正在进行，确定要退出吗？").repeated(12), "long");
                             }},
                            {"number",
                             [] {
                                 WqMsgBox* box = WqDialogManager::Instance()->createMsgBox("Join", "number", "number");
                                 // The type is changed on the finished box, which until then is an
                                 // ordinary message box.
                                 box->setMessageBoxType(WqMsgBox::MessageBox_Input);
                                 return box;
                             }},
                            {"choice",
                             [] {
                                 auto* box = new WqMessageBox(QStringList());
                                 // The text contains & and < >, which would go missing or change
                                 // if the box read them as a shortcut mark or as a tag.
                                 box->setMessage("You are already in a conference. Leave it & start <this one>?");
                                 return WqDialogManager::Instance()->createDialog(box, "Conference Conflict", true);
                             }},
                            {"toast",
                             [] {
                                 // The tip is a shared object: the message is added to it, and
                                 // that same object is returned as the exhibit.
                                 WqMsgTip::instance()->addMsgTip("Network Disconnected.Check and try again.");
                                 return WqMsgTip::instance();
                             }},
                            {"menu", [] { return openMenu(NoArrow); }},
                            {"menu-left", [] { return openMenu(LeftArrow); }},
                            {"menu-bottom", [] { return openMenu(BottomArrow); }},
                            {"menu-right", [] { return openMenu(RightArrow); }},
                        });

} // namespace
