/*
 * Drives the navigation bar, the side list and the page of a signed-in user. A click on a tab
 * button switches nothing itself: it emits sig_ctrlJumpPage on the shared AppSignals hub, and
 * slot_ctrlJumpPage then checks the button, ends the search and brings list and page to the front.
 * Typed search text goes to the side list that is in front at that moment, so a jump has to end
 * the search before it changes the list. Construction goes from the generated form through widgets
 * and styles to the connections and the tenant's branding, and later steps use what earlier ones
 * made.
 */
#include "ui/MainUI/mainpanelwgt.h"

#include "common/appsignals.h"
#include "common/navigation.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "common/wqfiledownloader.h"
#include "logic/settingworkflow.h"
#include "logic/wqconfctrl.h"
#include "provisioning/wqprovision.h"
#include "qhotkey.h"
#include "ui/CommonUI/roundheadlabel.h"
#include "ui/CustomUI/needhint.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmenu.h"
#include "ui/CustomUI/wqreddot.h"
#include "ui/ScreenShotUI/screenshot.h"
#include "ui_mainpanelwgt.h"

#include <QDebug>
#include <QDir>
#include <utility>

namespace {

// Holds two widths, not an area: width() is the starting size of the splitter's first part,
// height() that of its second.
const QSize SPLIT(310, 310);
/// Each renewal asks again for all that the user has scrolled through.
constexpr std::chrono::milliseconds LIST_PAUSE(300);

} // namespace

MainPanelWgt::MainPanelWgt(QWidget* parent)
    : QWidget(parent)
    , ui(std::make_unique<Ui::MainPanelWgt>())
    , m_listRenewal([this] { refreshConfList(); }, LIST_PAUSE)
{
    ui->setupUi(this);
    // The order has to match the tabs in slot_ctrlJumpPage, which pairs button and tab by index.
    // The settings button stays out because it has no tab and is never checked there.
    m_menuBtnList = {ui->reddotBtn_AdBk, ui->reddotBtn_Msg, ui->reddotBtn_Conf, ui->reddotBtn_confSetting};
    initWidget();
    initWidgetsStyle();
    initConnections();
    connectConferences();
    initProvisionInfo();
}

// Defined here and not in the header, because unique_ptr can delete the form only where
// Ui::MainPanelWgt is a complete type.
MainPanelWgt::~MainPanelWgt() = default;

void MainPanelWgt::initWidget()
{
    m_headLabel = new RoundHeadLabel(ui->wgtHead);
    m_headLabel->setFixedSize(ui->wgtHead->maximumSize());
    m_headLabel->setCursor(Qt::PointingHandCursor);
    ui->wgtHead->layout()->addWidget(m_headLabel);
    m_headRedDot = new WqRedDot(m_headLabel);
    // The dot lies on top of the head label; without this it would swallow the clicks that are
    // meant for the label.
    m_headRedDot->setAttribute(Qt::WA_TransparentForMouseEvents);
    showHeadPicture();
    showHeadRedDot();

    const WqConfigMgr config;
    ui->reddotBtn_Msg->setVisible(config.haveChat());
    ui->reddotBtn_Conf->setVisible(config.haveAV());
    ui->reddotBtn_confSetting->setVisible(config.haveAV());
    showAddButton(Navigation::ConferencesTab);
    ui->connectedStatusWgt->hide(); // Until the service is known to be away.
    m_needHint = new NeedHint;
    // Inserting it in the layout also gives the hint its parent, which then owns it.
    ui->verticalLayout_8->insertWidget(0, m_needHint);

    m_screenShotHotkey = new QHotkey(this);
    m_showHideHotkey = new QHotkey(this);
    ui->splitter->setSizes({SPLIT.width(), SPLIT.height()});
    // The second part has the stretch, so it is favoured when the window gets wider.
    ui->splitter->setStretchFactor(1, 1);
}

