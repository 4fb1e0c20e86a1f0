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
// Whether the player has reached the bet of that index.
using BetLock = Delegate<bool(int)>;

// The bet and the two buttons that step it over the machine's multipliers. A machine without multipliers steps by its ante.
class BaseSlotsBettingView : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> machineView, Ptr<Corvane::SlotsConfigVO> slotConfigVo, std::int64_t betMultiplier,
                  MinBettGetter minBettGetter, std::int64_t maxBet, std::int64_t ante, bool enablePlayerLevelCheck);
    // For a guest whose room has bets of its own: see GuestOf. Without a lock, the player's level opens them as in the lobby.
    void OfferBets(List<std::int64_t> multipliers, BetLock isOpen = {});
    const List<std::int64_t>& Multipliers() const { return multipliersList; }
    // Call it after Populate, which forgets all listeners.
    void AddBettingChangeCallback(SlotsBettingChangeDelegate callback) { onBettingChangeDelegates.Add(std::move(callback)); }
    void ToggleActive(bool isActive);

    void ChangeBet(int direction);
    // Direction 0 prices the same multiplier anew.
    void ChangeBetByMultiplier(int direction);
    void ChangeBetByAnte(int direction);
    // The bet to offer to a player who can't pay his own. If an extra bet is on, this one is without it, and may be of the same step.
    BetStep LowerBet() const;
    void TakeLowerBet();
    void CheckButtonBounds();
    void InvokeBettingCallbacks() { onBettingChangeDelegates(this); }
    void ShowNoResourcesPopup();

    std::int64_t CurrentBet() const { return currentBet; }
    void SetCurrentBet(std::int64_t value);
    std::int64_t CurrentBetMultiplier() const { return currentBetMultiplier; }
    std::int64_t MinBet() const { return minBettGetter(); }
    std::int64_t MaxBet() const { return maxBet; }
    std::int64_t Ante() const { return ante; }
    const Ptr<Corvane::SlotsConfigVO>& SlotConfigVO() const { return slotConfigVO; }
    const Ref<BaseSlotsMachineView>& MachineView() const { return machineView; }
    bool IsBettingControlsActive() const { return isBettingControlsActive; }

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    std::int64_t PlainMinBet() const;
    bool IsUnlocked(int betLevelIndex) const;
    void OnBetButtonClick(int direction);
    void OnAdditionalBetIndexChanged();
    // Tells the player that an extra bet makes each spin dearer, also if it came with a purchase. It waits until he can change the bet.
    void TellOfHigherBet();
    void TellOfBet(const char* key);
    // A press on the grey plus tells which level opens the next bet, or that there is none.
    void TellOfLockedBet();

    Listeners<Ref<BaseSlotsBettingView>> onBettingChangeDelegates;
    MinBettGetter minBettGetter;
    List<std::int64_t> multipliersList;
    BetLock isBetOpen;
    Ptr<Corvane::SlotsConfigVO> slotConfigVO;
    Ref<BaseSlotsMachineView> machineView;
    std::int64_t currentBet = 0, currentBetMultiplier = 0, maxBet = 0, ante = 0;
    // The machine's minimum when the player could last change the bet.
    std::optional<std::int64_t> knownMinBet;
    Tween countingBet;
    bool enablePlayerLevelCheck = false, isBettingControlsActive = false;

    Ref<Label> betNumberText;
    Ref<Button> betUpButton, betDownButton;
    // Both animators have the trigger "Jump". A screen without side bets needs none of the three.
    Ref<Animator> betAnimator, higherBetAnimator;
    Ref<Label> higherBetText;

    OPTIONAL(betAnimator, higherBetAnimator, higherBetText)
    FIELDS(BaseSlotsBettingView, BaseViewComponent, betNumberText, betUpButton, betDownButton, betAnimator, higherBetAnimator,
           higherBetText)
};

}
