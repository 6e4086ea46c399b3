// The widgets of the group's page, and what its buttons do.

#include "common/wqconfigmgr.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/groupactions.h"
#include "ui/AddressBookUI/groupmemberlist.h"
#include "ui/AddressBookUI/pagegroupinfo.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqbackgroundwgt.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QBoxLayout>
#include <QComboBox>

using namespace PageParts;

namespace {

constexpr int CAPTION_WIDTH = 128;
constexpr int FIELD_WIDTH = 184;
constexpr int SMALL_BUTTON = 24;

QWidget* row(const char* name, const QString& caption, const QList<QWidget*>& widgets)
{
    auto* const row = new QWidget;
    row->setObjectName(name);
    row->setFixedHeight(CONTROL_HEIGHT + 4);
    auto* const layout = new QHBoxLayout(row);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->setSpacing(8);
    QLabel* const tip = label("tipLbl", caption);
    tip->setMinimumWidth(CAPTION_WIDTH);
    tip->setBuddy(widgets.first());
    layout->addWidget(tip);
    for (QWidget* widget : widgets) {
        layout->addWidget(widget);
    }
    layout->addStretch();
    return row;
}

QComboBox* choice(const char* name, const QStringList& entries)
{
    auto* const box = new QComboBox;
    box->setObjectName(name);
    box->setView(new QListView);
    box->addItems(entries);
    box->setMinimumSize(FIELD_WIDTH, CONTROL_HEIGHT - 4);
    return box;
}

} // namespace

PageGroupInfo::PageGroupInfo(QWidget* parent)
    : QWidget(parent)
    , m_actions(new GroupActions(this))
{
    m_quit = iconButton("quitGroupBtn", tr("Quit Group"), BtnStyle_Flat, ":/Icon/QrcFile/Icon/icon_group_quit.svg",
                        CONTROL_HEIGHT);
    m_dismiss = iconButton("dismissGroupBtn", tr("Dismiss Group"), BtnStyle_Flat,
                           ":/Icon/QrcFile/Icon/icon_group_dismiss.svg", CONTROL_HEIGHT);
    m_transfer = iconButton("transferGroupBtn", tr("Transfer Group"), BtnStyle_Flat,
                            ":/icons/deepin/builtin/texts/icon_group_transfergroup_16px.svg", CONTROL_HEIGHT);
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
    body->addWidget(makeMemberList(), 1);
    body->addSpacing(MARGIN);
    body->addLayout(makeButtons());

    connectChanges();
    connectResults();
    setRenaming(false);
    showGroup();
}

QWidget* PageGroupInfo::makeNameRow()
{
    m_name = valueLabel("groupNameTextLbl");
    m_nameEditor = new WqInputLineEdit;
    m_nameEditor->setObjectName("groupNameLet");
    m_nameEditor->setMaxLength(MAX_NAME_LENGTH);
    m_nameEditor->setFixedSize(320, CONTROL_HEIGHT - 4);
    m_nameEditor->installEventFilter(this);
    m_rename = iconButton("groupNameBtn", tr("Edit"), BtnStyle_Flat, EDIT_ICON, SMALL_BUTTON);
    connect(m_rename, &QPushButton::clicked, this, [this] { setRenaming(ContactActions::isConnected()); });
    connect(m_nameEditor, &QLineEdit::editingFinished, this, &PageGroupInfo::slot_onEditingGroupNameFinished);
    return row("groupNameWgt", tr("Group Name"), {m_nameEditor, m_name, m_rename});
}

QWidget* PageGroupInfo::makeNoticeRow()
{
    m_notice = valueLabel("groupNoticeTextLbl");
    m_editNotice = iconButton("groupNoticeBtn", tr("Group Notice"), BtnStyle_Flat, EDIT_ICON, SMALL_BUTTON);
    connect(m_editNotice, &QPushButton::clicked, m_actions, &GroupActions::editNotice);
    return row("groupNoticeWgt", tr("Group Notice"), {m_notice, m_editNotice});
}

