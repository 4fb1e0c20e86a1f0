#include "backend/WaitingRounds.h"

#include "backend/FormerStarts.h"

namespace Com::Velquor::Server {
namespace {

// Several may lie in the lobby with the same question.
struct ToldDevices {
    List<std::string> starts; // of the game, there

    FIELDS(ToldDevices, void, starts)
};

}

void TellOfRound(Player& player, std::string_view game, std::int64_t token, std::int64_t& toldToken) {
    List<std::string>& starts = player.Get<ToldDevices>(game)->starts;
    if (std::exchange(toldToken, token) != token) starts.Clear();
    if (const std::string& start = LatestStart(player); !starts.Contains(start)) starts.Add(start);
}

bool KnowsOfRound(Player& player, std::string_view game, std::int64_t token, std::int64_t toldToken) {
    return token == toldToken && player.Peek<ToldDevices>(game).starts.Contains(LatestStart(player));
}

}
