#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

class WindowsMachineView;

// How the reels of one spin raise hopes, by reel.
struct AnticipationPlan {
    int scatters = 0;
    List<int> extraMS;
    List<std::string> stopSounds;
};

// Walks along the result for as long as the machine says that a free game is possible, and marks the reels that play a drama.
AnticipationPlan PlanAnticipation(const BaseSlotsMachineView& machine);

// How much longer a reel turns while something great is up to it.
int SuspenseMS(const BaseSlotsMachineView& machine);

// The symbol of a jackpot that is up to this reel, by what those before it have in this spin's result; else empty. A line's jackpot is up
// to its window's last reel, and one for a number of symbols to each reel of which a single one more wins much.
std::string NearJackpotSymbol(const BaseReelView& reel);
// The same of the reel that stops next in this one's window.
std::string NextJackpotSymbol(const BaseReelView& reel);
// The window in which a whole line of a jackpot's symbols has won it. The win may not be among the pays.
std::optional<int> WindowWithJackpotLine(const WindowsMachineView& machine);

// A logic whose jackpots are won in another way says itself which symbol they lack on a reel. Only such a rule raises hopes in a free game,
// too.
class OwnJackpotRule {
public:
    virtual ~OwnJackpotRule() = default;
    virtual std::string NearJackpotSymbol(int reel) const = 0;
};

}
