// From the OK button to the service's answer.

#include "ui/ScheduleUI/createconferencewgt.h"

#include "common/ownrequest.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/ScheduleUI/conferenceoptions.h"
#include "ui/ScheduleUI/conferenceplaces.h"
#include "ui/ScheduleUI/conferencetimes.h"
#include "ui/ScheduleUI/detailview.h"
#include "ui/ScheduleUI/preconditions.h"
#include "ui/ScheduleUI/roomchoice.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <algorithm>
#include <QCheckBox>
#include <QJsonArray>
#include <QLineEdit>
#include <QPushButton>

namespace {

constexpr uint MOST_LOOKED_UP = 100;

/// A long name of which the field shows the beginning isn't.
bool isChanged(const QLineEdit* field, const QString& given)
{
    // The setter of such a field keeps only its first maxLength() characters, so the given text is
    // cut the same way before comparing. With a limit of 50 and a title of 80 characters, an
    // untouched field equals the first 50 and counts as unchanged; the callers then keep the full
    // title instead of storing the cut one.
    return field->text() != given.left(field->maxLength());
}

} // namespace

// Complaints stop the submission, while a notice is only shown and the work goes on. Only then is
// the record built, so conferenceByUI() can rely on fields that have passed complaint(). What
// follows depends on the mode: a series edit is confirmed first, everything else goes straight to
// send().
void CreateConferenceWgt::slot_confSubmit()
{
    if (const Complaint wrong = complaint(); wrong.part) {
        WqMsgTip::instance()->addMsgTip(wrong.text);
        leadTo(wrong.part);
        return;
    }
    if (const QString notice = m_times->notice(); !notice.isEmpty()) {
        WqDialogManager::Instance()->createMsgBox(tr("Tips"), notice, {}, true);
    }
    const WqConference record = conferenceByUI();
    // Only a new conference that begins at once can collide with a visit to another one; edits and
    // later starts pass.
    if (!isEdit() && record.getImmediate() && OtherConference::isVisitInTheWay()) {
        return;
    }
    if (editMode != RecurrBatchEdit) {
        send(record);
        return;
    }
    // The record is captured by value, so what is sent is what the form held when OK was pressed.
    // Any answer but Yes closes the form and drops the changes.
    WqDialogManager::Instance()->ask(this, {}, tr("Are you sure you want to edit the series?"),
                                     [this, record](int answer) {
                                         if (answer == BoxAnswer::Yes) {
                                             send(record);
                                         } else {
                                             close();
                                         }
                                     });
}

void CreateConferenceWgt::leadTo(QWidget* part)
{
    // The part must be unfolded before it can take the focus or be scrolled to.
    if (!part->isVisible()) { // Among the advanced options.
        m_options->unfold();
    }
    if (qobject_cast<QLineEdit*>(part)) {
        part->setFocus();
        part = part->parentWidget(); // With its heading.
    }
    DetailView::scrollTo(m_scrollArea, part);
}

// Returns the first thing that is wrong, or a Complaint whose part is null when the form may be
// sent. The order decides which part the user is led to if several are wrong. Adding participants
// checks nothing, since the other fields are not written in that mode.
Complaint CreateConferenceWgt::complaint() const
{
    if (editMode == MemberEdit) {
        return {};
    }
    // One that was given so may stay.
    const auto lacksName = [this](const QLineEdit* field, const QString& given) {
        // A blank name is accepted only in an edit where the field still shows what was given;
        // blanking a name that had text is refused.
        return field->text().trimmed().isEmpty() && !(isEdit() && !isChanged(field, given));
    };
    if (lacksName(m_name, conference.getTitle())) {
        return {tr("Invalid Conference Name"), m_name};
    }
    if (editMode == TemplateEdit && lacksName(m_templateName, conference.getTemplateName())) {
        return {tr("Invalid Template Name"), m_templateName};
    }
    if (m_selected->count() == 0) {
        return {tr("Invalid Members"), m_selected};
    }
    const QString ofTimes = m_times->complaint();
    // An empty text means that the times are fine, and the verdict of the options, which may also
    // be empty, becomes the result.
    return ofTimes.isEmpty() ? m_options->complaint() : Complaint{ofTimes, m_times};
}

