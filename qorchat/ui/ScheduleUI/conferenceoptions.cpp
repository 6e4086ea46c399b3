/*
 * Edits the options of a conference. fill() loads them, setRoom() and followRoom() fit them to a
 * room, complaint() names the first input that won't do, and write() stores them. Two steps recur:
 * dropForbidden() unticks what the room, the number or the invite mode rules out, and
 * updateStates() then derives what is visible and enabled. m_setByUser holds options that the user
 * chose himself, which a room's defaults mustn't overwrite. m_edited is set when fill() gets a
 * conference that exists already.
 */
#include "ui/ScheduleUI/conferenceoptions.h"

#include "common/constants.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "dataDef/conferencevalues.h"
#include "logic/wqconfctrl.h"
#include "provisioning/advancedoptionsworker.h"
#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqinputlineedit.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QPushButton>
#include <QRegularExpressionValidator>
#include <QToolButton>

namespace {

// The values are the rows of m_notifyType, so "mail" has to be added before "message".
enum NotifyBy { Mail, Message };

QIcon twoStateIcon(const QString& off, const QString& on)
{
    QIcon icon(off);
    // The icon shows this file while its button is checked.
    icon.addFile(on, {}, QIcon::Normal, QIcon::On);
    return icon;
}

/// The part must have its parent.
void showWhileChecked(QAbstractButton* box, QWidget* part)
{
    // Fits a box that starts unticked. Without a parent, the part would later open as a window of
    // its own.
    part->hide();
    QObject::connect(box, &QAbstractButton::toggled, part, &QWidget::setVisible);
}

QWidget* labelled(const QString& text, QLineEdit* field)
{
    auto* label = new QLabel(text);
    // Ties the label to the field for screen readers, and for a shortcut letter in the text.
    label->setBuddy(field);
    return Form::column({label, field}, 4);
}

} // namespace

ConferenceOptions::ConferenceOptions(QWidget* places, QWidget* parent)
    : QWidget(parent)
    , m_places(places)
    , m_generates(Form::text<QCheckBox>("autoGenerateCbx", tr("Automatic number generation")))
    , m_hasPasscode(Form::text<QCheckBox>("pwdSetCbx", tr("Password settings")))
    , m_passcode(Form::field<WqInputLineEdit>("pwdEdit"))
    , m_inviteMode(Form::choice("invitaionComboBox", {QObject::tr("allow guest dial-in"), QObject::tr("owner invite"),
                                                      QObject::tr("participant invite")}))
    , m_advanced(Form::text<QPushButton>("advancedOptionHeadWgt", tr("Advanced options")))
    , m_capacity(Form::choice("personNumComboBox"))
    , m_notifies(Form::text<QCheckBox>("notifyTypeCbx", tr("Notify participants")))
    , m_notifyType(Form::choice("notifyTypeCbb", {tr("mail")}))
    , m_waitingRoom(Form::text<QCheckBox>("waitingRoomCbx", tr("Waiting room")))
    , m_joinBeforeHost(Form::text<QCheckBox>("joinBeforeHostCbx", tr("Join before the host")))
    , m_watermark(Form::text<QCheckBox>("watermarkCbx", tr("Water mark")))
    , m_interpretation(Form::text<QCheckBox>("enableInterpretationCbx", tr("Turn on simultaneous interpreting")))
    , m_stream(Form::text<QCheckBox>("enableStreamCbx", tr("Turn on live streaming")))
    , m_streamUrl(Form::field<QLineEdit>("streamUrlLet"))
    , m_streamKey(Form::field<QLineEdit>("streamKeyLet"))
    , m_pageUrl(Form::field<QLineEdit>("pageUrlLet"))
    , m_webinar(Form::text<QCheckBox>("enableWebinarCbx", tr("Turn on webinar")))
{
    // Without this row "message" can't be chosen. fill() adds it for an edited conference that
    // already uses it.
    if (appContext()->getEnableIM()) {
        m_notifyType->addItem(tr("message"));
    }
    m_streamKey->setEchoMode(QLineEdit::PasswordEchoOnEdit);
    m_advanced->setCheckable(true);
    m_advanced->setCursor(Qt::PointingHandCursor);
    m_advanced->setLayoutDirection(Qt::RightToLeft); // The arrow follows the text.
    m_advanced->setIcon(
        twoStateIcon(":/Basic/QrcFile/Basic/icon_arrow_right.svg", ":/Basic/QrcFile/Basic/icon_arrow_down.svg"));
    m_advanced->setIconSize({12, 12});

    QWidget* passcode = makePasscode();
    QWidget* advanced = makeAdvanced();
    Form::fill(this,
               {Form::column({m_generates, m_hasPasscode, passcode}, 10), Form::titled(tr("Mode"), m_inviteMode),
                Form::row({m_advanced, nullptr}), advanced},
               16);
    // Only after Form::fill(), which puts both parts into the page and so gives them a parent.
    unfoldBy(m_hasPasscode, passcode);
    unfoldBy(m_advanced, advanced);
    initConnections();
    updateStates();
}

