#include "game/hud/stats/PlayerStatsView.h"

#include "engine/core/text/Parse.h"
#include "engine/core/values/Saturate.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/economy/EconomyConfigControllers.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/features/store/StoreContract.h"
#include "game/hud/doobers/DooberView.h"
#include "game/hud/stats/Withheld.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerStatsView)

namespace {

constexpr float BalanceRollSeconds = 1;

auto& listeningViews = *new List<Ref<PlayerStatsView>>;

Ptr<PlayerStatsTO> Stats() { return CorvaneEngine::PlayerStats()->PlayerStatsTO(); }

std::int64_t GemsToShow() { return Stats()->PremiumCurrency - Withheld::Of(GameSettings().PremiumCurrencyId()); }

std::int64_t NumberIn(const Ref<Label>& label) { return label ? Parse::Count(label->Text()) : 0; }

// A callback may start a further roll of the same counter, which must not run beside the one that the caller is about to start.
void CompleteRoll(Tween& roll) {
    for (int tries = 0; roll && tries < 8; ++tries) std::exchange(roll, {}).Kill(true);
}

float Fraction(std::int64_t part, double whole) { return whole >= 1 ? float(std::clamp(double(part) / whole, 0.0, 1.0)) : 1; }

}

Ref<PlayerStatsView> PlayerStatsView::Current() {
    listeningViews.RemoveAll([](const Ref<PlayerStatsView>& view) { return !view || view->OwnerSceneObject().IsBeingDestroyed(); });
    return listeningViews.At(listeningViews.Count() - 1);
}

Latch::Hold PlayerStatsView::Freeze() { return Current() ? Current()->freeze.Take() : nullptr; }
Latch::Hold PlayerStatsView::FreezeGems() { return Current() ? Current()->gemFreeze.Take() : nullptr; }

bool PlayerStatsView::IsValidComponent() {
    if (Base::IsValidComponent()) return true;
    GameEngine::LogError("Invalid component [{0}] please validate all required parameters are set", GetClass().Name());
    return false;
}

void PlayerStatsView::OnComponentReady() {
    RegisterListeners();
    if (CorvaneEngine::PlayerStats()) Refresh();
    for (const Ref<BaseTooltip>& tooltip : lowCoinsTooltips) tooltip->Populate({});
}

void PlayerStatsView::Suspend() {
    UnregisterListeners();
    KillUpdateTween();
}

void PlayerStatsView::Resume() {
    RegisterListeners();
    ListenToBalances(isRegularCurrencyAutoUpdate);
    Refresh();
}

void PlayerStatsView::Listen(bool isOn) {
    listeningViews.RemoveAll([this](const Ref<PlayerStatsView>& view) { return !view || view.Get() == this; });
    if (isOn) listeningViews.Add(this);

    ListenToBalances(isOn);
    ListenToPurchases(isOn);
    ToggleListener(isOn, PlayerStatsEvent::OnRequestForcePlayerStatsRefresh, {this, &PlayerStatsView::Refresh});
    for (const auto refresh : {&PlayerStatsView::OnXPChange, &PlayerStatsView::OnLoyaltyFragmentsChange})
        ToggleListener(isOn, BasePlayerStateEvent::OnStateUpdate, {this, refresh});
    ToggleListener(isOn, PlayerStatsEvent::OnLevelUp, {this, &PlayerStatsView::OnLevelUp});
    ToggleListener(isOn, PlayerStatsEvent::OnXPChange, {this, &PlayerStatsView::OnXPChange});
    ToggleListener(isOn, PlayerStatsEvent::OnLoyaltyFragmentsChange, {this, &PlayerStatsView::OnLoyaltyFragmentsChange});
    ToggleListener(isOn, SlotsControllerEvent::OnCannotAffordSpin, {this, &PlayerStatsView::OnCannotAffordSpin});
    ToggleListener(isOn, BlackjackEvents::OnCannotAffordHand, {this, &PlayerStatsView::OnCannotAffordSpin});
}

void PlayerStatsView::ListenToBalances(bool isOn) {
    ToggleListener(isOn, PlayerStatsEvent::OnInvitationalBalanceChanged, {this, &PlayerStatsView::FollowChips});
}

