#pragma once
#include "game/machines/respins/NeonStripMax/NeonStripMaxSettings.h"
#include "game/machines/respins/NeonStripMax/NeonStripMaxSlotDataSTO.h"
#include "game/slots/machine/ReelWindow.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::NeonStripMax {

// Shutters over the upper rows. Each says how many chips open it.
class NeonStripMaxLockedOverlayView : public BaseViewComponent {
public:
    bool IsValidComponent() override {
        return lockedRowAnimators.Count() == numOfEntries && lockedRowTexts.Count() == numOfEntries && Base::IsValidComponent();
    }

    void Populate(const List<std::string>& lockRowTextArray);
    void ResetAllRows();
    // Rows that are not on screen stay as they are.
    void ToggleLockedRows(bool isVisible, const List<int>& rows, bool shouldPlaySound);

private:
    int numOfEntries = 0;
    List<Ref<Animator>> lockedRowAnimators;
    List<Ref<Label>> lockedRowTexts;

    FIELDS(NeonStripMaxLockedOverlayView, BaseViewComponent, numOfEntries, lockedRowAnimators, lockedRowTexts)
};

// Any symbol. A chip that has been collected shows its sign in place of its value.
class NeonStripMaxReelSymbolView : public BaseRespinReelSymbolView {
public:
    void TogglePostCollectionSymbolImage(bool isShown) {
        if (SymbolImageWithSign) SymbolImageWithSign->SetActive(isShown);
    }
    void OnReturnedToPool() override {
        TogglePostCollectionSymbolImage(false);
        Base::OnReturnedToPool();
    }

private:
    Ref<SceneObject> SymbolImageWithSign;

    OPTIONAL(SymbolImageWithSign)
    FIELDS(NeonStripMaxReelSymbolView, BaseRespinReelSymbolView, SymbolImageWithSign)
};

// A chip behind a shutter is not held, and shows nothing once it has landed.
class NeonStripMaxIndependentReelView : public BaseRespinIndependentReelView {
public:
    bool IsLockedReel() const;
    bool IsRespinSymbol() const override { return Base::IsRespinSymbol() && !IsLockedReel(); }
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(NeonStripMaxIndependentReelView, BaseRespinIndependentReelView)
};

// Eight rows, of which features open the upper four as chips come in.
class NeonStripMaxMachineView : public BaseRespinMachineView {
public:
    std::string RespinSetId() const override { return GameSettings().NeonStripMaxRespinReelSetId(); }
    std::string RespinMusicLoopId() const override { return FreeGameIntroLoopSoundId(); }
    int MaximumNumberOfRespinSymbols() const override { return GameSettings().NeonStripMaxMaxRespinChips(); }

    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;
    void PreOnAllReelsStopped() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

private:
    Ptr<const NeonStripMaxSlotDataSTO> CurrentNSMSto() const { return Data<NeonStripMaxSlotDataSTO>(); }
    // The rows that are shut. A free game that has waited for the respins' end begins with all of them.
    List<int> LockedRows() const;
    Ref<NeonStripMaxLockedOverlayView> CurrentLocks() const { return IsInFreeGame() ? FreeGameLockOverlay : RespinGameLockOverlay; }
    // Answers whether any has opened. A row that is open stays so until the feature ends.
    bool UpdateLockStatus(bool shouldPlayUnlockSound);
    void UpdateChipsCounter(bool shouldPlaySound);
    void UpdateWaysBadge();
    // The fewer floors are open, the nearer the hotel stands.
    void StepBackFromOpenFloors();

    List<int> currentUnlockedRows;
    Counter chips;

    Ref<ReelWindow> reelWindow;
    Ref<NeonStripMaxLockedOverlayView> FreeGameLockOverlay, RespinGameLockOverlay;
    Ref<Label> chipsCounter, WaysBadgeText;

    FIELDS(NeonStripMaxMachineView, BaseRespinMachineView, reelWindow, FreeGameLockOverlay, RespinGameLockOverlay, chipsCounter,
           WaysBadgeText)
};

}
