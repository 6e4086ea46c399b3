#pragma once

#include <functional>
#include <mutex>
#include <string>

/// The service as the windows ask it: a script in place of the SDK's look-ups, which the windows run in the background.
struct Service
{
    struct Answer
    {
        int result = 0;
        std::string text; ///< The tenants, or the sign-on page.
        std::string error;
    };

    Answer tenants;
    Answer signOnPage;
    std::string askedFor;                       ///< Type and value of the last look-up.
    std::function<void()> beforeAnswer = [] {}; ///< On the thread that asks.

    static Service& instance();
};

constexpr char HARBOUR[] = R"([{"tenantId": "t-harbour", "clientAddress": "https://harbour", "name": "Harbour"}])";
constexpr char HARBOUR_AND_LAGOON[] =
    R"([{"tenantId": "t-harbour", "clientAddress": "https://harbour", "name": "Harbour"},
        {"tenantId": "t-lagoon", "clientAddress": "https://lagoon", "name": "Lagoon"}])";
