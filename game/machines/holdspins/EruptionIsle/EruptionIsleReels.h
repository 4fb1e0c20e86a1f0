#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSlotDataSTO.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane::EruptionIsle {

class EruptionIsleMachineView;

// A symbol of this machine. A lava ball, or a block of them, shows its value, and an opal its multiplier.
class EruptionIsleReelSymbolView : public BaseReelSymbolComponent {
public:
    // Animates the symbol, unless it is a volcano. Volcanoes are animated with `ForceToggleAnimation`, when they throw something or win
    // free spins.
    void ToggleAnimation(bool animating) override;
    void ForceToggleAnimation(bool animating) { Base::ToggleAnimation(animating); }
    void ToggleSymbolDimmer(bool isDimmed);

    void SetLavaBallText(std::string_view text);
    const Ref<Label>& LavaBallText() const { return lavaBallText; }
    const Ref<Animator>& TextAnimator() const { return textAnimator; }
    void ShowMark(std::int64_t multiplier) override;
    void OnReturnedToPool() override;

    Ptr<EruptionIsleBlockSymbol> BlockInfo;

private:
    Ref<Label> wildMultiplierText, lavaBallText;
    Ref<Animator> textAnimator;

    OPTIONAL(wildMultiplierText, lavaBallText, textAnimator)
    FIELDS(EruptionIsleReelSymbolView, BaseReelSymbolComponent, wildMultiplierText, lavaBallText, textAnimator)
};

// A reel of this machine. In the free game, wilds can be added over its symbols, as its `Covers()`. In the feature "Lock N Win" only lava
// balls count, so all other symbols are dimmed.
class EruptionIsleReelView : public BaseReelView {
public:
    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override;
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false) override;
    // Creates a lava ball that can be enlarged to cover several cells, where balls have joined into a block.
    Ref<EruptionIsleReelSymbolView> GenerateBlockSymbol();

protected:
    void OnBounceSequenceDone() override;

private:
    Ref<EruptionIsleMachineView> EruptionIsleMachine() const;
    List<Ref<EruptionIsleReelSymbolView>> LavaBalls() const;
    void TellLavaValues();

    FIELDS(EruptionIsleReelView, BaseReelView)
};

}
