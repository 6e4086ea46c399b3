/*
 * Schedules a conference, or edits one, its series or a template, in a single form. The static
 * schedule and edit allow one form at a time, by a flag in the context that closeEvent takes back.
 * A form is built hidden behind a loading indicator; the details of its room lead to
 * slot_changeStatusByConfroom, which opens the dialog, and the first showEvent asks which rooms
 * are free. From then on changes of the time ask again, and a change of room passes through
 * followRoom, which hands the new participant limit to the parts that need it.
 */
#include "ui/ScheduleUI/createconferencewgt.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqconnectmanager.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/form.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqinputlineedit.h"
#include "ui/ScheduleUI/conferenceoptions.h"
#include "ui/ScheduleUI/conferenceplaces.h"
#include "ui/ScheduleUI/conferencetimes.h"
#include "ui/ScheduleUI/detailview.h"
#include "ui/ScheduleUI/preconditions.h"
#include "ui/ScheduleUI/roomchoice.h"
#include "ui/SelectPersonUI/personpicker.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QCheckBox>
#include <QLabel>
#include <QPushButton>
#include <QRegularExpressionValidator>
#include <QScrollArea>
#include <QTimer>

namespace CONF = QORCLOUD::CONF;

namespace {

constexpr int LONGEST_NAME = 128;
constexpr int HOUR_MS = 60 * 60 * 1000;

ConferenceTimes::Subject subjectOf(CreateConferenceWgt::EditMode mode)
{
    // The default covers template editing too, where the times are filled by nobody and stay
    // hidden.
    switch (mode) {
    case CreateConferenceWgt::NoEdit:
        return ConferenceTimes::NewConference;
    case CreateConferenceWgt::RecurrBatchEdit:
        return ConferenceTimes::WholeSeries;
    default:
        return ConferenceTimes::OneConference;
    }
}

/// The context's record has the remark and the picture.
WqAddressBookPtr entryOf(const WqPerson& participant)
{
    // Devices and persons are looked up in separate lists. A participant whom the context doesn't
    // know still gets an entry, made from the conference's own data.
    const WqAddressBookPtr known = participant.getType() == "ENDPOINT"
                                       ? appContext()->getDeviceByID(participant.getId())
                                       : WqAddressBookPtr(appContext()->getPersonByID(participant.getId()));
    return known ? known : WqUserPointer::create(participant);
}

} // namespace

void CreateConferenceWgt::askForRooms(unsigned int tag)
{
    // The window is one hour long: with a start at 15:00 it asks for rooms that are free until
    // 16:00.
    const qint64 start = ConferenceTimes::nextFullHour(QDateTime::currentDateTime()).toMSecsSinceEpoch();
    emit WqConfCtrl::Instance()->sig_confRoomAvaliable(start, start + HOUR_MS, true, {}, tag);
}

CreateConferenceWgt* CreateConferenceWgt::schedule(CreateMode mode, const QString& groupId,
                                                   const WqConferenceRoomList& free)
{
    WqAppContext* context = appContext();
    // The tests run from left to right, so without a connection the rooms aren't checked.
    if (checkConnected() && checkBookableRooms() && !context->getCreateConferenceWgtShowed()) {
        // Set before the form is built, so that a second call in the meantime gets nullptr.
        context->setCreateConferenceWgtShowed(true);
        auto* form = new CreateConferenceWgt(mode, groupId);
        emit WqConnectManager::Instance()->sig_showLoadingIndicator();
        // The room is chosen once control is back in the event loop, which lets the caller fill
        // the returned form first. The list is copied into the lambda, and with the form as
        // context the call is dropped if the form is destroyed before.
        QTimer::singleShot(0, form, [form, free] { form->setFirstConfRoomToCur(free); });
        return form;
    }
    if (!context->getCreateConferenceWgtShowed()) { // Else the form that is about to show asks for it.
        // The wish to start at once would otherwise wait in the context and be taken up by some
        // later form.
        context->setCreateConf_now(false);
    }
    return nullptr;
}

