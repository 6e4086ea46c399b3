#pragma once

#include "look.h"
#include "meetingsdkwindow.h"

#include <QDialog>

/// Asks somebody who came in without sound whether he wants some.
class AudioPanel : public QDialog
{
    Q_OBJECT
public:
    AudioPanel(MeetingSdk& sdk, const Look::Style& style);
};
