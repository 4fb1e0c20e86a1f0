#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/GameModeEnum.h"

namespace Com::Velquor::Corvane {

class PlayerTopBarView;

// Stands for the top bar in a screen's template and says what the bar may do there. The bar itself is made at run time.
class TopBarHostComponent : public BaseViewComponent {
public:
    virtual bool ShouldShowLevelUpPopup() const { return true; }
    // Replaces the bar of an earlier call.
    virtual void Populate(bool isCompetitive = false, GameMode gameMode = GameMode::Standard, bool isAtMachine = false,
                          bool isVertical = false);
    virtual std::string TopBarAssetId(bool isVertical) const;
    virtual Ref<PlayerTopBarView> TopBarView() const;
    virtual void ToggleTopBar(bool isVisible) { topBarParent->SetActive(isVisible); }

    // Whether news must wait for now.
    virtual bool HoldsToasts() const { return isCompetitive; }
    // Whether small level-ups must wait, which otherwise come while the game goes on. A battle's counter doesn't show the coins that they
    // bring.
    virtual bool HoldsLevelUps() const { return isCompetitive; }
    // Moves a toast or a small level-up to where it hides nothing that counts. The lobby has a place for it in the bar's template.
    virtual void Place(SceneObject&) {}

    const Ref<SceneObject>& TopBarParent() const { return topBarParent; }
    bool IsCompetitive() const { return isCompetitive; }

protected:
    bool IsValidComponent() override;

private:
    Ref<PlayerTopBarView> topBarView;
    bool isCompetitive = false;

    Ref<SceneObject> topBarParent; // as large as the screen: the bar's popups fill it
    bool useSlimBar = false, allowHomeButton = true, allowVipButton = false, allowStoreButton = true, allowSettingsButton = true;
    bool allowAchievementsNotification = true, allowJackpotNotification = true;

    FIELDS(TopBarHostComponent, BaseViewComponent, topBarParent, useSlimBar, allowHomeButton, allowVipButton, allowStoreButton,
           allowSettingsButton, allowAchievementsNotification, allowJackpotNotification)
};

}
