/*
 * Offers three ways to invite, as tabs over a stack of pages. On the contacts page the picker
 * fills the selected list, whose count signal makes showSelection() refresh the number and the Ok
 * button. sendInvitation() emits the choice and marks it as sent, and the dialog then stays until
 * the conference control answers. The phone and room pages do their own calling and merely report
 * it, which closes the dialog. m_presentIds tells those who take part already from the newly
 * chosen, and is filled by initSelectedPersons().
 */
#include "ui/ConferenceUI/confmemberinvite.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/phoneinvitepage.h"
#include "ui/ConferenceUI/roominvitepage.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QStackedWidget>
#include <QStyle>
#include <QStyledItemDelegate>

using namespace Form;

namespace {

/// Where typing begins, by tab.
constexpr const char* FIRST_FIELDS[] = {"searchLineEdit", "nameLet", "dialSysLet"};

/// Where the directory doesn't know him, his id is enough.
WqPerson personOf(const WqAddressBookPtr& entry)
{
    // A device is taken from the entry itself, as it isn't looked up in the directory; anybody
    // else is looked up by id. If either way yields null, a person is built from the entry's id,
    // name and type.
    const auto known =
        entry->getType() == "ENDPOINT" ? entry.dynamicCast<WqPerson>() : appContext()->getPersonByID(entry->getId());
    if (known) {
        return *known;
    }
    WqPerson person;
    person.setId(entry->getId());
    person.setName(entry->getName());
    person.setType(entry->getType());
    person.setIsHandUp(entry->getType() == "ENDPOINT");
    return person;
}

} // namespace

ConfMemberInvite::ConfMemberInvite(QWidget* parent)
    : MoveWidget(parent)
    , m_fullSize(appContext()->isCustomerization ? QSize(750, 450) : QSize(825, 480))
    , m_tabs(new QButtonGroup(this))
    , m_pages(named<QStackedWidget>("contentSwgt"))
    , m_picker(new PersonPicker)
    , m_selected(named<SelectedPersonListView>("selectedListView"))
    , m_notify(named<QCheckBox>("notifyCbx", tr("Notify Participants")))
    , m_count(label("invitedCountLbl"))
    , m_ok(button(tr("Ok"), BtnStyle_Solid))
{
    setAttribute(Qt::WA_DeleteOnClose);
    setFixedSize(m_fullSize);
    QStringList addresses;
    QString meetingNumber;
    // Fills both variables, which the room page needs in its constructor.
    WqConfCtrl::Instance()->slot_getCallInH323AddressInfo(addresses, meetingNumber);
    auto* phone = new PhoneInvitePage;
    auto* room = new RoomInvitePage(addresses, meetingNumber);
    // The pages are added in the order of Tab, because activate() uses the tab's value as the page
    // index.
    m_pages->addWidget(makeContactsPage());
    m_pages->addWidget(phone);
    m_pages->addWidget(room);

    QBoxLayout* layout = pageLayout(this, 0);
    layout->setContentsMargins({});
    QWidget* bar = makeTabBar();
    layout->addWidget(bar);
    layout->addWidget(m_pages, 1);
    bar->setVisible(!appContext()->isCustomerization);
    // Needs the pages and the tab buttons, so it comes after both are made. The buttons exist even
    // where the bar is hidden.
    activate(ContactsTab);
    showSelection();

    connect(phone, &PhoneInvitePage::sig_called, this, &QWidget::close);
    connect(room, &RoomInvitePage::sig_called, this, &QWidget::close);
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onConfControlAddParticipant, this,
            &ConfMemberInvite::slot_onConfControlAddParticipant);
}

QWidget* ConfMemberInvite::makeTabBar()
{
    QBoxLayout* layout = rowLayout({nullptr}, 0);
    const auto add = [this, layout](Tab tab, const char* name, const QString& text) {
        auto* button = named<QPushButton>(name, text);
        button->setCheckable(true);
        button->setFocusPolicy(Qt::TabFocus);
        // The tab serves as the button's id, by which m_tabs->button(tab) finds it again.
        m_tabs->addButton(button, tab);
        layout->addWidget(button);
        // clicked comes from the user, not from setChecked(), so activate() doesn't call itself
        // through this.
        connect(button, &QPushButton::clicked, this, [this, tab] { activate(tab); });
    };
    add(ContactsTab, "addrInvtWgt", tr("Addressbook invitation"));
    add(CallTab, "phoneInvtWgt", tr("Call invitation"));
    add(RoomTab, "confRoomInvtWgt", tr("Conference room invitation"));
    layout->addStretch();

    auto* bar = named<QFrame>("tabBarWgt");
    bar->setFixedHeight(50);
    bar->setLayout(layout);
    shapeTabs();
    return bar;
}

