#pragma once

#include "ui/CustomUI/movewidget.h"

class QLabel;

/// Stands on the screen while the user is moved into a breakout room or back.
class BreakoutRoomTipWgt : public MoveWidget
{
    Q_OBJECT

public:
    enum Status { Joining = 0, Returning = 1 };

    explicit BreakoutRoomTipWgt(QWidget* parent = nullptr);

    /// Anything but a Status changes nothing.
    void setStatus(int status);

private:
    QLabel* const m_icon;
    QLabel* const m_mainTip;
    QLabel* const m_subTip;
};