CreateConferenceWgt* CreateConferenceWgt::edit(EditMode mode, const WqConference& conference)
{
    WqAppContext* context = appContext();
    if (context->getCreateConferenceWgtShowed()) {
        return nullptr;
    }
    context->setCreateConferenceWgtShowed(true);
    // Anyone may edit a template here. A conference of somebody else opens as MemberEdit, whatever
    // mode was asked for.
    const bool mayEdit = mode == TemplateEdit || conference.getOwnerId() == context->currentUserID();
    WqConference edited = conference;
    if (mode == RecurrBatchEdit) {
        edited.setId(conference.getParentId()); // Whoever owns it, the change goes to the series.
    }
    // mode is still the one asked for, so an invitee's MemberEdit that came from GeneralEdit keeps
    // its group.
    const QString groupId = mode == GeneralEdit ? conference.getAssociateGroupId() : QString();
    auto* form = new CreateConferenceWgt(mayEdit ? mode : MemberEdit, edited, groupId);
    // Has to precede the choice of the room: for MemberEdit that may show the form at once, and
    // showEvent is what hides the indicator again.
    emit WqConnectManager::Instance()->sig_showLoadingIndicator();
    form->setCurConfRoom(conference.getRoomId());
    return form;
}

CreateConferenceWgt::CreateConferenceWgt(CreateMode mode, const QString& associateGroupId, QWidget* parent)
    : CreateConferenceWgt(mode, NoEdit, associateGroupId, parent)
{
}

CreateConferenceWgt::CreateConferenceWgt(EditMode mode, const WqConference& conf, const QString& associateGroupId,
                                         QWidget* parent)
    : CreateConferenceWgt(NormalCreate, mode, associateGroupId, parent)
{
    // The delegated constructor has finished by now, so the fields and connections that this fills
    // and triggers exist.
    setUIDataByConf(conf);
}

// m_places needs the picker and the list of the base class, and m_options needs m_places. Members
// are initialised in the order of their declaration, so the class has to declare m_places before
// m_options.
CreateConferenceWgt::CreateConferenceWgt(CreateMode create, EditMode edit, const QString& groupId, QWidget* parent)
    : PickerDialog(parent)
    , createMode(create)
    , editMode(edit)
    , associateGroupId(groupId)
    , m_sending(new OwnRequest(this))
    , m_lookUp(new OwnRequest(this))
    , m_templateName(Form::field<WqInputLineEdit>("templateNameEdit"))
    , m_name(Form::field<WqInputLineEdit>("nameEdit"))
    , m_times(new ConferenceTimes(subjectOf(edit)))
    , m_rooms(new RoomChoice)
    , m_places(new ConferencePlaces(m_picker, m_selected))
    , m_options(new ConferenceOptions(m_places))
    , m_savesTemplate(Form::text<QCheckBox>("saveAsConfTempCbx", tr("Save as template")))
    , m_savedTemplateName(Form::field<WqInputLineEdit>("saveAsConfTempLet"))
    , m_scrollArea(Form::named<QScrollArea>("scrollArea"))
{
    setObjectName("CreateConferenceWgt");
    setFixedSize(800, 650);
    setTitle(!isEdit()                  ? tr("Schedule Conference")
             : editMode == TemplateEdit ? tr("Edit Conference Template")
                                        : tr("Edit Conference"));
    initWidget();
    // Connected before the picker gets its first entry, so that the options hear of that change of
    // the count as well.
    initConnections();
    initPicker();
    // No room has been chosen yet; this gives the limits and the OK button a defined state until
    // one is.
    followRoom();
}

