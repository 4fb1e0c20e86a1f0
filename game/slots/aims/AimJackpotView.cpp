#include "framework/core/GameEngine.h"
#include "game/slots/info/BaseSlotsInfoScreenView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Shows how much a jackpot is worth. It stands in the machine's rules, on the card that says how to win this jackpot.
class AimJackpotView : public ProgressivesValuesDisplayView, public ISlotInfoPage {
public:
    void PopulatePage(const SlotsConfigVO& config) override {
        Populate({.configId = config.Id, .ownerMachine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>(), .suppressMystery = true});
    }

protected:
    void PopulatePoolVOs() override {
        Base::PopulatePoolVOs();
        KeepOnly(jackpot);
    }

private:
    JackpotTypeEnum jackpot = JackpotTypeEnum::None;

    FIELDS(AimJackpotView, ProgressivesValuesDisplayView, jackpot)
};

COMPONENT(AimJackpotView)

}
