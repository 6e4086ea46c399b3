/*
 * Drives the main window through signals, clicks and keys and checks which pages, buttons and
 * warnings appear. Most tests build a bare panel on the session's context, while those about
 * closing and focus use the full frame. Connection state and features are set in the context
 * before the window is built, and later changes are announced through the hub. Two stacks of
 * pages, main and child, together make up what the user sees.
 */
#include "common/appsignals.h"
#include "provisioning/wqprovision.h"
#include "support/session.h"
#include "support/widgets.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqreddotbtn.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <QAction>
#include <QApplication>
#include <QLabel>
#include <QLineEdit>
#include <QStackedWidget>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>
#include <QTimer>

namespace {

class Frame : public InSession
{
protected:
    Frame()
    {
        // Everything is connected and enabled by default; a test switches off what it wants to
        // miss before it makes its panel.
        context.setServerConnectedStatus(true);
        context.setNetworkConnectedStatus(true);
        context.setEnableIM(true);
        context.setEnableAV(true);
        // The hub outlives the test, so connections are tied to this object and end with the
        // fixture.
        QObject::connect(hub, &AppSignals::sig_showSetting, &ears, [this](int page) { settingsPage = page; });
    }

    template<class Widget = QWidget>
    static Widget* part(QWidget& panel, const char* name)
    {
        return panel.findChild<Widget*>(name);
    }

    static WqRedDotBtn* button(QWidget& panel, const char* type)
    {
        for (auto* each : panel.findChildren<WqRedDotBtn*>()) {
            // The buttons are told apart by a property, not by their object names. Null if no
            // button has that type.
            if (each->property("Type") == type) {
                return each;
            }
        }
        return nullptr;
    }

    static QString shown(QWidget& panel)
    {
        // Main page and child page in one string, since they can change separately. Within this
        // fixture the name hides the free function shown(), which therefore needs a leading ::.
        return part<QStackedWidget>(panel, "stackedWidget_main")->currentWidget()->objectName() + ' ' +
               part<QStackedWidget>(panel, "stackedWidget_child")->currentWidget()->objectName();
    }

