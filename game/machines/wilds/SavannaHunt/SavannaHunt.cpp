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

    void OnPopulate() override {
        Base::OnPopulate();
        GameEngine::AddEventListener(SlotsViewEvent::OnCoinShowerClosed, {this, &SavannaHuntMachineView::StartHunt});
    }

    // A big win's popup would cover the lions, so they wait for its end.
    void OnAllReelsStopped() override {
        const auto isPride = [this](const Ptr<SlotPayResult>& win) {
            return win->MatchCount >= LionsOfAPride && win->PayEntryVO && win->PayEntryVO->MatchSymbolVO()->Id == hunter;
        };
        isHuntDue = CurrentPayResultsList().Any(isPride);
        if (!WinMessageView()->TriggersCoinShower(ActiveController()->CurrentSpinWinMultiplier())) StartHunt();
        Base::OnAllReelsStopped();
    }

private:
    static constexpr int LionsOfAPride = 4;

    void StartHunt() {
        if (!std::exchange(isHuntDue, false)) return;
        pride->SetActive(false); // a hunt that still runs begins anew
        pride->SetActive(true);
    }

    bool isHuntDue = false;

    Ref<SceneObject> pride;
    std::string hunter;

    FIELDS(SavannaHuntMachineView, BaseSlotsMachineView, pride, hunter)
};

COMPONENT(SavannaHuntMachineView)

}
