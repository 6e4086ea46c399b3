#pragma once

#include "content.h"
#include "state.h"

#include <optional>

/// Files that people send each other, and the logs that clients upload.
struct Files
{
    struct File
    {
        std::string name;
        std::string tenantId;
        std::string ownerId;
        std::set<std::string> rooms; ///< whose members may load it
        std::uint64_t size = 0;
        std::uint64_t partTotal = 0;
        std::map<std::uint64_t, Content> parts; ///< by number, from 1
        bool isComplete = false;
        std::optional<Content> thumbnail = {}; ///< of a large picture, once somebody has asked for it

        Content whole() const;
        std::string content() const; ///< a copy
    };

    std::map<std::string, File> files;
    std::map<std::string, std::string> logs; ///< the bucket's objects by key
};

/// A message that names files opens them to the room, as far as its sender may load them. So does a merged
/// record that it names.
void shareFiles(State& state, const std::string& senderId, const std::string& userData, const std::string& roomId);