// toggled shows the part however the box was changed. clicked comes from the user alone, so
// sig_unfolded tells of a part that he opened and not of one that the code did. By then the part
// is already visible.
void ConferenceOptions::unfoldBy(QAbstractButton* box, QWidget* part)
{
    showWhileChecked(box, part);
    connect(box, &QAbstractButton::clicked, this, [this, part](bool isOpen) {
        if (isOpen) {
            emit sig_unfolded(part);
        }
    });
}

QWidget* ConferenceOptions::makePasscode()
{
    m_passcode->setEchoMode(QLineEdit::Password);
    // complaint() relies on this validator too, through hasAcceptableInput().
    m_passcode->setValidator(new QRegularExpressionValidator(QRegularExpression(PASSCODE_PATTERN), this));
    m_passcode->setPlaceholderText(tr("Please input 4~6 digits"));
    m_passcode->setAccessibleName(m_hasPasscode->text());
    auto* eye = Form::field<QToolButton>("pwdShow");
    eye->setFixedWidth(40);
    eye->setCheckable(true);
    eye->setToolTip(tr("Show"));
    eye->setAccessibleName(eye->toolTip());
    eye->setIcon(twoStateIcon(":/Icon/QrcFile/Icon/icon_meeting_pwdeyeclose.svg",
                              ":/Icon/QrcFile/Icon/icon_meeting_pwdeye.svg"));
    connect(eye, &QToolButton::toggled, this,
            [this](bool shows) { m_passcode->setEchoMode(shows ? QLineEdit::Normal : QLineEdit::Password); });
    return Form::row({m_passcode, eye});
}

QWidget* ConferenceOptions::makeCapacity()
{
    // Steps of one up to 10, then of ten: 2, 3, ... 10, 20, ... 100, which makes 18 rows. The last
    // one is chosen at first.
    for (int people = 2; people <= 100; people += people < 10 ? 1 : 10) {
        m_capacity->addItem(QString::number(people));
    }
    m_capacity->setCurrentIndex(m_capacity->count() - 1);
    connect(m_capacity, QOverload<int>::of(&QComboBox::activated), this, &ConferenceOptions::slot_personNumCmbSelect);
    QWidget* row = Form::titled(tr("Capacity"), m_capacity);
    row->setObjectName("personNumWgt");
    row->hide();
    return row;
}

QWidget* ConferenceOptions::makeAdvanced()
{
    QWidget* addresses =
        Form::column({labelled(tr("Push stream address"), m_streamUrl), labelled(tr("Push stream key"), m_streamKey),
                      labelled(tr("Viewing address"), m_pageUrl)});
    // The rows for live streaming and webinar are kept as members, because updateStates() shows or
    // hides each as a whole.
    m_liveRow = Form::column({Form::title(tr("Live")), m_stream, addresses}, 10);
    m_webinarRow = Form::column({Form::title(tr("Webinar")), m_webinar}, 10);
    QWidget* settings = Form::column({Form::title(tr("Conference Settings")), m_notifies, m_notifyType, m_waitingRoom,
                                      m_joinBeforeHost, m_watermark, m_interpretation},
                                     10);
    unfoldBy(m_stream, addresses);
    showWhileChecked(m_notifies, m_notifyType);
    // The list has no label of its own, so a screen reader gets the text of its tick box.
    m_notifyType->setAccessibleName(m_notifies->text());
    QWidget* body = Form::column({m_places, makeCapacity(), settings, m_liveRow, m_webinarRow}, 16);
    body->setObjectName("advancedOptionBody");
    return body;
}

