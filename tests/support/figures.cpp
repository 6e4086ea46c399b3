#include "figures.h"

#include "failureslast.h"

#include <cerrno>
#include <ext/stdio_filebuf.h>
#include <fcntl.h>
#include <unistd.h>

namespace {

/// Names the descriptor of the terminal to the processes that this one starts for each of its tests.
constexpr char TERMINAL[] = "QOR_FIGURES";

/// Before main(), since everything logs to the terminal by itself.
[[maybe_unused]] const bool logsApart = [] {
    if (!getenv(TERMINAL)) {
        setenv(TERMINAL, std::to_string(dup(STDOUT_FILENO)).c_str(), 1);
        const std::string name = std::string(program_invocation_name) + ".log";
        const int log = open(name.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_APPEND | O_CLOEXEC, 0600);
        dup2(log, STDOUT_FILENO);
        dup2(log, STDERR_FILENO);
    }
    return FailuresLast::listen(figures());
}();

} // namespace

std::ostream& figures()
{
    // Never destroyed: something may still fail at the very end.
    static auto& terminal = *new __gnu_cxx::stdio_filebuf<char>(std::stoi(getenv(TERMINAL)), std::ios::out);
    static auto& stream = *new std::ostream(&terminal);
    return stream << std::unitbuf;
}
