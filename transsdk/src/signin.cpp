#include "signin.h"

#include "digest.h"

namespace Transport {

SignIn SignIn::byToken(const std::string& token, bool isGuest)
{
    return {"TOKEN", {{"token", token}, {"isGuest", isGuest}}, {}, {}, isGuest};
}

SignIn SignIn::byBindCode(const std::string& bindCode, const std::string& ipAddress)
{
    return {"BINDCODE", {{"bindingCode", bindCode}, {"ipAddress", ipAddress}}, {}, {}, false};
}

SignIn SignIn::byPassword(const std::string& user, const std::string& password)
{
    const nlohmann::json digest{{"digest", Digest::sha256(password)}, {"algorithm", "sha-256"}};
    return {"PASSWORD", {{"user", user}, {"password", digest}}, {}, {}, false};
}

SignIn SignIn::asGuest(const std::string& name, const std::string& dial, const std::string& extension)
{
    return {"GUEST", {{"visitor", name}, {"dial", dial}, {"extension", extension}}, {}, {}, true};
}

SignIn SignIn::byOAuth(const std::string& credentialToken, const std::string& credentialSecret)
{
    return {"OAUTH", {{"credentialToken", credentialToken}, {"credentialSecret", credentialSecret}}, {}, {}, false};
}

SignIn SignIn::bySaml(const std::string& credentialToken)
{
    return {"SMAL", {{"credentialToken", credentialToken}}, {}, {}, false};
}

SignIn SignIn::with(const std::string& tenant, const std::string& mobile) &&
{
    tenantId = tenant;
    mobileId = mobile;
    return std::move(*this);
}

nlohmann::json SignIn::parameter(const nlohmann::json& device) const
{
    auto all = members;
    all["loginType"] = loginType;
    all["extend"] = device;
    if (!tenantId.empty()) {
        all["tenantId"] = tenantId;
    }
    if (!mobileId.empty()) {
        all["mobileId"] = mobileId;
    }
    return all;
}

} // namespace Transport
