#pragma once

#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

// Explains how a machine is played, with a card for each rule. The rules come from the machine's configuration, or from its own texts, such
// as "<Title>SlotsWildRule".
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
