#include "meetingsdk.h"

#include <atomic>

namespace {
std::atomic<MeetingSdk*> g_double{nullptr};
}

MeetingSdk* MeetingSdk::sharedSDK()
{
    return g_double;
}

void MeetingSdk::setSharedSDK(MeetingSdk* sdk)
{
    g_double = sdk;
}
