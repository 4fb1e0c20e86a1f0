#pragma once
#include "framework/core/time/Latch.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class Label;
class Template;
}
namespace Com::Velquor::Pelmont {
class ITimedTask;
}

namespace Com::Velquor::Corvane {

class PlayerStatsView;
struct PlayerLevelVO;

// A new level and its rewards. They are stored already: collecting only rolls the coin counter, and then the popup reports its end, once.
class LevelUpPopupView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerStatsView> statsView, Ptr<PlayerLevelVO> level, Delegate<void()> onClose);
    void OnCollectButtonClick();

protected:
    void OnVisibilityChanged(bool isVisible) override;

private:
    void CallCloseCallback() {
        counter = nullptr;
        std::exchange(onCloseCallback, {})();
    }

    Ref<PlayerStatsView> statsView;
    Ptr<PlayerLevelVO> playerLevelVO;
    Latch::Hold counter; // while the rewards roll it
    Delegate<void()> onCloseCallback;

    Ref<Label> playerLevelText;
    Ref<Button> collectButton;
    Ptr<Template> rewardViewTemplate;
    Ref<SceneObject> rewardsContainer;
    Ref<SceneObject> collectEffect;
    Ref<Label> newsText;

    OPTIONAL(collectEffect)
    FIELDS(LevelUpPopupView, BaseViewComponent, playerLevelText, collectButton, rewardViewTemplate, rewardsContainer, collectEffect,
           newsText)
};

// A new level and its coins in a corner, for two seconds, while the game goes on. Coins add up for as long as it stays open.
class MiniLevelUpPopupView : public BaseViewComponent {
public:
    static constexpr int AutoCloseMS = 2000;

    void Populate(int level, std::int64_t coins, const std::string& news, Delegate<void()> onClose);
    void ToggleVisibility(bool isVisible) override;

protected:
    void OnComponentDestroyed() override { KillTimedTask(); }

private:
    void OnAutoCloseTimeDone();
    void KillTimedTask();

    Ptr<ITimedTask> autoCloseTimedTask;
    std::int64_t shownCoins = 0;
    Delegate<void()> onClose;

    Ref<Label> playerLevelText;
    Ptr<Template> rewardViewTemplate;
    Ref<SceneObject> rewardsContainer;
    Ref<Label> newsText;

    FIELDS(MiniLevelUpPopupView, BaseViewComponent, playerLevelText, rewardViewTemplate, rewardsContainer, newsText)
};

}
