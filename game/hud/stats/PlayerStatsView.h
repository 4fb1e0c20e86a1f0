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

// The player's coins, gems and level in the top bar. The counters follow his balances by themselves, except for amounts that a `Withheld`
// object keeps back.
class PlayerStatsView : public BaseViewComponent {
public:
    // The counters on the present screen: the view that was made or resumed last and isn't suspended. Null if there is none.
    static Ref<PlayerStatsView> Current();

    // Lets the counter count up to the wins that it has left out so far, as the machine had to show them first. It still leaves out
    // `unseen`, the part that the machine shows later.
    virtual void AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t unseen = 0);
    // Ends the counting of coins and chips, and shows the final numbers.
    void KillUpdateTween();
    // Shows the present balances, and adds the wins that were held back until now.
    virtual void Refresh();

    // The number that the coin counter shows once it has counted up.
    virtual std::int64_t CoinsToShow() const;
    std::int64_t GetCurrentDisplayedRegularCurrency() const { return coins.Shown(); }

    // Keeps the coin counter visible until a moment after the last returned hold is released, so that coins can fly to it. In an
    // invitational, which is played for chips, the counter of chips otherwise replaces it.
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

    // Wins that have been paid, but that the counter hasn't counted up yet.
    Ptr<Withheld> coinsWon, chipsWon;
    Ref<Label> coinsText, gemsText, levelText, levelProgressText, invitationalChipsText;
    Ref<BaseProgressBar> gemsProgressBar, levelProgressBar;

private:
    void OnLateUpdate() override;
    void Listen(bool isOn);
    void ShowBalances(float seconds);
    void OnWinPaid(const BaseCountEvent& win);
    void OnCannotAffordSpin();

    BalanceCounter coins, chips;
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
