#include "game/casino/registry/Machine.h"
#include "game/machines/classic/GlintTowerFour/GlintTowerFourSettings.h"
#include "game/machines/classic/GlintTowerMax/GlintTowerMachineView.h"

namespace Com::Velquor::Corvane::GlintTowerFour {

// The logic of the base game. Until the first reply, the main window shows the reel set that a setting names. The base class would choose
// one at random, which could be that of another window.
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

// A machine with four windows of reels. When a lower side bet closes a window, the lights between its reels go out.
class GlintTowerFourMachineView : public GlintTowerMachineView {
public:
    bool IsValidComponent() override {
        return additionalReelParents.Count() == 3 && reelDividerAnimators.Count() == 8 && Base::IsValidComponent();
    }

    // Sets all lights anew, as a changed side bet may have opened or closed a window.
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
