#pragma once

#include <memory>
#include <QColor>

class Media;
class MeetingSdk;

/// Gives the SDK its window, the devices of this computer, and the main thread to report on. Made once, after the
/// QApplication and on its thread; what it opened closes with it.
///
///     MeetingFrontEnd meetings(*MeetingSdk::sharedSDK(), themeColor);
class MeetingFrontEnd
{
public:
    explicit MeetingFrontEnd(MeetingSdk& sdk, const QColor& accent = "#8A2DCF");
    /// For tests: with devices of their own, which must outlive it.
    MeetingFrontEnd(MeetingSdk& sdk, const QColor& accent, Media& media);
    ~MeetingFrontEnd();
    MeetingFrontEnd(const MeetingFrontEnd&) = delete;
    MeetingFrontEnd& operator=(const MeetingFrontEnd&) = delete;

private:
    class Link;
    MeetingSdk& m_sdk;
    std::shared_ptr<Link> m_link;
};
