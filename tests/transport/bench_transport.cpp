// How fast pushed messages reach a registered process, and what they leave behind. The service runs in a process of its
// own, so that this one's time is the transport's.
#include "compressed.h"
#include "localservice.h"
#include "qorjson.h"
#include "qorlogger.h"
#include "support/benchmarks.h"
#include "transsdk.h"

#include <ctime>
#include <future>
#include <iostream>
#include <malloc.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace QORCLOUD;
using nlohmann::json;

namespace {

constexpr int MESSAGES = 100'000;

/// A chat message as the service pushes it.
const std::string& pushedText()
{
    // Built once and then shared, so its making doesn't count in the measured loops.
    static const std::string text = json{
        {"msg", "changed"},
        {"collection", "stream-quivvel-notify-user"},
        {"id", "id"},
        {"fields",
         {{"eventName", "u-anna/chatmanager_event"},
          {"args",
           {{{"event", "receive-message"},
             {"data",
              {{"_id", "8f14e45fceea167a5a36dedd4bea2543"},
               {"rid", "c9f0f895fb98ab9159f51fd0297e236d"},
               {"msg", "Shall we move the review to Thursday? The room on the second floor is free at ten."},
               {"ts", {{"$date", 1709640000000}}},
               {"u", {{"_id", "u-ben"}, {"username", "ben@harbour.test"}, {"name", "Ben Okafor"}}},
               {"mentions", json::array()},
               {"type", "text"}}}}}}}}}.dump();
    return text;
}

/// The service in a child process: tells its address, and pushes the messages for each byte that it reads.
class Pusher
{
public:
    Pusher()
    {
        int down[2], up[2];
        if (pipe(down) || pipe(up)) {
            std::abort();
        }
        // The child never comes back from serve(), so only the parent goes on with the benchmarks.
        m_child = fork();
        if (!m_child) {
            // If the child kept its own copy of the writing end, its read() would never see the
            // end of the pipe, and the destructor would wait forever.
            close(down[1]);
            serve(down[0], up[1]);
        }
        close(down[0]);
        // With this copy closed, read() below gives 0 when the child dies before its greeting,
        // instead of blocking.
        close(up[1]);
        m_orders = down[1];
        char line[512] = "";
        // Waits for the service to be up. The last byte of the buffer stays zero, which ends the
        // text.
        if (read(up[0], line, sizeof(line) - 1) <= 0) {
            std::abort();
        }
        // Splits at white space, so the path of the authority file must not contain any.
        std::istringstream(line) >> m_address >> m_authority;
        setenv("SSL_CERT_FILE", m_authority.c_str(), 1);
    }

    ~Pusher()
    {
        // The closed pipe is the order to stop: the child's read() gives 0, its loop ends, and
        // waitpid() collects it.
        close(m_orders);
        waitpid(m_child, nullptr, 0);
    }

    const std::string& address() const { return m_address; }
    void push()
    {
        // One byte stands for a whole round of MESSAGES pushes.
        if (write(m_orders, "!", 1) != 1) {
            std::abort();
        }
    }

private:
    [[noreturn]] static void serve(int orders, int answers)
    {
        {
            // The inner block destroys the service before std::exit(), which wouldn't run the
            // destructors of locals.
            LocalService service;
            const std::string greeting = service.address() + " " + service.authorityFile() + "\n";
            // Compressed once, so that the rounds only send.
            const std::string frame = compressed(pushedText());
            char order;
            if (write(answers, greeting.data(), greeting.size()) < 0) {
                std::abort();
            }
            while (read(orders, &order, 1) == 1) {
                for (int i = 0; i < MESSAGES; ++i) {
                    service.pushRaw("u-anna", frame);
                }
            }
        }
        std::exit(0);
    }

    pid_t m_child = 0;
    int m_orders = -1;
    std::string m_address;
    std::string m_authority;
};

// Lets the benchmark sleep until an announced number of messages has come. The order is expect(),
// then whatever causes the messages, then wait().
class Counter : public TransSDK::Process
{
public:
    void onProcess(const std::string&, const std::string& text) override
    {
        benchmark::DoNotOptimize(text.size());
        // Just one message brings the count to zero; later ones take it below and don't set the
        // promise a second time.
        if (--m_missing == 0) {
            m_done.set_value();
        }
    }

