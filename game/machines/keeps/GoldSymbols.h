#pragma once
#include "framework/core/extensions/StringExtensions.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// Golden symbols pay twice as much as plain ones. Each level of the side bet turns one more symbol to gold. The setting "GoldSymbolsArrStr"
// lists these symbols by level. Its first entry, for level 0, is only a picture for the control of the side bet.
template <class Mode> class WithGoldSymbols : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        const int level = StringExtensions::TrimSplit(this->OwnSetting("GoldSymbolsArrStr"), '&').IndexOf(shown.Id());
        if (level > 0 && level <= this->AdditionalBetIndex()) shown.As(shown.Id() + "_G");
    }
};

// In the free game, one symbol can fill whole reels. Full reels that follow each other from the left sparkle, each with a higher note.
class GoldMachineView : public PlayOrKeepMachineView {
protected:
    void StartSpin() override;
    void OnReelStopped(Ref<BaseReelView> reelView) override;

private:
    RisingScale scale;
    int fullReels = 0;

    std::string fillingSymbolId;
    Ptr<Template> fullReelBurst;

    FIELDS(GoldMachineView, PlayOrKeepMachineView, fillingSymbolId, fullReelBurst)
};

// Highlights the golden symbols that have won a jackpot.
class GoldSymbolsRenderer : public PlayOrKeepResultsRenderer {
protected:
    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override;

    FIELDS(GoldSymbolsRenderer, PlayOrKeepResultsRenderer)
};

}
