#pragma once

#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

// How a machine is played, a card for each rule. Its rows and its texts "<Title>Slots…" give them.
class SlotRulesPage : public BaseViewComponent, public ISlotInfoPage {
public:
    bool IsValidComponent() override { return grid && cardTemplate && flatCardTemplate; }

    void PopulatePage(const SlotsConfigVO& config) override;

private:
    Ref<SceneObject> grid;
    Ptr<Template> cardTemplate, flatCardTemplate;

    FIELDS(SlotRulesPage, BaseViewComponent, grid, cardTemplate, flatCardTemplate)
};

}
