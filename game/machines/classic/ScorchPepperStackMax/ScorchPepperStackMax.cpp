/*
 * Runs a machine of three windows whose lights follow the machine's state. Once the view is ready,
 * it deals the divider and pin animators out to one light group per window, by their order in the
 * lists. Each state change then updates the skeleton and, unless `AreLightsStill()`, the groups:
 * they spin together, but only windows with pays show a win.
 */
#include "engine/animation/Skeleton.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ScorchPepperStackMax/ScorchPepperStackMaxSettings.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane::ScorchPepperStackMax {

using ScorchPepperStackMaxSlotDataSTO = WindowsSlotDataSTO;
MACHINE(ScorchPepperStackMax, WithWindows<BaseGameLogicController>)

namespace ScorchPepperStackMaxConstants {
constexpr int TOTAL_MACHINE_COUNT = 3, TOP_MACHINE_ID = 0;
constexpr int MAX_MACHINE_PIN_LIGHT = 6, MAX_MACHINE_DIVIDER_CHILI = 4;
}
using namespace ScorchPepperStackMaxConstants;

// Three windows above each other, the main one on top. Each has lights of its own, which show only its own wins.
class ScorchPepperStackMaxMachineView : public WindowsMachineView {
public:
    // The main window has no parent in this list, so three windows need two.
    bool IsValidComponent() override { return additionalReelParents.Count() == TOTAL_MACHINE_COUNT - 1 && Base::IsValidComponent(); }

    // Lights the won jackpot on the machine's meters, but doesn't dispatch `OnJackpotHit`. So jackpots of this machine don't count for
    // tasks such as "win a jackpot".
    void DispatchJackpotWonEvent() override { ProgressivesView()->ShowWin(); }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        // Integer division picks the window: with 4 dividers each, animators 0 to 3 go to window 0
        // and 4 to 7 to window 1. The list must be ordered by window and hold at most 12, as there
        // are three groups.
        for (int i = 0; i < reelFrameDividerAnimators.Count(); ++i)
            machineLights[i / MAX_MACHINE_DIVIDER_CHILI].Add({reelFrameDividerAnimators[i]}, Lights::StateNames);
        // Six pins per window, at most 18, so pin 13 belongs to window 2.
        for (int i = 0; i < pinLightAnimators.Count(); ++i)
            machineLights[i / MAX_MACHINE_PIN_LIGHT].Add({pinLightAnimators[i]}, {"Idle", "Idle", "Win"});
    }

    void SetMachineState(MachineStates state) override {
        using enum MachineStates;
        PlaySpinAnimation(state == Win ? "Win" : "Idle");
        if (AreLightsStill()) return;
        for (int machine = 0; machine < TOTAL_MACHINE_COUNT; ++machine)
            machineLights[machine].Show(state == Spin ? Spin : HasPays(machine) ? Win : Idle);
    }

private:
    bool HasPays(int machine) const {
        const auto data = Data<ScorchPepperStackMaxSlotDataSTO>();
        // The main window's wins have a list of their own. The extra windows count from 0, so
        // machine 1 asks for list 0. Before the first reply there are no pays.
        return data && (machine == TOP_MACHINE_ID ? !data->SlotPayResultInfos.IsEmpty() : data->HasListedPays(machine - 1));
    }

    void PlaySpinAnimation(const char* name) {
        // Idle and Spin share a name, so going from one to the other lets the animation run on
        // instead of restarting it.
        if (spinAnimation->GetAnimationState()->AnimationName() != name) spinAnimation->Play(name, {}, {}, true);
    }

    List<Lights> machineLights = List<Lights>::Filled(TOTAL_MACHINE_COUNT, {});

    List<Ref<Animator>> reelFrameDividerAnimators, pinLightAnimators;
    Ref<Skeleton4AnimationControllerComponent> spinAnimation;

    FIELDS(ScorchPepperStackMaxMachineView, WindowsMachineView, reelFrameDividerAnimators, pinLightAnimators, spinAnimation)
};

COMPONENT(ScorchPepperStackMaxMachineView)

}
