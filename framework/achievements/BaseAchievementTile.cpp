#include "framework/achievements/BaseAchievementTile.h"

#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/achievements/BaseAchievementEntity.h"
#include "framework/achievements/BaseAchievementEvent.h"
#include "framework/achievements/IAchievementsManager.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/progress/BaseProgressBar.h"

namespace Com::Velquor::Pelmont {

namespace {

Ref<IAchievementsManager> Achievements() { return GameEngine::GetService<IAchievementsManager>(); }

}

void BaseAchievementTile::OnComponentReady() {
    for (const char* event : {BaseAchievementEvent::OnUpdated, BaseAchievementEvent::OnCompleted, BaseAchievementEvent::OnExpired})
        GameEngine::AddEventListener(event, {this, &BaseAchievementTile::OnAchievementUpdated});
}

void BaseAchievementTile::Populate(Ptr<IAchievementVO> achievementVO, AchievementTileCallback onCollected) {
    row = std::move(achievementVO);
    onCollectedCallback = std::move(onCollected);
    titleText->SetText(GetLocalizedString(row->Title()));
    descriptionText->SetText(GetLocalizedString(row->Description()));
    if (!row->ThumbSpriteId().empty()) ImageExtension::LoadSprite(thumbImg, row->ThumbSpriteId());
    CreateRewards();
    UpdateProgress();
    collectButton->SetOnClick({this, &BaseAchievementTile::OnCollectButtonClick});
}

bool BaseAchievementTile::Is(AchievementStateEnum state) const {
    const Ptr<BaseAchievementTO> record = Achievements()->GetAchievementTo(row->VOId());
    return record && record->Is(state);
}

void BaseAchievementTile::CreateRewards() {
    rewardsContainer->RemoveAllChildren();
    for (const Ptr<StorageItemSTO>& reward : row->Rewards())
        rewardViewTemplate->Instantiate<BaseStorageItemView>(rewardsContainer)->Populate(BaseStorageItem::FromStorageItemSTO(*reward));
}

void BaseAchievementTile::UpdateProgress() {
    const Ptr<BaseAchievementEntity> entity = Achievements()->GetAchievementEntity(row->VOId());
    const bool isReady = entity && entity->IsReadyToCollect(), isTimed = entity && !isReady && row->TimeLimitMinutes() > 0;
    collectButton->OwnerSceneObject().SetActive(isReady);
    if (isReady) OwnerSceneObject().SetAsFirstSibling();
    remainingTimeText->ToggleVisibility(isTimed);
    if (isTimed)
        remainingTimeText->Populate(ServerTime::UtcNow().AddMilliseconds(Achievements()->GetAchievementRemainingTimeMS(row->VOId())));

    progressContainer->SetActive(row->ShowProgress() && !isReady);
    if (!progressContainer->IsActive()) return;
    const std::int64_t target = row->TriggerAmount(), progress = entity ? entity->Progress() : target;
    progressText->SetText(FormatCount(progress) + "/" + FormatCount(target));
    progressBar->SetProgress(float(progress) / float(target));
}

void BaseAchievementTile::OnCollectButtonClick() {
    PlayButtonSound();
    if (!Achievements()->CollectAchievement(row)) return GameEngine::LogError("Failed to collect achievement [{0}]", row->VOId());
    collectButton->OwnerSceneObject().SetActive(false);
    PlayCollectedAnimation();
}

void BaseAchievementTile::OnAchievementUpdated(const BaseAchievementEvent& event) {
    if (row && event.AchievementId() == row->VOId()) UpdateProgress();
}

}
