#pragma once

#include "common/wqconnectmanager.h"
#include "localservice.h"
#include "support/session.h"
#include "support/widgets.h"

#include <memory>

class MainPanelWgt;
class MeetingFrontEnd;
class WorkMananger;

/// A sign-in or a join sets off chains of requests, one of which would take the answer that a test plans for its own.
void letRequestsEnd();

/// The client in this process, as main() puts it together, with all its real layers. One at most in a process.
class WholeClient
{
public:
    /// Comes as far as the login window. The service's authority must stand in SSL_CERT_FILE.
    explicit WholeClient(const QString& server);
    ~WholeClient();

    /// Whether the main frame has opened. The tenant tells which, where the account belongs to several.
    bool signIn(const QString& account, const QString& tenantId = "t-harbour", const QString& password = "harbour");

    WorkMananger& workflow() const { return *m_workflow; }

private:
    QString m_server;
    std::unique_ptr<WorkMananger> m_workflow;
    std::unique_ptr<MeetingFrontEnd> m_meetings;
};

/// A local service and a whole client for it. Other people are PlainClients, or changes made through service.run().
///
///     TEST_F(SignedInClient, showsTheFrame)
///     {
///         service.refuseNext(...);
///         ASSERT_TRUE(signIn());
///         ASSERT_TRUE(waitFor([] { return shown<QPushButton>("joinConfBtn"); }));
///     }
class SignedInClient : public NewUser
{
protected:
    SignedInClient();
    /// Starts a client; one that runs already ends first, and leaves its files behind.
    bool signIn(const QString& account = "anna@harbour.test", const QString& tenantId = "t-harbour");

    LocalService service;
    std::unique_ptr<WholeClient> client;
    WqConnectManager* const hub = WqConnectManager::Instance();
    bool isInCall = false; ///< As the windows have heard it.

private:
    QObject m_ears;
};
