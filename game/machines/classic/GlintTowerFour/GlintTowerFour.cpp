#include "game/casino/registry/Machine.h"
#include "game/machines/classic/GlintTowerFour/GlintTowerFourSettings.h"
#include "game/machines/classic/GlintTowerMax/GlintTowerMachineView.h"

namespace Com::Velquor::Corvane::GlintTowerFour {

// Before any reply its main window has a reel set by setting, not one by chance.
class GlintTowerFourBaseGameLogicController : public BoughtWindowsLogic {
public:
    using BoughtWindowsLogic::BoughtWindowsLogic;

    void InitiateReelSymbols() override {
        const std::string named = CurrentSpinData() ? CurrentSpinData()->ReelsSetId : "";
        const auto& settings = GameSettings();
        LoadReelSet(GameEngine::GetVO<SlotReelSetVO>(named.empty() ? settings.GlintTowerFourDefaultReelSetId() : named));
    }
};

MACHINE(GlintTowerFour, GlintTowerFourBaseGameLogicController)

// Four windows, whose dividers go out when they are given up.
class GlintTowerFourMachineView : public GlintTowerMachineView {
public:
    bool IsValidComponent() override {
        return additionalReelParents.Count() == 3 && reelDividerAnimators.Count() == 8 && Base::IsValidComponent();
    }

    // Called for a change of level, too, as that prices the bet anew.
    void OnBettingChanged() override {
        Base::OnBettingChanged();
        SetMachineState(MachineStates::Idle);
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        for (int i = 0; i < reelDividerAnimators.Count(); i += 2) AddDividers({reelDividerAnimators[i], reelDividerAnimators[i + 1]});
    }

private:
    List<Ref<Animator>> reelDividerAnimators;

    FIELDS(GlintTowerFourMachineView, GlintTowerMachineView, reelDividerAnimators)
};

COMPONENT(GlintTowerFourMachineView)

}
