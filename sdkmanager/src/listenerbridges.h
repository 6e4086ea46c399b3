/*
 * Declares a listener for each of five library interfaces, so that one manager can receive from
 * them all. The listeners hold nothing but a reference to that manager, and the state they update
 * lives there. Where a library tells answers from events, they come through separate methods; the
 * media and GUI libraries have a single method for their events.
 */
#pragma once

#include "confguiservice.h"
#include "confsdk.h"
#include "imsdk.h"
#include "transsdk.h"

namespace QORCLOUD {

// Enough for the references below; only code that calls the manager needs the whole class.
class SDKManagerPrivate;

// Each puts its library's name before what the library reports, hands it to the application's listener, and keeps the
// SDK manager's own state up to date on the way.

class ListenerTransfer : public TransSDK::Listener
{
public:
    explicit ListenerTransfer(SDKManagerPrivate& manager)
        : m_manager(manager)
    {
    }
    void onTransCommand(const std::string& type, const std::string& json) override;
    void onTransNotify(const std::string& type, const std::string& json) override;

private:
    // Not owned; the manager has to outlive the listener.
    SDKManagerPrivate& m_manager;
};

class ListenerConf : public ConfSDK::Listener
{
public:
    explicit ListenerConf(SDKManagerPrivate& manager)
        : m_manager(manager)
    {
    }
    void onCtrlCommand(const std::string& type, const std::string& data) override;
    void onCtrlNotify(const std::string& type, const std::string& data) override;

private:
    SDKManagerPrivate& m_manager;
};

class ListenerIM : public IMSDK::Listener
{
public:
    explicit ListenerIM(SDKManagerPrivate& manager)
        : m_manager(manager)
    {
    }
    void onIMCommand(const std::string& command, const std::string& json) override;
    void onIMNotify(const std::string& event, const std::string& json) override;

private:
    SDKManagerPrivate& m_manager;
};

class ListenerAV : public AVSDK::Listener
{
public:
    explicit ListenerAV(SDKManagerPrivate& manager)
        : m_manager(manager)
    {
    }
    // The module name isn't used: the event goes on under "AV".
    void onNotify(std::string module, std::string type, std::string data) override;

private:
    SDKManagerPrivate& m_manager;
};

class ListenerGUI : public ConfGUIService::GuiSdkListener
{
public:
    explicit ListenerGUI(SDKManagerPrivate& manager)
        : m_manager(manager)
    {
    }
    void onGuiSdkNotify(const std::string& module, const std::string& type, const std::string& data) override;

private:
    SDKManagerPrivate& m_manager;
};

} // namespace QORCLOUD
