/*
 * Keeps one record of how far the sign-in has come, and lets any thread read it as a copy or edit
 * it under its lock. begin() starts an attempt; succeed() stores its mode and leads on to the
 * session, while settle() ends the waiting. For a guest from the join dialog, learn() comes
 * between these two. Calls that don't fit the current phase mostly leave it alone.
 */
#include "common/signin.h"

#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"

#include <mutex>

using SignIn::Asker;
using SignIn::Phase;

namespace {

struct Progress
{
    Phase phase = Phase::Out;
    QString mode; ///< Of the attempt or the session.
    Asker asker = Asker::LoginWindow;
};

/// The settings and the context have locks of their own, and are used outside this one.
class SharedProgress
{
public:
    Progress get()
    {
        const std::lock_guard lock(m_mutex);
        return m_progress;
    }

    // The edit runs with the mutex held, and that isn't recursive: an edit that called phase(),
    // mode() or another reader here would block forever.
    template<class Change>
    void change(const Change& edit)
    {
        const std::lock_guard lock(m_mutex);
        edit(m_progress);
    }

private:
    std::mutex m_mutex;
    Progress m_progress;
};

// Never destroyed, so that threads still running while the program exits can go on asking.
SharedProgress& progress = *new SharedProgress;

bool isSignedIn(Phase phase)
{
    return phase != Phase::Out && phase != Phase::SigningIn;
}

} // namespace

Phase SignIn::phase()
{
    return progress.get().phase;
}

bool SignIn::isUser()
{
    // One copy for both tests, so that phase and mode belong to the same moment.
    const Progress now = progress.get();
    return isSignedIn(now.phase) && now.mode != LoginMode::GUEST;
}

bool SignIn::isGuest()
{
    const Progress now = progress.get();
    return isSignedIn(now.phase) && now.mode == LoginMode::GUEST;
}

bool SignIn::isConnected()
{
    const Phase now = phase();
    return isSignedIn(now) && now != Phase::CutOff;
}

bool SignIn::isUnderWay()
{
    const Phase now = phase();
    return now == Phase::SigningIn || now == Phase::GuestLearns || now == Phase::GuestWaits;
}

bool SignIn::isByWebPage()
{
    return progress.get().asker == Asker::WebPage;
}

QString SignIn::mode()
{
    const Progress now = progress.get();
    return now.phase == Phase::Out ? WqConfigMgr().getLoginMode() : now.mode;
}

void SignIn::begin(const QString& mode, Asker asker)
{
    progress.change([&](Progress& now) {
        now.phase = Phase::SigningIn;
        now.mode = mode;
        now.asker = asker;
    });
}

void SignIn::succeed()
{
    // Without an attempt or session this is the stored mode itself, and then neither of the two
    // settings below is touched.
    const QString mode = SignIn::mode();
    WqConfigMgr configuration;
    const QString stored = configuration.getLoginMode();
    // A token belongs either to a user or to a guest. On a change between them it goes before the
    // new mode is stored; from password to saml it stays.
    if ((mode == LoginMode::GUEST) != (stored == LoginMode::GUEST)) {
        configuration.setToken({});
    }
    if (mode != stored) {
        configuration.setLoginMode(mode);
    }
    progress.change([&](Progress& now) {
        // Only an attempt that was under way leads to GuestLearns. A guest from the join dialog
        // whose connection comes back is in phase CutOff here, and goes straight to In.
        const bool wantsToJoin = now.phase == Phase::SigningIn && now.asker == Asker::JoinDialog;
        now.phase = wantsToJoin ? Phase::GuestLearns : Phase::In;
        now.mode = mode;
    });
}

void SignIn::cutOff()
{
    progress.change([](Progress& now) {
        // A break during an attempt doesn't count: SigningIn stays until succeed() or settle().
        if (isSignedIn(now.phase)) {
            now.phase = Phase::CutOff;
        }
    });
}

void SignIn::learn()
{
    progress.change([](Progress& now) {
        if (now.phase == Phase::GuestLearns) {
            now.phase = Phase::GuestWaits;
        }
    });
}

void SignIn::settle()
{
    progress.change([](Progress& now) {
        if (now.phase == Phase::SigningIn) {
            now.phase = Phase::Out;
        } else if (now.phase == Phase::GuestLearns || now.phase == Phase::GuestWaits) {
            now.phase = Phase::In;
        }
    });
}

void SignIn::end()
{
    appContext()->setToken({});
    // Mode and asker stay as they were, but mode() turns to the settings as soon as the phase is
    // Out.
    progress.change([](Progress& now) { now.phase = Phase::Out; });
}
