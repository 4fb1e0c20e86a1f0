#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SavannaHunt/SavannaHuntSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SavannaHunt {

MACHINE(SavannaHunt, BaseFreeGameLogicController)

// Five plain reels with a free game, which can also be bought.
class SavannaHuntMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }
    std::string IncrementLoopId() const override { return {}; }

protected:
    List<List<int>> NonWinIndecisGroups() const override { return {{0, 0, 0, 0, 0}, {3, 3, 3, 3, 10}, {13, 13, 13, 11, 6}}; }

    FIELDS(SavannaHuntMachineView, BaseSlotsMachineView)
};

// Lets the jackpot symbols of all reels celebrate together, with one sound.
class SavannaHuntResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    std::string IncrementStopSoundId() const override { return parentMachineView->OwnSetting("IncrementStopSoundId"); }

protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override {
        const auto jackpot = GameEngine::GetVO<SlotSymbolVO>(parentMachineView->OwnSetting("JackpotSymbol"));
        for (const auto& reel : CurrentReels())
            for (const auto& symbol : reel->GetDisplayedSymbols(jackpot)) {
                symbol->ToggleAnimation(isAnimated);
                symbol->ToggleHighlight(showHighlight);
            }
        if (isAnimated && playAudio) PlayJackpotSounds(jackpot->SymbolSoundId);
    }

    FIELDS(SavannaHuntResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(SavannaHuntMachineView)
COMPONENT(SavannaHuntResultsRenderer)

}
