#pragma once
#include "backend/slots/SlotSession.h"
#include "game/CorvaneEngine.h"
#include "tests/support/LoneBatch.h"

namespace Com::Velquor::Corvane {

// The player's other device, on which he plays while the game under test is in the lobby.
class OtherDevice {
public:
    explicit OtherDevice(TestBackend& backend) : backend(backend) {}

    // Calls a method of the backend whose first field is the player's id, and returns the reply.
    std::string Play(std::string_view method, std::string_view fields) {
        return Send(Format("{0}/{1}/1/{2}", method, Player().PlayerId, fields));
    }
    // Calls any other method. `entry` is "service/method/fields".
    std::string Send(const std::string& entry) {
        static int requests = 0;
        const LoneBatch batch{entry, Format("OtherDevice{0}", ++requests), "OtherDevice", Player().PlayerId, Player().PlayerSecret};
        return batch.Post(backend);
    }
    std::string Fetch() { return Play("playerService/fetchPlayer", ""); }
    void WinFreeSpins() {
        Play("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby");
        // The command "next" would not do: if the player is in a battle, it could set the outcome of a battle spin instead.
        backend.Core().Store().Find(Player().PlayerId)->Get<Server::SlotSession>()->asked = {"freeGames"};
        Play("slotsService/spinV2", "SavannaHunt/10/null/0/null/0/Lobby");
    }

private:
    static const PlayerStatsTO& Player() { return *CorvaneEngine::PlayerStats()->PlayerStatsTO(); }

    TestBackend& backend;
};

}
