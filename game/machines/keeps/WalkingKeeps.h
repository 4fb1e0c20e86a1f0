#pragma once
#include "game/machines/keeps/CollectionSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/machines/kit/walking/WalkingWildsMachine.h"

// The machines of the family whose wilds walk.
namespace Com::Velquor::Corvane {

// The base game of such a machine. Its covers count as wilds, but don't change what is drawn on the strips, which is the reels' matter.
template <class Machine> class WalkingKeepsLogic : public WalkingWildsLogic<Machine, PlayOrKeepLogic> {
public:
    using WalkingWildsLogic<Machine, PlayOrKeepLogic>::WalkingWildsLogic;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn() && !this->IsBonusSpin()) WalkingWildsLogic<Machine, PlayOrKeepLogic>::Replace(shown);
    }
};

// The same for a free game, where the wilds are stuck.
template <class Machine> class StuckKeepsLogic : public StuckWildsLogic<Machine> {
public:
    using StuckWildsLogic<Machine>::StuckWildsLogic;

protected:
    void Replace(Shown& shown) const override {
        if (!shown.IsDrawn()) StuckWildsLogic<Machine>::Replace(shown);
    }
};

// Its strip shows the wild of the level at which the machine was loaded; those that cover it follow the side bet.
class WalkingKeepsReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index, const ReelStrip& strip) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

private:
    std::string targetWildSymbolId;

    FIELDS(WalkingKeepsReelView, BaseReelView)
};

// The wilds rest in the bonus game.
class WalkingKeepsMachineView : public WithWalkingWilds<PlayOrKeepMachineView> {
protected:
    bool AreWildsWalking() const override { return Base::AreWildsWalking() && !UseBonusReels(); }
    // Only wilds in the top row have just come in.
    void OnWildsShown(const SymbolViews& shown) override { Play(InTopRow(shown), "Appear", "WWAppear1SoundId"); }
    static SymbolViews InTopRow(const SymbolViews& views);

    FIELDS(WalkingKeepsMachineView, WithWalkingWilds<PlayOrKeepMachineView>)
};

}
