#include "ui/PopupUI/groupannouncementwgt.h"

#include "ui/AddressBookUI/pageparts.h"

#include <QBoxLayout>
#include <QPlainTextEdit>

using namespace PageParts;

GroupAnnouncementWgt::GroupAnnouncementWgt(QWidget* parent)
    : MoveWidget(parent)
    , m_editor(new QPlainTextEdit)
{
    setObjectName("GroupAnnouncementWgt");
    m_editor->setObjectName("announcementTextEdit");
    m_editor->setMinimumHeight(320);
    m_editor->setTabChangesFocus(true);
    QPushButton* const cancel = button("cancelBtn", tr("Cancel"), BtnStyle_Hollow);
    QPushButton* const ok = button("okBtn", tr("Ok"), BtnStyle_Solid);
    m_buttons = buttonBar(cancel, ok);

    QBoxLayout* const column = dialogColumn(this, 420);
    column->addWidget(m_editor);
    column->addWidget(m_buttons);

    setAnswerButtons(ok, cancel);
    connect(ok, &QPushButton::clicked, this, [this] { finish(!m_editor->isReadOnly()); });
    connect(cancel, &QPushButton::clicked, this, [this] { finish(false); });
    connect(m_editor, &QPlainTextEdit::textChanged, this, &GroupAnnouncementWgt::keepWithinLimit);
}

void GroupAnnouncementWgt::setAnnouncement(const QString& text, bool readOnly)
{
    m_editor->setReadOnly(readOnly);
    m_editor->setPlaceholderText(readOnly ? tr("This group has no notice.") : QString());
    m_editor->setPlainText(text);
    if (!readOnly) {
        m_editor->moveCursor(QTextCursor::End);
    }
    m_editor->setFocus();
    m_buttons->setVisible(!readOnly);
}

void GroupAnnouncementWgt::keepWithinLimit()
{
    const QString text = m_editor->toPlainText();
    const int excess = text.size() - MAX_LENGTH;
    if (excess <= 0) {
        return;
    }
    QTextCursor cursor = m_editor->textCursor();
    const int end = cursor.position() < excess ? text.size() : cursor.position();
    const int start = end - excess;
    cursor.setPosition(text.at(start).isLowSurrogate() ? start - 1 : start); // No half of a character stays.
    cursor.setPosition(end, QTextCursor::KeepAnchor);
    cursor.joinPreviousEditBlock();
    cursor.removeSelectedText();
    cursor.endEditBlock();
}

void GroupAnnouncementWgt::finish(bool accepted)
{
    if (accepted) {
        emit sig_Accept(m_editor->toPlainText());
    } else {
        emit sig_Reject(m_editor->toPlainText());
    }
    close();
}
