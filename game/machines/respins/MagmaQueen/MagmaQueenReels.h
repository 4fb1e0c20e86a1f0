#pragma once
#include "framework/ui/animation/TweenStepSequencer.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::MagmaQueen {

// Any symbol. An ember with a cashpot doesn't say which one until that is revealed. A wild of the free games shows its multiplier.
class MagmaQueenReelSymbolView : public BaseRespinReelSymbolView {
public:
    bool IsValidComponent() override { return (!isWildSymbolWithMultiplier || multiplierTextOnWildSymbol) && Base::IsValidComponent(); }
    void OnReturnedToPool() override;

    void SetDisplayedRespinSymbolValue(const std::string& text) override;
    bool IsCashpotHidden() const { return !hiddenCashpot.empty(); }
    // Lets the ember pulse while the light chooses its cashpot.
    void ToggleAwaiting(bool isAwaiting);
    // Reveal the cashpot: in the respins by its name, on the reels by the amount that it pays.
    void StartCashpotTextRevealSeq();
    void StartNonRespinCashpotTextRevealSeq(const std::string& amount);

    bool IsWildSymbol() const { return isWildSymbol; }
    bool IsWildSymbolWithMultiplier() const { return isWildSymbolWithMultiplier; }
    bool IsMultiplierSymbol() const { return isMultiplierSymbol; }
    void AnimateWildSymbolWithNewMultiplierText(int from, int to);

private:
    // Fades out the label, calls `change`, and fades it in again. Each fade takes `seconds`.
    void ChangeText(const Ref<Label>& label, float delay, float seconds, float pause, const Delegate<void()>& change);

    TweenStepSequencer animationSequence;
    std::string hiddenCashpot;

    bool isWildSymbol = false, isWildSymbolWithMultiplier = false;
    // A flame, which raises the multiplier of the wilds.
    bool isMultiplierSymbol = false;
    Ref<Label> multiplierTextOnWildSymbol;

    OPTIONAL(multiplierTextOnWildSymbol)
    FIELDS(MagmaQueenReelSymbolView, BaseRespinReelSymbolView, isWildSymbol, isWildSymbolWithMultiplier, isMultiplierSymbol,
           multiplierTextOnWildSymbol)
};

using ReelSymbols = List<Ref<MagmaQueenReelSymbolView>>;

// If one wild on the reel wins, all wilds on it are animated.
class MagmaQueenReelView : public BaseRespinReelView {
public:
    void HighlightSymbol(int index, std::string_view color = {}, float opacity = 1) override;
    // Shows the change of the multiplier on the reel's lowest wild.
    void AnimateWildMultiplierSymbol(int from, int to);
    ReelSymbols Symbols() const;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(MagmaQueenReelView, BaseRespinReelView)
};

}
