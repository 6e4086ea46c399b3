/*
 * Keeps the venue list and the invited devices in step, in both directions. Rooms chosen in the
 * dialog go through fill, which compares them with the listed ones and has the picker remove or
 * add the devices; a device that the picker reports as checked only brings its room into the list.
 * The invitee list is read here but changed through the picker alone. The participant limit starts
 * at 0, so it has to be set before a room can bring devices along.
 */
#include "ui/ScheduleUI/conferenceplaces.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"
#include "ui/SelectPersonUI/selectpersonwgt.h"

#include <QCheckBox>
#include <QLabel>
#include <QToolButton>

namespace {

// The copy is shared as an address book entry, so a room can stand in the same kind of list as
// persons. places() casts the entries back, so only entries made here may get into m_places.
WqAddressBookPtr entryOf(const WqLocalConfRoom& place)
{
    const auto entry = QSharedPointer<WqLocalConfRoom>::create(place);
    entry->setType("localconfroom");
    return entry;
}

/// Those that the directory knows.
QList<WqAddressBookPtr> devicesOf(const QStringList& placeIds)
{
    QList<WqAddressBookPtr> devices;
    for (const WqLocalConfRoom& place : appContext()->getLocalConfRoomList()) {
        // A room that isn't asked for yields an empty list and so no devices.
        for (const WqPerson& device : placeIds.contains(place.getId()) ? place.getDevices() : QList<WqPerson>()) {
            if (const WqAddressBookPtr known = appContext()->getDeviceByID(device.getId())) {
                devices.append(known);
            }
        }
    }
    return devices;
}

} // namespace

ConferencePlaces::ConferencePlaces(PersonPicker* picker, SelectedPersonListView* invitees, QWidget* parent)
    : QWidget(parent)
    , m_picker(picker)
    , m_invitees(invitees)
    , m_usesPlaces(Form::text<QCheckBox>("useLocalConfRoomCbx", tr("Local conference room")))
    , m_places(Form::named<SelectedPersonListView>("confPlaceSelected"))
{
    auto* select = Form::named<QToolButton>("selectConfPlaceBtn");
    select->setIcon(QIcon(":/Basic/QrcFile/Basic/icon_add.svg"));
    select->setToolTip(tr("Local conference room"));
    select->setAccessibleName(select->toolTip());
    select->setFixedSize(24, 24);
    auto* count = Form::named<QLabel>("confPlaceCountLbl");
    m_places->growWithEntries(4);
    m_places->setEmptyText(tr("No room is chosen"));
    m_places->setAccessibleName(tr("Venue"));
    QWidget* list = PickerDialog::framed(m_places);
    QWidget* head = Form::row({m_usesPlaces, select, nullptr, count});
    head->setFixedHeight(24);
    Form::fill(this, {Form::title(tr("Venue")), head, list});

    for (QWidget* part : std::initializer_list<QWidget*>{select, count, list}) {
        part->hide();
        connect(m_usesPlaces, &QCheckBox::toggled, part, &QWidget::setVisible);
    }
    // clicked comes from the user alone, whereas toggled also follows setChecked. With toggled
    // here, the setChecked in fill could call fill again.
    connect(m_usesPlaces, &QCheckBox::clicked, this, [this](bool uses) {
        if (!uses) {
            fill({}, false);
        }
    });
    connect(m_places, &SelectedPersonListView::sig_countChanged, count, [count](int places) {
        const QLocale::Language language = QLocale::system().language();
        const bool hasCounterWord = language == QLocale::Chinese || language == QLocale::Japanese;
        count->setText(QString::number(places) + (hasCounterWord ? tr("individual") : QString()));
    });
    connect(select, &QToolButton::clicked, this, &ConferencePlaces::slot_selectConfPlace);
    connect(picker, &PersonPicker::sig_checkedPerson, this, &ConferencePlaces::slot_checkConfPlace);
}

