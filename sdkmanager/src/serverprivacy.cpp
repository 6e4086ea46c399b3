/*
 * Asks a server what it offers and judges whether a product can work with it. The reply is a JSON
 * envelope whose data is Base64 text around AES-256 ciphertext: the envelope is opened first, then
 * the text is decoded, decrypted and parsed into the object that is compared with the product's
 * engines. Diagnostics take the same path, but their plain text is handed out unparsed. Results
 * are written to the callers' variables only on success.
 */
#include "serverprivacy.h"

#include "base64.h"
#include "productdefinition.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "qorurl.h"
#include "sdkmanager.h"
#include "sdkresult.h"
#include "texthelpers.h"
#include "transsdk.h"

#include <algorithm>
#include <cctype>
#include <openssl/evp.h>
#include <stdexcept>

namespace QORCLOUD {

namespace {

/// Shared with the service: 32 bytes, taken as they stand.
constexpr char SERVER_KEY[] = QOR_SERVER_KEY;
// The size counts the terminating zero: 32 + 1 = 33.
static_assert(sizeof SERVER_KEY == 33, "AES-256 takes a key of 32 bytes");

const unsigned char* bytes(const std::string& text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

// For output: the string must already have the size that will be written.
unsigned char* bytes(std::string& text)
{
    return reinterpret_cast<unsigned char*>(text.data());
}

std::string profileQuery(const std::string& profile)
{
    return profile.empty() ? std::string() : "?type=" + Qor::Url::encode(profile);
}

} // namespace

int curlGetJsonData(const std::string& url, nlohmann::json& data)
{
    QOR_DEBUG("CurlGetData: url: {}", url);
    long status = 0;
    const auto reply = TransSDK::HttpGet(url, &status);
    if (reply.empty()) {
        QOR_ERROR("  CurlGetData : GET Failed!");
        // Whole-number division leaves the class of the status: 404 gives 4 and 302 gives 3, so
        // the server counts as reachable. 503 gives 5, and a status still 0 gives 0; both mean not
        // reachable.
        const bool isElsewhere = status / 100 == 3 || status / 100 == 4; // This server is up, but has no such service.
        return isElsewhere ? SDK_PARAMETER_ERROR : SDK_SERVICE_NOT_REACHABLE;
    }
    const auto envelope = Qor::Json::parse(reply);
    if (envelope.is_null()) {
        QOR_ERROR("  Error, resp is discarded, {} bytes", reply.size());
        return SDK_PARAMETER_ERROR;
    }
    const auto& type = Qor::Json::member(envelope, "type");
    if (type.is_null()) {
        QOR_ERROR("  Error, resp have NOT type");
        return SDK_SERVICE_RESPONSE_ERROR;
    }
    if (type != "SUCCESS") {
        QOR_ERROR("  Error, resp type is NOT SUCCESS");
        return SDK_PARAMETER_ERROR;
    }
    // A missing "data" becomes null and still counts as success, so callers test for a string
    // themselves.
    data = Qor::Json::member(envelope, "data");
    return SDK_OK;
}

std::optional<std::string> base64_decode(std::string text)
{
    // Removes the line breaks of wrapped Base64. The parameter is an unsigned char because
    // std::isspace() is undefined for negative values.
    text.erase(std::remove_if(text.begin(), text.end(), [](unsigned char c) { return std::isspace(c); }), text.end());
    try {
        // The leading colons pick the library's global function; without them this function would
        // call itself.
        return ::base64_decode(text);
    } catch (const std::runtime_error&) {
        QOR_ERROR("Error, decode64: {} bytes", text.size());
        return {};
    }
}

// The key must hold at least 32 bytes: OpenSSL reads that many and is given no length to check.
std::optional<std::string> _decrypt_aes_256_ecb(const std::string& cipher, const std::string& key)
{
    // One block more than the input, since EVP_DecryptUpdate() may write beyond the input's
    // length.
    std::string plain(cipher.size() + EVP_MAX_BLOCK_LENGTH, '\0');
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    int length = 0, rest = 0;
    // The steps stop at the first failure. Input that isn't a multiple of 16 bytes, or whose
    // padding is wrong, fails in the last one.
    if (EVP_DecryptInit_ex(context.get(), EVP_aes_256_ecb(), nullptr, bytes(key), nullptr) != 1 ||
        EVP_DecryptUpdate(context.get(), bytes(plain), &length, bytes(cipher), int(cipher.size())) != 1 ||
        EVP_DecryptFinal_ex(context.get(), bytes(plain) + length, &rest) != 1) {
        return {};
    }
    // Cuts off padding and spare room. A text of 20 bytes has 32 bytes of ciphertext: the update
    // gives 16, the final step 4, and 20 remain.
    plain.resize(std::size_t(length + rest));
    return plain;
}

std::optional<std::string> _decrypt_aes_data_baseon_b64(const std::string& text)
{
    const auto cipher = base64_decode(text);
    return cipher ? _decrypt_aes_256_ecb(*cipher, SERVER_KEY) : std::nullopt;
}

int _get_server_privacy_info(const std::string& server, const std::string& profile, nlohmann::json& out)
{
    QOR_DEBUG("{}() enter, server: {}, profile: {}", __func__, server, profile);
    nlohmann::json data;
    if (const int ret = curlGetJsonData(server + GET_PRIVACY_URL + profileQuery(profile), data); ret != SDK_OK) {
        QOR_ERROR("Error: _get_server_privacy_info return {}", ret);
        return ret;
    }
    // Data that isn't a string and a failed decryption both end up as text that doesn't parse to
    // an object, so one test below catches them all.
    const auto plain = _decrypt_aes_data_baseon_b64(data.is_string() ? data.get<std::string>() : std::string());
    auto privacy = Qor::Json::parse(plain.value_or(std::string()));
    if (!privacy.is_object()) {
        QOR_ERROR("Error, json::parse failed");
        return SDK_SERVICE_RESPONSE_ERROR;
    }
    out = std::move(privacy);
    return SDK_OK;
}

int checkPrivacyInfo(const nlohmann::json& privacy, const std::string& dev_type, const std::string& dev_model)
{
    const auto product = getProductJson(dev_type, dev_model);
    if (product.is_null()) {
        return SDK_PARAMETER_ERROR;
    }
    const auto& engines = Qor::Json::array(product, "AVEngine");
    // Address and engine must belong together: a server with "avaddr" alone doesn't suit a product
    // that lists only "QV".
    const auto offers = [&](const char* address, const char* engine) {
        return privacy.contains(address) && std::count(engines.begin(), engines.end(), engine) > 0;
    };
    return offers("qvaddr", "QV") || offers("avaddr", "JC") ? SDK_OK : SDK_UNSUITABLE_SERVER;
}

int UTILS::checkIfServerIsSuitable(const std::string& server, const std::string& dev_type, const std::string& dev_model,
                                   const std::string& profile, std::string* server_mode)
{
    QOR_DEBUG("checkIfServerIsSuitable: server: {}, dev_type: {}, dev_model: {}, profile: {}", server, dev_type,
              dev_model, profile);
    nlohmann::json privacy;
    // Unlike SDKManagerPrivate::checkServer(), this doesn't tell an unreachable server from an
    // unsuitable one.
    if (_get_server_privacy_info(server, profile, privacy) != SDK_OK) {
        return SDK_UNSUITABLE_SERVER;
    }
    const int ret = checkPrivacyInfo(privacy, dev_type, dev_model);
    // server_mode may be null, and is left as it was when the check fails.
    if (ret == SDK_OK && server_mode) {
        *server_mode = "Managed";
    }
    return ret;
}

int UTILS::getServerPrivacyInfo(const std::string& server, const std::string& profile, std::string& privacy_info)
{
    nlohmann::json privacy;
    const int ret = _get_server_privacy_info(server, profile, privacy);
    if (ret == SDK_OK) {
        privacy_info = Qor::Json::dump(privacy);
    }
    return ret;
}

int UTILS::getDiagnosticInfo(const std::string& server, std::string& diagnostics, const std::string& profile)
{
    QOR_DEBUG("{}() enter, server={}", __func__, server);
    const auto url =
        processSuffixSlashProperly(server) + "/api/quivvel/directory/2.0/ops/diagonse" + profileQuery(profile);
    nlohmann::json data;
    if (const int ret = curlGetJsonData(url, data); ret != SDK_OK) {
        QOR_ERROR("Error: {}: curlGetJsonData return {}", __func__, ret);
        return ret;
    }
    auto plain = data.is_string() ? _decrypt_aes_data_baseon_b64(data.get<std::string>()) : std::nullopt;
    if (!plain) {
        QOR_ERROR("Error: _decrypt_aes_data_baseon_b64 failed");
        return SDK_SERVICE_RESPONSE_ERROR;
    }
    diagnostics = std::move(*plain);
    return SDK_OK;
}

} // namespace QORCLOUD
