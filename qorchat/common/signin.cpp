#include "common/signin.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"

#include <mutex>

namespace {

struct Progress
{
    std::mutex mutex;
    QString attempt; ///< Its mode; empty while there is none.
    QString sessionServer;
    bool isVisiting = false;
};

Progress& progress = *new Progress;

/// Gives what was there.
template<class Value>
Value replace(Value Progress::*field, const Value& value)
{
    const std::lock_guard lock(progress.mutex);
    return std::exchange(progress.*field, value);
}

template<class Value>
Value read(Value Progress::*field)
{
    const std::lock_guard lock(progress.mutex);
    return progress.*field;
}

bool wasGuest()
{
    return WqConfigMgr().getLoginMode() == LoginMode::GUEST;
}

} // namespace

bool SignIn::isUser()
{
    return !appContext()->token().isEmpty() && !wasGuest();
}

bool SignIn::isGuest()
{
    return !appContext()->token().isEmpty() && wasGuest();
}

QString SignIn::mode()
{
    const QString attempt = read(&Progress::attempt);
    return attempt.isEmpty() ? WqConfigMgr().getLoginMode() : attempt;
}

void SignIn::begin(const QString& mode)
{
    if (mode != LoginMode::GUEST) {
        returnHome();
    }
    replace(&Progress::attempt, mode);
    appContext()->setGuestLogin(mode == LoginMode::GUEST);
}

void SignIn::succeed(bool asGuest)
{
    WqConfigMgr configuration;
    if (asGuest != wasGuest()) {
        configuration.setToken({});
    }
    const QString attempt = replace(&Progress::attempt, {});
    if (!attempt.isEmpty() || asGuest) {
        configuration.setLoginMode(asGuest ? LoginMode::GUEST : attempt);
    }
    if (!attempt.isEmpty()) {
        replace(&Progress::sessionServer, appContext()->server());
    }
    appContext()->setGuestLogin(asGuest);
}

void SignIn::fail()
{
    replace(&Progress::attempt, {});
    appContext()->setGuestLogin(isGuest());
}

void SignIn::visit(const QString& server)
{
    replace(&Progress::isVisiting, true);
    appContext()->setServer(server);
}

bool SignIn::isVisiting()
{
    return read(&Progress::isVisiting);
}

void SignIn::returnHome()
{
    if (replace(&Progress::isVisiting, false)) {
        appContext()->setServer(WqConfigMgr().deploymentServer());
    }
}

bool SignIn::isAtServerInUse()
{
    return read(&Progress::sessionServer) == appContext()->server();
}