// toggled reports each change of the number option, whoever makes it. What clears, presets or
// remembers options hangs on clicked or activated, which come from the user alone, so fill() and
// setRoom() can set the boxes without starting any of it.
void ConferenceOptions::initConnections()
{
    connect(m_generates, &QCheckBox::toggled, this, &ConferenceOptions::sig_generatesNumber);
    connect(m_generates, &QCheckBox::clicked, this, &ConferenceOptions::slot_autoGenerateCbxClicked);
    connect(m_inviteMode, QOverload<int>::of(&QComboBox::activated), this, [this] {
        // The mode counts as the user's from here on. What it rules out is unticked before the
        // states are derived, since a ticked option stays visible.
        m_setByUser.insert(m_inviteMode);
        dropForbidden();
        updateStates();
    });
    connect(m_hasPasscode, &QCheckBox::clicked, this, [this](bool has) {
        // A box just ticked starts with an empty field, and one just unticked leaves no passcode
        // behind for write().
        m_passcode->clear();
        if (has) {
            m_passcode->setFocus();
        }
    });
    for (QCheckBox* option : {m_waitingRoom, m_joinBeforeHost}) {
        // From here on takeRoomSettings() leaves this option as the user set it.
        connect(option, &QCheckBox::clicked, this, [this, option] { m_setByUser.insert(option); });
    }
    for (QCheckBox* option : besideWebinar()) {
        connect(option, &QCheckBox::clicked, this, &ConferenceOptions::slot_setWebinarUnChecked);
    }
    connect(m_webinar, &QCheckBox::clicked, this, &ConferenceOptions::slot_checkEnableWebinar);
    // updateStates() reads the tenant's options, which may arrive after the page was built.
    connect(WqConfCtrl::Instance(), &WqConfCtrl::sig_onAdvanceOptionsOk, this, &ConferenceOptions::updateStates);
}

// With a generated number only the passcode is chosen anew. With the room's own number, all that
// the room decides is taken from it.
void ConferenceOptions::slot_autoGenerateCbxClicked(bool generates)
{
    slot_setEnableInterpretationWgt(generates);
    if (generates) {
        choosePasscode();
    } else {
        keepRoomNumber();
    }
    updateStates();
}

void ConferenceOptions::slot_setWaterMarkValue()
{
    // Needs both a mode that allows the watermark and a room that has it switched on.
    m_watermark->setChecked(InviteMode::allowsWatermark(inviteMode()) && selectedRoom.getWatermark());
}

// Can only disable. updateStates() calls it after it has set the box by the tenant's rules, and it
// mustn't enable what those forbid.
void ConferenceOptions::slot_setWaterMarkAbility()
{
    if (!InviteMode::allowsWatermark(inviteMode())) {
        m_watermark->setEnabled(false);
    }
}

void ConferenceOptions::slot_setEnableInterpretationWgt(bool enabled)
{
    // Comes before the visibility is worked out, because a ticked box would stay in sight. If
    // enabled is true, the tick stays as it was.
    m_interpretation->setChecked(enabled && m_interpretation->isChecked());
    slot_setEnableInterpretationAbility(enabled);
}

/// A template isn't offered interpreting.
void ConferenceOptions::slot_setEnableInterpretationAbility(bool enabled)
{
    const bool isOffered = !appContext()->isCustomerization && !m_isTemplate && selectedRoom.getAllowInterpretation();
    m_interpretation->setVisible(m_interpretation->isChecked() || isOffered);
    m_interpretation->setEnabled(enabled);
}

void ConferenceOptions::slot_setWebinarUnChecked(bool otherIsChecked)
{
    if (otherIsChecked) {
        m_webinar->setChecked(false);
    }
}

void ConferenceOptions::slot_checkEnableWebinar(bool isWebinar)
{
    for (QCheckBox* option : besideWebinar()) {
        if (isWebinar && option->isChecked()) {
            option->setChecked(false);
            // The webinar unticked it, not the user, so a room's default may set it again. For an
            // option that was never noted, this does nothing.
            m_setByUser.remove(option);
        }
    }
}

void ConferenceOptions::setInviteeCount(int count)
{
    m_inviteeCount = count;
    // More people may need a larger capacity at once, not just at the next choice.
    slot_personNumCmbSelect();
}

