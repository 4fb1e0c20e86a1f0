#pragma once
#include "framework/ui/animation/TweenStepSequencer.h"
#include "game/machines/classic/MoonLampMax/MoonLampMaxSlotDataSTO.h"
#include "game/machines/kit/cascade/Cascade.h"

namespace Com::Velquor {
class CanvasGroup;
}

namespace Com::Velquor::Corvane::MoonLampMax {

// The covers over the three locked rows, the lowest first. Each says how many lanterns open it.
class MoonLampMaxLockedOverlayView : public BaseViewComponent {
public:
    bool IsValidComponent() override;
    int CurrentUnlockedRowsCount() const { return currentUnlockedRows.Count(); }
    void ResetAllLockingOverlays();
    void UpdateLockedRows(int lanterns, bool withSound);

private:
    List<int> currentUnlockedRows;
    List<Ref<Animator>> lockedRowAnimators;

    FIELDS(MoonLampMaxLockedOverlayView, BaseViewComponent, lockedRowAnimators)
};

// Cascading reels of six rows, half of them locked. Ingots that burst win free spins, in which lanterns open the rows.
class MoonLampMaxMachineView : public CascadeMachineView {
public:
    static constexpr float LANDING_VFX_DUR = 0.33f;

    void OnPopulate() override;
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    float CloseCascade() override;
    void ShowMode(MachineMode mode) override;
    void SwitchToStandardGame() override;
    void SwitchGameGraphics(bool forFreeGame);

protected:
    std::string ExplosionSymbolId() const override { return OwnSetting("ExplosionSymbolId"); }
    std::string ExplosionSoundId() const override { return OwnSetting("WildExplosionSoundId"); }
    void StartPreBlowUpEffect(int step) override;
    void BlowUpSymbols(int step) override;
    void SwapBlownUpSymbols(int step) override;

private:
    void ResetCounters();
    void ShowIngotsGoal(MachineMode mode);
    bool UpdateRowUnlockStatus();
    void UpdateWaysBadge();

    Counter lanterns, ingots;
    TweenStepSequencer waysBadgeSequence;

    int ingotsForSpins = 0;
    Ref<Label> ingotCounterText, ingotHintText, lanternCounterText, lanternHintText, waysBadgeText;
    Ref<MoonLampMaxLockedOverlayView> lockedOverlay;
    Ref<CanvasGroup> baseGameGraphics, freeGameGraphics, baseGameOverlayGraphics, freeGameOverlayGraphics;
    Ref<Animator> waysBadgeAnimator, ingotCounterAnimator, lanternCounterAnimator;

    FIELDS(MoonLampMaxMachineView, CascadeMachineView, ingotsForSpins, ingotCounterText, ingotHintText, lanternCounterText, lanternHintText,
           waysBadgeText, lockedOverlay, baseGameGraphics, freeGameGraphics, baseGameOverlayGraphics, freeGameOverlayGraphics,
           waysBadgeAnimator, ingotCounterAnimator, lanternCounterAnimator)
};

}
