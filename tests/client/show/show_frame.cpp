// The main frame and the settings window.

#include "client/doubles/media.h"
#include "client/show/show.h"

#include "common/appsignals.h"
#include "common/signin.h"
#include "common/wqappcontext.h"
#include "common/wqconfigmgr.h"
#include "common/wqdatatmanager.h"
#include "ui/CustomUI/wqcustomstyle.h"
#include "ui/MainUI/mainpanelwgt.h"
#include "ui/SettingUI/settingwgt.h"

namespace {

Media& media()
{
    static Media* const engine = new Media; // The windows are open to the end.
    return *engine;
}

void signIn()
{
    WqAppContext& context = *appContext();
    context.setToken("token");
    SignIn::succeed();
    context.setSdkInitRet(0);
    context.setEnableIM(true);
    context.setEnableAV(true);
    context.setServerConnectedStatus(true);
    context.setNetworkConnectedStatus(true);
    context.isCustomerization = true;
    media();
}

QWidget* frame(bool isConnected)
{
    auto* frame = new MainPanelWgt_dtk;
    frame->getCenterWgt()->slot_onUpdateUnreadCount(3);
    appContext()->setServerConnectedStatus(isConnected);
    emit AppSignals::Instance()->sig_serverConnectedStatusChanged(isConnected);
    return frame;
}

QWidget* settings(int page)
{
    auto* settings = new SettingWgt;
    settings->jumpPage(page);
    return framed(settings);
}

QWidget* withoutDevices()
{
    media().microphones.clear();
    media().speakers.clear();
    media().cameras.clear();
    return settings(2);
}

QWidget* signedOut(int page)
{
    SignIn::end();
    WqConfigMgr().setDeployMode("enterprise");
    WqConfigMgr().setEnterpriseServer("https://meet.example.com");
    return settings(page);
}

const Exhibits frames("frame", {{"connected", [] { return frame(true); }}, {"offline", [] { return frame(false); }}},
                      signIn);

const Exhibits pages("settings",
                     {
                         {"devices", [] { return settings(2); }},
                         {"shortcuts", [] { return settings(4); }},
                         {"no_devices", withoutDevices},
                         {"guest", [] { return signedOut(2); }},
                         {"service", [] { return signedOut(5); }},
                     },
                     signIn);

} // namespace
