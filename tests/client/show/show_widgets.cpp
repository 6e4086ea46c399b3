// The everyday widgets in every state.

#include "client/show/show.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CommonUI/wqcompleterdeleagte.h"
#include "ui/CustomUI/ccomboboxignorescroll.h"
#include "ui/CustomUI/QHotkey/singlekeysequenceedit.h"
#include "ui/CustomUI/wqbackgroundwgt.h"
#include "ui/CustomUI/wqclickedwidget.h"
#include "ui/CustomUI/wqconfroompopupdelegate.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqfiledialog.h"
#include "ui/CustomUI/wqloading.h"
#include "ui/CustomUI/wqmenu.h"
#include "ui/CustomUI/wqnotifywgt.h"
#include "ui/CustomUI/wqpmilabel.h"
#include "ui/CustomUI/wqprogressindicator.h"
#include "ui/CustomUI/wqreddot.h"
#include "ui/CustomUI/wqreddotbtn.h"
#include "ui/CustomUI/wqshadowline.h"
#include "ui/CustomUI/wqsystemtrayicon.h"
#include "ui/CustomUI/wqtimeedit.h"

#include <functional>
#include <QApplication>
#include <QCommandLineParser>
#include <QCompleter>
#include <QDir>
#include <QFormLayout>
#include <QListView>
#include <QPainter>
#include <QStringListModel>
#include <QTabWidget>
#include <QTemporaryDir>
#include <QTimer>
#include <QTranslator>

