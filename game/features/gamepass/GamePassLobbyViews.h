#pragma once
#include "game/features/gamepass/GamePassRewardView.h"
#include "game/lobby/tiles/menu/MenuTileView.h"
#include "game/notifications/BaseNotificationView.h"

// What shows of the pass outside its window.
namespace Com::Velquor::Corvane {

// The pass's tile. After a season's end it is dimmed, but can be opened, and says so while there is something left to claim.
class GamePassTileView : public MenuTileView {
protected:
    void OnComponentReady() override;
    void PopulateTile(const std::string& text, DateTime countdown, bool isDimmed) override;

private:
    void RefreshClaimSign();

    Ref<Button> claimButton;
    Ref<SceneObject> claimSign;

    FIELDS(GamePassTileView, MenuTileView, claimButton, claimSign)
};

// The number of rewards that wait for a claim.
class GamePassNotificationBadgeView : public BaseViewComponent {
protected:
    void OnComponentReady() override;

private:
    void OnRewardUnlocked() { animator->SetTriggerIfActive("Pop"); }
    void RefreshCount();

    Ref<Label> countText;
    Ref<Animator> animator;
    Ref<SceneObject> notification;

    FIELDS(GamePassNotificationBadgeView, BaseViewComponent, countText, animator, notification)
};

class GamePassLevelUpEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "GamePassLevelUpNotificationView.Event.ShowNotification";

    explicit GamePassLevelUpEvent(Ptr<GamePassLevelsVO> level) : BaseGameEvent(ShowNotification), LevelGained(std::move(level)) {}

    Ptr<GamePassLevelsVO> LevelGained;
};

// The toast of a level that the player has reached.
class GamePassLevelUpNotificationView : public BaseNotificationView<GamePassLevelUpEvent> {
public:
    using Event = GamePassLevelUpEvent;

    // Empty when its template cannot be had.
    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    void Populate(const Event& event) override;

private:
    Ref<GamePassRewardView> rewardView;
    Ref<Label> levelText, message;

    FIELDS(GamePassLevelUpNotificationView, BaseNotificationView<GamePassLevelUpEvent>, rewardView, levelText, message)
};

}