// Once a frame: it doesn't matter whether coins are paid or withheld first.
void PlayerStatsView::OnLateUpdate() {
    if (Current().Get() != this || !CorvaneEngine::PlayerStats()) return;
    const std::int64_t reached = regularCurrencyTweener ? coinsAtRoll : shownCoins; // a change ends a roll
    if (IsFollowing() && CoinsToShow() != reached) OnRegularCurrencyChange();
    if (GemsToShow() != shownGems) OnPremiumCurrencyChange();
}

void PlayerStatsView::ShowCoins(std::int64_t coins) { coinsText->SetText(FormatCount(shownCoins = coins)); }

void PlayerStatsView::FollowChips() {
    if (!takeover.IsHeld()) OnInvitationalCurrencyChanged();
}

void PlayerStatsView::ListenToPurchases(bool isOn) {
    ToggleListener(isOn, StoreEvents::OnPurchaseRequest, {this, &PlayerStatsView::OnPurchaseRequestEvent});
    ToggleListener(isOn, StoreEvents::OnPurchaseSuccess, {this, &PlayerStatsView::OnPurchaseSuccessEvent});
    ToggleListener(isOn, StoreEvents::OnPurchaseFailed, {this, &PlayerStatsView::OnPurchaseOver});
    ToggleListener(isOn, StoreEvents::OnPurchaseCanceled, {this, &PlayerStatsView::OnPurchaseOver});
    purchase = nullptr; // the purchase's end may not be heard any more
}

void PlayerStatsView::ToggleRegularCurrencyAutoUpdate(bool isAutoUpdate, bool killAnimation) {
    isRegularCurrencyAutoUpdate = isAutoUpdate;
    ListenToBalances(isAutoUpdate);
    if (killAnimation) KillUpdateTween();
}

Latch::Hold PlayerStatsView::TakeOver(bool killAnimation) {
    Latch::Hold hold = takeover.Take();
    if (killAnimation) KillUpdateTween();
    return hold;
}

Latch::Hold PlayerStatsView::KeepCoinsInSight() {
    Latch::Hold hold = coinsInSight.Take();
    OnGameModeChanged();
    return hold;
}

std::int64_t PlayerStatsView::CoinsToShow() const {
    return RegularCurrency() - heldBack - untoldCoins() - Withheld::Of(GameSettings().RegularCurrencyId());
}

std::int64_t PlayerStatsView::RegularCurrency() const { return Stats()->RegularCurrency; }
std::int64_t PlayerStatsView::InvitationalCurrency() const { return Stats()->InvitationalBalance; }
std::int64_t PlayerStatsView::GetCurrentDisplayedInvitationalCurrency() const { return NumberIn(invitationalChipsText); }

void PlayerStatsView::KillUpdateTween() {
    std::exchange(regularCurrencyTweener, {}).Kill(true);
    std::exchange(invitationalCurrencyTweener, {}).Kill(true);
}

void PlayerStatsView::HoldBack(std::int64_t coins) { AnimateRegularCurrencyUpdate(0, std::exchange(heldBack, coins) - coins); }

Tween PlayerStatsView::AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t byAmount,
                                           Delegate<void()> onComplete) {
    const auto& settings = GameSettings();
    if (currencyId == settings.RegularCurrencyId()) return AnimateRegularCurrencyUpdate(duration, byAmount, std::move(onComplete));
    if (currencyId == settings.InvitationalCurrencyId())
        return AnimateInvitationalCurrencyUpdate(duration, byAmount, std::move(onComplete));
    GameEngine::LogWarning("Unsupported id {0} for AnimateCurrencyById", currencyId);
    return {};
}

Tween PlayerStatsView::AnimateRegularCurrencyUpdate(float duration, std::int64_t byAmount, Delegate<void()> onComplete) {
    CompleteRoll(regularCurrencyTweener);
    const std::int64_t from = GetCurrentDisplayedRegularCurrency();
    const std::int64_t to = byAmount == ToBalance ? CoinsToShow() : Saturate::Add(from, byAmount);
    coinsAtRoll = CoinsToShow();
    return regularCurrencyTweener = Tween::Count(from, to, duration, {this, &PlayerStatsView::ShowCoins}).OnComplete(std::move(onComplete));
}

