#pragma once

#include "avsdk.h"

/// Two switches that only some engines have, and whose meaning is the engine's.
class MeetingFeatureSettingInterface
{
public:
    /// Null without an engine, and for one that doesn't have them.
    static MeetingFeatureSettingInterface* of(QORCLOUD::AVSDK* engine)
    {
        return static_cast<MeetingFeatureSettingInterface*>(engine ? engine->getMeetingFeatureSettingInterface()
                                                                   : nullptr);
    }

    virtual bool isShareOptionOn() = 0;
    virtual int setVideoOption(bool on) = 0;

protected:
    ~MeetingFeatureSettingInterface() = default;
};
