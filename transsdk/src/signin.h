#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace Transport {

/// One way of signing in: what the method "login" is told, and what of it the reports repeat.
struct SignIn
{
    std::string loginType;
    nlohmann::json members = nlohmann::json::object(); ///< beside the common ones
    std::string tenantId;
    std::string mobileId;
    bool isGuest = false;

    static SignIn byToken(const std::string& token, bool isGuest);
    static SignIn byBindCode(const std::string& bindCode, const std::string& ipAddress);
    static SignIn byPassword(const std::string& user, const std::string& password);
    static SignIn asGuest(const std::string& name, const std::string& dial, const std::string& extension);
    static SignIn byOAuth(const std::string& credentialToken, const std::string& credentialSecret);
    static SignIn bySaml(const std::string& credentialToken);

    SignIn with(const std::string& tenant, const std::string& mobile = {}) &&;

    /// The method's one parameter.
    nlohmann::json parameter(const nlohmann::json& device) const;
};

} // namespace Transport
