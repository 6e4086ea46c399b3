/*
 * Runs the look-up function of the settings on a detached thread and passes its result on.
 */
#include "namelookup.h"

#include "qorlogger.h"
#include "transsettings.h"

#include <system_error>
#include <thread>

namespace Transport {

void lookUpName(const std::string& host, std::function<void(std::vector<std::string> addresses)> done)
{
    try {
        std::thread([host, done, lookUp = transSettings().lookUp] { done(lookUp(host)); }).detach();
    } catch (const std::system_error& error) {
        QOR_ERROR("no thread to look {} up: {}", host, error.what());
        // Without a thread the callback runs here, before the function returns, so whoever waits
        // still gets an answer.
        done({});
    }
}

} // namespace Transport
