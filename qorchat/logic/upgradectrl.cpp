/*
 * Leads the user from the check for a new version to the start of its installer. checkForUpdates()
 * asks through AppSignals, and slot_onGetUpdateInfo() drops, skips or offers what comes back; it
 * needs a dialog from setUpgradeDlg() for that. From then on m_stage goes from Offer over Fetching
 * and Ready to Installing, and a failed download or a damaged package leads back to Offer.
 * m_requestId ties progress and errors to the current download. m_loginWaits remembers that a
 * login is held up until the question of the upgrade is settled.
 */
#include "logic/upgradectrl.h"

#include "common/constants.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "common/wqsysteminfo.h"
#include "filemanager/openfile.h"
#include "filemanager/wqfilemanager.h"
#include "imsdk.h"
#include "logic/wqconfctrl.h"
#include "tools/background.h"
#include "tools/plaintext.h"
#include "tools/wqfiletool.h"
#include "ui/CommonUI/wqdialogmanager.h"
#include "ui/CustomUI/weblink.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/CustomUI/wqmsgtip.h"
#include "ui/UpgradeUI/upgradedlg.h"

#include <QCryptographicHash>
#include <QDebug>
#include <QDir>
#include <QStandardPaths>
#include <QUuid>
#include <utility>

namespace {

namespace Necessity {
constexpr char INCOMPATIBLE[] = "-1";
constexpr char NONE[] = "0";
constexpr char STRONG[] = "1";
constexpr char FORCED[] = "2";
constexpr char WEAK[] = "3";     ///< May be skipped.
constexpr char OPTIONAL[] = "4"; ///< Offered only to whoever asks.
} // namespace Necessity

constexpr int MOST_SKIPPED = 20;

QString skippedVersionsFile()
{
    return QStringList{QStandardPaths::writableLocation(QStandardPaths::CacheLocation), SKIPPED_VERSION_FOLDER,
                       SKIPPED_VERSION_FILE}
        .join('/');
}

QString updateFolder()
{
    // The folder around the update path: "/a/update/x" gives "/a/update". slot_upgrade() deletes
    // it with all its contents, so nothing else may be kept there.
    return QFileInfo(WqSystemInfo::Instance()->getUpdateDirPath()).path();
}

bool hasDigest(const QString& path, const QString& digest)
{
    QFile file(path);
    QCryptographicHash hash(QCryptographicHash::Md5);
    // The digest has to be in lower case, as toHex() writes it. A file that can't be opened counts
    // as one that doesn't match.
    return file.open(QIODevice::ReadOnly) && hash.addData(&file) && hash.result().toHex() == digest;
}

QString damagedText()
{
    // A function rather than a constant, so that the text is translated when it is shown, in the
    // language loaded by then.
    return UpgradeCtrl::tr("The package is damaged. Please download it again.");
}

} // namespace

UpgradeCtrl::UpgradeCtrl(QObject* parent)
    : QObject(parent)
{
    connect(AppSignals::Instance(), &AppSignals::sig_onGetUpdateInfo, this, &UpgradeCtrl::slot_onGetUpdateInfo);
    connect(AppSignals::Instance(), &AppSignals::sig_noUpdateOrSkipUpdate, this, &UpgradeCtrl::onCheckFailed);
    connect(AppSignals::Instance(), &AppSignals::sig_onGetUpdateMode, this, &UpgradeCtrl::slot_onGetUpdateMode);
    // The answer to the question that onSubmit() asks before installing; the installation starts
    // only with it.
    connect(AppSignals::Instance(), &AppSignals::sig_onCheckConfRunning, this, &UpgradeCtrl::slot_install);
    const auto* files = WqFileManager::Instance();
    connect(files, &WqFileManager::sig_downloadProgress, this, &UpgradeCtrl::slot_downloadProgress);
    connect(files, &WqFileManager::sig_downloadError, this, &UpgradeCtrl::onDownloadError);
}

UpgradeCtrl::~UpgradeCtrl()
{
    delete m_dialog;
}

