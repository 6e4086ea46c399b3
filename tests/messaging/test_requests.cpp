/*
 * Sends commands through the library and compares the frames that reach the fake transport with
 * tables of expected calls. REST and chat calls travel inside one wrapper method, while server
 * methods are named in the frame directly. Bad input must lead to a report to the listener and to
 * no frame at all. The fixture finds a command's frame by counting frames before and after the
 * call, so a frame has to be out by the time sendCommand returns.
 */
#include "messaging.h"
#include "requesttables.h"

using nlohmann::json;
using namespace QORCLOUD::IM;

namespace {

class Requests : public Messaging
{
protected:
    /// The frame that a command sends; null when it sends none.
    json frameOf(const char* command, const json& input)
    {
        // The count tells a new frame from an old one; lastFrame() alone would show the previous
        // command's frame when nothing was sent.
        const auto before = Wire::frames().size();
        im.sendCommand(command, input.is_null() ? "" : input.dump());
        if (Wire::frames().size() == before) {
            return nullptr;
        }
        auto frame = Wire::lastFrame();
        // An id is the command, an @ and a running number. The prefix is checked here and the id
        // then removed, so the tables needn't know the number.
        EXPECT_EQ(frame["id"].get<std::string>().rfind(std::string(command) + "@", 0), 0U);
        frame.erase("id");
        return frame;
    }
};

} // namespace

TEST_F(Requests, restCallsTravelThroughTheWebsocket)
{
    for (const auto& call : restCalls()) {
        // The braces make a list with one object in it, which is the form the wrapper method's
        // parameters have.
        const json params = {{{"payload", call.body}, {"type", call.verb}, {"url", call.url}}};
        const json expected = {{"method", "quivvel"}, {"msg", "method"}, {"params", params}};
        EXPECT_EQ(frameOf(call.command, call.input), expected) << call.command;
    }
}

TEST_F(Requests, serverMethodsAreCalledDirectly)
{
    for (const auto& call : methodCalls()) {
        const json expected = {{"method", call.method}, {"msg", "method"}, {"params", call.params}};
        EXPECT_EQ(frameOf(call.command, call.input), expected) << call.command;
    }
}

TEST_F(Requests, chatCallsCarryTheMessageObject)
{
    const json message = {{"rid", "r"}, {"_id", "m"}, {"msg", "你好"}};
    for (const auto& [command, method] : chatCalls) {
        // The outer rid and encrypto steer the library only: the payload checked below holds the
        // method and the bare message.
        const auto frame = frameOf(command, {{"msgobj", message}, {"rid", "r"}, {"encrypto", false}});
        EXPECT_EQ(frame["method"], "quivvel");
        EXPECT_EQ(frame["params"][0]["type"], "MQ_CHAT");
        // The payload is JSON text inside JSON, so it has to be parsed by itself before it can be
        // compared.
        EXPECT_EQ(json::parse(frame["params"][0]["payload"].get<std::string>()),
                  (json{{"method", method}, {"params", message}}));
    }
    im.sendCommand(CHAT::SENDMESSAGE, R"({"msgobj": {"rid": "r", "msg": "é"}})");
    // Compared as raw text to fix what parsing would hide: é goes out unescaped and the keys are
    // in alphabetical order. The 11 depends on how many ids this test has used before, so a new
    // entry in chatCalls shifts it.
    EXPECT_EQ(Wire::frames().back(),
              R"({"id":"chat_sendMessage@11","method":"quivvel","msg":"method","params":[{"payload":)"
              R"("{\"method\":\"sendMessage\",\"params\":{\"msg\":\"é\",\"rid\":\"r\"}}","type":"MQ_CHAT"}]})");
}

TEST_F(Requests, nothingIsSentWithoutAllThatARequestNeeds)
{
    const std::vector<std::pair<const char*, std::string>> wrong = {
        {USER::USERLIST, "{}"},
        {USER::USERLIST, R"({"userid": 5})"},
        {USER::USERLIST, "no json"},
        {USER::USERSEARCHLIST, "no json"},
        {USER::BRIEFINFO, R"(["keyword"])"},
        {USER::ADDFRIENDS, R"({"receiveUserId": "r"})"},
        {USER::ANSWERADDME, R"({"receiveUserId": "r", "applyUserId": "a", "status": 1})"},
        {USER::SET_ORDER, R"({"myid": "m", "setid": "s", "order": "3"})"},
        {USER::GETOPERATIONDATA, R"({"type": "t", "timestamp": 1.5, "userid": "u"})"},
        {USER::GETENCRYPTOAUTHCODE, R"({"client_id": "c"})"},
        {USER::GETUPDATEINFO, "no json"},
        {USER::GETADVOPTION, R"({"tid": 1})"},
        {GROUP::CREATEPRIVATE, R"({"name": "n", "setid": "s", "members": []})"},
        {GROUP::CREATEPRIVATE, R"({"name": "n", "setid": "s", "memebers": [], "encrypted": "yes"})"},
        {GROUP::GETROOMBYIDS, "no json"},
        {CHAT::SENDMESSAGE, R"({"rid": "r"})"},
        {USER::SET_DEL, R"({"myid": "m", "setid": ""})"}, // it would read as the deletion of all sets
    };
    for (const auto& [command, input] : wrong) {
        im.sendCommand(command, input);
    }
    // Compared with an empty list instead of by size, so a failure prints the frames that slipped
    // out.
    EXPECT_EQ(Wire::frames(), std::vector<std::string>());
    const auto reports = listener.waitForCommands(wrong.size() - 1); // the encryption's code is none of the caller's
    EXPECT_EQ(reports.size(), wrong.size() - 1);
    // The caller gets its input back as reqdata, next to a result shaped like a server's answer.
    // The id shows that a refused command uses up a number as well.
    EXPECT_EQ(reports.front().content, json::parse(R"({"reqdata": "{}", "result": {"msg": "result",
        "id": "user_addressBookList@1", "type": "SDK_PARAMETER_ERROR", "errMsg": "text of SDK_PARAMETER_ERROR"}})"));
}

TEST_F(Requests, valuesStayWithinTheirPlaceInThePath)
{
    const auto urlOf = [this](const char* command, const json& input) {
        return frameOf(command, input)["params"][0].value("url", "");
    };
    // Slash, question mark and hash are escaped, so the value can't add a path segment or start a
    // query. The dots may stay because the segment consists of more than dots.
    EXPECT_EQ(urlOf(USER::ROLEINFO, {{"userid", "../x?y#z"}}), "/api/quivvel/authmgr/1.0/user/..%2Fx%3Fy%23z/role");
    // A segment of two bare dots would mean the parent folder, so here the dots themselves are
    // escaped.
    EXPECT_EQ(urlOf(USER::ROLEINFO, {{"userid", ".."}}), "/api/quivvel/authmgr/1.0/user/%2E%2E/role");
    // Search words may come escaped in part.
    EXPECT_EQ(urlOf(USER::COMMPNYUSERINFO, {{"global", "%E9%99%88%20C#/%"}}),
              "/api/quivvel/coreadaptor/1.0/user/search/%E9%99%88%20C%23%2F%25");
}
