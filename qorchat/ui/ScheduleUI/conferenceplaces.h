#pragma once

#include "dataDef/wqlocalconfroom.h"

#include <QWidget>

class PersonPicker;
class QCheckBox;
class SelectedPersonListView;

/// The scheduling form's places. A place brings its devices into the conference, and a device its place.
class ConferencePlaces : public QWidget
{
    Q_OBJECT

public:
    ConferencePlaces(PersonPicker* picker, SelectedPersonListView* invitees, QWidget* parent = nullptr);

    /// In the place of those that were there, whose devices go.
    void fill(const WqLocalConfRoomList& places, bool invitesDevices);
    WqLocalConfRoomList places() const;
    void setParticipantLimit(int limit) { m_limit = limit; }

    // Not used by the client itself.
    /// For a device that is about to leave the invitees: the last one of a place takes the place along.
    void slot_uncheckConfPlace(const WqAddressBookPtr& device);

private slots:
    void slot_selectConfPlace();
    void slot_checkConfPlace(const WqAddressBookPtr& device);

private:
    void list(const WqLocalConfRoom& place);
    void addDeviceByConfPlaces(const QStringList& placeIds);
    void removeDeviceByConfPlaces(const QStringList& placeIds);

    PersonPicker* const m_picker;
    SelectedPersonListView* const m_invitees;
    QCheckBox* const m_usesPlaces;
    SelectedPersonListView* const m_places;
    int m_limit = 0;
};
