#pragma once
#include "engine/animation/Tween.h"
#include "framework/core/services/IGameService.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"
#include "game/casino/logic/LowerBet.h"

#include <optional>

namespace Com::Velquor {
class Animator;
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsBettingView;
class BaseSlotsMachineView;
struct SlotsConfigVO;

using SlotsBettingChangeDelegate = Delegate<void(Ref<BaseSlotsBettingView>)>;
using MinBettGetter = Delegate<std::int64_t()>;
// Says whether the player may choose the bet with this index.
using BetLock = Delegate<bool(int)>;

// Shows the bet, with a plus and a minus button. They step through the machine's bet multipliers or, if it has none, change the bet by
// `ante`.
class BaseSlotsBettingView : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> machineView, Ptr<Corvane::SlotsConfigVO> slotConfigVo, std::int64_t betMultiplier,
                  MinBettGetter minBettGetter, std::int64_t maxBet, std::int64_t ante, bool enablePlayerLevelCheck);
    // Offers other bets than the machine's usual ones, as in a tournament. Without `isOpen`, the player's level decides which of them he
    // may choose.
    void OfferBets(List<std::int64_t> multipliers, BetLock isOpen = {});
    const List<std::int64_t>& Multipliers() const { return multipliersList; }
    // Call this after Populate, which removes all callbacks.
    void AddBettingChangeCallback(SlotsBettingChangeDelegate callback) { onBettingChangeDelegates.Add(std::move(callback)); }
    void ToggleActive(bool isActive);

    void ChangeBet(int direction);
    // Takes the next higher bet multiplier (1) or the next lower one (-1). With 0 it only computes the bet anew, as after an extra bet was
    // switched on.
    void ChangeBetByMultiplier(int direction);
    void ChangeBetByAnte(int direction);
    // A lower bet, without any extra bet, for a player who can't pay the present one.
    BetStep LowerBet() const;
    void TakeLowerBet();
    void CheckButtonBounds();
    void InvokeBettingCallbacks() { onBettingChangeDelegates(this); }
    void ShowNoResourcesPopup();

    std::int64_t CurrentBet() const { return currentBet; }
    void SetCurrentBet(std::int64_t value);
    std::int64_t CurrentBetMultiplier() const { return currentBetMultiplier; }
    std::int64_t MinBet() const { return minBettGetter(); }
    const Ptr<Corvane::SlotsConfigVO>& SlotConfigVO() const { return slotConfigVO; }
    const Ref<BaseSlotsMachineView>& MachineView() const { return machineView; }
    bool IsBettingControlsActive() const { return isBettingControlsActive; }

protected:
    void OnComponentReady() override;

private:
    std::int64_t PlainMinBet() const;
    bool IsUnlocked(int betLevelIndex) const;
    void OnBetButtonClick(int direction);
    void OnAdditionalBetIndexChanged();
    // If an extra bet has raised the minimum, tells the player what a spin now costs. If he can't change the bet yet, the message waits
    // until he can.
    void TellOfHigherBet();
    void TellOfBet(const char* key);
    // Called when the player presses the greyed-out plus: says which level opens the next bet, or that there is no higher one.
    void TellOfLockedBet();

    Listeners<Ref<BaseSlotsBettingView>> onBettingChangeDelegates;
    MinBettGetter minBettGetter;
    List<std::int64_t> multipliersList;
    BetLock isBetOpen;
    Ptr<Corvane::SlotsConfigVO> slotConfigVO;
    Ref<BaseSlotsMachineView> machineView;
    std::int64_t currentBet = 0, currentBetMultiplier = 0, maxBet = 0, ante = 0;
    // The minimum bet at the last call of `TellOfHigherBet`, which tells the player if it has risen since then.
    std::optional<std::int64_t> knownMinBet;
    Tween countingBet;
    bool enablePlayerLevelCheck = false, isBettingControlsActive = false;

    Ref<Label> betNumberText;
    Ref<Button> betUpButton, betDownButton;
    // These three show messages about the bet, and are null on a screen without extra bets. Both animators need the trigger "Jump".
    Ref<Animator> betAnimator, higherBetAnimator;
    Ref<Label> higherBetText;

    OPTIONAL(betAnimator, higherBetAnimator, higherBetText)
    FIELDS(BaseSlotsBettingView, BaseViewComponent, betNumberText, betUpButton, betDownButton, betAnimator, higherBetAnimator,
           higherBetText)
};

}
