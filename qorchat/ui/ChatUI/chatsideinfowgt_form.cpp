// The panel's widgets, and what each of them asks for.

#include "ui/AddressBookUI/groupactions.h"
#include "ui/AddressBookUI/groupmemberlist.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/ChatUI/chatsideinfowgt.h"
#include "ui/ChatUI/messageactions.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/elidedlabel.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QComboBox>
#include <QFormLayout>
#include <QToolButton>

using Form::named;

namespace {

constexpr int MARGIN = 16;
constexpr int ROW_HEIGHT = 28;
constexpr QSize TILE(0, 36);

// Returns the layout for filling; the page is its parent widget, which the callers hand on with
// parentWidget().
QBoxLayout* newPage(const char* name)
{
    auto* const column = new QVBoxLayout(named<QWidget>(name));
    column->setContentsMargins(MARGIN, 12, MARGIN, MARGIN);
    column->setSpacing(8);
    return column;
}

/// The last one is a button, or hidden while another is shown.
void addRow(QFormLayout* form, const QString& caption, const QList<QWidget*>& parts)
{
    // The parts share one widget, so that showChoices() can reach the whole field through
    // parentWidget() of a box and its caption through labelForField().
    auto* const field = new QWidget;
    auto* const row = new QHBoxLayout(field);
    row->setContentsMargins({});
    row->setSpacing(4);
    for (QWidget* part : parts) {
        // Buttons keep their own width and the other parts stretch. In the name row the label and
        // its editor both have stretch 1, but just one of them is visible at a time and gets all
        // the room.
        row->addWidget(part, qobject_cast<QAbstractButton*>(part) ? 0 : 1);
    }
    QLabel* const label = Form::label("", caption, "caption");
    label->setFixedHeight(ROW_HEIGHT);
    for (QWidget* part : parts) {
        // Buttons and labels are passed over, as nothing is entered in them. If several parts were
        // left, the last one would become the buddy.
        if (!qobject_cast<QAbstractButton*>(part) && !qobject_cast<QLabel*>(part)) {
            label->setBuddy(part); // Names it for a screen reader.
        }
    }
    // The same fixed height as the caption keeps both in line, and the row doesn't jump when a
    // label gives way to an editor.
    field->setFixedHeight(ROW_HEIGHT);
    form->addRow(label, field);
}

QComboBox* choice(const char* name, const QStringList& items)
{
    QComboBox* const box = PageParts::choice(name, items);
    // The width hint is ignored, so a long translated item can't ask for more than the panel's
    // fixed width allows. The stretch in addRow() gives the box its width.
    box->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
    box->setFixedHeight(ROW_HEIGHT);
    return box;
}

QToolButton* smallButton(const char* name, const QString& tip)
{
    auto* const button = named<QToolButton>(name);
    button->setIcon(QIcon(PageParts::EDIT_ICON));
    button->setIconSize({12, 12});
    button->setFixedSize(24, 24);
    button->setToolTip(tip);
    // The button has only an icon, so without this a screen reader would have no name for it.
    button->setAccessibleName(tip);
    return button;
}

} // namespace

QWidget* ChatSideInfoWgt::makePersonPage()
{
    QAbstractButton* const create = Form::button("createGroupBtn", tr("Create Group"), BtnStyle_Hollow,
                                                 ":/Icon/QrcFile/Icon/icon_group_create.svg");
    connect(create, &QAbstractButton::clicked, this, &ChatSideInfoWgt::slot_showCreateGroupWgt);
    m_people = named<SelectedPersonListView>("personMemberListView");
    m_people->setIsShowDeleteBtn(false);
    m_people->setItemFixedSize(TILE);
    m_people->setSpacing(2);
    // Here the list only shows people: its signal about a person opens that person's details, and
    // nobody is taken out of the conversation.
    connect(m_people, &SelectedPersonListView::sig_unCheckedPerson, this,
            [](const WqUserPointer& person) { MessageActions::showPerson(person->getId()); });

    QBoxLayout* const column = newPage("personInfoPage");
    column->addWidget(create);
    column->addWidget(m_people);
    return column->parentWidget();
}

