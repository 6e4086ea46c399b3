#pragma once

#include <algorithm>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace QORCLOUD {

/// The way to somebody who may go at any time. Calls reach him without a lock held, and once he is taken away, nobody
/// is inside such a call any more.
template<typename Target>
class Reachable
{
public:
    explicit Reachable(Target* target = nullptr)
        : m_target(target)
    {
    }

    /// Waits for the calls that run on other threads.
    void set(Target* target)
    {
        std::unique_lock lock(m_mutex);
        if (m_target == target) {
            return;
        }
        m_target = target;
        m_left.wait(lock, [this, self = std::this_thread::get_id()] {
            return std::all_of(m_inside.begin(), m_inside.end(), [self](std::thread::id id) { return id == self; });
        });
    }

    /// False when nobody is there.
    template<typename Call>
    bool reach(Call&& call)
    {
        const Visit visit(*this);
        if (visit.target) {
            call(*visit.target);
        }
        return visit.target;
    }

private:
    struct Visit
    {
        explicit Visit(Reachable& reachable)
            : owner(reachable)
        {
            const std::lock_guard lock(owner.m_mutex);
            target = owner.m_target;
            owner.m_inside.push_back(std::this_thread::get_id());
        }
        ~Visit()
        {
            const std::lock_guard lock(owner.m_mutex);
            owner.m_inside.erase(std::find(owner.m_inside.begin(), owner.m_inside.end(), std::this_thread::get_id()));
            owner.m_left.notify_all();
        }
        Visit(const Visit&) = delete;
        Visit& operator=(const Visit&) = delete;

        Reachable& owner;
        Target* target;
    };

    std::mutex m_mutex;
    std::condition_variable m_left;
    std::vector<std::thread::id> m_inside;
    Target* m_target;
};

} // namespace QORCLOUD
