// What a conference asks the user while he joins or is in it: its passcode, whether to extend it, his check-in.

#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "dataDef/quickjoindata.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/conferenceconflictwgt.h"
#include "ui/ConferenceUI/conferenceextendwgt.h"
#include "ui/ConferenceUI/conferencesigninwgt.h"
#include "ui/ConferenceUI/passwordinputwgt.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"

#include <utility>

namespace {

/// Forgets it at once, so that the next of its kind needn't wait for its deletion.
template<class Popup>
void dismiss(QPointer<Popup>& popup)
{
    if (const auto open = std::exchange(popup, nullptr)) {
        open->hide();
        open->deleteLater();
    }
}

/// The meeting's own controls stay at hand.
void showOnTop(MoveWidget* dialog, const QString& title)
{
    WqDialogManager::Instance()->createDialog(dialog, title, false, true);
}

} // namespace

void WorkMananger::slot_onConfNeedPwd(bool tip)
{
    auto* prompt = new PasswordInputWgt;
    connect(AppSignals::Instance(), &AppSignals::sig_closeJoinConfDlgs, prompt, &MoveWidget::sig_closeDialog);
    QuickJoinData refused = pContext->getQuickJoinData(); // The user may take a call before he answers.
    const auto onAnswer = [refused](int answer, const QString& passcode) mutable {
        if (answer == BoxAnswer::Yes) {
            refused.conference.setPassCode(passcode);
            WqConfCtrl::Instance()->joinAgain(refused);
        } else {
            emit WqConfCtrl::Instance()->sig_onCallEnd();
        }
    };
    connect(prompt, &PasswordInputWgt::sig_input_finished, this, onAnswer);
    if (tip) {
        WqMsgTip::instance()->addMsgTip(tr("The conference passcode error, Please input the correct passcode!"));
    }
    WqDialogManager::Instance()->createDialog(prompt, QObject::tr("Conference Password"), true);
}

void WorkMananger::slot_onConfAboutToEnd(const QString&, const QString&, const QString& mentionId)
{
    pContext->setMentionId(mentionId);
    WqMsgBox* box = WqDialogManager::Instance()->interrupt(
        this, tr("Conference about to End"), tr("Your conference will end in 5 minutes,whether to extend the time?"),
        [this](int answer) {
            if (answer == BoxAnswer::Yes) {
                slot_showExtendWgt();
            }
        });
    if (box) { // Else the last one still waits for its answer.
        box->setPlaySound(true);
        pAboutToEndMsgBox = box;
    }
}

void WorkMananger::slot_showExtendWgt()
{
    if (pConfExtendWgt) {
        return;
    }
    pConfExtendWgt = new ConferenceExtendWgt;
    connect(pConfExtendWgt, &MoveWidget::sig_closeDialog, this, &WorkMananger::slot_closeExtendWgt);
    connect(pConfExtendWgt, &ConferenceExtendWgt::sig_extendConference, this, &WorkMananger::slot_extendConference);
    showOnTop(pConfExtendWgt, tr("Extended Conference"));
}

void WorkMananger::slot_closeExtendWgt()
{
    dismiss(pConfExtendWgt);
}

void WorkMananger::slot_extendConference(int duration)
{
    WqConfCtrl::Instance()->extend_conference(duration, {});
}

void WorkMananger::slot_onExtendConference(const QString&, int minutes, bool bSuccess, const WqConferenceList& conflist)
{
    if (bSuccess) {
        WqMsgTip::instance()->addMsgTip(tr("Extend Conference success."));
        return;
    }
    if (pConfConflictWgt) {
        return;
    }
    pConfConflictWgt = new ConferenceConflictWgt;
    pConfConflictWgt->setConflictConfData(conflist);
    connect(pConfConflictWgt, &MoveWidget::sig_closeDialog, this, [this] {
        if (pConfConflictWgt) { // Else it was answered, or the call is over.
            slot_closeConflictWgt();
            offerExtensionAgain();
        }
    });
    connect(pConfConflictWgt, &ConferenceConflictWgt::sig_deleteAndExtend, this,
            [this, minutes](const QStringList& ids) {
                slot_closeConflictWgt();
                WqConfCtrl::Instance()->extend_conference(minutes, ids);
            });
    showOnTop(pConfConflictWgt, tr("Extended Conference"));
    pConfConflictWgt->ignoreTyping(); // It comes with the service's answer, and offers to delete conferences.
}

void WorkMananger::slot_closeConflictWgt()
{
    dismiss(pConfConflictWgt);
}

void WorkMananger::offerExtensionAgain()
{
    if (!pContext->getMentionId().isEmpty()) { // It is forgotten with the call.
        slot_showExtendWgt();
    }
}

void WorkMananger::onRequestRefused(const QString& command, const QString& type)
{
    // The first opens a dialog of its own; after the others, no choice would do.
    static const QStringList EXCEPTIONS{"CONFERENCE_ROOM_CONFLICT", "CONFERENCE_NOT_FOUND", "OPERATION_NOT_PERMIT"};
    if (command != QORCLOUD::CONF::CONFEXTEND || EXCEPTIONS.contains(type)) {
        return;
    }
    offerExtensionAgain();
    if (pConfExtendWgt) {
        pConfExtendWgt->ignoreTyping(); // It comes by itself.
    }
}

void WorkMananger::slot_onconferenceSign(qlonglong signTime, int duration)
{
    if (pConfSignInWgt) {
        return;
    }
    pConfSignInWgt = new ConferenceSignInWgt;
    pConfSignInWgt->setSignInfo(signTime, duration);
    pConfSignInWgt->setAttribute(Qt::WA_ShowWithoutActivating); // Who is typing goes on typing.
    connect(pConfSignInWgt, &MoveWidget::sig_closeDialog, this, &WorkMananger::slot_onconferenceSignclose);
    connect(pConfSignInWgt, &ConferenceSignInWgt::sig_checkIn, this, &WorkMananger::slot_CheckIn);
    showOnTop(pConfSignInWgt, tr("Conference Check In"));
}

void WorkMananger::slot_onconferenceSignclose()
{
    dismiss(pConfSignInWgt);
}

void WorkMananger::slot_CheckIn(qlonglong t)
{
    auto* meetings = WqConfCtrl::Instance();
    emit meetings->sig_confSigning(pContext->getCurConf().getId(), meetings->getDeviceId(), t);
    slot_onconferenceSignclose();
}

void WorkMananger::slot_onCheckIn(const QString& deviceId, bool bSigned)
{
    if (bSigned && deviceId == WqConfCtrl::Instance()->getDeviceId()) {
        WqMsgTip::instance()->addMsgTip(tr("Check in success."));
    }
}

void WorkMananger::slot_closeConfPopUpWgt()
{
    if (pAboutToEndMsgBox) {
        pAboutToEndMsgBox->closeWidget();
    }
    slot_closeExtendWgt();
    slot_closeConflictWgt();
    slot_onconferenceSignclose();
}
