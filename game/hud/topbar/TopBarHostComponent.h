#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Corvane {

class PlayerTopBarView;

// Takes the place of the top bar in a screen's template, and says what the bar shows and allows there. The bar itself is made at run time.
class TopBarHostComponent : public BaseViewComponent {
public:
    virtual bool ShouldShowLevelUpPopup() const { return true; }
    // Shows the top bar. A bar from an earlier call is replaced.
    virtual void Populate(bool isCompetitive = false, GameMode gameMode = GameMode::Standard, bool isAtMachine = false,
                          bool isVertical = false);
    virtual std::string TopBarAssetId(bool isVertical) const;
    virtual Ref<PlayerTopBarView> TopBarView() const;

    virtual bool HoldsToasts() const { return isCompetitive; }
    // Whether the small message about a new level must wait, for example until a free game is over. In a battle it always does, as the top
    // bar there doesn't show the coins that the player gets for the level.
    virtual bool HoldsLevelUps() const { return isCompetitive; }
    // Moves a small message of the top bar, such as the one about a new level, to a place where it covers nothing important. By default it
    // stays where the bar's template has it.
    virtual void Place(SceneObject&) {}

    const Ref<SceneObject>& TopBarParent() const { return topBarParent; }
    bool IsCompetitive() const { return isCompetitive; }

protected:
    bool IsValidComponent() override;

private:
    Ref<PlayerTopBarView> topBarView;
    bool isCompetitive = false;

    Ref<SceneObject> topBarParent; // contains the bar and its popups, so it is as large as the screen
    bool useSlimBar = false, allowHomeButton = true, allowVipButton = false, allowStoreButton = true, allowSettingsButton = true;
    bool allowAchievementsNotification = true, allowJackpotNotification = true;

    FIELDS(TopBarHostComponent, BaseViewComponent, topBarParent, useSlimBar, allowHomeButton, allowVipButton, allowStoreButton,
           allowSettingsButton, allowAchievementsNotification, allowJackpotNotification)
};

}
