#include "game/slots/celebration/BaseBigWinPopupView.h"

#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseBigWinPopupView)

void BaseBigWinPopupView::Populate(Ref<BaseSlotsHomeView> homeView) {
    ownerHomeView = std::move(homeView);
    ownerHomeView->SlotMachineView()->PopulateOffScreenAnimation(offScreenTemplate->Id(), offScreenTemplate);
    Toggle(false);
}

void BaseBigWinPopupView::StartSequence() {
    Toggle(true);
    fadeOutTask.Start(GameSettings().GenericBigWinFadeTimeMS(), {this, &BaseBigWinPopupView::EndSequence});
}

void BaseBigWinPopupView::EndSequence() {
    fadeOutTask.Cancel();
    Toggle(false);
}

void BaseBigWinPopupView::Toggle(bool isShown) {
    ToggleVisibility(isShown);
    if (ownerHomeView) ownerHomeView->SlotMachineView()->ToggleOffScreenAnimation(offScreenTemplate->Id(), isShown);
}

}
