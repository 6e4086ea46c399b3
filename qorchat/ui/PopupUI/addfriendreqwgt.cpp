/*
 * Builds the form for a friend request and follows the request until it is answered. Sending goes
 * out as a signal of the hub, with what OwnRequest's begin() returns, and the outcome comes back
 * through that object's signals. An answer closes the window; a refusal or a loss keeps it open
 * with the text and enables the send button again. The classification chosen at first comes from
 * the application's context and is cleared there on closing.
 */
#include "ui/PopupUI/addfriendreqwgt.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "logic/directorytree.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/PopupUI/personbutton.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QListView>
#include <QPlainTextEdit>

using namespace Form;
using Hub = WqConnectManager;

namespace {

// Counted in UTF-16 units, so an emoji usually takes two or more. The toast in slot_onOkBtn()
// spells the number out and has to change with it.
constexpr int MAX_TEXT_LENGTH = 200;

} // namespace

AddFriendReqWgt::AddFriendReqWgt(const WqReqFriend& request, QWidget* parent)
    : MoveWidget(parent)
    , m_request(request)
    , m_sending(new OwnRequest(this))
    , m_classifications(new QComboBox)
    , m_text(new QPlainTextEdit)
    , m_send(button("okBtn", tr("Send"), BtnStyle_Solid))
{
    setObjectName("AddFriendReqWgt");
    auto* const person = new PersonButton;
    person->setObjectName("personToolBtn");
    person->setPerson(request, request.getName());
    // The button just shows who is asked; neither the mouse nor the Tab key reaches it.
    person->setAttribute(Qt::WA_TransparentForMouseEvents);
    person->setFocusPolicy(Qt::NoFocus);
    m_classifications->setObjectName("classficationSelectCbb");
    m_classifications->setView(new QListView);
    m_classifications->setFixedHeight(FIELD_HEIGHT);
    m_classifications->setFocusPolicy(Qt::TabFocus); // Who has chosen goes on with the text.
    listClassifications();
    m_text->setObjectName("addFriendTextEdit");
    m_text->setPlaceholderText(tr("input verification infomation"));
    m_text->setFixedHeight(112);
    QPushButton* const cancel = button("cancelBtn", tr("Cancel"), BtnStyle_Hollow);

    setFixedWidth(400);
    QBoxLayout* const column = pageLayout(this, 8);
    column->addWidget(person);
    column->addSpacing(8);
    const auto addField = [column](QLabel* title, QWidget* field) {
        title->setBuddy(field);
        column->addWidget(title);
        column->addWidget(field);
        column->addSpacing(8);
    };
    addField(label("classficationTipLbl", tr("Select Classfication"), "caption"), m_classifications);
    addField(label("addFriendTipLbl", tr(" Your verification information is required").trimmed(), "caption"), m_text);
    column->addWidget(PageParts::buttonBar(cancel, m_send));

    setAnswerButtons(m_send, cancel);
    connect(m_send, &QPushButton::clicked, this, &AddFriendReqWgt::slot_onOkBtn);
    connect(cancel, &QPushButton::clicked, this, &AddFriendReqWgt::slot_onCancelBtn);
    connect(m_sending, &OwnRequest::sig_done, this, &AddFriendReqWgt::slot_onAddFriends);
    // slot_onOkBtn() disables the button, and an answer closes the window, so these two outcomes
    // are the ones that must enable it again.
    const auto giveBack = [this] { m_send->setEnabled(true); };
    connect(m_sending, &OwnRequest::sig_refused, this, giveBack);
    connect(m_sending, &OwnRequest::sig_lost, this, giveBack);
    m_text->setFocus();
}

// The request's detail isn't set here; it is filled in when the user sends.
WqReqFriend AddFriendReqWgt::requestTo(const WqPerson& person)
{
    WqReqFriend request;
    request.setId(person.getId());
    request.setName(person.getName());
    request.setHeadUrl(person.getHeadUrl());
    request.setLocalPath(person.getLocalPath());
    return request;
}

// Has a side effect: each refusal shows a toast. The user himself is tested first, so he gets that
// message even if the context counts him among the friends.
bool AddFriendReqWgt::mayAsk(const QString& userId)
{
    const bool isSelf = userId == appContext()->currentUserID();
    if (isSelf || appContext()->isMyFiends(userId)) {
        WqMsgTip::instance()->addMsgTip(isSelf ? tr("You can't make friends with yourself")
                                               : tr("You are already friends"));
        return false;
    }
    return true;
}

void AddFriendReqWgt::listClassifications()
{
    // The id goes along as item data, which is what gets sent. findData() returns -1 for an id
    // that isn't listed, and qMax() turns that into the first entry. With no classifications at
    // all nothing is selected, and an empty id is sent.
    const WqAppContext* const context = appContext();
    for (const WqAddressBookPtr& classification : inTheirOrder(context->getCacheClassification())) {
        m_classifications->addItem(classification->getName().simplified(), classification->getId());
    }
    // The default classification stands first.
    m_classifications->setCurrentIndex(qMax(0, m_classifications->findData(context->getClassification())));
}

void AddFriendReqWgt::closeEvent(QCloseEvent* event)
{
    // Done here, so that each way of closing resets it. Otherwise the next form would start with
    // this one's classification.
    appContext()->setClassification({});
    MoveWidget::closeEvent(event);
}

void AddFriendReqWgt::slot_onOkBtn()
{
    const QString text = m_text->toPlainText();
    // Checked again at sending, as the two may have become friends while the form was open.
    if (!mayAsk(m_request.getId()) || !ContactActions::isConnected()) {
        return;
    }
    // A text that is too long is refused and not cut, so the user can shorten it himself.
    if (text.size() > MAX_TEXT_LENGTH) {
        WqMsgTip::instance()->addMsgTip(tr("Request can't exceed 200 characters"));
        return;
    }
    // Has to come before the signal: if the request were refused during the call, disabling
    // afterwards would leave the button dead.
    m_send->setEnabled(false);
    emit Hub::Instance()->sig_addFriends(m_request.getId(), text, m_classifications->currentData().toString(),
                                         m_sending->begin());
    // Tells of the sending and not of its success. After a refusal the user can send again, and
    // this signal then comes a second time.
    m_request.setRequestDetail(text);
    emit sig_Accept(QVariant::fromValue(m_request));
}

void AddFriendReqWgt::slot_onCancelBtn()
{
    // Comes with the cancel button alone; closeEvent() doesn't send it for a window closed
    // otherwise.
    emit sig_Reject(QVariant::fromValue(m_request));
    close();
}

void AddFriendReqWgt::slot_onAddFriends(const QJsonObject& answer)
{
    // Missing keys read as an empty string in Qt's JSON classes, so an answer without data ends in
    // the second message. The window closes in both cases.
    const bool isNamed = !answer["data"]["receiveUserId"].toString().isEmpty();
    WqMsgTip::instance()->addMsgTip(isNamed ? tr("Add friend request has been send")
                                            : tr("Retrun person data is null"));
    close();
}
