#pragma once
#include "backend/GameConfig.h"
#include "backend/OpenSockets.h"
#include "backend/Registered.h"
#include "backend/ServerClock.h"
#include "backend/dev/Faults.h"
#include "backend/persistence/PlayerStore.h"
#include "engine/net/IHost.h"

namespace Com::Velquor::Server {

struct BackendOptions {
    std::string authority;    // the host and port that clients connect to
    std::string dataFolder;   // if empty, players are kept in memory only
    std::string cookedFolder; // what the cook has written; its "cdn" folder is served to clients
    ServerClock::Source timeSource = ServerClock::WallClock;
    void (*print)(const std::string& line) = nullptr; // takes the log entries that clients upload
};

// The development backend without the network: HttpServer or a test calls it, always on one thread.
class BackendCore : public Object, public IHost {
public:
    // Throws if a `StartCheck` finds that registered objects contradict each other.
    explicit BackendCore(BackendOptions options);

    std::string RootUrl() const { return "http://" + options.authority + "/"; }
    std::string GatewayUrl() const { return RootUrl() + "gateway/"; }
    std::string CdnUrl() const { return RootUrl() + "cdn/"; }
    std::string SocketUrl(const SocketPath& path = GameSocket) const { return "ws://" + options.authority + "/" + std::string(path.name); }

    const BackendOptions& Options() const { return options; }
    std::string CdnFolder() const { return options.cookedFolder + "/cdn"; }
    ServerClock& Clock() { return clock; }
    PlayerStore& Store() { return store; }
    GameConfig& Config() { return config; }
    OpenSockets& Sockets(const SocketPath& path = GameSocket) { return sockets.try_emplace(&path, clock).first->second; }
    Server::Faults& Faults() { return faults; }

    // The player of the latest batch. A DevCommand applies to him unless it names another player.
    const std::string& LatestPlayerId() const { return latestPlayerId; }
    void SetLatestPlayerId(const std::string& id) { latestPlayerId = id; }

    // Runs a developer's command, such as "fail 13" or "clock +2h", and gives its answer. Throws when it is refused.
    std::string Command(std::string_view line, const std::string& playerId = {});

    void CloseSockets(const std::string& reason);

    HostReply OnRequest(const HttpRequest& request) override;
    bool AcceptsSocket(const std::string& target) override;
    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override;
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override;
    void OnSocketClosed(ISocketPeer& peer) override;
    void OnTick() override;

private:
    BackendOptions options;
    ServerClock clock;
    PlayerStore store;
    GameConfig config;
    std::map<const SocketPath*, OpenSockets> sockets;
    Server::Faults faults;
    std::string latestPlayerId;
};

struct RouteRequest {
    std::string path; // what follows the route's prefix, still escaped
    FormFields query;
    const HttpRequest& http;
};

// Answers the requests whose path starts with a prefix; the longest prefix wins.
struct Route : Registered<Route> {
    using Answer = HostReply (*)(BackendCore&, const RouteRequest&);
    Route(const char* method, const char* prefix, Answer answer) : method(method), prefix(prefix), answer(answer) {}
    std::string_view method, prefix;
    Answer answer;
};

// Runs when the backend starts, and throws if registered objects contradict each other, such as two with the same name. The backend then
// doesn't start.
struct StartCheck : Registered<StartCheck> {
    explicit StartCheck(void (*run)(const BackendCore&)) : run(run) {}
    void (*run)(const BackendCore&);
};

// Runs about 30 times a second, and does what must happen at a certain time, such as what bots do.
struct TickHook : Registered<TickHook> {
    explicit TickHook(void (*run)(BackendCore&)) : run(run) {}
    void (*run)(BackendCore&);
};

}
