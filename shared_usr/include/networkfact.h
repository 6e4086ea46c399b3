#pragma once

#include <cerrno>
#include <linux/rtnetlink.h>
#include <mutex>
#include <optional>
#include <sys/socket.h>
#include <unistd.h>

/// Something that is read from the computer's network interfaces, and read again only after the kernel has told of a
/// change: listing them every few seconds would be most of what an idle client costs. For any thread.
template<typename Value>
class NetworkFact
{
public:
    explicit NetworkFact(Value (*read)())
        : m_read(read)
    {
        sockaddr_nl topics{};
        topics.nl_family = AF_NETLINK;
        topics.nl_groups = RTMGRP_LINK | RTMGRP_IPV4_IFADDR | RTMGRP_IPV6_IFADDR;
        m_isListening = bind(m_news, reinterpret_cast<sockaddr*>(&topics), sizeof(topics)) == 0;
    }
    ~NetworkFact() { close(m_news); }
    NetworkFact(const NetworkFact&) = delete;
    NetworkFact& operator=(const NetworkFact&) = delete;

    Value get()
    {
        const std::lock_guard lock(m_mutex);
        if (takeNews() || !m_value) {
            m_value = m_read();
        }
        return *m_value;
    }

private:
    /// Also true when news may have been missed.
    bool takeNews() const
    {
        bool hasNews = !m_isListening;
        char ignored = 0;
        while (m_isListening && recv(m_news, &ignored, 1, 0) > 0) {
            hasNews = true;
        }
        return hasNews || errno != EAGAIN;
    }

    Value (*const m_read)();
    const int m_news = socket(AF_NETLINK, SOCK_RAW | SOCK_NONBLOCK | SOCK_CLOEXEC, NETLINK_ROUTE);
    bool m_isListening = false;
    std::mutex m_mutex;
    std::optional<Value> m_value;
};
