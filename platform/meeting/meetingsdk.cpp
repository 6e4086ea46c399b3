#include "meetingsdk.h"

#include "qorlogger.h"
#include "sdkcore.h"

#include <openssl/ssl.h>

namespace {

std::atomic<MeetingSdk*> g_double{nullptr};

/// Never destroyed, since delegates and threads may hold on to it until the very end; only its thread ends.
SdkCore& theSdk()
{
    static auto* sdk = [] {
        // What the thread needs is there before it, and so still there when it ends.
        OPENSSL_init_ssl(0, nullptr);
        getQorLoggerInstance();
        return new SdkCore;
    }();
    static const struct AtExit
    {
        ~AtExit() { sdk->stop(); }
    } atExit;
    return *sdk;
}

} // namespace

MeetingSdk* MeetingSdk::sharedSDK()
{
    MeetingSdk* inPlace = g_double;
    return inPlace ? inPlace : &theSdk();
}

void MeetingSdk::setSharedSDK(MeetingSdk* sdk)
{
    g_double = sdk;
}