QWidget* ConfMemberInvite::makeContactsPage()
{
    m_picker->setSelectedList(m_selected);
    // Who is to be added doesn't matter, only whether there is room for one more.
    m_picker->setAdmission([this](const WqAddressBookPtr&) { return admits(); });
    connect(m_selected, &SelectedPersonListView::sig_countChanged, this, &ConfMemberInvite::showSelection);

    auto* way = named<QComboBox>("notifyCbb");
    way->addItem(tr("mail"));
    way->setItemDelegate(new QStyledItemDelegate(this)); // The default one ignores the skin.
    way->setMinimumWidth(88);
    way->setEnabled(false);
    way->setAccessibleName(m_notify->text());
    connect(m_notify, &QCheckBox::toggled, way, &QWidget::setEnabled);
    m_notify->setFocusPolicy(Qt::TabFocus); // The next name that is typed is searched for.
    const int limit = appContext()->getCurConf().getParticipantLimit();
    QBoxLayout* head = rowLayout({m_notify, way, nullptr});
    // A limit of 50 puts "/50" after the count; with 0 only the word for the participants follows.
    head->addLayout(rowLayout(
        {m_count, label("totalLimitLbl", (limit > 0 ? QString("/%1").arg(limit) : QString()) + tr("participant"))}, 0));

    WqPublicBtn* cancel = button(tr("Cancel"), BtnStyle_Hollow);
    connect(cancel, &QPushButton::clicked, this, &QWidget::close);
    connect(m_ok, &QPushButton::clicked, this, &ConfMemberInvite::sendInvitation);

    auto* chosen = new QWidget;
    QBoxLayout* layout = pageLayout(chosen);
    layout->setContentsMargins(MARGIN, 16, MARGIN, MARGIN);
    layout->addLayout(head);
    layout->addWidget(m_selected, 1);
    layout->addLayout(rowLayout({cancel, m_ok}, 16));

    auto* page = named<QWidget>("contactInvitePage");
    page->setLayout(rowLayout({m_picker, chosen}, 0));
    return page;
}

/// Without the picker the dialog is narrower, and keeps its centre.
void ConfMemberInvite::activate(Tab tab)
{
    m_tabs->button(tab)->setChecked(true);
    m_pages->setCurrentIndex(tab);
    // The page must contain a line edit of this name, as the result is used at once.
    m_pages->currentWidget()->findChild<QLineEdit*>(FIRST_FIELDS[tab])->setFocus();
    const int wanted = m_fullSize.width() - (tab == ContactsTab ? 0 : m_picker->maximumWidth());
    // Taken before the width changes. If the picker were 400 wide, 825 would shrink to 425 and the
    // window move right by 200; on the way back the shift is -200.
    const int shift = (width() - wanted) / 2;
    setFixedWidth(wanted);
    // Before the dialog is shown there is no centre on the screen to keep.
    if (isVisible() && shift != 0) {
        move(x() + shift, y());
    }
}

/// The skin rounds the ends of the row.
void ConfMemberInvite::shapeTabs()
{
    bool isFirst = true;
    for (QAbstractButton* tab : m_tabs->buttons()) {
        // A widget that was never shown counts as hidden too. Only the explicit mark tells a tab
        // that was taken out from one that is merely new, as all are when the bar is built.
        const bool isLeftOut = tab->isHidden() && tab->testAttribute(Qt::WA_WState_ExplicitShowHide);
        tab->setProperty("first", isFirst && !isLeftOut);
        // The mark passes over left-out tabs: without the contacts tab, the call tab becomes the
        // first.
        isFirst = isFirst && isLeftOut;
        // A style sheet doesn't notice a changed property by itself; polishing anew makes it match
        // its rules again.
        tab->style()->unpolish(tab);
        tab->style()->polish(tab);
    }
}

void ConfMemberInvite::enablePeopleInvite(bool enable)
{
    m_tabs->button(ContactsTab)->setVisible(enable);
    shapeTabs();
    if (!enable) {
        // The page of a hidden tab must not stay open. Called after setTabType(), this would also
        // override the room tab chosen there.
        activate(CallTab);
    }
}

