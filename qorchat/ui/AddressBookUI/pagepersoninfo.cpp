/*
 * Shows a PersonDetails panel with three actions below it. Every new record goes into m_details,
 * whose sig_personChanged leads back to showButtons, so the buttons follow the person without
 * being set by the caller. The actions read m_details->person() at the time of the click.
 */
#include "ui/AddressBookUI/pagepersoninfo.h"

#include "common/navigation.h"
#include "common/wqconfigmgr.h"
#include "common/wqconnectmanager.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/AddressBookUI/persondetails.h"
#include "ui/CommonUI/form.h"

#include <QBoxLayout>
#include <QCoreApplication>

using Hub = WqConnectManager;

namespace {

constexpr int DETAILS_WIDTH = 400;

} // namespace

PagePersonInfo::PagePersonInfo(QWidget* parent)
    : QWidget(parent)
    , m_details(new PersonDetails)
    , m_shareCard(Form::button("shareCardBtn", tr("Recommend"), BtnStyle_Hollow, PageParts::RECOMMEND_ICON))
    , m_sendMsg(Form::button("sendMsgBtn", tr("Chat"), BtnStyle_Hollow, PageParts::CHAT_ICON))
    , m_video(Form::button("videoBtn", QCoreApplication::translate("WqToolBtn", "New"), BtnStyle_Solid,
                           PageParts::MEETING_ICON))
{
    m_details->setFixedWidth(DETAILS_WIDTH);
    auto* const column = new QVBoxLayout(this);
    column->setSpacing(0);
    // The Maximum policy lets this gap shrink below 104 pixels when the window is low.
    column->addSpacerItem(new QSpacerItem(0, 104, QSizePolicy::Minimum, QSizePolicy::Maximum)); // before the details do
    column->addWidget(m_details, 0, Qt::AlignHCenter);
    column->addSpacing(32);
    column->addLayout(Form::rowLayout({nullptr, m_shareCard, m_sendMsg, m_video, nullptr}, 12));
    column->addStretch();

    connect(m_details, &PersonDetails::sig_personChanged, this, &PagePersonInfo::showButtons);
    connect(m_shareCard, &QPushButton::clicked, this, [this] { ContactActions::recommend(m_details->person()); });
    connect(m_sendMsg, &QPushButton::clicked, this,
            [this] { ContactActions::chatWith(WqUserPointer::create(m_details->person())); });
    connect(m_video, &QPushButton::clicked, this, [this] { ContactActions::startConference(m_details->person()); });
    // One loop works because the three signals share a signature; each passes the id that
    // slot_onDeleteFriend compares.
    for (const auto gone : {&Hub::sig_onDelFriends, &Hub::sig_onOtherDel, &Hub::sig_onDelFavorite}) {
        connect(Hub::Instance(), gone, this, &PagePersonInfo::slot_onDeleteFriend);
    }
    // No person has been set yet, so no signal has adjusted the buttons.
    showButtons();
}

void PagePersonInfo::setPersonInfo(const WqUserPointer& person)
{
    // Null becomes a default record, which replaces the previous person's data.
    m_details->setPerson(person ? *person : WqPerson());
}

void PagePersonInfo::showButtons()
{
    const WqConfigMgr config;
    // Recommending needs only a person with an id, so it is also offered for strangers and for the
    // user himself; a chat needs a contact.
    const bool isPerson = !m_details->person().getId().isEmpty() && !m_details->isDevice();
    m_shareCard->setVisible(config.haveChat() && isPerson);
    m_sendMsg->setVisible(config.haveChat() && m_details->isContact());
    m_video->setVisible(config.haveAV() && (m_details->isContact() || m_details->isDevice()));
}

void PagePersonInfo::slot_onDeleteFriend(const QString& userid)
{
    // isHidden() is true only for a page that was itself hidden, as a stack does with its other
    // pages. In a minimized window the page still counts as open and is left.
    if (userid == m_details->person().getId() && !isHidden()) {
        emit Hub::Instance()->sig_ctrlJumpPage(Navigation::Unchanged, Navigation::Unchanged, Navigation::NoContactPage);
    }
}
