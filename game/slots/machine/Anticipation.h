#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

class WindowsMachineView;

// Which reels of a spin turn longer because a feature or a jackpot is still possible, and the sounds with which they stop. Both lists have
// an entry for each reel.
struct AnticipationPlan {
    int scatters = 0;
    List<int> extraMS;
    List<std::string> stopSounds;
};

// Plans which reels of this spin turn longer, and the sounds with which the reels stop. Also marks the reels that show the anticipation
// effect.
AnticipationPlan PlanAnticipation(const BaseSlotsMachineView& machine);

// How many milliseconds longer a reel turns if its symbols can complete a feature or a jackpot.
int SuspenseMS(const BaseSlotsMachineView& machine);

// Returns the symbol that would win a jackpot if it landed on this reel, judging by the reels that stop before it. Empty if there is none.
// If the jackpot needs a full line, it is empty for all reels but the last.
std::string NearJackpotSymbol(const BaseReelView& reel);
// Returns `NearJackpotSymbol` for the reel that stops next in the same window.
std::string NextJackpotSymbol(const BaseReelView& reel);
// Returns the window in which a full line of jackpot symbols has landed, and so won the jackpot; empty if there is none. Looks at the
// symbols themselves, as the reply may leave that line out of its list of wins.
std::optional<int> WindowWithJackpotLine(const WindowsMachineView& machine);

// Logic controllers implement this if their machine has a rule of its own for winning jackpots. `NearJackpotSymbol` returns the symbol that
// would win one if it landed on `reel`, or an empty text.
class OwnJackpotRule {
public:
    virtual ~OwnJackpotRule() = default;
    virtual std::string NearJackpotSymbol(int reel) const = 0;
};

}
