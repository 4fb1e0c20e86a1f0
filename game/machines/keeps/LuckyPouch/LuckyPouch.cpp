#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/LuckyPouch/LuckyPouchSettings.h"
#include "game/machines/keeps/LuckyPouch/LuckyPouchSlotDataSTO.h"
#include "game/machines/keeps/WalkingKeeps.h"

namespace Com::Velquor::Corvane::LuckyPouch {

// A row of kangaroos, the wilds that walk down the reels together. They can only be on the first, third and fifth reel.
struct LuckyPouchWalkingWildVO : WalkingBarVO {
    static constexpr int FirstReel = 0, LastReel = 4;

    bool IsWalkingWildReel(int reel) const override { return (reel == 0 && Reel0) || (reel == 2 && Reel2) || (reel == 4 && Reel4); }

    bool Reel0 = false, Reel2 = false, Reel4 = false;

    FIELDS(LuckyPouchWalkingWildVO, WalkingBarVO, Reel0, Reel2, Reel4)
};
CONFIG_TABLE(LuckyPouchWalkingWilds, LuckyPouchWalkingWildVO)

PLAIN_ROW(LuckyPouchBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(LuckyPouchBonusGamePays, LuckyPouchBonusGamePayVO)

struct Wilds {
    using Record = LuckyPouchSlotDataSTO;
    using Row = LuckyPouchWalkingWildVO;
    static constexpr const char *plainWild = "LP_WR_X", *wildOfLevel = "LP_Wild{0}X";
};

MACHINE(LuckyPouch, WalkingKeepsLogic<Wilds>, StuckKeepsLogic<Wilds>)

// The player collects boomerangs in a pouch. At four different numbers of them he may play a bonus game, or go on collecting for a better
// one. The wilds are kangaroos, which walk down the reels from spin to spin.
class LuckyPouchMachineView : public WalkingKeepsMachineView {
protected:
    Pays BonusGamePays() const override { return PaysOf<LuckyPouchBonusGamePayVO>(); }
    void OnWildsStuck(const SymbolViews& stuck) override {
        Play(stuck, "Alive", "WWAppear2SoundId");
        Play(InTopRow(stuck), "Appear", "");
    }

    FIELDS(LuckyPouchMachineView, WalkingKeepsMachineView)
};

COMPONENT(LuckyPouchMachineView)

}
