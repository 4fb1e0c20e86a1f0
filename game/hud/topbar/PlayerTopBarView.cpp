#include "game/hud/topbar/PlayerTopBarView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/progress/BaseLevelProgressBars.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/casino/logic/GemBets.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/giftbox/GiftBoxContract.h"
#include "game/features/store/StoreContract.h"
#include "game/features/vip/VIPContract.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/levelup/LevelUpPopupView.h"
#include "game/hud/options/SettingsPopupView.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/notifications/BaseTooltip.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayerTopBarView)

namespace {

bool IsCollectedGemsBelowLimit() { return CorvaneEngine::PlayerStats()->PremiumCurrency() < CorvaneEngine::PlayerStats()->GemCap(); }
void SetShown(const Ref<Component>& part, bool isShown) { part->OwnerSceneObject().SetActive(isShown); }

}

bool PlayerTopBarView::IsValidComponent() {
    const bool hasLayouts = fullBarParent && fullBarCenterContent && slimBarParent && slimBarCenterContent && highRollerContainer &&
                            invitationalContainer && teamTournamentContainer && battleContainer;
    if (!Base::IsValidComponent() || !(isVertical || hasLayouts)) return false;
    if (host || !(storeButton->OwnerSceneObject().IsActive() || giftButton->OwnerSceneObject().IsActive())) return true;
    GameEngine::LogError("HeaderContainer and InfoContainer need to be disabled on load to prevent AnimationAutomatedTrigger Warning");
    return false;
}

void PlayerTopBarView::OnComponentReady() {
    levelUpPopupView->Hide();
    miniLevelUpPopupView->Hide();
    RegisterListeners();
}

void PlayerTopBarView::OnComponentDestroyed() { LeaveLevelsToNextBar(); }

void PlayerTopBarView::Populate(Ref<TopBarHostComponent> newHost, const TopBarOptions& newOptions) {
    host = std::move(newHost);
    options = newOptions;
    standardBarTransform->SetActive(true);
    if (!isVertical) ShowLayout();

    homeButton->SetOnClick({this, &PlayerTopBarView::OnHomeButtonClick});
    storeButton->SetOnClick({this, &PlayerTopBarView::OnStoreButtonClick});
    giftButton->SetOnClick({this, &PlayerTopBarView::OnStoreButtonClick});
    vipButton->SetOnClick({this, &PlayerTopBarView::OnVipBttonClick});
    gemsButton->SetOnClick({this, &PlayerTopBarView::OnGemsButtonClick});
    settingsButton->SetOnClick({this, &PlayerTopBarView::OpenSettings});
    statsView->Refresh();
    settingsView->Populate(this);
    settingsView->Hide();
    avatarButton->Populate(!options.allowHomeButton);

    SetShown(homeButton, options.allowHomeButton);
    SetShown(settingsButton, options.allowSettingsButton);
    SetShown(vipButton, options.allowVipButton);
    SetShown(vipPointsText, false);
    ShowVipTier();
    UpdateSettingsNotifications();
    ToggleStoreButton(options.allowStoreButton);
    OnGiftBoxChanged();

    for (const Ref<BaseTooltip>& tooltip :
         {gemsTooltip, gemsLimitTooltip, gemsDisabledTooltip, mysteryDisabledTooltip, mysteryGemsDisabledTooltip})
        tooltip->Populate({});
    ShowGemCap(CorvaneEngine::PlayerStats()->GemCap());
    if (progressivesTickersView) progressivesTickersView->Hide();

    RegisterListeners();
    GameEngine::AddEventListener(BasePlayerStateEvent::OnVipStatsToUpdate, {this, &PlayerTopBarView::OnVipStatsToUpdateEvent});
    GuestOf<PlayerTopBarView>::JoinAll(*this);
    Velquor::Start(WatchForSight()); // starts the routine again, as hiding the bar has ended it
}

void PlayerTopBarView::ShowLayout() {
    const GameMode mode = options.gameMode;
    const bool isSlim = options.useSlimBar || (mode != GameMode::None && mode != GameMode::Standard);
    fullBarParent->SetActive(!isSlim);
    fullBarCenterContent->SetActive(!isSlim);
    slimBarParent->SetActive(isSlim);
    slimBarCenterContent->SetActive(isSlim);
    highRollerContainer->SetActive(mode == GameMode::HighRoller);
    invitationalContainer->SetActive(mode == GameMode::Invitational);
    teamTournamentContainer->SetActive(mode == GameMode::TeamMiniTournaments);
    battleContainer->SetActive(mode == GameMode::Battle);
}

void PlayerTopBarView::ReplaceStandardBar(Ref<Corvane::PlayerStatsView> counters) {
    standardBarTransform->SetActive(false);
    std::exchange(statsView, counters)->Suspend();
}

