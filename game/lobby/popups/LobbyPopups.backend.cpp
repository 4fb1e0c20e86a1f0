// Decides how often the lobby may interrupt a player. What is due beyond that waits for his next visit, or on the lobby's buttons.
#include "backend/Dates.h"
#include "backend/players/Account.h"
#include "game/lobby/popups/LobbyPopupsRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane::Backend;

namespace {

// A newcomer sees his games first, and nothing comes before he has spun once.
int MostPopupsFor(Call& call) {
    const Corvane::PlayerStatsTO& player = Account(call).Stats();
    if (player.Level == 1 && player.XP == 0) return 0;
    return call.Now() - Dates::FromText(player.Created) < Dates::DayMs ? 1 : 3;
}

const PlayerPayloadHook lobbyPopups([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    payload.Shares.Add(LobbyPopupsShare{MostPopupsFor(call), 1});
});

}

}