void ConferencePlaces::fill(const WqLocalConfRoomList& places, bool invitesDevices)
{
    // Starts with every listed room, and those that are given again are struck out, so the rest
    // has gone. With A and B listed and B and C given, A is dropped and C is added, while B is in
    // neither list.
    QStringList dropped = m_places->getPersonList();
    QStringList added;
    m_places->clearPerson();
    for (const WqLocalConfRoom& place : places) {
        list(place);
        if (!dropped.removeOne(place.getId())) {
            added.append(place.getId());
        }
    }
    m_usesPlaces->setChecked(!places.isEmpty());
    // Removal comes before adding: a device shared by a dropped and an added room would otherwise
    // be taken out again.
    removeDeviceByConfPlaces(dropped);
    if (invitesDevices) {
        addDeviceByConfPlaces(added);
    }
}

WqLocalConfRoomList ConferencePlaces::places() const
{
    WqLocalConfRoomList places;
    for (const WqAddressBookPtr& entry : m_places->getPersonInfoList()) {
        places.append(*entry.staticCast<WqLocalConfRoom>());
    }
    return places;
}

void ConferencePlaces::list(const WqLocalConfRoom& place)
{
    if (!m_places->contains(place.getId())) {
        m_places->setNotShowDeleteBtn(place.getId(), true);
        m_places->addPerson(entryOf(place));
    }
}

void ConferencePlaces::slot_selectConfPlace()
{
    QMap<QString, WqLocalConfRoom> known;
    QList<WqAddressBookPtr> entries;
    // The listed rooms are offered too, even if the directory no longer has them. For a room in
    // both lists the later insert wins, so the directory's details are used.
    for (const WqLocalConfRoom& place : places() + appContext()->getLocalConfRoomList()) {
        known.insert(place.getId(), place);
        entries.append(entryOf(place));
    }
    auto* picker = new SelectPersonWgt(this);
    picker->setAcceptWhenSelectedNothing(true);
    picker->setPersonData(PersonPicker::folderOf(tr("Local conference room"), entries));
    picker->checkPersons(m_places->getPersonInfoList());
    connect(picker, &SelectPersonWgt::sig_Accept, this, [this, known](const QStringList& ids) {
        WqLocalConfRoomList chosen;
        for (const QString& id : ids) {
            chosen.append(known.value(id));
        }
        fill(chosen, true);
    });
    WqDialogManager::Instance()->createDialog(picker, tr("Local conference room"), true);
}

void ConferencePlaces::slot_checkConfPlace(const WqAddressBookPtr& device)
{
    if (!isEnabled() || device->getType() != "ENDPOINT") {
        return;
    }
    // Each room that holds the device is listed, but its other devices aren't invited.
    for (const WqLocalConfRoom& place : appContext()->getLocalConfRoomList()) {
        if (place.getDeviceIds().contains(device->getId())) {
            list(place);
            m_usesPlaces->setChecked(true);
        }
    }
}

// Has to run while the device is still among the invitees, as the count includes it. With two
// devices of a room invited the count is 2 and the room stays; with one it is 1 and the room goes.
void ConferencePlaces::slot_uncheckConfPlace(const WqAddressBookPtr& device)
{
    const WqLocalConfRoom place = appContext()->getDev_ConfPlaceMap().value(device->getId());
    const QStringList ids = place.getDeviceIds();
    const auto isInvited = [this](const QString& id) { return m_invitees->contains(id); };
    if (m_places->contains(place.getId()) && std::count_if(ids.begin(), ids.end(), isInvited) < 2) {
        m_places->delPerson(entryOf(place));
        m_usesPlaces->setChecked(m_places->count() > 0);
    }
}

void ConferencePlaces::addDeviceByConfPlaces(const QStringList& placeIds)
{
    QList<WqAddressBookPtr> missing;
    for (const WqAddressBookPtr& device : devicesOf(placeIds)) {
        if (!m_invitees->contains(device->getId())) {
            missing.append(device);
        }
    }
    // All the devices come or none: with a limit of 10, 8 invitees and 3 missing devices, 11 is
    // too many and only the message appears. With nothing missing there is no message, even if the
    // limit is already exceeded.
    if (!missing.isEmpty() && m_invitees->count() + missing.size() > m_limit) {
        WqMsgTip::instance()->addMsgTip(tr("Exceed the participant limit"));
        return;
    }
    for (const WqAddressBookPtr& device : std::as_const(missing)) {
        m_picker->add(device);
    }
}

void ConferencePlaces::removeDeviceByConfPlaces(const QStringList& placeIds)
{
    for (const WqAddressBookPtr& device : devicesOf(placeIds)) {
        m_picker->remove(device);
    }
}
