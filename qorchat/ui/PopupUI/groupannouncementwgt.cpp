/*
 * Shows a notice in a text editor and holds it to a maximum length. After accept() the window
 * stays open and locked until its opener closes it or calls giveBack(). No flag records that
 * state: the disabled OK button is the state, and isSent() reads it.
 */
#include "ui/PopupUI/groupannouncementwgt.h"

#include "ui/AddressBookUI/pagegroupinfo.h"
#include "ui/AddressBookUI/pageparts.h"
#include "ui/CommonUI/form.h"

#include <QBoxLayout>
#include <QPlainTextEdit>

using namespace Form;

GroupAnnouncementWgt::GroupAnnouncementWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_editor(new QPlainTextEdit)
    , m_ok(button("okBtn", tr("Ok"), BtnStyle_Solid))
{
    setObjectName("GroupAnnouncementWgt");
    m_editor->setObjectName("announcementTextEdit");
    m_editor->setAccessibleName(PageGroupInfo::tr("Group Notice"));
    m_editor->setMinimumHeight(320);
    QPushButton* const cancel = button("cancelBtn", tr("Cancel"), BtnStyle_Hollow);
    m_buttons = PageParts::buttonBar(cancel, m_ok);

    setFixedWidth(420);
    QBoxLayout* const column = pageLayout(this);
    column->addWidget(m_editor);
    column->addWidget(m_buttons);

    setAnswerButtons(m_ok, cancel);
    connect(m_ok, &QPushButton::clicked, this, &GroupAnnouncementWgt::accept);
    connect(cancel, &QPushButton::clicked, this, &GroupAnnouncementWgt::reject);
    connect(m_editor, &QPlainTextEdit::textChanged, this, &GroupAnnouncementWgt::keepWithinLimit);
}

void GroupAnnouncementWgt::setAnnouncement(const QString& text, bool readOnly)
{
    m_editor->setReadOnly(readOnly);
    m_editor->setPlaceholderText(readOnly ? tr("This group has no notice.") : QString());
    m_editor->setPlainText(text);
    // Read back from the editor, because setPlainText() has by now triggered keepWithinLimit() and
    // may have changed line ends. Compared with the raw text, an untouched notice could look
    // edited.
    m_given = announcement();
    if (!readOnly) {
        m_editor->moveCursor(QTextCursor::End);
    }
    m_editor->setFocus();
    m_buttons->setVisible(!readOnly);
}

// Removes the excess just before the cursor, where the new text ended, so what stood there before
// survives. If 40 characters are pasted at 500 into 1000, the cursor is at 540 and the excess is
// 16: 524 to 540 goes.
void GroupAnnouncementWgt::keepWithinLimit()
{
    const QString text = m_editor->toPlainText();
    const int excess = text.size() - MAX_LENGTH;
    if (excess <= 0) {
        return;
    }
    QTextCursor cursor = m_editor->textCursor();
    // With fewer characters before the cursor than must go, the end of the text is cut instead.
    const int end = cursor.position() < excess ? text.size() : cursor.position();
    const int start = end - excess;
    cursor.setPosition(text.at(start).isLowSurrogate() ? start - 1 : start); // No half of a character stays.
    cursor.setPosition(end, QTextCursor::KeepAnchor);
    // Joined to the edit that caused it, so one undo takes back both. The removal emits
    // textChanged again, and that second call finds no excess.
    cursor.joinPreviousEditBlock();
    cursor.removeSelectedText();
    cursor.endEditBlock();
}

QString GroupAnnouncementWgt::announcement() const
{
    return m_editor->toPlainText();
}

void GroupAnnouncementWgt::accept()
{
    if (m_editor->isReadOnly() || announcement() == m_given) { // Else a long one would go back cut.
        reject();
        return;
    }
    // Locked before the signal, so that a receiver which fails at once can already call
    // giveBack().
    m_editor->setReadOnly(true);
    m_ok->setEnabled(false);
    emit sig_Accept(announcement());
}

bool GroupAnnouncementWgt::isSent() const
{
    return !m_ok->isEnabled();
}

void GroupAnnouncementWgt::giveBack()
{
    // A notice that is only read was never accepted, so it stays locked here.
    if (isSent()) {
        m_editor->setReadOnly(false);
        m_ok->setEnabled(true);
    }
}

void GroupAnnouncementWgt::reject()
{
    // Sent before closing, while the editor's text is still there to read. accept() ends here as
    // well when nothing was changed.
    emit sig_Reject(announcement());
    close();
}
