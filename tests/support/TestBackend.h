#pragma once
#include "backend/BackendCore.h"

namespace Com::Velquor {

// A configuration with these rows: {"Settings": [{"Id": "ConfigVersion", "Value": "10"}]}. A row replaces the one of its id, and a list
// without rows empties its table.
std::string WithRows(std::string_view configuration, const JsonValue& rows);

// The development backend inside the process, at http://backend.test/. It answers in the frame after a request, on the stepped clock.
class TestBackend : public Object, public IHost {
public:
    static constexpr const char* HostName = "backend.test";

    // Serves `cookedFolder`/cdn. Only with a data folder do players outlive Kill.
    explicit TestBackend(std::string cookedFolder = {}, std::string dataFolder = {});

    Server::BackendCore& Core() const { return *core; }
    // "fail 13", "fail cut lobby 2", "clock +2h", ...: see docs/backend.md. Throws when it is refused.
    std::string Command(std::string_view line) const { return core->Command(line); }
    // A known player, made with all that a new one gets.
    Server::Player& AddPlayer(const std::string& id, std::int64_t secret) const;

    // A table of the configuration that it uses.
    JsonValue Table(const std::string& name) const;

    // Ends it as when the process dies: connections break, and new ones are refused until Start.
    void Kill();
    void Start();

    // All that has arrived, and how much of it has this text in its path or among its batch entries.
    const List<HttpRequest>& Requests() const { return requests; }
    int CountRequests(std::string_view part) const;
    // The entries of every batch that has arrived.
    List<List<std::string>> Batches() const;
    void ForgetRequests() { requests.Clear(); }

private:
    HostReply OnRequest(const HttpRequest& request) override { return core->OnRequest(requests.Add(request)); }
    bool AcceptsSocket(const std::string& target) override { return core->AcceptsSocket(target); }
    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override { core->OnSocketOpened(peer, target); }
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override { core->OnSocketMessage(peer, data, isText); }
    void OnSocketClosed(ISocketPeer& peer) override { core->OnSocketClosed(peer); }
    void OnTick() override { core->OnTick(); }

    Server::BackendOptions options;
    Ptr<Server::BackendCore> core;
    List<HttpRequest> requests;
};

}