/// A capacity that is too small gives way to the first that is enough.
void ConferenceOptions::slot_personNumCmbSelect()
{
    // Starts at the chosen row, so a capacity that is enough stays, and otherwise only a later row
    // can follow. For 12 people, 10 gives way to 20. If no row is enough, as for 120, the choice
    // stays.
    for (int row = m_capacity->currentIndex(); row < m_capacity->count(); ++row) {
        if (m_capacity->itemText(row).toInt() >= m_inviteeCount) {
            m_capacity->setCurrentIndex(row);
            return;
        }
    }
}

QString ConferenceOptions::inviteMode() const
{
    // The mode is the number of the row, so the order of the texts in the constructor has to match
    // the values of InviteMode.
    return QString::number(m_inviteMode->currentIndex());
}

bool ConferenceOptions::hasGuests() const
{
    return inviteMode() == InviteMode::OPEN_TO_GUESTS;
}

void ConferenceOptions::setInviteMode(const QString& mode)
{
    // A number out of range goes to the nearest row, and a text that is no number counts as 0.
    // With three rows, "7" gives row 2 and "abc" row 0.
    m_inviteMode->setCurrentIndex(qBound(0, mode.toInt(), m_inviteMode->count() - 1));
}

// The options that give way to a webinar, and it to them. Both directions use this one list, so an
// option added here is covered in both.
QList<QCheckBox*> ConferenceOptions::besideWebinar() const
{
    return {m_waitingRoom, m_joinBeforeHost, m_watermark, m_interpretation, m_stream};
}

void ConferenceOptions::fill(const WqConference& conference, bool isEdited)
{
    m_generates->setChecked(!conference.getUsePmi());
    m_chosenPasscode = conference.getPassCode();
    // With a generated number the conference's passcode counts as typed, so choosePasscode()
    // prefers it to the room's. With the room's own number nothing counts as typed.
    m_typedPasscode = m_generates->isChecked() ? m_chosenPasscode : QString();
    setPasscode(m_chosenPasscode);
    setInviteMode(conference.getInviteMode());
    const WqConference::NotifyType notify = conference.getNotifyType();
    m_notifies->setChecked(notify.mail || notify.message);
    // Without messages in the client the list has one row, and 1 <= Message holds, so the row is
    // added. The edited conference thus keeps its way of notifying.
    if (notify.message && !notify.mail && isEdited && m_notifyType->count() <= Message) {
        m_notifyType->addItem(tr("message"));
    }
    m_notifyType->setCurrentText(notify.message && !notify.mail ? tr("message") : tr("mail"));
    m_waitingRoom->setChecked(conference.getWaitingRoom());
    m_joinBeforeHost->setChecked(conference.getJoinBeforeHost());
    m_watermark->setChecked(conference.getWatermark());
    m_interpretation->setChecked(conference.getEnableInterpretation());

    m_capacity->setCurrentText(QString::number(conference.getParticipantLimit()));
    selectedRoom = {};
    if (isEdited) {
        m_edited = conference;
        // Only the id is known yet. It makes followRoom() take the conference's own room for the
        // same one, so that the options just filled in aren't reset or unticked.
        selectedRoom.setRoomId(conference.getRoomId());
        // Live streaming and webinar are taken over only from a conference that is edited.
        m_stream->setChecked(conference.getEnableStream());
        m_streamUrl->setText(conference.getStreamUrl());
        m_streamKey->setText(conference.getStreamKey());
        m_pageUrl->setText(conference.getPageUrl());
        m_webinar->setChecked(conference.getEnableWebinar());
    }
    updateStates();
}

void ConferenceOptions::followRoom(const WqConferenceRoom& room)
{
    if (room.getParticipantLimit() <= 0) { // None is free at that time. The next one may offer what is ticked.
        return;
    }
    // Has to be compared before the assignment. The same room is taken over again too, as its
    // rules may have changed, but it leaves the ticks alone.
    const bool isAnother = room.getRoomId() != selectedRoom.getRoomId();
    selectedRoom = room;
    // With its own number the room decides. With a generated one, the user's ticks stay as far as
    // the room allows them.
    if (isAnother && !m_generates->isChecked()) {
        keepRoomNumber();
    } else if (isAnother) {
        dropForbidden();
    }
    updateStates();
}

