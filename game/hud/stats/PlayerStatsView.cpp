#include "game/hud/stats/PlayerStatsView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/economy/EconomyConfigControllers.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/hud/doobers/DooberView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerStatsView)

namespace {

auto& listeningViews = *new List<Ref<PlayerStatsView>>;

Ptr<PlayerStatsTO> Stats() { return CorvaneEngine::PlayerStats()->PlayerStatsTO(); }

std::int64_t GemsToShow() { return Stats()->PremiumCurrency - Withheld::Of(GameSettings().PremiumCurrencyId()); }

float Fraction(std::int64_t part, double whole) { return whole >= 1 ? float(std::clamp(double(part) / whole, 0.0, 1.0)) : 1; }

}

Ref<PlayerStatsView> PlayerStatsView::Current() {
    listeningViews.RemoveAll([](const Ref<PlayerStatsView>& view) { return !view || view->OwnerSceneObject().IsBeingDestroyed(); });
    return listeningViews.At(listeningViews.Count() - 1);
}

bool PlayerStatsView::IsValidComponent() {
    if (Base::IsValidComponent()) return true;
    GameEngine::LogError("Invalid component [{0}] please validate all required parameters are set", GetClass().Name());
    return false;
}

void PlayerStatsView::OnComponentReady() {
    coins.SetLabel(coinsText);
    chips.SetLabel(invitationalChipsText);
    Resume();
    for (const Ref<BaseTooltip>& tooltip : lowCoinsTooltips) tooltip->Populate({});
}

void PlayerStatsView::Suspend() {
    UnregisterListeners();
    KillUpdateTween();
}

void PlayerStatsView::Resume() {
    RegisterListeners();
    if (!CorvaneEngine::PlayerStats()) return;
    ShowBalances(0);
    Refresh();
}

void PlayerStatsView::Listen(bool isOn) {
    listeningViews.RemoveAll([this](const Ref<PlayerStatsView>& view) { return !view || view.Get() == this; });
    if (isOn) listeningViews.Add(this);

    coinsWon = isOn ? Create<Withheld>(GameSettings().RegularCurrencyId(), 0) : nullptr;
    chipsWon = isOn ? Create<Withheld>(GameSettings().InvitationalCurrencyId(), 0) : nullptr;
    ToggleListener(isOn, PlayerStatsEvent::OnWinPaid, {this, &PlayerStatsView::OnWinPaid});
    ToggleListener(isOn, PlayerStatsEvent::OnRequestForcePlayerStatsRefresh, {this, &PlayerStatsView::Refresh});
    ToggleListener(isOn, PlayerStatsEvent::OnXPChange, {this, &PlayerStatsView::OnXPChange});
    ToggleListener(isOn, PlayerStatsEvent::OnLoyaltyFragmentsChange, {this, &PlayerStatsView::OnLoyaltyFragmentsChange});
    for (const auto refresh : {&PlayerStatsView::OnXPChange, &PlayerStatsView::OnLoyaltyFragmentsChange})
        ToggleListener(isOn, BasePlayerStateEvent::OnStateUpdate, {this, refresh});
    ToggleListener(isOn, SlotsControllerEvent::OnCannotAffordSpin, {this, &PlayerStatsView::OnCannotAffordSpin});
    ToggleListener(isOn, BlackjackEvents::OnCannotAffordHand, {this, &PlayerStatsView::OnCannotAffordSpin});
}

std::int64_t PlayerStatsView::CoinsToShow() const { return Stats()->RegularCurrency - Withheld::Of(GameSettings().RegularCurrencyId()); }

// Updates the counters at the end of each frame, and not at once. So a feature can pay coins and keep them from the counters for a while
// (see `Withheld`) in any order.
void PlayerStatsView::OnLateUpdate() {
    if (Current().Get() != this || !CorvaneEngine::PlayerStats()) return;
    ShowBalances(Withheld::TakePace());
    if (GemsToShow() != shownGems) OnPremiumCurrencyChange();
}

void PlayerStatsView::ShowBalances(float seconds) {
    coins.CountTo(CoinsToShow(), seconds);
    chips.CountTo(Stats()->InvitationalBalance - Withheld::Of(GameSettings().InvitationalCurrencyId()), seconds);
}

void PlayerStatsView::OnWinPaid(const BaseCountEvent& win) {
    if (win.ItemId() == GameSettings().RegularCurrencyId()) coinsWon->Add(win.Count());
    else if (win.ItemId() == GameSettings().InvitationalCurrencyId()) chipsWon->Add(win.Count());
}

void PlayerStatsView::AnimateCurrencyById(std::string_view currencyId, float duration, std::int64_t unseen) {
    const bool isOfCoins = currencyId == GameSettings().RegularCurrencyId();
    if (!isOfCoins && currencyId != GameSettings().InvitationalCurrencyId())
        return GameEngine::LogWarning("Unsupported id {0} for AnimateCurrencyById", currencyId);
    const Ptr<Withheld>& won = isOfCoins ? coinsWon : chipsWon;
    if (won) won->Bring(duration, std::max<std::int64_t>(won->Amount() - unseen, 0));
}

void PlayerStatsView::KillUpdateTween() {
    coins.Finish();
    chips.Finish();
}

void PlayerStatsView::Refresh() {
    for (const Ptr<Withheld>& won : {coinsWon, chipsWon})
        if (won) won->Bring();
    OnPremiumCurrencyChange();
    OnXPChange();
    OnLoyaltyFragmentsChange();
    OnGameModeChanged();
}

Latch::Hold PlayerStatsView::KeepCoinsInSight() {
    Latch::Hold hold = coinsInSight.Take();
    OnGameModeChanged();
    return hold;
}

void PlayerStatsView::OnPremiumCurrencyChange() { gemsText->SetText(FormatCount(shownGems = GemsToShow())); }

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
    // raids are played with energy, which has a counter of its own
    if (GameEngine::GetService<CorvaneGameModulesManger>()->IsInRaids()) return;
    const std::string hint = GetLocalizedString(CorvaneEngine::IsInvitational() ? "LowChipsTooltip" : "LowCoinsTooltip");
    for (const Ref<BaseTooltip>& tooltip : lowCoinsTooltips) tooltip->ToggleTooltip(true, hint);
}

}
