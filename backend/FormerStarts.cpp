#include "backend/FormerStarts.h"
#include "backend/HeaderOf.h"
#include "engine/core/text/Text.h"
#include "framework/services/gateway/GameStartRecords.h"

namespace Com::Velquor::Server {
namespace {

// Nothing comes two minutes late, and nobody starts the game so often in that time.
constexpr int KnownStarts = 30;

struct FormerStarts {
    List<std::string> ids;
    List<std::string> ofLatestDevice; // that called, its latest first

    FIELDS(FormerStarts, void, ids, ofLatestDevice)
};

}

bool IsFromFormerStart(Player& player, const HttpRequest& request) {
    const List<std::string> starts = Text::Split(HeaderOf(request, Pelmont::GameStartsHeader), ' ', Text::Empties::Drop);
    const std::string start = starts.IsEmpty() ? "" : starts[0];
    const List<std::string>& known = player.Peek<FormerStarts>().ids;
    if (known.Contains(start)) return true;
    if (player.Peek<FormerStarts>().ofLatestDevice != starts) player.Get<FormerStarts>()->ofLatestDevice = starts;
    for (int i = 1; i < starts.Count(); ++i)
        if (!known.Contains(starts[i])) {
            List<std::string>& ids = player.Get<FormerStarts>()->ids;
            ids.Add(starts[i]);
            if (ids.Count() > KnownStarts) ids.RemoveAt(0);
        }
    return false;
}

const std::string& LatestStart(Player& player) {
    static const std::string none;
    const List<std::string>& starts = player.Peek<FormerStarts>().ofLatestDevice;
    return starts.IsEmpty() ? none : starts[0];
}

}
