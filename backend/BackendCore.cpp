#include "backend/BackendCore.h"
#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/dev/DevCommand.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include <algorithm>

namespace Com::Velquor::Server {
namespace {

std::string StorePath(const std::string& dataFolder) {
    if (dataFolder.empty()) return {};
    Files::CreateFolder(dataFolder);
    return Files::Combine(dataFolder, "players.sqlite");
}

FormFields QueryOf(std::string_view target) {
    const std::size_t mark = target.find('?');
    return mark == target.npos ? FormFields() : Url::DecodeForm(target.substr(mark + 1));
}

const Route* RouteFor(std::string_view method, std::string_view path) {
    const Route* best = nullptr;
    for (const Route* route : Route::All())
        if (route->method == method && path.starts_with(route->prefix) && (!best || route->prefix.size() > best->prefix.size()))
            best = route;
    return best;
}

// Runs `work`, and stores what it has changed. If it throws, only the changes before the latest `PlayerStore::Accept` are stored.
template <class Work> void Transact(PlayerStore& store, Work work) {
    try {
        work();
    } catch (...) {
        store.Undo();
        store.Commit();
        throw;
    }
    store.Commit();
}

const SocketPath* SocketPathOf(std::string_view target) {
    for (const SocketPath* path : SocketPath::All())
        if (target.starts_with(Format("/{0}/", path->name))) return path;
    return nullptr;
}

void Hand(BackendCore& core, const SocketPath& path, const std::string& playerId, int event, const JsonValue& data = {}) {
    Transact(core.Store(), [&] {
        Call call(core, core.Store().Find(playerId));
        for (const SocketMessage* message : SocketMessage::All())
            if (&message->path == &path && message->event == event) message->handle(call, data);
    });
}

// Returns the time from which the clock goes on after a restart. If the store doesn't have it yet, that is the latest visit of any player.
ServerClock::LatestTime LatestTimeIn(PlayerStore& store) {
    if (store.Shared().Has<ServerClock::LatestTime>()) return store.Shared().Peek<ServerClock::LatestTime>();
    const std::int64_t visit = DateTime::TryParse(store.LatestVisit()).value_or(DateTime::UnixEpoch()).ToUniversalTime().UnixMilliseconds();
    return {visit, visit};
}

// Stores the clock's time once a minute, and at once if the device's clock has been changed: after a restart, the clock goes on from the
// stored time.
const TickHook keptTime([](BackendCore& core) {
    const ServerClock::LatestTime& latest = core.Clock().Latest();
    Player& shared = core.Store().Shared();
    if (std::abs(latest.Source - shared.Peek<ServerClock::LatestTime>().Source) >= Dates::MinuteMs)
        *shared.Get<ServerClock::LatestTime>() = latest;
});

void Spoil(HostReply& reply, Fault::Kind kind) {
    if (kind == Fault::Kind::Lose) reply.fate = HostReply::Fate::Withheld;
    if (kind == Fault::Kind::Cut) reply.fate = HostReply::Fate::Cut;
    if (kind == Fault::Kind::Damage)
        for (std::size_t i = reply.body.size() / 2; i < reply.body.size(); ++i) reply.body[i] ^= 0x55;
}

}

BackendCore::BackendCore(BackendOptions given)
    : options(std::move(given)), clock(options.timeSource), store(StorePath(options.dataFolder)), config(CdnFolder()) {
    clock.GoOnFrom(LatestTimeIn(store));
    for (const StartCheck* check : StartCheck::All()) check->run(*this);
}

HostReply BackendCore::OnRequest(const HttpRequest& request) {
    using Kind = Fault::Kind;
    const std::string path = request.url.substr(0, request.url.find('?'));
    const Route* route = RouteFor(request.method, path);
    if (!route) return {.status = 404};

    // Faults never apply to commands, as the command "heal" ends them.
    const bool isCommand = path.starts_with("/dev/"), isGateway = path.starts_with("/gateway/");
    std::optional<Fault> fault;
    if (!isCommand && !faults.pending.IsEmpty())
        fault = faults.Take({Kind::Http, Kind::Silence, Kind::Lose, Kind::Cut, Kind::Damage},
                            isGateway ? path + Url::Unescape(request.body) : path, isGateway);
    if (fault && fault->kind == Kind::Http) return {.status = 500, .body = "{}"};
    if (fault && fault->kind == Kind::Silence) return {.fate = HostReply::Fate::Withheld};

    HostReply reply;
    const RouteRequest routed{path.substr(route->prefix.size()), QueryOf(request.url), request};
    if (!Guarded([&] { Transact(store, [&] { reply = route->answer(*this, routed); }); })) reply = {.status = 500};
    if (fault) Spoil(reply, fault->kind);
    if (!isCommand) reply.delaySeconds += faults.delaySeconds;
    return reply;
}

std::string BackendCore::Command(std::string_view line, const std::string& playerId) {
    DevCommand::Words words = Text::Split(Text::TrimView(line), ' ', Text::Empties::Drop);
    const auto& commands = DevCommand::All();
    const auto found =
        std::ranges::find_if(commands, [&](const DevCommand* command) { return !words.IsEmpty() && command->Name() == words[0]; });
    if (found == commands.end()) Throw("Unknown command; \"help\" lists them");
    words.RemoveAt(0);

    std::string answer;
    try {
        Transact(store, [&] {
            Call call(*this, store.Find(playerId.empty() ? latestPlayerId : playerId));
            if (call.HasPlayer()) SettleWhatIsDue(call);
            answer = (*found)->run(call, words);
        });
    } catch (const std::bad_optional_access&) {
        Throw(Format("Usage: {0}", (*found)->usage));
    } catch (const std::exception& failure) {
        Throw(Format("{0}\nUsage: {1}", failure.what(), (*found)->usage));
    }
    return answer;
}

bool BackendCore::AcceptsSocket(const std::string& target) {
    if (faults.refusesSockets || !SocketPathOf(target)) return false;
    FormFields query = QueryOf(target);
    const std::string id = query.Ensure("pid");
    const Player* player = nullptr;
    Guarded([&] { player = PlayerStore::IsPlayerId(id) ? store.Find(id) : nullptr; });
    return player && std::to_string(player->Secret()) == query.Ensure("secret");
}

void BackendCore::OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) {
    const std::string playerId = QueryOf(target)["pid"];
    const SocketPath& path = *SocketPathOf(target);
    Sockets(path).Add(playerId, std::move(peer));
    Guarded([&] { Hand(*this, path, playerId, SocketMessage::Connected); });
}

void BackendCore::OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) {
    if (!isText) {
        if (data == "\1" && !faults.mutesPong) peer.Send({0, 0, 0, 2}, false);
        return;
    }
    Guarded([&] {
        const JsonValue message = JsonValue::Parse(data);
        const int event = message["Event"].AsInt();
        for (auto& [path, open] : sockets)
            if (const std::string playerId = open.HearFrom(peer); event >= 0 && !playerId.empty())
                return Hand(*this, *path, playerId, event, message["Data"]);
    });
}

void BackendCore::OnSocketClosed(ISocketPeer& peer) {
    for (auto& [path, open] : sockets)
        if (const std::string playerId = open.Remove(peer); !playerId.empty())
            Guarded([&] { Hand(*this, *path, playerId, SocketMessage::Disconnected); });
}

void BackendCore::CloseSockets(const std::string& reason) {
    for (auto& [path, open] : sockets)
        for (const std::string& playerId : open.PlayerIds()) open.Close(playerId, reason);
}

void BackendCore::OnTick() {
    for (const TickHook* hook : TickHook::All()) Guarded([&] { Transact(store, [&] { hook->run(*this); }); });
}

}
