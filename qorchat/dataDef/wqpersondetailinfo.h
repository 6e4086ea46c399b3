#pragma once

#include "dataDef/wqperson.h"

/// One user as the chat server describes it in detail. Nothing in the client uses it.
class WqPersonDetailInfo
{
public:
    /// A text that holds the user object as "user"; false when it isn't JSON.
    bool parse(const QString& text);

    QStringList getEmails() const { return m_emails; }
    void setEmails(const QStringList& value) { m_emails = value; }
    QString getCreatedAt() const { return m_createdAt; }
    void setCreatedAt(const QString& value) { m_createdAt = value; }
    QStringList getRoles() const { return m_roles; }
    void setRoles(const QStringList& value) { m_roles = value; }
    QString getLastLogin() const { return m_lastLogin; }
    void setLastLogin(const QString& value) { m_lastLogin = value; }
    QString getStatusText() const { return m_statusText; }
    void setStatusText(const QString& value) { m_statusText = value; }
    WqPerson getPerson() const { return m_person; }
    void setPerson(const WqPerson& value) { m_person = value; }

private:
    QStringList m_emails; ///< Every address, in the server's order.
    QString m_createdAt;
    QStringList m_roles;
    QString m_lastLogin;
    QString m_statusText;
    WqPerson m_person;
};