QWidget* ChatSideInfoWgt::makeGroupPage()
{
    QIcon arrow(":/Basic/QrcFile/Basic/treeclose.svg");
    // The second file is for the checked state, so the arrow turns with the button without any
    // code at the toggle.
    arrow.addFile(":/Basic/QrcFile/Basic/treeopen.svg", {}, QIcon::Normal, QIcon::On);
    m_detailToggle = named<QToolButton>("groupDetailBtn");
    m_detailToggle->setText(tr(" Group Detail"));
    m_detailToggle->setIcon(arrow);
    m_detailToggle->setIconSize({12, 12});
    m_detailToggle->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    m_detailToggle->setCheckable(true);
    m_detailToggle->setFixedHeight(32);
    m_detailToggle->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);

    QBoxLayout* const column = newPage("groupInfoPage");
    // Also creates the fields that setGroupInfo() and showChoices() fill, so it has to run before
    // the first refresh().
    QWidget* const details = makeDetails();
    column->addWidget(m_detailToggle);
    column->addWidget(details);
    // toggled comes only when the state changes, so the details must start hidden to agree with
    // the unchecked button. setIsShow() relies on the same connection to close them.
    details->hide();
    connect(m_detailToggle, &QToolButton::toggled, details, &QWidget::setVisible);
    column->addLayout(makeMemberTools());

    m_members = new GroupMemberList;
    m_members->setItemFixedSize(TILE);
    m_members->setSpacing(2);
    m_members->setEmptyText(tr("No members"));
    // m_search exists only once makeMemberTools() has run, so this can't move above that call.
    // Clearing the search in setIsShow() removes the filter by the same way.
    connect(m_search, &QLineEdit::textChanged, m_members, &SelectedPersonListView::setFilterText);
    // The list takes all spare height, which keeps the group's buttons at the lower edge.
    column->addWidget(m_members, 1);
    column->addLayout(makeGroupButtons());
    return column->parentWidget();
}

QWidget* ChatSideInfoWgt::makeDetails()
{
    m_name = named<ElidedLabel>("groupNameTextLbl");
    m_nameEditor = named<WqInputLineEdit>("groupNameLet");
    m_nameEditor->setMaxLength(PageParts::MAX_NAME_LENGTH);
    m_rename = smallButton("groupNameBtn", tr("Group Name"));
    m_notice = named<ElidedLabel>("groupNoticeTextLbl");
    m_editNotice = smallButton("groupNoticeBtn", tr("Group Notice"));
    m_createTime = named<ElidedLabel>("groupCreateTimeTextLbl");
    // The order of the items carries meaning, here and for the encryption: the first one is sent
    // as true by sendAtChange() and selected by showChoices() with index 0. A new order would
    // reverse both settings.
    m_inviteWay = choice("groupInviteWayCbb", {tr("Owner Invite"), tr("All Members Invite")});
    m_inviteWayText = named<ElidedLabel>("groupInviteWayTextLbl");
    m_encrypted = choice("groupEncryptedCbb", {tr("Encrypted"), tr("Unencrypted")});
    m_encryptedText = named<ElidedLabel>("groupEncryptedTextLbl");

    m_details = new QFormLayout(named<QWidget>("groupInfoTopWgt"));
    m_details->setContentsMargins(4, 0, 0, 8);
    m_details->setHorizontalSpacing(12);
    m_details->setVerticalSpacing(4);
    // The label and the editor share the row; setRenaming() shows one and hides the other.
    addRow(m_details, tr("Group Name"), {m_name, m_nameEditor, m_rename});
    addRow(m_details, tr("Group Notice"), {m_notice, m_editNotice});
    addRow(m_details, tr("Create Time"), {m_createTime});
    addRow(m_details, tr("Invitation Mode"), {m_inviteWay, m_inviteWayText});
    addRow(m_details, tr("Encryption Mode"), {m_encrypted, m_encryptedText});

    // Ownership is asked at the click, since it may have passed to somebody else since the button
    // was shown. For anybody but the owner this just leaves the editor closed.
    connect(m_rename, &QAbstractButton::clicked, this, [this] { setRenaming(m_actions->isOwner()); });
    connect(m_nameEditor, &QLineEdit::returnPressed, this, &ChatSideInfoWgt::slot_onEditingGroupNameFinished);
    // Leaving the editor finishes the renaming just as Return does, so one action may bring both
    // signals. The slot checks m_isRenaming for that reason.
    connect(m_nameEditor, &WqInputLineEdit::sig_left, this, &ChatSideInfoWgt::slot_onEditingGroupNameFinished);
    connect(m_editNotice, &QAbstractButton::clicked, m_actions, &GroupActions::editNotice);
    // Sends the choice, then sets the boxes by what the group holds. If the owner picks
    // "Encrypted" in an unencrypted group, index 0 sends true, and showChoices() then asks for
    // index 1 again until the group itself has changed. The result of the sending isn't needed,
    // because the box follows the group either way.
    const auto sendAtChange = [this](QComboBox* box, bool (GroupActions::*send)(bool isFirst)) {
        connect(box, qOverload<int>(&QComboBox::currentIndexChanged), this, [this, send](int index) {
            (m_actions->*send)(index == 0);
            showChoices();
        });
    };
    sendAtChange(m_inviteWay, &GroupActions::setInviteWay);
    sendAtChange(m_encrypted, &GroupActions::setEncrypted);
    return m_details->parentWidget();
}

