#include "backend/Turns.h"
#include "backend/FormerStarts.h"

namespace Com::Velquor::Server {
namespace {

struct LatestTurn {
    std::int64_t number = 0;
    List<std::string> knownTo; // by the starts of the game there; the first has taken it
    std::string overtaken;     // the start from which another device has taken a round over

    FIELDS(LatestTurn, void, number, knownTo, overtaken)
};

bool IsKnown(Player& player, std::string_view game) { return player.Peek<LatestTurn>(game).knownTo.Contains(LatestStart(player)); }

}

void TakeTurn(Call& call, std::string_view game, Turn turn, bool isRoundWaiting) {
    const bool isKnown = IsKnown(call.Player(), game);
    const std::string start = LatestStart(call.Player());
    // A respin is asked for as a bet is, and would take one.
    const bool isOvertaken = turn == Turn::Bet && !start.empty() && call.Player().Peek<LatestTurn>(game).overtaken == start;
    if (isOvertaken || (turn == Turn::GoOn ? !isKnown : isRoundWaiting && (turn == Turn::Bet || !isKnown)))
        RefuseDeviceBehind("Another device has played meanwhile, or left a round unfinished");
    LatestTurn& latest = *call.Player().Get<LatestTurn>(game);
    if (isRoundWaiting && latest.knownTo.First() != start) latest.overtaken = latest.knownTo.First();
    else if (turn == Turn::Enter && latest.overtaken == start) latest.overtaken.clear();
    latest.knownTo = {start};
    ++latest.number;
}

void TellOfRound(Player& player, std::string_view game) {
    if (!IsKnown(player, game)) player.Get<LatestTurn>(game)->knownTo.Add(LatestStart(player));
}

std::int64_t TurnsTaken(Player& player, std::string_view game) { return player.Peek<LatestTurn>(game).number; }

}