void CreateConferenceWgt::initWidget()
{
    for (QLineEdit* name : {m_templateName, m_name, m_savedTemplateName}) {
        name->setMaxLength(LONGEST_NAME);
    }
    // Any character but "&" is accepted: of "R&D" typed, "RD" remains.
    m_name->setValidator(new QRegularExpressionValidator(QRegularExpression("[^&]+"), this));
    m_name->setClearButtonEnabled(editMode != MemberEdit);
    m_name->setPlaceholderText(tr("Please enter the conference name"));
    // The display name may still be empty at this point. completeOwnName puts it in front when the
    // user's own data arrives.
    m_name->setText(appContext()->getMySelfInfo()->getDisplayName() + tr("'s scheduled conference"));

    const bool isTemplate = editMode == TemplateEdit;
    QWidget* templateName = Form::titled(tr("Template Name"), m_templateName);
    QWidget* name = Form::titled(isTemplate ? tr("Conference Title") : tr("Name"), m_name);
    QWidget* members = makeMembers();
    QWidget* roomChoice = Form::titled(tr("Conference room"), m_rooms);
    QWidget* room = Form::column({roomChoice, m_options}, 12);
    QWidget* templateChoice = makeTemplateChoice();
    QWidget* rows = Form::column({templateName, name, m_times, members, room, templateChoice, nullptr}, 16);
    rows->setObjectName("scrollAreaWidgetContents");
    rows->layout()->setContentsMargins(16, 16, 6, 16);
    m_scrollArea->setWidget(rows);
    m_scrollArea->setWidgetResizable(true);
    m_scrollArea->setFocusPolicy(Qt::NoFocus);
    m_scrollArea->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    m_scrollArea->setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn); // The fields keep their width.
    setForm(m_scrollArea);
    setTabOrder(m_templateName, m_times->startNowBox()); // Tab leads from the name to the date, and on downwards.

    // Done after the rows have found their parent: a widget without one would open as a window of
    // its own when made visible.
    templateName->setVisible(isTemplate);
    m_times->setVisible(!isTemplate);
    m_options->setIsTemplate(isTemplate);
    templateChoice->setVisible(!isEdit());
    // The name, the times, the room and the options are locked, which leaves the participants to
    // change.
    if (editMode == MemberEdit) {
        name->setEnabled(false);
        m_times->setEnabled(false);
        roomChoice->setEnabled(false);
        m_options->setReadOnly();
    }
}

QWidget* CreateConferenceWgt::makeMembers()
{
    auto* count = Form::named<QLabel>("memberCountLbl");
    // The label is the context of the connection, so the lambda can't run after the label is gone.
    connect(m_selected, &SelectedPersonListView::sig_countChanged, count, [count](int members) {
        count->setText(members == 1 ? tr("1 people") : QString::number(members) + tr(" people"));
    });
    auto* hint = Form::text<QLabel>("membersHintLbl", tr("(Please check from the left)"));
    // With its own width ignored, the hint gives way when the row gets narrow instead of widening
    // it. The stretch factor below hands it the space that is left.
    hint->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    QWidget* head = Form::row({Form::title(tr("Equipment and participant")), hint, count}, 4);
    static_cast<QBoxLayout*>(head->layout())->setStretchFactor(hint, 1);
    m_selected->growWithEntries(5);
    m_selected->setAccessibleName(tr("Equipment and participant"));
    return Form::column({head, framed(m_selected)});
}

QWidget* CreateConferenceWgt::makeTemplateChoice()
{
    m_savedTemplateName->setPlaceholderText(m_name->text());
    m_savedTemplateName->setAccessibleName(tr("Template Name"));
    QWidget* choice = Form::column({m_savesTemplate, m_savedTemplateName});
    m_savedTemplateName->hide();
    // textEdited comes from typing and not from setText, so a prefilled name leaves this field
    // empty and shows as its placeholder. Each edit of the conference name replaces what the
    // template name held.
    connect(m_name, &QLineEdit::textEdited, m_savedTemplateName, &QLineEdit::setText);
    connect(m_savesTemplate, &QCheckBox::toggled, this, [this](bool saves) {
        m_savedTemplateName->setVisible(saves);
        if (saves) {
            DetailView::scrollTo(m_scrollArea, m_savedTemplateName);
            m_savedTemplateName->setFocus();
            m_savedTemplateName->selectAll();
        }
    });
    return choice;
}

