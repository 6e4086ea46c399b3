// Texts for the user: those that outlive a restart, those for the service's errors, and what became of requests.

#include "common/appsignals.h"
#include "common/settingsfile.h"
#include "common/wqappcontext.h"
#include "confsdk_names.h"
#include "dataDef/wqerrorinfo.h"
#include "logic/wqconfctrl.h"
#include "qorchat/workmananger.h"
#include "tools/plaintext.h"
#include "tools/savefile.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/ConferenceUI/confuimanager.h"
#include "ui/CustomUI/wqmsgbox.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/LoginUI/loginmainwgt.h"

#include <QCoreApplication>
#include <QDebug>
#include <QDir>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QSaveFile>
#include <QSet>
#include <QUuid>

namespace {

// Serves showNotice twice: as the time until the box closes, and as the time in which it takes no
// keys.
constexpr int NOTICE_MS = 5000;

/// The user's own, since the program's folder belongs to everybody.
QString tipFile()
{
    return SettingsFile::pathOf("TipInfo.json");
}

// Replaces the whole file by these tips, each a string of the form Type|Title|Text. On false the
// tips have not been stored, which dealWithTipInfo relies on.
bool writeTips(const QStringList& tips)
{
    QJsonArray list;
    // From "Tip|Note|a|b" come the type Tip, the title Note and the text a|b, since the last
    // section runs to the end. A separator in the title would push its rest into the text.
    for (const QString& tip : tips) {
        // Only the text may hold the separator.
        list.append(QJsonObject{
            {"Type", tip.section('|', 0, 0)}, {"Title", tip.section('|', 1, 1)}, {"Text", tip.section('|', 2)}});
    }
    // QSaveFile makes no folders, and this one may not be there at the first start.
    QDir().mkpath(SettingsFile::pathOf({}));
    QSaveFile file(tipFile());
    if (!file.open(QIODevice::WriteOnly)) {
        qWarning() << "could't open json";
        return false;
    }
    file.write(QJsonDocument(list).toJson(QJsonDocument::Compact));
    return commitWhole(file);
}

/// Whether a toast is too little for it.
bool isSerious(const QString& status)
{
    static const QSet<QString> SERIOUS{"PARTICIPANT_OUT_LIMIT", "CONFERENCE_JOIN_FAIL_LOCKED_STATUS",
                                       "CONFERENCE_JOIN_FAIL_INVALID_PASSCODE", "OPERATOR_MUST_BE_PARTICIPANT",
                                       "INTERNAL_SERVER_ERROR"};
    // The licence status counts with any ending, the others only as a whole: INTERNAL_SERVER_ERROR
    // is serious, SERVER_ERROR is not.
    return status.startsWith("CONCURRENT_CALL_LICENSE") || SERIOUS.contains(status);
}

/// The file nests module, code and name; within the names stand the texts, by language.
void addErrorTexts(WqAppContext& context, const QJsonObject& part, const QStringList& above = {})
{
    static const QMap<QString, int> LANGUAGES{{"en", 0}, {"cn", 1}, {"tw", 2}};
    for (const QString& name : part.keys()) {
        // Three levels fill "above", the fourth holds the texts. For module m, code c and name n,
        // the entry "cn" is stored under m_c_n_1. A value that is no object on the upper levels
        // turns into an empty one and adds nothing.
        if (above.size() < 3) {
            addErrorTexts(context, part[name].toObject(), above + QStringList{name});
            continue;
        }
        const int language = LANGUAGES.value(name);
        context.appendErrorInfo((above + QStringList{QString::number(language)}).join('_'),
                                {above[0], above[1], above[2], language, part[name].toString()});
    }
}

} // namespace

// Joins the parts again into the form that writeTips takes apart. A file that is missing or isn't
// valid JSON gives an empty list, the same as no tips.
QStringList WorkMananger::getAllTipInfo()
{
    QFile file(tipFile());
    if (!file.open(QIODevice::ReadOnly)) {
        return {};
    }
    QStringList tips;
    for (const QJsonValue& entry : QJsonDocument::fromJson(file.readAll()).array()) {
        tips.append(
            QStringList{entry["Type"].toString(), entry["Title"].toString(), entry["Text"].toString()}.join('|'));
    }
    return tips;
}

