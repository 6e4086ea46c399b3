// The widgets of the group's page, and what its buttons do.

#include "common/wqconfigmgr.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/AddressBookUI/groupmemberlist.h"
#include "ui/AddressBookUI/pagegroupinfo.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqbackgroundwgt.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QBoxLayout>
#include <QComboBox>

using namespace Form;
using namespace PageParts;

namespace {

constexpr int CAPTION_WIDTH = 128;
constexpr int FIELD_WIDTH = 184;
constexpr int SMALL_BUTTON = 24;

// The caption has a minimum width, so that the fields of all rows start at the same place. The
// list of widgets must not be empty, as its first one becomes the caption's buddy; callers put the
// widget to be edited first.
QWidget* row(const char* name, const QString& caption, const QList<QWidget*>& widgets)
{
    QLabel* const tip = label("tipLbl", caption, "caption");
    tip->setMinimumWidth(CAPTION_WIDTH);
    tip->setBuddy(widgets.first());
    // The qualified name is needed: inside its own initializer the plain name already means the
    // new variable.
    QWidget* const row = Form::row(QList<QWidget*>{tip} + widgets + QList<QWidget*>{nullptr});
    row->setObjectName(name);
    // Editors and choices are FIELD_HEIGHT - 4 high, which leaves 8 pixels in the row. The fixed
    // height keeps the page from jumping when an editor takes the place of a label.
    row->setFixedHeight(FIELD_HEIGHT + 4);
    return row;
}

QComboBox* smallChoice(const char* name, const QStringList& entries)
{
    QComboBox* const box = PageParts::choice(name, entries);
    // Only a minimum, so a longer translated entry can still widen the box.
    box->setMinimumSize(FIELD_WIDTH, FIELD_HEIGHT - 4);
    return box;
}

} // namespace

PageGroupInfo::PageGroupInfo(QWidget* parent)
    : QWidget(parent)
    , m_actions(new GroupActions(this))
{
    m_quit = iconButton("quitGroupBtn", tr("Quit Group"), BtnStyle_Flat, ":/Icon/QrcFile/Icon/icon_group_quit.svg",
                        FIELD_HEIGHT);
    m_dismiss = iconButton("dismissGroupBtn", tr("Dismiss Group"), BtnStyle_Flat,
                           ":/Icon/QrcFile/Icon/icon_group_dismiss.svg", FIELD_HEIGHT);
    m_transfer = iconButton("transferGroupBtn", tr("Transfer Group"), BtnStyle_Flat,
                            ":/icons/deepin/builtin/texts/icon_group_transfergroup_16px.svg", FIELD_HEIGHT);
    // All three buttons are built and connected once; showGroup() then decides by the user's role
    // which of them he sees.
    connect(m_quit, &QPushButton::clicked, m_actions, &GroupActions::quit);
    connect(m_dismiss, &QPushButton::clicked, m_actions, &GroupActions::dismiss);
    connect(m_transfer, &QPushButton::clicked, m_actions, &GroupActions::transfer);

    auto* const column = new QVBoxLayout(this);
    addTitleBar(column, tr("Group Info"), {m_quit, m_dismiss, m_transfer});
    auto* const body = new QVBoxLayout;
    column->addLayout(body, 1);
    body->setContentsMargins(MARGIN, 12, MARGIN, MARGIN);
    body->addWidget(makeNameRow());
    body->addWidget(makeNoticeRow());
    body->addWidget(makeOptionsRow());
    body->addWidget(makeOptions());
    body->addSpacing(16);
    body->addLayout(makeMemberBar());
    body->addSpacing(12);
    // The only part of the body with a stretch, so the member list takes the height that the
    // others leave.
    body->addWidget(makeMemberList(), 1);
    body->addSpacing(MARGIN);
    body->addLayout(makeButtons());

    // From here on the widgets are used: setRenaming() and showGroup() go through pointers that
    // are null until the functions above have filled them.
    connectChanges();
    connectResults();
    setRenaming(false);
    showGroup();
}

QWidget* PageGroupInfo::makeNameRow()
{
    m_name = named<ElidedLabel>("groupNameTextLbl");
    m_nameEditor = new WqInputLineEdit;
    m_nameEditor->setObjectName("groupNameLet");
    m_nameEditor->setMaxLength(MAX_NAME_LENGTH);
    m_nameEditor->setFixedSize(320, FIELD_HEIGHT - 4);
    // Lets eventFilter() see Escape before the editor does.
    m_nameEditor->installEventFilter(this);
    m_rename = iconButton("groupNameBtn", tr("Edit"), BtnStyle_Flat, EDIT_ICON, SMALL_BUTTON);
    // Without a connection the argument is false, and the label stays in place of the editor.
    connect(m_rename, &QPushButton::clicked, this, [this] { setRenaming(ContactActions::isConnected()); });
    connect(m_nameEditor, &QLineEdit::returnPressed, this, &PageGroupInfo::slot_onEditingGroupNameFinished);
    // Leaving the editor counts as Return, so a click elsewhere sends the name as well.
    connect(m_nameEditor, &WqInputLineEdit::sig_left, this, &PageGroupInfo::slot_onEditingGroupNameFinished);
    // The editor and the label share one row, and setRenaming() shows one of them at a time.
    return row("groupNameWgt", tr("Group Name"), {m_nameEditor, m_name, m_rename});
}

QWidget* PageGroupInfo::makeNoticeRow()
{
    m_notice = named<ElidedLabel>("groupNoticeTextLbl");
    m_editNotice = iconButton("groupNoticeBtn", tr("Group Notice"), BtnStyle_Flat, EDIT_ICON, SMALL_BUTTON);
    connect(m_editNotice, &QPushButton::clicked, m_actions, &GroupActions::editNotice);
    return row("groupNoticeWgt", tr("Group Notice"), {m_notice, m_editNotice});
}

