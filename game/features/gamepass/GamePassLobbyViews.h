#pragma once
#include "game/features/gamepass/GamePassRewardView.h"
#include "game/lobby/tiles/menu/MenuTileView.h"
#include "game/notifications/BaseNotificationView.h"

// The views of the game pass outside of its window.
namespace Com::Velquor::Corvane {

// The game pass's tile in the lobby. It can still be opened after the season's end, and shows whether there are rewards to claim.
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

// Shows how many rewards the player can claim.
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

class GamePassLevelUpNotificationView : public BaseNotificationView<GamePassLevelUpEvent> {
public:
    using Event = GamePassLevelUpEvent;

    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

protected:
    void Populate(const Event& event) override;

private:
    Ref<GamePassRewardView> rewardView;
    Ref<Label> levelText, message;

    FIELDS(GamePassLevelUpNotificationView, BaseNotificationView<GamePassLevelUpEvent>, rewardView, levelText, message)
};

}
