#include "endpointindex.h"

#include <algorithm>

bool EndpointIndex::add(const Record& record)
{
    if (!m_byExternalId.emplace(record->status.externalId, ++m_lastPlace).second) {
        return false;
    }
    m_order[m_lastPlace] = record;
    list(record);
    return true;
}

bool EndpointIndex::remove(const std::string& externalId)
{
    const auto found = m_byExternalId.find(externalId);
    if (found == m_byExternalId.end()) {
        return false;
    }
    unlist(m_order.at(found->second));
    m_order.erase(found->second);
    m_byExternalId.erase(found);
    return true;
}

void EndpointIndex::clear()
{
    *this = {};
}

void EndpointIndex::setIds(const Record& record, const std::string& epId, const std::string& userId)
{
    unlist(record);
    record->status.epId = epId;
    record->status.userId = userId;
    list(record);
}

void EndpointIndex::markActive(const std::string& externalId)
{
    const auto found = m_byExternalId.find(externalId);
    if (found == m_byExternalId.end()) {
        return;
    }
    auto entry = m_order.extract(found->second);
    entry.mapped()->status.activeTime = AGENT_INTERNAL::now();
    entry.key() = found->second = -++m_lastPlace;
    m_order.insert(std::move(entry));
}

void EndpointIndex::list(const Record& record)
{
    m_byEpId[record->status.epId] = record;
    if (!record->status.userId.empty()) {
        m_byUserId.emplace(record->status.userId, record);
    }
}

void EndpointIndex::unlist(const Record& record)
{
    if (byEpId(record->status.epId) == record) {
        m_byEpId.erase(record->status.epId);
    }
    const auto [first, last] = m_byUserId.equal_range(record->status.userId);
    const auto own = std::find_if(first, last, [&record](const auto& entry) { return entry.second == record; });
    if (own != last) {
        m_byUserId.erase(own);
    }
}

EndpointIndex::Record EndpointIndex::byExternalId(const std::string& externalId) const
{
    const auto found = m_byExternalId.find(externalId);
    return found == m_byExternalId.end() ? nullptr : m_order.at(found->second);
}

EndpointIndex::Record EndpointIndex::byEpId(const std::string& epId) const
{
    const auto found = m_byEpId.find(epId);
    return found == m_byEpId.end() ? nullptr : found->second;
}

EndpointIndex::Record EndpointIndex::byDisplayName(const std::string& name) const
{
    const auto found = std::find_if(m_order.begin(), m_order.end(),
                                    [&name](const auto& entry) { return entry.second->status.displayName == name; });
    return found == m_order.end() ? nullptr : found->second;
}

std::vector<CC_AGENT::EPStatus> EndpointIndex::byUserId(const std::string& userId) const
{
    std::vector<CC_AGENT::EPStatus> endpoints;
    for (auto [entry, last] = m_byUserId.equal_range(userId); entry != last; ++entry) {
        endpoints.push_back(entry->second->status);
    }
    return endpoints;
}

std::vector<CC_AGENT::EPStatus> EndpointIndex::inOrder(std::size_t first, std::size_t count) const
{
    std::vector<CC_AGENT::EPStatus> endpoints;
    auto entry = std::next(m_order.begin(), long(std::min(first, size())));
    for (; entry != m_order.end() && endpoints.size() < count; ++entry) {
        endpoints.push_back(entry->second->status);
    }
    return endpoints;
}
