#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Animates all symbols listed in `symbolSettings` together, with the sound of the first in that list.
class JackpotSymbolsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    bool IsValidComponent() override { return !symbolSettings.IsEmpty() && Base::IsValidComponent(); }

protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override;

private:
    // The names of the settings that hold the jackpot symbols' ids, without the machine's title.
    List<std::string> symbolSettings;
    bool withWilds = false;

    FIELDS(JackpotSymbolsRenderer, BaseSlotSymbolsResultRenderer, symbolSettings, withWilds)
};

}
