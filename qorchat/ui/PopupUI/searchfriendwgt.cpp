/*
 * Searches the service for one user and shows either a tip or the person found, as two pages of
 * one stack. search() sends the text with a tag from m_request, and slot_onSearchUserInfo() takes
 * the answer that bears it. A refused and a lost request both end in slot_onSearchFailed(). The
 * person found is kept in m_found, from which the result's two buttons work.
 */
#include "ui/PopupUI/searchfriendwgt.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "ui/AddressBookUI/contactactions.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqbackgroundwgt.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/PopupUI/addfriendreqwgt.h"
#include "ui/PopupUI/personbutton.h"
#include "ui/PopupUI/personinfoview.h"

#include <QBoxLayout>
#include <QStackedWidget>

using namespace Form;
using namespace PageParts;
using Hub = WqConnectManager;

namespace {

// "Ann" with the account "ann1" gives "Ann(ann1)". Without an account the name stands alone.
QString withAccount(const QString& name, const WqPerson& person)
{
    const QString account = person.getDispUserName();
    return account.isEmpty() ? name : name + '(' + account + ')';
}

} // namespace

SearchFriendWgt::SearchFriendWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_search(new WqInputLineEdit)
    , m_pages(new QStackedWidget)
    , m_tip(label("searchResultTipLbl", tr("Find Contacts"), "caption"))
    , m_person(new PersonButton)
    , m_request(new OwnRequest(this))
{
    setObjectName("SearchFriendWgt");
    m_search->setObjectName("searchUserLet");
    m_search->setFixedHeight(FIELD_HEIGHT);
    m_search->setPlaceholderText(tr("UOS Name/E-Mail/Phone Number"));
    m_search->setAccessibleName(m_search->placeholderText());
    QPushButton* const start = iconButton("searchUserBtn", tr("Search"), BtnStyle_Hollow,
                                          ":/DStyle/QrcFile/DStyle/search_indicator_36px.svg", FIELD_HEIGHT);
    auto* const question = new QHBoxLayout;
    question->setSpacing(8);
    question->addWidget(m_search);
    question->addWidget(start);

    m_tip->setAlignment(Qt::AlignCenter);
    m_pages->addWidget(m_tip);
    m_pages->addWidget(makeResult());
    auto* const panel = new WqBackgroundWgt;
    panel->setBackgroundStyle(1);
    panel->setRadius(8);
    auto* const inside = new QVBoxLayout(panel);
    inside->setContentsMargins(12, 12, 12, 12);
    inside->addWidget(m_pages);

    setFixedWidth(420);
    QBoxLayout* const column = pageLayout(this);
    column->addLayout(question);
    column->addWidget(panel);

    // The dialog shows no buttons; Escape presses the hidden Cancel.
    QPushButton* const cancel = button("cancelBtn", tr("Cancel"), BtnStyle_Hollow);
    QPushButton* const ok = button("okBtn", tr("Send"), BtnStyle_Solid);
    QWidget* const buttons = buttonBar(cancel, ok);
    buttons->hide();
    column->addWidget(buttons);
    // Return belongs to the search and not to the hidden Send.
    setAnswerButtons(start, cancel);
    connect(ok, &QPushButton::clicked, this, &SearchFriendWgt::slot_onOkBtn);
    connect(cancel, &QPushButton::clicked, this, &SearchFriendWgt::slot_onCancelBtn);
    connect(start, &QPushButton::clicked, this, &SearchFriendWgt::search);
    connect(Hub::Instance(), &Hub::sig_onSearchUserInfo, this, &SearchFriendWgt::slot_onSearchUserInfo);
    connect(m_request, &OwnRequest::sig_refused, this, &SearchFriendWgt::slot_onSearchFailed);
    connect(m_request, &OwnRequest::sig_lost, this, &SearchFriendWgt::slot_onSearchFailed);
    connect(m_search, &QLineEdit::textEdited, this, &SearchFriendWgt::slot_textEdited);
    connect(Hub::Instance(), &Hub::sig_serverConnectedStatusChanged, this, [this](bool isConnected) {
        // After an answer, a new connection leaves the result as it is; only a failed search is
        // repeated.
        if (isConnected && m_hasFailed) {
            search();
        }
    });
    m_search->setFocus();
}

