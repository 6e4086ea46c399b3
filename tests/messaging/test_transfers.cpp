/*
 * Runs real transfers between the library and a local stub server and checks both the files on
 * disk and the reports to the listener. A test signs in by delivering a frame that names the stub
 * as file server, starts downloads by command and waits for the report with the right message id.
 * Status 1 is progress, 0 the end of a file download and 2 a failure. Handlers run beside the
 * test, so what they share with it is locked, atomic or changed only between transfers. Update
 * packages take the same reporting path but are checked by digest.
 */
#include "md5.h"
#include "messaging.h"
#include "stubserver.h"

#include <csignal>
#include <filesystem>
#include <fstream>
#include <future>
#include <set>
#include <sys/resource.h>

using namespace QORCLOUD;
using nlohmann::json;

namespace {

// A file that can't be opened gives an empty string, so a missing file and an empty one look alike
// here.
std::string contentOf(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// How many are inside at once, and how many ever were.
class Gauge
{
public:
    void enter()
    {
        const std::lock_guard lock(m_mutex);
        // The peak is updated under the same lock as the count, so a short overlap can't be missed
        // between two looks from outside.
        m_most = std::max(m_most, ++m_now);
        m_changed.notify_all();
    }
    void leave()
    {
        const std::lock_guard lock(m_mutex);
        // Nobody is notified, as waitFor() waits for the count to rise and a fall can't satisfy
        // it.
        --m_now;
    }
    bool waitFor(int count)
    {
        std::unique_lock lock(m_mutex);
        // Gives up after ten seconds and returns false, so a transfer that never starts fails the
        // test instead of hanging it.
        return m_changed.wait_for(lock, std::chrono::seconds(10), [&] { return m_now >= count; });
    }
    int most()
    {
        const std::lock_guard lock(m_mutex);
        return m_most;
    }

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    int m_now = 0;
    int m_most = 0;
};

class Transfers : public Messaging
{
protected:
    // Throws because ASSERT macros can't be used in a constructor. The folder's name is already
    // set here, since members are initialized before the body runs.
    Transfers()
    {
        if (!mkdtemp(folder.data())) {
            throw std::runtime_error("no temporary folder");
        }
    }

    ~Transfers() override
    {
        // Stops the transfers before their folder is removed, so none can still be writing there.
        // Some tests have called stop() already, so it has to bear a second call.
        im.stop();
        std::filesystem::remove_all(folder);
    }

    void signInAt(const StubServer& server)
    {
        // The frame comes unasked, as from the server. The library takes from it the user and
        // token for its request headers and the host for its file requests.
        Wire::deliver(json{{"msg", "internal_info"},
                           {"userid", "u-anna"},
                           {"token", "confidential"},
                           {"fileserver", "wss://" + server.host()}});
    }

    void download(const std::string& msgId, const std::string& path, const std::string& key = {})
    {
        // The message id is part of the file id, so a handler can tell from the path which
        // download is asking. The "../" in front has to arrive escaped.
        const json input = {
            {"filePath", path}, {"msgID", msgId}, {"fileID", "../" + msgId}, {"filekey", key}, {"roomID", "r"}};
        im.sendCommand(IM::CHAT::DOWNLOADFILE, input.dump());
    }

    json endOf(const std::string& msgId, int status)
    {
        return listener.waitFor(IM::CHAT::DOWNLOADFILE, {{"msgID", msgId}, {"status", status}});
    }

    std::string write(const std::string& name, const std::string& content)
    {
        // The unnamed stream is closed at the end of the statement, so the file is complete when
        // its path is returned.
        std::ofstream(folder + "/" + name, std::ios::binary) << content;
        return folder + "/" + name;
    }

    // Lists the folder itself and nothing below it; a partial file left beside the target would
    // appear here.
    std::set<std::string> files() const
    {
        std::set<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator(folder)) {
            names.insert(entry.path().filename());
        }
        return names;
    }

    std::string folder = std::filesystem::temp_directory_path().string() + "/transfers-XXXXXX";
};

// Larger than the 100,000-byte file limit and the 200,000-byte cut used below, so both strike in
// the middle of the transfer.
const std::string bytes(300'000, 'x');

// A file download asks twice: first for the size, by a search, and then for the content. Handlers
// use this to choose the answer.
bool isSearch(const StubServer::Request& request)
{
    return request.path.find("/file/search/") != std::string::npos;
}

std::string sizeAnswer(std::size_t size)
{
    return StubServer::page(json{{"type", "SUCCESS"}, {"data", {{"size", size}}}}.dump());
}

} // namespace

TEST_F(Transfers, theOldFileSurvivesEveryFailure)
{
    const std::string whole = StubServer::page(bytes);
    // The name of a case also serves as its message id, so a late report of one case can't be
    // taken for another's.
    struct Case
    {
        const char* what;
        std::string search;
        std::string stream;
    };
    // The first three fail at the size, although the content would be fine. The others announce
    // 300,000 bytes and fail at the content; "too few bytes" is a complete answer of 299,999,
    // which only a comparison with the announced size reveals.
    const std::vector<Case> cases = {
        {"a size unknown", StubServer::page(R"({"type":"SUCCESS","data":{}})"), whole},
        {"a size refused", StubServer::page(R"({"type":"NOT_FOUND","data":{"size":5}})"), whole},
        {"no JSON", StubServer::page("<html>"), whole},
        {"an error", sizeAnswer(bytes.size()), StubServer::page(bytes, "404 Not Found")},
        {"a redirect", sizeAnswer(bytes.size()), StubServer::page(bytes, "302 Found")},
        {"a connection cut", sizeAnswer(bytes.size()), whole.substr(0, 200'000)},
        {"too few bytes", sizeAnswer(bytes.size()), StubServer::page(bytes.substr(1))},
        {"no answer", sizeAnswer(bytes.size()), ""},
        {"a full disk", sizeAnswer(bytes.size()), whole},
    };
    // Read by the handler while the test waits. It moves on only after the failure has been
    // reported, so a request meets the answers of its own case.
    std::atomic<std::size_t> current = 0;
    StubServer server([&](const StubServer::Request& request) {
        return isSearch(request) ? cases[current].search : cases[current].stream;
    });
    signInAt(server);
    const auto path = write("file.txt", "old");
    // By default this signal ends the process when a file outgrows its limit. Ignored, it lets the
    // write fail with an error, as on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit is lowered. The hard one stays, because an ordinary process couldn't
    // raise it again.
    const rlimit full{100'000, limit.rlim_max};
    for (; current < cases.size(); ++current) {
        const std::string what = cases[current].what;
        setrlimit(RLIMIT_FSIZE, what == "a full disk" ? &full : &limit);
        download(what, path);
        EXPECT_EQ(endOf(what, 2), (json{{"status", 2}, {"msgID", what}, {"msg", "download_failed"}}));
        EXPECT_EQ(contentOf(path), "old") << what;
        // The old file has to be the only one left: a failed download clears away whatever it had
        // written.
        EXPECT_EQ(files(), std::set<std::string>{"file.txt"}) << what;
    }
    // The limit holds for the whole process and would hit later tests too.
    setrlimit(RLIMIT_FSIZE, &limit);
}

TEST_F(Transfers, aDownloadReplacesTheOldFileAndReportsItsProgress)
{
    StubServer server([](const StubServer::Request& request) {
        EXPECT_EQ(request.path.rfind("/api/quivvel/storemgr/1.0/file/", 0), 0U);
        EXPECT_NE(request.path.find("/..%2Fm"), std::string::npos) << request.path;
        EXPECT_NE(request.head.find("X-User-Id:u-anna"), std::string::npos);
        EXPECT_NE(request.head.find("X-Auth-Token:confidential"), std::string::npos);
        return isSearch(request) ? sizeAnswer(bytes.size()) : StubServer::page(bytes);
    });
    signInAt(server);
    const auto path = write("file.txt", "old");
    download("m", path);
    EXPECT_EQ(endOf("m", 0), (json{{"status", 0}, {"msgID", "m"}, {"localpath", path}}));
    EXPECT_EQ(contentOf(path), bytes);
    auto reports = listener.commands();
    // The last report is the end, checked above; those before it are progress.
    reports.pop_back();
    ASSERT_FALSE(reports.empty());
    // A transfer sends at most 100 progress reports, however many pieces it arrives in.
    EXPECT_LE(reports.size(), 100U);
    std::size_t last = 0;
    for (const auto& report : reports) {
        EXPECT_EQ(report.content["status"], 1);
        EXPECT_EQ(report.content["total"], bytes.size());
        // Has to rise strictly from 0, so neither an empty step nor a repeated one is reported.
        // The last one equals the total.
        EXPECT_GT(report.content["now"], last);
        last = report.content["now"];
    }
    EXPECT_EQ(last, bytes.size());

    im.sendCommand(IM::CHAT::DOWNLOADThumbnailPIC,
                   json{{"filePath", path + ".png"}, {"msgID", "m"}, {"fileID", "../m"}}.dump());
    EXPECT_EQ(listener.waitFor(IM::CHAT::DOWNLOADThumbnailPIC, {{"status", 0}})["localpath"], path + ".png");

    // There is no encryption, so what is encrypted can't be opened and must not pass for the file.
    download("m2", path, "confidential");
    EXPECT_EQ(endOf("m2", 2)["msg"], "download_failed");
    // Still the plain content of the first download, which the failed one was not allowed to
    // replace.
    EXPECT_EQ(contentOf(path), bytes);
    im.sendCommand(IM::CHAT::UPLOADFILE,
                   json{{"filePath", path}, {"msgID", "m"}, {"roomID", "r"}, {"encryped", true}}.dump());
    EXPECT_EQ(listener.waitFor(IM::CHAT::UPLOADFILE, {{"msgID", "m"}})["status"], 2);
}

TEST_F(Transfers, runFiveAtOnceAndOneForEachFile)
{
    // Declared before the server, as are the other gauge and the promise, so they outlive it and
    // the handlers that use them.
    Gauge running;
    Gauge intoOneFile;
    std::promise<void> open;
    // Several handlers wait for the same signal, which takes a shared future; a plain one can be
    // fetched from the promise just once.
    const auto gate = open.get_future().share();
    StubServer server([&](const StubServer::Request& request) {
        // Searches are answered at once and not counted, so the gauges see content transfers
        // alone.
        if (isSearch(request)) {
            return sizeAnswer(bytes.size());
        }
        const bool same = request.path.find("same") != std::string::npos;
        running.enter();
        if (same) {
            intoOneFile.enter();
        }
        gate.wait();
        // Both gauges are left before the page goes out. Once the library has the page it may
        // start the next transfer, which would otherwise be counted on top of this one.
        if (same) {
            intoOneFile.leave();
        }
        running.leave();
        return StubServer::page(bytes);
    });
    signInAt(server);
    for (const char* name : {"a-same", "b-same"}) {
        download(name, folder + "/same");
    }
    for (const char* name : {"c", "d", "e", "f", "g", "h"}) {
        download(name, folder + "/" + name);
    }
    // Eight downloads are asked for, two of them into one file. Five can run together only if the
    // second of that pair waits without taking up a place. A failure here doesn't end the test,
    // because the handlers stay blocked until the gate opens.
    EXPECT_TRUE(running.waitFor(5));
    open.set_value();
    for (const char* name : {"a-same", "b-same", "c", "d", "e", "f", "g", "h"}) {
        EXPECT_EQ(endOf(name, 0)["status"], 0) << name;
    }
    EXPECT_EQ(running.most(), 5);
    EXPECT_EQ(intoOneFile.most(), 1);
}

TEST_F(Transfers, stopBreaksThemOffWithoutAReport)
{
    Gauge running;
    std::promise<void> open;
    StubServer server([&](const StubServer::Request&) {
        running.enter();
        // The future can be fetched only once, so this handler is good for a single request: the
        // search, which stays unanswered.
        open.get_future().wait();
        return std::string();
    });
    signInAt(server);
    download("m", folder + "/file");
    // Makes sure that the request is under way, so stop() has a running transfer to break off.
    EXPECT_TRUE(running.waitFor(1));
    const auto begin = std::chrono::steady_clock::now();
    im.stop();
    // The server is still silent at this point, so stop() has to cut the connection and can't wait
    // for an answer.
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(8));
    EXPECT_TRUE(listener.commands().empty());
    // Releases the handler before the server is destroyed.
    open.set_value();
}

TEST_F(Transfers, anyReportMayStopTheLibrary)
{
    // Calls stop() from inside a report, on the thread that delivers it. A stop() that waited for
    // that very thread would never return.
    struct Stopper : IMSDK::Listener
    {
        void onIMCommand(const std::string&, const std::string&) override
        {
            im.stop();
            // A promise can be fulfilled only once, so a second report to the same listener would
            // throw here.
            stopped.set_value();
        }
        IMSDK im;
        std::promise<void> stopped;
    };
    static auto& stoppers = *new std::vector<std::unique_ptr<Stopper>>; // the reporting threads outlive the test

    StubServer server([](const StubServer::Request&) { return std::string(); });
    const auto input = json{{"filePath", folder + "/file"}, {"msgID", "m"}, {"fileID", "f"}}.dump();
    // Two origins of a report: a command refused outright, and a transfer that fails because the
    // server answers with nothing.
    for (const std::string command : {"no such command", IM::CHAT::DOWNLOADThumbnailPIC}) {
        auto& stopper = *stoppers.emplace_back(std::make_unique<Stopper>());
        stopper.im.setQorTrans(&transport);
        stopper.im.setListener(&stopper);
        // Repeated in each round, as this stopper's library didn't exist when the earlier frame
        // was delivered.
        signInAt(server);
        stopper.im.sendCommand(command, input);
        EXPECT_EQ(stopper.stopped.get_future().wait_for(std::chrono::seconds(10)), std::future_status::ready)
            << command;
    }
}

TEST_F(Transfers, theTokenTravelsUnderTLSAlone)
{
    std::atomic<int> requests = 0;
    StubServer server([&](const StubServer::Request&) {
        ++requests;
        return std::string();
    });
    Wire::deliver(json{{"msg", "internal_info"},
                       {"userid", "u-anna"},
                       {"token", "confidential"},
                       {"fileserver", "ws://" + server.host()}});
    download("m", folder + "/file");
    EXPECT_EQ(endOf("m", 2)["msg"], "download_failed");
    // The failure alone would not be enough: the token must not have gone out in a request, so
    // none may arrive.
    EXPECT_EQ(requests, 0);
}

class Updates : public Transfers
{
protected:
    // Searches by name because reports of running downloads may lie between or after the answers.
    // Without a match the result is null.
    json lastAnswer(const char* command) const
    {
        json last;
        for (const auto& report : listener.commands()) {
            if (report.name == command) {
                last = report.content;
            }
        }
        return last;
    }

    /// Hands in the service's answer about updates and gives what the library makes of it.
    json check(const json& verdict, const char* platform = "MAC")
    {
        // The service's answer goes in as text within the command's input. What comes back is
        // nested likewise: the result is JSON text, and the necessity in it is JSON text once
        // more.
        const json answer = {{"status", 200}, {"type", "SUCCESS"}, {"data", verdict}};
        const json input = {{"updateDirPath", path}, {"model", platform}, {"result", answer.dump()}};
        im.sendCommand(IM::USER::GETUPDATEINFOBEFORELOGIN, input.dump());
        const auto result = json::parse(lastAnswer(IM::USER::GETUPDATEINFOBEFORELOGIN)["result"].get<std::string>());
        EXPECT_EQ(result["responseData"], verdict);
        return json::parse(result["updateNecessityJ"].get<std::string>());
    }

    // Returns the immediate answer: mode 2 when a download was started, 1 when the package is
    // already there. The download itself reports later, as a file download with this message id.
    json resources(const std::string& msgId)
    {
        im.sendCommand(IM::USER::GETUPDATERESOURCES, json{{"updateMsgID", msgId}}.dump());
        return lastAnswer(IM::USER::GETUPDATERESOURCES);
    }

    static json offer(const StubServer& server, const std::string& name)
    {
        // The file name begins with the digest of the content and a dash; the library checks the
        // package against it.
        return {{"type", "weak"}, {"downloadAddress", server.address() + "/x/" + md5(bytes) + "-" + name}};
    }

    // Initialized after the base class's constructor, so the folder has its final name. The path
    // has no extension, as the library adds the one from the address, and the dot in update.v1
    // must not be taken for one. No test creates that folder; the library does.
    const std::string path = folder + "/update.v1/package";
};

TEST_F(Updates, followTheServicesVerdict)
{
    // The spelling counts: "Force" isn't "force". A type that is unknown or no string at all gets
    // the same 0 as "match".
    const std::vector<std::pair<json, const char*>> verdicts = {
        {"match", "0"}, {"Logout", "-1"}, {"force", "2"}, {"strong", "1"},
        {"weak", "3"},  {"no", "4"},      {"Force", "0"}, {5, "0"},
    };
    for (const auto& [type, necessity] : verdicts) {
        EXPECT_EQ(check({{"type", type}}), (json{{"necessity", necessity}}));
    }
    EXPECT_EQ(resources("m"), json::parse(R"({"status": 1, "mode": "-1"})"));
    check({{"type", "weak"}, {"downloadAddress", "https://localhost:1/d-x.dmg"}}, "UOS");
    EXPECT_EQ(resources("m"), json::parse(R"({"status": 0, "mode": "0", "data": {"url": ""}})"));
    check({{"type", "weak"}, {"downloadAddress", "http://localhost:1/d-x.dmg"}});
    // The address is passed on and the mode is 2 even though it lacks TLS; the failure comes only
    // with the download's own report.
    EXPECT_EQ(resources("m"),
              json::parse(R"({"status": 0, "mode": "2", "data": {"url": "http://localhost:1/d-x.dmg"}})"));
    EXPECT_EQ(endOf("m", 2)["msg"], ""); // nobody is asked without TLS

    // The status counts as well: 500 outweighs the type SUCCESS.
    im.sendCommand(IM::USER::GETUPDATEINFOBEFORELOGIN, R"({"result": "{\"status\":500,\"type\":\"SUCCESS\"}"})");
    EXPECT_EQ(lastAnswer(IM::USER::GETUPDATEINFOBEFORELOGIN), (json{{"result", ""}}));
}

TEST_F(Updates, offerAPackageOnlyWithItsDigest)
{
    // The handler sends whatever this holds at the time, so it may be changed only between two
    // downloads, after the end of the last one was seen.
    std::string sent = bytes;
    StubServer server([&](const StubServer::Request& request) {
        EXPECT_EQ(request.head.find("confidential"), std::string::npos); // whoever offers packages gets no token
        return StubServer::page(sent);
    });
    signInAt(server);
    const auto package = path + ".deb";
    // The query after the name must not get into the extension: the package is still expected as
    // .deb.
    check(offer(server, "app.deb?key=1"));

    // One changed byte keeps the size, so only the digest can give the package away.
    sent[5] = 'y';
    EXPECT_EQ(resources("forged")["mode"], "2");
    EXPECT_EQ(endOf("forged", 2)["msg"], IM::USER::PACKAGE_DAMAGED);
    EXPECT_FALSE(std::filesystem::exists(package));

    sent[5] = 'x';
    // Each write to /dev/full fails for lack of space. The link stands where the library collects
    // the data before the package gets its name. It can be made only now: the download before has
    // created the folder and must have removed its own .part file.
    std::filesystem::create_symlink("/dev/full", package + ".part");
    resources("full");
    EXPECT_EQ(endOf("full", 2)["msg"], IM::USER::PACKAGE_NOT_WRITTEN);

    // Succeeds only if the failed download took the link away; otherwise it would run into
    // /dev/full again.
    resources("good");
    listener.waitFor(IM::CHAT::DOWNLOADFILE, {{"msgID", "good"}, {"now", bytes.size()}, {"total", bytes.size()}});
    EXPECT_EQ(contentOf(package), bytes); // whoever sees it reported whole may open it
    EXPECT_EQ(check(offer(server, "app.deb")), (json{{"necessity", "3"}, {"pkgExist", true}}));
    // The package on disk matches the digest, so its path is given in place of the address and
    // nothing is downloaded.
    EXPECT_EQ(resources("again"), (json{{"status", 0}, {"mode", "1"}, {"data", {{"url", package}}}}));

    // A file of the right name doesn't suffice: its digest is computed again and no longer fits.
    std::ofstream(package) << "something else";
    EXPECT_EQ(check(offer(server, "app.deb")), (json{{"necessity", "3"}, {"pkgExist", false}}));
    check(offer(server, "app.desktop"));
    EXPECT_EQ(resources("odd")["data"]["url"], offer(server, "app.desktop")["downloadAddress"]);
    // Waits for the whole content first, as the missing file would prove nothing while the
    // download is still running.
    listener.waitFor(IM::CHAT::DOWNLOADFILE, {{"msgID", "odd"}, {"now", bytes.size()}});
    EXPECT_FALSE(std::filesystem::exists(path + ".desktop"));
}

TEST_F(Updates, canBeCancelledAndAskedForAgain)
{
    // No handler leaves this gauge, so it counts the requests that have arrived, including those
    // broken off since.
    Gauge running;
    std::promise<void> open;
    const auto gate = open.get_future().share();
    StubServer server([&](const StubServer::Request&) {
        running.enter();
        gate.wait();
        return StubServer::page(bytes);
    });
    check(offer(server, "app.deb"));
    resources("first");
    // The request has reached the server, so the cancellation meets a running download and not one
    // still to start.
    EXPECT_TRUE(running.waitFor(1));
    im.sendCommand(IM::USER::SETUPDATECANCEL, "");
    // A cancelled download does report its end, unlike one broken off by stop().
    EXPECT_EQ(endOf("first", 2)["msg"], "");

    resources("second");
    EXPECT_TRUE(running.waitFor(2));
    resources("third"); // in place of the second
    EXPECT_EQ(endOf("second", 2)["msg"], "");
    open.set_value();
    // Success shows in the progress report that reaches the full size; by then the package is in
    // place under its final name.
    EXPECT_EQ(listener.waitFor(IM::CHAT::DOWNLOADFILE, {{"msgID", "third"}, {"now", bytes.size()}})["status"], 1);
    EXPECT_EQ(contentOf(path + ".deb"), bytes);

    im.sendCommand(IM::USER::SETUPDATECANCEL, ""); // too late for the third, and not meant for the fourth
    // With the package still there, the library would offer it and start no fourth download.
    std::filesystem::remove(path + ".deb");
    resources("fourth");
    EXPECT_EQ(listener.waitFor(IM::CHAT::DOWNLOADFILE, {{"msgID", "fourth"}, {"now", bytes.size()}})["status"], 1);
}