void WorkMananger::appendTipInfo(const QString& type, const QString& title, const QString& text)
{
    // Since writeTips replaces everything, the tips still waiting are read first and written again
    // with the new one at the end.
    writeTips(getAllTipInfo() << QStringList{type, title, text}.join('|'));
}

void WorkMananger::dealWithTipInfo()
{
    const QStringList tips = getAllTipInfo();
    // Emptied before the first box opens. If that fails nothing is shown, or the same tips would
    // come back at every start.
    if (tips.isEmpty() || !writeTips({})) {
        return;
    }
    for (const QString& tip : tips) {
        if (tip.section('|', 0, 0) == "Tip") {
            WqDialogManager::Instance()->createMsgBox(tip.section('|', 1, 1), asPlainText(tip.section('|', 2)),
                                                      QUuid::createUuid().toString(), true);
        }
    }
}

void WorkMananger::loadServerJsonErrorCode()
{
    // A file of the user's own goes first.
    QFile file(SettingsFile::pathOf("plugins/quivvel_error_code.json"));
    // The copy beside the program is tried only if the user's can't be opened; they aren't merged.
    // If neither opens, a warning is all that happens.
    if (!file.open(QIODevice::ReadOnly)) {
        file.setFileName(QCoreApplication::applicationDirPath() + "/quivvel_error_code.json");
        if (!file.open(QIODevice::ReadOnly)) {
            qWarning() << "could't open quivvel_error_code.json";
            return;
        }
    }
    addErrorTexts(*pContext, QJsonDocument::fromJson(file.readAll()).object());
}

// This file is flat, one text for each code, without the nesting by module and language that
// addErrorTexts walks through.
void WorkMananger::loadJsonErrorCode()
{
    QFile file(QCoreApplication::applicationDirPath() + "/errorcode.json");
    if (!file.open(QIODevice::ReadOnly)) {
        qWarning() << "could't open projects json";
        return;
    }
    const QJsonObject texts = QJsonDocument::fromJson(file.readAll()).object();
    for (const QString& code : texts.keys()) {
        qDebug() << "key" << code;
        pContext->appendErrorCode(code, texts[code].toString());
    }
}

void WorkMananger::showNotice(const QString& text, bool takesKeys)
{
    // With 0 the box takes keys from the start; otherwise it takes none for as long as it stands.
    const int msWithoutKeys = takesKeys ? 0 : NOTICE_MS;
    // If no box was made, m_notice keeps what it had.
    if (auto* box = WqDialogManager::Instance()->createMsgBox({}, asPlainText(text), {}, true, msWithoutKeys)) {
        box->startCloseWidgetTimeOut(NOTICE_MS);
        m_notice = box;
    }
}

// Picks how loud the answer is: a box for a serious status, a looked-up text for a local_ one,
// else a toast with the message. A status that is neither, with an empty message, shows nothing.
void WorkMananger::slot_onCommonResult(const QString& status, const QString& msg)
{
    qDebug() << "WorkMananger::slot_onCommonResult, status=" << status << ", msg=" << msg;
    if (isSerious(status)) {
        showNotice(msg);
    } else if (status.startsWith("local_")) {
        const QString text = pContext->getErrorInfo(status).msgTip;
        // A code without a stored text is shown itself, so that the failure doesn't pass
        // unnoticed.
        WqMsgTip::instance()->addMsgTip(text.isEmpty() ? status : text);
    } else if (!msg.isEmpty()) {
        WqMsgTip::instance()->addMsgTip(msg);
    }
    // A guest whose joining failed before the meeting ran has no other window to go back to than
    // the login window.
    if (status.contains("WqQorConfProcess") && pContext->getGuestLogin() &&
        !WqConfCtrl::Instance()->getSdkIsRunning()) {
        showLogin();
        pLoginWgt->resetJoinBtn();
    }
    emit AppSignals::Instance()->sig_hideLoadingIndicator();
}

// Other statuses show nothing here; they only end the loading indicator.
void WorkMananger::slot_onCommonResultMsgbox(const QString& status, const QString& msg)
{
    if (status == QORCLOUD::CONFNOTIFY::CONF_EVENT_REASON) {
        // Its window closes now. Return, meant for the notice, would send what is half written in the one beneath.
        showNotice(msg, pConfUIManager->isMeetingInUse());
    } else if (status == "EXCEPTION_IN_MEETING" || isSerious(status)) {
        showNotice(msg);
    }
    emit AppSignals::Instance()->sig_hideLoadingIndicator();
}
