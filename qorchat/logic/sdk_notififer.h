#pragma once

#include <string>

class WqConfCtrl;

/// Turns what the meeting engine reports into signals of the conference controller and the hub. It is called on the
/// thread that reports.
class SDK_Notififer
{
public:
    explicit SDK_Notififer(WqConfCtrl* controller)
        : m_controller(controller)
    {
    }

    void onNotify(const std::string& module, const std::string& type, const std::string& data);

private:
    WqConfCtrl* m_controller;
};
