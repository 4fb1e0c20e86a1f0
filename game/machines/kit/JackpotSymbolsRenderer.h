#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// When a jackpot is won, animates all jackpot symbols on the reels together. `symbolSettings` lists them. The sound is that of the first
// one.
class JackpotSymbolsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    bool IsValidComponent() override { return !symbolSettings.IsEmpty() && Base::IsValidComponent(); }

protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override;

private:
    // The settings with the jackpot symbols' ids, such as "JackpotSymbolId". The machine's title is put before them.
    List<std::string> symbolSettings;
    bool withWilds = false;

    FIELDS(JackpotSymbolsRenderer, BaseSlotSymbolsResultRenderer, symbolSettings, withWilds)
};

}
