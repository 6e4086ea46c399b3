/*
 * Collects the name, modes and members of a new chat group, asks the service for it and closes
 * once the group is known to exist. An answer to m_creation closes the window, and a refusal gives
 * the OK button back. If the answer is lost, m_isLost is set and the group list is fetched, in
 * which lookForCreated searches for a new group of the sent name. While m_isLost is set, a
 * disabled OK button means that the user has pressed it again, so its state must be kept right.
 */
#include "ui/SelectPersonUI/creategroupwgt.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqadbkctrl.h"
#include "logic/wqenterprisecachectrl.h"
#include "tools/plaintext.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/CustomUI/wqtitlelabel.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QComboBox>
#include <QPushButton>

namespace {

constexpr int MOST_MEMBERS = 500;
constexpr int LONGEST_NAME = 32;

} // namespace

CreateGroupWgt::CreateGroupWgt(QWidget* parent)
    : PickerDialog(parent)
    , m_creation(new OwnRequest(this))
    , m_details(new OwnRequest(this))
    , m_name(Form::field<WqInputLineEdit>("groupNameLet"))
    , m_inviteWay(Form::choice("groupInviteWayCbb", {tr("owner invite"), tr("all member invite")}))
    , m_encryption(Form::choice("groupEncryptionCbb", {tr("Non-encrypted"), tr("Encryption")}))
{
    setObjectName("CreateGroupWgt");
    setFixedSize(785, 560);
    m_name->setMaxLength(LONGEST_NAME);
    m_picker->setCheckLimit(MOST_MEMBERS);

    auto* count = Form::named<WqTitleLabel>("groupMemberTipLbl");
    QWidget* encryption = Form::titled(tr("Group Encryption mode"), m_encryption);
    QWidget* form = Form::column({Form::titled(tr("Group Name"), m_name),
                                  Form::halves(Form::titled(tr("Group Invitation Mode"), m_inviteWay), encryption),
                                  makeClassification(), Form::column({count, framed(m_selected)})},
                                 16);
    form->layout()->setContentsMargins(16, 16, 16, 0);
    setForm(form);
    // When hidden, the choice stays at its first entry, so create asks for a group without
    // encryption.
    encryption->setVisible(appContext()->getIMEncrypt());

    connect(m_selected, &SelectedPersonListView::sig_countChanged, count,
            [count](int members) { count->setText(tr("Group Member (%1 peoples)").arg(members)); });
    connect(m_okButton, &QPushButton::clicked, this, &CreateGroupWgt::create);
    connect(m_creation, &OwnRequest::sig_done, this, &QWidget::close);
    connect(m_details, &OwnRequest::sig_done, this, &CreateGroupWgt::lookForCreated);
    auto* const groups = WqEnterpriseCacheCtrl::instance();
    connect(groups, &WqEnterpriseCacheCtrl::sig_onGetAllGroupData, this, &CreateGroupWgt::lookForCreated);
    // Keeps the button disabled while a creation is still under way, so that the same group can't
    // be sent twice.
    const auto giveBack = [this] { m_okButton->setEnabled(!m_creation->isUnderWay()); };
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_networkUnavailable, this, giveBack);
    for (const OwnRequest* request : {m_creation, m_details}) {
        connect(request, &OwnRequest::sig_refused, this, giveBack);
        connect(request, &OwnRequest::sig_lost, this, [this, groups, giveBack] {
            // Both steps come before the list is fetched: without m_isLost lookForCreated would
            // ignore the list, and with the button still disabled it would take this for a second
            // press and send again.
            m_isLost = true;
            giveBack();
            groups->getGroupData(); // Where the connection is broken, the session does so when it is back.
        });
    }
}

QWidget* CreateGroupWgt::makeClassification()
{
    QComboBox* list = Form::choice("classficationSelectCbb");
    connect(list, qOverload<int>(&QComboBox::currentIndexChanged), this, [list] {
        // An entry without a record, or no entry at all, gives null and leaves the classification
        // as it is.
        if (const auto chosen = list->currentData().value<WqAddressBookPtr>()) {
            appContext()->setClassification(chosen->getId());
        }
    });
    QWidget* row = Form::titled(tr("Select Classfication"), list);
    row->setObjectName("classficationInfoWgt");
    row->hide();
    return row;
}

void CreateGroupWgt::setPersonData(const WqAddressBookOutMap& personData)
{
    if (personData.isEmpty()) {
        m_picker->offerContacts();
    } else {
        m_picker->offer(personData);
    }
    m_picker->add(appContext()->getMySelfInfo(), true);
}

void CreateGroupWgt::setCheckedPerson(const QStringList& ids)
{
    for (const QString& id : ids) {
        // Of whoever one only chats with, the directory's record may never have been asked for.
        const WqUserPointer person = appContext()->getPersonByID(id);
        m_picker->add(person ? WqAddressBookPtr(person) : WqAdbkCtrl::Instance()->getAddressBookByID(id), true);
    }
}

// The checks come before the button is disabled, so a missing name or connection leaves it ready
// for another try.
void CreateGroupWgt::create()
{
    const QString name = m_name->text().trimmed();
    if (name.isEmpty()) {
        WqMsgTip::instance()->addMsgTip(tr("Group name can't be empty"));
        m_name->setFocus();
        return;
    }
    if (!ContactActions::isConnected()) {
        return;
    }
    m_okButton->setEnabled(false);
    // The earlier request may have succeeded, so nothing is sent yet. The fresh list leads to
    // lookForCreated, which closes the window or calls this again.
    if (m_isLost) {
        WqEnterpriseCacheCtrl::instance()->getGroupData();
        return;
    }
    // Name and known groups must be stored before the request goes out, as lookForCreated compares
    // later lists with them.
    m_sentName = asName(name);
    m_known = appContext()->getAllGroup().keys();
    emit WqConnectManager::Instance()->sig_groupCreate(
        name, m_selected->getPersonList(), appContext()->getClassification(),
        m_inviteWay->currentIndex() == 0 ? "owner" : "all", m_encryption->currentIndex() == 1, m_creation->begin());
}

// Runs after every group list and after each answer about details, but acts only while a creation
// is lost. If groups A and B were known and the list now has A, B and C, only C can be the one,
// provided it bears the sent name and belongs to this user.
void CreateGroupWgt::lookForCreated()
{
    if (!m_isLost) {
        return;
    }
    for (const WqGroupPtr& group : appContext()->getAllGroup()) {
        if (group->getName() != m_sentName || m_known.contains(group->getId())) {
            continue;
        }
        if (!group->isEncryptionKnown()) { // Nor is the owner.
            // The search stops here and starts afresh when the details arrive, now with the owner
            // known.
            emit WqConnectManager::Instance()->sig_groupDetail(group->getId(), m_details->begin());
            return;
        }
        if (group->getOwner() == appContext()->currentUserID()) {
            closeAsMade();
            return;
        }
    }
    if (!m_okButton->isEnabled()) { // The user has asked for it again.
        // create disables the button itself; enabled first, it stays usable if create turns back
        // early. m_isLost has to be cleared before the call, or create would only fetch the list
        // again instead of sending.
        m_okButton->setEnabled(true);
        m_isLost = false;
        create();
    }
}

void CreateGroupWgt::closeEvent(QCloseEvent* event)
{
    // The classification is held by the application context, not by this window, so it would
    // otherwise carry over to the next group.
    appContext()->setClassification({});
    PickerDialog::closeEvent(event);
}
