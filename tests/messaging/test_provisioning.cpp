/*
 * Answers the library's commands with prepared service data and checks what it makes of them. For
 * the provision schemas, a helper replies with dotted keys and values and hands back the two
 * schemas the library reports, so a test can compare them whole with those an empty reply gives.
 * The schema texts themselves are then checked for labels and usable defaults. The last part
 * merges a server's options into a local options text. Both helpers read the report right after
 * sendCommand, so they rely on the answer being handled within that call.
 */
#include "messaging.h"
#include "provisionschema.h"
#include "wqimsdk_private.h"

using nlohmann::json;
using namespace QORCLOUD;

namespace {

/// Merges the service's values and gives the system's and the tenant's schema.
std::pair<json, json> merged(const json& values, const char* language = "en_us")
{
    Log log;
    // Wire is shared by all calls, so it is reset before this merge puts its own answer in.
    Wire::reset();
    // The reply repeats the id of the frame it answers, since the library numbers its requests.
    Wire::answer = [&](const json& frame) {
        return json{{"msg", "result"}, {"id", frame["id"]}, {"type", "SUCCESS"}, {"data", values}};
    };
    TransSDK transport;
    Recorder listener;
    IMSDK im({"", "", "", language});
    im.setQorTrans(&transport);
    im.setListener(&listener);
    im.sendCommand(IM::USER::GETPROVISION, "");
    // The result is a list of two JSON texts, the system's first and the tenant's second.
    const auto result = listener.commands().at(0).content["result"];
    EXPECT_EQ(result.size(), 2U);
    return {json::parse(result.at(0).get<std::string>())["schema"],
            json::parse(result.at(1).get<std::string>())["schema"]};
}

} // namespace

// Whole schemas are compared, not single values, so a refused key that left any trace, even an
// added member, would make the test fail.
TEST(Provisioning, takesOverOnlyWhatIsValid)
{
    const auto [untouchedSystem, untouchedTenant] = merged(json::object());
    // A key names a group and an item in it, and the value has to suit that item. The refused ones
    // include unknown names, a third part that would reach into an item's own description, and
    // wrong types such as "30" as text. 18446744073709551615 would turn into -1 if it were read as
    // a signed 64-bit number.
    const auto [system, tenant] = merged({
        {"conference.mediaPlatform", "JC"},
        {"conference.meetingNoLength", 11},
        {"conference.qvSDKSecret", "confidential"},
        {"smtp.smtpServerPort", 25},
        {"general.tenantName", "Harbour"},
        {"general.enableRegister", "SMS-Verify"},
        {"IM.enableIM", true},
        {"device.welcomeWords", "一二三四五六七八九十一二三四五六七八九十"},
        // All that follows changes nothing.
        {"", 1},
        {".", 1},
        {"conference", {{"value", 1}}},
        {"conference.unknown", true},
        {"unknown.mediaPlatform", "JC"},
        {"conference.mediaPlatform.type", "bool"},
        {"conference.mediaPlatform.constrants", json::object()},
        {"conference.confUIMode", "standard"},
        {"conference.avHostCapacity", 5.5},
        {"conference.qvSDKKey", json::array({"a"})},
        {"im.msgListLimit", 0},
        {"im.maxFileSize", 18446744073709551615U},
        {"im.cacheDiskThresholdGB", -9},
        {"general.enableEntBook", "true"},
        {"general.enableFriendAuth", nullptr},
        {"general.dialPrefix", "1"},
        {"device.reclaimInterval", "30"},
    });
    // The expected schema is a copy of the untouched one with just the accepted values set;
    // whatever isn't listed here must have kept its default.
    json expectedSystem = untouchedSystem;
    expectedSystem["conference"]["mediaPlatform"]["value"] = "JC";
    expectedSystem["conference"]["meetingNoLength"]["value"] = 11;
    expectedSystem["conference"]["qvSDKSecret"]["value"] = "confidential";
    expectedSystem["smtp"]["smtpServerPort"]["value"] = 25;
    json expectedTenant = untouchedTenant;
    expectedTenant["general"]["tenantName"]["value"] = "Harbour";
    expectedTenant["general"]["enableRegister"]["value"] = "SMS-Verify";
    expectedTenant["IM"]["enableIM"]["value"] = true;
    expectedTenant["device"]["welcomeWords"]["value"] = "一二三四五六七八九十一二三四五六七八九十";
    EXPECT_EQ(system, expectedSystem) << json::diff(expectedSystem, system);
    EXPECT_EQ(tenant, expectedTenant) << json::diff(expectedTenant, tenant);

    // The limit counts characters, not bytes: the 20 accepted above take 60 bytes in UTF-8, and
    // the 21 here are one too many.
    const auto tooLong = merged({{"device.welcomeWords", "一二三四五六七八九十一二三四五六七八九十一"}}).second;
    EXPECT_EQ(tooLong, untouchedTenant);
    EXPECT_EQ(merged("no object").first, untouchedSystem);
}

