/*
 * Runs the service as a command-line program. It reads the options, starts the service, prints how
 * to reach it and then waits for SIGTERM or SIGINT. The exit code is 0 after such a signal, 1 if
 * an exception ends it and 2 for wrong arguments.
 */
#include "localservice.h"

#include <charconv>
#include <csignal>
#include <exception>
#include <iostream>
#include <string>

namespace {

int usage()
{
    std::cerr << "usage: localservice [--port PORT] [--folder FOLDER] [--seed ordinary|crowd]\n";
    return 2;
}

// The whole text must be a number that fits: "80a", "70000" and an empty text all fail.
bool readPort(const std::string& text, unsigned short& port)
{
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, port);
    return error == std::errc() && stop == end;
}

} // namespace

int main(int argc, char** argv)
{
    LocalService::Options options;
    options.setEnvironment = false;
    options.keepRequests = false;
    for (int i = 1; i < argc; i += 2) {
        const std::string name = argv[i];
        // A missing value reads as empty, which every option refuses, so it ends in the usage
        // message.
        const std::string value = i + 1 < argc ? argv[i + 1] : "";
        if (name == "--port" && readPort(value, options.port)) {
            continue;
        }
        if (name == "--seed" && (value == "ordinary" || value == "crowd")) {
            options.crowded = value == "crowd";
            continue;
        }
        if (name != "--folder" || value.empty()) {
            return usage();
        }
        options.folder = value;
    }

    // Blocked before the server's thread starts, which inherits it: the signals wait here.
    sigset_t ending;
    sigemptyset(&ending);
    sigaddset(&ending, SIGTERM);
    sigaddset(&ending, SIGINT);
    pthread_sigmask(SIG_BLOCK, &ending, nullptr);
    try {
        LocalService service(options);
        // The flush at the end matters, as whoever reads this through a pipe would otherwise wait
        // for it until the program ends.
        std::cout << "address: " << service.address() << "\n"
                  << "authority: " << service.authorityFile() << "\n"
                  << "account: ben@harbour.test\n"
                  << "password: harbour" << std::endl;
        int signal = 0;
        sigwait(&ending, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "localservice: " << error.what() << "\n";
        return 1;
    }
}
