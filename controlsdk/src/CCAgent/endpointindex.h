#pragma once

#include "agentinternal.h"

#include <map>
#include <memory>
#include <unordered_map>

/// The endpoints of a conference by their three ids, and in the order of the gallery. Doesn't lock.
class EndpointIndex
{
public:
    using Record = std::shared_ptr<AGENT_INTERNAL::EPStatus>;

    /// False when its external id is taken.
    bool add(const Record& record);
    bool remove(const std::string& externalId);
    void clear();
    /// A device that came again before its former self left is found as the newcomer.
    void setIds(const Record& record, const std::string& epId, const std::string& userId);
    void markActive(const std::string& externalId);

    // Null when there is none.
    Record byExternalId(const std::string& externalId) const;
    Record byEpId(const std::string& epId) const;
    Record byDisplayName(const std::string& name) const;
    std::vector<CC_AGENT::EPStatus> byUserId(const std::string& userId) const;

    std::size_t size() const { return m_order.size(); }
    /// Who spoke last comes first; those who never spoke follow as they joined.
    std::vector<CC_AGENT::EPStatus> inOrder(std::size_t first, std::size_t count) const;

private:
    void list(const Record& record);
    void unlist(const Record& record);

    using Place = std::int64_t; // joiners count upwards, speakers downwards
    std::map<Place, Record> m_order;
    Place m_lastPlace = 0;
    std::unordered_map<std::string, Place> m_byExternalId;
    std::unordered_map<std::string, Record> m_byEpId;
    std::unordered_multimap<std::string, Record> m_byUserId;
};
