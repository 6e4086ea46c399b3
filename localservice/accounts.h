#pragma once

#include "state.h"

/// What signing in needs beside the people themselves.
struct Accounts
{
    struct Credential
    {
        std::string secret; ///< empty where one text is enough
        Ticket owner;
    };

    std::map<std::string, std::int64_t> nonces; ///< to the time of their use, in seconds
    std::map<std::string, Ticket> bindingCodes;
    std::map<std::string, Credential> credentials; ///< from the identity provider; each is good once
    std::map<std::string, Ticket> codes;           ///< of the identity provider, to be changed into credentials
    std::set<std::string> revokedTokens;
};

/// Ends the user's sessions as an administrator does: the clients are told, and their tokens are good no more.
void forceLogout(State& state, const std::string& userId);

/// Tokens outlast the service: they are read from this file now, and written there whenever somebody signs in or out.
void keepSignIns(State& state, const std::string& file);