void PlayerTopBarView::Suspend() {
    UnregisterListeners();
    pendingLevelUpVosList.Clear();
    for (Running& delayed : std::exchange(delayedNotifications, {})) delayed.Stop();
    CloseStore();
    levelUpPopupView->Hide();
    statsView->Suspend();
    guests.Suspend();
    CloseSettings();
}

void PlayerTopBarView::Resume() {
    RegisterListeners();
    statsView->Resume();
    guests.Resume();
    ToggleSettingsButton(true);
    ToggleStoreButton(true);
    ToggleVipButton(true);
    ToggleGemLimitImage();
    OnGiftBoxChanged();
}

void PlayerTopBarView::Listen(bool isOn) {
    ListenToNotifications(isOn);
    ToggleListener(isOn, IInGameHostManager::UnreadMessageUpdated, {this, &PlayerTopBarView::UpdateSettingsNotifications});
    ToggleListener(isOn, StoreEvents::OnOpenStoreRequest, {this, &PlayerTopBarView::OpenStore});
    // Listens to both events, as a fetch of the player's data may bring gifts, but only dispatches OnStateUpdate.
    for (const char* news : {GiftBoxEvents::GiftBoxChanged, BasePlayerStateEvent::OnStateUpdate})
        ToggleListener(isOn, news, {this, &PlayerTopBarView::OnGiftBoxChanged});
    ToggleListener(isOn, SlotsViewEvent::OnBetChanged, {this, &PlayerTopBarView::OnBetChangedEvent});
    ToggleListener(isOn, SlotsControllerEvent::OnSlotLoadingScreenHidden, {this, &PlayerTopBarView::OnSlotLoadingScreenHidden});
    ToggleListener(isOn, PlayerStatsEvent::OnPremiumCurrencyChange, {this, &PlayerTopBarView::ToggleGemLimitImage});
}

void PlayerTopBarView::UnregisterListeners() {
    Listen(false);
    GameEngine::RemoveEventListener(BasePlayerStateEvent::OnVipStatsToUpdate, {this, &PlayerTopBarView::OnVipStatsToUpdateEvent});
}

Ref<PlayerStatsView> PlayerTopBarView::PlayerStatsView() const { return statsView; }
bool PlayerTopBarView::IsCompetitive() const { return host && host->IsCompetitive(); }

void PlayerTopBarView::ToggleSettingsButton(bool isOn) { settingsButton->SetInteractable(isOn); }
void PlayerTopBarView::ToggleVipButton(bool isOn) { vipButton->SetInteractable(isOn); }
void PlayerTopBarView::ToggleHomeButton(bool isOn) {
    homeButton->SetInteractable(isOn);
    settingsView->ToggleSignIn(isOn);
}

void PlayerTopBarView::ToggleStoreButton(bool isOn) {
    storeButton->SetInteractable(isOn);
    giftButton->SetInteractable(isOn);
}

void PlayerTopBarView::ToggleAllButtons(bool isOn) {
    ToggleStoreButton(isOn);
    ToggleSettingsButton(isOn);
    ToggleVipButton(isOn);
    ToggleHomeButton(isOn);
}

void PlayerTopBarView::OnHomeButtonClick() { GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome(); }

void PlayerTopBarView::OpenSettings() {
    if (settingsView->IsVisible()) return;
    settingsView->Show();
    GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnSettingsDisplayed);
}

void PlayerTopBarView::CloseSettings() {
    settingsView->Hide();
    GameEngine::Dispatch<PlayerHUDEvent>(PlayerHUDEvent::OnSettingsClosed);
}

void PlayerTopBarView::UpdateSettingsNotifications() {
    const auto* hostChat = GameEngine::FindService<IInGameHostManager>();
    const int unread = hostChat ? hostChat->UnreadMessageCount() : 0;
    settingsNotificationContainer->SetActive(unread != 0);
    settingsNotificationTextField->SetText(ToText(unread));
}

bool PlayerTopBarView::IsStoreOpen() const {
    const auto* store = GameEngine::FindService<IStore>();
    return store && store->IsStoreOpen();
}

void PlayerTopBarView::OpenStore() {
    auto* store = GameEngine::FindService<IStore>();
    if (!store || store->IsStoreOpen()) return;
    CloseSettings();
    store->OpenStore();
}

void PlayerTopBarView::CloseStore() {
    if (auto* store = GameEngine::FindService<IStore>()) store->CloseStore();
}

void PlayerTopBarView::OnStoreButtonClick() {
    if (IsStoreOpen()) return;
    OpenStore();
    if (!CorvaneEngine::CorvaneAnalyticsManager()) return;
    const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
    CorvaneEngine::CorvaneAnalyticsManager()->RecordStoreOpen(
        std::string(modules->IsInLobby() ? "PlayerHomeModule" : NameOf(modules->CurrentCasinoGameEnum())));
}