    AppSignals* hub = AppSignals::Instance();
    QObject ears;
    int settingsPage = 0;
};

TEST_F(Frame, goesWhereNavigationLeads)
{
    MainPanelWgt panel;
    const QString conferences = "page_main_conference page_child_conference";
    const QString chats = "page_main_chatsession page_child_chatsummary";
    const QString contacts = "page_main_addressbook page_child_addressbook";
    const struct
    {
        // The steps build on each other. With -1 for all three, or the unknown 77, the pages stay
        // as they were. {-1, -1, 20} changes just the child page, so the address book remains in
        // the main stack beside the chat summary.
        int title, list, page;
        QString shown;
    } STEPS[] = {
        {30, 31, 39, conferences}, {20, 21, 29, chats},    {-1, -1, -1, chats},
        {10, 11, 12, contacts},    {77, 77, 77, contacts}, {-1, -1, 20, "page_main_addressbook page_child_chatsummary"},
    };
    for (const auto& step : STEPS) {
        emit hub->sig_ctrlJumpPage(step.title, step.list, step.page);
        EXPECT_EQ(shown(panel), step.shown) << step.title << ' ' << step.list << ' ' << step.page;
    }
}

TEST_F(Frame, buttonsOfTheBarLead)
{
    MainPanelWgt panel;
    const auto names = {"Dial", "Msg", "AdBk"};
    for (const char* name : names) {
        button(panel, name)->click();
        for (const char* other : names) {
            // The three buttons exclude each other: after each click exactly the one clicked may
            // be checked.
            EXPECT_EQ(button(panel, other)->isChecked(), other == name) << name << ' ' << other;
        }
    }
    EXPECT_EQ(shown(panel), "page_main_addressbook page_child_addressbook");
    button(panel, "Setting")->click();
    EXPECT_EQ(settingsPage, 2);
}

TEST_F(Frame, aSearchBelongsToTheListInFrontAndEndsWithIt)
{
    MainPanelWgt panel;
    auto* search = part<QLineEdit>(panel, "searchLineEdit");
    search->setText("weekly");
    // The panel opens on the conferences, so the text searches those and not the contacts.
    EXPECT_FALSE(part(panel, "confSearchPage")->isHidden());
    EXPECT_TRUE(part(panel, "SearchWgt")->isHidden());

    // Changing the list has to empty the field and close the results, or the old text would seem
    // to apply to the new list.
    emit hub->sig_ctrlJumpPage(10, 11, 19);
    EXPECT_EQ(search->text(), "");
    EXPECT_TRUE(part(panel, "confSearchPage")->isHidden());
    search->setText("anna");
    EXPECT_FALSE(part(panel, "SearchWgt")->isHidden());
    emit hub->sig_clearSeachText();
    EXPECT_EQ(search->text(), "");
}

TEST_F(Frame, offersToAddOnlyInTheContacts)
{
    context.setIsEnterprise(true);
    MainPanelWgt panel;
    auto* add = part(panel, "search_widget")->findChild<QPushButton*>();
    int groups = 0;
    QObject::connect(hub, &AppSignals::sig_showCreateGroupWgt, &ears, [&] { ++groups; });
    emit hub->sig_ctrlJumpPage(20, 21, 29);
    EXPECT_TRUE(add->isHidden());
    emit hub->sig_ctrlJumpPage(10, 11, 19);
    EXPECT_FALSE(add->isHidden());
    // Set up before the click, because a menu that runs its own event loop holds the click up
    // until it closes. The timer fires inside that loop, chooses the entry and closes the menu.
    QTimer::singleShot(0, &ears, [] {
        QWidget* menu = QApplication::activePopupWidget();
        ASSERT_TRUE(menu);
        EXPECT_EQ(menu->actions().size(), 1);
        menu->actions().last()->trigger();
        menu->close();
    });
    add->click();
    EXPECT_EQ(groups, 1);
    ::shown("CreateGroupWgt")->close();
    settle();
}

TEST_F(Frame, showsOnlyWhatTheTenantHas)
{
    context.setEnableIM(false);
    MainPanelWgt panel;
    EXPECT_TRUE(button(panel, "Msg")->isHidden());
    EXPECT_FALSE(button(panel, "Dial")->isHidden());
}

TEST_F(Frame, countsUnreadMessagesOfChatsThatAreNotMuted)
{
    MainPanelWgt panel;
    const auto room = [](int unread, bool mute) {
        WqRoom room;
        room.setUnReadCount(unread);
        room.setMute(mute);
        return room;
    };
    bool flickers = false;
    QObject::connect(hub, &AppSignals::sig_setTrayIconFlicker, &ears, [&](bool on) { flickers = on; });
    const auto* messages = button(panel, "Msg");
    // The starting total that the changes below are added to and taken from.
    panel.slot_onUpdateUnreadCount(5);
    const struct
    {
        // The panel keeps a running total and applies differences. From 5, a room going from 2 to
        // 4 gives 7, and the muted one adds nothing. Muting a room with 4 unread gives 3, unmuting
        // it gives 7 again, and reading 7 leaves 0.
        WqRoom before, now;
        int total;
    } CHANGES[] = {
        {room(2, false), room(4, false), 7}, {room(1, true), room(3, true), 7},   {room(4, false), room(4, true), 3},
        {room(4, true), room(4, false), 7},  {room(7, false), room(0, false), 0},
    };
    for (const auto& change : CHANGES) {
        panel.slot_onRoomProfileChanged(change.before, change.now);
        EXPECT_EQ(messages->redDotCount(), change.total);
        // The tray icon has to stop flickering once the total is 0.
        EXPECT_EQ(flickers, change.total > 0);
    }
}

TEST_F(Frame, warnsWhileTheServiceIsAway)
{
    MainPanelWgt panel;
    int away = 0;
    QObject::connect(hub, &AppSignals::sig_networkUnavailable, &ears, [&] { ++away; });
    const auto* warning = part(panel, "connectedStatusWgt");
    EXPECT_TRUE(warning->isHidden());
    // The context is changed before the signal goes out, so a panel that looks there on the signal
    // finds the new state.
    context.setServerConnectedStatus(false);
    emit hub->sig_serverConnectedStatusChanged(false);
    EXPECT_FALSE(warning->isHidden());
    EXPECT_EQ(away, 1);
    context.setServerConnectedStatus(true);
    // This time the signal for the network comes, not the one for the server. The warning has to
    // go on either.
    emit hub->sig_networkConnectedStatusChanged(true);
    EXPECT_TRUE(warning->isHidden());
}

TEST_F(Frame, takesTheTenantsBrandWithoutWaitingForIt)
{
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    QObject::connect(&server, &QTcpServer::newConnection, &server, [&] {
        QTcpSocket* client = server.nextPendingConnection();
        QObject::connect(client, &QTcpSocket::readyRead, client, [client] {
            // A request may come for each picture, and the one for the welcome picture is left
            // open. A panel that waited for its downloads would hang here.
            if (client->readAll().startsWith("GET /logo")) { // It keeps silent about the other one.
                client->write("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nlogo");
            }
        });
    });
    // The system picks a free port, so the address is known only after listen().
    const std::string address = "http://127.0.0.1:" + std::to_string(server.serverPort());
    context.setProvision(WqProvision(R"({"schema": {"device": {"welcomeWords": {"value": "Good morning"},
        "terminalLogo": {"value": ")" +
                                     address + R"(/logo"}, "welcomePicture": {"value": ")" + address +
                                     R"(/hall"}}}})"));
    const QString folder = context.myPath() + "/Skin/";
    writeFile(folder + "OEM_welcome.png", "of last year");

    const MainPanelWgt panel;
    EXPECT_EQ(WqCustomStyle::instance()->getAppWelcomeWords(), "Good morning");
    EXPECT_TRUE(waitFor([&] { return readFile(folder + "OEM_logo.png") == "logo"; }));
    // The old picture has to go although the new one never arrives, or the tenant would be greeted
    // with an outdated one.
    EXPECT_FALSE(QFile::exists(folder + "OEM_welcome.png"));
    // The style is shared by the process, so the words are taken back for the tests that follow.
    WqCustomStyle::instance()->setAppWelcomeWords({});
}

