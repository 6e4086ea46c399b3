/*
 * Splits a link into its kind, taken from the last part of the path, and its values, taken from
 * the query. The constructor does all the parsing, and the other methods read its results.
 * serverAt() stands apart: it reduces an address to scheme, host and port.
 */
#include "qorchat/joinlink.h"

#include <QMap>
#include <QRegularExpression>

namespace {

JoinLink::Kind kindOf(const QString& name)
{
    static const QMap<QString, JoinLink::Kind> kinds{{"login", JoinLink::Kind::Login},
                                                     {"loginandjoin", JoinLink::Kind::LoginAndJoin},
                                                     {"loginbyoauth", JoinLink::Kind::OAuth},
                                                     {"loginbysaml", JoinLink::Kind::Saml}};
    // The comparison is case-sensitive. Any other name, or none, means Join.
    return kinds.value(name, JoinLink::Kind::Join);
}

/// "p" holds another query, in Base64.
QUrlQuery innerValues(const QUrlQuery& outer)
{
    const QByteArray text = QByteArray::fromBase64(outer.queryItemValue("p", QUrl::FullyDecoded).toLocal8Bit());
    return QUrlQuery(QString::fromLatin1(text.constData())); // Up to the first zero byte.
}

} // namespace

JoinLink::JoinLink(const QString& address)
    : m_address(address)
    , m_kind(kindOf(m_address.fileName(QUrl::FullyDecoded)))
    , m_values(m_address)
{
    // A Saml link has its values in the outer query itself; for all others, value() sees only the
    // inner one.
    if (m_kind != Kind::Saml) {
        m_values = innerValues(m_values);
    }
}

QString JoinLink::value(const QString& name) const
{
    return m_values.queryItemValue(name, QUrl::FullyDecoded);
}

QString JoinLink::joinAddress() const
{
    // Without a file name, kindOf() gives Join for the result. The query stays, and with it the
    // conference's values.
    return m_address.adjusted(QUrl::RemoveFilename).toString(QUrl::FullyEncoded);
}

QString JoinLink::conferenceNumber() const
{
    static const QRegularExpression number("^[0-9]{1,11}$", QRegularExpression::DontCaptureOption);
    // Eleven digits pass; a twelfth or a letter gives an empty text.
    const QString text = value("d");
    return number.match(text).hasMatch() ? text : QString();
}

QString JoinLink::serverAt(const QString& address)
{
    QUrl url(address.contains("://") ? address : "https://" + address);
    const int usualPort = url.scheme() == "https" ? 443 : url.scheme() == "http" ? 80 : 0;
    if (usualPort == 0 || url.host().isEmpty()) {
        return {};
    }
    // Dropping the scheme's usual port makes equal servers compare equal: 443 goes under https,
    // but 8443 stays, as does 443 under http.
    if (url.port() == usualPort) {
        url.setPort(-1);
    }
    return url.toString(QUrl::RemovePath | QUrl::RemoveQuery | QUrl::RemoveFragment | QUrl::RemoveUserInfo |
                        QUrl::FullyEncoded);
}
