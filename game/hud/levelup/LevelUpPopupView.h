#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor {
class Button;
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

struct PlayerLevelVO;

// Keeps the counters from showing the rewards for a level, which the player already has.
List<Ptr<Withheld>> WithholdRewards(const PlayerLevelVO& level);

// Tells the player of a new level and its rewards. He already has the rewards; when he collects them, they only fly to their counters. Then
// `onClose` is called, once.
class LevelUpPopupView : public BaseViewComponent {
public:
    void Populate(Ptr<PlayerLevelVO> level, Delegate<void()> onClose);
    void OnCollectButtonClick();

protected:
    void OnVisibilityChanged(bool isVisible) override;

private:
    void CallCloseCallback() { std::exchange(onCloseCallback, {})(); }

    Ptr<PlayerLevelVO> playerLevelVO;
    List<Ptr<Withheld>> uncollected;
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

// Tells of a new level and its coins in a corner for two seconds, while the game goes on. If more levels follow in that time, it shows
// their coins together.
class MiniLevelUpPopupView : public BaseViewComponent {
public:
    static constexpr double AutoCloseSeconds = 2;

    void Populate(int level, std::int64_t coins, const std::string& news, Delegate<void()> onClose);
    void ToggleVisibility(bool isVisible) override;

private:
    void OnAutoCloseTimeDone();

    Running autoClose;
    std::int64_t shownCoins = 0;
    Delegate<void()> onClose;

    Ref<Label> playerLevelText;
    Ptr<Template> rewardViewTemplate;
    Ref<SceneObject> rewardsContainer;
    Ref<Label> newsText;

    FIELDS(MiniLevelUpPopupView, BaseViewComponent, playerLevelText, rewardViewTemplate, rewardsContainer, newsText)
};

}
