#pragma once
#include "game/CorvaneEngine.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Corvane {

// What he does on his other device while this game lies in the lobby, until he leaves that one.
class OtherDevice {
public:
    explicit OtherDevice(TestBackend& backend) : backend(backend) {}

    void Play(std::string_view method, std::string_view fields) {
        const PlayerStatsTO& player = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
        const std::string credentials = Format("playerId={0}&secret={1}", player.PlayerId, player.PlayerSecret);
        backend.Core().OnRequest({"POST", Format("/gateway/{0}/{1}/1/{2}?{3}", method, player.PlayerId, fields, credentials)});
    }
    void WinFreeSpins() {
        Play("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby");
        backend.Command("next freeGames");
        Play("slotsService/spinV2", "SavannaHunt/10/null/0/null/0/Lobby");
    }

private:
    TestBackend& backend;
};

}
