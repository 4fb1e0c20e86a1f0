#pragma once
#include "backend/BackendCore.h"
#include <stdexcept>

namespace Com::Velquor::Server {

// Thrown by a method: its changes are undone and its entry fails with this code. Most codes suspend the client's gateway, so a refusal
// that the game expects belongs in a successful reply.
struct Refusal : std::runtime_error {
    Refusal(int code, const std::string& message) : std::runtime_error(message), code(code) {}
    int code;
};

// Refuses what only a client asks that doesn't know what the player's other device has done since. The client tells him so and restarts.
[[noreturn]] void RefuseDeviceBehind(const std::string& reason);

// Who is calling, and the backend they call. It lasts for one batch.
class Call {
public:
    explicit Call(BackendCore& core, Server::Player* player = nullptr) : core(core), player(player) {}

    BackendCore& Core() const { return core; }
    GameConfig& Config() const { return core.Config(); }
    std::int64_t Now() const { return core.Clock().Now(); }

    // The player whose id and secret came with the batch. Throws a Refusal when none did.
    Server::Player& Player() const;
    bool HasPlayer() const { return player; }
    // Makes a player, runs the NewPlayerHooks, and goes on as that player.
    Server::Player& CreatePlayer();
    Server::Player& CreatePlayer(const std::string& id, std::int64_t secret);

private:
    Server::Player& Welcome(Server::Player& made);

    BackendCore& core;
    Server::Player* player;
};

// Gives a new player what he starts with. It also runs for an id that the store has never seen.
struct NewPlayerHook : Registered<NewPlayerHook> {
    explicit NewPlayerHook(void (*run)(Call&)) : run(run) {}
    void (*run)(Call&);
};

}
