/*
 * Gives tests the business facade without windows, connected to a local service. Client wires the
 * facade to its context, start() moves it to its own thread, and signIn() and ask() hand it work
 * there. What its signals tell arrives as lines in one list on the main thread, where says() waits
 * for them. LogLines separately collects what is logged while it lives.
 */
#pragma once

#include "business/wqqoruiinterface.h"
#include "common/appsignals.h"
#include "common/signin.h"
#include "common/trustedauthorities.h"
#include "localservice.h"
#include "logic/wqconfctrl.h"
#include "meetingsdk.h"
#include "support/session.h"

#include <memory>
#include <mutex>
#include <QThread>
#include <QTimer>

inline LocalService& service()
{
    static LocalService instance;
    return instance;
}

/// What any thread logs while this lives, before secrets are masked.
class LogLines
{
public:
    LogLines()
    {
        // Qt takes a plain function here, so the lambda can't capture anything and the lines have
        // to be static.
        m_previous = qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString& line) {
            const std::lock_guard<std::mutex> lock(s_mutex);
            s_lines.append(line);
        });
    }
    ~LogLines()
    {
        // Restored before the clearing, so that lines logged later don't reach the next instance.
        qInstallMessageHandler(m_previous);
        const std::lock_guard<std::mutex> lock(s_mutex);
        s_lines.clear();
    }

    int count(const QString& text) const
    {
        const std::lock_guard<std::mutex> lock(s_mutex);
        // Counts lines that contain the text, not how often it occurs in them.
        return s_lines.filter(text).size();
    }

private:
    static inline std::mutex s_mutex;
    static inline QStringList s_lines;
    QtMessageHandler m_previous;
};

/// A client without windows: the business facade on its thread, and what it said.
class Client : public InSession
{
protected:
    Client()
        : facade(new WqQorUIInterface)
    {
        context.setServer(QString::fromStdString(service().address()));
        trustAuthorityFile();
        WqConfigMgr().setClientServer(context.server());
        facade->setPContext(&context);
        WqConfCtrl::Instance()->setPWqQorUIInterface(facade.get());

        hear(facade.get(), &WqQorUIInterface::sig_onLoginStatus,
             [](const QString& msg, const QString&, const QString& type) { return "login " + msg + ' ' + type; });
        hear(facade.get(), &WqQorUIInterface::sig_onProvisioninfoOK, [] { return QString("provisioning"); });
        const auto* hub = AppSignals::Instance();
        hear(hub, &AppSignals::sig_sdkInitSucceed, [] { return QString("started"); });
        hear(hub, &AppSignals::sig_sdkInitRet, [](int code) { return "not started " + QString::number(code); });
        QObject::connect(hub, &AppSignals::sig_quit, facade.get(), &WqQorUIInterface::slot_quit);

        // The timer needs the main thread's event loop, so reports are delivered only while that
        // runs.
        QObject::connect(&engine, &QTimer::timeout, [] { MeetingSdk::sharedSDK()->deliverReports(); });
        engine.start(5);
    }

    /// Notes what the signal tells, on the main thread.
    template<class Object, class Signal, class Text>
    void hear(const Object* object, Signal signal, Text text)
    {
        // The receiver lives on the main thread, so signals from the business thread are queued
        // and the list needs no lock. Trimming turns "found " with an empty id into "found".
        QObject::connect(object, signal, &ears,
                         [this, text](auto&&... arguments) { said.append(QString(text(arguments...)).trimmed()); });
    }

    void start()
    {
        // Moved before the thread starts, so that slot_startThread already runs on it.
        facade->moveToThread(&thread);
        QObject::connect(&thread, &QThread::started, facade.get(), &WqQorUIInterface::slot_startThread);
        thread.start();
    }

    void signIn(const QString& password = "harbour", const QString& name = "anna")
    {
        SignIn::begin(LoginMode::PASSWORD, SignIn::Asker::LoginWindow);
        QMetaObject::invokeMethod(facade.get(),
                                  [=] { facade->slot_login(name + "@harbour.test", password, context.server(), {}); });
    }

    /// On the business thread.
    template<class Request>
    void ask(Request request)
    {
        // Queued once start() has moved the facade; before that it runs at once in the caller.
        QMetaObject::invokeMethod(facade.get(), request);
    }

    // Compares whole lines: "login" alone doesn't match a line that goes on with a status.
    bool says(const QString& text)
    {
        return waitFor([&] { return said.contains(text); });
    }

    QStringList said;
    QObject ears;
    QTimer engine;
    QThread thread;
    std::unique_ptr<WqQorUIInterface> facade;
};
