#pragma once

class QorConfSDKPrivate;

/// The engine's one meeting, which outlasts its call for a moment: leaving waits for the UI thread, and the engine
/// reports the end later still. The engine ends each join that it has accepted with exactly one report, "onCallEnd" or
/// "onCallFailed". Until then the next call must not join, and what the engine says isn't about that call.
class EngineMeeting
{
public:
    explicit EngineMeeting(QorConfSDKPrivate& core);

    /// Joins the call's meeting, and answers as the engine does. While the former meeting is being left it answers 0,
    /// and the join is due once onOver() says so.
    int join();
    /// Leaves, or ends the meeting for all, unless the engine is in a later one when the UI thread gets to it.
    void leave(bool is_leave = true);
    /// The engine has reported the end, or won't any more. Returns whether a join is due.
    bool onOver();

    /// The meeting is that of the current call.
    bool isJoined() const { return m_phase == Phase::Joined; }
    bool isLeaving() const { return m_phase == Phase::Leaving; }
    bool isJoinDue() const { return m_isJoinDue; }

private:
    enum class Phase { Out, Joined, Leaving };

    QorConfSDKPrivate& m_core;
    Phase m_phase = Phase::Out;
    bool m_isJoinDue = false;
    unsigned m_joins = 0;
};