TEST(Provisioning, speaksTheUsersLanguage)
{
    // zh_tw gets the same texts as zh_cn, and an unknown code such as xx falls back to Chinese,
    // not to English.
    const std::vector<std::array<const char*, 3>> languages = {{"en_us", "Conference Number Length", "Device"},
                                                               {"zh_cn", "会议号码长度", "终端"},
                                                               {"zh_tw", "会议号码长度", "终端"},
                                                               {"", "会议号码长度", "终端"},
                                                               {"xx", "会议号码长度", "终端"}};
    for (const auto& [language, systemLabel, tenantLabel] : languages) {
        const auto [system, tenant] = merged(json::object(), language);
        EXPECT_EQ(system["conference"]["meetingNoLength"]["label"], systemLabel) << language;
        EXPECT_EQ(tenant["device"]["label"], tenantLabel) << language;
    }
}

/// Each item has a label in both languages and a default that its own limits allow.
TEST(Provisioning, schemasAreSound)
{
    const auto labelsOf = [](const char* text) { return json::parse(text)["resource"]; };
    auto english = labelsOf(provision_sg_en);
    auto chinese = labelsOf(provision_sg_zh_CN);
    // Both schemas' texts go into one table, in which a key that occurs in both counts once; the
    // 80 below is the number of distinct keys.
    english.update(labelsOf(provision_tenant_en));
    chinese.update(labelsOf(provision_tenant_zh_CN));
    EXPECT_EQ(english.size(), 80U);
    std::size_t items = 0;
    for (const char* text : {provision_sg, provision_tenant}) {
        const auto schema = json::parse(text)["schema"];
        for (const auto& [groupName, group] : schema.items()) {
            EXPECT_TRUE(english.contains(group["label"])) << groupName;
            for (const auto& [name, item] : group.items()) {
                // A group also has plain members, such as its own label, which are no items.
                if (!item.is_object()) {
                    continue;
                }
                ++items;
                // An item without a label is looked up as $10001, so that key must be in both
                // tables.
                const auto label = item.value("label", "$10001"); // a few have none
                EXPECT_TRUE(english.contains(label) && chinese.contains(label)) << name;
                json changed = schema;
                // The default is taken out and set again through the function that applies a value
                // by its path. If the item's own limits refused it, the value would stay missing
                // and the schemas would differ.
                changed[groupName][name].erase("value");
                if (item.contains("value")) {
                    WqIMSDK_private::setJsonValueByKeyAPath(changed, groupName + "." + name, item["value"]);
                    EXPECT_EQ(changed, schema) << name;
                }
            }
        }
    }
    // Without this count, a schema that lost its items would pass, as the loops would have nothing
    // to check. Adding an item means raising it.
    EXPECT_EQ(items, 73U);
}

class Options : public Messaging
{
protected:
    std::string merge(const json& answer, const std::string& local)
    {
        Wire::answer = [&](const json& frame) {
            json result = answer;
            result.update({{"msg", "result"}, {"id", frame["id"]}});
            return result;
        };
        im.sendCommand(IM::USER::GETADVOPTION, json{{"tid", "t"}, {"optionsFile", local}}.dump());
        // The fixture's listener keeps the reports of earlier merges, so the last one belongs to
        // this call.
        return listener.commands().back().content["result"];
    }
};

TEST_F(Options, changeOnlyWhatTheClientHas)
{
    const std::string local = R"({"QV": {"standard": {"conference": {"chat": {"editable": 1}, "own": 1}},
                                         "customerization": true, "more": 5},
                                  "JC": {"standard": true}})";
    const json server = {{"QV", {{"standard", {{"conference", {{"chat", {{"editable", 0}}}, {"new", 1}}}}}}},
                         {"QC", {{"standard", false}}}};
    // The server's chat.editable replaces the local 1 with 0, while its "new" and "QC" are dropped
    // because the client lacks them. "own", "more" and "JC" stay, as the server says nothing about
    // them. "customerization" is the exception: it becomes null when the server's QV comes without
    // it.
    EXPECT_EQ(json::parse(merge({{"type", "SUCCESS"}, {"data", server}}, local)),
              json::parse(R"({"QV": {"standard": {"conference": {"chat": {"editable": 0}, "own": 1}},
                                     "customerization": null, "more": 5},
                              "JC": {"standard": true}})"));
    EXPECT_EQ(merge({{"type", "FORBIDDEN"}}, local), "");
    // The error text takes the place of the merged JSON in the same result field, so a caller
    // can't assume that the field parses.
    EXPECT_EQ(merge({{"type", "SUCCESS"}, {"data", server}}, "{"), "[ERROR] local file parse failed! file content:{");
    // Success without data leaves the local options entirely as they were, "customerization"
    // included.
    EXPECT_EQ(json::parse(merge({{"type", "SUCCESS"}}, local)), json::parse(local));
}