// Takes ownership of the dialog. While the present one is held, the new one is deleted and nothing
// else changes.
void UpgradeCtrl::setUpgradeDlg(UpgradeDlg* dialog)
{
    if (isHeld()) {
        delete dialog;
        return;
    }
    delete m_dialog;
    m_dialog = dialog;
    // backToOffer() shows this version, and the last dialog's mustn't appear in the new one before
    // an answer has come.
    m_latestVersion.clear();
    backToOffer(tr("New version found"));
    connect(dialog, &UpgradeDlg::sig_submit, this, &UpgradeCtrl::onSubmit);
    connect(dialog, &UpgradeDlg::sig_dlgClose, this, &UpgradeCtrl::slot_dlgClose);
    connect(dialog, &UpgradeDlg::sig_skipUpgrade, this, &UpgradeCtrl::slot_skipUpgrade);
}

// In both cases the user can't go on with the running version: there is no cancel button, and
// closing the dialog means leaving the client.
bool UpgradeCtrl::isVersionRefused() const
{
    return m_necessity == Necessity::FORCED || m_necessity == Necessity::INCOMPATIBLE;
}

/// It is told only once.
void UpgradeCtrl::letLoginGoOn()
{
    // The flag is cleared before the signal goes out, because the signal also reaches this object
    // through onCheckFailed().
    if (std::exchange(m_loginWaits, false)) {
        emit AppSignals::Instance()->sig_noUpdateOrSkipUpdate();
    }
}

// A held dialog is neither replaced nor simply closed, and new checks and answers are dropped. A
// package that is Ready doesn't hold it, so its installation can be put off unless the version is
// refused.
bool UpgradeCtrl::isHeld() const
{
    return m_dialog && (isVersionRefused() || m_stage == Stage::Fetching || m_stage == Stage::Installing);
}

void UpgradeCtrl::checkForUpdates(bool tipAfterCheck, bool manualTrigger)
{
    // Noted even when the check itself is dropped below, so that the login still goes on once the
    // held dialog is settled.
    m_loginWaits = m_loginWaits || !SignIn::isUser();
    if (isHeld()) {
        return;
    }
    // A check of the client's own may follow the user's before that is answered.
    m_tipAfterCheck = m_tipAfterCheck || tipAfterCheck;
    m_manualTrigger = m_manualTrigger || manualTrigger;
    // A guest's session may be at a stranger's service.
    const auto request = SignIn::isUser() ? &AppSignals::sig_getUpdateInfo : &AppSignals::sig_getUpdateInfoBeforelogin;
    const auto& system = *WqSystemInfo::Instance();
    emit(AppSignals::Instance()->*request)(system.currentSystemType(), system.curPlatformVer(), system.getAppVersion(),
                                           system.getUpdateDirPath());
}

/// The controller's own signal of that name comes after an answer, when nobody waits for a tip.
void UpgradeCtrl::onCheckFailed()
{
    // Cleared without a signal: whoever called this has already told the login, by the signal
    // connected here or by letLoginGoOn().
    m_loginWaits = false;
    m_manualTrigger = false;
    if (std::exchange(m_tipAfterCheck, false)) {
        WqMsgTip::instance()->addMsgTip(tr("The check for a new version failed. Please try again later."));
    }
}

