#include "backend/Turns.h"
#include "backend/FormerStarts.h"

namespace Com::Velquor::Server {
namespace {

struct LatestTurn {
    std::int64_t number = 0;
    List<std::string> knownTo; // by the starts of the game there

    FIELDS(LatestTurn, void, number, knownTo)
};

bool IsKnown(Player& player, std::string_view game) { return player.Peek<LatestTurn>(game).knownTo.Contains(LatestStart(player)); }

}

void TakeTurn(Call& call, std::string_view game, Turn turn, bool isRoundWaiting) {
    const bool isKnown = IsKnown(call.Player(), game);
    if (turn == Turn::GoOn ? !isKnown : isRoundWaiting && (turn == Turn::Bet || !isKnown))
        RefuseDeviceBehind("Another device has played meanwhile, or left a round unfinished");
    LatestTurn& latest = *call.Player().Get<LatestTurn>(game);
    latest.knownTo = {LatestStart(call.Player())};
    ++latest.number;
}

void TellOfRound(Player& player, std::string_view game) {
    if (!IsKnown(player, game)) player.Get<LatestTurn>(game)->knownTo.Add(LatestStart(player));
}

std::int64_t TurnsTaken(Player& player, std::string_view game) { return player.Peek<LatestTurn>(game).number; }

}
