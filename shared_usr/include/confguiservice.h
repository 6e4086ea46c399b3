#pragma once

#include <string>

namespace QORCLOUD {

/// The meeting's user interface, for an application that brings its own pieces of it.
class ConfGUIService
{
public:
    class GuiSdkListener
    {
    public:
        virtual void onGuiSdkNotify(const std::string& module, const std::string& type, const std::string& data) = 0;

    protected:
        ~GuiSdkListener() = default;
    };

    virtual ~ConfGUIService() = default;
    virtual void setListener(GuiSdkListener* listener) = 0;
    virtual void activeConferenceWindow() = 0;
    virtual void showSettingWindow() = 0;
    virtual void setUseCustomVideoWindow(bool use) = 0;
    virtual void setUseCustomConfInfoPopup(bool use) = 0;
    virtual void setUseCustomInviteDialog(bool use) = 0;
    virtual void setUseCustomAll(bool use) = 0;
    virtual void reserved() = 0; ///< without effect
    virtual void setMeetingPanel(const std::string& meeting_panel) = 0;
};

} // namespace QORCLOUD