void UpgradeCtrl::slot_onGetUpdateInfo(const QString& updateNecessity, bool pkgExist, const QString& latestVersion)
{
    using namespace Necessity;
    // An unknown value counts as a failed check, not as "no new version".
    if (!QStringList{INCOMPATIBLE, NONE, STRONG, FORCED, WEAK, OPTIONAL}.contains(updateNecessity)) {
        qCritical() << "[ERROR]"
                    << "updateNecessity=" << updateNecessity << "latestVersion=" << latestVersion;
        letLoginGoOn();
        // If a login waited, the signal just sent has already led here and shown the tip. This
        // second call then finds m_tipAfterCheck cleared and shows none.
        onCheckFailed();
        return;
    }
    // Both wishes are used up before the answer can be dropped, so they don't pass to a later
    // check.
    const bool wantsTip = std::exchange(m_tipAfterCheck, false);
    const bool isManual = std::exchange(m_manualTrigger, false);
    // Going on while a download runs would put the stage back to Offer and clear its id.
    if (!m_dialog || isHeld()) {
        return;
    }
    m_necessity = updateNecessity;
    m_latestVersion = latestVersion;
    m_dialog->setAttribute(Qt::WA_ShowWithoutActivating, !isManual && !m_loginWaits); // He may be typing.
    if (m_necessity == NONE) {
        letLoginGoOn();
        if (wantsTip) {
            WqMsgTip::instance()->addMsgTip(tr("This version is the latest"));
        }
        return;
    }
    m_dialog->setCancelBtnVisible(!isVersionRefused());
    // Only a weak offer that came by itself can be skipped. Whoever asked for the check sees no
    // such button.
    m_dialog->setSkpiBtnVisible(m_necessity == WEAK && !isManual && !m_dialog->isVisible());
    if (m_necessity == INCOMPATIBLE) {
        showIncompatible();
        return;
    }
    // Comes before the decision below, so a skipped or optional version is still marked by the
    // dot.
    appContext()->setShowRedDot(true);
    emit AppSignals::Instance()->sig_showRedDot();
    // A weak version on the skipped list stays hidden after an automatic check but is offered
    // after a manual one. STRONG and FORCED are offered in either case.
    if (!isManual && (m_necessity == OPTIONAL || (m_necessity == WEAK && skipVersion(latestVersion)))) {
        m_loginWaits = false;
        emit AppSignals::Instance()->sig_noUpdateOrSkipUpdate();
    } else {
        offer(pkgExist);
    }
}

bool UpgradeCtrl::skipVersion(const QString& version) const
{
    if (version.isEmpty()) {
        qCritical() << "skipVersion"
                    << "version string is empty! skip upgrade.";
        // A weak offer without a version can't be compared, so it doesn't appear by itself.
        return true;
    }
    // Compares whole entries between the commas: a skipped "2.1" doesn't hide "2.10".
    return WqFileTool::Instance()->readFileByBin(skippedVersionsFile()).split(',').contains(version);
}

void UpgradeCtrl::slot_skipUpgrade()
{
    WqFileTool::Instance()->appendDataByBin(skippedVersionsFile(), m_latestVersion, MOST_SKIPPED);
}

// The order matters: backToOffer() sets the stage to Offer, and an existing package then raises it
// to Ready. The other way round, the package would be fetched again.
void UpgradeCtrl::offer(bool pkgExist)
{
    backToOffer(tr("New version found"));
    if (pkgExist) {
        slot_showInstallDlg();
    }
    showDialog(tr("New version found"));
}

void UpgradeCtrl::showIncompatible()
{
    m_dialog->setMsgTitle(tr("This version is not compatible, please contact administrator."));
    m_dialog->setMsgContent({});
    m_dialog->setOkBtnText(QObject::tr("Exit"));
    showDialog(tr("Exit the app"));
}

void UpgradeCtrl::showDialog(const QString& title)
{
    // A dialog already on the screen isn't opened twice. Its texts have been changed in place by
    // then.
    if (!m_dialog->isVisible()) {
        m_dialog->setLogo(WqCustomStyle::instance()->getAppThemePic());
        const bool isInMeeting = WqConfCtrl::Instance()->getSdkIsRunning(); // Its controls stay at hand.
        const bool isAwaited = isVersionRefused() || m_loginWaits;          // Else one writes on while it is fetched.
        WqDialogManager::Instance()->createDialog(m_dialog, title, isAwaited && !isInMeeting, true);
    }
}

void UpgradeCtrl::backToOffer(const QString& title)
{
    m_stage = Stage::Offer;
    // Without the id, late progress and errors of an abandoned download match nothing and are
    // ignored.
    m_requestId.clear();
    m_dialog->setMsgTitle(title);
    m_dialog->setMsgContent(m_latestVersion);
    m_dialog->setOkBtnText(tr("Upgrade now"));
    m_dialog->setCurrentPage(UpgradeDlg::MessagePage);
}

