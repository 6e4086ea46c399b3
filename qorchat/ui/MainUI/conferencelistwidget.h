#pragma once

#include "dataDef/wqconference.h"
#include "dataDef/wqconferenceroom.h"
#include "ui/MainUI/emptylist.h"

/// The side list of the conferences.
class ConferenceListWidget : public EmptyList
{
    Q_OBJECT

public:
    explicit ConferenceListWidget(QWidget* parent = nullptr);

    // What the main panel tells the list.
    void setConfList(const WqConferenceList&) {}
    void insertConf(const WqConference&) {}
    void updateConf(const WqConference&) {}
    void deleteConf(const WqConference&) {}
    void setConfRoomList(const WqConferenceRoomList&) {}
    void deleteConfRoom(const QString&) {}
    void deleteConfTemp(const QString&) {}
    void expandClassification(const QString&) {}

    // Choose an entry by its kind and id, or the first of its kind, and select it.
    void setToSelectId(const QString&, const QString&) {}
    void initConfToSelectId() {}
    void initConfRoomToSelectId() {}
    void slot_toSelectId() {}
};
