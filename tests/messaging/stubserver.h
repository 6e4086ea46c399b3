#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

/// An HTTPS server that answers with the very bytes that the test gives, and then closes the connection.
class StubServer
{
public:
    struct Request
    {
        std::string path; ///< with its query
        std::string head; ///< all header lines
        std::string body;
    };
    using Answer = std::function<std::string(const Request&)>; ///< called on a thread for each connection

    explicit StubServer(Answer answer);
    ~StubServer(); ///< waits for the answers that are being made

    std::string host() const { return "localhost:" + std::to_string(m_port); }
    std::string address() const { return "https://" + host(); }

    static std::string page(const std::string& body, const std::string& status = "200 OK");

private:
    struct Context;

    void accept();
    void serve(int socket);

    const Answer m_answer;
    std::unique_ptr<Context> m_context;
    int m_listener = -1;
    unsigned short m_port = 0;
    std::mutex m_mutex;
    std::vector<std::thread> m_connections;
    std::thread m_thread;
};
