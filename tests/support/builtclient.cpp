/*
 * Runs the built client as a process of its own on its own screen and uses it as a person would. A
 * plugin in the client answers on a local socket with a list of what is in sight; repeated looks
 * search that list, and the position found there is where the mouse goes. The environment is
 * handed over at launch, so changes to it must come before.
 */
#include "support/builtclient.h"

#include "support/silentsound.h"

#include <QDir>
#include <QJsonArray>
#include <QLocalSocket>
#include <QThread>

namespace {

// What follows the first "=" is compared with the text alone, on a copy without name or kind. For
// "row=~Ben" the kind or name must be "row" and the text must contain "Ben".
bool fits(const Thing& thing, const QString& what)
{
    if (what.startsWith('~')) {
        return thing.text.contains(what.mid(1));
    }
    if (what == thing.name || what == thing.kind || what == thing.text) {
        return true;
    }
    const QString owner = what.section('=', 0, 0);
    return what.contains('=') && (owner == thing.name || owner == thing.kind) &&
           fits({{}, {}, thing.text, {}, {}}, what.section('=', 1));
}

/// -1 without one.
int indexOf(const QVector<Thing>& things, const QString& what, bool mustBeEnabled = false)
{
    const auto found = std::find_if(things.begin(), things.end(), [&](const Thing& thing) {
        return fits(thing, what) && (thing.isEnabled || !mustBeEnabled);
    });
    return found == things.end() ? -1 : int(found - things.begin());
}

/// Each look costs the client some work.
bool lookUntil(const std::function<bool()>& holds)
{
    return waitFor([&] {
        const bool doesHold = holds();
        // Pauses only after a failed look, so a success isn't delayed.
        QThread::msleep(doesHold ? 0 : 40);
        return doesHold;
    });
}

/// Kills the processes that have this entry in their environment. False when there was none.
bool killAllWith(const QByteArray& entry)
{
    bool isFound = false;
    for (const QString& id : QDir("/proc").entryList({"[1-9]*"}, QDir::Dirs)) {
        QFile environment("/proc/" + id + "/environ");
        // The entries are separated by zero bytes and compared whole, so a folder whose name
        // merely begins the same doesn't match. A process whose environment can't be opened is
        // passed over.
        if (environment.open(QIODevice::ReadOnly) && environment.readAll().split('\0').contains(entry)) {
            kill(id.toInt(), SIGKILL);
            isFound = true;
        }
    }
    return isFound;
}

} // namespace

BuiltClient::BuiltClient(const LocalService& service)
{
    set("app/deployMode", "enterprise");
    set("app/enterpriseServer", QString::fromStdString(service.address()));
    set("app/loglevel", "TRUE");
    setLanguage(0);
    desktop.environment.insert("SSL_CERT_FILE", QString::fromStdString(service.authorityFile()));
    desktop.environment.insert("QOR_ASSUME_NETWORK", "1");
    desktop.environment.insert("QT_PLUGIN_PATH", TEST_PLUGINS);
    desktop.environment.insert("QT_QPA_GENERIC_PLUGINS", "inspector");
    // The sockets lie in this client's own home, so that several clients on one computer don't
    // answer for each other. The destructor finds the client's processes by this entry, too.
    desktop.environment.insert("QOR_INSPECTOR", desktop.home() + "/inspector");
    QDir().mkpath(desktop.home() + "/inspector");
    addSilentSound(desktop.home());
}

BuiltClient::~BuiltClient()
{
    m_log += program.readAllStandardOutput();
    const QString log = QString::fromUtf8(m_log);
    // A sanitizer's report fails the test even when every expectation held.
    const int report = log.indexOf(QRegularExpression("ERROR: \\w+Sanitizer|runtime error:"));
    if (report >= 0) {
        ADD_FAILURE() << log.mid(report, 8000).toStdString();
    } else if (testing::Test::HasFailure()) {
        desktop.takePicture("failed-" + QString::number(program.processId()));
        std::cout << "The client's last words:\n" << m_log.right(4000).toStdString() << std::endl;
    }
    // A client that has started itself anew is no child of the test, and would find the next screen of this number.
    const QByteArray mark = "QOR_INSPECTOR=" + desktop.environment.value("QOR_INSPECTOR").toLocal8Bit();
    // Repeats until a pass finds none, since a process may start another while the list is being
    // read. The home folder still exists then, as members are destroyed after this body.
    waitFor([&] { return !killAllWith(mark); });
}

