// The upgrade dialog's states, and the pages for updates and help.

#include "client/show/show.h"
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/upgradectrl.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui/UpgradeUI/upgradedlg.h"

namespace {

// Feeds the controller an answer about updates as if one had arrived, and returns the dialog that
// shows it. No request is sent from here.
UpgradeDlg* answer(const char* necessity, bool pkgExist = false)
{
    static auto* const controller = new UpgradeCtrl(nullptr); // open to the end, as its dialog is
    auto* dialog = new UpgradeDlg({});
    // Must come before the answer, or the controller would still hold the dialog of an earlier
    // call.
    controller->setUpgradeDlg(dialog);
    controller->slot_onGetUpdateInfo(necessity, pkgExist, "3.3.0.2501");
    return dialog;
}

QWidget* download()
{
    UpgradeDlg* dialog = answer("1");
    // The page and the rate are set by hand, so the dialog stands still at 40.
    dialog->setCurrentPage(UpgradeDlg::DownloadPage);
    dialog->setDownloadRate(40);
    return dialog;
}

QWidget* page(const QString& id)
{
    appContext()->setToken({});
    auto* window = new SettingWgt;
    // Called by its name, which the compiler can't check: if the slot is renamed, invokeMethod()
    // merely warns and returns false, and the window stays on its first page.
    QMetaObject::invokeMethod(window, "slot_changeCurItem", Q_ARG(QString, id));
    return framed(window);
}

const Exhibits exhibits("updates", {
                                       {"offer", [] { return answer("3"); }},
                                       {"ready", [] { return answer("2", true); }},
                                       {"incompatible", [] { return answer("-1"); }},
                                       {"download", download},
                                       {"about", [] { return page("about"); }},
                                       {"help", [] { return page("help"); }},
                                       {"proxy", [] { return page("proxy"); }},
                                   });

} // namespace
