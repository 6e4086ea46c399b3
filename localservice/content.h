#pragma once

#include <memory>
#include <string>
#include <vector>

/// What is sent, in pieces that lie where they are stored: nobody has to wait until a large file is copied.
struct Content
{
    Content() = default;
    Content(std::string bytes)
        : pieces{std::make_shared<const std::string>(std::move(bytes))}
    {
    }
    Content(const char* text)
        : Content(std::string(text))
    {
    }

    std::size_t size() const
    {
        std::size_t size = 0;
        for (const auto& piece : pieces) {
            size += piece->size();
        }
        return size;
    }

    std::vector<std::shared_ptr<const std::string>> pieces;
};
