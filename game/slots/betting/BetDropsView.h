#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The balloon over the bet that shows what a spin may drop at it. It stands on the object of the betting view.
class BetDropsView : public BaseViewComponent {
public:
    // A balloon that is up closes first.
    void ShowFor(int betLevel);

protected:
    void OnComponentStarted() override;

private:
    List<std::string> PossibleItems() const;
    void ToggleEconomyItemTooltip();
    void FitRow();
    void OnEconomyItemTooltipDisappear();

    int betLevel = 0;
    bool redisplayEconItemTooltip = false;

    Ref<BaseTooltip> economyItemTooltip;
    Ptr<Template> economyItemTemplate;
    Ref<SceneObject> economyItemParent, row; // the items, and the line of words and items

    FIELDS(BetDropsView, BaseViewComponent, economyItemTooltip, economyItemTemplate, economyItemParent, row)
};

}
