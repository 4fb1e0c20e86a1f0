#include "game/features/gamepass/GamePassLobbyViews.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/features/gamepass/GamePassManager.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/LoadingToast.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamePassTileView)
COMPONENT(GamePassNotificationBadgeView)
COMPONENT(GamePassLevelUpNotificationView)

namespace {

// Whether the level has no reward for the player, as only the premium pass has one and he hasn't bought it.
bool IsOnlyForPremium(const GamePassLevelUpEvent& event) {
    const auto sheet = GamePassManager::Sheet();
    return event.LevelGained->RewardData(PassTrack::Free).StorageItemId.empty() && !(sheet && sheet->record.IsPremiumPassUnlocked);
}

List<Find> FindsOfLevel(const IGameEvent& event) {
    if (IsOnlyForPremium(dynamic_cast<const GamePassLevelUpEvent&>(event))) return {};
    return {{"passEmblem", 1, GameEngine::GetLocalizedString("GamePassTitle")}};
}

const bool hasToast = NotificationKind::Register({.eventTypes = {GamePassLevelUpEvent::ShowNotification},
                                                  .createView = GamePassLevelUpNotificationView::CreateView,
                                                  .findsOf = FindsOfLevel});

const WaitingCoins waitingLevels(40, {.icon = "passEmblem", .name = "GamePassTitle", .window = "GamePass", .find = [] {
                                          const std::optional<GamePassSheet> sheet = GamePassManager::Sheet();
                                          return sheet && GamePass().ActiveConfigTO() ? WaitingCoins::In(sheet->UnclaimedStorageItems())
                                                                                      : std::nullopt;
                                      }});

}

void GamePassTileView::OnComponentReady() {
    GameEngine::AddEventListener(GamePassEvents::OnGamePassStateUpdated, {this, &GamePassTileView::RefreshClaimSign});
    RefreshClaimSign();
}

void GamePassTileView::RefreshClaimSign() { claimSign->SetActive(GamePassManager::UnclaimedRewards() > 0); }

void GamePassTileView::PopulateTile(const std::string& text, DateTime countdown, bool isDimmed) {
    Base::PopulateTile(text, countdown, isDimmed);
    if (const auto season = GamePass().ActiveConfigTO(); season && season->Time().HasStarted()) claimButton->SetInteractable(true);
}

void GamePassNotificationBadgeView::OnComponentReady() {
    GameEngine::AddEventListener(GamePassEvents::OnRewardUnlocked, {this, &GamePassNotificationBadgeView::OnRewardUnlocked});
    GameEngine::AddEventListener(GamePassEvents::OnGamePassStateUpdated, {this, &GamePassNotificationBadgeView::RefreshCount});
    RefreshCount();
}

void GamePassNotificationBadgeView::RefreshCount() {
    notification->SetActive(GamePassManager::UnclaimedRewards() > 0);
    countText->SetText(FormatCount(GamePassManager::UnclaimedRewards()));
}

Ref<BaseViewComponent> GamePassLevelUpNotificationView::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    return CreateToast<GamePassLevelUpNotificationView>("GamePassLevelUpNotification", *Cast<Event>(event), std::move(onDisappear));
}

void GamePassLevelUpNotificationView::Populate(const Event& event) {
    rewardView->Populate(event.LevelGained, true);
    levelText->SetText(Format(GetLocalizedString("GamePassNotificationLevel"), FormatCount(event.LevelGained->Level)));
    message->SetText(GetLocalizedString(IsOnlyForPremium(event) ? "GamePassNotificationPremium" : "GamePassNotificationMessage"));
}

}
