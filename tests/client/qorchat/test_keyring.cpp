/*
 * Runs a private D-Bus daemon and has a probe program store a secret through it, with the keyring
 * answered from this process. The probe is run three times: with no keyring on the bus, with a
 * locked one and with an unlocked one. Each run is judged by the two lines that the probe prints,
 * and the last also by the bytes that arrived.
 */
#include "support/program.h"
#include "support/session.h"

#include <QDBusArgument>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusObjectPath>
#include <QDBusVirtualObject>

namespace {

/// Keeps one secret, as the desktop's keyring does.
class Keyring : public QDBusVirtualObject
{
public:
    QString introspect(const QString&) const override { return {}; }

    // Gets the calls for every path below the registered root. A method that isn't named here is
    // answered with an empty reply.
    bool handleMessage(const QDBusMessage& message, const QDBusConnection& bus) override
    {
        const QString method = message.member();
        // Only storing looks at the lock; searching and reading are answered in either state.
        if (method == "CreateItem" && isLocked) {
            return bus.send(message.createErrorReply("org.freedesktop.Secret.Error.IsLocked", ""));
        }
        const QVariant session = QVariant::fromValue(QDBusObjectPath("/session"));
        const QVariant item = QVariant::fromValue(QDBusObjectPath("/item"));
        const QVariant nothing = QVariant::fromValue(QDBusObjectPath("/"));
        const auto list = [](const QList<QDBusObjectPath>& paths) { return QVariant::fromValue(paths); };
        QVariantList answer;
        if (method == "OpenSession") {
            answer = {QVariant::fromValue(QDBusVariant("")), session};
        } else if (method == "SearchItems") {
            // The secret is null until the first CreateItem, so a search finds nothing before that
            // and "/item" afterwards.
            answer = {
                list(secret.isNull() ? QList<QDBusObjectPath>() : QList<QDBusObjectPath>{QDBusObjectPath("/item")}),
                list({})};
        } else if (method == "CreateItem") {
            const auto argument = message.arguments().value(1).value<QDBusArgument>();
            QDBusObjectPath path;
            QByteArray parameters;
            argument.beginStructure();
            // The fields must be read in the order in which they were sent. The content type that
            // follows them is left unread.
            argument >> path >> parameters >> secret;
            answer = {item, nothing};
        } else if (method == "GetSecret") {
            QDBusArgument argument;
            argument.beginStructure();
            argument << QDBusObjectPath("/session") << QByteArray() << secret << QString("text/plain");
            argument.endStructure();
            answer = {QVariant::fromValue(argument)};
        }
        return bus.send(message.createReply(answer));
    }

    QByteArray secret;
    bool isLocked = true;
};

TEST(Keyring, holdsSecrets)
{
    // A bus that starts none of the services installed here.
    const QTemporaryDir folder;
    writeFile(folder.filePath("bus"), R"(<busconfig><listen>unix:tmpdir=/tmp</listen><policy context="default">
        <allow send_destination="*" eavesdrop="true"/><allow eavesdrop="true"/><allow own="*"/></policy></busconfig>)");
    Program daemon;
    daemon.start("dbus-daemon", {"--nofork", "--print-address", "--config-file=" + folder.filePath("bus")});
    // The daemon prints its address once it listens, so this also waits until clients can connect.
    const QString address = daemon.nextLine();
    const auto said = [&](const QString& secret) {
        Program client(with("DBUS_SESSION_BUS_ADDRESS", address));
        client.start(DESKTOP_PROBE, {"--keep", secret});
        const QString answer = client.nextLine();
        // The second line is empty after a refusal, hence the trailing space in "refused ".
        return answer + ' ' + client.nextLine();
    };
    EXPECT_EQ(said("first"), "refused "); // There is no keyring.

    Keyring keyring;
    QDBusConnection bus = QDBusConnection::connectToBus(address, "keyring");
    // SubPath lets calls to "/item" reach the object too. It is registered before the service
    // name, so nobody finds the name without the object.
    ASSERT_TRUE(bus.registerVirtualObject("/", &keyring, QDBusConnection::SubPath));
    ASSERT_TRUE(bus.registerService("org.freedesktop.secrets"));
    EXPECT_EQ(said("second"), "refused ");
    keyring.isLocked = false;
    EXPECT_EQ(said("geheim ü"), "kept geheim ü");
    EXPECT_EQ(keyring.secret, "geheim ü");
    QDBusConnection::disconnectFromBus("keyring");
}

} // namespace
