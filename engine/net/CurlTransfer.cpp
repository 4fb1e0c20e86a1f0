#include "engine/net/Transports.h"
#include <atomic>
#include <chrono>
#include <curl/curl.h>
#include <map>
#include <mutex>
#include <thread>

namespace Com::Velquor {
namespace {

using SteadyClock = std::chrono::steady_clock;

// A request fails if it makes no progress for `timeoutSeconds`. While its reply arrives, each further 2 KB count as progress.
constexpr curl_off_t LeastBytes = 2 << 10;

// How long a request may neither send nor receive anything after `LeaveConnections`. Then it fails.
constexpr std::chrono::seconds LastPatience{3};

// One request as the worker sees it. The main thread reads the response only after isDone.
struct Job {
    HttpRequest request;
    HttpResponse response;
    std::atomic<bool> isDone = false, isAborted = false;
    std::atomic<float> progress = 0;

    CURL* handle = nullptr;
    curl_slist* headerLines = nullptr;
    // How many bytes have been sent, and how many must have arrived in all before the request counts as making progress again.
    curl_off_t sent = 0, nextSign = 1;
    SteadyClock::time_point lastSign = SteadyClock::now(); // when the request last made progress
};

std::size_t OnBody(char* data, std::size_t, std::size_t size, Job* job) {
    if (job->response.body.size() + size > job->request.mostBytes) return 0;
    job->response.body.append(data, size);
    return size;
}

int OnProgress(Job* job, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t sent) {
    if (expected > 0) job->progress = float(received) / float(expected);
    if (std::exchange(job->sent, sent) == sent && received < job->nextSign) return 0;
    if (received >= job->nextSign) job->nextSign = received + LeastBytes;
    job->lastSign = SteadyClock::now();
    return 0;
}

// A set of kept connections that requests share. They may be dead long before the system notices, so after a time-out all later requests
// use a new set. The old one is closed with the last request that still uses it.
using Connections = std::shared_ptr<CURLM>;

// Runs all transfers on one thread.
class Worker {
public:
    static Worker& Get() {
        static Worker worker;
        return worker;
    }

    void Add(std::shared_ptr<Job> job) {
        const std::lock_guard lock(mutex);
        incoming.push_back(std::move(job));
        curl_multi_wakeup(newest.get());
    }
    void Wake() {
        const std::lock_guard lock(mutex);
        curl_multi_wakeup(newest.get());
    }
    void LeaveConnections() { isLeaving = true; }

private:
    using Jobs = std::vector<std::shared_ptr<Job>>;

    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        TakeNewConnections();
        thread = std::thread([this] { Run(); });
    }
    ~Worker() {
        isStopping = true;
        Wake();
        thread.join();
        for (const auto& [connections, jobs] : running)
            for (const auto& job : jobs) Finish(connections, *job, Transfer::Aborted);
    }

    // Makes later requests use a new set of connections, as the present ones may be dead.
    void TakeNewConnections() {
        Connections next(curl_multi_init(), &curl_multi_cleanup);
        curl_multi_wakeup(next.get()); // a request that has come just now has woken only the old set
        const std::lock_guard lock(mutex);
        newest.swap(next);
    }

    void Run() {
        while (!isStopping) {
            // Takes the new requests before it looks at `isLeaving`. In the other order, a request that is sent right after
            // `LeaveConnections` could still use the old connections, which may be dead.
            Jobs fresh = TakeIncoming();
            if (isLeaving.exchange(false)) LeaveRunning();
            for (auto& job : fresh) Begin(newest, *running[newest].emplace_back(std::move(job)));
            for (auto& [connections, jobs] : running) Move(connections, jobs);
            std::erase_if(running, [](const auto& entry) { return entry.second.empty(); });
            curl_multi_poll(newest.get(), nullptr, 0, running.empty() ? 60'000 : 50, nullptr);
        }
    }

    void LeaveRunning() {
        using std::chrono::duration_cast, std::chrono::duration;
        for (const auto& [connections, jobs] : running)
            for (const auto& job : jobs) {
                const auto patience = duration_cast<SteadyClock::duration>(duration<double>(job->request.timeoutSeconds));
                job->lastSign = std::min(job->lastSign, SteadyClock::now() - patience + LastPatience);
            }
        TakeNewConnections();
    }

    void Move(const Connections& connections, Jobs& jobs) {
        int count = 0;
        curl_multi_perform(connections.get(), &count);
        while (const CURLMsg* message = curl_multi_info_read(connections.get(), &count)) {
            Job* job = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &job);
            Finish(connections, *job, ErrorOf(message->data.result));
        }
        for (const auto& job : jobs) GiveUpIfDue(connections, *job);
        std::erase_if(jobs, [](const auto& job) { return job->isDone.load(); });
    }

