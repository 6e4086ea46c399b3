/*
 * Matches incoming requests against plans queued beforehand and against patterns asked for later.
 * add() queues a plan; receive() takes out the oldest one that fits, so a plan serves a single
 * request, then wakes those who sit in waitFor(). One mutex guards both the plans and the kept
 * requests.
 */
#include "steering.h"

#include <algorithm>

namespace {

// An empty pattern fits everything. "POST /chat" splits at the blank: the verb must be POST and
// the name must contain "/chat". A word without a leading slash must equal the name or the verb.
bool fits(const std::string& what, const LocalService::Received& request)
{
    if (what.empty() || what == request.name || what == request.verb) {
        return true;
    }
    if (const std::size_t blank = what.find(" /"); blank != std::string::npos) {
        return what.substr(0, blank) == request.verb && fits(what.substr(blank + 1), request);
    }
    return what.front() == '/' && request.name.find(what) != std::string::npos;
}

} // namespace

void Steering::add(Plan plan)
{
    std::lock_guard lock(m_mutex);
    m_plans.push_back(std::move(plan));
}

std::optional<Plan> Steering::receive(Received request)
{
    std::lock_guard lock(m_mutex);
    const auto found =
        std::find_if(m_plans.begin(), m_plans.end(), [&](const Plan& plan) { return fits(plan.what, request); });
    std::optional<Plan> plan;
    if (found != m_plans.end()) {
        plan = std::move(*found);
        m_plans.erase(found);
    }
    // When requests aren't kept, waitFor() runs into its timeout for any count above zero.
    if (m_keepsRequests) {
        m_received.push_back(std::move(request));
    }
    m_came.notify_all();
    return plan;
}

std::vector<Steering::Received> Steering::received(const std::string& what) const
{
    std::lock_guard lock(m_mutex);
    return receivedLocked(what);
}

void Steering::forgetReceived()
{
    std::lock_guard lock(m_mutex);
    m_received.clear();
}

std::optional<Steering::Received> Steering::waitFor(const std::string& what, std::size_t count,
                                                    std::chrono::milliseconds timeout) const
{
    std::unique_lock lock(m_mutex);
    std::vector<Received> found;
    const bool came = m_came.wait_for(lock, timeout, [&] {
        found = receivedLocked(what);
        return found.size() >= count;
    });
    // A count of zero is met at once, but count - 1 would then wrap around.
    if (!came || count == 0) {
        return std::nullopt;
    }
    return found[count - 1];
}

std::vector<Steering::Received> Steering::receivedLocked(const std::string& what) const
{
    std::vector<Received> found;
    for (const Received& request : m_received) {
        if (fits(what, request)) {
            found.push_back(request);
        }
    }
    return found;
}
