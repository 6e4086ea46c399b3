#pragma once

#include "business/wqqorprocess.h"

#include <QObject>

/// Chat groups and their classifications. It has no requests yet, and so takes no reply.
class WqQorChannelProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorChannelProcess(QObject* parent = nullptr);

    QString sign() override { return "WqQorChannel"; }

signals:
    void sig_onGroupFinished(WqAddressBookOutMap map);
    /// The classifications are there: the groups can be asked for.
    void sig_onGetClassfication();
};