TEST_F(Frame, closingWithoutATrayQuits)
{
    MainPanelWgt_dtk frame;
    int quits = 0;
    QObject::connect(hub, &AppSignals::sig_aboutToQuit, &ears, [&] { ++quits; });
    frame.show();
    frame.close();
    // Closing announces the wish to quit once and leaves the window open.
    EXPECT_EQ(quits, 1);
    EXPECT_TRUE(frame.isVisible()) << "a running meeting may keep the client";
}

TEST_F(Frame, comingForwardForAMomentLeavesWhatIsSelectedInADialog)
{
    MainPanelWgt_dtk frame;
    frame.show();
    auto* hidden = part<QLineEdit>(frame, "searchLineEdit");
    hidden->setFocus();
    QLineEdit name("Retro");
    name.show();
    QApplication::setActiveWindow(&name);
    name.setFocus();
    name.selectAll();
    // The frame loses the widget that had its focus, so it has to find another one when it becomes
    // active.
    hidden->hide();
    QApplication::setActiveWindow(&frame);
    EXPECT_TRUE(frame.focusWidget());
    // A line edit drops its selection when it loses the focus, except to a change of window or a
    // popup. Moving the focus in the frame for another reason would therefore clear the text
    // selected here.
    EXPECT_EQ(name.selectedText(), "Retro");
}

TEST_F(Frame, whatIsTypedInAWindowThatClosesByItselfDoesNotGoOnHere)
{
    MainPanelWgt_dtk frame;
    frame.show();
    auto* own = part<QLineEdit>(frame, "searchLineEdit");
    const struct
    {
        // Without Return the user was still typing when the window went, so the search field must
        // not receive the rest. Return ends the typing, and a popup merely borrowed the keys; in
        // both cases the field keeps the focus.
        const char* keys;
        Qt::WindowType type;
        bool goesOnHere;
    } CASES[] = {
        {"Marco ", Qt::Window, false},
        {"Marco\r", Qt::Window, true},
        {"Marco", Qt::Popup, true}, // Suggestions beneath a dialog's field take its keys.
    };
    for (const auto& [keys, type, goesOnHere] : CASES) {
        // Set anew in each round, since the first case takes the focus away from the field.
        own->setFocus();
        QLineEdit other;
        other.setWindowFlags(type);
        other.show();
        QTest::keyClicks(&other, keys);
        other.hide();
        EXPECT_EQ(frame.focusWidget() == own, goesOnHere) << keys << ' ' << type;
    }
}

} // namespace
