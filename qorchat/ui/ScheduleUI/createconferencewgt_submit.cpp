// From the OK button to the service's answer.

#include "ui/ScheduleUI/createconferencewgt.h"

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "confsdk_names.h"
#include "logic/wqconfctrl.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/ScheduleUI/conferenceoptions.h"
#include "ui/ScheduleUI/conferenceplaces.h"
#include "ui/ScheduleUI/conferencetimes.h"
#include "ui/ScheduleUI/roomchoice.h"
#include "ui/SelectPersonUI/selectedpersonlistview.h"

#include <QCheckBox>
#include <QLineEdit>
#include <QPushButton>

namespace CONF = QORCLOUD::CONF;

void CreateConferenceWgt::slot_confSubmit()
{
    if (const QString text = complaint(); !text.isEmpty()) {
        WqMsgTip::instance()->addMsgTip(text);
        return;
    }
    if (const QString notice = m_times->notice(); !notice.isEmpty()) {
        WqDialogManager::Instance()->createMsgBox(tr("Tips"), notice, {}, true);
    }
    const WqConference record = conferenceByUI();
    if (editMode != RecurrBatchEdit) {
        send(record);
        return;
    }
    WqDialogManager::Instance()->ask(this, {}, tr("Are you sure you want to edit the series?"),
                                     [this, record](int answer) {
                                         if (answer == BoxAnswer::Yes) {
                                             send(record);
                                         } else {
                                             close();
                                         }
                                     });
}

QString CreateConferenceWgt::complaint() const
{
    if (editMode == MemberEdit) {
        return {};
    }
    // One that was given so may stay.
    const auto lacksName = [this](const QLineEdit* field, const QString& given) {
        return field->text().trimmed().isEmpty() && !(isEdit() && field->text() == given);
    };
    if (lacksName(m_name, conference.getTitle())) {
        return tr("Invalid Conference Name");
    }
    if (editMode == TemplateEdit && lacksName(m_templateName, conference.getTemplateName())) {
        return tr("Invalid Template Name");
    }
    if (m_selected->count() == 0) {
        return tr("Invalid Members");
    }
    const QString ofTimes = m_times->complaint();
    return ofTimes.isEmpty() ? m_options->complaint() : ofTimes;
}

WqConference CreateConferenceWgt::conferenceByUI() const
{
    WqConference record = isEdit() ? conference : WqConference();
    record.setParticipants(participantsByUI());
    if (editMode == MemberEdit) {
        if (record.getId() == record.getParentId()) { // The whole series, which begins at a time of the day.
            record.setStartTime(double(record.getStartTimeMsecsSinceStartOfDay()));
        }
        return record;
    }
    record.setTitle(m_name->text());
    record.setOwnerId(appContext()->currentUserID());
    if (!associateGroupId.isEmpty()) {
        record.setAssociateGroupId(associateGroupId);
    }
    if (editMode == TemplateEdit) {
        record.setType("conftemplate");
        record.setTemplateName(m_templateName->text());
    } else {
        m_times->write(record);
    }
    record.setLocalRooms(m_places->places());
    m_options->write(record);

    const WqConferenceRoom room = m_rooms->getCurConfroom();
    record.setRoomId(room.getRoomId());
    if (!isEdit() || room.getRoomId() != conference.getRoomId() ||
        record.getEnableWebinar() != conference.getEnableWebinar()) {
        const bool isWebinar = record.getEnableWebinar() && room.getWebinarLimit() > 0;
        record.setParticipantLimit(isWebinar ? qMin(room.getParticipantLimit(), room.getWebinarLimit())
                                             : room.getParticipantLimit());
    }
    return record;
}

/// Those who were invited before keep their place and their roles.
QList<WqPerson> CreateConferenceWgt::participantsByUI() const
{
    QList<WqPerson> participants;
    QSet<QString> kept;
    for (const WqPerson& before : isEdit() ? conference.getParticipants() : QList<WqPerson>()) {
        if (m_selected->contains(before.getId())) {
            participants.append(before);
            kept.insert(before.getId());
        }
    }
    for (const WqAddressBookPtr& entry : m_selected->getPersonInfoList()) {
        const auto person = entry.dynamicCast<WqPerson>();
        if (!person || kept.contains(entry->getId())) {
            continue;
        }
        WqPerson added;
        added.setId(person->getId());
        added.setType("USER");
        added.setIsOperator(editMode != MemberEdit && person->getId() == appContext()->currentUserID());
        participants.append(person->getType() == "ENDPOINT" ? *person : added);
    }
    return participants;
}

void CreateConferenceWgt::send(const WqConference& record)
{
    WqConfCtrl* controller = WqConfCtrl::Instance();
    m_pendingCommand = !isEdit() ? CONF::CREATE : editMode == TemplateEdit ? CONF::TEMPLATEUPDATE : CONF::UPDATE;
    updateOkButton();
    if (editMode == TemplateEdit) {
        emit controller->sig_confTemplateUpdate(record);
    } else if (isEdit()) {
        emit controller->sig_confUpdate(record);
    } else {
        // Before the request, whose answer is handled on another thread.
        WqConference model = record;
        const QString name = m_savedTemplateName->text();
        model.setTemplateName(name.trimmed().isEmpty() ? m_savedTemplateName->placeholderText() : name);
        appContext()->setCreateTempMeanwhile(m_savesTemplate->isChecked(), model);
        emit controller->sig_confCreate(record);
    }
}

void CreateConferenceWgt::endRequest(const QString& command, const QString& type)
{
    if (command != m_pendingCommand) {
        return;
    }
    if (type == "SUCCESS") {
        close();
        return;
    }
    m_pendingCommand.clear();
    updateOkButton();
    if (type.endsWith("_CONFLICT")) {
        getAvaliableConfRooms(true); // Somebody has taken the room meanwhile.
    }
}

void CreateConferenceWgt::updateOkButton()
{
    const bool staysWithoutRoom = isEdit() && conference.getRoomId().isEmpty() && m_rooms->currentIndex() < 0;
    m_okButton->setEnabled(m_pendingCommand.isEmpty() && (m_rooms->isBookable() || staysWithoutRoom));
}
