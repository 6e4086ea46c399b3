#include "program.h"

#include <chrono>
#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <poll.h>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr std::chrono::seconds PATIENCE{20};

} // namespace

Program::Program(std::vector<std::string> arguments)
{
    std::signal(SIGPIPE, SIG_IGN);
    arguments[0] = std::filesystem::read_symlink("/proc/self/exe").parent_path() / arguments[0];
    std::vector<char*> pointers;
    for (auto& argument : arguments) {
        pointers.push_back(argument.data());
    }
    pointers.push_back(nullptr);

    int input[2], output[2];
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) {
        throw std::runtime_error("no pipe");
    }
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    posix_spawn_file_actions_addopen(&actions, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDERR_FILENO);
    // A connection of this process that the program held open, too, would not end when this process closes it.
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    const int error = posix_spawn(&m_id, pointers[0], &actions, nullptr, pointers.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(input[0]);
    close(output[1]);
    m_input = input[1];
    m_output = output[0];
    if (error != 0) {
        throw std::runtime_error("can't start " + arguments[0]);
    }
}

Program::~Program()
{
    if (m_id > 0) {
        kill(m_id, SIGKILL);
        waitpid(m_id, nullptr, 0);
    }
    if (m_input >= 0) {
        close(m_input);
    }
    close(m_output);
}

void Program::type(const std::string& line)
{
    const auto text = line + '\n';
    if (write(m_input, text.data(), text.size()) != ssize_t(text.size())) {
        throw std::runtime_error("the program doesn't read any more");
    }
}

/// False after the patience is over, or at the end of the output.
bool Program::readSome()
{
    pollfd output{m_output, POLLIN, 0};
    char buffer[4096];
    if (poll(&output, 1, int(std::chrono::milliseconds(PATIENCE).count())) <= 0) {
        return false;
    }
    const auto count = read(m_output, buffer, sizeof buffer);
    if (count > 0) {
        m_shown.append(buffer, std::size_t(count));
    }
    return count > 0;
}

bool Program::shows(const std::string& text)
{
    while (m_shown.find(text) == std::string::npos) {
        if (!readSome()) {
            return false;
        }
    }
    return true;
}

bool Program::take(const std::string& text)
{
    if (!shows(text)) {
        return false;
    }
    m_shown.erase(m_shown.find(text), text.size());
    return true;
}

int Program::finish()
{
    close(m_input);
    m_input = -1;
    const auto end = std::chrono::steady_clock::now() + PATIENCE;
    while (std::chrono::steady_clock::now() < end && readSome()) {
    }
    int status = 0;
    if (std::chrono::steady_clock::now() >= end || waitpid(m_id, &status, 0) != m_id) {
        return -1;
    }
    m_id = 0;
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}
