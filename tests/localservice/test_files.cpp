/*
 * Checks how files, logs, updates and service information are handed over by HTTP. A file is
 * announced for a room, sent in numbered parts and then finished; from then on the members of the
 * room can fetch it. The fixture covers these steps for Anna, and Ben looks from the other side of
 * their shared room. The remaining tests need no account, so they talk to the service directly, by
 * single requests or over a bare connection.
 */
#include "files.h"
#include "localservice.h"
#include "settings.h"
#include "support/plainclient.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>

using nlohmann::json;

class Storage : public testing::Test
{
protected:
    Storage()
    {
        anna.login("anna@harbour.test");
        ben.login("ben@harbour.test");
    }

    // Adds the client's token and user id as headers. The type is a whole further header line with
    // its own line end, or empty for none.
    PlainResponse ask(const PlainClient& client, const std::string& verb, const std::string& path,
                      const std::string& body = {}, const std::string& type = {})
    {
        return request(service, verb, "/api/quivvel/storemgr/1.0/file" + path, body,
                       "X-Auth-Token: " + client.token + "\r\nX-User-Id: " + client.userId + "\r\n" + type);
    }

    // Builds the multipart form by hand with the boundary b. The index is sent along as a field,
    // so parts can be sent in any order.
    PlainResponse sendPart(const std::string& id, int index, const std::string& content)
    {
        const std::string form = "--b\r\nContent-Disposition: form-data; name=\"partIndex\";\r\n\r\n" +
                                 std::to_string(index) +
                                 "\r\n--b\r\nContent-Disposition: form-data; name=\"partFile\"; filename=\"a.txt\"\r\n"
                                 "Content-Type: text/plain\r\n\r\n" +
                                 content + "\r\n--b--\r\n";
        return ask(anna, "POST", "/upload/" + id, form, "Content-Type: multipart/form-data; boundary=b\r\n");
    }

    // The room is named by the two user ids put together. A refused announcement whose data has no
    // id gives an empty string.
    std::string announce(std::size_t size, int parts)
    {
        const json file = {{"name", "a.txt"}, {"size", size}, {"partTotal", parts}, {"type", "txt"}};
        return ask(anna, "POST", "/room/u-annau-ben/upload/ready", file.dump()).json()["data"].value("id", "");
    }

    LocalService service;
    PlainClient anna{service};
    PlainClient ben{service};
};

TEST_F(Storage, filesTravelInPartsToTheMembersOfTheRoom)
{
    // A line break and two dashes begin like the form's boundary but don't complete it, so the
    // part must not be cut there. It is 10 bytes long, which makes 100010 with the second part.
    const std::string first = "one\r\n--c\r\n";
    const std::string second(100000, '\0');
    const std::string id = announce(first.size() + second.size(), 2);
    // The later part goes first, and the download has to put them back in order by index. Until
    // the file is finished Ben can't find it, and he can't finish it for Anna.
    EXPECT_EQ(sendPart(id, 2, second).json()["type"], "SUCCESS");
    EXPECT_EQ(ask(anna, "POST", "/finish/" + id).json()["type"], "BAD_REQUEST");
    EXPECT_EQ(ask(ben, "GET", "/search/" + id).status, 404);
    EXPECT_EQ(sendPart(id, 1, first).json()["type"], "SUCCESS");
    EXPECT_EQ(ask(ben, "POST", "/finish/" + id).status, 404);
    EXPECT_EQ(ask(anna, "POST", "/finish/" + id).json()["type"], "SUCCESS");

    EXPECT_EQ(ask(ben, "GET", "/search/" + id).json()["data"]["size"], first.size() + second.size());
    EXPECT_TRUE(ask(ben, "GET", "/download/stream/" + id).body == first + second);

    PlainClient dora(service);
    dora.login("dora@harbour.test");
    EXPECT_EQ(ask(dora, "GET", "/download/stream/" + id).status, 404);
    // The userData is JSON within a string. Naming the file in a message to a room gives that
    // room's members access, so Dora can fetch what she couldn't before.
    const json message = {
        {"_id", "m1"}, {"rid", "u-benu-dora"}, {"msg", ""}, {"userData", "{\"FileUuid\":\"" + id + "\"}"}};
    ben.chat("sendMessage", "send-message", message);
    EXPECT_EQ(ask(dora, "GET", "/download/stream/" + id).status, 200); // forwarded to her
}

/// Clients break off where one is larger than 2 MB.
TEST_F(Storage, aLargePictureHasASmallThumbnail)
{
    const auto thumbnailFor = [&](const std::string& file) {
        const std::string id = announce(file.size(), 1);
        sendPart(id, 1, file);
        ask(anna, "POST", "/finish/" + id);
        return ask(ben, "GET", "/download/thumbnail/" + id).body;
    };
    // The length is given because the text contains zero bytes, at which a string made from the
    // pointer alone would end.
    const std::string head("BM\0\0\0\0\0\0\0\0\x36\0\0\0\x28\0\0\0\0\4\0\0\0\4\0\0\1\0\x18", 30); // 1024 by 1024
    // The 24 bytes fill the head up to 54, and three bytes for each of the 1024 by 1024 pixels
    // follow: 3145782 in all.
    const std::string picture = head + std::string(24 + 3 * 1024 * 1024, '\0');
    const std::string thumbnail = thumbnailFor(picture);
    // A JPEG begins with these two bytes, so the picture was converted and not merely cut.
    EXPECT_EQ(thumbnail.substr(0, 2), "\xff\xd8");
    EXPECT_LT(thumbnail.size(), 100000U);
    const std::string damaged = picture.substr(0, 20) + std::string(3 * 1024 * 1024, '\xff');
    // A file that is small already, or that can't be read as a picture, comes back as it is.
    for (const std::string& file : {thumbnail, damaged}) {
        EXPECT_TRUE(thumbnailFor(file) == file);
    }
}

