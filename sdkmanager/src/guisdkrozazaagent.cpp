/*
 * Carries requests for the meeting's windows to the enterprise application or to the media engine,
 * and the leave and end buttons back to the SDK manager. use_rozaza_ decides the side for the
 * agent's whole life. The listener remembers the id of the call it heard of last, because the end
 * button leads to a request that names the conference.
 */
#include "guisdkrozazaagent.h"

#include "qorjson.h"
#include "qorlogger.h"
#include "rozazaipc.h"
#include "sdkmanagerprivate.h"

namespace QORCLOUD {

void GuiSDKAgent_internalConfListener::onNotify(const std::string& group, const std::string& type,
                                                const std::string& data)
{
    QOR_DEBUG("--GuiSDKAgent_internalConfListener [onNotify] : group {}, type {}, {} bytes--", group, type,
              data.size());
    if (group != "AV") {
        return;
    }
    if (type == "WaitingForHost") {
        // Without a link there is no waiting window to show, but the conference is kept all the
        // same.
        if (auto* link = m_agent.getRozazaInterface()) {
            link->showJBHUI(true);
        }
        keepConference(type, data);
    } else if (type == "onCallPrepare") {
        keepConference(type, data);
    } else if (type == "onLeaveMeetingBtnClicked") {
        m_agent.getSMInterface()->leaveMeeting();
    } else if (type == "onTerminateMeetingBtnClicked") {
        m_agent.getSMInterface()->endMeeting();
        terminate();
    }
}

void GuiSDKAgent_internalConfListener::keepConference(const std::string& type, const std::string& data)
{
    const auto event = Qor::Json::parse(data);
    const auto& id = Qor::Json::member(event, "confid");
    if (!id.is_string()) {
        QOR_ERROR("{}: {} json parse error, no confid", __func__, type);
        return;
    }
    const std::lock_guard lock(m_mutex);
    confid_ = id.get<std::string>();
}

void GuiSDKAgent_internalConfListener::terminate()
{
    std::unique_lock lock(m_mutex);
    const auto request = Qor::Json::dump({{"confid", confid_}, {"version", "2.0"}});
    // Released before the command goes out: the mutex isn't recursive, and an event that came back
    // on this thread would need it in keepConference().
    lock.unlock();
    m_agent.getSMInterface()->sendCommand("CONF", CONF::TERMINATE, request);
}

GuiSDK_Rozaza_Agent::GuiSDK_Rozaza_Agent(SDKManagerPrivate* manager, bool useEnterpriseApp)
    : sm_(manager)
    , media_(manager->getMediaService())
    , rozaza_(manager->rozaza_link_)
    , use_rozaza_(useEnterpriseApp)
{
    // Done when the members are set, since events may come as soon as the listener is known, and
    // they use those members.
    if (auto* conference = getInternalConfSDK()) {
        conference->setListener(&internal_listener_);
    }
}

GuiSDK_Rozaza_Agent::~GuiSDK_Rozaza_Agent()
{
    // The listener is a member and goes with the agent, so the conference SDK has to let go of it
    // first.
    if (auto* conference = getInternalConfSDK()) {
        conference->setListener(nullptr);
    }
}

void GuiSDK_Rozaza_Agent::setListener(GuiSdkListener* listener)
{
    listener_ = listener;
}

void GuiSDK_Rozaza_Agent::activeConferenceWindow()
{
    // If the enterprise application is chosen but has no link, the engine's window is brought back
    // instead.
    if (use_rozaza_ && rozaza_) {
        rozaza_->returnMeeting();
    } else if (media_) {
        if (auto* window = media_->getMeetingUiControlInterface()) {
            window->backToConference();
        }
    }
}

void GuiSDK_Rozaza_Agent::showSettingWindow()
{
    if (!use_rozaza_ && media_) {
        media_->showSettingDlg({100, 100, 800, 600});
    }
}

void GuiSDK_Rozaza_Agent::setMeetingPanel(const std::string& meeting_panel)
{
    if (!use_rozaza_ && rozaza_) {
        rozaza_->setMeetingPanel(meeting_panel);
    }
}

// Neither the enterprise application nor the engine lets these pieces be exchanged.
void GuiSDK_Rozaza_Agent::setUseCustomVideoWindow(bool) {}
void GuiSDK_Rozaza_Agent::setUseCustomConfInfoPopup(bool) {}
void GuiSDK_Rozaza_Agent::setUseCustomInviteDialog(bool) {}
void GuiSDK_Rozaza_Agent::setUseCustomAll(bool) {}
void GuiSDK_Rozaza_Agent::reserved() {}

} // namespace QORCLOUD
