#include "game/features/quests/window/QuestProgressView.h"

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/quests/QuestEntity.h"

namespace Com::Velquor::Corvane {

COMPONENT(QuestProgressView)

namespace {

float ShareOfCheckpoints(const QuestEntity& quest) {
    return float(quest.NumberOfCompletedCheckpoints()) / float(std::max(quest.QuestCheckpoints().Count(), 1));
}

// The caption of the countdown, which runs until the quest ends. If the player has already finished his own quest, it runs until his next
// one begins.
std::string CaptionOf(const QuestEntity& quest) {
    const bool awaitsNext = quest.QuestTo()->IsOver() && !quest.QuestVo()->IsClanQuest;
    return GameEngine::GetLocalizedString(awaitsNext ? "NextQuestIn" : "EndsIn");
}

}

void QuestProgressView::Populate(const QuestEntity& quest) {
    timer->ToggleVisibility(!quest.QuestTo()->EndTime.empty());
    timer->Populate(quest.QuestTo()->ExpiryDate());
    endsInText->SetText(CaptionOf(quest));
    checkpointParent->RemoveAllChildren();
    for (int left = quest.QuestCheckpoints().Count(); left > 0; --left) checkpointTemplate->Instantiate(checkpointParent);
    progressBar->SetProgressWithoutAnimation(ShareOfCheckpoints(quest));
}

void QuestProgressView::UpdateProgress(const QuestEntity& quest) {
    timer->UpdateTimer(quest.QuestTo()->ExpiryDate()); // once the player has finished his quest, this is when the next one comes
    endsInText->SetText(CaptionOf(quest));
    progressBar->SetProgress(ShareOfCheckpoints(quest));
}

}