// Runs once during construction and again after each change of skin, so it may only set
// properties. A widget or connection made here would pile up with every change.
void MainPanelWgt::initWidgetsStyle()
{
    ui->addBtn->setBtnStyle(BtnStyle_Hollow);
    ui->warningIcon->setPixmap(QIcon(":/Icon/QrcFile/Icon/warning.svg").pixmap(ui->warningIcon->maximumSize()));
    ui->reddotBtn_Msg->setBtnType(RedDotBtn_Msg);
    ui->reddotBtn_AdBk->setBtnType(RedDotBtn_AdBk);
    ui->reddotBtn_Conf->setBtnType(RedDotBtn_Dial);
    ui->reddotBtn_Setting->setBtnType(RedDotBtn_Setting);
    ui->reddotBtn_confSetting->setBtnType(RedDotBtn_ConfSetting);
    ui->warningText->setText(tr("Network Disconnected.Check and try again."));
    ui->warningText->setWordWrap(true);
}

void MainPanelWgt::slot_changeSkin()
{
    initWidgetsStyle();
}

void MainPanelWgt::initConnections()
{
    AppSignals* const hub = AppSignals::Instance();
    connect(WqCustomStyle::instance(), &WqCustomStyle::sig_changeSkin, this, &MainPanelWgt::slot_changeSkin);
    connect(hub, &AppSignals::sig_ctrlJumpPage, this, &MainPanelWgt::slot_ctrlJumpPage);
    connect(hub, &AppSignals::sig_clearSeachText, this, &MainPanelWgt::clearSearch);
    connect(hub, &AppSignals::sig_updateHotKey, this, &MainPanelWgt::slot_updateHotKey);
    // initWidget creates the hotkeys without any key sequence; the stored ones are taken up when
    // the user's own data has arrived, together with his picture.
    connect(hub, &AppSignals::sig_onMyinfoOK, this, [this] {
        showHeadPicture();
        takeStoredKeys();
    });
    connect(hub, &AppSignals::sig_onDownloadAvatar, this, [this](const QString& userId) {
        if (userId == appContext()->currentUserID()) {
            showHeadPicture();
        }
    });
    connectPickerDialogs();
    connect(AppSignals::Instance(), &AppSignals::sig_showUploadLogWgt, this, &MainPanelWgt::slot_showUploadLogWgt);
    connect(hub, &AppSignals::sig_showRedDot, this, &MainPanelWgt::showHeadRedDot);
    connect(hub, &AppSignals::sig_serverConnectedStatusChanged, this, &MainPanelWgt::slot_updateNetworkStatus);
    connect(hub, &AppSignals::sig_networkConnectedStatusChanged, this, &MainPanelWgt::slot_updateNetworkStatus);
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onConfCreateFailed, hub, &AppSignals::sig_hideLoadingIndicator);

    connectContacts();
    connectChat();

    connect(m_headLabel, &RoundHeadLabel::clicked, this, &MainPanelWgt::slot_headLabelClicked);
    connect(ui->searchLineEdit, &QLineEdit::textChanged, this, &MainPanelWgt::slot_onSeachTextChanged);
    // Enter goes to all three lists, whichever is in front, while typed text reaches just the
    // front one. Each list has to decide for itself whether it has a hit to open.
    connect(ui->searchLineEdit, &QLineEdit::returnPressed, ui->page_main_addressbook, &AddressBookWidget::openOnlyHit);
    connect(ui->searchLineEdit, &QLineEdit::returnPressed, ui->page_main_chatsession, &ChatSessionWidget::openOnlyHit);
    connect(ui->searchLineEdit, &QLineEdit::returnPressed, ui->page_main_conference, &ConferenceListWidget::showHit);
    // Connected after the lists, so it runs after them: the text stays but is selected, and the
    // next key typed starts a new search.
    connect(ui->searchLineEdit, &QLineEdit::returnPressed, ui->searchLineEdit, &QLineEdit::selectAll);
    connect(ui->addBtn, &QPushButton::clicked, this, &MainPanelWgt::slot_onAddBtnClicked);
    for (QHotkey* key : {m_screenShotHotkey, m_showHideHotkey}) {
        connect(key, &QHotkey::activated, this, &MainPanelWgt::slot_onHotkeyActivated);
    }
    // All five buttons share one slot, which tells them apart by sender(). A button added here
    // needs its own branch there, or it opens the settings.
    for (WqRedDotBtn* button : m_menuBtnList + QList<WqRedDotBtn*>{ui->reddotBtn_Setting}) {
        button->setAccessibleName(button->toolTip());
        connect(button, &QPushButton::clicked, this, &MainPanelWgt::slot_menuBtn_clicked);
    }
}