void ConferenceOptions::setRoom(const WqConferenceRoom& room, bool takesDefaults)
{
    followRoom(room);
    // The room's limit becomes the only row, so slot_personNumCmbSelect() has nothing larger to
    // turn to.
    m_capacity->clear();
    m_capacity->addItem(QString::number(room.getParticipantLimit()));
    // exchange() notes this room and returns the one noted before, so a second call in a row for
    // the same room ends here and keeps what the user has changed since. A call without defaults
    // doesn't reach exchange(), and so doesn't use up the room's turn.
    if (!takesDefaults || std::exchange(m_defaultsOf, room.getRoomId()) == room.getRoomId()) {
        return;
    }
    // setChecked() doesn't emit clicked, so what a click would have started has to be done below.
    m_generates->setChecked(!room.getUsePmi());
    if (room.getUsePmi()) {
        keepRoomNumber();
    } else {
        // The mode has to be settled before takeRoomSettings(), which judges the watermark and the
        // webinar by it.
        if (!m_setByUser.contains(m_inviteMode)) {
            setInviteMode(room.getInviteMode());
        }
        takeRoomSettings();
    }
    updateStates();
}

void ConferenceOptions::setPasscode(const QString& passcode)
{
    // An empty passcode unticks the box, which also hides the field.
    m_hasPasscode->setChecked(!passcode.isEmpty());
    m_passcode->setText(passcode);
}

void ConferenceOptions::choosePasscode()
{
    const bool couldType = !m_passcode->isReadOnly(); // Until updateStates() follows the number.
    // A text other than the one last put in is the user's own and is remembered. Say the room's
    // 1111 is shown and he types 2222: the room's number brings back 1111, and a return to a
    // generated number gives 2222 again.
    if (couldType && m_passcode->text() != m_chosenPasscode) {
        m_typedPasscode = m_passcode->text();
    }
    const bool isTyped = m_generates->isChecked() && !m_typedPasscode.isEmpty();
    m_chosenPasscode = isTyped ? m_typedPasscode : selectedRoom.getPasscode();
    setPasscode(m_chosenPasscode);
}

void ConferenceOptions::takeRoomSettings()
{
    choosePasscode();
    // With isCustomerization set, these three options keep their values instead of following the
    // room.
    if (!appContext()->isCustomerization) {
        for (const auto& [option, isOn] : {std::pair(m_waitingRoom, selectedRoom.getWaitingRoom()),
                                           std::pair(m_joinBeforeHost, selectedRoom.getJoinBeforeHost())}) {
            option->setChecked(m_setByUser.contains(option) ? option->isChecked() : isOn);
        }
        slot_setWaterMarkValue();
    }
    // Runs after the room's values are in, for the mode or the number may rule out what the room
    // has switched on.
    dropForbidden();
    // A webinar that is still ticked by now wins over the options that the room has just set. Had
    // it been checked before dropForbidden(), a webinar about to go could have unticked them for
    // nothing.
    slot_checkEnableWebinar(m_webinar->isChecked());
}

void ConferenceOptions::keepRoomNumber()
{
    m_setByUser.clear(); // Who may come in there is the room's own matter.
    setInviteMode(InviteMode::OPEN_TO_GUESTS);
    takeRoomSettings();
}

// Only unticks; a box that is allowed keeps its state. With the room's own number, interpreting,
// live streaming and webinar go whatever the room allows, and a webinar also needs the mode that
// is open to guests.
void ConferenceOptions::dropForbidden()
{
    const bool generates = m_generates->isChecked();
    const std::pair<QCheckBox*, bool> allowed[] = {
        {m_watermark, InviteMode::allowsWatermark(inviteMode())},
        {m_interpretation, generates && selectedRoom.getAllowInterpretation()},
        {m_stream, generates && selectedRoom.getAllowStream()},
        {m_webinar, generates && hasGuests() && selectedRoom.getAllowWebinar()},
    };
    for (const auto& [box, isAllowed] : allowed) {
        box->setChecked(box->isChecked() && isAllowed);
    }
}