void PlayerTopBarView::OnGiftBoxChanged() {
    const auto* giftBox = GameEngine::FindService<IGiftBox>();
    if (host && GameEngine::HasService<IStore>()) ToggleGiftButtonVisibility(giftBox && giftBox->IsGiftBoxReady());
}

void PlayerTopBarView::ToggleGiftButtonVisibility(bool isVisible) {
    SetShown(giftButton, isVisible);
    SetShown(storeButton, !isVisible);
}

void PlayerTopBarView::OnVipBttonClick() {
    if (auto* vip = GameEngine::FindService<IVIP>()) vip->OpenVIPProfile();
}

void PlayerTopBarView::ShowVipTier() { vipButtonText->SetText(FormatCount(CorvaneEngine::PlayerStats()->VipLevel())); }

void PlayerTopBarView::OnVipStatsToUpdateEvent(const Ptr<BasePlayerStateEvent>& event) {
    ShowVipTier();
    const auto status = event ? event->VipStatsTo : nullptr;
    if (!status || status->PointsDelta < 1) return;
    newVipPoints = Saturate::Add(newVipPoints, status->PointsDelta);
    if (const auto tier = status->VIPTierVO) ShowGemCap(tier->GemCap);
}

// Shows the VIP points that the player has just got, on a meter that fills. While something covers the bar, the points are kept for a later
// call.
void PlayerTopBarView::ShowVipPoints() {
    if (newVipPoints < 1 || !vipButton->OwnerSceneObject().IsActiveInHierarchy() || IsCovered()) return;
    vipPointsText->SetText(FormatCount(std::exchange(newVipPoints, 0)));
    vipMeterParent->RemoveAllChildren();
    vipMeterTemplate->Instantiate<BaseLevelProgressBars>(vipMeterParent)->Populate();
    vipPointsAnimator->Trigger("ShowPoints");
}

void PlayerTopBarView::ShowGemCap(std::int64_t cap) {
    gemsTooltipText->SetText(Format(GetLocalizedString("GemsTooltip"), IntegerExtensions::FormatWithCommas(cap, true)));
    ToggleGemLimitImage();
}

void PlayerTopBarView::ToggleGemLimitImage() { SetShown(gemLimitImage, !IsCollectedGemsBelowLimit()); }
void PlayerTopBarView::OnGemsButtonClick() { (IsCollectedGemsBelowLimit() ? gemsTooltip : gemsLimitTooltip)->ToggleTooltip(true); }
void PlayerTopBarView::OnBetChangedEvent(const SlotsViewEvent& event) { ShowBetLevelChanges(*event.OwnerController); }

void PlayerTopBarView::OnSlotLoadingScreenHidden(const SlotsControllerEvent& event) {
    ShowBetLevelChanges(*event.SlotsController);
    ToggleGemLimitImage();
}

void PlayerTopBarView::ShowBetLevelChanges(const BaseSlotsLogicController& logic) {
    if (!IsVisible() || !standardBarTransform->IsActive()) return;
    if (logic.CurrencyId() == GameSettings().RaidEnergyCurrencyId()) return; // raids are played for energy, which earns no gems or jackpot
    const std::int64_t betLevel = logic.CorrespondingBetLevel(logic.PendingPlayerBetMultiplier());
    const bool isForChips = CorvaneEngine::IsInvitational(); // chips never earn gems
    const bool earnsGems = !isForChips && ValidBetLevelForGemCollection(betLevel, CorvaneEngine::IsHighRoller(), IsCompetitive());
    gemsAnimator->SetBool("IsLocked", !earnsGems);
    if (CorvaneEngine::PlayerStats()->IsFirstLogin()) return;  // a new player isn't shown hints yet
    if (logic.IsFreeOfCharge() || host->HoldsToasts()) return; // the hints ask for a higher bet, which a feature or a battle doesn't allow
    const auto jackpots = MysteryProgressivesManager::Get();
    const bool missesMystery = jackpots->HasMysteryProgressive(logic.SlotsConfigVO()->Id, jackpots->CurrentSource()) &&
                               !jackpots->ValidBetLevelForMysteryProgressive(betLevel, CorvaneEngine::IsHighRoller());
    const bool missesGems = !earnsGems && !isForChips && IsCollectedGemsBelowLimit();
    if (missesMystery) (missesGems ? mysteryGemsDisabledTooltip : mysteryDisabledTooltip)->ToggleTooltip(true);
    else if (missesGems) gemsDisabledTooltip->ToggleTooltip(true);
}

}
