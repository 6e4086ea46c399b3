/*
 * Checks the directory, pictures, contact requests and contact sets of a local service by talking
 * to it as several signed-in users. The fixture signs Anna and Ben in, and further clients join
 * the same service where a test needs another tenant, person or device. Requests go out through
 * rest or call, and what they bring about for somebody else is read from that person's client with
 * event. The steps of a test build on each other's state, so their order matters.
 */
#include "localservice.h"
#include "state.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>

using nlohmann::json;

class People : public testing::Test
{
protected:
    People()
    {
        anna.login("anna@harbour.test");
        ben.login("ben@harbour.test");
    }

    // The path holds the client's own user id, so the client must be signed in first, and one
    // user's contacts can't be asked for by another through this helper.
    json book(PlainClient& client, const std::string& verb, const std::string& path, const json& body = nullptr)
    {
        return client.rest(verb, "/api/quivvel/addressbook/1.0/user/" + client.userId + path, body);
    }

    // Must stay above the clients: members are built in this order and destroyed in reverse, so
    // the service is there before the clients that are given it and outlives them.
    LocalService service;
    PlainClient anna{service};
    PlainClient ben{service};
};

TEST_F(People, theDirectoryIsThatOfTheTenant)
{
    // Returns a json by value, so the data is copied out before the temporary answer that holds it
    // is gone.
    const auto members = [](PlainClient& client, const char* department) {
        return client.rest("get", "/api/quivvel/coreadaptor/1.0/department/search",
                           {{"departmentId", department}})["data"];
    };
    EXPECT_EQ(members(anna, "/")["departments"].size(), 5U);
    EXPECT_EQ(members(anna, "d-design")["departments"][0]["departmentId"], "d-design");
    EXPECT_EQ(members(anna, "d-platform")["users"].size(), 5U);

    // The same login in another tenant sees neither the users of d-design nor Ben, though it is
    // the same service.
    PlainClient lagoon(service);
    lagoon.login("anna@harbour.test", "t-lagoon");
    EXPECT_TRUE(members(lagoon, "d-design")["users"].empty());
    EXPECT_EQ(lagoon.call("quivvelGetUserById", {"u-ben"})["type"], "USER_NOT_FOUND");
    EXPECT_EQ(anna.call("quivvelGetUserById", {"u-chen"})["data"]["department"]["departmentDetail"]["path"],
              "/d-engineering/d-platform");

    // The percent signs spell the UTF-8 bytes of 陈晨, three for each character; the key in the
    // answer shows that they were decoded.
    const auto found = anna.rest("get", "/api/quivvel/coreadaptor/1.0/user/search/%E9%99%88%E6%99%A8")["data"];
    EXPECT_EQ(found["key"], "陈晨");
    EXPECT_EQ(found["result"][0]["_id"], "u-chen");
}

TEST_F(People, picturesAreShownWithoutASignIn)
{
    const std::string url = anna.call("quivvelSearchUser", {"Ben Ok"})["data"]["avatarUrl"];
    // Stops the test if the URL doesn't begin with the address, because the lines below cut off
    // that many characters to get the path.
    ASSERT_EQ(url.find(service.address()), 0U);
    // A PNG file begins with the byte 0x89 and then the letters PNG, hence three characters from
    // index 1.
    EXPECT_EQ(request(service, "GET", url.substr(service.address().size())).body.substr(1, 3), "PNG");

    const std::string signedIn = "X-Auth-Token: " + ben.token + "\r\nX-User-Id: u-ben\r\n";
    const std::string png = "\x89PNG\r\n\x1a\n and so on";
    // The line break before the closing --b-- belongs to the boundary and not to the picture, so
    // what is stored must equal png byte for byte.
    const std::string form =
        "--b\r\nContent-Disposition: form-data; name=\"image\"; filename=\"a.png\"\r\n\r\n" + png + "\r\n--b--\r\n";
    const std::string type = "Content-Type: multipart/form-data; boundary=b\r\n";
    EXPECT_EQ(request(service, "POST", "/api/v1/users.setAvatar", form, type).status, 401);
    EXPECT_EQ(request(service, "POST", "/api/v1/users.setAvatar", form, type + signedIn).json()["success"], true);
    EXPECT_EQ(request(service, "GET", url.substr(service.address().size())).body, png);
}

