#pragma once
#include "framework/ui/animation/TweenStepSequencer.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::MagmaQueen {

// A symbol on the reels or the respin grid. An ember, the respin symbol, can hold one of four special prizes, the cashpots, and hides which
// one until it is revealed. In the free games, a wild shows its multiplier.
class MagmaQueenReelSymbolView : public BaseRespinReelSymbolView {
public:
    bool IsValidComponent() override { return (!isWildSymbolWithMultiplier || multiplierTextOnWildSymbol) && Base::IsValidComponent(); }
    void OnReturnedToPool() override;

    void SetDisplayedRespinSymbolValue(const std::string& text) override;
    bool IsCashpotHidden() const { return !hiddenCashpot.empty(); }
    // Lets the ember pulse while a light runs over the cashpots to choose one.
    void ToggleAwaiting(bool isAwaiting);
    // For an ember on the respin grid: shows which cashpot, one of four prizes, it has won, by writing the prize's name on it.
    void StartCashpotTextRevealSeq();
    // For an ember on the reels: writes on it `amount`, the coins that its prize pays.
    void StartNonRespinCashpotTextRevealSeq(const std::string& amount);

    bool IsWildSymbol() const { return isWildSymbol; }
    bool IsWildSymbolWithMultiplier() const { return isWildSymbolWithMultiplier; }
    bool IsMultiplierSymbol() const { return isMultiplierSymbol; }
    void AnimateWildSymbolWithNewMultiplierText(int from, int to);

private:
    // After `delay` seconds, fades out the label, waits for `pause` seconds, calls `change`, and fades the label in again. Each fade takes
    // `seconds`.
    void ChangeText(const Ref<Label>& label, float delay, float seconds, float pause, const Delegate<void()>& change);

    TweenStepSequencer animationSequence;
    std::string hiddenCashpot;

    bool isWildSymbol = false, isWildSymbolWithMultiplier = false;
    // Whether this is a flame, which raises the multiplier of the wilds.
    bool isMultiplierSymbol = false;
    Ref<Label> multiplierTextOnWildSymbol;

    OPTIONAL(multiplierTextOnWildSymbol)
    FIELDS(MagmaQueenReelSymbolView, BaseRespinReelSymbolView, isWildSymbol, isWildSymbolWithMultiplier, isMultiplierSymbol,
           multiplierTextOnWildSymbol)
};

using ReelSymbols = List<Ref<MagmaQueenReelSymbolView>>;

// A reel that animates all its wilds together as soon as one of them wins.
class MagmaQueenReelView : public BaseRespinReelView {
public:
    void HighlightSymbol(int index, std::string_view color = {}, float opacity = 1) override;
    // Shows on the lowest wild of the reel by how much wilds multiply a win, and how that number rises from `from` to `to`.
    void AnimateWildMultiplierSymbol(int from, int to);
    ReelSymbols Symbols() const;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(MagmaQueenReelView, BaseRespinReelView)
};

}
