#pragma once
#include "game/machines/keeps/CollectionSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/machines/kit/walking/WalkingWildsMachine.h"

// For machines that have a `PlayOrKeepLogic`, and also wilds that walk down the reels.
namespace Com::Velquor::Corvane {

// The logic of the base game. Cells that a walking wild covers count as wilds.
template <class Machine> class WalkingKeepsLogic : public WalkingWildsLogic<Machine, PlayOrKeepLogic> {
public:
    using WalkingWildsLogic<Machine, PlayOrKeepLogic>::WalkingWildsLogic;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && !this->IsBonusSpin()) WalkingWildsLogic<Machine, PlayOrKeepLogic>::Replace(shown);
    }
};

// The logic of the free game, in which wilds stay where they have landed. The cells that they cover count as wilds.
template <class Machine> class StuckKeepsLogic : public StuckWildsLogic<Machine> {
public:
    using StuckWildsLogic<Machine>::StuckWildsLogic;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn()) StuckWildsLogic<Machine>::Replace(shown);
    }
};

// A reel whose wilds look different at each level of the side bet. The wilds on its strip keep the look of the level at which the machine
// was opened. Those that lie over its cells show the present level.
class WalkingKeepsReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index, const ReelStrip& strip) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

private:
    std::string targetWildSymbolId;

    FIELDS(WalkingKeepsReelView, BaseReelView)
};

// The view of a machine on which the player collects symbols for a bonus game, and on which wilds also walk down the reels, one row with
// each spin. In the bonus game they don't walk.
class WalkingKeepsMachineView : public WithWalkingWilds<PlayOrKeepMachineView> {
protected:
    bool AreWildsWalking() const override { return Base::AreWildsWalking() && !UseBonusReels(); }
    // Animates only the wilds in the top row, as only these are new. The others have walked down from there.
    void OnWildsShown(const SymbolViews& shown) override { Play(InTopRow(shown), "Appear", "WWAppear1SoundId"); }
    static SymbolViews InTopRow(const SymbolViews& views);

    FIELDS(WalkingKeepsMachineView, WithWalkingWilds<PlayOrKeepMachineView>)
};

}