// Without a valid provision it returns before anything is touched, so the welcome words and the
// pictures on disk stay as they were.
void MainPanelWgt::initProvisionInfo()
{
    const WqProvision provision = appContext()->getProvision();
    if (!provision.isValid()) {
        return;
    }
    WqCustomStyle* const brand = WqCustomStyle::instance();
    brand->setAppWelcomeWords(provision.getValue("device.welcomeWords").toString());
    const QDir folder(appContext()->myPath() + QDir::separator() + "Skin");
    folder.mkpath(".");
    for (const auto& [key, file] :
         {std::pair("device.terminalLogo", "OEM_logo.png"), std::pair("device.welcomePicture", "OEM_welcome.png")}) {
        // The old picture goes even when no new address follows. Otherwise a tenant without a logo
        // would keep showing the one that was downloaded before.
        QFile::remove(folder.filePath(file));
        const QString address = provision.getValue(key).toString();
        if (!address.isEmpty()) {
            // The frame doesn't wait for it, and a server that keeps silent is given up.
            auto* downloader = new WqFileDownloader(this);
            // Each picture announces itself when its download ends, and the downloader then
            // deletes itself, so the two may finish in either order.
            connect(downloader, &WqFileDownloader::signal_downloadFinished, brand, &WqCustomStyle::sig_onOEMInfoChange);
            connect(downloader, &WqFileDownloader::signal_downloadFinished, downloader, &QObject::deleteLater);
            downloader->downloadFile(address, folder.path(), file);
        }
    }
    // Announces the new words and the removal of the old pictures at once, without waiting for a
    // download.
    emit brand->sig_onOEMInfoChange();
}

// The three numbers act independently: Unchanged as title leaves the buttons alone, and a list or
// page number that the tables below don't know leaves that part as it is.
void MainPanelWgt::slot_ctrlJumpPage(int nTitleIndex, int nMainIndex, int nChildIndex)
{
    using namespace Navigation;
    if (nMainIndex == Unchanged && nChildIndex == NoContactPage) {
        // What the contacts showed is gone, perhaps by another's doing: the user stays where he is.
        ui->page_child_addressbook->setCurPage(nChildIndex);
        return;
    }
    if (nTitleIndex != Unchanged) {
        const QList<int> tabs{ContactsTab, MessagesTab, ConferencesTab, ManagementTab};
        for (int i = 0; i < m_menuBtnList.size(); ++i) {
            // Sets every button, not just the new one, so the button of the tab that is left gets
            // unchecked in the same pass.
            m_menuBtnList[i]->setChecked(tabs.value(i) == tabOf(nTitleIndex));
        }
    }
    showAddButton(tabOf(nMainIndex));
    clearSearch(); // While the list that was searched is still in front.
    showSideList(nMainIndex);
    showPage(nChildIndex);
}

void MainPanelWgt::showAddButton(int tab)
{
    const bool plans = tab == Navigation::ConferencesTab || tab == Navigation::ManagementTab;
    ui->addBtn->setIcon(
        QIcon(plans ? ":/Icon/QrcFile/Icon/icon_tree_planmeeting.svg" : ":/DStyle/QrcFile/DStyle/button_add_12px.svg"));
    ui->addBtn->setIconSize(plans ? QSize(21, 13) : QSize(12, 12));
    ui->addBtn->setToolTip(plans ? tr("Create Meeting") : tr("Add"));
    ui->addBtn->setAccessibleName(ui->addBtn->toolTip());
    // Contacts is the one tab with this button, and its list is the only one for which
    // slot_onAddBtnClicked opens a menu.
    ui->addBtn->setVisible(tab == Navigation::ContactsTab);
}

