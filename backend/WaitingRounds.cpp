#include "backend/WaitingRounds.h"

#include "backend/FormerStarts.h"

namespace Com::Velquor::Server {
namespace {

// Of the latest round that any has heard of. Several may lie in the lobby with the same question.
struct ToldDevices {
    std::int64_t token = 0;
    List<std::string> starts; // of the game, there

    FIELDS(ToldDevices, void, token, starts)
};

}

void TellOfRound(Player& player, std::string_view game, std::int64_t token) {
    if (KnowsOfRound(player, game, token)) return;
    ToldDevices& told = *player.Get<ToldDevices>(game);
    if (std::exchange(told.token, token) != token) told.starts.Clear();
    told.starts.Add(LatestStart(player));
}

bool KnowsOfRound(Player& player, std::string_view game, std::int64_t token) {
    const ToldDevices& told = player.Peek<ToldDevices>(game);
    return token == told.token && told.starts.Contains(LatestStart(player));
}

}
