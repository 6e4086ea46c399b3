/*
 * Lets the user gather entries with the picker and hands their ids to the opener. The picker uses
 * admits as its test for a further entry, accept answers with sig_Accept, and closing without an
 * answer emits sig_Reject. m_isAnswered keeps the two apart: accept sets it, giveBack clears it,
 * and closeEvent tests it.
 */
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/searchpersonlistview.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QPushButton>
#include <QVBoxLayout>
#include <utility>

SelectPersonWgt::SelectPersonWgt(QWidget* parent)
    : PickerDialog(parent)
{
    setObjectName("SelectPersonWgt");
    setTitle(tr("Select Person"));
    setFixedSize(775, 517);
    auto* form = new QWidget;
    auto* column = new QVBoxLayout(form);
    column->setContentsMargins(16, 16, 16, 0);
    column->addWidget(framed(m_selected));
    setForm(form);

    m_selected->setEmptyText(tr("Please check from the left"));
    m_picker->setAdmission([this](const WqAddressBookPtr&) { return admits(); });
    connect(m_okButton, &QPushButton::clicked, this, &SelectPersonWgt::accept);
}

void SelectPersonWgt::setPersonData(const WqAddressBookOutMap& folders, bool withGroups)
{
    if (folders.isEmpty()) {
        m_picker->offerContacts(withGroups ? PersonPicker::WithGroups : PersonPicker::NoExtra);
    } else {
        m_picker->offer(folders);
    }
}

void SelectPersonWgt::setCheckedPerson(const QStringList& ids, bool editable)
{
    m_picker->setCheckedPerson(ids, editable);
}

void SelectPersonWgt::checkPersons(const QList<WqAddressBookPtr>& entries)
{
    // Emitting the search view's own signal sends each entry the way of one that was checked among
    // the search results.
    for (const WqAddressBookPtr& entry : entries) {
        emit m_picker->searchView()->sig_checkedPerson(entry);
    }
}

void SelectPersonWgt::setIsSingleSelected(bool single)
{
    m_isSingleSelected = single;
    m_picker->setIsSingleSelected(single);
}

void SelectPersonWgt::setCheckLimit(int limit)
{
    m_checkLimit = limit;
    m_picker->setCheckLimit(limit);
}

void SelectPersonWgt::setIsSearchGroup(bool search)
{
    m_picker->searchView()->setIsGroupSearch(search);
}

bool SelectPersonWgt::admits() const
{
    // With a limit of 3, a count of 2 admits a third entry, and a count of 3 refuses the next with
    // a tip. A single choice ignores the limit.
    if (m_isSingleSelected || m_checkLimit <= 0 || m_selected->count() < m_checkLimit) {
        return true;
    }
    WqMsgTip::instance()->addMsgTip(tr("Select up to %1 contacts and groups").arg(m_checkLimit));
    return false;
}

void SelectPersonWgt::accept()
{
    const bool accepts = m_acceptsNothing || m_selected->count() > 0;
    if (!accepts && m_picker->searchView()->offersSomebody()) {
        return; // He believes that he has chosen whom he has found.
    }
    // Set before sig_Accept goes out: a listener may close the dialog, which must not count as a
    // refusal, or call giveBack, whose reset would otherwise be overwritten.
    m_isAnswered = true;
    m_okButton->setEnabled(!m_staysOpen);
    if (accepts) {
        emit sig_Accept(m_selected->getPersonList());
    }
    if (!accepts || !m_staysOpen) {
        close();
    }
}

void SelectPersonWgt::giveBack()
{
    m_isAnswered = false;
    m_okButton->setEnabled(true);
}

void SelectPersonWgt::closeEvent(QCloseEvent* event)
{
    // The exchange also keeps a second close event silent. An empty choice is not reported.
    if (!std::exchange(m_isAnswered, true) && m_selected->count() > 0) {
        emit sig_Reject(m_selected->getPersonList());
    }
    PickerDialog::closeEvent(event);
}
