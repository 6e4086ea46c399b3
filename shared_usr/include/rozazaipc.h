#pragma once

#include "qorexport.h"

#include <atomic>
#include <memory>
#include <string>

namespace QORCLOUD {

/// Drives an enterprise application beside the SDK, which shows the meeting's windows on its behalf.
class QOR_EXPORT RozAza_Commu_Interface
{
public:
    /// The application's sign-in and call events, in the groups "AuthServiceEvent" and "MeetingServiceEvent". Called on
    /// the link's own thread.
    class QOR_EXPORT Listener
    {
    public:
        virtual void onNotify(const std::string& group, const std::string& type, const std::string& data);

    protected:
        ~Listener() = default;
    };

    /// A link that doesn't receive only sends commands: it neither starts the application nor hears from it.
    explicit RozAza_Commu_Interface(bool receive);
    virtual ~RozAza_Commu_Interface() = default;

    virtual int init(const std::string& init_para) = 0;
    virtual int showJBHUI(bool show) = 0; ///< the window that waits for the host
    virtual int returnMeeting() = 0;
    virtual int setRozazaSDKUI(bool use) = 0;
    virtual int showUI(bool show) = 0;
    virtual void setMeetingPanel(const std::string& meetingpanel) = 0;
    virtual std::string getMeetingPanel() = 0;

    /// Not owned; set it before init().
    void setNotifier(Listener* notifier);

protected:
    void sendNotify(const std::string& group, const std::string& type, const std::string& data);

    const bool receive_;

private:
    std::atomic<Listener*> _notifier{nullptr};
};

/// The link as JSON datagrams over the loopback.
class QOR_EXPORT Rozaza_IPC : public RozAza_Commu_Interface
{
public:
    explicit Rozaza_IPC(bool receive, int sendPort = 11800, int receivePort = 11801);
    /// Ends the application, if this link started it.
    ~Rozaza_IPC() override;

    /// Starts the application and listens to it. `init_para` is a JSON object with a text "domain"; -1 without one.
    int init(const std::string& init_para) override;
    int showJBHUI(bool show) override;
    int returnMeeting() override;
    int setRozazaSDKUI(bool use) override;
    int showUI(bool show) override;
    /// Keeps the text, and sends it when it is JSON.
    void setMeetingPanel(const std::string& meetingpanel) override;
    std::string getMeetingPanel() override;

    /// One event of the application; -1 when it isn't JSON.
    int processNotification(const std::string& message);

private:
    class Private;
    std::unique_ptr<Private> d;
};

} // namespace QORCLOUD
