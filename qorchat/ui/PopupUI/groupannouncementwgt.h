#pragma once

#include "ui/CustomUI/movewidget.h"

class QPlainTextEdit;
class QPushButton;

/// Shows a group's notice, and lets its owner edit it. It knows nothing of groups: its opener sends the text, and
/// closes it once that has arrived.
class GroupAnnouncementWgt : public MoveWidget
{
    Q_OBJECT

public:
    static constexpr int MAX_LENGTH = 1024;

    explicit GroupAnnouncementWgt(QWidget* parent = nullptr);

    /// A notice that is only read has no buttons, and is never accepted.
    void setAnnouncement(const QString& text, bool readOnly);
    QString announcement() const;
    /// An accepted text couldn't be sent: the user can go on with it.
    void giveBack();

signals:
    void sig_Accept(QString text);
    void sig_Reject(QString text);

private:
    /// Takes back what was typed or pasted beyond the limit.
    void keepWithinLimit();
    /// Accepted, and neither closed nor given back yet.
    bool isSent() const;
    void accept();
    void reject();

    QPlainTextEdit* const m_editor;
    QString m_given; ///< As far as the editor shows it.
    QPushButton* const m_ok;
    QWidget* m_buttons = nullptr;
};
