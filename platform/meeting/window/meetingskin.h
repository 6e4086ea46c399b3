#pragma once

#include <QColor>

/// The program's colours, for what the meeting's windows paint by themselves.
struct MeetingSkin
{
    QColor accent{"#8A2DCF"};
    QColor text{"#414D68"};
    QColor background{"#F8F8F8"};
    QColor surface{Qt::white};
    QColor line{"#E4E4E4"};
    QColor hover{"#EEEEEE"};
};