QWidget* PageGroupInfo::makeOptionsRow()
{
    static const QString CLOSED = ":/Basic/QrcFile/Basic/treeclose.svg";
    QPushButton* const fold = iconButton("groupOptionsBtn", tr("Group Options"), BtnStyle_Flat, CLOSED, SMALL_BUTTON);
    fold->setCheckable(true);
    connect(fold, &QPushButton::toggled, this, [this, fold](bool open) {
        fold->setIcon(QIcon(open ? ":/Basic/QrcFile/Basic/treeopen.svg" : CLOSED));
        showOptions();
        m_options->setVisible(open);
    });
    return row("groupOptionsWgt", tr("Group Options"), {fold});
}

QWidget* PageGroupInfo::makeOptions()
{
    m_createTime = valueLabel("groupCreateTimeTextLbl");
    m_inviteWay = choice("groupInviteWayCbb", {tr("Owner Invite"), tr("All Members Invite")});
    m_inviteWayText = valueLabel("groupInviteWayTextLbl");
    m_encrypted = choice("groupEncryptedCbb", {tr("Non-encrypted"), tr("Encryption")});
    m_encryptedText = valueLabel("groupEncryuptedTextLbl");
    m_encryptedRow = row("groupEncryptedWgt", tr("Encrypted Mode"), {m_encrypted, m_encryptedText});
    connect(m_inviteWay, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int index) {
        if (!m_actions->setInviteWay(index == 0)) {
            showOptions();
        }
    });
    connect(m_encrypted, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int index) {
        if (!m_actions->setEncrypted(index != 0)) {
            showOptions();
        }
    });

    m_options = new QWidget;
    auto* const column = new QVBoxLayout(m_options);
    column->setContentsMargins(0, 0, 0, 0);
    column->setSpacing(0);
    column->addWidget(row("groupCreateTimeWgt", tr("Create Time"), {m_createTime}));
    column->addWidget(row("groupInviteWayWgt", tr("Invitation Mode"), {m_inviteWay, m_inviteWayText}));
    column->addWidget(m_encryptedRow);
    m_options->hide();
    return m_options;
}

QLayout* PageGroupInfo::makeMemberBar()
{
    m_memberCount = label("groupMemberCountLbl", {}, "heading");
    m_memberSearch = new WqInputLineEdit;
    m_memberSearch->setObjectName("groupMemberSearchLet");
    m_memberSearch->setPlaceholderText(tr("Search"));
    m_memberSearch->setAccessibleName(tr("Search"));
    m_memberSearch->setClearButtonEnabled(true);
    m_memberSearch->setFixedSize(FIELD_WIDTH, CONTROL_HEIGHT);
    m_addMember = iconButton("addGroupMemberBtn", tr("Add Member"), BtnStyle_Hollow, ADD_ICON, CONTROL_HEIGHT);
    m_removeMember = iconButton("delGroupMemberBtn", tr("Delete Member"), BtnStyle_Hollow,
                                ":/DStyle/QrcFile/DStyle/button_reduce_12px.svg", CONTROL_HEIGHT);
    connect(m_addMember, &QPushButton::clicked, m_actions, &GroupActions::addMembers);
    connect(m_removeMember, &QPushButton::clicked, m_actions, &GroupActions::removeMembers);

    auto* const bar = new QHBoxLayout;
    bar->setSpacing(8);
    bar->addWidget(m_memberCount, 1);
    bar->addWidget(m_memberSearch);
    bar->addWidget(m_addMember);
    bar->addWidget(m_removeMember);
    return bar;
}

QWidget* PageGroupInfo::makeMemberList()
{
    m_members = new GroupMemberList;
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
    connect(chat, &QPushButton::clicked, this, [this] { ContactActions::chatWith(m_actions->group()); });
    connect(schedule, &QPushButton::clicked, m_actions, &GroupActions::scheduleConference);
    const WqConfigMgr config;
    for (const auto& [button, isOffered] : {std::pair(chat, config.haveChat()), std::pair(schedule, config.haveAV())}) {
        button->setParent(this);
        button->setVisible(isOffered);
    }
    return centredRow({chat, schedule});
}
