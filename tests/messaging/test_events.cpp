/*
 * Checks what the listener is told about events that the service pushes. A test pushes a list of
 * elements through the recording transport, and the library reports either the list as a whole or,
 * where it holds chat messages, each element by itself. Message texts are unpacked on the way, and
 * the tests make sure that odd or broken content spoils neither its neighbours nor the library.
 */
#include "base64.h"
#include "messaging.h"

using nlohmann::json;

namespace {

class Events : public Messaging
{
protected:
    /// What the listener is told, without the event's name.
    std::vector<json> reported() const
    {
        std::vector<json> contents;
        for (const auto& event : listener.events()) {
            // Tests that read their reports here may push chatmanager_event only.
            EXPECT_EQ(event.name, "u-anna/chatmanager_event");
            contents.push_back(event.content);
        }
        return contents;
    }
};

json received(const json& text)
{
    return {{"event", "receive-message"}, {"rid", "r"}, {"msg", text}};
}

} // namespace

TEST_F(Events, areReportedByNameAsTheyCame)
{
    // One push with two elements, which arrives as one report with both.
    Wire::push("addressbook_addgroup", {{{"id", 1}}, {{"id", 2}}});
    Wire::push("x", json::array());
    for (const char* elsewhere : {"confmanager_event", "devicemgr_event", "trans_server_autonomy"}) {
        // These three names and the device stream below are not reported, so the count stays at 2.
        Wire::push(elsewhere, {{{"id", 1}}});
    }
    Wire::deliver(json{{"msg", "changed"},
                       {"collection", "stream-quivvel-notify-device"},
                       {"fields", {{"eventName", "d/x"}, {"args", json::array()}}}});
    ASSERT_EQ(listener.events().size(), 2U);
    EXPECT_EQ(listener.events()[0].name, "u-anna/addressbook_addgroup");
    EXPECT_EQ(listener.events()[0].content, json::parse(R"([{"id": 1}, {"id": 2}])"));
}

TEST_F(Events, reportEveryMessageOfAPush)
{
    json elements = json::array();
    for (int i = 0; i < 1000; ++i) {
        elements.push_back(received("confidential " + std::to_string(i)));
    }
    // An element of another kind among messages gets a report of its own as well, hence 1001.
    elements.push_back({{"event", "send-message"}, {"status", 200}});
    Wire::push("chatmanager_event", elements);
    const auto reports = reported();
    ASSERT_EQ(reports.size(), 1001U);
    for (std::size_t i = 0; i < reports.size(); ++i) {
        // Each report is still a list, with a single element, and the order is kept.
        EXPECT_EQ(reports[i], json::array({elements[i]}));
    }

    const json notices = {{{"event", "receive-notice"}}, {{"event", "send-message"}}};
    Wire::push("chatmanager_event", notices); // without messages, whole
    EXPECT_EQ(reported().back(), notices);
}

/// Whatever a person sends, it is that person's message alone that suffers.
TEST_F(Events, surviveWhatPeopleSend)
{
    struct Case
    {
        json sent;
        json reported;
    };
    // A text after the mark "%_$_#" is base64: "YQ==" becomes "a". If the rest can't be decoded,
    // the text stays whole, mark included; if there is no rest, the result is empty. A decoded
    // byte that isn't UTF-8 becomes the replacement character EF BF BD. The same holds for
    // messages inside "data" and for "userData", while values of another type pass unchanged.
    const std::vector<Case> cases = {
        {received("%_$_#" + base64_encode("你好")), received("你好")},
        {received("%_$_#not base64!"), received("%_$_#not base64!")},
        {received("%_$_#"), received("")},
        {received("%_$_#" + base64_encode("a\xff")), received("a\xEF\xBF\xBD")},
        {received(5), received(5)},
        {received(json::array({nullptr})), received(json::array({nullptr}))},
        {{{"event", "receive-message"}}, {{"event", "receive-message"}}},
        {"text", "text"},
        {{{"event", "get-offline-messages"}, {"data", {1, received("%_$_#YQ=="), nullptr}}},
         {{"event", "get-offline-messages"}, {"data", {1, received("a"), nullptr}}}},
        {{{"event", "get-offline-messages"}, {"data", "none"}}, {{"event", "get-offline-messages"}, {"data", "none"}}},
        {{{"event", "load-missed-messages"}, {"data", {{{"userData", "%_$_#YQ=="}}}}},
         {{"event", "load-missed-messages"}, {"data", {{{"userData", "a"}}}}}},
    };
    json elements = json::array();
    for (const auto& [sent, expected] : cases) {
        elements.push_back(sent);
    }
    // All cases go in one push, so a bad element would show if it harmed the ones after it.
    Wire::push("chatmanager_event", elements);
    const auto reports = reported();
    ASSERT_EQ(reports.size(), cases.size());
    for (std::size_t i = 0; i < cases.size(); ++i) {
        EXPECT_EQ(reports[i], json::array({cases[i].reported})) << elements[i];
    }
}

TEST_F(Events, markWhatCannotBeDecrypted)
{
    // The mark is "#_$_%" here, the reverse of the one for plain base64. The text is emptied and
    // msgType set to 444, while userData is still unpacked.
    auto message = received("#_$_%" + base64_encode("confidential"));
    message["userData"] = "%_$_#YQ==";
    Wire::push("chatmanager_event", json::array({message}));
    EXPECT_EQ(reported().at(0)[0],
              (json{{"event", "receive-message"}, {"rid", "r"}, {"msg", ""}, {"userData", "a"}, {"msgType", 444}}));
}

TEST_F(Events, surviveDamagedFrames)
{
    // Put together as text, because json::dump throws on a byte that isn't UTF-8.
    const auto pushed = [](const std::string& elements) {
        return R"({"msg":"changed","collection":"stream-quivvel-notify-user",)"
               R"("fields":{"eventName":"u-anna/chatmanager_event","args":[)" +
               elements + "]}}";
    };
    const std::string good = R"({"event":"receive-message","msg":"b"})";
    // A byte that is no UTF-8, and a message so deep that following it would exhaust the stack
    Wire::deliver(pushed("{\"event\":\"receive-message\",\"msg\":\"a\xff\"}," + good));
    const std::size_t depth = 2'000'000;
    Wire::deliver(pushed("{\"event\":\"receive-message\",\"msg\":" + std::string(depth, '[') + std::string(depth, ']') +
                         "}," + good));
    const auto reports = reported();
    // Two pushes of two elements each. Reports 1 and 3 are the good messages that follow the
    // damaged ones.
    ASSERT_EQ(reports.size(), 4U);
    EXPECT_EQ(reports[0][0]["msg"], "a\xEF\xBF\xBD");
    EXPECT_EQ(reports[1], json::array({json::parse(good)}));
    EXPECT_EQ(reports[3], json::array({json::parse(good)}));

    // Each of these is cut short, or lacks a field, or has one of the wrong type. None may throw
    // out of deliver or add a report to the 4.
    for (const char* damaged :
         {"", "[]", "5", "{", R"({"msg":5})", R"({"msg":"changed"})", R"({"msg":"result","id":{}})",
          R"({"msg":"changed","collection":"stream-quivvel-notify-user","fields":[]})",
          R"({"msg":"internal_info","userid":[],"token":1})"}) {
        // The explicit string is needed: from a const char* the call would be ambiguous between
        // the text and the json overload.
        Wire::deliver(std::string(damaged));
    }
    EXPECT_EQ(reported().size(), 4U);
}