QLayout* ChatSideInfoWgt::makeMemberTools()
{
    m_search = named<WqInputLineEdit>("groupMemberSearchLet");
    m_search->setPlaceholderText(tr("Search"));
    m_search->setAccessibleName(m_search->placeholderText());
    m_search->setFixedHeight(32);
    m_addMember = Form::iconButton("addGroupMemberBtn", tr("Add Member"), BtnStyle_Hollow, PageParts::ADD_ICON, 32);
    m_removeMember = Form::iconButton("delGroupMemberBtn", tr("Delete Member"), BtnStyle_Hollow,
                                      ":/DStyle/QrcFile/DStyle/button_reduce_12px.svg", 32);
    // Neither button passes a group: m_actions works on the one that refresh() gave it last.
    // setGroupInfo() decides who sees them.
    connect(m_addMember, &QAbstractButton::clicked, m_actions, &GroupActions::addMembers);
    connect(m_removeMember, &QAbstractButton::clicked, m_actions, &GroupActions::removeMembers);
    auto* const row = new QHBoxLayout;
    row->addWidget(m_search, 1);
    row->addWidget(m_addMember);
    row->addWidget(m_removeMember);
    return row;
}

QLayout* ChatSideInfoWgt::makeGroupButtons()
{
    auto* const column = new QVBoxLayout;
    // The verb makes both the object name and the icon's path: "quit" gives "quitGroupBtn" and
    // icon_group_quit.svg. Changing a verb therefore needs an icon file to match. The text from
    // qPrintable() lasts only until the end of the statement.
    const auto add = [&](const QString& verb, const QString& text, void (GroupActions::*action)()) {
        QAbstractButton* const button = Form::button(qPrintable(verb + "GroupBtn"), text, BtnStyle_Hollow,
                                                     ":/Icon/QrcFile/Icon/icon_group_" + verb + ".svg");
        connect(button, &QAbstractButton::clicked, m_actions, action);
        column->addWidget(button);
        return button;
    };
    // The order of the calls is the order on the panel. All three buttons are made once, and
    // setGroupInfo() shows those that suit the user's role.
    m_quit = add("quit", tr("Quit Group"), &GroupActions::quit);
    m_transfer = add("transfer", tr("Transfer Group"), &GroupActions::transfer);
    m_dismiss = add("dismiss", tr("Dismiss Group"), &GroupActions::dismiss);
    return column;
}
