#include "engine/animation/Animator.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SavannaHunt/SavannaHuntSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SavannaHunt {

using SavannaHuntSlotDataSTO = BaseSlotDataSTO;
MACHINE(SavannaHunt, BaseFreeGameLogicController)

// Five reels with a free game, which can also be bought. If four lions win on a line, a pride of lions runs across the screen.
class SavannaHuntMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    // Starts the running lions. If the win is so large that its message would cover them, the message waits until they have passed.
    void PreOnAllReelsStopped() override {
        if (!HasPrideWon()) return Base::PreOnAllReelsStopped();
        pride->OwnerSceneObject().SetActive(true);
        if (!WinMessageView()->TriggersCoinShower(ActiveController()->CurrentSpinWinMultiplier())) return Base::PreOnAllReelsStopped();
        CallAfter(HuntSeconds, Hold("the lions' hunt", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    }

    void PreReelsSpinLoopStart() override { pride->SetBoolIfActive("IsOver", true); }

private:
    static constexpr int LionsOfAPride = 4;
    static constexpr float HuntSeconds = 1.5f;

    bool HasPrideWon() const {
        return CurrentPayResultsList().Any([this](const Ptr<SlotPayResult>& win) {
            return win->MatchCount >= LionsOfAPride && win->PayEntryVO && win->PayEntryVO->MatchSymbolVO()->Id == hunter;
        });
    }

    Ref<Animator> pride;
    std::string hunter;

    FIELDS(SavannaHuntMachineView, BaseSlotsMachineView, pride, hunter)
};

COMPONENT(SavannaHuntMachineView)

}
