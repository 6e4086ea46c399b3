#pragma once

#include "confguiservice.h"
#include "confsdk.h"

#include <mutex>
#include <string>

namespace QORCLOUD {

class GuiSDK_Rozaza_Agent;
class RozAza_Commu_Interface;
class SDKManagerPrivate;

/// Follows the calls on the agent's behalf: it shows the enterprise application's waiting window, and carries out the
/// leave and end buttons of an engine's meeting window.
class GuiSDKAgent_internalConfListener : public InternalListener
{
public:
    explicit GuiSDKAgent_internalConfListener(GuiSDK_Rozaza_Agent& agent)
        : m_agent(agent)
    {
    }
    void onNotify(const std::string& group, const std::string& type, const std::string& data) override;

private:
    void keepConference(const std::string& type, const std::string& data);
    void terminate();

    GuiSDK_Rozaza_Agent& m_agent;
    std::mutex m_mutex;
    std::string confid_; ///< of the last call
};

/// The meeting's user interface, shown by an enterprise application beside the SDK or by the engine itself.
class GuiSDK_Rozaza_Agent : public ConfGUIService
{
public:
    /// Takes the engine and the link that the manager has at this moment.
    GuiSDK_Rozaza_Agent(SDKManagerPrivate* manager, bool useEnterpriseApp);
    ~GuiSDK_Rozaza_Agent() override;

    void setListener(GuiSdkListener* listener) override;
    void activeConferenceWindow() override;
    void showSettingWindow() override;
    void setUseCustomVideoWindow(bool use) override;
    void setUseCustomConfInfoPopup(bool use) override;
    void setUseCustomInviteDialog(bool use) override;
    void setUseCustomAll(bool use) override;
    void reserved() override;
    void setMeetingPanel(const std::string& meeting_panel) override;

    RozAza_Commu_Interface* getRozazaInterface() const { return rozaza_; }
    SDKManagerPrivate* getSMInterface() const { return sm_; }

private:
    GuiSdkListener* listener_ = nullptr;
    SDKManagerPrivate* const sm_;
    AVSDK* const media_;
    RozAza_Commu_Interface* const rozaza_;
    const bool use_rozaza_;
    GuiSDKAgent_internalConfListener internal_listener_{*this};
};

} // namespace QORCLOUD