TEST_F(People, friendsAskAnswerAndPart)
{
    PlainClient grace(service);
    grace.login("grace@harbour.test");
    const std::string requests = "/api/quivvel/addressbook/1.0/contactrequest";
    const auto ask = [&] {
        return anna.rest("post", requests,
                         {{"applyUserId", "u-anna"}, {"receiveUserId", "u-grace"}, {"requestDetail", "Hello"}});
    };
    EXPECT_EQ(ask()["data"]["status"], "apply");
    EXPECT_EQ(grace.event("addressbook_contactrequest")["applyUser"]["_id"], "u-anna");
    ask(); // twice is once
    const json list = grace.rest("get", requests + "/?receiveUserId=u-grace")["data"]["list"];
    ASSERT_EQ(list.size(), 1U);
    EXPECT_EQ(list[0]["applyHumanResourceId"]["userId"], "u-anna");

    // Ben tries this answer before Grace does, while the request is still open, so his refusal
    // can't come from its having been answered already.
    const json agree = {{"applyUserId", "u-anna"}, {"receiveUserId", "u-grace"}, {"status", "agree"}};
    EXPECT_EQ(ben.rest("put", requests, agree)["type"], "REQUEST_NOT_FOUND"); // it isn't his to answer
    EXPECT_EQ(grace.rest("put", requests, agree)["data"]["status"], "agree");
    EXPECT_EQ(anna.event("addressbook_contactrequest_agree")["receiveUser"]["_id"], "u-grace");
    EXPECT_EQ(book(grace, "get", "/contact/?type=HUMANS")["data"]["list"][0]["resource"]["id"], "u-anna");

    EXPECT_EQ(book(grace, "delete", "/contact/u-anna", {{"type", "HUMANS"}})["data"]["userId"], "u-anna");
    EXPECT_EQ(anna.event("addressbook_contactrequest_delete")["delUser"]["_id"], "u-grace");
    EXPECT_TRUE(book(grace, "get", "/contact/?type=HUMANS")["data"]["list"].empty());
}

TEST_F(People, setsSortTheContactsAndTheLogTellsOfIt)
{
    PlainClient desk(service);
    desk.login("anna@harbour.test", "t-harbour");
    std::int64_t start = 0;
    // Taken before the first change, so that the log since then holds all five changes below.
    service.run([&](State& state) { start = state.tick(); });
    const json work = book(anna, "post", "/contactgroup", {{"name", "Work"}, {"type", "HUMANS"}})["data"];
    EXPECT_EQ(desk.event("addressbook_change_me")["type"], "human") << "Anna's other device";
    const std::string set = "/contactgroup/" + work["_id"].get<std::string>();
    EXPECT_EQ(book(anna, "put", "/contact/u-ben", {{"setId", work["_id"]}, {"type", "HUMANS"}})["data"]["setId"],
              work["_id"]);
    // Order 1 is asked for, yet the set comes back at index 1 with order 2.
    const json second = {{"_id", work["_id"]}, {"order", 2}};
    EXPECT_EQ(book(anna, "put", set + "/order", {{"order", 1}})["data"]["list"][1], second); // The default stays first.
    EXPECT_EQ(book(anna, "put", set, {{"name", "Office"}})["data"]["name"], "Office");
    EXPECT_EQ(book(anna, "delete", set)["type"], "SUCCESS");
    EXPECT_EQ(book(anna, "delete", set)["type"], "SET_NOT_FOUND");

    const auto changes = [&](std::int64_t since) {
        return anna.rest("get", "/api/quivvel/addressbook/1.0/operation/human?ts=" + std::to_string(since) +
                                    "&userId=u-anna")["data"];
    };
    json types = json::array();
    // Kept in a variable because the loop takes a reference into it, which must not point into a
    // temporary.
    const json log = changes(start);
    for (const json& change : log["result"]) {
        types.push_back(change["type"]);
    }
    EXPECT_EQ(types, json({"AddPersonSet", "MovePerson", "OrderPersonSet", "UpdatePersonSet", "DelPersonSet"}));
    EXPECT_EQ(changes(1)["full"], true);
    EXPECT_EQ(
        book(anna, "put", "/contact/u-ben", {{"name", "Benny"}, {"type", "HUMANS"}})["data"]["resource"]["remarkName"],
        "Benny");
    // The start that gave the list above now gives full, since Ben's remark name was set in
    // between; the list has to be read before that.
    EXPECT_EQ(changes(start)["full"], true);
    const json contacts = book(anna, "get", "/contact/?type=HUMANS")["data"];
    for (const json& contact : contacts["list"]) {
        EXPECT_NE(contact["setId"], work["_id"]);
    }

    // Written out because book would put in Ben's own id, and here he asks for Anna's contacts.
    EXPECT_EQ(ben.rest("get", "/api/quivvel/addressbook/1.0/user/u-anna/contact/?type=HUMANS")["type"],
              "OPERATION_NOT_PERMIT");
}
