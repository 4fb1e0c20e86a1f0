#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"
#include "game/machines/picks/TaikoMax/TaikoMaxSettings.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::TaikoMax {

MACHINE(TaikoMax, TaikoMaxBaseGameLogicController, TaikoMaxFreeGameLogicController)

// Plays the sound of a drum when the reel stops with one or more drums, the wilds.
class TaikoMaxReelView : public BaseReelView {
protected:
    void OnBounceDownComplete() override {
        const std::string drum = GameSettings().TaikoMaxWildSymbolId();
        if (CurrentResultSymbols().Any([&](const auto& view) { return view->SymbolId() == drum; }))
            AudioUtils::PlayAudioClip(GameSettings().TaikoMaxDrumHitSoundId());
        Base::OnBounceDownComplete();
    }

    FIELDS(TaikoMaxReelView, BaseReelView)
};

// Says which symbols are celebrated when they have won a feature. For the jackpot pick, these are all wilds. For free spins, they are the
// scatters. On the second and the third reel, wilds can take the scatter's place: if such a reel has no scatter, its wilds are celebrated.
class TaikoMaxResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    SymbolViews FeatureSymbols() const override {
        const BaseSlotsMachineView& machine = *parentMachineView;
        const bool isPickWon = machine.IsInStandardGame() && machine.Data<TaikoMaxSlotDataSTO>()->IsJackpotTriggered;
        const bool areSpinsWon = !isPickWon || machine.IsFreeGameTriggered();
        const auto isScatter = [](const auto& symbol) { return symbol->IsScatterSymbol(); };
        const auto standsIn = [&](const Ref<BaseReelView>& reel) {
            return (reel->ReelNumber() == 1 || reel->ReelNumber() == 2) && !reel->CurrentResultSymbols().Any(isScatter);
        };
        return ResultSymbols(machine.Reels()).Where([&](const auto& symbol) {
            if (isScatter(symbol)) return areSpinsWon;
            const bool isWild = machine.ActiveSlotsConfigVO()->WildSymbolsVOs().Contains(symbol->SymbolVO());
            return isWild && (isPickWon || standsIn(symbol->OwnerReelView()));
        });
    }

    FIELDS(TaikoMaxResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(TaikoMaxReelView)
COMPONENT(TaikoMaxResultsRenderer)

}