Tween PlayerStatsView::CountUp(float duration, std::int64_t coins, Delegate<void()> onComplete) {
    CompleteRoll(regularCurrencyTweener);
    const std::int64_t notShown = std::max<std::int64_t>(CoinsToShow() - GetCurrentDisplayedRegularCurrency(), 0);
    return AnimateRegularCurrencyUpdate(duration, std::min(coins, notShown), std::move(onComplete));
}

Tween PlayerStatsView::AnimateInvitationalCurrencyUpdate(float duration, std::int64_t byAmount, Delegate<void()> onComplete) {
    CompleteRoll(invitationalCurrencyTweener);
    const std::int64_t from = GetCurrentDisplayedInvitationalCurrency();
    const std::int64_t to = byAmount == ToBalance ? InvitationalCurrency() : Saturate::Add(from, byAmount);
    return invitationalCurrencyTweener = TweenUtils::TweenNumber(from, to, invitationalChipsText, duration, true, std::move(onComplete));
}

void PlayerStatsView::Refresh() {
    OnPremiumCurrencyChange();
    OnRegularCurrencyChange();
    OnInvitationalCurrencyChanged();
    OnXPChange();
    OnLoyaltyFragmentsChange();
    OnGameModeChanged();
}

void PlayerStatsView::OnRegularCurrencyChange() {
    if (freeze.IsHeld()) return;
    if (isTweenUpdateMode) return void(AnimateRegularCurrencyUpdate(BalanceRollSeconds));
    CompleteRoll(regularCurrencyTweener); // a running count would go on to the balance before the change
    ShowCoins(CoinsToShow());
}

void PlayerStatsView::OnInvitationalCurrencyChanged() {
    if (!invitationalChipsText) return;
    if (isTweenUpdateMode) return void(AnimateInvitationalCurrencyUpdate(BalanceRollSeconds));
    CompleteRoll(invitationalCurrencyTweener);
    invitationalChipsText->SetText(FormatCount(InvitationalCurrency()));
}

void PlayerStatsView::OnPremiumCurrencyChange() {
    if (freeze.IsHeld() || gemFreeze.IsHeld()) return;
    gemsText->SetText(FormatCount(shownGems = GemsToShow()));
}

void PlayerStatsView::OnXPChange() {
    const auto stats = Stats();
    const auto nextLevel = GameEngine::GetConfigController<PlayerLevelsConfigController>()->GetPlayerLevelVO(stats->Level + 1);
    const float progress = nextLevel ? Fraction(stats->XP, nextLevel->XPRequired) : 1;
    levelText->SetText(ToText(stats->Level));
    levelProgressBar->SetProgress(progress);
    if (levelProgressText) levelProgressText->SetText(Format("{0}%", int(progress * 100)));
}

void PlayerStatsView::OnLoyaltyFragmentsChange() {
    const auto stats = Stats();
    const auto needed = CorvaneEngine::PlayerStats()->GemPrice(stats->LifeTimePremiumCurrency);
    gemsProgressBar->SetProgress(Fraction(stats->LoyaltyFragments, double(needed)));
}

void PlayerStatsView::OnGameModeChanged() {
    const bool showsChips = CorvaneEngine::IsInvitational() && !coinsInSight.IsHeld();
    SceneObjectExtensions::ToggleVisibilityForEach(hiddenWhileInInvitational, !showsChips);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhileInInvitational, showsChips);
}

void PlayerStatsView::OnCannotAffordSpin() {
    if (GameEngine::GetService<CorvaneGameModulesManger>()->IsInRaids()) return; // they take energy, and their own bar tells of it
    const std::string hint = GetLocalizedString(CorvaneEngine::IsInvitational() ? "LowChipsTooltip" : "LowCoinsTooltip");
    for (const Ref<BaseTooltip>& tooltip : lowCoinsTooltips) tooltip->ToggleTooltip(true, hint);
}

void PlayerStatsView::OnPurchaseRequestEvent() { purchase = TakeOver(); }

void PlayerStatsView::OnPurchaseSuccessEvent() {
    AnimateRegularCurrencyUpdate(GameSettings().StorePurchaseRackingTimeSeconds(), ToBalance, {this, [this] { ShowCoins(CoinsToShow()); }});
    purchase = nullptr;
}

void PlayerStatsView::OnPurchaseOver() { purchase = nullptr; }

}
