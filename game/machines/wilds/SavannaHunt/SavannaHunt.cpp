#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SavannaHunt/SavannaHuntSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SavannaHunt {

using SavannaHuntSlotDataSTO = BaseSlotDataSTO;
MACHINE(SavannaHunt, BaseFreeGameLogicController)

// Five plain reels with a free game, which can also be bought. Four lions on a line go hunting.
class SavannaHuntMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    void OnAllReelsStopped() override {
        const auto isPride = [this](const Ptr<SlotPayResult>& win) {
            return win->MatchCount >= LionsOfAPride && win->PayEntryVO && win->PayEntryVO->MatchSymbolVO()->Id == hunter;
        };
        // A big win's popup would cut them off.
        pride->SetActive(CurrentPayResultsList().Any(isPride) &&
                         !WinMessageView()->TriggersCoinShower(ActiveController()->CurrentSpinWinMultiplier()));
        Base::OnAllReelsStopped();
    }

private:
    static constexpr int LionsOfAPride = 4;

    Ref<SceneObject> pride;
    std::string hunter;

    FIELDS(SavannaHuntMachineView, BaseSlotsMachineView, pride, hunter)
};

COMPONENT(SavannaHuntMachineView)

}
