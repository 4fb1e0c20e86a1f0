/*
 * Starts HTTP requests, picks what carries each one, and hands the responses to callbacks on the
 * frame loop. `StartTransfer` chooses between a file, a host inside the process and curl, and
 * `PatientTransfer` can wrap that choice to repeat it after failures. The functions in `Http` put
 * what `Begin` returns into the shared `requests` object, whose `Step` polls each pending transfer
 * once a frame and removes it before its callback runs. A download begun ahead waits outside that
 * list until it is taken.
 */
#include "engine/net/Http.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Standstill.h"
#include "engine/net/InProcess.h"
#include "engine/net/PatientHttp.h"
#include "engine/net/Transports.h"

namespace Com::Velquor {
namespace {

// Reads a local file as if it were a download. The read happens inside the first `Poll`, on the
// calling thread, so the response is complete at once unless `Abort` came before.
class FileTransfer : public Transfer {
public:
    static constexpr std::string_view Scheme = "file://";

    explicit FileTransfer(std::string url) : url(std::move(url)) {}

    float Progress() const override { return isRead; }
    void Abort() override { isAborted = true; }
    std::optional<HttpResponse> Poll(double) override {
        if (isAborted) return HttpResponse{.error = Aborted, .url = url};
        // Drops the scheme and any query. Without a '?', `find` returns npos, and the count stays
        // so large that `substr` takes all the rest.
        const std::string path = url.substr(Scheme.size(), url.find('?') - Scheme.size());
        // A plus sign is escaped first, so that it comes out of the unescaping as a plus even if a
        // bare one stands for a space there.
        std::optional<std::string> bytes = Files::Read(Url::Unescape(Text::Replace(path, "+", "%2b")));
        isRead = true;
        return HttpResponse{.status = bytes ? 200 : 404, .body = std::move(bytes).value_or(""), .url = url};
    }

private:
    std::string url;
    bool isRead = false, isAborted = false;
};

Ptr<Transfer> StartTransfer(HttpRequest request) {
    const Url::Parts address = Url::Split(request.url);
    if (address.scheme == "file") return Create<FileTransfer>(std::move(request.url));
    return InProcess::Serves(address.host) ? StartInProcessTransfer(std::move(request)) : StartCurlTransfer(std::move(request));
}

// A request that is repeated after a failure, as PatientHttp.h says.
class PatientTransfer : public Transfer {
public:
    // `StartTransfer` gets a copy, because `request` is needed again for each retry. `request`
    // must stay declared before `current`, which is initialised from it.
    PatientTransfer(HttpRequest sent, HttpCallback heard)
        : request(std::move(sent)), listener(std::move(heard)), current(StartTransfer(request)) {}

    float Progress() const override { return current ? current->Progress() : 0; }
    void Abort() override {
        // The flag is needed besides the call: it ends a pause in which there is no transfer, and
        // keeps the aborted response from being retried.
        isAborted = true;
        if (current) current->Abort();
    }

    // Either a transfer is running or `current` is null during the pause before the next one. Time
    // counts as failing from the first failure on, pauses included.
    std::optional<HttpResponse> Poll(double seconds) override {
        if (retries > 0) failingSeconds += seconds;
        if (!current) {
            if (isAborted) return HttpResponse{.error = Aborted, .url = request.url};
            if ((pauseSeconds -= seconds) > 0) return std::nullopt;
            current = StartTransfer(request);
        }
        std::optional<HttpResponse> response = current->Poll(seconds);
        if (!response || !IsWorthARetry(*response)) return response;
        current = nullptr;
        // The pauses last 1, 2 and 3 seconds, and then 3 seconds each time.
        pauseSeconds = std::min(++retries, SureRetries);
        return std::nullopt;
    }

private:
    static constexpr int SureRetries = 3;

    bool IsWorthARetry(const HttpResponse& response) const {
        const bool isBusy = response.status >= 502 && response.status <= 504;
        // An error with a status below 400 means that the exchange itself failed, perhaps before
        // any status came (0) or partway through a 200. A reply that was too large would be so
        // again.
        const bool hasBroken = !response.error.empty() && response.status < 400 && response.error != TooLarge;
        // The first three failures are retried however long they took, later ones only within
        // `PatienceSeconds`. Once the listener's owner is gone, nothing is repeated.
        return (isBusy || hasBroken) && !isAborted && listener && (retries < SureRetries || failingSeconds < Http::PatienceSeconds);
    }

    HttpRequest request;
    HttpCallback listener;
    Ptr<Transfer> current;
    int retries = 0;
    double failingSeconds = 0, pauseSeconds = 0;
    bool isAborted = false;
};

// Calls the callbacks of requests with their responses.
class Requests : public FrameSystem {
public:
    struct Pending {
        Ptr<Transfer> transfer;
        HttpCallback done;
        std::string place;       // the address without its path, which may hold secrets
        bool isDownload = false; // a GET with a callback: it is aborted once the owner of `done` is destroyed
    };

    Requests() : FrameSystem(FramePhase::Arrivals) {}

