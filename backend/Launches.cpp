#include "backend/Launches.h"
#include "backend/HeaderOf.h"
#include "engine/core/text/Text.h"
#include "framework/services/gateway/GameLaunchRecords.h"

namespace Com::Velquor::Server {
namespace {

// How many earlier runs of the game (launches) are remembered for a player. A request arrives at most two minutes late, and nobody starts
// the game 30 times in that time.
constexpr int KnownLaunches = 30;

struct Launches {
    List<std::string> former;
    List<std::string> ofLatestDevice; // the runs of the game on the device that has sent the latest request, newest first

    FIELDS(Launches, void, former, ofLatestDevice)
};

}

bool AcceptLaunch(Player& player, const HttpRequest& request) {
    const List<std::string> launches = Text::Split(HeaderOf(request, Pelmont::GameLaunchesHeader), ' ', Text::Empties::Drop);
    const Launches& known = player.Peek<Launches>();
    if (known.former.Contains(launches.At(0))) return false;
    if (known.ofLatestDevice != launches) player.Get<Launches>()->ofLatestDevice = launches;
    for (int i = 1; i < launches.Count(); ++i)
        if (!player.Peek<Launches>().former.Contains(launches[i])) {
            List<std::string>& former = player.Get<Launches>()->former;
            former.Add(launches[i]);
            if (former.Count() > KnownLaunches) former.RemoveAt(0);
        }
    return true;
}

const std::string& LatestLaunch(Player& player) {
    static const std::string none;
    const List<std::string>& launches = player.Peek<Launches>().ofLatestDevice;
    return launches.IsEmpty() ? none : launches[0];
}

}