QSettings BuiltClient::settings() const
{
    // A new object for each access: it writes its values when it is destroyed, so the file is up
    // to date as soon as set() returns.
    return {desktop.home() + "/config/Qorcloud/global.ini", QSettings::IniFormat};
}

void BuiltClient::set(const QString& setting, const QVariant& value)
{
    settings().setValue(setting, value);
}

QString BuiltClient::get(const QString& setting) const
{
    return settings().value(setting).toString();
}

void BuiltClient::setLanguage(int language)
{
    set("app/lang", QString::number(language));
}

void BuiltClient::replaceProgram(const QString& name, const QByteArray& commands)
{
    QFile file(desktop.home() + '/' + name);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write("#!/bin/sh\n" + commands);
    file.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    desktop.environment.insert("PATH", desktop.home() + ':' + desktop.environment.value("PATH"));
}

void BuiltClient::launch(Program& process, const QStringList& arguments)
{
    process.setProcessEnvironment(desktop.environment);
    // Sanitizers report on standard error, which logs() and the destructor would otherwise miss.
    process.setProcessChannelMode(QProcess::MergedChannels);
    process.start(CLIENT, arguments);
}

void BuiltClient::start(const QStringList& arguments)
{
    launch(program, arguments);
}

int BuiltClient::openLink(const QString& link)
{
    Program second;
    launch(second, {link});
    return second.result();
}

BuiltClient::Result BuiltClient::signIn(const QString& account, const QString& enterprise, const QString& password)
{
    if (program.state() == QProcess::NotRunning && things().isEmpty()) { // Else it has started itself anew.
        start();
    }
    lookUntil([&] { return find("gotoLoginBtn") || find("passwordEdit"); });
    if (find("gotoLoginBtn")) {
        click("gotoLoginBtn");
    }
    for (const auto& [field, text] : {std::pair("accountLineEdit", account), std::pair("passwordEdit", password)}) {
        if (Result filled = fill(field, text); !filled) {
            return filled;
        }
    }
    press({"Return"});
    // Either the main frame follows at once, or an enterprise has to be chosen first.
    lookUntil([&] { return find("MainPanelWgt") || find("selectEnterpriseCCB"); });
    if (!find("MainPanelWgt")) {
        click("selectEnterpriseCCB");
        click("row=~" + enterprise);
        click("loginBtn");
    }
    return sees("MainPanelWgt");
}

QVector<Thing> BuiltClient::inspect(const Thing* wanted)
{
    QVector<Thing> things;
    for (const QString& process : {"Qorcloud-Visit", "Qorcloud"}) {
        // The number means something only to the process that gave it; the other gets an empty
        // question and just lists its things.
        things += inspect(process, wanted && wanted->process == process ? QByteArray::number(wanted->number) : "");
    }
    return things;
}

QVector<Thing> BuiltClient::inspect(const QString& process, const QByteArray& question)
{
    QLocalSocket socket;
    socket.connectToServer(desktop.environment.value("QOR_INSPECTOR") + '/' + process);
    const auto isConnected = [&] { return socket.state() == QLocalSocket::ConnectedState; };
    if (!isConnected()) {
        return {};
    }
    socket.write(question + '\n');
    // Also ends when the client quits before answering; the empty line then reads as an empty
    // list.
    waitFor([&] { return socket.canReadLine() || !isConnected(); });
    QVector<Thing> things;
    for (const QJsonValue value : QJsonDocument::fromJson(socket.readLine()).array()) {
        // The last value is the count so far, hence the thing's place in this answer. It goes back
        // as the question when the thing is to be brought into sight.
        things.append({value["kind"].toString(),
                       value["name"].toString(),
                       value["text"].toString(),
                       {value["x"].toInt(), value["y"].toInt()},
                       {value["width"].toInt(), value["height"].toInt()},
                       value["enabled"].toBool(),
                       value["checked"].toBool(),
                       value["scale"].toDouble(),
                       process,
                       things.size()});
    }
    return things;
}

std::optional<Thing> BuiltClient::find(const QString& what)
{
    const QVector<Thing> all = things();
    const int index = indexOf(all, what);
    return index < 0 ? std::nullopt : std::optional(all[index]);
}

