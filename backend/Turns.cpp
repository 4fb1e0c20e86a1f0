#include "backend/Turns.h"
#include "backend/Launches.h"

namespace Com::Velquor::Server {
namespace {

struct LatestTurn {
    std::int64_t number = 0;
    List<std::string> knownTo; // the game launches that know how the round stands, one for each device; first the one that has played last
    // A launch of the game whose unfinished round the player has continued or ended on another device. Its bets are refused until he opens
    // a machine or a table there again.
    std::string overtaken;

    FIELDS(LatestTurn, void, number, knownTo, overtaken)
};

bool IsKnown(Player& player, std::string_view game) { return player.Peek<LatestTurn>(game).knownTo.Contains(LatestLaunch(player)); }

}

void TakeTurn(Call& call, std::string_view game, Turn turn, bool isRoundWaiting) {
    const bool isKnown = IsKnown(call.Player(), game);
    const std::string launch = LatestLaunch(call.Player());
    // Refuses a paid spin if another device has ended the round that was unfinished on this one: the player may believe that he still plays
    // that round, at no cost.
    const bool isOvertaken = turn == Turn::Bet && !launch.empty() && call.Player().Peek<LatestTurn>(game).overtaken == launch;
    if (isOvertaken || (turn == Turn::GoOn ? !isKnown : isRoundWaiting && (turn == Turn::Bet || !isKnown)))
        RefuseDeviceBehind("Another device has played meanwhile, or left a round unfinished");
    LatestTurn& latest = *call.Player().Get<LatestTurn>(game);
    if (isRoundWaiting && latest.knownTo.First() != launch) latest.overtaken = latest.knownTo.First();
    else if (turn == Turn::Enter && latest.overtaken == launch) latest.overtaken.clear();
    latest.knownTo = {launch};
    ++latest.number;
}

void TellOfRound(Player& player, std::string_view game) {
    if (!IsKnown(player, game)) player.Get<LatestTurn>(game)->knownTo.Add(LatestLaunch(player));
}

std::int64_t TurnsTaken(Player& player, std::string_view game) { return player.Peek<LatestTurn>(game).number; }

}
