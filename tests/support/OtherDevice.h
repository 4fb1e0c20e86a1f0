#pragma once
#include "framework/services/gateway/GameStartRecords.h"
#include "game/CorvaneEngine.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Corvane {

// What he does on his other device while this game lies in the lobby, until he leaves that one.
class OtherDevice {
public:
    explicit OtherDevice(TestBackend& backend) : backend(backend) {}

    void Play(std::string_view method, std::string_view fields) { Send(Format("{0}/{1}/1/{2}", method, Player().PlayerId, fields)); }
    // For an address that doesn't name the player.
    void Send(std::string_view address) { backend.Core().OnRequest({"POST", Format("/gateway/{0}?{1}", address, Credentials())}); }
    // Unlike the above, this also hears what a player is told only once.
    void Fetch() {
        backend.Core().OnRequest({"POST",
                                  "/gateway/batchExecutor/executeBatch?" + Credentials(),
                                  Format("batch=playerService/fetchPlayer/{0}/1", Player().PlayerId),
                                  {{GameStartsHeader, "OtherDevice"}}});
    }
    void WinFreeSpins() {
        Play("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby");
        backend.Command("next freeGames");
        Play("slotsService/spinV2", "SavannaHunt/10/null/0/null/0/Lobby");
    }

private:
    static const PlayerStatsTO& Player() { return *CorvaneEngine::PlayerStats()->PlayerStatsTO(); }
    static std::string Credentials() { return Format("playerId={0}&secret={1}", Player().PlayerId, Player().PlayerSecret); }

    TestBackend& backend;
};

}
