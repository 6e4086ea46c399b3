#include "provisionschema.h"
#include "qorlogger.h"
#include "wqimfile/wqfileutils.h"
#include "wqimsdk_private.h"

#include <algorithm>

using nlohmann::json;
using Qor::Json::member;
using Qor::Json::text;

namespace {

void replace_str(std::string& text, const std::string& from, const std::string& to)
{
    for (auto at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size())) {
        text.replace(at, from.size(), to);
    }
}

std::int64_t getUtf8LetterNumber(const std::string& text)
{
    return std::count_if(text.begin(), text.end(), [](unsigned char byte) { return (byte & 0xC0) != 0x80; });
}

/// The member of a group, which may keep its members under "dir".
json* child(json& node, const std::string& name)
{
    if (!node.is_object()) {
        return nullptr;
    }
    if (const auto found = node.find(name); found != node.end()) {
        return &*found;
    }
    const auto dir = node.find("dir");
    return dir == node.end() ? nullptr : child(*dir, name);
}

bool hasTypeOf(const json& item, const json& value)
{
    const auto type = text(item, "type");
    return type == "bool"      ? value.is_boolean()
           : type == "integer" ? value.is_number_integer()
                               : (type == "string" || type == "file") && value.is_string();
}

} // namespace

json WqIMSDK_private::provision(const json& frame) const
{
    const auto& language = m_info.Language;
    const bool english = language == "en_us";
    if (!english && language != "zh_cn" && language != "zh_tw") {
        QOR_ERROR("Fatal Error, invalid language = {}, in IMSDK: sendCommand: GETPROVISION", language);
    }
    const auto values = Qor::Json::dump(member(frame, "data"));
    return json::array({mergeSchema(values, provision_sg, english ? provision_sg_en : provision_sg_zh_CN),
                        mergeSchema(values, provision_tenant, english ? provision_tenant_en : provision_tenant_zh_CN)});
}

/// The schema with its labels in words and the service's values in place of the defaults; empty when a text is no JSON.
std::string WqIMSDK_private::mergeSchema(const std::string& serverData, const std::string& clientSchema,
                                         const std::string& translation)
{
    const auto values = json::parse(serverData, nullptr, false);
    auto document = json::parse(translateSchema(clientSchema, translation), nullptr, false);
    if (values.is_discarded() || document.is_discarded()) {
        return {};
    }
    if (values.is_object() && member(document, "schema").is_object()) {
        for (const auto& [path, value] : values.items()) {
            setJsonValueByKeyAPath(document["schema"], path, value);
        }
    }
    return Qor::Json::dump(document);
}

std::string WqIMSDK_private::translateSchema(std::string schema, const std::string& translation)
{
    const auto labels = Qor::Json::parse(translation);
    if (!member(labels, "resource").is_object()) {
        return {};
    }
    for (const auto& [key, label] : labels["resource"].items()) {
        if (!key.empty() && label.is_string()) {
            replace_str(schema, key, label);
        }
    }
    return schema;
}

/// Takes the value over when the path ("general.enableIM") leads to an item that allows it.
void WqIMSDK_private::setJsonValueByKeyAPath(json& schema, const std::string& keyPath, const json& value)
{
    json* item = &schema;
    for (const auto& name : QORCLOUD::IM::split(keyPath, '.')) {
        if (item = child(*item, name); !item) {
            return;
        }
    }
    if (hasTypeOf(*item, value) && constrantsVerify(*item, value)) {
        (*item)["value"] = value;
    }
}

bool WqIMSDK_private::constrantsVerify(const json& item, const json& value)
{
    const auto& limits = member(item, "constrants");
    if (limits.is_null()) {
        return true;
    }
    if (const auto& allowed = member(limits, "enum"); !allowed.is_null()) {
        return allowed.is_array() && value.is_string() &&
               std::find(allowed.begin(), allowed.end(), value) != allowed.end();
    }
    if (!member(limits, "min").is_number() || !member(limits, "max").is_number()) {
        return false;
    }
    if (value.is_string()) {
        const auto length = getUtf8LetterNumber(Qor::Json::dump(value)) - 2; // without the quotes
        return limits["min"] <= length && length <= limits["max"];
    }
    return value.is_number() && limits["min"] <= value && value <= limits["max"];
}

/// The client's own options, with what the service says about those among them.
std::string WqIMSDK_private::getOptsEditable(const std::string& serverData, const std::string& localOptions)
{
    const auto server = json::parse(serverData, nullptr, false);
    if (server.is_discarded() && !serverData.empty()) {
        return "[ERROR] server return parse failed! return:" + serverData;
    }
    const auto local = json::parse(localOptions, nullptr, false);
    if (local.is_discarded()) {
        return "[ERROR] local file parse failed! file content:" + localOptions;
    }
    json target = json::object();
    if (server.is_object()) {
        for (const auto& [name, option] : server.items()) {
            target[name] = {{"standard", member(option, "standard")},
                            {"customerization", member(option, "customerization")}};
        }
    }
    json changes = json::array();
    for (const auto& change : json::diff(local, target)) {
        if (change["op"] == "replace") {
            changes.push_back(change);
        }
    }
    return Qor::Json::dump(local.patch(changes));
}
