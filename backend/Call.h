#pragma once
#include "backend/BackendCore.h"
#include "engine/core/values/DateTime.h"
#include <stdexcept>

namespace Com::Velquor::Server {

// A service method throws this to fail with `code`, and its changes are undone. After most codes the game must restart. So if a request can
// be refused in ordinary play, return a normal reply that says so.
struct Refusal : std::runtime_error {
    explicit Refusal(const std::string& message); // with the code `GENERAL_ERROR`, after which the game must restart
    Refusal(int code, const std::string& message) : std::runtime_error(message), code(code) {}
    int code;
};

// Refuses a request that the client only sends if it has missed what the player did on another device. The client then tells him so, and
// restarts.
[[noreturn]] void RefuseDeviceBehind(const std::string& reason);

// The calling player, if there is one, and the backend. Valid for one batch.
class Call {
public:
    explicit Call(BackendCore& core, Server::Player* player = nullptr) : core(core), player(player) {}

    BackendCore& Core() const { return core; }
    GameConfig& Config() const { return core.Config(); }
    std::int64_t Now() const { return core.Clock().Now(); }
    DateTime DateNow() const { return DateTime::FromUnixMilliseconds(Now()); }

    // The player whose id and secret came with the batch. Throws a Refusal if the batch named no player.
    Server::Player& Player() const;
    bool HasPlayer() const { return player; }
    // Creates a player, who is the calling one from then on, and runs the NewPlayerHooks.
    Server::Player& CreatePlayer();
    Server::Player& CreatePlayer(const std::string& id, std::int64_t secret);

private:
    Server::Player& Welcome(Server::Player& made);

    BackendCore& core;
    Server::Player* player;
};

// Gives a new player what he starts with. A player whom the store no longer knows, for example because its file was deleted, counts as new.
struct NewPlayerHook : Registered<NewPlayerHook> {
    explicit NewPlayerHook(void (*run)(Call&)) : run(run) {}
    void (*run)(Call&);
};

}
