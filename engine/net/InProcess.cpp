#include "engine/net/InProcess.h"
#include "engine/core/FrameLoop.h"
#include "engine/net/Transports.h"

namespace Com::Velquor {
namespace {

constexpr const char* Refused = "Couldn't connect to server";
constexpr const char* Broken = "Connection reset by peer";

class InProcessTransfer : public Transfer {
public:
    explicit InProcessTransfer(HttpRequest sent) : request(std::move(sent)), address(Url::Split(request.url)) {
        url = std::exchange(request.url, address.target);
    }

    float Progress() const override { return progress; }
    void Abort() override { isAborted = true; }

    std::optional<HttpResponse> Poll(double seconds) override {
        if (isAborted) return Failure(Aborted);
        if (!reply) {
            host = InProcess::HostAt(address.host);
            if (!host) return Failure(Refused);
            reply = host->OnRequest(request);
        }
        if (!host) return Failure(Broken);

        waited += seconds;
        if (reply->fate == HostReply::Fate::Withheld || waited < reply->delaySeconds) {
            if (waited >= request.timeoutSeconds) return Failure(TimedOut);
            if (reply->delaySeconds > 0) progress = float(std::min(waited / reply->delaySeconds, 1.0));
            return std::nullopt;
        }
        HttpResponse response{.status = reply->status, .body = std::move(reply->body), .url = url};
        response.headers.Add({"Content-Type", reply->contentType});
        progress = 1;
        if (reply->fate == HostReply::Fate::Cut) {
            response.body.resize(response.body.size() / 2);
            response.error = "Transferred a partial file";
        }
        if (response.body.size() > request.mostBytes) response.error = TooLarge;
        return response;
    }

private:
    HttpResponse Failure(const char* error) const { return {.error = error, .url = url}; }

    HttpRequest request;
    Url::Parts address;
    std::string url;
    Ref<IHost> host;
    std::optional<HostReply> reply;
    double waited = 0;
    float progress = 0;
    bool isAborted = false;
};

// A web socket inside the process. The client's InProcessLink and the host share it.
class Pipe : public ISocketPeer {
public:
    using Kind = SocketEvent::Kind;

    explicit Pipe(Url::Parts address) : address(std::move(address)) {}

    void Send(std::string data, bool isText) override {
        if (!isEnding) toClient.push_back({isText ? Kind::Text : Kind::Binary, std::move(data)});
    }
    void Close(std::string reason) override { End(Kind::Closed, std::move(reason)); }

    // Passes on to the server (`host`) what the client has sent since the last frame. Returns false once the socket is closed.
    bool Serve(const Ptr<Pipe>& self) {
        if (!std::exchange(wasOffered, true)) Offer(self);
        if (!host) End(Kind::Error, Broken);
        for (const SocketEvent& event : std::exchange(toHost, {})) {
            if (event.kind == Kind::Closed) Close({});
            else if (!isEnding) host->OnSocketMessage(*this, event.data, event.kind == Kind::Text);
        }
        if (isEnding && host) host->OnSocketClosed(*this);
        return !isEnding;
    }

    void Break() {
        End(Kind::Error, Broken);
        if (host) host->OnSocketClosed(*this);
    }

    std::vector<SocketEvent> toHost, toClient;

private:
    void Offer(const Ptr<Pipe>& self) {
        const Ref<IHost> found = InProcess::HostAt(address.host);
        if (!found || !found->AcceptsSocket(address.target)) return End(Kind::Error, Refused);
        host = found;
        toClient.push_back({Kind::Opened});
        host->OnSocketOpened(self, address.target);
    }

    void End(Kind kind, std::string reason) {
        if (!std::exchange(isEnding, true)) toClient.push_back({kind, std::move(reason)});
    }

    Url::Parts address;
    Ref<IHost> host;
    bool wasOffered = false, isEnding = false;
};

class InProcessLink : public SocketLink {
public:
    explicit InProcessLink(Ptr<Pipe> pipe) : pipe(std::move(pipe)) {}

    void Send(std::string data, bool isText) override {
        pipe->toHost.push_back({isText ? Pipe::Kind::Text : Pipe::Kind::Binary, std::move(data)});
    }
    void Close() override { pipe->toHost.push_back({Pipe::Kind::Closed}); }
    std::vector<SocketEvent> Poll() override { return std::exchange(pipe->toClient, {}); }

private:
    Ptr<Pipe> pipe;
};

// Lets the servers that run inside this process handle their requests, once a frame and before the clients look for answers. So an answer
// comes one frame after its request.
class Hosts : public FrameSystem {
public:
    Hosts() : FrameSystem(FramePhase::Arrivals, -1) {}

    void Step() override {
        for (const auto& entry : mounted)
            if (entry.value) entry.value->OnTick();
        for (int i = 0; i < pipes.Count(); ++i)
            if (const Ptr<Pipe> pipe = pipes[i]; !pipe->Serve(pipe)) pipes.RemoveAt(i--);
    }
    void Restore() override {
        for (const Ptr<Pipe>& pipe : std::exchange(pipes, {})) pipe->Break();
    }

    Dictionary<std::string, Ref<IHost>> mounted;
    List<Ptr<Pipe>> pipes;
} hosts;

}

void InProcess::Mount(const std::string& hostName, Ref<IHost> host) { hosts.mounted.Set(hostName, std::move(host)); }

Ref<IHost> InProcess::HostAt(const std::string& hostName) {
    const Ref<IHost>* found = hosts.mounted.Find(hostName);
    return found ? *found : nullptr;
}

Ptr<Transfer> StartInProcessTransfer(HttpRequest request) { return Create<InProcessTransfer>(std::move(request)); }

std::shared_ptr<SocketLink> OpenInProcessLink(Url::Parts address) {
    return std::make_shared<InProcessLink>(hosts.pipes.Add(Create<Pipe>(std::move(address))));
}

}
