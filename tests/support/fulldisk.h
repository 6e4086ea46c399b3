#pragma once

#include <csignal>
#include <sys/resource.h>

/// While it lives, no file of this process can be written beyond its first byte, or few, as on a full disk. The same
/// for another process and those that it starts, if that was started after ignoreFullDisk().
class FullDisk
{
public:
    explicit FullDisk(pid_t process = 0, rlim_t room = 1)
        : m_process(process)
    {
        ignoreFullDisk();
        prlimit(m_process, RLIMIT_FSIZE, nullptr, &m_usual);
        const rlimit none{room, m_usual.rlim_max};
        prlimit(m_process, RLIMIT_FSIZE, &none, nullptr);
    }
    ~FullDisk() { prlimit(m_process, RLIMIT_FSIZE, &m_usual, nullptr); }

    /// Else the first attempt to write would end the process.
    static void ignoreFullDisk() { signal(SIGXFSZ, SIG_IGN); }

private:
    const pid_t m_process;
    rlimit m_usual{};
};
