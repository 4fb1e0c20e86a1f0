#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Lets the jackpot symbols of all reels celebrate together, with the sound of the first.
class JackpotSymbolsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    bool IsValidComponent() override { return !symbolSettings.IsEmpty() && Base::IsValidComponent(); }

protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override;

private:
    // The machine's settings that name the symbols, without its title.
    List<std::string> symbolSettings;
    bool withWilds = false;

    FIELDS(JackpotSymbolsRenderer, BaseSlotSymbolsResultRenderer, symbolSettings, withWilds)
};

}
