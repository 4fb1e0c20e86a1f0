#include "game/features/quests/window/QuestItemViews.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/inbox/InboxContract.h"
#include "game/features/quests/AnimatedPipView.h"
#include "game/features/quests/QuestEntity.h"
#include "game/features/quests/window/QuestView.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/lobby/games/OpenTaskGame.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(QuestItemView)
COMPONENT(ChainedQuestItemView)

void BaseQuestItemView::OnComponentReady() { collectButton->OnClick().Add({this, &BaseQuestItemView::OnCollectButtonClick}); }

void BaseQuestItemView::Populate(Ref<QuestView> owner, Ptr<QuestItemTO> record) {
    ownerQuestView = std::move(owner);
    row = record->QuestItemVo();
    titleText->SetText(GetLocalizedString(row->Title()));
    descriptionText->SetText(row->Words());
    questImageContainer->SetActive(!row->ThumbId.empty());
    if (!row->ThumbId.empty()) ImageExtension::LoadSprite(questImage, row->ThumbId);

    List<Ptr<StorageItemSTO>> rewards = row->Rewards();
    const auto card =
        row->HasScratcher() ? QuestView::OneScratcher(MiscUtils::TryParseEnum<ScratcherTypeEnum>(row->ScratcherType)) : nullptr;
    if (card) rewards.Insert(0, card);
    rewardsContainer->Populate(rewards, card ? 1 : 0);
    UpdateQuestItemTO(std::move(record));
}

void BaseQuestItemView::UpdateQuestItemTO(Ptr<QuestItemTO> record) {
    questItemTo = std::move(record);
    UpdateProgress();
}

void BaseQuestItemView::ToggleCollectButtonInteraction(bool interactive) { collectButton->SetInteractable(interactive); }

void BaseQuestItemView::UpdateProgress() {
    const bool isRunning = questItemTo->Is(AchievementStateEnum::InProgress);
    progressBarContainer->SetActive(isRunning && row->ShowProgress());
    if (progressBarContainer->IsActive()) {
        progressText->SetText(row->Shown(questItemTo->Progress));
        totalText->SetText(row->Shown(row->TriggerAmount()));
        progressBar->SetProgress(float(questItemTo->Progress) / float(row->TriggerAmount()));
    }
    const bool isTimed = (isRunning || questItemTo->Is(AchievementStateEnum::Expired)) && row->TimeLimitMinutes() > 0;
    remainingTime->ToggleVisibility(isTimed);
    if (!isTimed) return;
    const DateTime end = questItemTo->StartDateTime().AddMinutes(row->TimeLimitMinutes());
    remainingTime->Populate(end);
    FetchAfter(end); // when the time is over, the task starts anew
}

void BaseQuestItemView::OnCollectButtonClick() {
    AudioUtils::PlayButtonSound();
    ownerQuestView->OnQuestItemCollectRequest(row);
}

void QuestItemView::UpdateProgress() {
    Base::UpdateProgress();
    collectButton->OwnerSceneObject().SetActive(questItemTo->Is(AchievementStateEnum::Completed));
    claimedContainer->SetActive(questItemTo->Is(AchievementStateEnum::Collected));
    claimedText->SetText(GetLocalizedString(isClanQuest ? "QuestCompleted" : "QuestClaimed"));
}

void ChainedQuestItemView::OnComponentReady() {
    Base::OnComponentReady();
    openGameButton->OnClick().Add({this, &ChainedQuestItemView::OnOpenGameClicked});
    openInboxButton->OnClick().Add({this, &ChainedQuestItemView::OnOpenInboxClicked});
}

void ChainedQuestItemView::Populate(Ref<QuestView> owner, Ptr<QuestItemTO> record) {
    Base::Populate(std::move(owner), std::move(record));
    const QuestEntity& quest = *ownerQuestView->ActiveQuestEntity();
    animatedPipView->Populate(quest.NumberOfSegmentsInQuest(row->GroupId), quest.NumberOfCompletedSegments(row->GroupId));
}

void ChainedQuestItemView::ToggleCollectButtonInteraction(bool interactive) {
    Base::ToggleCollectButtonInteraction(interactive);
    openInboxButton->SetInteractable(interactive);
}

void ChainedQuestItemView::UpdateProgress() {
    Base::UpdateProgress();
    const bool isDone = questItemTo->IsAchieved(), isByInbox = row->SendRewardToInbox;
    openGameButton->SetInteractable(!isDone && row->TargetGameEnum() != CasinoGamesEnum::None);
    openInboxButton->OwnerSceneObject().SetActive(isDone && isByInbox);
    collectButton->OwnerSceneObject().SetActive(questItemTo->Is(AchievementStateEnum::Completed) && !isByInbox);
    claimedContainer->SetActive(questItemTo->Is(AchievementStateEnum::Collected) && !isByInbox);
}

void ChainedQuestItemView::OnOpenGameClicked() {
    AudioUtils::PlayButtonSound();
    OpenTaskGame(row->TargetGameEnum(), CasinoGameLoadSource::Quest);
}

void ChainedQuestItemView::OnOpenInboxClicked() {
    AudioUtils::PlayButtonSound();
    if (auto* inbox = GameEngine::FindService<IInbox>()) inbox->SetCurrentInboxType(InboxMessageCategoryEnum::Reward);
    ownerQuestView->Lobby()->OpenInboxView();
}

}
