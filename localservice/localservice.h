#pragma once

#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <vector>

struct State;

/// The conferencing service as the client sees it, in this process, on a free port of the loopback. Every operation may
/// be called from any thread.
///
///     LocalService service;
///     client.setServer(service.address());
///     service.delayNext("login", 2s);
///
/// Wherever an operation takes "what", it means a websocket method ("login"), another frame's "msg" ("ping",
/// "connect"), a chat method ("sendMessage") or call signal ("INVITE"), a whole queue ("MQ_CHAT") or, with a leading
/// slash, a part of a REST path ("/ops/privacy/url"), be it called over HTTPS or the websocket.
class LocalService
{
public:
    enum class Certificate { Good, WrongHost, UnknownAuthority, Expired };

    struct Options
    {
        unsigned short port = 0;    ///< 0 takes a free one
        std::string folder;         ///< keeps the authority and the sign-ins; empty: they end with the process
        bool setEnvironment = true; ///< names the authority in SSL_CERT_FILE
        Certificate certificate = Certificate::Good;
        bool keepRequests = true; ///< for received() and waitFor()
        bool crowded = false;     ///< 20,000 people and a group of 500, see directory.h
    };

    LocalService();
    explicit LocalService(const Options& options); ///< throws std::runtime_error when the port is taken
    ~LocalService();
    LocalService(const LocalService&) = delete;
    LocalService& operator=(const LocalService&) = delete;

    std::string address() const;          ///< "https://localhost:PORT"
    std::string websocketAddress() const; ///< "wss://localhost:PORT/websocket"
    std::string authorityFile() const;    ///< PEM file of the authority to trust
    unsigned short port() const;

    // The server's life

    void stop();                                  ///< connections break, new ones are refused; the port stays ours
    void start();                                 ///< again on the same port, with the same state
    void setCertificate(Certificate certificate); ///< for the connections made from now on
    void dropConnections();                       ///< breaks every connection without a farewell
    void setSilent(bool silent); ///< requests still arrive, but not a byte leaves; ends up to 1 s later

    // Events

    /// A "changed" frame to every connection of the user. The event name "chatmanager_event" becomes
    /// "u-anna/chatmanager_event"; one with a slash is sent as it stands.
    void push(const std::string& userId, const std::string& eventName, const nlohmann::json& args,
              const std::string& collection = "stream-quivvel-notify-user");

    /// These very bytes as one websocket message to every connection of the user (to all for an empty id).
    void pushRaw(const std::string& userId, const std::string& bytes, bool binary = true);

    /// Work on what the service knows, under its mutex; events that it sends leave at once.
    void run(const std::function<void(State&)>& work);

    // The answer to a coming request. Each call holds for one request; several queue up.

    /// Answers with this error type; over HTTPS with this status, too. The request has no effect.
    void refuseNext(const std::string& what, const std::string& type = "SERVER_ERROR", int status = 500);
    void delayNext(const std::string& what, std::chrono::milliseconds delay);
    void ignoreNext(const std::string& what); ///< no answer ever, and no effect
    /// The request is carried out and others hear of it, but neither answer nor event reaches whoever made it.
    void loseAnswerNext(const std::string& what);
    /// Over HTTPS: the connection breaks in the middle of the answer. What was being uploaded is lost.
    void cutNext(const std::string& what);

    /// This object in place of the service's own answer ("msg" and "id" are added over the websocket).
    void answerNext(const std::string& what, const nlohmann::json& answer, int status = 200);

    enum class Rubbish {
        Damaged,   ///< the compressed frame with bytes turned over in its middle
        Truncated, ///< the first half of the compressed frame
        NoJson,    ///< well compressed, but no JSON
        Text,      ///< a text frame that is no JSON
        Empty      ///< an empty frame
    };
    void answerRubbishNext(const std::string& what, Rubbish rubbish);

    /// Every message from now on leaves in websocket fragments of this size; 0 sends it whole.
    void setPieceSize(std::size_t bytes);

    // What came

    struct Received
    {
        std::string name;                           ///< see "what"; a REST path is whole, with its query
        std::string verb;                           ///< "get", "post", ... for REST, or the queue ("MQ_CHAT")
        nlohmann::json body;                        ///< "params" of a method, the whole other frame, the REST body
        std::string content;                        ///< the body as it came
        std::map<std::string, std::string> headers; ///< of an HTTPS request, names in lower case
        std::string userId;                         ///< who was signed in
        bool overWebsocket = false;
    };

    std::vector<Received> received(const std::string& what = {}) const;
    void forgetReceived();

    /// The request number `count` of this kind since the start or the last forgetReceived(), as soon as it is there;
    /// nothing after the timeout.
    std::optional<Received> waitFor(const std::string& what, std::size_t count = 1,
                                    std::chrono::milliseconds timeout = std::chrono::seconds(10)) const;

    /// Waits until this user has a signed-in websocket connection (or has none).
    bool waitForUser(const std::string& userId, bool online = true,
                     std::chrono::milliseconds timeout = std::chrono::seconds(10)) const;

private:
    class Implementation;
    std::unique_ptr<Implementation> m_implementation;
};