// Several numbers share a widget: a list and its search list do, and so do conferences and
// management. A bare tab number shows the empty page.
void MainPanelWgt::showSideList(int nMainIndex)
{
    using namespace Navigation;
    const QHash<int, QWidget*> lists{
        {ContactsTab, ui->page_main_empty},         {MessagesTab, ui->page_main_empty},
        {ConferencesTab, ui->page_main_empty},      {ManagementTab, ui->page_main_empty},
        {ContactList, ui->page_main_addressbook},   {ContactSearchList, ui->page_main_addressbook},
        {SessionList, ui->page_main_chatsession},   {SessionSearchList, ui->page_main_chatsession},
        {ConferenceList, ui->page_main_conference}, {ConferenceSearchList, ui->page_main_conference},
        {ManagementList, ui->page_main_conference}, {ManagementSearchList, ui->page_main_conference},
    };
    const QHash<int, QList<Need>> needs{
        {ContactsTab, {Need::Contacts, Need::Groups, Need::Company, Need::Devices}},
        {MessagesTab, {Need::ChatRooms}},
        {ConferencesTab, {Need::Conferences}},
        {ManagementTab, {Need::Rooms, Need::Templates, Need::Places}},
    };
    if (QWidget* list = lists.value(nMainIndex)) {
        ui->stackedWidget_main->setCurrentWidget(list);
        // The needs follow the tab and not the widget. ConferenceList and ManagementList both show
        // page_main_conference, yet one hints at conferences and the other at rooms, templates and
        // places.
        m_needHint->setNeeds(needs.value(tabOf(nMainIndex)));
    }
}

void MainPanelWgt::showPage(int nChildIndex)
{
    using namespace Navigation;
    const QHash<int, QWidget*> pages{
        {ContactsTab, ui->page_child_addressbook},
        {MessagesTab, ui->page_child_chatsummary},
        {ConferencesTab, ui->page_child_conference},
        {ManagementTab, ui->page_child_conference},
    };
    QWidget* const page = pages.value(tabOf(nChildIndex));
    if (!page) {
        return;
    }
    ui->stackedWidget_child->setCurrentWidget(page);
    // Sent before the check for a last page, so that returning to a tab also asks for what is
    // missing there.
    emit AppSignals::Instance()->sig_askMissing();
    // A "last" page means the one that was open when the user left the tab. The widget still shows
    // it, so bringing the widget to the front is enough.
    if (isLastPage(nChildIndex)) {
        return;
    }
    if (page == ui->page_child_addressbook) {
        ui->page_child_addressbook->setCurPage(nChildIndex);
    } else if (page == ui->page_child_chatsummary) {
        ui->page_child_chatsummary->setCurPage(nChildIndex);
    }
}

// With the empty page in front the text goes nowhere. A list that was left during a search would
// not hear of its end, since later text goes to its successor.
void MainPanelWgt::slot_onSeachTextChanged(const QString& text)
{
    const QWidget* const list = ui->stackedWidget_main->currentWidget();
    if (list == ui->page_main_addressbook) {
        ui->page_main_addressbook->searchTextChanged(text);
    } else if (list == ui->page_main_chatsession) {
        ui->page_main_chatsession->searchTextChanged(text);
    } else if (list == ui->page_main_conference) {
        ui->page_main_conference->searchTextChanged(text);
    }
}

// Clearing a field that holds text emits textChanged, which hands the empty text to the front list
// and so ends its search. A field that is already empty emits nothing.
void MainPanelWgt::clearSearch()
{
    ui->searchLineEdit->clear();
    ui->searchLineEdit->clearFocus();
}

void MainPanelWgt::slot_onAddBtnClicked()
{
    if (ui->stackedWidget_main->currentWidget() != ui->page_main_addressbook) {
        return;
    }
    AppSignals* const hub = AppSignals::Instance();
    WqPopUpMenu menu;
    menu.setMenuType(NoArrow);
    if (!WqConfigMgr().getIsEnterprise()) { // Friends are for people outside an enterprise.
        menu.addAction(tr("Add Friend"), [hub] { emit hub->sig_showSearchFriendWgt({}); });
    }
    menu.addAction(tr("Create New Group"), [hub] { emit hub->sig_showCreateGroupWgt({}); });
    // exec() returns only when the menu is closed, so the menu can live on the stack.
    menu.exec(QCursor::pos());
}

