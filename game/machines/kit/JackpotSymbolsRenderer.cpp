#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Lets the jackpot symbols of all reels celebrate together, with the sound of the first.
class JackpotSymbolsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    bool IsValidComponent() override { return !symbolSettings.IsEmpty() && Base::IsValidComponent(); }

protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override {
        auto symbols =
            symbolSettings.Select([&](const auto& name) { return GameEngine::GetVO<SlotSymbolVO>(parentMachineView->OwnSetting(name)); });
        if (withWilds) symbols.AddRange(parentMachineView->ActiveSlotsConfigVO()->WildSymbolsVOs());
        for (const auto& reel : CurrentReels())
            for (const auto& symbol : symbols)
                for (const auto& view : reel->GetDisplayedSymbols(symbol)) {
                    view->ToggleAnimation(isAnimated);
                    view->ToggleHighlight(showHighlight);
                }
        if (const std::string& sound = symbols.First()->SymbolSoundId; isAnimated && playAudio && !sound.empty()) PlayJackpotSounds(sound);
    }

private:
    // The machine's settings that name the symbols, without its title.
    List<std::string> symbolSettings;
    bool withWilds = false;

    FIELDS(JackpotSymbolsRenderer, BaseSlotSymbolsResultRenderer, symbolSettings, withWilds)
};

COMPONENT(JackpotSymbolsRenderer)

}
