/*
 * Gives the popup that sells free games its sounds: both views look up the ids of their select,
 * confirm and enter sounds in the settings of the machine they belong to, through `OwnSetting`.
 */
#include "game/slots/SlotMachine.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"

// The purchase of free games on the machines that have all its sounds for themselves.
namespace Com::Velquor::Corvane {
namespace {

class PlayOrKeepOfferView : public BaseHyperBonusButtonView {
protected:
    std::string PopupSelectSoundId() const override {
        // The offer must stand below a machine view in the scene, because it finds the machine by
        // a search through its parents.
        return OwnerSceneObject().GetInParent<BaseSlotsMachineView>()->OwnSetting("BonusPopupSelectSoundId");
    }

    FIELDS(PlayOrKeepOfferView, BaseHyperBonusButtonView)
};

class PlayOrKeepPurchaseView : public BaseHyperBonusPopupView {
public:
    std::string PopupConfirmSoundId() const override { return machineView->OwnSetting("BonusPopupConfirmSoundId"); }
    std::string PopupEnterSoundId() const override { return machineView->OwnSetting("BonusPopupEnterSoundId"); }

    FIELDS(PlayOrKeepPurchaseView, BaseHyperBonusPopupView)
};

COMPONENT(PlayOrKeepOfferView)
COMPONENT(PlayOrKeepPurchaseView)

}
}
