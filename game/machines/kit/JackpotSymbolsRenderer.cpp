#include "game/machines/kit/JackpotSymbolsRenderer.h"

namespace Com::Velquor::Corvane {

COMPONENT(JackpotSymbolsRenderer)

void JackpotSymbolsRenderer::ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) {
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

}
