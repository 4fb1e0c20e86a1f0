#pragma once
#include "framework/core/time/Latch.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/hud/stats/BalanceCounter.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor {
class Label;
}
namespace Com::Velquor::Pelmont {
class BaseCountEvent;
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class DooberTargetView;

// The player's coins, gems and level in the top bar. The counters are right by themselves: see BalanceCounter and Withheld.
class PlayerStatsView : public BaseViewComponent {
public:
    // The value of `byAmount` that stands for all that the game has won.
    static constexpr std::int64_t ToBalance = -1;

    // The counters of the screen that the player is on: the last ones made or resumed that are not suspended. Empty when there are none.
    static Ref<PlayerStatsView> Current();

    // A game pays before it shows: what it wins (PlayerStatsEvent::OnWinPaid) is withheld until it counts that up here, in coins or chips.
    // It may take back an amount that it counts up later.
    virtual void AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t byAmount = ToBalance);
    // Completes both counts.
    void KillUpdateTween();
    // Reads all again, and counts up all that a game has won.
    virtual void Refresh();

    virtual std::int64_t RegularCurrency() const;
    std::int64_t GetCurrentDisplayedRegularCurrency() const { return coins.Shown(); }
    std::int64_t GetCurrentDisplayedInvitationalCurrency() const { return chips.Shown(); }

    // Shows coins where chips stand in their place, while coins are on their way. The chips return a moment after the last hold's end.
    [[nodiscard]] Latch::Hold KeepCoinsInSight();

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

    virtual void OnPremiumCurrencyChange();
    virtual void OnXPChange();
    virtual void OnLoyaltyFragmentsChange();
    virtual void OnGameModeChanged();

    Ref<Label> coinsText, gemsText, levelText, levelProgressText, invitationalChipsText;
    Ref<BaseProgressBar> gemsProgressBar, levelProgressBar;

private:
    void OnLateUpdate() override;
    void Listen(bool isOn);
    void ShowBalances(float seconds);
    void OnWinPaid(const BaseCountEvent& win);
    void OnCannotAffordSpin();

    BalanceCounter coins, chips;
    Ptr<Withheld> coinsWon, chipsWon;
    Latch coinsInSight{{this, [this] { CallAfter(1, {this, &PlayerStatsView::OnGameModeChanged}); }}};
    std::int64_t shownGems = 0;

    Ref<DooberTargetView> coinDooberTarget, chipDooberTarget;
    List<Ref<BaseTooltip>> lowCoinsTooltips;
    List<Ref<SceneObject>> hiddenWhileInInvitational, visibleWhileInInvitational;

    OPTIONAL(levelProgressText, lowCoinsTooltips, invitationalChipsText, hiddenWhileInInvitational, visibleWhileInInvitational)
    FIELDS(PlayerStatsView, BaseViewComponent, coinsText, gemsText, gemsProgressBar, levelText, levelProgressBar, levelProgressText,
           coinDooberTarget, chipDooberTarget, lowCoinsTooltips, invitationalChipsText, hiddenWhileInInvitational,
           visibleWhileInInvitational)
};

}