// One button with several meanings. While fetching or installing it does nothing, so a second
// click doesn't start the work twice.
void UpgradeCtrl::onSubmit()
{
    if (m_necessity == Necessity::INCOMPATIBLE) {
        emit AppSignals::Instance()->sig_quit();
    } else if (m_stage == Stage::Offer) {
        slot_upgrade();
    } else if (m_stage == Stage::Ready) {
        emit AppSignals::Instance()->sig_checkConfRunning(CHECK_BEFORE_INSTALL);
    }
}

void UpgradeCtrl::slot_upgrade()
{
    const QString folder = updateFolder();
    WqFileTool::Instance()->deleteDirectory(folder); // With the last package, and the marker that stops a download.
    QDir().mkpath(folder);
    // Removes the message of an earlier failure. It resets the stage and the id, so it has to come
    // before both are set.
    backToOffer(tr("New version found"));
    m_dialog->setDownloadRate(0);
    m_stage = Stage::Fetching;
    m_requestId = QUuid::createUuid().toString();
    // Sent last: an answer that comes at once must already find the stage Fetching, or it is
    // dropped.
    emit AppSignals::Instance()->sig_getUpdateMode(m_requestId);
}

void UpgradeCtrl::slot_onGetUpdateMode(const WqUpdateInfo& wqUpdateInfo)
{
    if (m_stage != Stage::Fetching) {
        return;
    }
    switch (wqUpdateInfo.mode) {
    case WqUpdateInfo::Downloading:
        showDownloadDlg();
        break;
    case WqUpdateInfo::Ready:
        slot_showInstallDlg();
        break;
    case WqUpdateInfo::WebPage:
        openJumpAppStore(wqUpdateInfo.mode0Url);
        break;
    default:
        // The current id lets this pass the check in onDownloadError(), and the empty reason leads
        // to the general message.
        onDownloadError(m_requestId, {}, {});
    }
}

void UpgradeCtrl::showDownloadDlg()
{
    m_dialog->setCurrentPage(UpgradeDlg::DownloadPage);
}

void UpgradeCtrl::openJumpAppStore(const QString& address)
{
    if (WebLink::open(address)) {
        // The web page takes over, so nothing is being fetched here any more. The dialog returns
        // to the offer and can be closed again.
        backToOffer(tr("New version found"));
    } else {
        onDownloadError(m_requestId, {}, {});
    }
}

void UpgradeCtrl::slot_downloadProgress(const QString& msgId, qint64 bytesSend, qint64 bytesTotal)
{
    if (m_stage != Stage::Fetching || msgId != m_requestId) {
        return;
    }
    if (bytesTotal <= 0) {
        qCritical() << "bytesTotal is 0";
        return;
    }
    // Multiplied first, in 64 bits: 1500 of 4000 bytes gives 37, while dividing first would give
    // 0. It rounds down, so 3999 of 4000 is 99 and not yet complete.
    const int percentage = int(bytesSend * 100 / bytesTotal);
    qDebug() << "nPercentage" << percentage;
    m_dialog->setDownloadRate(percentage);
    if (percentage >= 100) { // The library says so only once the digest has matched.
        becomeReady();
    }
}

// Whatever the reason, the stage goes back to Offer, so the same button starts another try.
void UpgradeCtrl::onDownloadError(const QString& msgId, const QString&, const QString& reason)
{
    if (m_stage != Stage::Fetching || msgId != m_requestId) {
        return;
    }
    if (reason == QORCLOUD::IM::USER::PACKAGE_DAMAGED) {
        backToOffer(damagedText());
    } else if (reason == QORCLOUD::IM::USER::PACKAGE_NOT_WRITTEN) {
        backToOffer(tr("The package can't be saved. Is the disk full?"));
    } else {
        backToOffer(tr("The download failed. Please try again."));
    }
}

