#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/picks/TaikoMax/TaikoMaxMachineView.h"
#include "game/machines/picks/TaikoMax/TaikoMaxSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::TaikoMax {

MACHINE(TaikoMax, TaikoMaxBaseGameLogicController, TaikoMaxFreeGameLogicController)

// Beats the drum once when it lands with drums.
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

// On the second and third reel a wild may stand in for the scatter.
class TaikoMaxResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    SymbolViews FeatureSymbols() const override {
        const List<Ptr<SlotSymbolVO>>& wilds = parentMachineView->ActiveSlotsConfigVO()->WildSymbolsVOs();
        SymbolViews symbols = Base::FeatureSymbols();
        for (const int reel : {1, 2}) {
            const SymbolViews& shown = parentMachineView->Reels()[reel]->CurrentResultSymbols();
            if (shown.Any([](const auto& symbol) { return symbol->IsScatterSymbol(); })) continue;
            symbols.AddRange(shown.Where([&](const auto& symbol) { return wilds.Contains(symbol->SymbolVO()); }));
        }
        return symbols;
    }

    FIELDS(TaikoMaxResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(TaikoMaxReelView)
COMPONENT(TaikoMaxResultsRenderer)

}
