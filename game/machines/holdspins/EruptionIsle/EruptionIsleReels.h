#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/holdspins/EruptionIsle/EruptionIsleSlotDataSTO.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane::EruptionIsle {

class EruptionIsleMachineView;

// Any symbol of the machine. A lava ball says what it is worth, also as a block of several cells, and an opal what it multiplies by.
class EruptionIsleReelSymbolView : public BaseReelSymbolComponent {
public:
    // The volcano keeps still in a win: it moves only when it throws something or has won the free spins.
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

// In Lock N Win everything on it but lava balls lies in the dark. Its covers are the wilds that a gem has added.
class EruptionIsleReelView : public BaseReelView {
public:
    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override;
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false) override;
    // Makes a symbol that lies over the reels as a block.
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
