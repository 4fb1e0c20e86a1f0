#pragma once
#include "framework/ui/animation/TweenStepSequencer.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::MagmaQueen {

// An ember with a cashpot in it keeps the secret which one until that is revealed. A wild of the free games says by how much it multiplies.
class MagmaQueenReelSymbolView : public BaseRespinReelSymbolView {
public:
    bool IsValidComponent() override { return (!isWildSymbolWithMultiplier || multiplierTextOnWildSymbol) && Base::IsValidComponent(); }
    void OnReturnedToPool() override;

    void SetDisplayedRespinSymbolValue(const std::string& text) override;
    bool IsCashpotHidden() const { return !hiddenCashpot.empty(); }
    // Its heart beats while its cashpot is drawn.
    void ToggleAwaiting(bool isAwaiting);
    // A revealed cashpot says its name in the respins, and on the reels what it pays.
    void StartCashpotTextRevealSeq();
    void StartNonRespinCashpotTextRevealSeq(const std::string& amount);

    bool IsWildSymbol() const { return isWildSymbol; }
    bool IsWildSymbolWithMultiplier() const { return isWildSymbolWithMultiplier; }
    bool IsMultiplierSymbol() const { return isMultiplierSymbol; }
    void AnimateWildSymbolWithNewMultiplierText(int from, int to);

private:
    // The old text goes and the new one comes, each in so many seconds.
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

// One wild in a win brings all wilds of its reel to life.
class MagmaQueenReelView : public BaseRespinReelView {
public:
    void HighlightSymbol(int index, std::string_view color = {}, float opacity = 1) override;
    // The lowest wild of the reel tells the new multiplier.
    void AnimateWildMultiplierSymbol(int from, int to);
    ReelSymbols Symbols() const;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(MagmaQueenReelView, BaseRespinReelView)
};

}