TEST_F(Storage, refusalsNameTheirReason)
{
    // Size and room are judged at the announcement, before any content is sent: 200 * 1024 * 1024
    // bytes are refused although none follow. The reason has to stand in both places of the
    // answer.
    const auto refusal = [&](const char* room, std::size_t size) {
        const json file = {{"name", "a"}, {"size", size}, {"partTotal", 1}};
        const PlainResponse response = ask(anna, "POST", std::string("/room/") + room + "/upload/ready", file.dump());
        EXPECT_EQ(response.json()["type"], response.json()["msg"]["errorType"]);
        return response.json()["type"];
    };
    EXPECT_EQ(refusal("u-annau-ben", 200 * 1024 * 1024), "FILE_TOO_LARGE");
    EXPECT_EQ(refusal("u-benu-dora", 5), "USER_NOT_IN_ROOM");
}

TEST_F(Storage, logsNeedTheRightSignature)
{
    const auto put = [&](const std::string& secret) {
        // The signed text repeats the method, type and date of the request exactly, with an empty
        // line where a checksum of the content would stand. The path is signed in its decoded
        // form, with a space where the request has %20.
        const std::string text = "PUT\n\ntext/plain\nSat, 01 Jun 2024 08:00:00 GMT\n/client-logs/20240601/a b-1";
        return request(service, "PUT", "/client-logs/20240601/a%20b-1", "the log",
                       "Content-Type: text/plain\r\nDate: Sat, 01 Jun 2024 08:00:00 GMT\r\n"
                       "Authorization: OSS local-logs:" +
                           toBase64(hmacSha1(secret, text)) + "\r\n");
    };
    EXPECT_NE(put("wrong").body.find("<Code>SignatureDoesNotMatch</Code>"), std::string::npos);
    EXPECT_EQ(put("local-logs-secret").status, 200);
    service.run([](State& state) {
        // One entry proves both that the right log was kept under its decoded name and that the
        // refused one left nothing.
        EXPECT_EQ(state.part<Files>().logs, (std::map<std::string, std::string>{{"20240601/a b-1", "the log"}}));
    });
}

TEST_F(Storage, updatesAreOfferedToOlderVersions)
{
    service.run(
        [](State& state) { state.part<Settings>().update = {"1.10", "strong", "Qorcloud-1.10.deb", "the package"}; });
    const auto check = [&](const char* version) {
        return request(service, "POST", "/api/quivvel/directory/1.0/beforelogin/software/validation",
                       json{{"version", version}}.dump())
            .json()["data"];
    };
    // Versions are compared number by number: a missing part counts as 0, so 1.10.0 equals 1.10,
    // and 1.9.12 is older although it sorts later as text.
    EXPECT_EQ(check("1.10.0")["type"], "match");
    const json offer = check("1.9.12");
    EXPECT_EQ(offer["type"], "strong");
    const std::string address = offer["downloadAddress"];
    EXPECT_NE(address.find("/" + md5Hex("the package") + "-"), std::string::npos);
    // The offer is a full address, so the service's own address is cut off to get the path for the
    // request.
    EXPECT_EQ(request(service, "GET", address.substr(service.address().size())).body, "the package");
}

TEST_F(Storage, privacyInformationIsEncrypted)
{
    const json answer = request(service, "GET", "/api/quivvel/directory/2.0/ops/privacy/url?type=any").json();
    const std::string cipher = fromBase64(answer["data"]);
    // Decrypting may write up to one block more than it reads, hence 16 bytes of room beyond the
    // cipher text.
    std::string text(cipher.size() + 16, '\0');
    int size = 0;
    int rest = 0;
    EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
    EVP_DecryptInit_ex(context, EVP_aes_256_ecb(), nullptr,
                       reinterpret_cast<const unsigned char*>("q7vtr2wlpx4zmf8nyc1bgk5uhe3oa6ri"), nullptr);
    EVP_DecryptUpdate(context, reinterpret_cast<unsigned char*>(text.data()), &size,
                      reinterpret_cast<const unsigned char*>(cipher.data()), static_cast<int>(cipher.size()));
    // The last step checks and removes the padding; with a wrong key it would almost surely fail.
    // The text is size plus rest bytes long, which leaves out the spare room.
    EXPECT_EQ(EVP_DecryptFinal_ex(context, reinterpret_cast<unsigned char*>(text.data()) + size, &rest), 1);
    EVP_CIPHER_CTX_free(context);
    const json information = json::parse(text.substr(0, static_cast<std::size_t>(size + rest)));
    EXPECT_EQ(information["websocket"], service.websocketAddress());
    EXPECT_EQ(information["qvaddr"], service.address());
    EXPECT_EQ(information["epLogBucket"], "client-logs");
}

TEST_F(Storage, largeBodiesAreAskedFor)
{
    PlainConnection connection(service.port(), service.authorityFile());
    // Just the head goes out at first. The interim answer has to arrive before the 25 bytes of the
    // body are written, and the real answer follows on the same connection.
    connection.write("POST /api/quivvel/directory/1.0/tenantlogin HTTP/1.1\r\nHost: localhost\r\n"
                     "Expect: 100-continue\r\nContent-Length: 25\r\n\r\n");
    EXPECT_EQ(connection.readUntil("\r\n\r\n"), "HTTP/1.1 100 Continue\r\n\r\n");
    connection.write("{\"tenantId\": \"t-harbour\"}");
    EXPECT_NE(connection.readUntil("\r\n\r\n").find(" 200 OK"), std::string::npos);
}