    void expect(int count)
    {
        // The promise is renewed before the count: a message in between only lowers a count that
        // is already used up.
        m_done = {};
        m_missing = count;
    }
    void wait() { m_done.get_future().wait(); }

private:
    std::atomic<int> m_missing = 0;
    std::promise<void> m_done;
};

double processorSeconds()
{
    // Counts all threads of this process, but not the child with the service.
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

double kilobytesInUse()
{
    return double(mallinfo2().uordblks) / 1024;
}

// Benchmark functions receive nothing but their state, so main() leaves the pusher here before
// they run.
Pusher* pusher = nullptr;

void pushedMessages(benchmark::State& state)
{
    // Declared before the transport, so that it is still there while the transport ends.
    Counter counter;
    TransSDK trans;
    trans.addQorProcess(&counter);
    TRANSINFO info;
    info.serverUrl = pusher->address();
    trans.init(info);
    // Announced before the sign-in, whose first message may arrive at once. That message shows
    // that the connection delivers.
    counter.expect(1);
    trans.loginByPassword(pusher->address(), "", "anna@harbour.test", "harbour", "");
    counter.wait();
    const auto pushAll = [&counter] {
        counter.expect(MESSAGES);
        pusher->push();
        counter.wait();
    };
    pushAll(); // for the buffers that are kept
    // Both starting values are taken after the warm-up round, which leaves sign-in and first
    // allocations out of the result.
    const double kilobytes = kilobytesInUse();
    const double processor = processorSeconds();
    for ([[maybe_unused]] auto _ : state) {
        pushAll();
    }
    const double all = double(state.iterations()) * MESSAGES;
    state.SetItemsProcessed(int64_t(all));
    // Three rounds make 300,000 messages; 1.5 seconds of processor time would then be 5
    // microseconds each.
    state.counters["processor_us_each"] = (processorSeconds() - processor) * 1e6 / all;
    // The growth over all rounds together, not for each message; it can be negative when memory
    // was given back.
    state.counters["kB_left"] = kilobytesInUse() - kilobytes;
}

/// What can't be avoided: the same messages, inflated and parsed with nothing around it.
void parseAList(benchmark::State& state)
{
    // Round brackets make an array of so many equal objects. Each takes 15 characters and a comma,
    // so 8,000 of them give 128,001 bytes.
    const std::string list = json(std::size_t(state.range()), {{"id", "u-anna"}}).dump();
    for ([[maybe_unused]] auto round : state) {
        benchmark::DoNotOptimize(Qor::Json::parse(list));
    }
}

void inflateAndParse(benchmark::State& state)
{
    const std::string frame = compressed(pushedText());
    for ([[maybe_unused]] auto _ : state) {
        std::string text(pushedText().size(), '\0');
        // Goes in as the room in the buffer and comes back as the length written. The buffer fits
        // exactly, as the original text is known here.
        uLongf size = text.size();
        uncompress(reinterpret_cast<Bytef*>(text.data()), &size, reinterpret_cast<const Bytef*>(frame.data()),
                   frame.size());
        benchmark::DoNotOptimize(json::parse(text));
    }
    state.SetItemsProcessed(state.iterations());
}

} // namespace

// The second list is ten times as long, which shows whether the time grows in step with the
// length.
BENCHMARK(parseAList)->Arg(8'000)->Arg(80'000)->Unit(benchmark::kMillisecond);
BENCHMARK(inflateAndParse);
// The benchmark's own thread mostly waits, so rounds are timed by the clock on the wall, and
// processor time is taken from the whole process.
BENCHMARK(pushedMessages)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();

int main(int argc, char** argv)
{
    // A fork copies only the calling thread; a lock held by another would stay locked in the
    // child. The object outlives all benchmarks, which reach it through the pointer.
    Pusher theOne; // before there are threads
    pusher = &theOne;
    spdlog::stderr_color_mt(QOR_LOGGER_NAME)->set_level(spdlog::level::err);
    return runBenchmarks(argc, argv);
}
