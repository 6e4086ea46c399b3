/*
 * Shows a person or a device above a row of actions, and decides which of them fit.
 * setPersonInfo() hands over what is known and asks the hub for more; whenever the details report
 * a change, showButtons() judges the buttons anew. Most actions are wired by closingWith(), which
 * closes the card before it acts.
 */
#include "ui/PopupUI/personinfoview.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/AddressBookUI/persondetails.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/usermenu.h"
#include "ui/PopupUI/addfriendreqwgt.h"

#include <QBoxLayout>
#include <QCoreApplication>

using namespace Form;
using namespace PageParts;
using Hub = WqConnectManager;

namespace {

constexpr int WIDTH = 440;

void askForFriendship(const WqPerson& person)
{
    emit Hub::Instance()->sig_showAddFriendReqWgt(AddFriendReqWgt::requestTo(person));
}

void chat(const WqPerson& person)
{
    ContactActions::chatWith(WqUserPointer::create(person));
}

} // namespace

PersonInfoView::PersonInfoView(PersonInfoType kind, QWidget* parent)
    : MoveWidget(parent)
    , m_kind(kind)
    , m_details(new PersonDetails)
{
    setObjectName("PersonInfoView");
    m_editInfo = closingWith(button("editInfoBtn", tr("Edit Info"), BtnStyle_Hollow, EDIT_ICON),
                             [](const WqPerson&) { UserMenu::openPersonalCenter(); });
    m_logout =
        closingWith(button("btnLogout", tr("Log out"), BtnStyle_Hollow, ":/Icon/QrcFile/Icon/icon_setting_logout.svg"),
                    [](const WqPerson&) { UserMenu::logOut(); });
    m_addFriend = closingWith(
        button("addFriendToolBtn", tr("Add Friend"), BtnStyle_Solid, ":/Icon/QrcFile/Icon/icon_basic_addfriends.svg"),
        askForFriendship);
    m_shareCard = closingWith(button("shareCardToolBtn", tr("Recommend"), BtnStyle_Hollow, RECOMMEND_ICON),
                              ContactActions::recommend);
    m_sendMsg = closingWith(button("sendMsgToolBtn", tr("Chat"), BtnStyle_Hollow, CHAT_ICON), chat);
    m_video =
        button("videoInviteToolBtn", QCoreApplication::translate("WqToolBtn", "New"), BtnStyle_Solid, MEETING_ICON);
    // Not wired by closingWith(), since the card has to stay open if the conference can't be
    // started.
    connect(m_video, &QPushButton::clicked, this, [this] {
        if (ContactActions::startConference(m_details->person())) {
            close();
        }
    });
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_activeConfWindow, this, &QWidget::close);
    connect(m_details, &PersonDetails::sig_departmentClicked, this, &QWidget::close);
    connect(m_details, &PersonDetails::sig_personChanged, this, &PersonInfoView::showButtons);

    setFixedWidth(WIDTH);
    QBoxLayout* const column = pageLayout(this);
    column->addSpacing(8);
    column->addWidget(m_details);
    column->addStretch();
    column->addSpacing(8);
    column->addLayout(
        rowLayout({nullptr, m_editInfo, m_logout, m_addFriend, m_shareCard, m_sendMsg, m_video, nullptr}, 12));
    // The focus is on no button: Return mustn't log the user out, nor call anybody.
    m_details->setFocus();
    // Return may press Add Friend and nothing else here.
    setAnswerButtons(m_addFriend);
}

// Makes a click close the card and then run the action, which gets the person as its argument and
// so needs no access to the card. Returns the same button, so that the constructor can create,
// wire and store it in one statement.
QPushButton* PersonInfoView::closingWith(QPushButton* button, void (*action)(const WqPerson&))
{
    connect(button, &QPushButton::clicked, this, [this, action] {
        // Copied while the card is still open, so that the action doesn't depend on m_details
        // after close().
        const WqPerson person = m_details->person();
        close();
        action(person);
    });
    return button;
}

void PersonInfoView::setPersonInfo(const WqPerson& person)
{
    // This has to come first: isDevice() answers for the person that the details hold, and it
    // decides which request is sent.
    m_details->setPerson(person);
    if (m_details->isDevice()) {
        emit Hub::Instance()->sig_getDeviceDetails(person.getId());
    } else {
        emit Hub::Instance()->sig_userDetailIinfoByUid(person.getId());
    }
}

// Of the opener's kinds only Myself matters here. Friend, Other and Found are treated alike, and
// the rest follows from the details.
void PersonInfoView::showButtons()
{
    const WqConfigMgr config;
    const bool isSelf = m_kind == Myself || m_details->isSelf();
    const bool isContact = m_details->isContact();
    const bool isDevice = m_details->isDevice();
    m_editInfo->setVisible(isSelf && config.getIsEnterprise());
    m_logout->setVisible(isSelf);
    // Hiding alone wouldn't do: this is the answer button, and a key can press one that is hidden.
    // So it is disabled as well, and its visibility follows from that.
    m_addFriend->setEnabled(!isSelf && !isContact && !isDevice);
    m_addFriend->setVisible(m_addFriend->isEnabled());
    m_shareCard->setVisible(isContact && config.haveChat());
    m_sendMsg->setVisible(isContact && config.haveChat());
    // A device needs a phone number to be called, a person has to be a contact. A stranger gets no
    // button even if his number is known.
    m_video->setVisible(config.haveAV() && (isDevice ? !m_details->person().getPhoneNum().isEmpty() : isContact));
}