// An edit starts from a copy of the given record, so whatever the form doesn't write goes back to
// the service as it came. A new conference starts from an empty record.
WqConference CreateConferenceWgt::conferenceByUI() const
{
    WqConference record = isEdit() ? conference : WqConference();
    record.setParticipants(participantsByUI());
    if (editMode == MemberEdit) {
        // A record that is its own parent stands for the series. Its start is reduced to the
        // milliseconds since midnight: 09:30 becomes 34200000.
        if (record.getId() == record.getParentId()) { // The whole series, which begins at a time of the day.
            record.setStartTime(double(record.getStartTimeMsecsSinceStartOfDay()));
        }
        return record;
    }
    if (!isEdit() || isChanged(m_name, conference.getTitle())) {
        record.setTitle(m_name->text());
    }
    record.setOwnerId(appContext()->currentUserID());
    if (!associateGroupId.isEmpty()) {
        record.setAssociateGroupId(associateGroupId);
    }
    if (editMode == TemplateEdit) {
        record.setType("conftemplate");
        if (isChanged(m_templateName, conference.getTemplateName())) {
            record.setTemplateName(m_templateName->text());
        }
    } else {
        m_times->write(record);
    }
    record.setLocalRooms(m_places->places());
    m_options->write(record);

    const WqConferenceRoom room = m_rooms->getCurConfroom();
    record.setRoomId(room.getRoomId());
    // The limit is worked out anew only if the room or the webinar choice differs from the given
    // record; otherwise the stored limit stays.
    if (!isEdit() || room.getRoomId() != conference.getRoomId() ||
        record.getEnableWebinar() != conference.getEnableWebinar()) {
        // A room for 300 with a webinar limit of 100 gives 100. With a webinar limit of 0 the
        // room's own 300 applies, even if the webinar is switched on.
        const bool isWebinar = record.getEnableWebinar() && room.getWebinarLimit() > 0;
        record.setParticipantLimit(isWebinar ? qMin(room.getParticipantLimit(), room.getWebinarLimit())
                                             : room.getParticipantLimit());
    }
    return record;
}

/// Those who were invited before keep their place and their roles.
QList<WqPerson> CreateConferenceWgt::participantsByUI() const
{
    // The list is built in three passes: the earlier participants still selected, then the newly
    // selected, then those whom others have added meanwhile. The set of kept ids stops the second
    // pass from adding the first group again.
    QList<WqPerson> participants;
    QSet<QString> kept;
    for (const WqPerson& before : isEdit() ? conference.getParticipants() : QList<WqPerson>()) {
        if (m_selected->contains(before.getId())) {
            participants.append(before);
            if (const auto device = appContext()->getDeviceByID(before.getId()).dynamicCast<WqPerson>()) {
                participants.last().setEmail(device->getEmail()); // Its serial number, which no answer tells.
            }
            kept.insert(before.getId());
        }
    }
    for (const WqAddressBookPtr& entry : m_selected->getPersonInfoList()) {
        const auto person = entry.dynamicCast<WqPerson>();
        if (!person || kept.contains(entry->getId())) {
            continue;
        }
        // A newly chosen user is sent with nothing but id, type and role, while a device goes with
        // its whole record. Only the current user becomes operator, and not when he merely adds
        // participants.
        WqPerson added;
        added.setId(person->getId());
        added.setType("USER");
        added.setIsOperator(editMode != MemberEdit && person->getId() == appContext()->currentUserID());
        participants.append(person->getType() == "ENDPOINT" ? *person : added);
    }
    // Whom somebody else has invited while the form stood open, the user can't have taken off.
    const QList<WqPerson> known = conference.getParticipants() + m_listed.getParticipants();
    // Suppose the form was given A and B, and the context now holds A, B and C. C is neither
    // selected nor known to the form, so he is appended. If the user has taken off B, B is known
    // and stays off.
    for (const WqPerson& invited : appContext()->getConfById(conference.getId()).getParticipants()) {
        const auto isSame = [&](const WqPerson& person) { return person.getId() == invited.getId(); };
        if (!m_selected->contains(invited.getId()) && std::none_of(known.begin(), known.end(), isSame)) {
            participants.append(invited);
        }
    }
    return participants;
}

void CreateConferenceWgt::send(const WqConference& record)
{
    // While the fate of an earlier creation is open, sending again could make it twice. The record
    // is handed to the look-up instead, and takeSameTime() sends it if the earlier one isn't
    // found.
    if (m_isLost) {
        if (checkConnected()) {
            lookForCreated(record);
        }
        return;
    }
    WqConfCtrl* controller = WqConfCtrl::Instance();
    // Kept for the look-up, which compares what it finds with these values if no answer comes.
    m_sent = record;
    const unsigned int tag = m_sending->begin();
    updateOkButton();
    if (editMode == TemplateEdit) {
        emit controller->sig_confTemplateUpdate(record, tag);
    } else if (isEdit()) {
        emit controller->sig_confUpdate(record, tag);
    } else {
        // Before the request, whose answer is handled on another thread.
        appContext()->setCreateTempMeanwhile(m_savesTemplate->isChecked(), templateByUI(record));
        emit controller->sig_confCreate(record, tag);
    }
}

