#pragma once

#include <QUrl>
#include <QUrlQuery>

/// A link from one of the service's web pages, taken apart. Anybody can make one.
class JoinLink
{
public:
    enum class Kind { Join, Login, LoginAndJoin, OAuth, Saml };

    explicit JoinLink(const QString& address);

    Kind kind() const { return m_kind; }
    /// Empty when the link doesn't hold it.
    QString value(const QString& name) const;
    /// The same link without its sign-in.
    QString joinAddress() const;
    /// Empty unless it is one that the join dialog takes.
    QString conferenceNumber() const;
    /// Where the conference is held, as serverAt() gives it.
    QString server() const { return serverAt(value("g")); }

    /// The server of an address as somebody may have written it, always in the same form: it can be compared. Empty
    /// unless it is one of http or https.
    static QString serverAt(const QString& address);

private:
    QUrl m_address;
    Kind m_kind;
    QUrlQuery m_values;
};
