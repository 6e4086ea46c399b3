#pragma once

#include "ccrecords.h"

#include <any>
#include <list>
#include <mutex>
#include <optional>
#include <tuple>
#include <utility>

/// One change on its way into the agent's store.
struct CCManagerEvent
{
    /// Each with its payload; a person is named by the external id.
    enum Kind : std::uint16_t {
        INIT_MEETING,            ///< Meeting
        RESET_EP_LIST,           ///< a vector of EPStatus
        ADD_EP,                  ///< EPStatus
        UPDATE_EP_IDS,           ///< Ids
        DEL_EP,                  ///< the person
        UPDATE_CONF_OPTIONS,     ///< ConfOptions
        UPDATE_PERMISSIONS,      ///< Permissions
        UPDATE_CONF_PERMISSIONS, ///< ConfPermissions
        UPDATE_EP_PERMISSIONS,   ///< a vector of EPPermissions
        ACTIVE_SPEAKER,          ///< the person
        LOCK_STATUS,             ///< bool
        CLEAR_ALL,
        MUTE_STATUS,            ///< Mute
        LOCAL_DEVICE_LIST,      ///< "camera", "microphone" or "speaker"
        LOCAL_DEFAULT_DEVICE,   ///< Text: one of these three and the device's id
        HOST_CHANGED,           ///< the person
        COHOST_CHANGED,         ///< Switch
        USER_NAME_CHANGED,      ///< Text
        SHARE_STATUS,           ///< Switch
        LOCAL_RECORD_PERMISSION ///< bool
    };

    /// With the local external id and the local device id.
    using Meeting = std::tuple<std::vector<CC_AGENT::EPStatus>, std::string, std::string, CC_AGENT::ConfOptions,
                               CC_AGENT::Permissions>;
    /// External id, endpoint id, user id.
    using Ids = std::tuple<std::string, std::string, std::string>;
    /// "audio" or "video", the person, muted, and who caused it how.
    using Mute = std::tuple<std::string, std::string, bool, CC_AGENT::Role, CC_AGENT::Command>;
    using Text = std::tuple<std::string, std::string>;
    using Switch = std::tuple<std::string, bool>;

    std::uint16_t kind = INIT_MEETING;
    std::string confId; ///< for UPDATE_EP_PERMISSIONS and LOCK_STATUS
    std::any payload;
};

class CCManagerEventQueue
{
public:
    void push(CCManagerEvent event)
    {
        const std::lock_guard lock(m_mutex);
        m_events.push_back(std::move(event));
    }

    /// The oldest, if there is one.
    std::optional<CCManagerEvent> pop()
    {
        const std::lock_guard lock(m_mutex);
        if (m_events.empty()) {
            return {};
        }
        auto event = std::move(m_events.front());
        m_events.pop_front();
        return event;
    }

    /// Oldest first.
    std::list<CCManagerEvent> popAll()
    {
        const std::lock_guard lock(m_mutex);
        return std::exchange(m_events, {});
    }

private:
    std::mutex m_mutex;
    std::list<CCManagerEvent> m_events;
};
