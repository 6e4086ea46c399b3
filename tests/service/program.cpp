/*
 * Runs the service as a program of its own until SIGTERM or SIGINT arrives, after printing what a
 * client needs to connect.
 */
#include "localservice.h"

#include <csignal>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <iostream>

namespace {

int usage()
{
    std::cerr << "usage: localservice [--port PORT] [--folder FOLDER]\n";
    return 2;
}

} // namespace

int main(int argc, char** argv)
{
    LocalService::Options options;
    // Clients are other processes, which a variable set here would not reach; the authority's path
    // is printed for them.
    options.setEnvironment = false;
    options.keepRequests = false;
    // Options come in pairs, so a name without a value ends in the usage text.
    for (int i = 1; i < argc; i += 2) {
        if (i + 1 < argc && !std::strcmp(argv[i], "--port"))
            options.port = static_cast<unsigned short>(std::atoi(argv[i + 1]));
        else if (i + 1 < argc && !std::strcmp(argv[i], "--folder"))
            options.folder = argv[i + 1];
        else
            return usage();
    }

    // Blocked before the server's thread starts, which inherits it: the signals wait here.
    sigset_t ending;
    sigemptyset(&ending);
    sigaddset(&ending, SIGTERM);
    sigaddset(&ending, SIGINT);
    pthread_sigmask(SIG_BLOCK, &ending, nullptr);
    try {
        LocalService service(options);
        // The endl at the end flushes, so a reader on a pipe sees the lines before the wait
        // begins.
        std::cout << "address: " << service.address() << "\n"
                  << "authority: " << service.authorityFile() << "\n"
                  << "account: anna@harbour.test\n"
                  << "password: harbour" << std::endl;
        int signal = 0;
        sigwait(&ending, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "localservice: " << error.what() << "\n";
        return 1;
    }
}