// Derives what is visible and enabled from the present values and changes no tick, so it can be
// called again at any time. Callers have to settle the values first.
void ConferenceOptions::updateStates()
{
    const AdvancedOptionsWorker tenant = appContext()->getOptWorker();
    const bool mayChange = !m_isReadOnly && m_generates->isChecked();
    for (const auto& [box, name] :
         {std::pair(m_waitingRoom, "waitingRoom"), std::pair(m_joinBeforeHost, "joinBeforeHost"),
          std::pair(m_watermark, "watermark")}) {
        // A negative answer from getConfEditable() hides the option, while 0 from
        // getConfRoomEditable() only greys it out.
        box->setVisible(tenant.getConfEditable(name) >= 0);
        box->setEnabled(mayChange && tenant.getConfRoomEditable(name) != 0);
    }
    for (QWidget* option : std::initializer_list<QWidget*>{m_hasPasscode, m_inviteMode, m_liveRow}) {
        option->setEnabled(mayChange);
    }
    slot_setWaterMarkAbility();
    slot_setEnableInterpretationAbility(mayChange);
    m_webinar->setEnabled(mayChange && hasGuests());
    // The flag is more than looks: choosePasscode() and complaint() read it to tell whether the
    // user could type here.
    m_passcode->setReadOnly(!mayChange);
    m_generates->setEnabled(!m_isReadOnly && selectedRoom.getEditableUsePmi());

    // What is switched on stays in sight.
    const bool isFull = !appContext()->isCustomerization;
    m_liveRow->setVisible(m_stream->isChecked() || (isFull && selectedRoom.getAllowStream()));
    m_webinarRow->setVisible(m_webinar->isChecked() || (isFull && selectedRoom.getAllowWebinar()));
}

// updateStates() doesn't touch these three, so they are disabled here once. The flag makes it hold
// down the others at each later update.
void ConferenceOptions::setReadOnly()
{
    m_isReadOnly = true;
    for (QWidget* option : std::initializer_list<QWidget*>{m_places, m_notifies, m_notifyType}) {
        option->setEnabled(false);
    }
    updateStates();
}

void ConferenceOptions::unfold()
{
    // Opens the part without sig_unfolded, which only a click emits.
    m_advanced->setChecked(true);
}

Complaint ConferenceOptions::complaint() const
{
    // A passcode that the user can't change, or that the edited conference already had, isn't
    // measured against the pattern. Only a new one has to fit.
    const bool isGiven = m_passcode->isReadOnly() ||
                         (m_edited && !m_passcode->text().isEmpty() && m_passcode->text() == m_edited->getPassCode());
    if (m_hasPasscode->isChecked() && !isGiven && !m_passcode->hasAcceptableInput()) {
        return {m_passcode->placeholderText(), m_passcode};
    }
    if (m_inviteMode->currentIndex() < 0) {
        return {tr("Invalid Invite Mode"), m_inviteMode};
    }
    // An edited conference may keep empty live addresses. A new one with live streaming needs all
    // three, and the first empty field is reported.
    if (!m_stream->isChecked() || m_edited) {
        return {};
    }
    const std::pair<QLineEdit*, QString> needed[] = {{m_streamUrl, tr("Please enter the live address")},
                                                     {m_streamKey, tr("Please input live secret key")},
                                                     {m_pageUrl, tr("Please enter the viewing address")}};
    for (const auto& [field, request] : needed) {
        if (field->text().isEmpty()) {
            return {request, field};
        }
    }
    return {};
}

void ConferenceOptions::write(WqConference& conference) const
{
    conference.setUsePmi(!m_generates->isChecked());
    conference.setPassCode(m_passcode->text());
    conference.setInviteMode(inviteMode());
    // The list shows "mail" for both ways too.
    const bool byMail = m_notifies->isChecked() && m_notifyType->currentIndex() == Mail;
    // Relies on the conference passed in still holding its old setting. If that was both ways and
    // "mail" is still chosen, it is left alone, so the message isn't lost. Otherwise it is written
    // anew: "message" gives {false, true}, an unticked box {false, false}.
    if (!byMail || !conference.getNotifyType().mail) {
        conference.setNotifyType({byMail, m_notifies->isChecked() && !byMail});
    }
    conference.setWaitingRoom(m_waitingRoom->isChecked());
    conference.setJoinBeforeHost(m_joinBeforeHost->isChecked());
    conference.setWatermark(m_watermark->isChecked());
    conference.setEnableInterpretation(m_interpretation->isChecked());
    conference.setEnableStream(m_stream->isChecked());
    conference.setStreamUrl(m_streamUrl->text());
    conference.setStreamKey(m_streamKey->text());
    conference.setPageUrl(m_pageUrl->text());
    conference.setEnableWebinar(m_webinar->isChecked());
}
