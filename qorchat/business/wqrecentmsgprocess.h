#pragma once

#include "business/wqqorprocess.h"

#include <QObject>

/// Rooms of recent conversations.
class WqRecentMsgProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqRecentMsgProcess(QObject* parent = nullptr);

    QString sign() override { return "wqrecentMSG"; }
};
