/*
 * A test fixture that turns what the client announces of its directory into something a test can
 * wait for. The constructor connects to the cache and the connection manager, and their signals
 * set flags and fill a list. A test calls start first, which signs in and chooses the tenant;
 * listing then asks the cache for a department, and edit changes the same tenant on the service.
 * catchUp lets a test wait until earlier requests are done.
 */
#pragma once

#include "chat.h"
#include "common/wqconnectmanager.h"
#include "contacts.h"
#include "directory.h"
#include "logic/wqenterprisecachectrl.h"
#include "support/plainclient.h"
#include "support/signedinclient.h"

#include <optional>

/// A whole client, and what it has announced of people, groups and departments.
class DirectoryClient : public SignedInClient
{
protected:
    DirectoryClient()
    {
        cache->setClockAllowance(std::chrono::milliseconds(1)); // The service is younger than the usual one.
        QObject::connect(cache, &WqEnterpriseCacheCtrl::sig_onGetAllPersonData, &ears, [this] { hasPersons = true; });
        QObject::connect(cache, &WqEnterpriseCacheCtrl::sig_onGetAllGroupData, &ears, [this] { hasGroups = true; });
        QObject::connect(hub, &WqConnectManager::sig_onCommonResult, &ears,
                         [this](const QString& status, const QString& text) {
                             if (status.contains("UserList") || status.contains("Channel")) {
                                 told.append(text);
                             }
                         });
    }

    /// Signs in, and waits for both directories.
    bool start(const std::string& key = "anna", const std::string& tenant = "harbour")
    {
        // The old client goes before the flags are cleared, so that it can't set them again and
        // end the wait below too early.
        client.reset();
        userId = "u-" + key;
        tenantId = "t-" + tenant;
        hasPersons = hasGroups = false;
        const std::string domain = key == "anna" ? "harbour" : tenant;
        return signIn(QString::fromStdString(key + "@" + domain + ".test"), QString::fromStdString(tenantId)) &&
               waitFor([this] { return hasPersons && hasGroups; });
    }

    /// Waits until all that was asked of the service before is answered.
    bool catchUp()
    {
        QObject listener;
        bool isAnswered = false;
        QObject::connect(hub, &WqConnectManager::sig_onSearchUserInfo, &listener, [&] { isAnswered = true; });
        emit hub->sig_userSearchByPhone("nobody");
        return waitFor([&] { return isAnswered; });
    }

    /// Nothing when it has failed.
    std::optional<WqAddressBookOutMap> listing(const QString& departmentId)
    {
        QObject listener;
        bool isAnswered = false;
        std::optional<WqAddressBookOutMap> entries;
        QObject::connect(cache, &WqEnterpriseCacheCtrl::sig_onDepartmentListed, &listener,
                         [&](const QString& id, bool ok, const WqAddressBookOutMap& map) {
                             // The signal is shared by all listings, so those of other departments
                             // are passed over.
                             if (id == departmentId) {
                                 isAnswered = true;
                                 // An empty department gives an empty map, a failed one nothing,
                                 // so a test can tell them apart.
                                 entries = ok ? std::optional(map) : std::nullopt;
                             }
                         });
        emit cache->sig_getDepartment(departmentId);
        EXPECT_TRUE(waitFor([&] { return isAnswered; }));
        return entries;
    }

    // Needs start first, which sets the tenant.
    void edit(const std::function<void(DirectoryEditor)>& change)
    {
        service.run([&](State& state) { change(DirectoryEditor(state, tenantId)); });
    }

    WqEnterpriseCacheCtrl* const cache = WqEnterpriseCacheCtrl::instance();
    std::string userId;
    std::string tenantId;
    bool hasPersons = false;
    bool hasGroups = false;
    QStringList told; ///< Refusals that the user was told.
    // Receiver of the constructor's connections, whose senders outlive the fixture. Declared last,
    // it is destroyed first, before the flags and the list that the connections write to.
    QObject ears;
};
