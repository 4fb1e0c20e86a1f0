#pragma once
#include "game/machines/wilds/SkyTalon/SkyTalonLogic.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SkyTalon {

// A reel. If lightning strikes one of the reels, the player wins a respin. In this respin, the struck reel shows only wilds, and the others
// hold some of their symbols.
class SkyTalonReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        const auto logic = ActiveController();
        const auto data = logic->Data<SkyTalonSlotDataSTO>();
        if (data->Run().left < 1) Covers().TurnAway();
        if (!data->IsRespin || data->RespinReelIndex != ReelNumber())
            return Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
        const ReelStrips ordinary = logic->GetPositionReelsSymbols(logic->SlotsConfigVO()->ReelSetsVOs().First()->Id);
        Base::Spin(result, ordinary[ReelNumber()], extendTimeByMS, stopSoundId);
    }

    void UpdateStickySymbols() {
        const auto data = ActiveController()->Data<SkyTalonSlotDataSTO>();
        if (data->RespinReelIndex < 0 || data->RespinReelIndex == ReelNumber()) return;
        for (const auto& held : data->StuckSymbolsInfo)
            if (held && held->Col == ReelNumber()) Covers().Stick(held->Row, held->Id);
    }

    FIELDS(SkyTalonReelView, BaseReelView)
};

// A spin that wins a respin shows no wins. They are shown after the respin.
class SkyTalonResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    bool HasWins() const override { return Logic()->Run().left < 1 && Base::HasWins(); }

    FIELDS(SkyTalonResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// At the start of a free game, lightning turns one reel after another into a taller one. The animation calls these functions for each reel
// and at its end.
class SkyTalonBaseMachineFitView : public BaseViewComponent {
public:
    void FlashExtendedReel(int reelNumber) {
        if (reelNumber < 0) OnReelExtensionAnimationComplete();
        else onReelExtended(reelNumber);
    }
    void OnReelExtensionAnimationComplete() { std::exchange(onComplete, {})(); }

    Delegate<void(int)> onReelExtended;
    Delegate<void()> onComplete;

    CALLS(SkyTalonBaseMachineFitView, FlashExtendedReel, OnReelExtensionAnimationComplete)
    FIELDS(SkyTalonBaseMachineFitView, BaseViewComponent)
};

}
