#pragma once

#include "ui/CustomUI/movewidget.h"

/// Asks the host before everybody is muted. Both answers carry whether people may unmute themselves. The box for
/// that is checked and hidden, so they always may.
class ConfMuteAllWgt : public MoveWidget
{
    Q_OBJECT

public:
    explicit ConfMuteAllWgt(bool allowUnmute, QWidget* parent = nullptr);

signals:
    void sig_Accept(QVariant allowUnmute);
    void sig_Reject(QVariant allowUnmute);
};