namespace {

// Has an ampersand, which Qt takes for a shortcut mark in buttons and menus, and tags that look
// like rich text. A widget that doesn't treat the name as plain text gives itself away.
const char ANNA[] = "Anna & <b>安娜</b> Lindqvist-Hohenberg";

QPixmap portrait(int size)
{
    QPixmap picture(size, size);
    QLinearGradient sky(0, 0, size, size);
    sky.setColorAt(0, "#f5b971");
    sky.setColorAt(1, "#7a5cc2");
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.fillRect(picture.rect(), sky);
    painter.setPen(Qt::white);
    // The size is in points and grows with the picture: a portrait of 256 pixels gets a letter of
    // 85 points.
    painter.setFont(QFont("Noto Sans", size / 3));
    painter.drawText(picture.rect(), Qt::AlignCenter, "A");
    return picture;
}

/// A navigation picture: small, in the middle of a large one.
QIcon navigationIcon(const char* file)
{
    QPixmap picture(112, 112);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    // Centred from left to right, with 32 pixels on both sides, but nearer to the top: 20 above
    // and 44 below. navigation() shows the icon at 56 pixels, half its size, which makes the drawn
    // part 24 pixels wide.
    QIcon(file).paint(&painter, 32, 20, 48, 48);
    return picture;
}

QWidget* navigation()
{
    auto* page = new QWidget;
    auto* row = new QHBoxLayout(page);
    int place = 0;
    // The numbers are the counts on the red dots, and the position decides the rest: the second
    // button is checked, the fifth has a dot without a number, and the sixth is disabled. The
    // first is left plain for comparison.
    for (const int count : {0, 3, 42, 100, 0, 0, 7}) {
        auto* button = new WqRedDotBtn;
        button->setFixedSize(56, 56);
        button->setIconSize({56, 56});
        button->setIcon(navigationIcon(":/Basic/QrcFile/Basic/icon_btn_next.png"));
        button->setCheckable(true);
        button->setBtnType(RedDotBtn_Msg);
        button->setText(place % 2 ? "Message" : "通讯录");
        button->setRedDotCount(count);
        button->setChecked(place == 1);
        // With a count of 0, the dot appears at place 4 alone; the counts 3, 42, 100 and 7 bring
        // their own.
        button->setShowRedDot(place == 4 || count > 0);
        if (count > 0) {
            button->setRedDotCount(count);
        }
        button->setEnabled(place != 5);
        row->addWidget(button);
        ++place;
    }
    row->addWidget(new WqRedDot);
    row->addWidget(new WqPmiLabel);
    // The same square portrait goes into a large, a small and an oblong label, so the last one
    // shows what happens when the shape doesn't fit.
    for (const QSize& size : {QSize(64, 64), QSize(36, 36), QSize(64, 40)}) {
        auto* head = new RoundHeadLabel;
        head->setFixedSize(size);
        head->setHeadImage(portrait(256));
        row->addWidget(head);
    }
    auto* clicked = new WqClickedWidget;
    clicked->setIconAndText(":/Common/QrcFile/Common/icon_person.svg", "Add members");
    row->addWidget(clicked);
    return page;
}

// Builds a room chooser as its delegate expects it. Rooms carry a map as their data, while
// headings, the empty row and the button carry a short string such as "group_0" or "btn_1".
// fields() picks rows by number, so a row inserted here shifts its choices: 1 is Anna's room, 5 is
// Fjord and 6 is the long name.
CComboBoxIgnoreScroll* roomBox()
{
    const auto room = [](const char* id, const char* name, const char* number, const char* limit, bool free, bool vip) {
        return QVariantMap{{"roomId", id},   {"name", name},      {"number", number},
                           {"limit", limit}, {"available", free}, {"vip", vip}};
    };
    auto* box = new CComboBoxIgnoreScroll;
    // Set before the delegate, because QComboBox hands a delegate to the view it has at that
    // moment.
    box->setView(new QListView);
    auto* delegate = new WqConfRoomPopupDelegate;
    delegate->setParent(box);
    box->setItemDelegate(delegate);
    // Clicks that the delegate notices in the popup reach the box through this connection.
    QObject::connect(delegate, &WqConfRoomPopupDelegate::sig_sendClickedItemData, box,
                     &CComboBoxIgnoreScroll::slot_sendClickedItemData);
    box->setFixedHeight(55);
    box->addItem("Personal conference room", "group_0");
    box->addItem("Anna's room", room("r1", "Anna's room", "8812 004", "(25people)", true, true));
    box->addItem("", "%-%");
    box->addItem("Shared conference room", "group_1");
    // The text of the row and the name in the map differ here and in the row "Long", so one can
    // see which of them is painted.
    box->addItem("Aurora", room("r2", "Aurora 极光会议室", "8812 110", "(100people)", true, false));
    box->addItem("Fjord", room("r3", "Fjord", "8812 111", "(300people)", false, true));
    box->addItem("Long", room("r4", "The large hall on the fourth floor beside the library and the café", "8812 112",
                              "(500people)", true, true));
    box->addItem("All available shared conference rooms", "btn_1");
    // A combo box selects its first row when it is filled, and here that is a heading.
    box->setCurrentIndex(1);
    return box;
}

QWidget* fields()
{
    auto* page = new QWidget;
    auto* form = new QFormLayout(page);
    form->setSpacing(16);
    // An available room, one that is taken, and one whose name is too long. The last of them also
    // hides the number and opens its popup upwards.
    for (const int index : {1, 5, 6}) {
        auto* box = roomBox();
        box->setCurrentIndex(index);
        box->setPaintNumber(index != 6);
        box->setMakePopupUpwards(index == 6);
        form->addRow("Room", box);
    }
    auto* taken = roomBox();
    taken->setEnabled(false);
    form->addRow("Disabled", taken);
    // The same class without the delegate and the maps, to show how it looks with ordinary text
    // rows.
    auto* plain = new CComboBoxIgnoreScroll;
    plain->addItems({"Everyone 所有人", "Owner only"});
    form->addRow("Plain", plain);
    for (const bool enabled : {true, false}) {
        auto* time = new WqTimeEdit;
        time->setFixedSize(200, 36);
        time->setTime({10, 15});
        time->setEnabled(enabled);
        form->addRow("Time", time);
    }
    auto* keys = new SingleKeySequenceEdit;
    keys->setKeySequence(QKeySequence("Ctrl+Alt+O"));
    form->addRow("Shortcut", keys);
    return page;
}

QWidget* panels()
{
    auto* page = new QWidget;
    auto* column = new QVBoxLayout(page);
    for (const int style : {0, 1}) {
        auto* panel = new WqBackgroundWgt;
        panel->setBackgroundStyle(style);
        panel->setFixedHeight(96);
        auto* inside = new QVBoxLayout(panel);
        inside->addWidget(new QLabel("A panel"));
        auto* line = new WqShadowLine;
        line->setFixedHeight(1);
        inside->addWidget(line);
        inside->addWidget(new QLabel("and a line"));
        column->addWidget(panel);
    }
    auto* spinner = new WqProgressIndicator(page);
    // As a plain widget that isn't modal, the indicator stays in the page's layout. Under "busy"
    // it has no parent and is a window of its own.
    spinner->setWindowFlags(Qt::Widget);
    spinner->setWindowModality(Qt::NonModal);
    column->addWidget(spinner);
    column->addStretch();
    return page;
}

// There is one notification window for the whole program. The former tip is closed first, so that
// nothing of it is left when the next one is shown, and the caller gets the shared window, which
// it must not delete.
QWidget* notice(const WqNotifyInfo& info)
{
    WqNotifyWgt::instance()->closeBottomTip();
    WqNotifyWgt::instance()->showBottomTip(info);
    return WqNotifyWgt::instance();
}

WqNotifyInfo info(WqNotifyType type, const QString& title, const QString& text)
{
    WqNotifyInfo info;
    info.notifyType = type;
    info.title = title;
    info.text = text;
    // The same call tells signIn() where to save the portrait, so the picture is there once
    // signIn() has run.
    info.headPath = appContext()->myAvatar();
    return info;
}

/// Anna is signed in, and somebody answers for every window.
void signIn()
{
    WqAppContext& context = *appContext();
    context.setShowRedDot(true);
    const auto self = QSharedPointer<WqPerson>::create();
    self->setId("u-anna");
    self->setName(ANNA);
    self->setDepartmentName("Research & Development 研发部");
    self->setRoles({"user", "admin"});
    // QPixmap::save() doesn't create folders, so without this the portrait would not be written on
    // a fresh machine.
    QDir().mkpath(QFileInfo(context.myAvatar()).path());
    portrait(256).save(context.myAvatar(), "PNG");
    self->setLocalPath(context.myAvatar());
    context.setMyself(self);

    const WqConnectManager* hub = WqConnectManager::Instance();
    // These requests are merely logged, so a click in a menu can be seen to arrive without opening
    // the real window. The last signal does end the program. A second call of signIn() would
    // connect them again and log each click twice.
    QObject::connect(hub, &WqConnectManager::sig_showSetting, [] { qInfo("settings"); });
    QObject::connect(hub, &WqConnectManager::sig_showAbout, [] { qInfo("about"); });
    QObject::connect(hub, &WqConnectManager::sig_showUploadLogWgt, [] { qInfo("upload log"); });
    QObject::connect(hub, &WqConnectManager::sig_showPersonInfoView, [] { qInfo("person"); });
    QObject::connect(hub, &WqConnectManager::sig_aboutToQuit, qApp, &QApplication::quit);
}

const Exhibits exhibits(
    "widgets",
    {
        {"navigation", navigation},
        {"fields", fields},
        {"panels", panels},
        {"message",
         [] { return notice(info(NotifyType_Message, ANNA, "Ben: <img src=x> see you at 10 & bring tea")); }},
        {"message_long",
         [] {
             // Title and text are both far longer than a tip has room for, which shows how they
             // are cut or wrapped.
             return notice(info(NotifyType_Message, QString(ANNA).repeated(3),
                                QString("会议纪要已上传，请在周五之前确认。 Please confirm. ").repeated(6)));
         }},
        {"friend",
         [] {
             WqNotifyInfo request = info(NotifyType_FriendRequest, "Friend request", "Hello, I am Ben from sales.");
             // Without a path there is no portrait to load, so this tip shows what stands in its
             // place.
             request.headPath.clear();
             return notice(request);
         }},
        {"invitation",
         [] { return notice(info(NotifyType_ConfInvite, "Conference invitation", "Anna invites you to “Weekly”")); }},
        {"ending",
         [] {
             WqNotifyInfo ending =
                 info(NotifyType_ConfEnding, "Weekly", "This conference ends in 5 minutes. Extend it?");
             ending.showButtons = true;
             ending.rejectText = "Cancel";
             ending.acceptText = "OK";
             return notice(ending);
         }},
        {"menu",
         [] {
             auto* menu = new WqMenu;
             // A new menu is made each time, and nobody else would delete it after it is closed.
             menu->setAttribute(Qt::WA_DeleteOnClose);
             // Unlike exec(), popup() returns at once, so the open menu can be handed back.
             menu->popup(QCursor::pos());
             return menu;
         }},
        {"tray",
         [] {
             // One icon for the whole run, however often this is opened. Its menu is used again as
             // well, and so it isn't deleted on closing.
             static auto* const tray = new WqSystemTrayIcon;
             tray->show();
             tray->contextMenu()->popup(QCursor::pos());
             return tray->contextMenu();
         }},
        {"busy",
         [] {
             auto* indicator = new WqProgressIndicator;
             indicator->show();
             return indicator;
         }},
        {"loading",
         [] {
             auto* loading = new WqLoading;
             loading->setAttribute(Qt::WA_DeleteOnClose);
             loading->setBanner(portrait(120));
             loading->setTipText("Downloading… 正在下载");
             loading->slot_setProgress(2, 5);
             loading->show();
             return loading;
         }},
        {"history",
         [] {
             auto* list = new QListView;
             list->setAttribute(Qt::WA_DeleteOnClose);
             // Without tracking, a view hears of mouse moves just while a button is held, and rows
             // would not react to the pointer.
             list->setMouseTracking(true);
             // A row is the name and the number joined by "&", as in "Weekly&8812004". The last
             // row has no number, being the command to clear the list.
             auto* rows = new QStringListModel({"Weekly&8812004", "A very long name of a conference, too long&8812110",
                                                "周会&8812111", QObject::tr("Clear history")},
                                               list);
             list->setModel(rows);
             list->setItemDelegate(new WqCompleterDeleagte(list));
             // The third row, counted from 0, so the selected look is seen between ordinary rows.
             list->setCurrentIndex(rows->index(2));
             list->resize(280, 160);
             list->show();
             return list;
         }},
    },
    signIn);

} // namespace
