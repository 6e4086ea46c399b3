// Uses built clients against a local service, one command a line from the standard input, to see what people see:
//     anna language 1                  before her client starts
//     anna signIn anna@harbour.test    also: start, openLink LINK, kill
//     anna click reddotBtn_AdBk        also: rightClick, doubleClick, hover, sees, seesNo
//     anna fill searchLineEdit | Ben   also: drag WHAT | ONTO, type TEXT, press KEY..., xdotool ARGUMENT...
//     anna look                        what is in sight; also: home, run SHELL-COMMAND (on her desktop)
//     anna shot NAME                   into the folder that QOR_PICTURES names
//     service stop                     also: start, drop, wait SECONDS, signOut USER-ID, refuse WHAT, ignore WHAT,
//                                      delay WHAT MILLISECONDS

#include "accounts.h"
#include "support/builtclient.h"

#include <iostream>
#include <poll.h>
#include <QCoreApplication>
#include <QTest>

namespace {

using Result = BuiltClient::Result;

Result use(BuiltClient& client, const QString& command, const QString& rest)
{
    const QString first = rest.section(" | ", 0, 0);
    const QString second = rest.section(" | ", 1);
    const QMap<QString, Result (BuiltClient::*)(const QString&)> pointed{
        {"click", &BuiltClient::click},
        {"rightClick", &BuiltClient::rightClick},
        {"doubleClick", &BuiltClient::doubleClick},
        {"hover", &BuiltClient::hover},
        {"sees", &BuiltClient::sees},
        {"seesNo", &BuiltClient::seesNo},
    };
    if (const auto act = pointed.value(command)) {
        return (client.*act)(rest);
    }
    Result result = testing::AssertionSuccess();
    const QMap<QString, std::function<void()>> others{
        {"language", [&] { client.setLanguage(rest.toInt()); }},
        {"start", [&] { client.start(); }},
        {"kill", [&] { client.program.kill(), client.program.result(); }},
        {"openLink", [&] { client.openLink(rest); }},
        {"signIn", [&] { result = second.isEmpty() ? client.signIn(first) : client.signIn(first, second); }},
        {"fill", [&] { result = client.fill(first, second); }},
        {"drag", [&] { result = client.drag(first, second); }},
        {"type", [&] { client.type(rest); }},
        {"press", [&] { client.press(rest.split(' ')); }},
        {"xdotool", [&] { client.desktop.xdotool(rest.split(' ')); }},
        {"look", [&] { std::cout << client.describe().toStdString(); }},
        {"home", [&] { std::cout << client.desktop.home().toStdString() << '\n'; }},
        {"run", [&] { std::cout << client.desktop.run("sh", {"-c", rest}).toStdString(); }},
        {"shot", [&] { client.desktop.takePicture(rest); }},
    };
    others.value(command, [&] { result = testing::AssertionFailure() << "No such command"; })();
    return result;
}

void steer(LocalService& service, const QString& command, const QString& rest)
{
    const QMap<QString, std::function<void()>> commands{
        {"stop", [&] { service.stop(); }},
        {"start", [&] { service.start(); }},
        {"drop", [&] { service.dropConnections(); }},
        {"signOut", [&] { service.run([&](State& state) { forceLogout(state, rest.toStdString()); }); }},
        {"refuse", [&] { service.refuseNext(rest.toStdString()); }},
        {"ignore", [&] { service.ignoreNext(rest.toStdString()); }},
        {"delay",
         [&] {
             service.delayNext(rest.section(' ', 0, -2).toStdString(),
                               std::chrono::milliseconds(rest.section(' ', -1).toInt()));
         }},
        {"wait", [&] { QTest::qWait(int(rest.toDouble() * 1000)); }},
    };
    commands.value(command, [] { std::cout << "No such command\n"; })();
}

/// The clients' output is taken meanwhile: with a full pipe they would stand still.
bool readCommand(std::string& text)
{
    for (pollfd input{fileno(stdin), POLLIN, 0}; poll(&input, 1, 50) == 0;) {
        QCoreApplication::processEvents();
    }
    return bool(std::getline(std::cin, text));
}

} // namespace

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    LocalService service;
    std::map<QString, BuiltClient> clients;
    setvbuf(stdin, nullptr, _IONBF, 0);
    for (std::string text; readCommand(text);) {
        const QString line = QString::fromStdString(text).trimmed();
        const QString who = line.section(' ', 0, 0);
        if (who == "service") {
            steer(service, line.section(' ', 1, 1), line.section(' ', 2));
        } else if (!who.isEmpty()) {
            BuiltClient& client = clients.try_emplace(who, service).first->second;
            const Result result = use(client, line.section(' ', 1, 1), line.section(' ', 2));
            std::cout << (result ? "done: " : "FAILED: ") << text << ' ' << result.message() << std::endl;
        }
    }
    return 0;
}