WqConference CreateConferenceWgt::templateByUI(const WqConference& record) const
{
    WqConference model = record;
    const QString name = m_savedTemplateName->text();
    // A blank name falls back to the placeholder; any other is taken as typed, including its outer
    // spaces.
    model.setTemplateName(name.trimmed().isEmpty() ? m_savedTemplateName->placeholderText() : name);
    return model;
}

// Connects both requests to the form. Connections add up, so a second call would make each outcome
// run its handler twice.
void CreateConferenceWgt::expectAnswer()
{
    connect(m_sending, &OwnRequest::sig_done, this, &QWidget::close);
    connect(m_sending, &OwnRequest::sig_refused, this, [this](const QString& type) {
        updateOkButton();
        if (type.endsWith("_CONFLICT")) {
            getAvaliableConfRooms(true); // Somebody has taken the room meanwhile.
        }
    });
    connect(m_sending, &OwnRequest::sig_lost, this, [this] {
        // Set before lookForCreated(), which returns at once unless it is true; for an edit it
        // therefore does nothing.
        m_isLost = !isEdit(); // The same change can be sent twice.
        lookForCreated();
        updateOkButton();
    });
    connect(m_lookUp, &OwnRequest::sig_done, this, &CreateConferenceWgt::takeSameTime);
    connect(m_lookUp, &OwnRequest::sig_refused, this, &CreateConferenceWgt::updateOkButton);
    connect(m_lookUp, &OwnRequest::sig_lost, this, &CreateConferenceWgt::updateOkButton);
}

// Without a next record this only finds out whether the conference exists; with one, that is sent
// if it doesn't. When it returns early, m_isLost stays as it is, so a later OK comes back here.
void CreateConferenceWgt::lookForCreated(const std::optional<WqConference>& next)
{
    if (!m_isLost || !appContext()->getServerConnectedStatus()) {
        return;
    }
    m_next = next;
    const qint64 start = m_sent.getImmediate() ? QDateTime::currentMSecsSinceEpoch() : qint64(m_sent.getStartTime());
    // A single conference at 10:00 for an hour, with recurrence bounds of 0, is searched from
    // 10:00 to 11:00. The start of a series is only a time of day, far smaller than a full
    // timestamp, so the recurrence bounds win.
    const qint64 from = qMax(start, m_sent.getRecurrenceStartTimeTime());
    const qint64 until = qMax(start + qint64(m_sent.getDuration()), m_sent.getRecurrenceEndTime());
    emit WqConfCtrl::Instance()->sig_confSearch(from, until, MOST_LOOKED_UP, 0, appContext()->currentUserID(),
                                                m_lookUp->begin());
    updateOkButton();
}

/// A room holds one conference at a time: one of the user's own there, with this name, is the one that he has sent.
void CreateConferenceWgt::takeSameTime(const QJsonObject& answer)
{
    for (const QJsonValue& element : answer["data"]["list"].toArray()) {
        const WqConference found(element.toObject());
        // The rule of a series doesn't tell the time of day.
        const double start =
            m_sent.getCron().isEmpty() ? found.getStartTime() : found.getStartTimeMsecsSinceStartOfDay();
        if (found.getOwnerId() == m_sent.getOwnerId() && found.getRoomId() == m_sent.getRoomId() &&
            found.getTitle() == m_sent.getTitle() && found.getCron() == m_sent.getCron() &&
            (m_sent.getImmediate() || start == m_sent.getStartTime())) {
            // The request that should have brought the template along got no answer, so it is
            // asked for here, once the conference is known to exist.
            if (m_savesTemplate->isChecked()) {
                emit WqConfCtrl::Instance()->sig_confTemplateCreate(templateByUI(m_sent));
            }
            closeAsMade();
            return;
        }
    }
    if (m_next) {
        // Cleared before sending, or send() would start another look-up instead. Without a next
        // record the flag stays, and the next OK looks again first.
        m_isLost = false;
        send(*m_next);
    }
    updateOkButton();
}

void CreateConferenceWgt::updateOkButton()
{
    const bool staysWithoutRoom = isEdit() && conference.getRoomId().isEmpty() && m_rooms->currentIndex() < 0;
    // A look-up blocks the button only if a record waits for its result. One that merely checks
    // leaves it enabled, and a click then starts a new look-up with the record to send.
    m_okButton->setEnabled(!m_sending->isUnderWay() && !(m_next && m_lookUp->isUnderWay()) &&
                           (m_rooms->isBookable() || staysWithoutRoom));
    // A click on a grey button finishes the time that was typed, which may free a room.
    m_okButton->parentWidget()->setFocusPolicy(m_okButton->isEnabled() ? Qt::NoFocus : Qt::ClickFocus);
}