void MainPanelWgt::slot_menuBtn_clicked()
{
    AppSignals* const hub = AppSignals::Instance();
    const QObject* const button = sender();
    if (button == ui->reddotBtn_AdBk) {
        emit hub->sig_ctrlJumpPage(Navigation::ContactsTab, Navigation::ContactList, Navigation::LastContactPage);
    } else if (button == ui->reddotBtn_Msg) {
        emit hub->sig_ctrlJumpPage(Navigation::MessagesTab, Navigation::SessionList, Navigation::LastChatPage);
    } else if (button == ui->reddotBtn_Conf) {
        // Conferences and management share one list widget, so this signal says which half is
        // meant (false for conferences, true for management) before the jump brings the widget to
        // the front.
        emit hub->sig_openConfSettingPage(false);
        emit WqConfCtrl::Instance()->sig_conflistIsEmpty();
        emit hub->sig_ctrlJumpPage(Navigation::ConferencesTab, Navigation::ConferenceList,
                                   Navigation::LastConferencePage);
    } else if (button == ui->reddotBtn_confSetting) {
        emit hub->sig_openConfSettingPage(true);
        emit hub->sig_ctrlJumpPage(Navigation::ManagementTab, Navigation::ManagementList,
                                   Navigation::LastManagementPage);
    } else {
        emit hub->sig_showSetting(Navigation::EquipmentSettings);
    }
}

// Takes a changed setting as well as the stored ones. An unknown key changes nothing and is logged
// with the result false, as is a screenshot key where the screen can't be read.
void MainPanelWgt::slot_updateHotKey(const QString& key, const QString& value)
{
    // Portable text writes keys in the same way in every language and on every platform, so a
    // stored value stays readable after the user changes his language.
    const QKeySequence keys = QKeySequence::fromString(value, QKeySequence::PortableText);
    bool taken = false;
    // Where the screen can't be read, that key stays with the other programs.
    if (key == "ScScreenShot" && ScreenShot::canGrab()) {
        taken = m_screenShotHotkey->setShortcut(keys);
    } else if (key == "ScShowHide") {
        taken = m_showHideHotkey->setShortcut(keys);
    }
    qDebug().noquote() << QString("Set_HotKey Key = %1 Value = %2  Ret = %3")
                              .arg(key, keys.toString(QKeySequence::PortableText))
                              .arg(taken);
}

// Goes through the same slot as a later change, so the test for a readable screen holds for the
// stored screenshot key too.
void MainPanelWgt::takeStoredKeys()
{
    SettingWorkflow settings;
    slot_updateHotKey("ScScreenShot", settings.getScScreenShot());
    slot_updateHotKey("ScShowHide", settings.getScShowHide());
}

void MainPanelWgt::slot_onHotkeyActivated()
{
    AppSignals* const hub = AppSignals::Instance();
    if (sender() == m_screenShotHotkey) {
        emit hub->sig_beginScreenShot(this);
    } else {
        // One key both shows and hides: if this window is active it asks for false, and if another
        // program is in front it asks for true.
        emit hub->sig_showMainWgt(!isActiveWindow());
    }
}

void MainPanelWgt::showHeadPicture()
{
    m_headLabel->setHeadImage(
        RoundHeadLabel::pictureIn(appContext()->getMySelfInfo()->getLocalPath(), m_headLabel->width()));
}

void MainPanelWgt::showHeadRedDot()
{
    // Puts the dot in the upper right corner. With a label 40 wide and a dot 8 wide, it starts at
    // x = 32, two pixels below the top.
    m_headRedDot->move(m_headLabel->width() - m_headRedDot->width(), 2);
    m_headRedDot->setVisible(appContext()->getShowRedDot());
}

void MainPanelWgt::slot_headLabelClicked()
{
    WqMenu menu;
    menu.exec(QCursor::pos());
}

// Serves the signals for both server and network, but only the server's state decides: a working
// network with the server away still shows the warning. The result is sent on each call, even if
// it is the same as before, so receivers have to bear repeats.
void MainPanelWgt::slot_updateNetworkStatus()
{
    AppSignals* const hub = AppSignals::Instance();
    const bool connected = appContext()->getServerConnectedStatus();
    ui->connectedStatusWgt->setVisible(!connected);
    if (connected) {
        emit hub->sig_networkAvailable();
    } else {
        emit hub->sig_networkUnavailable();
    }
}
