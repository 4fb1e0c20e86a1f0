#pragma once
#include "framework/core/extensions/StringExtensions.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// Each level of the side bet turns one more symbol to gold. The setting "GoldSymbolsArrStr" lists them by level; its first entry is only
// the picture of the plain game.
template <class Mode> class WithGoldSymbols : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        const int level = StringExtensions::TrimSplit(this->OwnSetting("GoldSymbolsArrStr"), '&').IndexOf(shown.Id());
        if (level > 0 && level <= this->AdditionalBetIndex()) shown.As(shown.Id() + "_G");
    }
};

// In the free game one of the machine's symbols fills whole reels. Each full reel from the left, where they win, sparkles on a higher note.
class GoldMachineView : public PlayOrKeepMachineView {
protected:
    void StartSpin() override;
    void OnReelStopped(Ref<IReelView> reelView) override;

private:
    RisingScale notes;
    int fullReels = 0;

    std::string fillingSymbolId;
    Ptr<Template> fullReelBurst;

    FIELDS(GoldMachineView, PlayOrKeepMachineView, fillingSymbolId, fullReelBurst)
};

// Lights the golden symbols that have won a jackpot.
class GoldSymbolsRenderer : public PlayOrKeepResultsRenderer {
protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override;

    FIELDS(GoldSymbolsRenderer, PlayOrKeepResultsRenderer)
};

}
