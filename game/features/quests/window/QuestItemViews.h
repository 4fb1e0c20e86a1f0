#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/quests/QuestsRecords.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class AnimatedPipView;
class QuestView;
class RewardStripView;

// A task in the quest's window: what to do, the progress, and the rewards.
class BaseQuestItemView : public BaseViewComponent {
public:
    virtual void Populate(Ref<QuestView> owner, Ptr<QuestItemTO> record);
    void UpdateQuestItemTO(Ptr<QuestItemTO> record);
    virtual void ToggleCollectButtonInteraction(bool interactive);
    const Ptr<QuestItemTO>& QuestItemTo() const { return questItemTo; }

protected:
    void OnComponentReady() override;
    virtual void UpdateProgress();

    Ref<QuestView> ownerQuestView;
    Ptr<QuestItemTO> questItemTo;
    Ptr<QuestItemVO> row;

    Ref<Button> collectButton;

private:
    void OnCollectButtonClick();

    Ref<Label> titleText, descriptionText, progressText, totalText;
    Ref<SceneObject> questImageContainer, progressBarContainer;
    Ref<Image> questImage;
    Ref<BaseProgressBar> progressBar;
    Ref<RewardStripView> rewardsContainer;
    Ref<BaseCountdownTimer> remainingTime;

    FIELDS(BaseQuestItemView, BaseViewComponent, collectButton, titleText, descriptionText, progressText, totalText, questImageContainer,
           progressBarContainer, questImage, progressBar, rewardsContainer, remainingTime)
};

// A task that the player can do at any time during the quest. For tasks that follow each other, there is `ChainedQuestItemView`.
class QuestItemView : public BaseQuestItemView {
protected:
    void UpdateProgress() override;

private:
    bool isClanQuest = false;
    Ref<SceneObject> claimedContainer;
    Ref<Label> claimedText;

    FIELDS(QuestItemView, BaseQuestItemView, isClanQuest, claimedContainer, claimedText)
};

// Shows the current task of a chain, in which each task follows when the one before is done. A button leads to the task's machine. If the
// reward was sent to the inbox, another button leads there.
class ChainedQuestItemView : public BaseQuestItemView {
public:
    void Populate(Ref<QuestView> owner, Ptr<QuestItemTO> record) override;
    void ToggleCollectButtonInteraction(bool interactive) override;

protected:
    void OnComponentReady() override;
    void UpdateProgress() override;

private:
    void OnOpenGameClicked();
    void OnOpenInboxClicked();

    Ref<Button> openGameButton, openInboxButton;
    Ref<SceneObject> claimedContainer;
    Ref<AnimatedPipView> animatedPipView;

    FIELDS(ChainedQuestItemView, BaseQuestItemView, openGameButton, openInboxButton, claimedContainer, animatedPipView)
};

}
