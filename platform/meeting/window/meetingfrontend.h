#pragma once

#include "meetingskin.h"

#include <functional>
#include <memory>

class Media;
class MeetingSdk;

/// Gives the SDK its window, the devices of this computer, and the main thread to report on. Made once, after the
/// QApplication and on its thread; what it opened closes with it.
///
///     MeetingFrontEnd meetings(*MeetingSdk::sharedSDK(), currentSkin);
class MeetingFrontEnd
{
public:
    /// Asked before windows open, since the colours change with the tenant.
    using SkinSource = std::function<MeetingSkin()>;

    explicit MeetingFrontEnd(MeetingSdk& sdk, const SkinSource& skin = {});
    /// For tests: with devices of their own, which must outlive it.
    MeetingFrontEnd(MeetingSdk& sdk, const SkinSource& skin, Media& media);
    ~MeetingFrontEnd();
    MeetingFrontEnd(const MeetingFrontEnd&) = delete;
    MeetingFrontEnd& operator=(const MeetingFrontEnd&) = delete;

private:
    class Link;
    MeetingSdk& m_sdk;
    std::shared_ptr<Link> m_link;
};