void CreateConferenceWgt::initPicker()
{
    const WqGroupPtr group = appContext()->getGroupByID(associateGroupId);
    // A known group offers its members. Without a group, or when editing, the contacts and devices
    // are offered. A new conference for a group that the context doesn't know offers nobody.
    if (group) {
        setContacts(group->getMembers());
    } else if (associateGroupId.isEmpty() || isEdit()) {
        m_picker->offerContacts(PersonPicker::WithDevices);
    } else {
        m_picker->offer({});
    }
    m_picker->add(appContext()->getMySelfInfo(), true);
    // Count and limit are read at each check, so another room takes effect without setting this
    // again. With a limit of 25 an entry is let in while the list holds 24, and refused once it
    // holds 25.
    m_picker->setAdmission([this](const WqAddressBookPtr&) { return m_selected->count() < participantLimit(); });
}

void CreateConferenceWgt::initConnections()
{
    connect(m_okButton, &QAbstractButton::clicked, this, &CreateConferenceWgt::slot_confSubmit);
    // Prefilling changes the times as well, but before the form is shown getAvaliableConfRooms
    // does nothing.
    connect(m_times, &ConferenceTimes::sig_changed, this, [this] { getAvaliableConfRooms(true); });
    connect(m_selected, &SelectedPersonListView::sig_countChanged, m_options, &ConferenceOptions::setInviteeCount);
    connect(m_options, &ConferenceOptions::sig_generatesNumber, m_rooms, &RoomChoice::setGeneratesNumber);
    connect(m_options, &ConferenceOptions::sig_unfolded, this,
            [this](QWidget* part) { DetailView::scrollTo(m_scrollArea, part); });
    connect(m_rooms, &RoomChoice::sig_roomDetails, this, &CreateConferenceWgt::slot_changeStatusByConfroom);
    connect(m_rooms, &RoomChoice::sig_choiceChanged, this, &CreateConferenceWgt::followRoom);
    connect(m_rooms, &RoomChoice::sig_detailsFailed, this, [this] {
        // A form whose room details fail before it was shown would stay hidden and keep others
        // from opening. Closing it frees the flag and hides the indicator. A visible form stays
        // open.
        if (!isShown) {
            close();
        }
    });
    connect(AppSignals::Instance(), &AppSignals::sig_onMyinfoOK, this, &CreateConferenceWgt::completeOwnName);
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_networkUnavailable, m_rooms,
            &RoomChoice::expectChanges);
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_networkAvailable, this, [this] { // Every few seconds.
        // As the signal keeps coming, each step has its own guard: the rooms are asked for if
        // their list is out of date, and the look-up starts if none is under way.
        if (!m_rooms->isUpToDate()) {
            getAvaliableConfRooms(false);
        }
        if (!m_lookUp->isUnderWay()) {
            lookForCreated();
        }
    });
    expectAnswer();
    connect(WqConnectManager::Instance(), &WqConnectManager::sig_onGetDeviceBatch, this,
            &CreateConferenceWgt::slot_updateDevices1);
}

void CreateConferenceWgt::completeOwnName()
{
    const WqUserPointer me = appContext()->getMySelfInfo();
    // The text equals the bare suffix if the display name was empty when the form was built: "'s
    // scheduled conference" becomes "Ann's scheduled conference". A name that the user has changed
    // doesn't match and stays.
    if (const QString nameless = tr("'s scheduled conference"); m_name->text() == nameless) {
        m_name->setText(me->getDisplayName() + nameless);
    }
    for (const WqAddressBookPtr& invitee : m_selected->getPersonInfoList()) {
        if (invitee->getId() == me->getId()) {
            invitee->setName(me->getName());
        }
    }
    // The records were changed behind the list's back, so it has to be told to repaint.
    m_selected->viewport()->update();
}

