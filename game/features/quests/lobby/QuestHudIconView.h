#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
class Sprite;
}

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
class SimpleCountdownTimer;
}

namespace Com::Velquor::Corvane {

class PlayerHomeView;
class QuestEntity;

// The quests' button in the lobby's bottom bar. It shows the current quest with its progress and time. Between two quests, it counts down
// to the next one, and then asks the backend for it.
class QuestHudIconView : public BaseViewComponent, public IScreenGuest {
public:
    static constexpr double CheckForQuestDelaySeconds = 5;

    void Populate(Ref<PlayerHomeView> owner);
    void RefreshIcon();
    void Suspend() override;
    void Resume() override;

private:
    void Listen(bool isOn);
    void ShowRunning(const QuestEntity& quest);
    void UpdateActiveQuestTimer(const QuestEntity& quest);
    void UpdateNextQuestTimer();
    void OnQuestExpired();
    void OnNextQuestDue();
    void CheckForNewQuest();
    void OnIconButtonClick();

    Ref<PlayerHomeView> ownerHomeView;
    Running questCheck;

    Ref<Button> mainButton;
    Ref<SceneObject> activeBG, inactiveBG, notificationContainer, progressBarContainer;
    Ref<SimpleCountdownTimer> timerContainer;
    Ref<Label> title, questCompleteText, notificationText;
    Ref<Image> questImage;
    Ptr<Sprite> defaultQuestSprite;
    Ref<BaseProgressBar> progressBar;

    FIELDS(QuestHudIconView, BaseViewComponent, mainButton, activeBG, inactiveBG, notificationContainer, progressBarContainer,
           timerContainer, title, questCompleteText, notificationText, questImage, defaultQuestSprite, progressBar)
};

}
