#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/notifications/BaseTooltip.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// The meter in a machine's top bar: one jackpot at a time, with a lock on those that the bet cannot win.
class ProgressivesValuesTopBarDisplayView : public ProgressivesValuesDisplayView {
public:
    void Populate(const JackpotDisplayOptions& options) override {
        if (!IsPopulated()) {
            progressiveAnimators.Reverse();
            lockAnimators.Reverse();
            lockedTooltip->Populate({});
            lockedButton->OnClick().Add({this, &ProgressivesValuesTopBarDisplayView::ExplainLock});
        }
        Base::Populate(options);
        ShowLocks();
        for (int slot = 0; slot <= MysterySlot(); ++slot) AnimatorOf(slot)->SetBoolIfActive("IsVisible", false);
        progressiveIndex = -1;
        CycleAnew();
    }

protected:
    bool IsValidComponent() override {
        const int slots = progressiveValueText.Count();
        return Base::IsValidComponent() && progressiveParents.Count() == slots && !progressiveParents.Contains(nullptr) &&
               progressiveAnimators.Count() == slots && lockAnimators.Count() == 2 * slots && mysteryLockAnimators.Count() == 2;
    }

    void PopulatePoolVOs() override {
        Base::PopulatePoolVOs();
        ShowLocks();
    }

    // If the mystery jackpot has appeared or gone, shows the next jackpot at once.
    void OnMysteryProgressivesUpdated() override {
        const bool wasShown = IsShown(MysterySlot());
        Base::OnMysteryProgressivesUpdated();
        ShowLocks();
        if (IsShown(MysterySlot()) == wasShown) return;
        if (progressiveIndex == MysterySlot()) progressiveIndex = -1;
        CycleAnew();
    }

private:
    int MysterySlot() const { return progressiveAnimators.Count(); }
    Ref<Animator> AnimatorOf(int slot) const { return progressiveAnimators.At(slot, mysteryAnimator); }

    bool IsShown(int slot) const {
        const Ref<SceneObject> parent = slot == MysterySlot() ? mysteryProgressiveParent : Slot(slot);
        return parent && parent->IsActive();
    }

    void ShowLocks() {
        const PoolRows growing = PoolVOs().Where([](const PoolRow& row) { return row->Increment > 0; });
        for (int lock = 0; lock < std::min(lockAnimators.Count(), 2 * growing.Count()); ++lock)
            lockAnimators[lock]->SetBoolIfActive("IsVisible", !growing[lock / 2]->ShouldAward);
        if (!MysteryPoolVO()) return;
        const auto logic = OwnerMachine()->BaseGameLogicController();
        const bool canWin = MysteryProgressivesManager::ValidBetLevelForMysteryProgressive(
            logic->CorrespondingBetLevel(logic->PendingPlayerBetMultiplier()), CorvaneEngine::IsHighRoller());
        for (const Ref<Animator>& lock : mysteryLockAnimators) lock->SetBoolIfActive("IsVisible", !canWin);
    }

    void ExplainLock() {
        const Ref<Animator> lock = progressiveIndex == MysterySlot() ? mysteryLockAnimators.At(0) : lockAnimators.At(2 * progressiveIndex);
        if (lock && lock->GetBool("IsVisible")) lockedTooltip->ToggleTooltip(true);
    }

    void CycleAnew() {
        cycle.Stop();
        cycle = Routines::Start(Cycle());
    }

    // Waits in real time: the game hurries while many prizes are counted, and the meter would flicker.
    Routine Cycle() {
        co_await NextFrame();
        while (ShowNext()) co_await RealSeconds{cycleSeconds};
    }

    bool ShowNext() {
        for (int step = 1; step <= MysterySlot() + 1; ++step) {
            const int next = (progressiveIndex + step) % (MysterySlot() + 1);
            if (next == progressiveIndex || !IsShown(next)) continue;
            if (progressiveIndex >= 0) AnimatorOf(progressiveIndex)->SetBoolIfActive("IsVisible", false);
            AnimatorOf(progressiveIndex = next)->SetBoolIfActive("IsVisible", true);
            return true;
        }
        return false;
    }

    Running cycle;
    int progressiveIndex = -1;

    float cycleSeconds = 2;
    List<Ref<Animator>> progressiveAnimators, lockAnimators, mysteryLockAnimators;
    Ref<Animator> mysteryAnimator;
    Ref<Button> lockedButton;
    Ref<BaseTooltip> lockedTooltip;

    FIELDS(ProgressivesValuesTopBarDisplayView, ProgressivesValuesDisplayView, cycleSeconds, progressiveAnimators, lockAnimators,
           mysteryAnimator, mysteryLockAnimators, lockedButton, lockedTooltip)
};

COMPONENT(ProgressivesValuesTopBarDisplayView)

}
