#include "engine/net/Transports.h"
#include <atomic>
#include <chrono>
#include <curl/curl.h>
#include <mutex>
#include <thread>

namespace Com::Velquor {
namespace {

using SteadyClock = std::chrono::steady_clock;

// One request as the worker sees it. The main thread reads the response only after isDone.
struct Job {
    HttpRequest request;
    HttpResponse response;
    std::atomic<bool> isDone = false, isAborted = false;
    std::atomic<float> progress = 0;

    CURL* handle = nullptr;
    curl_slist* headerLines = nullptr;
    curl_off_t bytesMoved = 0;
    SteadyClock::time_point lastData = SteadyClock::now();
};

std::size_t OnBody(char* data, std::size_t, std::size_t size, Job* job) {
    job->response.body.append(data, size);
    return size;
}

int OnProgress(Job* job, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t sent) {
    if (expected > 0) job->progress = float(received) / float(expected);
    if (std::exchange(job->bytesMoved, received + sent) != received + sent) job->lastData = SteadyClock::now();
    return 0;
}

// The one thread that moves all transfers, so that connections are kept and shared.
class Worker {
public:
    static Worker& Get() {
        static Worker worker;
        return worker;
    }

    void Add(std::shared_ptr<Job> job) {
        const std::lock_guard lock(mutex);
        incoming.push_back(std::move(job));
        Wake();
    }
    void Wake() { curl_multi_wakeup(multi); }

private:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] { Run(); });
    }
    ~Worker() {
        isStopping = true;
        Wake();
        thread.join();
        for (const auto& job : running) Finish(*job, Transfer::Aborted);
        curl_multi_cleanup(multi);
    }

    void Run() {
        while (!isStopping) {
            for (auto& job : TakeIncoming()) Begin(*running.emplace_back(std::move(job)));
            int count = 0;
            curl_multi_perform(multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
                Job* job = nullptr;
                curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &job);
                Finish(*job, message->data.result == CURLE_OK ? "" : curl_easy_strerror(message->data.result));
            }
            for (const auto& job : running) GiveUpIfDue(*job);
            std::erase_if(running, [](const auto& job) { return job->isDone.load(); });
            curl_multi_poll(multi, nullptr, 0, running.empty() ? 60'000 : 50, nullptr);
        }
    }

    std::vector<std::shared_ptr<Job>> TakeIncoming() {
        const std::lock_guard lock(mutex);
        return std::exchange(incoming, {});
    }

    void Begin(Job& job) {
        const HttpRequest& request = job.request;
        job.handle = curl_easy_init();
        const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(job.handle, option, value); };
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_NOPROXY, "127.0.0.1,localhost,::1");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 8L);
        set(CURLOPT_PATH_AS_IS, 1L); // a service's field may be ".."
        set(CURLOPT_NOSIGNAL, 1L);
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
        curl_multi_add_handle(multi, job.handle);
    }

    void GiveUpIfDue(Job& job) {
        if (job.isDone) return;
        if (job.isAborted) Finish(job, Transfer::Aborted);
        else if (SteadyClock::now() - job.lastData > std::chrono::duration<double>(job.request.timeoutSeconds))
            Finish(job, Transfer::TimedOut);
    }

    void Finish(Job& job, const char* error) {
        long status = 0;
        const char* url = nullptr;
        curl_easy_getinfo(job.handle, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(job.handle, CURLINFO_EFFECTIVE_URL, &url);
        job.response.status = int(status);
        job.response.url = url ? url : job.request.url;
        job.response.error = error;
        for (curl_header* header = nullptr; (header = curl_easy_nextheader(job.handle, CURLH_HEADER, -1, header));)
            job.response.headers.Add({header->name, header->value});
        curl_multi_remove_handle(multi, job.handle);
        curl_easy_cleanup(job.handle);
        curl_slist_free_all(job.headerLines);
        job.isDone = true;
    }

    CURLM* multi = nullptr;
    std::mutex mutex;
    std::vector<std::shared_ptr<Job>> incoming, running;
    std::atomic<bool> isStopping = false;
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

Ptr<Transfer> StartCurlTransfer(HttpRequest request) { return Create<CurlTransfer>(std::move(request)); }

}