void ConfMemberInvite::setTabType(TabType type)
{
    m_tabType = type;
    m_tabs->button(CallTab)->setVisible(type == AllTabs);
    shapeTabs();
    if (type == RoomOnly) {
        activate(RoomTab);
    }
}

void ConfMemberInvite::setPersonData(const WqAddressBookOutMap& folders)
{
    if (folders.isEmpty()) {
        m_picker->offerContacts(PersonPicker::WithDevices);
        // Among all contacts the user would find himself, so he is checked beforehand.
        setCheckedPerson({appContext()->currentUserID()});
    } else {
        m_picker->offer(folders);
    }
}

void ConfMemberInvite::setCheckedPerson(const QStringList& ids)
{
    m_picker->setCheckedPerson(ids, false);
}

void ConfMemberInvite::initSelectedPersons(const WqUserList& persons)
{
    for (const WqUserPointer& person : sharedCopies(persons)) {
        // Both members are updated before the entry is added, so that a count signal raised by the
        // add compares with the right number. Otherwise one entry against no present ids would
        // enable Ok.
        m_presentIds.append(person->getId());
        m_isSomebodyMissing = m_isSomebodyMissing || !person->getConnection();
        person->setCanEdit(false);
        m_picker->add(person, true);
    }
}

void ConfMemberInvite::setIsSingleSelected(bool single)
{
    m_picker->setIsSingleSelected(single);
}

WqUserList ConfMemberInvite::getSelectedPersons() const
{
    WqUserList persons;
    // Those already present are included, unlike in newInvitees().
    for (const WqAddressBookPtr& entry : m_selected->getPersonInfoList()) {
        persons.append(personOf(entry));
    }
    return persons;
}

/// Without a limit there is always room.
bool ConfMemberInvite::hasRoom(int count, const WqConference& conference)
{
    // count is the number before the addition: with a limit of 10, 9 leaves room and 10 doesn't.
    return conference.getParticipantLimit() <= 0 || count < conference.getParticipantLimit();
}

void ConfMemberInvite::showErrorTip(const QString& text)
{
    if (WqMsgBox* box = WqDialogManager::Instance()->createMsgBox(tr("Info"), text, {}, true)) {
        // The tip belongs to the meeting, so it goes away when the call ends.
        connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onCallEnd, box, &QWidget::close, Qt::QueuedConnection);
    }
}

bool ConfMemberInvite::admits()
{
    // The list also holds those already present, so its count can be compared with the limit of
    // the whole conference.
    if (hasRoom(m_selected->count(), appContext()->getCurConf())) {
        return true;
    }
    showErrorTip(QObject::tr("The number of invitations reached the maximum"));
    return false;
}

WqUserList ConfMemberInvite::newInvitees() const
{
    static const QStringList INVITABLE{"USER", "enterprise_user", "ENDPOINT"};
    WqUserList invitees;
    for (const WqAddressBookPtr& entry : m_selected->getPersonInfoList()) {
        // With A and B present and A, B and C in the list, only C is returned.
        if (INVITABLE.contains(entry->getType()) && !m_presentIds.contains(entry->getId())) {
            invitees.append(personOf(entry));
        }
    }
    return invitees;
}

void ConfMemberInvite::showSelection()
{
    m_count->setNum(m_selected->count());
    // With three present, three entries leave Ok disabled and a fourth enables it. If one of the
    // three isn't connected, Ok is enabled at once, to call him again. After sending it stays
    // disabled, which prevents a second invitation.
    m_ok->setEnabled(!m_isSent && (m_isSomebodyMissing || m_selected->count() > m_presentIds.size()));
}

void ConfMemberInvite::sendInvitation()
{
    const WqUserList persons = m_participants + newInvitees();
    // Set before the signal, so that an answer arriving during the emission is recognised. With
    // nobody to invite it stays false, and the dialog can still be used after the receiver has
    // refused the empty list.
    m_isSent = !persons.isEmpty();
    showSelection();
    emit sig_Accept(persons, {m_notify->isChecked(), false});
}

/// Another window's answer leaves the selection alone. A refusal has been told.
void ConfMemberInvite::slot_onConfControlAddParticipant(const QString& status)
{
    if (!m_isSent) {
        return;
    }
    if (status == "ok") {
        WqMsgTip::instance()->addMsgTip(tr("Invitation successed"));
    }
    close();
}

void ConfMemberInvite::closeEvent(QCloseEvent* event)
{
    // Every way of closing that goes through close() passes here, so the owner hears of it before
    // the dialog is deleted.
    emit sig_close();
    MoveWidget::closeEvent(event);
}
