#pragma once

#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

// How a machine is played, a card for each rule. Its rows give all of them but its own, which is the text "<Title>Rules".
class SlotRulesPage : public BaseViewComponent, public ISlotInfoPage {
public:
    bool IsValidComponent() override { return grid && cardTemplate; }

    void PopulatePage(const SlotsConfigVO& config) override;

private:
    void AddCard(const std::string& spriteId, const char* titleKey, const std::string& text);

    Ref<SceneObject> grid;
    Ptr<Template> cardTemplate;

    FIELDS(SlotRulesPage, BaseViewComponent, grid, cardTemplate)
};

}
