#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"

#include <QObject>

/// Whether a list holds the conference or room with an id. Nothing in the client uses it.
class WqContainerHandler : public QObject
{
    Q_OBJECT

public:
    explicit WqContainerHandler(QObject* parent = nullptr);
    static WqContainerHandler* Instance();

    bool contains(const QList<WqConference>& conferences, const WqConference& conference);
    bool contains(const QList<WqConference>& conferences, const QString& id);
    bool contains(const QList<WqConferenceRoom>& rooms, const WqConferenceRoom& room);
    bool contains(const QList<WqConferenceRoom>& rooms, const QString& id);
};