void UpgradeCtrl::slot_cancelUpdate()
{
    // Opening for writing creates the empty file, and its mere presence is the sign. The temporary
    // object closes it at once.
    QFile(updateFolder() + "/cancelupdate").open(QIODevice::WriteOnly);
}

void UpgradeCtrl::slot_showInstallDlg()
{
    if (!m_dialog) {
        return;
    }
    m_dialog->setMsgTitle(tr("The new version") + " (" + m_latestVersion + ')' + tr("Download successful!"));
    m_dialog->setMsgContent(tr("Do you want to install?"));
    becomeReady();
}

// Reached by a finished download and by a package that was already there. A further report of 100
// percent is ignored, since the stage is no longer Fetching.
void UpgradeCtrl::becomeReady()
{
    m_stage = Stage::Ready;
    m_requestId.clear();
    m_dialog->setOkBtnText(tr("install now"));
    m_dialog->setCurrentPage(UpgradeDlg::MessagePage);
}

/// The file may have changed since it was fetched.
void UpgradeCtrl::slot_install(g_checkConfRunnningType type)
{
    // Answers to questions of another type aren't meant for this. The stage keeps a repeated
    // answer, or one that comes after the dialog was closed, from starting an installation.
    if (type != CHECK_BEFORE_INSTALL || m_stage != Stage::Ready) {
        return;
    }
    // Set before the check starts, so that the dialog it belongs to can't be closed or replaced
    // meanwhile.
    m_stage = Stage::Installing;
    const QString path = appContext()->updatePackageFilePath();
    // The path and the digest are copied here, so the check itself touches neither the context nor
    // this object.
    inBackground(
        m_dialog, [path, digest = appContext()->updatePackageDigest()] { return hasDigest(path, digest); },
        [this, path](bool isWhole) {
            if (isWhole) {
                openExternalProgram(path);
            } else {
                // With the file gone and the stage back at Offer, the next click fetches the
                // package anew.
                QFile::remove(path);
                backToOffer(damagedText());
            }
        });
}

void UpgradeCtrl::openExternalProgram(const QString& path)
{
    qDebug() << "openExternalProgram:" << path;
    handToDesktop(path, this, [this, path](bool isTaken) {
        if (isTaken) {
            emit AppSignals::Instance()->sig_quit();
            return;
        }
        // The package has passed its check but found no program to take it. Back at Ready, the
        // button can try again without a download.
        m_stage = Stage::Ready;
        WqDialogManager::Instance()->createMsgBox(
            tr("New version found"), asPlainText(tr("The package can't be opened. You find it here:\n%1").arg(path)),
            {}, true);
    });
}

void UpgradeCtrl::slot_dlgClose()
{
    // The check of the package or the handover to the desktop is still to come back to this
    // dialog.
    if (!m_dialog || m_stage == Stage::Installing) {
        return;
    }
    if (m_necessity == Necessity::INCOMPATIBLE) {
        emit AppSignals::Instance()->sig_quit();
    } else if (isHeld()) {
        askToExit();
    } else {
        // Without this, a late answer about running meetings would find the stage Ready and no
        // dialog.
        m_stage = Stage::Offer;
        m_dialog->hide();
        // The pointer is cleared at once but the dialog deleted later, since this slot runs within
        // a signal of that dialog. Another offer needs a new one from setUpgradeDlg().
        std::exchange(m_dialog, nullptr)->deleteLater();
        letLoginGoOn();
    }
}

void UpgradeCtrl::askToExit()
{
    WqDialogManager::Instance()->ask(m_dialog, tr("Exit the app"), tr("Are you sure want to exit the app?"),
                                     [this](int answer) {
                                         if (answer != BoxAnswer::Yes) {
                                             return;
                                         }
                                         m_dialog->hide();
                                         // Looks at the stage when the answer comes, not when the
                                         // question was asked: the download may have ended in
                                         // between, and then there is nothing to cancel.
                                         if (m_stage == Stage::Fetching) {
                                             slot_cancelUpdate();
                                         }
                                         emit sig_quit();
                                     });
}
