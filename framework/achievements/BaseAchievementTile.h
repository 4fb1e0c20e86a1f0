#pragma once
#include "framework/achievements/AchievementRecords.h"
#include "framework/ui/timers/CountdownTimers.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {

class BaseAchievementEvent;
class BaseAchievementTile;
class BaseProgressBar;

using AchievementTileCallback = Delegate<void(Ref<BaseAchievementTile>)>;

// One achievement in a list: its progress and time, its rewards, and the button that collects them.
class BaseAchievementTile : public BaseViewComponent {
public:
    virtual void Populate(Ptr<IAchievementVO> achievementVO, AchievementTileCallback onCollected);
    void UpdateProgress();

    const Ptr<IAchievementVO>& AchievementVO() const { return row; }
    bool IsReadyToCollect() const { return Is(AchievementStateEnum::Completed); }
    bool IsCollected() const { return Is(AchievementStateEnum::Collected); }

protected:
    void OnComponentReady() override;

    virtual void PlayButtonSound() = 0;
    // Plays what is shown after the reward was collected. An override must call OnCollectedAnimationCompleted when its animation has ended.
    virtual void PlayCollectedAnimation() { OnCollectedAnimationCompleted(); }
    void OnCollectedAnimationCompleted() { onCollectedCallback(this); }

private:
    bool Is(AchievementStateEnum state) const;
    void CreateRewards();
    void OnCollectButtonClick();
    void OnAchievementUpdated(const BaseAchievementEvent& event);

    Ptr<IAchievementVO> row;
    AchievementTileCallback onCollectedCallback;

    Ref<Label> titleText, descriptionText, progressText;
    Ref<BaseCountdownTimer> remainingTimeText;
    Ref<Image> thumbImg;
    Ref<SceneObject> progressContainer, rewardsContainer;
    Ref<BaseProgressBar> progressBar;
    Ptr<Template> rewardViewTemplate;
    Ref<Button> collectButton;

    FIELDS(BaseAchievementTile, BaseViewComponent, titleText, descriptionText, progressText, remainingTimeText, thumbImg, progressContainer,
           rewardsContainer, progressBar, rewardViewTemplate, collectButton)
};

}
