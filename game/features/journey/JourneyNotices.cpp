#include "game/features/journey/JourneyNotices.h"

#include "engine/animation/Animator.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/journey/JourneyManager.h"
#include "game/features/journey/JourneySettings.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/LoadingToast.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

COMPONENT(JourneyLocationNotificationView)
COMPONENT(JourneyNotificationBadgeView)

namespace {

const bool hasToast = NotificationKind::Register(
    {.eventTypes = {JourneyLocationEvent::ShowNotification}, .createView = JourneyLocationNotificationView::CreateView});

const WaitingCoins waitingLocations(70, {.icon = "journeyEmblem", .name = "JourneyTitle", .window = "Journey", .find = [] {
                                             const auto* journey = GameEngine::FindService<JourneyManager>();
                                             return journey ? WaitingCoins::In(journey->RewardsToClaim()) : std::nullopt;
                                         }});

}

void ShowJourneyKeyArt(const Ref<Image>& image, const std::string& gameId) {
    const std::string assetId = JourneyManager::GetJourneyKeyArtAssetIdFromGame(gameId);
    if (!assetId.empty()) ImageExtension::LoadSprite(image, assetId);
}

void ShowJourneyMedal(const Ref<Image>& image, const std::string& medalId) {
    image->OwnerSceneObject().SetActive(!medalId.empty());
    if (const auto medal = RowNamed<EconomyItemVO>(medalId)) ImageExtension::LoadSprite(image, medal->SpriteId);
}

Ref<BaseViewComponent> JourneyLocationNotificationView::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    return CreateToastOnceLoaded<JourneyLocationNotificationView>(
        GameSettings<JourneySettings>().JourneyLocationNotificationAssetId(), event, std::move(onDisappear),
        "Unable to load assets for Journey Location Notification View. AssetId: {0}");
}

void JourneyLocationNotificationView::Populate(const Event& event) {
    const JourneyLocationInfo& info = *event.JourneyLocationInfo;
    taskAnimator->SetBool("IsComplete", true);
    ShowJourneyKeyArt(keyImage, info.GameId);
    for (const Ref<Image>& image : medalImages) ShowJourneyMedal(image, info.MedalId);
    defaultTask->SetActive(!info.IsFinal);
    finalTask->SetActive(info.IsFinal);
}

void JourneyNotificationBadgeView::OnComponentReady() {
    for (const char* event : {JourneyEvents::JourneyRefresh, JourneyEvents::JourneyClaimAll, BasePlayerStateEvent::OnStateUpdate})
        GameEngine::AddEventListener(event, {this, &JourneyNotificationBadgeView::RefreshCount});
    RefreshCount();
}

void JourneyNotificationBadgeView::RefreshCount() {
    if (!GameEngine::HasService<JourneyManager>()) return notification->SetActive(false);
    if (!Journey().CurrentLocation()) return;
    notification->SetActive(Journey().UnclaimedRewards() > 0);
    text->SetText(FormatCount(Journey().UnclaimedRewards()));
}

}
