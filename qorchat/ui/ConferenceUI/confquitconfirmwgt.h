#pragma once

#include "ui/CustomUI/movewidget.h"

/// Asks whether the user leaves the meeting; a host may also end it for everybody.
class ConfQuitConfirmWgt : public MoveWidget
{
    Q_OBJECT

public:
    enum Mode { Other = 0, Host = 1, Cohost = 2, Attendee = 3 };
    enum Result { Cancel = -1, Leave = 0, End = 1 };

    explicit ConfQuitConfirmWgt(int mode, QWidget* parent = nullptr);

signals:
    /// A Result. There is none when the window is closed.
    void sig_Result(QVariant result);

protected:
    /// No stray key ends a meeting.
    void keyPressEvent(QKeyEvent*) override {}
};