    static const char* ErrorOf(CURLcode result) {
        if (result == CURLE_WRITE_ERROR) return Transfer::TooLarge;
        return result == CURLE_OK ? "" : curl_easy_strerror(result);
    }

    Jobs TakeIncoming() {
        const std::lock_guard lock(mutex);
        return std::exchange(incoming, {});
    }

    void Begin(const Connections& connections, Job& job) {
        const HttpRequest& request = job.request;
        job.handle = curl_easy_init();
        const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(job.handle, option, value); };
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        // so that no redirect sends a secure request unencrypted
        if (Url::Split(request.url).scheme == "https") set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
        set(CURLOPT_NOPROXY, "127.0.0.1,localhost,::1");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 8L);
        set(CURLOPT_PATH_AS_IS, 1L); // doesn't resolve ".." in the path, as that may be a value that the game has put there
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L); // an abort doesn't wait until a host's name is looked up, as that would hold up all other requests
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_PRIVATE, &job);
        set(CURLOPT_WRITEFUNCTION, &OnBody);
        set(CURLOPT_WRITEDATA, &job);
        set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
        set(CURLOPT_XFERINFODATA, &job);
        set(CURLOPT_NOPROGRESS, 0L);
        if (request.method != "GET") {
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            set(CURLOPT_POSTFIELDS, request.body.c_str());
            if (request.method != "POST") set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        }
        job.headerLines = curl_slist_append(nullptr, "Expect:");
        for (const auto& [name, value] : request.headers)
            job.headerLines = curl_slist_append(job.headerLines, (name + ": " + value).c_str());
        set(CURLOPT_HTTPHEADER, job.headerLines);
        curl_multi_add_handle(connections.get(), job.handle);
    }

    void GiveUpIfDue(const Connections& connections, Job& job) {
        if (job.isDone) return;
        if (job.isAborted) return Finish(connections, job, Transfer::Aborted);
        if (SteadyClock::now() - job.lastSign <= std::chrono::duration<double>(job.request.timeoutSeconds)) return;
        if (connections == newest) TakeNewConnections();
        Finish(connections, job, Transfer::TimedOut);
    }

    void Finish(const Connections& connections, Job& job, const char* error) {
        long status = 0;
        const char* url = nullptr;
        curl_easy_getinfo(job.handle, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(job.handle, CURLINFO_EFFECTIVE_URL, &url);
        job.response.status = int(status);
        job.response.url = url ? url : job.request.url;
        job.response.error = error;
        for (curl_header* header = nullptr; (header = curl_easy_nextheader(job.handle, CURLH_HEADER, -1, header));)
            job.response.headers.Add({header->name, header->value});
        curl_multi_remove_handle(connections.get(), job.handle);
        curl_easy_cleanup(job.handle);
        curl_slist_free_all(job.headerLines);
        job.isDone = true;
    }

    std::mutex mutex;
    Connections newest;
    Jobs incoming;
    std::map<Connections, Jobs> running;
    std::atomic<bool> isStopping = false, isLeaving = false;
    std::thread thread;
};

class CurlTransfer : public Transfer {
public:
    explicit CurlTransfer(HttpRequest request) {
        job->request = std::move(request);
        Worker::Get().Add(job);
    }

    float Progress() const override { return job->isDone ? 1 : job->progress.load(); }
    void Abort() override {
        job->isAborted = true;
        Worker::Get().Wake();
    }
    std::optional<HttpResponse> Poll(double) override {
        if (job->isAborted) return HttpResponse{.error = Aborted, .url = job->request.url};
        if (job->isDone) return std::move(job->response);
        return std::nullopt;
    }

private:
    std::shared_ptr<Job> job = std::make_shared<Job>();
};

}

void Http::LeaveConnections() { Worker::Get().LeaveConnections(); }

Ptr<Transfer> StartCurlTransfer(HttpRequest request) { return Create<CurlTransfer>(std::move(request)); }

}
