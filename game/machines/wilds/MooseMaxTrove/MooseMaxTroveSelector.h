#pragma once
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/notifications/BaseTooltip.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

// Lets the player choose one of the three enhanced spins, or none. Shows how much the chosen one adds to the bet.
class MooseMaxTroveEnhancedSpinSelectionView : public SideBetSelector {
public:
    bool IsValidComponent() override { return optionSelectorsButtons.Count() == HighestLevel() && Base::IsValidComponent(); }
    void Populate(Ref<BaseSlotsMachineView> ownerMachineView) override;
    int HighestLevel() const override { return 3; }

protected:
    void ShowLevel(bool isInteractable) override;

private:
    void OnOptionSelect(int option);

    // The logic of the base game. It also knows during a free game which enhanced spin the player has chosen.
    Ref<IBaseGameLogicController> baseGame;

    List<Ref<SideBetButton>> optionSelectorsButtons;
    Ref<Label> optionCostText;
    Ref<BaseTooltip> infoToolTip;
    Ref<Button> infoToolTipButton;
    Ref<SceneObject> tintObject;

    FIELDS(MooseMaxTroveEnhancedSpinSelectionView, SideBetSelector, optionSelectorsButtons, optionCostText, infoToolTip, infoToolTipButton,
           tintObject)
};

}
