#pragma once
#include "engine/core/Delegate.h"
#include "engine/net/Url.h"

namespace Com::Velquor {

struct HttpHeader {
    std::string name, value;
};

struct HttpRequest {
    std::string method = "GET";
    std::string url; // http, https or file
    std::string body;
    List<HttpHeader> headers;
    double timeoutSeconds = 30;       // the longest time without a sign of life from the server
    std::size_t mostBytes = 50 << 20; // of the reply, unpacked
};

struct HttpResponse {
    int status = 0; // 0 when no server answered
    std::string body;
    std::string error; // empty only when the whole answer came and its status is below 400
    std::string url;   // the address after redirects; may contain credentials, so logs get only its Url::Mask
    List<HttpHeader> headers;

    bool IsSuccessful() const { return error.empty(); }
    std::string Header(std::string_view name) const; // ignores case; empty when absent
};

// Takes the response to a request, or its failure. It is called exactly once, in the `Arrivals` phase of a later frame. May be empty.
using HttpCallback = Delegate<void(HttpResponse)>;

// A request that has been sent. It goes on even if this object isn't kept. But a GET is given up if the owner of its callback is destroyed.
class HttpCall {
public:
    virtual ~HttpCall() = default;
    virtual float Progress() const = 0; // of the download, 0 to 1
    virtual void Abort() = 0;           // the response then has an error
};

// Sends HTTP requests. Bodies are bytes. Hosts ending in ".test" are served inside the process (InProcess.h).
//
// What a caller may rely on:
// - Each request ends by itself: if `timeoutSeconds` pass without a sign of life, or if its reply grows too large. Signs of life are what
//   is sent, the reply's beginning, and every further 2 KB of it.
// - Retries are left to the caller; only a kept connection that turns out to be closed is replaced at once. After a time-out all later
//   requests get new connections, so a dead connection costs one retry.
// - No request waits for another one, nor for another one's server. One thread moves them all; callbacks run on the main thread.
// - A request over https never follows a redirect to http: the answer is then an error.
namespace Http {

Ptr<HttpCall> Send(HttpRequest request, HttpCallback done);
Ptr<HttpCall> Get(std::string url, HttpCallback done, double timeoutSeconds = 30);
Ptr<HttpCall> Post(std::string url, HttpCallback done, double timeoutSeconds = 30);
Ptr<HttpCall> PostForm(std::string url, const FormFields& form, HttpCallback done, double timeoutSeconds = 30);

// GetAhead starts a download that has no callback yet, such as during the splash, and TakeAhead sets the callback later. TakeAhead returns
// false if no such download was started. A change of scene doesn't end the download.
void GetAhead(std::string url, double timeoutSeconds = 30);
bool TakeAhead(HttpCallback done);

// Call it when the app returns from the background, as its connections may have died meanwhile. Later requests open new ones, and one that
// is under way ends soon unless it shows a sign of life.
void LeaveConnections();

int PendingCount();
// How much of all that is being downloaded has come, from 0 to 1.
float DownloadProgress();

}
}
