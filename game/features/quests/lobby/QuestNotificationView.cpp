#include "game/features/quests/lobby/QuestNotificationView.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/quests/AnimatedPipView.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/quests/QuestsSettings.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/LoadingToast.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(QuestNotificationView)
COMPONENT(ChainedQuestNotificationView)

namespace {

// Names the place where the player can collect the reward of a finished task: the inbox or the quest.
List<Find> FindsOf(const IGameEvent& event) {
    const auto& finished = dynamic_cast<const QuestEntityEvent&>(event);
    const Ptr<QuestItemVO> task = GameEngine::GetVO<QuestItemVO>(finished.QuestItemId);
    if (task && task->SendRewardToInbox) return {{"iconMailbox", 1, GameEngine::GetLocalizedString("LobbyBarInbox")}};
    const std::string& thumb = finished.QuestVo->ThumbId;
    return {{thumb.empty() ? "iconScroll" : thumb, 1, GameEngine::GetLocalizedString(finished.QuestVo->Title)}};
}

const bool hasToast = NotificationKind::Register({.eventTypes = {QuestEvents::OnQuestItemCompleted},
                                                  .createView = QuestNotificationView::CreateView,
                                                  .permission = NotificationPermission::Quests,
                                                  .findsOf = FindsOf,
                                                  .isDelayed = true});

}

Ref<BaseViewComponent> QuestNotificationView::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    const QuestEntityEvent& finished = *Cast<QuestEntityEvent>(event);
    const Ptr<QuestItemVO> task = GameEngine::GetVO<QuestItemVO>(finished.QuestItemId);
    if (!task) return {};
    return CreateToast<QuestNotificationView>(task->GroupId.empty() ? "QuestNotification" : "ChainedQuestNotification", finished,
                                              std::move(onDisappear));
}

void QuestNotificationView::Populate(const QuestEntityEvent& event) {
    if (!event.QuestVo->ThumbId.empty()) ImageExtension::LoadSprite(questImage, event.QuestVo->ThumbId);
}

std::string QuestNotificationView::SoundEffect() const { return GameSettings<QuestsSettings>().QuestNotificationSoundId(); }

void ChainedQuestNotificationView::Populate(const QuestEntityEvent& event) {
    Base::Populate(event);
    const Ptr<QuestItemVO> task = GameEngine::GetVO<QuestItemVO>(event.QuestItemId);
    completedSequenceTransformed->SetActive(task->IsLastOfChain());
    nextTaskTransform->SetActive(!task->IsLastOfChain());
    if (!task->IsLastOfChain()) nextTaskDescription->SetText(GameEngine::GetVO<QuestItemVO>(task->NextQuestItemId)->Words());
    else if (!task->SendRewardToInbox) completedSequenceTransformed->Get<Label>()->SetText(GetLocalizedString("QuestToastMessage"));
    if (const Ref<QuestEntity>& quest = event.QuestEntity)
        animatedPipView->Populate(quest->NumberOfSegmentsInQuest(task->GroupId), quest->NumberOfCompletedSegments(task->GroupId));
}

}
