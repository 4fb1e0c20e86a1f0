#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;

// The balloon over the bet that shows which items a spin may drop at this bet. Put it on the scene object of the betting view.
class BetDropsView : public BaseViewComponent {
public:
    // Opens the balloon with the items that a spin may drop at this bet level. If it is already open, it closes first.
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
    Ref<SceneObject> economyItemParent, row; // `row` holds the text and `economyItemParent`, which holds the items

    FIELDS(BetDropsView, BaseViewComponent, economyItemTooltip, economyItemTemplate, economyItemParent, row)
};

}