void CreateConferenceWgt::slot_updateDevices1(const WqAddressBookOutMap& devices)
{
    // Other requests are answered through the same signal. A batch is taken if this form has asked
    // and the context still holds that request; afterwards the id is cleared, so later batches are
    // ignored.
    if (deviceRequestId.isNull() || appContext()->dequeueRequest(CONF::DeviceList, deviceRequestId).isNull()) {
        return;
    }
    deviceRequestId = {};
    for (const WqAddressBookPtr& invitee : m_selected->getPersonInfoList()) {
        // An id that isn't in the answer gives a null pointer, and its entry stays as it is. The
        // others are overwritten in place, so the list keeps its pointers.
        if (const WqAddressBookPtr device = devices.value(invitee->getId())) {
            *invitee = *device;
            invitee->setName(device->getName()); // A person's name isn't among the fields that were copied.
        }
    }
    m_selected->viewport()->update();
}

void CreateConferenceWgt::setContacts(const QList<WqUserPointer>& contacts)
{
    // Members of a group come under a folder with a title; without a group the title is empty.
    const QString folder = associateGroupId.isEmpty() ? QString() : tr("Group Member");
    m_picker->offer(PersonPicker::folderOf(folder, {contacts.begin(), contacts.end()}));
}

void CreateConferenceWgt::setUIDataByConf(const WqConference& conf)
{
    // Stored first, because participantLimit reads it, and through it the picker's admission while
    // the participants are added below.
    conference = conf;
    m_listed = appContext()->getConfById(conf.getId());
    m_name->setText(conf.getTitle());
    m_templateName->setText(conf.getTemplateName());
    // setText above doesn't raise textEdited, so the placeholder has to be renewed by hand.
    m_savedTemplateName->setPlaceholderText(conf.getTitle());
    m_options->fill(conf, isEdit());
    // An edited conference keeps the room it has booked. A new one that is filled from a model
    // gets the room pinned if the context knows it; an unknown one comes back with an empty id.
    if (isEdit()) {
        m_rooms->setBooked(conf);
        m_places->fill(conf.getLocalRooms(), false);
    } else if (const auto room = appContext()->getConfRoomByID(conf.getRoomId()); !room.getRoomId().isEmpty()) {
        m_rooms->pin(room);
    }
    // A new conference keeps the form's own times, and a template has none to show.
    if (isEdit() && editMode != TemplateEdit) {
        m_times->fill(conf);
    }
    const QString me = appContext()->currentUserID();
    for (const WqPerson& participant : conf.getParticipants()) {
        // The user's own entry is there since initPicker, and a participant without an id couldn't
        // be told from others.
        if (participant.getId() != me && !participant.getId().isEmpty()) {
            const WqAddressBookPtr invitee = entryOf(participant);
            m_picker->add(invitee, editMode == MemberEdit);
            if (!isEdit()) {
                emit m_picker->sig_checkedPerson(invitee); // A device brings its place.
            }
        }
    }
    // Follows the loop, since the owner may be among the entries that were just added.
    m_selected->setPersonRoleInfo(conf.getOwnerId(), 0);
    followRoom();
}

void CreateConferenceWgt::setUIConfPlaceData(const QList<WqLocalConfRoom>& rooms)
{
    m_places->fill(rooms, !isEdit());
    // Without places the options stay folded, as there is nothing in them to point out.
    if (!rooms.isEmpty()) {
        m_options->unfold();
    }
}

void CreateConferenceWgt::setCurConfRoomData(const WqConferenceRoom& room)
{
    m_rooms->pin(room);
}

void CreateConferenceWgt::setCurConfRoom(const QString& roomId)
{
    // An invitee can't change the room, so there is no choice to make: the form goes on with the
    // current room and opens directly.
    if (editMode == MemberEdit) {
        slot_changeStatusByConfroom(m_rooms->getCurConfroom());
    } else {
        m_rooms->choose(roomId);
    }
}

void CreateConferenceWgt::setFirstConfRoomToCur(const WqConferenceRoomList& free)
{
    m_rooms->chooseFirst(free);
}

