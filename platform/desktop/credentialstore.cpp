/*
 * Stores and fetches secrets by name with blocking calls over the session bus. Both directions
 * first register the types they send, and both open a session whose path goes along with the
 * request. Items are found again by the attributes they were stored with. A failed call gives an
 * empty list, which turns into empty values further on, so that write() ends with false and read()
 * with an empty text.
 */
#include "credentialstore.h"

#include "instance.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusMetaType>
#include <QDBusObjectPath>
#include <QDebug>
#include <QMap>

// The keyring speaks org.freedesktop.Secret over the session bus.

namespace {

// The limit for a single call; write() makes up to two and read() up to three.
constexpr int TIMEOUT_MS = 2000;

const char SERVICE[] = "/org/freedesktop/secrets";
const char DEFAULT_KEYRING[] = "/org/freedesktop/secrets/aliases/default";

using Attributes = QMap<QString, QString>;

/// A secret on its way. The bus is the user's own, so it goes as it is.
struct Secret
{
    QDBusObjectPath session;
    QByteArray parameters;
    QByteArray value;
    QString contentType;
};

// The order of the fields is the wire format, and the operator below must read them in the same
// order.
QDBusArgument& operator<<(QDBusArgument& argument, const Secret& secret)
{
    argument.beginStructure();
    argument << secret.session << secret.parameters << secret.value << secret.contentType;
    argument.endStructure();
    return argument;
}

const QDBusArgument& operator>>(const QDBusArgument& argument, Secret& secret)
{
    argument.beginStructure();
    argument >> secret.session >> secret.parameters >> secret.value >> secret.contentType;
    argument.endStructure();
    return argument;
}

} // namespace

Q_DECLARE_METATYPE(Secret)

namespace {

/// The answer's values; none when the call failed.
QVariantList call(const QString& path, const char* interface, const char* method, const QVariantList& arguments)
{
    QDBusMessage message = QDBusMessage::createMethodCall("org.freedesktop.secrets", path,
                                                          QString("org.freedesktop.Secret.") + interface, method);
    message.setArguments(arguments);
    const QDBusMessage answer = QDBusConnection::sessionBus().call(message, QDBus::Block, TIMEOUT_MS);
    if (answer.type() != QDBusMessage::ReplyMessage) {
        qWarning() << "keyring:" << method << answer.errorName();
        return {};
    }
    return answer.arguments();
}

QDBusObjectPath openSession()
{
    // The reply holds the algorithm's output first and the session's path second. After a failed
    // call, value(1) gives an invalid variant and so an empty path.
    return call(SERVICE, "Service", "OpenSession", {"plain", QVariant::fromValue(QDBusVariant(""))})
        .value(1)
        .value<QDBusObjectPath>();
}

// write() and read() must agree on these: changing a key or value here makes secrets stored
// earlier impossible to find.
Attributes attributesOf(const QString& name)
{
    return {{"application", GetBundleIdentifier()}, {"name", name}};
}

} // namespace

bool CredentialStore::write(const QString& name, const QString& secret)
{
    // Qt can't put its own or our types into a message before they are registered.
    qDBusRegisterMetaType<Attributes>();
    qDBusRegisterMetaType<Secret>();
    const QDBusObjectPath session = openSession();
    if (session.path().isEmpty()) {
        return false;
    }
    const QVariantMap properties{{"org.freedesktop.Secret.Item.Label", "Qorcloud: " + name},
                                 {"org.freedesktop.Secret.Item.Attributes", QVariant::fromValue(attributesOf(name))}};
    const Secret value{session, {}, secret.toUtf8(), "text/plain"};
    // The last argument asks to replace an item with the same attributes, so writing a name again
    // doesn't pile up items.
    const QVariantList answer =
        call(DEFAULT_KEYRING, "Collection", "CreateItem", {properties, QVariant::fromValue(value), true});
    // Without an item, the user would have to be asked first.
    return answer.value(0).value<QDBusObjectPath>().path().size() > 1;
}

QString CredentialStore::read(const QString& name)
{
    qDBusRegisterMetaType<Attributes>();
    const QVariantList found = call(SERVICE, "Service", "SearchItems", {QVariant::fromValue(attributesOf(name))});
    // The reply lists unlocked items first and locked ones second; a secret that is locked counts
    // as none.
    const auto unlocked = qdbus_cast<QList<QDBusObjectPath>>(found.value(0));
    if (unlocked.isEmpty()) {
        return {};
    }
    const QVariantList answer =
        call(unlocked.first().path(), "Item", "GetSecret", {QVariant::fromValue(openSession())});
    return QString::fromUtf8(qdbus_cast<Secret>(answer.value(0)).value);
}
