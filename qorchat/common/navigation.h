#pragma once

/// What the three arguments of AppSignals::sig_ctrlJumpPage name. The tens digit is the area.
namespace Navigation {

/// In the place of a tab or a list: it stays as it is.
constexpr int Unchanged = -1;

/// The buttons of the navigation bar.
enum Tab { ContactsTab = 10, MessagesTab = 20, ConferencesTab = 30, ManagementTab = 40 };

/// The side lists. A tab's own number shows an empty one.
enum List {
    ContactList = 11,
    ContactSearchList = 12,
    SessionList = 21,
    SessionSearchList = 22,
    ConferenceList = 31,
    ConferenceSearchList = 32,
    ManagementList = 41,
    ManagementSearchList = 42,
};

/// The pages. The "last" page of an area is the one that the user left there.
enum Page {
    NoContactPage = 10,
    FriendRequestsPage = 11,
    GroupPage = 12,
    PersonPage = 13,
    LastContactPage = 19,
    NoChatPage = 20,
    PersonChatPage = 21,
    GroupChatPage = 22,
    LastChatPage = 29,
    LastConferencePage = 39,
    LastManagementPage = 49,
};

/// What AppSignals::sig_showSetting names.
enum SettingsPage {
    GeneralSettings = 1,
    EquipmentSettings = 2,
    ShortcutSettings = 4,
    ServiceSettings = 5,
    ProxySettings = 6,
    HelpSettings = 7,
    AboutSettings = 8,
};

/// The tab to which a list or a page belongs.
constexpr int tabOf(int listOrPage)
{
    return listOrPage / 10 * 10;
}

constexpr bool isLastPage(int page)
{
    return page % 10 == 9;
}

} // namespace Navigation
