/*
 * Signs users in and out, and looks up the tenant addresses that some of the sign-in methods
 * depend on. The login methods share one path: it checks the transport, resets the readiness
 * flags, then runs the transport call for that kind of login. A successful tenant lookup leaves
 * the tenant's address in wss_for_oauth, and a later OAuth login prefers it to the server it was
 * given. That links the single sign-on steps: look up the tenant, obtain credentials, then log in
 * with them.
 */
#include "qorjson.h"
#include "qorlogger.h"
#include "qorurl.h"
#include "sdkmanagerprivate.h"
#include "sdkresult.h"
#include "texthelpers.h"

namespace QORCLOUD {

using Qor::Json::json;

namespace {

/// The first text in a value that may be that text itself, or a list or an object with it.
std::string firstTextOf(const json& value)
{
    // Looks one level deep: "x", ["x", "y"] and {"a": "x"} all give "x", while [["x"]] gives an
    // empty text. An empty list has no first element to read, so it stands for itself and also
    // ends as an empty text.
    const auto& first = value.is_structured() && !value.empty() ? *value.begin() : value;
    return first.is_string() ? first.get<std::string>() : std::string();
}

/// The object that holds both credentials of a sign-in: the reply itself, or one further in.
const json* credentialsIn(const json& reply)
{
    // Both must be texts in the same object; a token in one object and a secret in another don't
    // match.
    if (Qor::Json::member(reply, "credentialToken").is_string() &&
        Qor::Json::member(reply, "credentialSecret").is_string()) {
        return &reply;
    }
    // Needed to end the recursion: iterating over a JSON number or text yields that same value
    // again.
    if (reply.is_structured()) {
        // Depth first, and the first match wins. In {"data": [{both}]} the search goes from the
        // object to the list to its element. The result points into the reply, which must outlive
        // it.
        for (const auto& inner : reply) {
            if (const auto* found = credentialsIn(inner)) {
                return found;
            }
        }
    }
    return nullptr;
}

} // namespace

int SDKManagerPrivate::signIn(bool guest, const std::function<int(TransSDK&)>& login)
{
    auto* transfer = transport();
    // Tested before any state changes, so a call that comes too early leaves the flags of the
    // current session alone.
    if (!transfer) {
        return SDK_UNINITIALIZED;
    }
    {
        // The lock covers this flag only and isn't held while the flags change or the login runs.
        const std::lock_guard lock(mutex_);
        provision_pending_ = true;
    }
    // Must come before the login: the transport may report success from another thread, and a
    // later reset would wipe that out.
    changeReadiness([guest](ReadyFlags& flags) {
        flags.is_guest_login = guest;
        flags.login_ok = flags.callsignal_reg_ok = false;
    });
    // Runs before signIn() returns, which is why the callers' lambdas can capture their arguments
    // by reference.
    return login(*transfer);
}

int SDKManagerPrivate::lookUpTenant(const std::string& server, const std::string& type, const std::string& value,
                                    Tenant& tenant)
{
    std::string errMsg;
    const int ret = TransSDK::getTenantInfo(server, type, value, tenant.id, tenant.clientAddress, errMsg);
    // Only a successful lookup replaces the remembered address; after a failure the earlier one
    // stays in use.
    if (ret == SDK_OK) {
        const std::lock_guard lock(mutex_);
        wss_for_oauth = tenant.clientAddress;
    }
    return ret;
}

int SDKManager::loginByToken(const std::string& server, const std::string& tenantId, const std::string& token,
                             bool is_guest, const std::string& mobileId)
{
    // Neither this log line nor those of the other logins contain tokens, passwords or bind codes.
    QOR_DEBUG("{}() enter, is_guest={}", __func__, is_guest);
    return d_ptr_->signIn(is_guest, [&](TransSDK& transport) {
        return transport.loginBytoken(server, tenantId, token, is_guest, mobileId);
    });
}

int SDKManager::loginByBindcode(const std::string& server, const std::string& tenantId, const std::string& bindCode,
                                const std::string& ipaddress)
{
    QOR_DEBUG("{}() enter", __func__);
    return d_ptr_->signIn(
        false, [&](TransSDK& transport) { return transport.loginByBindcode(server, tenantId, bindCode, ipaddress); });
}

int SDKManager::loginByPassword(const std::string& server, const std::string& tenantId, const std::string& username,
                                const std::string& password, const std::string& mobileId)
{
    QOR_DEBUG("{}() enter", __func__);
    return d_ptr_->signIn(false, [&](TransSDK& transport) {
        return transport.loginByPassword(server, tenantId, username, password, mobileId);
    });
}

int SDKManager::loginByGuestWithTid(const std::string& server, const std::string& tenantId,
                                    const std::string& display_name, const std::string& dial,
                                    const std::string& extension)
{
    QOR_DEBUG("{}() enter", __func__);
    return d_ptr_->signIn(true, [&](TransSDK& transport) {
        return transport.loginByGuest(server, tenantId, display_name, dial, extension);
    });
}

int SDKManager::loginByOAuth(const std::string& server, const std::string& credential_token,
                             const std::string& credential_secret)
{
    QOR_DEBUG("{}() enter", __func__);
    // Copied before the login starts. The given server is used only when no tenant lookup has
    // succeeded so far.
    const auto found = d_ptr_->copy(d_ptr_->wss_for_oauth);
    return d_ptr_->signIn(false, [&](TransSDK& transport) {
        return transport.loginByOAuth(found.empty() ? server : found, credential_token, credential_secret);
    });
}

int SDKManager::loginBySAML(const std::string& server, const std::string& token)
{
    QOR_DEBUG("{}() enter", __func__);
    return d_ptr_->signIn(false, [&](TransSDK& transport) { return transport.loginBySAML(server, token); });
}

void SDKManager::loginThirdByOAuth(const std::string& server, const std::string& tenant_type, const std::string& domain,
                                   const std::string& oauth_type, const std::string& code, const std::string& state)
{
    QOR_DEBUG("{}() enter, server={}, tenant_type={}, domain={}, oauth_type={}", __func__, server, tenant_type, domain,
              oauth_type);
    // Done before the network calls, so the flags show "signed out" even if a later step fails and
    // the method returns early.
    d_ptr_->changeReadiness(
        [](ReadyFlags& flags) { flags.is_guest_login = flags.login_ok = flags.callsignal_reg_ok = false; });
    SDKManagerPrivate::Tenant tenant;
    if (d_ptr_->lookUpTenant(server, tenant_type, domain, tenant) != SDK_OK) {
        return;
    }
    using Qor::Url::encode;
    // Each inserted value is encoded, because a '/' or '&' in it would otherwise change the path
    // or add a parameter. The client address is the base of the URL and goes in as it is.
    const auto reply = TransSDK::HttpGet(tenant.clientAddress + "/api/quivvelpub/usermanager/2.0/account/oauth/" +
                                         encode(oauth_type) + "/tenant/" + encode(tenant.id) +
                                         "/callback?code=" + encode(code) + "&state=" + encode(state));
    const auto answer = Qor::Json::parse(reply);
    const auto* credentials = credentialsIn(answer);
    if (!credentials) {
        QOR_ERROR(" SDKManagerPrivate::loginThirdByOAuth : GET OAUTH_CALLBACK Failed!");
        return;
    }
    // The server passed here is only a fallback: the lookup above has just stored the tenant's
    // address, and loginByOAuth() prefers that if it isn't empty.
    loginByOAuth(server, Qor::Json::text(*credentials, "credentialToken"),
                 Qor::Json::text(*credentials, "credentialSecret"));
}

int SDKManager::logout()
{
    QOR_DEBUG("{}() enter", __func__);
    auto* transport = d_ptr_->transport();
    if (!transport) {
        return SDK_UNINITIALIZED;
    }
    // Local state is cleared before the transport logs out, so it's gone whatever the result of
    // that last call, which is the one returned.
    d_ptr_->signedOut();
    if (auto* engine = d_ptr_->getMediaService()) {
        engine->logout(); // the next one to sign in may be somebody else
    }
    d_ptr_->forgetDeviceName();
    return transport->logout();
}

int SDKManager::getTenantInfo(const std::string& server, const std::string& type, const std::string& data,
                              std::string& tenantId, std::string& clientAddress, std::string& errMsg)
{
    // An empty server means the configured one. This path doesn't go through lookUpTenant(), so
    // that method's update of the OAuth address doesn't take place.
    return UTILS::getTenantInfo(server.empty() ? d_ptr_->copy(d_ptr_->server_url_) : server, type, data, tenantId,
                                clientAddress, errMsg);
}

int SDKManager::getTenantDetailInfo(const std::string& server, const std::string& type, const std::string& data,
                                    std::string& detail, std::string& errMsg)
{
    return UTILS::getTenantDetailInfo(server.empty() ? d_ptr_->copy(d_ptr_->server_url_) : server, type, data, detail,
                                      errMsg);
}

int SDKManager::getSSOLoginUrl(const std::string& domain_or_account, std::string schema, std::string& url)
{
    const auto server = d_ptr_->copy(d_ptr_->server_url_);
    QOR_DEBUG("{}() enter, server={}, schema={}", __func__, server, schema);
    // Anything with an "@" or made up of digits is an account, so "12345" is looked up as ACCOUNT
    // and "room7" as DOMAINNAME.
    const bool isAccount = string_contains(domain_or_account, "@") || is_string_all_num(domain_or_account);
    SDKManagerPrivate::Tenant tenant;
    if (const int ret = d_ptr_->lookUpTenant(server, isAccount ? "ACCOUNT" : "DOMAINNAME", domain_or_account, tenant);
        ret != SDK_OK) {
        return ret;
    }
    const auto reply = Qor::Json::parse(
        TransSDK::HttpGet(tenant.clientAddress + "/api/quivvelpub/usermanager/2.0/account/config?tenantId=" +
                          Qor::Url::encode(tenant.id) + "&schema=" + Qor::Url::encode(schema)));
    if (reply.is_null()) {
        QOR_ERROR("  HttpGet failed!");
        return SDK_PARAMETER_ERROR;
    }
    // contains() is also false for a reply that isn't an object. The check must come first,
    // because reading a missing key of a const JSON value is undefined.
    if (!reply.contains("type")) {
        return SDK_JSON_FORMAT_ERROR;
    }
    if (reply["type"] != "SUCCESS") {
        return SDK_PARAMETER_ERROR;
    }
    const auto& list = Qor::Json::array(reply, "data");
    // front() of an empty list is undefined, so the empty list stands in for the entry. It
    // contains no "saml" and yields no address, which leads to the format error below.
    const auto& config = list.empty() ? list : list.front();
    // "saml" wins when an entry has both. Its mere presence decides: if it holds no text, "oauth"
    // isn't tried.
    const auto address = firstTextOf(Qor::Json::member(config, config.contains("saml") ? "saml" : "oauth"));
    if (address.empty()) {
        QOR_ERROR("  no oauth or saml in json!");
        return SDK_JSON_FORMAT_ERROR;
    }
    // Assigned only on success; on every error path the caller's url keeps its value.
    url = address;
    return SDK_OK;
}

} // namespace QORCLOUD