    void Step() override {
        LeaveConnectionsAfterSleep();
        // Requests that a callback sends are added at the end of the list, and polled from the next frame on.
        for (int i = 0, left = pending.Count(); left > 0 && i < pending.Count(); --left) {
            if (pending[i].isDownload && !pending[i].done) pending[i].transfer->Abort();
            // A Ptr of its own keeps the transfer alive during the call, even if its entry leaves
            // the list meanwhile.
            std::optional<HttpResponse> response = Ptr(pending[i].transfer)->Poll(Clock::RealDeltaTime());
            if (!response) {
                ++i;
                continue;
            }
            if (response->error.empty() && response->status >= 400) response->error = Format("HTTP/1.1 {0}", response->status);
            // The callback is copied and the entry removed before the call, because the callback
            // may itself send requests and so change the list. `i` stays put, as the next entry
            // has moved into its place.
            const HttpCallback done = pending[i].done;
            pending.RemoveAt(i);
            done(std::move(*response));
        }
    }
    void Reset() override {
        // Empties the list before aborting anything. `ahead` is left alone, so that download
        // outlives the reset.
        for (const Pending& request : std::exchange(pending, {})) request.transfer->Abort();
    }
    void Restore() override {
        // Subtracting infinity can't exceed `LongestNap`, so the next frame only records a new
        // value to compare with.
        latestStandstill = Unknown;
        if (ahead) std::exchange(ahead, {})->transfer->Abort();
    }
    void Report(List<std::string>& lines) const override {
        for (const Pending& request : pending) lines.Add("HTTP request to " + request.place);
    }

    List<Pending> pending;
    std::optional<Pending> ahead; // the request that `GetAhead` has begun, until `TakeAhead` takes it

private:
    static constexpr double LongestNap = 10, Unknown = std::numeric_limits<double>::infinity();

    // Gives up all connections if the device was asleep. The system doesn't report that, but time has then passed without frames.
    void LeaveConnectionsAfterSleep() {
        const double standstill = StandstillSeconds();
        // If the standstill was 100 seconds at the last frame and is 160 now, 60 seconds passed
        // without frames, and the connections are given up. The new value is stored in either
        // case, so one sleep counts once.
        if (standstill - std::exchange(latestStandstill, standstill) > LongestNap) Http::LeaveConnections();
    }

    double latestStandstill = Unknown;
} requests;

Requests::Pending Begin(HttpRequest request, HttpCallback done, bool isPatient = false) {
    // Written as a negation so that NaN is replaced by the default too, like zero and negative
    // values.
    if (!(request.timeoutSeconds > 0)) request.timeoutSeconds = HttpRequest().timeoutSeconds;
    const Url::Parts address = Url::Split(request.url);
    const bool isDownload = request.method == "GET" && done;
    // The patient transfer gets a copy of `done`, only to see whether its owner still exists. The
    // original goes into the entry, from which `Step` calls it.
    const Ptr<Transfer> transfer =
        isPatient ? Ptr<Transfer>(Create<PatientTransfer>(std::move(request), done)) : StartTransfer(std::move(request));
    return {transfer, std::move(done), address.scheme + "://" + address.host, isDownload};
}

}

// If a header occurs several times, the first one counts.
std::string HttpResponse::Header(std::string_view name) const {
    for (const HttpHeader& header : headers)
        if (Text::EqualsIgnoreCase(header.name, name)) return header.value;
    return {};
}

Ptr<HttpCall> Http::Send(HttpRequest request, HttpCallback done) {
    return requests.pending.Add(Begin(std::move(request), std::move(done))).transfer;
}

Ptr<HttpCall> Http::Get(std::string url, HttpCallback done, double timeoutSeconds) {
    return Send({.url = std::move(url), .timeoutSeconds = timeoutSeconds}, std::move(done));
}

// Returns no call object, so the caller can't abort the request.
void Http::SendPatiently(HttpRequest request, HttpCallback done) { requests.pending.Add(Begin(std::move(request), std::move(done), true)); }

void Http::GetPatiently(std::string url, HttpCallback done) { SendPatiently({.url = std::move(url)}, std::move(done)); }

Ptr<HttpCall> Http::Post(std::string url, HttpCallback done, double timeoutSeconds) {
    return Send({.method = "POST", .url = std::move(url), .timeoutSeconds = timeoutSeconds}, std::move(done));
}

Ptr<HttpCall> Http::PostForm(std::string url, const FormFields& form, HttpCallback done, double timeoutSeconds) {
    // The values follow the order of the fields in `HttpRequest`, so a change of that order must
    // be made here too.
    return Send({"POST", std::move(url), Url::EncodeForm(form), {{"Content-Type", "application/x-www-form-urlencoded"}}, timeoutSeconds},
                std::move(done));
}

void Http::GetAhead(std::string url, double timeoutSeconds) {
    // Aborts an earlier download that nobody has taken.
    requests.Restore();
    // Kept outside `pending`, it isn't polled and counts neither as pending nor towards the
    // progress until it is taken.
    requests.ahead = Begin({.url = std::move(url), .timeoutSeconds = timeoutSeconds}, {});
}

bool Http::TakeAhead(HttpCallback done) {
    if (!requests.ahead) return false;
    Requests::Pending& request = requests.pending.Add(*std::exchange(requests.ahead, {}));
    request.done = std::move(done);
    // `Begin` saw no callback and left this false. Setting it ties the download to the owner of
    // `done` and includes it in the progress. An empty `done` would make the next `Step` abort it.
    request.isDownload = true;
    return true;
}

int Http::PendingCount() { return requests.pending.Count(); }

// Averages the fractions whatever the sizes: 0.5 and 1 give 0.75. A request whose response was
// delivered has left the list and no longer counts.
float Http::DownloadProgress() {
    float sum = 0;
    int count = 0;
    for (const Requests::Pending& request : requests.pending)
        if (request.isDownload) sum += request.transfer->Progress(), ++count;
    return count > 0 ? sum / float(count) : 0;
}

}
