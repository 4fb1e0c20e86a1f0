#pragma once
#include "engine/animation/Tween.h"
#include "framework/core/time/Latch.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Label;
}
namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class DooberTargetView;

// The player's coins, gems and level in the top bar. The counters follow the player's state, unless a feature takes the coins over:
// it switches the automatic update off, rolls the counter itself, and switches it on again.
class PlayerStatsView : public BaseViewComponent {
public:
    // As `byAmount` it means: roll from the number shown to the stored balance.
    static constexpr std::int64_t ToBalance = -1;

    // The counters of the screen that the player is on: the last ones made or resumed that are not suspended. Empty when there are none.
    static Ref<PlayerStatsView> Current();
    // The current view's coins and gems stay as they are shown while the hold lasts, whatever the automatic update is set to meanwhile.
    [[nodiscard]] static Latch::Hold Freeze();
    bool IsFrozen() const { return freeze.IsHeld(); }
    // The gems alone, for some that are flying to their counter.
    [[nodiscard]] static Latch::Hold FreezeGems();

    virtual void Refresh();
    // A currency has one roll at a time: a new one completes the running one, whose callback is called.
    virtual Tween AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t byAmount = ToBalance,
                                      Delegate<void()> onComplete = {});
    virtual Tween AnimateRegularCurrencyUpdate(float duration, std::int64_t byAmount = ToBalance, Delegate<void()> onComplete = {});
    virtual Tween AnimateInvitationalCurrencyUpdate(float duration, std::int64_t byAmount = ToBalance, Delegate<void()> onComplete = {});
    // Counts up coins that the player has got, but none that the counter shows already.
    Tween CountUp(float duration, std::int64_t coins, Delegate<void()> onComplete = {});
    // Completes both rolls.
    void KillUpdateTween();
    // The counter shows so many coins less than the player has: an unfinished game will count them up when it ends.
    void HoldBack(std::int64_t coins);
    // Coins that the player has, but that a message has yet to bring.
    void LeaveOut(Delegate<std::int64_t()> coins) { untoldCoins = std::move(coins); }
    std::int64_t CoinsToShow() const;

    virtual std::int64_t RegularCurrency() const;
    virtual std::int64_t InvitationalCurrency() const;
    std::int64_t GetCurrentDisplayedRegularCurrency() const { return shownCoins; }
    virtual std::int64_t GetCurrentDisplayedInvitationalCurrency() const;

    bool IsRegularCurrencyAutoUpdate() const { return isRegularCurrencyAutoUpdate; }
    void ToggleRegularCurrencyAutoUpdate(bool isAutoUpdate, bool killAnimation = true);
    // Whether a change of balance rolls the counter instead of setting it.
    bool IsTweenUpdateMode() const { return isTweenUpdateMode; }
    void ToggleTweenUpdate(bool isOn) { isTweenUpdateMode = isOn; }
    // Whether the counter shows the balance by itself, and nobody has to roll it.
    bool IsFollowing() const { return isRegularCurrencyAutoUpdate && !takeover.IsHeld() && !freeze.IsHeld(); }
    // Changes of a balance don't reach the counter while it lasts. Unlike the automatic update, several may take it over at a time.
    [[nodiscard]] Latch::Hold TakeOver(bool killAnimation = true);
    // For coins on their way. Where chips stand in the place of the coins, these are shown until a moment after the last hold's end.
    [[nodiscard]] Latch::Hold KeepCoinsInSight();
    // For an offer that rolls the counter itself.
    void PauseStorePurchaseEvents() { ListenToPurchases(false); }
    void ResumeStorePurchaseEvents() { ListenToPurchases(true); }

    virtual void RegisterListeners() { Listen(true); }
    virtual void UnregisterListeners() { Listen(false); }
    void Suspend();
    void Resume();

    const Ref<DooberTargetView>& CoinDooberTarget() const { return coinDooberTarget; }
    const Ref<DooberTargetView>& ChipDooberTarget() const { return chipDooberTarget; }

protected:
    bool IsValidComponent() override;
    void OnComponentReady() override;
    void OnComponentDestroyed() override { Suspend(); }

    virtual void OnRegularCurrencyChange();
    virtual void OnPremiumCurrencyChange();
    virtual void OnLevelUp() {}
    virtual void OnXPChange();
    virtual void OnLoyaltyFragmentsChange();
    virtual void OnInvitationalCurrencyChanged();
    virtual void OnGameModeChanged();
    virtual void OnPurchaseRequestEvent();
    virtual void OnPurchaseSuccessEvent();

    Ref<Label> coinsText, gemsText, levelText, levelProgressText, invitationalChipsText;
    Ref<BaseProgressBar> gemsProgressBar, levelProgressBar;

private:
    void OnLateUpdate() override;
    void ShowCoins(std::int64_t coins);
    void Listen(bool isOn);
    void ListenToBalances(bool isOn);
    void ListenToPurchases(bool isOn);
    void OnPurchaseOver();
    void FollowChips();
    void OnCannotAffordSpin();

    Latch freeze{Delegate<void()>()}, gemFreeze{Delegate<void()>()}, takeover{Delegate<void()>()};
    Latch coinsInSight{{this, [this] { CallAfter(1, {this, &PlayerStatsView::OnGameModeChanged}); }}};
    Latch::Hold purchase;
    Tween regularCurrencyTweener, invitationalCurrencyTweener;
    std::int64_t shownCoins = 0, shownGems = 0, coinsAtRoll = 0, heldBack = 0;
    Delegate<std::int64_t()> untoldCoins;
    bool isTweenUpdateMode = false, isRegularCurrencyAutoUpdate = true;

    Ref<DooberTargetView> coinDooberTarget, chipDooberTarget;
    List<Ref<BaseTooltip>> lowCoinsTooltips;
    List<Ref<SceneObject>> hiddenWhileInInvitational, visibleWhileInInvitational;

    OPTIONAL(levelProgressText, lowCoinsTooltips, invitationalChipsText, hiddenWhileInInvitational, visibleWhileInInvitational)
    FIELDS(PlayerStatsView, BaseViewComponent, coinsText, gemsText, gemsProgressBar, levelText, levelProgressBar, levelProgressText,
           coinDooberTarget, chipDooberTarget, lowCoinsTooltips, invitationalChipsText, hiddenWhileInInvitational,
           visibleWhileInInvitational)
};

}
