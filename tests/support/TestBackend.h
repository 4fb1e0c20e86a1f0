#pragma once
#include "backend/BackendCore.h"

namespace Com::Velquor {

// Returns the configuration with rows like these: {"Settings": [{"Id": "ConfigVersion", "Value": "10"}]}. A row replaces the one with its
// id, and a list without rows empties its table.
std::string WithRows(std::string_view configuration, const JsonValue& rows);

// The development backend inside the process, at http://backend.test/. It answers a request in the next frame that the test steps.
class TestBackend : public Object, public IHost {
public:
    static constexpr const char* HostName = "backend.test";

    // Serves the files in `cookedFolder`/cdn. Without a data folder, `Kill` loses all players.
    explicit TestBackend(std::string cookedFolder = {}, std::string dataFolder = {});

    Server::BackendCore& Core() const { return *core; }
    // "fail 13", "fail cut lobby 2", "clock +2h", ...: see docs/backend.md. Throws if the backend refuses the command.
    std::string Command(std::string_view line) const { return core->Command(line); }
    // Creates a player on the backend, with all that a new player gets.
    Server::Player& AddPlayer(const std::string& id, std::int64_t secret) const;

    // A table of the configuration that the backend uses.
    JsonValue Table(const std::string& name) const;

    // Ends the backend as if its process died: connections break, and new ones are refused until Start.
    void Kill();
    void Start();

    // All requests that have arrived, and how many of them have this text in their path or body.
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