QString BuiltClient::describe()
{
    QString lines;
    for (const Thing& thing : things()) {
        const bool isFrame =
            QStringList{"QWidget", "QFrame", "QStackedWidget", "QLabel", "QScrollBar"}.contains(thing.kind);
        if (!thing.text.isEmpty() || (!thing.name.isEmpty() && !isFrame)) {
            lines += QString("%1 %2 \"%3\"%4%5\n")
                         .arg(thing.kind, thing.name, thing.text.left(120), thing.isEnabled ? "" : " disabled",
                              thing.isChecked ? " checked" : "");
        }
    }
    return lines;
}

BuiltClient::Result BuiltClient::failure(const QString& text)
{
    return testing::AssertionFailure() << (text + ". In sight:\n" + describe()).toStdString();
}

BuiltClient::Result BuiltClient::sees(const QString& what)
{
    return lookUntil([&] { return find(what).has_value(); }) ? testing::AssertionSuccess() : failure("No " + what);
}

BuiltClient::Result BuiltClient::seesNo(const QString& what)
{
    const bool isGone = lookUntil([&] {
        const QVector<Thing> all = things();
        // An empty list may mean that the client isn't answering, which doesn't prove the thing
        // gone.
        return !all.isEmpty() && indexOf(all, what) < 0;
    });
    return isGone ? testing::AssertionSuccess() : failure("Still " + what);
}

BuiltClient::Result BuiltClient::point(const QString& what, const QStringList& action)
{
    // A window that has just opened may still be moved to its place, and a list may still be filled.
    std::optional<QPoint> mouse;
    // Asks twice in each look: the second question brings the thing into sight, which can move it,
    // so it is searched for again. The look succeeds only when the centre is where the mouse was
    // already put. A button first at (100, 200) and then at (100, 240) is acted on in the third
    // look, if it stays there.
    const bool isThere = lookUntil([&] {
        const QVector<Thing> seen = things();
        const int before = indexOf(seen, what, true);
        const QVector<Thing> all = before < 0 ? QVector<Thing>() : inspect(&seen[before]);
        const int index = indexOf(all, what, true);
        if (index < 0) {
            return false;
        }
        const QPoint centre = all[index].centre;
        if (mouse == centre) {
            return true;
        }
        mouse = centre;
        desktop.xdotool({"mousemove", QString::number(centre.x()), QString::number(centre.y())});
        return false;
    });
    if (!isThere) {
        return failure("No enabled " + what);
    }
    if (!action.isEmpty()) {
        desktop.xdotool(action);
    }
    return testing::AssertionSuccess();
}

BuiltClient::Result BuiltClient::click(const QString& what)
{
    return point(what, {"click", "1"});
}

BuiltClient::Result BuiltClient::rightClick(const QString& what)
{
    return point(what, {"click", "3"});
}

BuiltClient::Result BuiltClient::doubleClick(const QString& what)
{
    return point(what, {"click", "--repeat", "2", "--delay", "20", "1"});
}

BuiltClient::Result BuiltClient::hover(const QString& what)
{
    return point(what, {});
}

BuiltClient::Result BuiltClient::drag(const QString& what, const QString& onto)
{
    // Qt starts a drag only after the mouse has moved some pixels with the button down, by default
    // 10; three steps of 8 make 24.
    const Result taken = point(what, {"mousedown", "1", "mousemove_relative", "8", "0", "mousemove_relative", "8", "0",
                                      "mousemove_relative", "8", "0"});
    // The button is still down on the way. The small move lets the target notice the drag before
    // the release.
    return taken ? point(onto, {"mousemove_relative", "2", "0", "mouseup", "1"}) : taken;
}

BuiltClient::Result BuiltClient::fill(const QString& what, const QString& text)
{
    const Result clicked = click(what);
    if (clicked) {
        press({"ctrl+a", "BackSpace"});
        type(text);
    }
    return clicked;
}

bool BuiltClient::logs(const QByteArray& text)
{
    return waitFor([&] {
        m_log += program.readAllStandardOutput();
        const int at = m_log.indexOf(text);
        // Cuts up to the end of the match, so the next call finds only later text. Without a match
        // all is kept, and a text that arrives in two pieces is still found.
        m_log.remove(0, at < 0 ? 0 : at + text.size());
        return at >= 0;
    });
}
