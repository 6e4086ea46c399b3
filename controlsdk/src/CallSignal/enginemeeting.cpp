/*
 * Tracks whether the engine is out of a meeting, in it or leaving it, so that a new call's join
 * waits for the old meeting's end. A join() during the leaving is only marked as due; onOver()
 * hands that mark back once, and its caller must join again. leave() may run later on the UI
 * thread.
 */
#include "enginemeeting.h"

#include "avsdkwrapper_qv.h"
#include "qorconfsdkprivate.h"

EngineMeeting::EngineMeeting(QorConfSDKPrivate& core)
    : m_core(core)
{
}

int EngineMeeting::join()
{
    auto* engine = m_core.engine();
    if (!engine) {
        return -1;
    }
    if (isJoined()) {
        leave();
    }
    // Also reached straight from the leave() above: the phase goes from Joined to Leaving, and 0
    // means here that the join is due, not done.
    if (isLeaving()) {
        m_isJoinDue = true;
        return 0;
    }
    const int result = engine->join(m_core._conf.ext_dialnum, m_core._conf.passcode, m_core.getDispName());
    if (result == 0) {
        m_phase = Phase::Joined;
        ++m_joins;
    }
    return result;
}

void EngineMeeting::leave(bool is_leave)
{
    m_isJoinDue = false;
    if (isLeaving()) {
        return;
    }
    // With no meeting of its own the phase stays Out, yet the engine is still told, which serves a
    // meeting joined past this library.
    if (isJoined()) {
        m_phase = Phase::Leaving;
    }
    const auto operation = is_leave ? &QORCLOUD::AVSDK::leave : &QORCLOUD::AVSDK::endMeeting;
    if (auto* wrapper = m_core.engineWrapper()) {
        // The join count is captured by value: a leave queued at 3 does nothing if a further join
        // has made it 4 by then.
        wrapper->runOnUiThread([this, wrapper, operation, joins = m_joins] {
            const Gate::Event event(m_core.gate);
            if (joins == m_joins) {
                wrapper->syncForward(operation);
            }
        });
    } else if (auto* engine = m_core.engine()) {
        (engine->*operation)();
    }
}

bool EngineMeeting::onOver()
{
    m_phase = Phase::Out;
    return std::exchange(m_isJoinDue, false);
}
