// What another program asks of the panel: a conference at once, and people for the one that runs.

#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/newconference.h"
#include "logic/wqconfctrl.h"
#include "tools/plaintext.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/otherconference.h"
#include "ui/MainUI/mainpanelwgt.h"

#include <algorithm>
#include <QApplication>

namespace {

constexpr int USUAL_SECONDS = 60 * 60;
constexpr int USUAL_MEMBERS = 10;

QString conflictText()
{
    return QObject::tr("Conference with others in progress, please hang up first");
}

} // namespace

void MainPanelWgt::slot_createConference(int memberCount, int duration)
{
    WqConfCtrl* meetings = WqConfCtrl::Instance();
    if (meetings->getSdkIsRunning()) {
        WqDialogManager::Instance()->ask(this, QObject::tr("Conference Conflict"), conflictText(),
                                         [meetings](int answer) {
                                             if (answer == BoxAnswer::Yes) {
                                                 emit meetings->sig_activeConfWindow();
                                             }
                                         });
        return;
    }
    if (OtherConference::isVisitInTheWay()) {
        return;
    }
    WqConference conference =
        newConferenceInOwnRoom(QCoreApplication::translate("CreateConferenceWgt", "'s conference"));
    conference.setDuration((duration > 0 ? duration : USUAL_SECONDS) * 1000.0);
    conference.setParticipantLimit(memberCount > 0 ? memberCount : USUAL_MEMBERS);
    emit meetings->sig_confCreate(conference);
}

void MainPanelWgt::slot_inviteConferenceMember(const QStringList& member)
{
    WqConfCtrl* meetings = WqConfCtrl::Instance();
    if (!meetings->getSdkIsRunning()) {
        WqDialogManager::Instance()->createMsgBox(QObject::tr("Conference Conflict"), conflictText(), {}, true);
        return;
    }
    const auto people = appContext()->allUserMap();
    WqUserList found;
    QString missing;
    for (const QString& name : member) {
        const auto person = std::find_if(people.begin(), people.end(), [&name](const WqUserPointer& one) {
            return !name.isEmpty() && (one->getName() == name || one->getRemarkName() == name);
        });
        if (person == people.end()) {
            missing += name + ' ';
        } else {
            found.append(**person);
        }
    }
    if (!missing.isEmpty()) {
        WqDialogManager::Instance()->createMsgBox(tr("Not Found"), asPlainText(missing + tr("was not found ")), {},
                                                  true);
    }
    if (!found.isEmpty()) {
        emit meetings->sig_confControlAddParticipant(appContext()->getCurConf().getId(), found, {});
    }
}
