#pragma once

#include <string>
#include <sys/types.h>
#include <vector>

/// A program that is written to and whose standard error is read; it is ended with this object.
class Program
{
public:
    /// The first argument is a program beside this one.
    explicit Program(std::vector<std::string> arguments);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    void type(const std::string& line);
    /// Waits until the text has appeared; false after 20 s, or when the program has ended without it.
    bool shows(const std::string& text);
    /// The same, and that text is then taken out, so that it counts once.
    bool take(const std::string& text);
    /// What it has shown so far.
    const std::string& shown() const { return m_shown; }
    /// Closes its input and waits; the exit code, or -1 when it doesn't end within 20 s or crashes.
    int finish();

private:
    bool readSome();

    pid_t m_id = 0;
    int m_input = -1;
    int m_output = -1;
    std::string m_shown;
};
