#pragma once

#include "ccrecords.h"

#include <nlohmann/json.hpp>

class QorConfSDKPrivate;

/// An endpoint as the server's control panel and the application's list of people know it.
nlohmann::json buildSingleNotifyEp(const CC_AGENT::EPStatus& endpoint);

/// Keeps the server's control panel, and an application that draws the meeting itself, in step with the engine.
/// A change is an endpoint as above whose "action" names the member that has changed.
class PortalReporter
{
public:
    explicit PortalReporter(QorConfSDKPrivate& core);

    /// The conference with these endpoints, or with all when none is given. Null without an agent.
    nlohmann::json buildWholeReport(const nlohmann::json& endpoints) const;

    /// Adds the change of the person with this id in the engine, if the agent knows him.
    bool addChange(nlohmann::json& changes, const std::string& avUserId, const char* action, bool value) const;
    /// To the server, which wants to hear of sound and picture only from the host and only when it has asked.
    void report(const nlohmann::json& changes);
    bool isSyncing() const;
    /// To an application with a meeting window of its own.
    void announce(const nlohmann::json& changes);
    void announceLock(bool isLocked);

    /// The server has named somebody's device; what the engine said of him before that could reach nobody.
    void onServerJoin(const nlohmann::json& endpoint);

private:
    void post(nlohmann::json message);

    QorConfSDKPrivate& m_core;
};
