#pragma once

#include "business/wqqorprocess.h"

#include <QObject>

/// Conferences, their templates, and meeting rooms. So far it knows the device report alone.
///
/// An operation with the name of a request prepares its reply; the facade sends the request itself afterwards.
class WqQorConfProcess : public QObject, public WqQorProcess
{
    Q_OBJECT

public:
    explicit WqQorConfProcess(QObject* parent = nullptr);

    QString sign() override { return "wqqorconf"; }

    void confSyncdata(const QString& kind, bool on);
};