// Builds the result page once, for whoever is found later: both buttons read m_found when they are
// clicked, not when they are connected.
QWidget* SearchFriendWgt::makeResult()
{
    m_person->setObjectName("personInfoToolBtn");
    QPushButton* const add =
        iconButton("personAddFriendBtn", tr("Add Friend"), BtnStyle_Hollow, ADD_ICON, FIELD_HEIGHT);
    connect(add, &QPushButton::clicked, this, &SearchFriendWgt::askForFriendship);
    connect(m_person, &QToolButton::clicked, this, [this] {
        // The signal carries an object of its own, so a later search, which overwrites m_found,
        // doesn't change a card that is already open.
        emit Hub::Instance()->sig_showPersonInfoView(PersonInfoView::Found, WqUserPointer::create(m_found));
    });

    auto* const result = new QWidget;
    result->setObjectName("searchResultOneWgt");
    auto* const row = new QHBoxLayout(result);
    row->setContentsMargins(0, 0, 0, 0);
    // PersonButton ignores its own width hint, so it needs the stretch to get the room that the
    // other button leaves.
    row->addWidget(m_person, 1);
    row->addWidget(add);
    return result;
}

void SearchFriendWgt::slot_onOkBtn()
{
    emit sig_Accept(m_userData);
    close();
}

void SearchFriendWgt::slot_onCancelBtn()
{
    emit sig_Reject(m_userData);
    close();
}

void SearchFriendWgt::closeEvent(QCloseEvent* event)
{
    // The classification lies in the shared application context and would outlast the dialog.
    // Clearing it here covers Send, Cancel and the window's own close alike.
    appContext()->setClassification({});
    MoveWidget::closeEvent(event);
}

void SearchFriendWgt::showTip(const QString& text)
{
    m_tip->setText(text);
    m_pages->setCurrentWidget(m_tip);
}

void SearchFriendWgt::search()
{
    // Blanks alone count as no text and send nothing. Without a connection, the tip and
    // m_hasFailed stay as they were.
    const QString text = m_search->text().trimmed();
    if (text.isEmpty()) {
        showTip(tr("Find Contacts"));
    } else if (ContactActions::isConnected()) {
        // Reset before the request goes out, because a failure sets it again. If it stayed set,
        // the next connection would repeat a search that has been answered.
        m_hasFailed = false;
        showTip(tr("Findding Contacts..."));
        m_search->selectAll(); // For the next one.
        emit Hub::Instance()->sig_userSearchByPhone(text, m_request->begin());
    }
}

/// What was found, or is on its way, would stand under a text that it doesn't answer.
void SearchFriendWgt::slot_textEdited()
{
    m_hasFailed = false;
    m_request->drop();
    showTip(tr("Find Contacts"));
}

void SearchFriendWgt::slot_onSearchUserInfo(const WqPerson& person, unsigned int tag)
{
    // The hub's signal reaches all its listeners, so answers to other requests come by here too.
    if (!m_request->hasTag(tag)) {
        return;
    }
    m_found = person;
    // An answer without an id means that nobody was found. m_found is empty of use then, but the
    // page that reads it isn't shown.
    if (person.getId().isEmpty()) {
        showTip(tr("No qualified users were found"));
        return;
    }
    // Somebody the client knows already appears under the name it has for him, while account and
    // picture come from the answer. Known as "Ann" and found as "Ann Lee" with the account "ann1",
    // she reads "Ann(ann1)".
    const WqUserPointer known = appContext()->getPersonByID(person.getId());
    m_person->setPerson(person, withAccount((known ? *known : person).getDisplayName(), person));
    // The button's parent is the widget from makeResult(), which is the second page of the stack.
    m_pages->setCurrentWidget(m_person->parentWidget());
}

void SearchFriendWgt::slot_onSearchFailed()
{
    m_hasFailed = true;
    showTip(tr("The search failed"));
}

void SearchFriendWgt::askForFriendship()
{
    if (AddFriendReqWgt::mayAsk(m_found.getId())) {
        WqReqFriend request = AddFriendReqWgt::requestTo(m_found);
        // Replaces the name from requestTo() by the one the service gave, with the account, so the
        // request doesn't use the client's own name for him.
        request.setName(withAccount(m_found.getDisplayName(), m_found));
        emit Hub::Instance()->sig_showAddFriendReqWgt(request);
    }
}
