#pragma once

#include "state.h"

/// What people sign in with, and the equipment of the meeting rooms.
struct Device
{
    std::string id;
    std::string tenantId;
    std::string serialNumber;
    std::string name;
    std::string description;
    std::string dialNumber; ///< under which it is called
    std::string type;
    std::string model;
    std::string userId; ///< who signed in with it; empty for equipment
    std::string departmentId;
    std::string extension;
    bool isRoomDevice = false;
    nlohmann::json metadata = nlohmann::json::object(); ///< as its client describes it
};

struct Devices
{
    std::map<std::string, Device> all;

    /// A number that starts with the tenant's prefix and stays the same for the same id.
    std::string freeNumber(const State& state, const std::string& tenantId, const std::string& id) const;
};

/// One event of a family ("callmaster_event") to this device, if it is there.
void tellDevice(State& state, const std::string& deviceId, const char* family, const nlohmann::json& event);

nlohmann::json deviceForm(const Device& device);
