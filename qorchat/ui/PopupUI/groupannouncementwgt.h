#pragma once

#include "ui/CustomUI/movewidget.h"

class QPlainTextEdit;

/// Shows a group's notice, and lets its owner edit it. It knows nothing of groups: its opener sends the text.
class GroupAnnouncementWgt : public MoveWidget
{
    Q_OBJECT

public:
    static constexpr int MAX_LENGTH = 1024;

    explicit GroupAnnouncementWgt(QWidget* parent = nullptr);

    /// A notice that is only read has no buttons, and is never accepted.
    void setAnnouncement(const QString& text, bool readOnly);

signals:
    void sig_Accept(QString text);
    void sig_Reject(QString text);

private:
    /// Takes back what was typed or pasted beyond the limit.
    void keepWithinLimit();
    void finish(bool accepted);

    QPlainTextEdit* const m_editor;
    QWidget* m_buttons = nullptr;
};
