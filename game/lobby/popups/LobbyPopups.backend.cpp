// Decides how often the lobby may interrupt a player.
#include "backend/Dates.h"
#include "backend/players/Account.h"
#include "game/features/raids/server/Raider.backend.h"
#include "game/lobby/popups/LobbyPopupsRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane::Backend;

namespace {

LobbyPopupsSlice LimitsFor(Call& call) {
    const Corvane::PlayerStatsTO& player = Account(call).Stats();
    // A player without XP counts as new, except in an invitational or after a raid, as these bring no XP.
    const bool isGuestOrRaider = !player.InvitationalNumber.empty() || call.Player().Peek<RaidLedger>().LastPlayed > 0;
    return {.IsNewcomer = player.Level == 1 && player.XP == 0 && !isGuestOrRaider,
            .IsForPlay = call.Now() - Dates::FromText(player.Created) < Dates::HourMs,
            .MinutesOfPlayPerRequest = 30,
            .SecondsToLookAround = 1};
}

const PlayerPayloadHook lobbyPopups([](Call& call, Corvane::FetchPlayerServiceResponse& payload) { payload.Slices.Add(LimitsFor(call)); });

}

}
