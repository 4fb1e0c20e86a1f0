/*
 * Registers the machine with the logic for bought windows, and defines a view with one main and
 * two additional windows. The template fills one pair of dividers for each window, and `Dividers`
 * gathers the pairs both for the check and for adding them to the lights.
 */
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/GlintTowerMax/GlintTowerMachineView.h"
#include "game/machines/classic/GlintTowerMax/GlintTowerMaxSettings.h"

namespace Com::Velquor::Corvane::GlintTowerMax {

MACHINE(GlintTowerMax, BoughtWindowsLogic)

// Three windows of reels, side by side.
class GlintTowerMaxMachineView : public GlintTowerMachineView {
public:
    bool IsValidComponent() override {
        return additionalReelParents.Count() == 2 && Dividers().All([](const auto& pair) { return pair.Count() == 2; }) &&
               Base::IsValidComponent();
    }

protected:
    void OnComponentReady() override {
        Base::OnComponentReady();
        // The call names no window, so the pairs must stay in this order. Idle has no trigger
        // here.
        for (const auto& pair : Dividers()) AddDividers(pair, {nullptr, "TriggerSpin", "TriggerWin"});
    }

private:
    List<List<Ref<Animator>>> Dividers() const {
        return {machine1ReelDividerAnimators, machine2ReelDividerAnimators, machine3ReelDividerAnimators};
    }

    List<Ref<Animator>> machine1ReelDividerAnimators, machine2ReelDividerAnimators, machine3ReelDividerAnimators;

    FIELDS(GlintTowerMaxMachineView, GlintTowerMachineView, machine1ReelDividerAnimators, machine2ReelDividerAnimators,
           machine3ReelDividerAnimators)
};

COMPONENT(GlintTowerMaxMachineView)

}
