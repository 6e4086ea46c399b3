/*
 * Fills a user's details from JSON text, leaving the person's own fields to WqPerson.
 */
#include "dataDef/wqpersondetailinfo.h"

#include "tools/jsonreader.h"

#include <QDebug>
#include <QJsonDocument>

bool WqPersonDetailInfo::parse(const QString& text)
{
    const QJsonDocument document = QJsonDocument::fromJson(text.toUtf8());
    // Only unparsable text fails; a JSON array passes and reads as an empty object.
    if (document.isNull()) {
        qCritical() << "failed Parse json :" << text.size() << "characters";
        return false;
    }
    const JsonReader user = JsonReader(document.object()).object("user");
    m_person.parse(user.toObject());
    // Appended, whereas the texts below are overwritten.
    m_emails += user.list("emails", [](const JsonReader& email) { return email.text("address"); });
    m_createdAt = user.text("createdAt");
    m_lastLogin = user.text("lastLogin");
    m_statusText = user.text("statusText");
    return true;
}
