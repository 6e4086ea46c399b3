#pragma once

#include <QObject>

class WqConference;

/// Follows the conference controller, and answers it with what the user sees around a meeting. There is no meeting to
/// bring him into yet: every join ends at once, and says so. For the GUI thread.
class ConfUIManager : public QObject
{
    Q_OBJECT

public:
    explicit ConfUIManager(QObject* parent = nullptr);

    /// The user has agreed to quit in the middle of a meeting.
    void onAppQuit();

public slots:
    void slot_start_conference(const WqConference& confinfo);
    void slot_onCallEnd();
};