QWidget* PageGroupInfo::makeOptionsRow()
{
    // Being static, it can be used in the lambda below without a capture, and outlives this
    // function.
    static const QString CLOSED = ":/Basic/QrcFile/Basic/treeclose.svg";
    QPushButton* const fold = iconButton("groupOptionsBtn", tr("Group Options"), BtnStyle_Flat, CLOSED, SMALL_BUTTON);
    fold->setCheckable(true);
    connect(fold, &QPushButton::toggled, this, [this, fold](bool open) {
        fold->setIcon(QIcon(open ? ":/Basic/QrcFile/Basic/treeopen.svg" : CLOSED));
        // The choices are set from the record before they come into view.
        showOptions();
        // m_options is still null when this is connected. It is read only on a click, after
        // makeOptions() has run.
        m_options->setVisible(open);
    });
    return row("groupOptionsWgt", tr("Group Options"), {fold});
}

QWidget* PageGroupInfo::makeOptions()
{
    m_createTime = named<ElidedLabel>("groupCreateTimeTextLbl");
    // The order of the entries is a rule: index 0 must remain the owner's choice, because the slot
    // below and showOptions() both count on it.
    m_inviteWay = smallChoice("groupInviteWayCbb", {tr("Owner Invite"), tr("All Members Invite")});
    m_inviteWayText = named<ElidedLabel>("groupInviteWayTextLbl");
    // Here index 1 is the encrypted mode, in the slot below as in showOptions().
    m_encrypted = smallChoice("groupEncryptedCbb", {tr("Non-encrypted"), tr("Encryption")});
    m_encryptedText = named<ElidedLabel>("groupEncryuptedTextLbl");
    m_encryptedRow = row("groupEncryptedWgt", tr("Encrypted Mode"), {m_encrypted, m_encryptedText});
    // qOverload picks the signal with the index, since Qt 5 has another of the same name that
    // brings the text.
    connect(m_inviteWay, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int index) {
        // False means that nothing was sent, so no answer will come to correct the box, and it is
        // set back here. After a sent request that is left to the signals of the group.
        if (!m_actions->setInviteWay(index == 0)) {
            showOptions();
        }
    });
    connect(m_encrypted, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int index) {
        if (!m_actions->setEncrypted(index != 0)) {
            showOptions();
        }
    });

    m_options =
        column({row("groupCreateTimeWgt", tr("Create Time"), {m_createTime}),
                row("groupInviteWayWgt", tr("Invitation Mode"), {m_inviteWay, m_inviteWayText}), m_encryptedRow},
               0);
    // Folded at first, to match the button, which starts unchecked and with the closed icon.
    m_options->hide();
    return m_options;
}

QLayout* PageGroupInfo::makeMemberBar()
{
    m_memberCount = label("groupMemberCountLbl", {}, "heading");
    m_memberSearch = field("groupMemberSearchLet", tr("Search"));
    m_memberSearch->setFixedSize(FIELD_WIDTH, FIELD_HEIGHT);
    m_addMember = iconButton("addGroupMemberBtn", tr("Add Member"), BtnStyle_Hollow, ADD_ICON, FIELD_HEIGHT);
    m_removeMember = iconButton("delGroupMemberBtn", tr("Delete Member"), BtnStyle_Hollow,
                                ":/DStyle/QrcFile/DStyle/button_reduce_12px.svg", FIELD_HEIGHT);
    connect(m_addMember, &QPushButton::clicked, m_actions, &GroupActions::addMembers);
    connect(m_removeMember, &QPushButton::clicked, m_actions, &GroupActions::removeMembers);

    QBoxLayout* const bar = rowLayout({m_memberCount, m_memberSearch, m_addMember, m_removeMember});
    // The count takes all spare width, which pushes the search field and the two buttons to the
    // right edge.
    bar->setStretch(0, 1);
    return bar;
}

QWidget* PageGroupInfo::makeMemberList()
{
    m_members = new GroupMemberList;
    // makeMemberBar() must have run before, since the search field is the sender here. Clearing
    // the field for another group also lifts the filter through this connection.
    connect(m_memberSearch, &QLineEdit::textChanged, m_members, &SelectedPersonListView::setFilterText);

    auto* const panel = new WqBackgroundWgt;
    panel->setObjectName("groupMemberBottomWgt");
    panel->setBackgroundStyle(1);
    panel->setRadius(8);
    auto* const layout = new QVBoxLayout(panel);
    layout->setContentsMargins(12, 12, 12, 12);
    layout->addWidget(m_members);
    return panel;
}

QLayout* PageGroupInfo::makeButtons()
{
    QPushButton* const chat = button("sendGroupMsgBtn", tr("Chat"), BtnStyle_Solid, CHAT_ICON);
    QPushButton* const schedule = button("groupVideoBtn", tr("Schedule Conference"), BtnStyle_Hollow,
                                         ":/Icon/QrcFile/Icon/icon_schedule_conference.svg");
    schedule->setShortcut(Qt::CTRL + Qt::Key_S);
    // The group is read at the click, so the chat opens for the one shown then.
    connect(chat, &QPushButton::clicked, this, [this] { ContactActions::chatWith(m_actions->group()); });
    connect(schedule, &QPushButton::clicked, m_actions, &GroupActions::scheduleConference);
    const WqConfigMgr config;
    for (const auto& [button, isOffered] : {std::pair(chat, config.haveChat()), std::pair(schedule, config.haveAV())}) {
        // The parent comes before setVisible(): a widget that has none would open as a window of
        // its own.
        button->setParent(this);
        button->setVisible(isOffered);
    }
    return rowLayout({nullptr, chat, schedule, nullptr}, 12);
}
