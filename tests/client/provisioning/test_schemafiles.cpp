/*
 * Merges given values into a schema file and checks the JSON text that comes back: a value is
 * taken, or replaced by the default or an empty string, and labels come from a second file beside
 * the first.
 */
#include "provisioning/provisioninterface.h"
#include "support/session.h"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

class SchemaFiles : public NewUser
{
protected:
    std::string merge(const QByteArray& item, const std::string& values, const std::string& language = "en")
    {
        // The item goes in unquoted, so a test can pass several entries, or text that breaks the
        // JSON.
        writeFile(home.filePath("client-provision.json"), R"({"schema": [)" + item + "]}");
        writeFile(home.filePath("client-provision-translate.json"), R"({"resource": {"en": {"t": {"label": "T"}}}})");
        return ProvisionInterface::instance()->mergeSchema(values, home.filePath("client-provision.json").toStdString(),
                                                           language);
    }
};

TEST_F(SchemaFiles, takeOnlyTheValuesThatTheirConstraintsAccept)
{
    // Both bounds are refused: 1 and 5 fall back to the default 2, while 4.5 is taken.
    const char* const range = R"({"key": "k", "value": 2, "constrants": {"min": 1, "max": 5}})";
    const char* const choice = R"({"key": "k", "constrants": {"enum": ["a", 7]}})";
    const std::tuple<const char*, json, json> cases[] = {
        {range, 4.5, 4.5},
        {range, 1, 2},
        {range, 5, 2},
        {range, "3", 2},
        {choice, "a", "a"},
        {choice, "b", ""},
        {choice, 7, ""},
        {R"({"key": "k"})", true, true},
        {R"({"key": "k", "constrants": 3})", 1, ""},
    };
    for (const auto& [item, given, taken] : cases) {
        EXPECT_EQ(json::parse(merge(item, json{{"k", given}}.dump()))[0]["value"], taken) << item << given;
    }
}

TEST_F(SchemaFiles, areTranslatedOrGiveNothing)
{
    EXPECT_EQ(merge(R"({"key": "t", "category": "c"}, {"key": 1}, 2)", "[]"),
              R"([{"category":null,"key":"t","label":"T"},{"key":1},2])");
    // Empty values are no JSON, "{" breaks the schema, and "fr" has no translation: the result is
    // an empty string.
    EXPECT_EQ(merge("{}", ""), "");
    EXPECT_EQ(merge("{", "{}"), "");
    EXPECT_EQ(merge("{}", "{}", "fr"), "");
}

} // namespace
