#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>

namespace QORCLOUD {

/// Where a server tells which engines, websocket and log storage it offers.
constexpr char GET_PRIVACY_URL[] = "/api/quivvel/directory/2.0/ops/privacy/url";

/// Asks the server, without a sign-in, for the addresses and credentials that it keeps for the SDK; blocks. They never
/// reach a log. `out` is written only on success.
int _get_server_privacy_info(const std::string& server, const std::string& profile, nlohmann::json& out);

/// Whether a device can work with a server of this privacy information: 0, 1 for an unknown device, or 9.
int checkPrivacyInfo(const nlohmann::json& privacy, const std::string& dev_type, const std::string& dev_model);

/// GETs the address and takes "data" out of the service's envelope.
int curlGetJsonData(const std::string& url, nlohmann::json& data);

/// White space is skipped.
std::optional<std::string> base64_decode(std::string text);
std::optional<std::string> _decrypt_aes_256_ecb(const std::string& cipher, const std::string& key);
/// What the server encrypted for the SDK.
std::optional<std::string> _decrypt_aes_data_baseon_b64(const std::string& text);

} // namespace QORCLOUD
