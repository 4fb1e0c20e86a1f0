// Decides how often the lobby may interrupt a player. What is due beyond that waits for his next visit, or on the lobby's buttons.
#include "backend/Dates.h"
#include "backend/players/Account.h"
#include "game/features/raids/server/Raider.backend.h"
#include "game/lobby/popups/LobbyPopupsRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane::Backend;

namespace {

// A newcomer sees his games first, and nothing comes before he has spun once. His first hour is for play. After that, whatever is to be
// sold to him or asked of him comes one thing at a time, as he returns from a machine: a start of the game brings gifts.
LobbyPopupsShare LimitsFor(Call& call) {
    const Corvane::PlayerStatsTO& player = Account(call).Stats();
    const std::int64_t age = call.Now() - Dates::FromText(player.Created);
    LobbyPopupsShare limits{
        .MostPopupsPerVisit = 3, .SecondsToLookAround = 1, .IsForPlay = age < Dates::HourMs, .MinutesOfPlayPerRequest = 30};
    if (age < Dates::DayMs) limits.MostPopupsPerVisit = 1;
    // Neither the chips of an invitational nor a raid's energy earn XP.
    const bool isGuestOrRaider = !player.InvitationalNumber.empty() || call.Player().Peek<RaidLedger>().LastPlayed > 0;
    if (player.Level == 1 && player.XP == 0 && !isGuestOrRaider) limits.MostPopupsPerVisit = 0;
    return limits;
}

const PlayerPayloadHook lobbyPopups([](Call& call, Corvane::FetchPlayerServiceResponse& payload) { payload.Shares.Add(LimitsFor(call)); });

}

}
