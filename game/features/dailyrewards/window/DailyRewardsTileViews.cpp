#include "game/features/dailyrewards/window/DailyRewardsTileViews.h"

#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/features/dailyrewards/window/DailyRewardsView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(DailyRewardsBaseTileView)
COMPONENT(DailyRewardsChestTileView)

void DailyRewardsBaseTileView::Populate(Ref<DailyRewardsView> window, Ptr<DailyRewardVO> reward) {
    rewardsView = std::move(window);
    rewardVo = std::move(reward);
    titleText->SetText(GetLocalizedString(rewardVo->Title));
    if (VipPointTextField) {
        PopulateVipPoints();
        GameEngine::AddEventListener(BasePlayerStateEvent::OnVipStatsToUpdate, {this, &DailyRewardsBaseTileView::PopulateVipPoints});
    }
    collectButton->SetOnClick({this, &DailyRewardsBaseTileView::OnCollectButtonClick});
    ResetReward();
    GameEngine::AddEventListener(DailyRewardsManagerEvent::OnCollectRewardRequest,
                                 {this, [this] { collectButton->SetInteractable(false); }});
    GameEngine::AddEventListener(DailyRewardsManagerEvent::OnCollectRewardRequestSuccess,
                                 {this, &DailyRewardsBaseTileView::OnCollectRewardRequestSuccess});
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &DailyRewardsBaseTileView::UpdateTime});
}

void DailyRewardsBaseTileView::PopulateVipPoints() {
    const Ptr<VIPStatusTO> status = CorvaneEngine::PlayerStats()->VIPStatusTO();
    const int points = rewardVo->VIPPointsForLevel(status && status->VIPTierVO ? status->VIPTierVO->Level : 0);
    VipPointTextField->SetText(FormatCount(points));
    VipPointTextField->OwnerSceneObject().SetActive(points != 0);
    for (const Ref<SceneObject>& part : VipPointTransforms) part->SetActive(points != 0);
}

void DailyRewardsBaseTileView::ResetReward() {
    collectButton->SetInteractable(true);
    UpdateTime();
}

bool DailyRewardsBaseTileView::AwaitsNextVisit() const {
    return isCollected && GameEngine::GetService<DailyRewardsManager>()->IsReadyToCollect(rewardVo->Id);
}

void DailyRewardsBaseTileView::UpdateTime() {
    const int left = GameEngine::GetService<DailyRewardsManager>()->GetMillisecondsUntilNextReward(rewardVo->Id);
    const bool isReady = left < 1 && !isCollected;
    collectButton->OwnerSceneObject().SetActive(isReady);
    readyLight->SetActive(isReady);
    stage->SetBool("IsReady", isReady);
    timer->ToggleVisibility(!isReady);
    if (left > 0) timer->Populate(ServerTime::UtcNow().AddMilliseconds(left), {this, &DailyRewardsBaseTileView::UpdateTime});
}

void DailyRewardsBaseTileView::OnCollectButtonClick() {
    GameEngine::GetService<DailyRewardsManager>()->RequestCollectReward(rewardVo->Id, true);
    AudioUtils::PlayAudioClip(GameSettings().DailyRewardCollectRewardButtonSoundId());
}

void DailyRewardsBaseTileView::OnCollectRewardRequestSuccess(const DailyRewardsManagerEvent& event) {
    if (event.RewardId == rewardVo->Id) rewardsView->OnRewardCollected(this, event);
}

void DailyRewardsBaseTileView::CollectReward(std::int64_t, std::int64_t) { isCollected = true; }

void DailyRewardsChestTileView::Populate(Ref<DailyRewardsView> window, Ptr<DailyRewardVO> reward) {
    stickerContainer->SetActive(false);
    rewardTextPopEffect->SetActive(false);
    rewardText->OwnerSceneObject().SetActive(false);
    Base::Populate(std::move(window), std::move(reward));
}

void DailyRewardsChestTileView::CollectReward(std::int64_t amount, std::int64_t multiplier) {
    collectedRewardAmount = amount;
    collectedRewardMultiplier = multiplier;
    stickerText->SetText(Format("x{0}", multiplier));
    chestAnimator->SetTrigger("Collect");
    AudioUtils::PlayAudioClip(GameSettings<DailyRewardsSettings>().DailyRewardOpenChestSoundId());
    Base::CollectReward(amount, multiplier);
}

void DailyRewardsChestTileView::OnChestOpenAnimationEvent() {
    racking = TweenUtils::TweenNumber(0, collectedRewardAmount, rewardText);
    rewardText->OwnerSceneObject().SetActive(true);
}

void DailyRewardsChestTileView::OnRewardDisplayedAnimationEvent() {
    if (!rewardsView) return;
    if (collectedRewardMultiplier < 2) return rewardsView->OnRewardsDisplayed(&OwnerSceneObject());
    stickerContainer->SetActive(true);
    AudioUtils::PlayAudioClip(GameSettings<DailyRewardsSettings>().MultiplierStampSoundId());
}

// Multiplies the coins that the tile shows, once a sticker with the multiplier has appeared on it. Does nothing if there is no multiplier,
// as the animation calls this in any case.
void DailyRewardsChestTileView::OnStickerDisplayedAnimationEvent() {
    if (collectedRewardMultiplier < 2) return;
    racking.Kill();
    rewardTextAnimator->SetTrigger("Pop");
    rewardTextPopEffect->SetActive(true);
    AudioUtils::PlayAudioClip(GameSettings().MultiplierResultSoundId());
    rewardText->SetText(FormatCount(Saturate::Multiply(collectedRewardAmount, collectedRewardMultiplier)));
    rewardsView->OnRewardsDisplayed(&OwnerSceneObject());
}

}
