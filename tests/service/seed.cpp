/*
 * Fills a new State with an SDK key, two tenants and four people who share one password.
 */
#include "state.h"

void seed(State& state)
{
    state.sdkKeys["demo-key"] = "demo-secret";
    state.tenants["t-harbour"] = {"t-harbour", "Harbour Studio", "harbour.test", "harbour"};
    state.tenants["t-lagoon"] = {"t-lagoon", "Lagoon Works", "lagoon.test", "lagoon"};
    const std::string password = sha256Hex("harbour");
    for (const auto& [id, account, name] : {std::array<const char*, 3>{"u-anna", "anna@harbour.test", "Anna Berg"},
                                            {"u-ben", "ben@harbour.test", "Ben Okafor"},
                                            {"u-chen", "chen@harbour.test", "陈晨"},
                                            {"u-dora", "dora@harbour.test", "Dora Lindqvist"}})
        state.people[id] = {id, account, name, password, {"t-harbour"}};
    // Added behind t-harbour, which passwordLogin takes when no tenant is named, so only Anna can
    // sign in to t-lagoon.
    state.people["u-anna"].tenants.push_back("t-lagoon");
}