void CreateConferenceWgt::slot_changeStatusByConfroom(const WqConferenceRoom& room)
{
    m_options->setRoom(room, !isEdit() && createMode != TemplateCreate);
    followRoom();
    // Later changes of the room come through here too; the dialog is created for the first of
    // them.
    if (!isVisible()) {
        WqDialogManager::Instance()->createDialog(this, windowTitle(), true);
    }
}

/// Also when the list has chosen the room, which leaves what the user has set.
void CreateConferenceWgt::followRoom()
{
    // The options, the picker, the places and the OK button depend on the room, so a change to the
    // room or to the conference has to end here to keep them in step.
    m_options->followRoom(m_rooms->getCurConfroom());
    m_picker->setCheckLimit(participantLimit());
    m_places->setParticipantLimit(participantLimit());
    updateOkButton();
}

int CreateConferenceWgt::participantLimit() const
{
    const WqConferenceRoom room = m_rooms->getCurConfroom();
    // A new conference, or one that moves to another room, is bound by that room's limit as it
    // stands.
    if (!isEdit() || room.getRoomId() != conference.getRoomId()) {
        return room.getParticipantLimit();
    }
    // In its own room a conference keeps the larger limit: booked for 100 in a room that now
    // allows 50, it still takes 100. If neither gives a number above 0, editing isn't limited.
    const int limit = qMax(room.getParticipantLimit(), conference.getParticipantLimit());
    return limit > 0 ? limit : std::numeric_limits<int>::max();
}

void CreateConferenceWgt::getAvaliableConfRooms(bool timeChanged)
{
    // Before the form is shown nothing is asked, since showEvent does so once with the final
    // times. A template has no time to check, and an invitee no room to choose.
    if (isShown && editMode != TemplateEdit && editMode != MemberEdit) {
        // The form's times are written into a copy, so conference keeps what it was loaded with.
        WqConference times = conference;
        m_times->write(times);
        m_rooms->askAvailability(m_times->isSeries() ? RoomChoice::seriesOf(times)
                                                     : RoomChoice::Window{m_times->start(), m_times->duration()},
                                 timeChanged);
    }
}

void CreateConferenceWgt::startAtOnceIfAsked()
{
    WqAppContext* context = appContext();
    if (isEdit() || !context->getCreateConf_now()) {
        return;
    }
    const WqPerson partner = context->createP2pConf_person();
    // Both values are taken out of the context before they are used, so that the next form doesn't
    // start at once as well or invite the same partner.
    context->setCreateConf_now(false);
    context->setCreateP2pConf_person({});
    m_times->startNow();
    if (!partner.getId().isEmpty()) {
        m_picker->add(WqUserPointer::create(partner));
    }
}

void CreateConferenceWgt::showEvent(QShowEvent* event)
{
    PickerDialog::showEvent(event);
    // A window can be shown more than once, for instance after it was hidden. The rest is for the
    // first time.
    if (isShown) {
        return;
    }
    // Runs while isShown is still false, so the change of the times that it makes asks for no
    // rooms. The single request follows below, and needs isShown to be true.
    startAtOnceIfAsked();
    isShown = true;
    emit WqConnectManager::Instance()->sig_hideLoadingIndicator();
    getAvaliableConfRooms(false);
    // A long name shows its beginning, also where all of it is selected.
    m_templateName->home(false);
    m_name->home(false);
    if (!isEdit()) { // There, a name that is typed at once is somebody's to add.
        m_name->setFocus();
        // Selecting backwards from the end leaves the cursor at the start, so the field shows the
        // beginning. selectAll would leave it at the end.
        m_name->end(false);
        m_name->home(true);
    }
}

void CreateConferenceWgt::closeEvent(QCloseEvent* event)
{
    appContext()->setCreateConferenceWgtShowed(false);
    // Closed before it was ever shown, such as after failed room details: showEvent hasn't hidden
    // the indicator, so it is done here.
    if (!isShown) {
        emit WqConnectManager::Instance()->sig_hideLoadingIndicator();
    }
    PickerDialog::closeEvent(event);
}
