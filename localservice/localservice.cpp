#include "localservice.h"

#include "accounts.h"
#include "certificates.h"
#include "directory.h"
#include "dispatcher.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

using nlohmann::json;
using std::chrono::milliseconds;

namespace {

/// One authority serves every service of a process, since some clients read SSL_CERT_FILE only once.
class ProcessFolder
{
public:
    static const std::string& path()
    {
        static const ProcessFolder folder;
        return folder.m_path;
    }

private:
    ProcessFolder()
        : m_path(std::filesystem::temp_directory_path().string() + "/localservice-XXXXXX")
    {
        if (!mkdtemp(m_path.data())) {
            throw std::runtime_error("no temporary folder for the local service");
        }
    }

    ~ProcessFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(m_path, ignored);
    }

    std::string m_path;
};

Authority::Issued certificate(const Authority& authority, LocalService::Certificate kind)
{
    const std::string here = "DNS:localhost,IP:127.0.0.1";
    switch (kind) {
    case LocalService::Certificate::WrongHost:
        return authority.issue("DNS:elsewhere.test");
    case LocalService::Certificate::UnknownAuthority:
        return Authority(ProcessFolder::path() + "/unknown").issue(here);
    case LocalService::Certificate::Expired:
        return authority.issue(here, -1);
    case LocalService::Certificate::Good:
        break;
    }
    return authority.issue(here);
}

} // namespace

class LocalService::Implementation
{
public:
    explicit Implementation(const Options& options)
        : authority(options.folder.empty() ? ProcessFolder::path() : options.folder)
        , steering(options.keepRequests)
        , dispatcher(state, router, steering, options.port)
    {
        state.address = "https://localhost:" + std::to_string(server().port());
        seed(state);
        if (options.crowded) {
            seedCrowd(state);
        }
        for (const auto addRoutes :
             {addAccountRoutes, addSettingsRoutes, addPeopleRoutes, addContactRoutes, addChatRoutes, addFileRoutes,
              addDeviceRoutes, addConferenceRoutes, addMeetingRoutes, addWhiteboardRoutes}) {
            addRoutes(router, state);
        }
        if (!options.folder.empty()) {
            keepSignIns(state, options.folder + "/sign-ins.json");
        }
        setCertificate(options.certificate);
        server().start();
    }

    void setCertificate(Certificate kind)
    {
        const Authority::Issued issued = certificate(authority, kind);
        server().setCertificate(issued.certificatePem, issued.keyPem);
    }

    SocketServer& server() { return dispatcher.server(); }

    const Authority authority;
    State state;
    Router router{state};
    Steering steering;
    Dispatcher dispatcher; ///< the last member: its thread uses the others
};

LocalService::LocalService()
    : LocalService(Options())
{
}

LocalService::LocalService(const Options& options)
    : m_implementation(std::make_unique<Implementation>(options))
{
    if (options.setEnvironment) {
        setenv("SSL_CERT_FILE", authorityFile().c_str(), 1);
    }
}

LocalService::~LocalService() = default;

std::string LocalService::address() const
{
    return "https://localhost:" + std::to_string(port());
}

std::string LocalService::websocketAddress() const
{
    return "wss://localhost:" + std::to_string(port()) + "/websocket";
}

std::string LocalService::authorityFile() const
{
    return m_implementation->authority.file();
}

unsigned short LocalService::port() const
{
    return m_implementation->server().port();
}

void LocalService::stop()
{
    m_implementation->server().stop();
}

void LocalService::start()
{
    m_implementation->server().start();
}

void LocalService::setCertificate(Certificate certificate)
{
    m_implementation->setCertificate(certificate);
}

void LocalService::dropConnections()
{
    m_implementation->server().closeAll();
}

void LocalService::setSilent(bool silent)
{
    m_implementation->server().setSilent(silent);
}

void LocalService::push(const std::string& userId, const std::string& eventName, const json& args,
                        const std::string& collection)
{
    m_implementation->dispatcher.run(
        [&] { m_implementation->state.push(userId, eventName, args, collection.c_str()); });
}

void LocalService::pushRaw(const std::string& userId, const std::string& bytes, bool binary)
{
    m_implementation->dispatcher.sendRaw(userId, bytes, binary);
}

void LocalService::run(const std::function<void(State&)>& work)
{
    m_implementation->dispatcher.run([&] { work(m_implementation->state); });
}

void LocalService::refuseNext(const std::string& what, const std::string& type, int status)
{
    answerNext(what, Answer::failure(type, status).body, status);
}

void LocalService::delayNext(const std::string& what, milliseconds delay)
{
    Plan plan{Plan::Delay, what};
    plan.delay = delay;
    m_implementation->steering.add(plan);
}

void LocalService::ignoreNext(const std::string& what)
{
    m_implementation->steering.add({Plan::Ignore, what});
}

void LocalService::loseAnswerNext(const std::string& what)
{
    m_implementation->steering.add({Plan::LoseAnswer, what});
}

void LocalService::cutNext(const std::string& what)
{
    m_implementation->steering.add({Plan::Cut, what});
}

void LocalService::answerNext(const std::string& what, const json& answer, int status)
{
    Plan plan{Plan::Script, what};
    plan.answer = answer;
    plan.status = status;
    m_implementation->steering.add(plan);
}

void LocalService::answerRubbishNext(const std::string& what, Rubbish rubbish)
{
    Plan plan{Plan::Rubbish, what};
    plan.rubbish = rubbish;
    m_implementation->steering.add(plan);
}

void LocalService::setPieceSize(std::size_t bytes)
{
    m_implementation->server().setPieceSize(bytes);
}

std::vector<LocalService::Received> LocalService::received(const std::string& what) const
{
    return m_implementation->steering.received(what);
}

void LocalService::forgetReceived()
{
    m_implementation->steering.forgetReceived();
}

std::optional<LocalService::Received> LocalService::waitFor(const std::string& what, std::size_t count,
                                                            milliseconds timeout) const
{
    return m_implementation->steering.waitFor(what, count, timeout);
}

bool LocalService::waitForUser(const std::string& userId, bool online, milliseconds timeout) const
{
    return m_implementation->dispatcher.waitForUser(userId, online, timeout);
}
