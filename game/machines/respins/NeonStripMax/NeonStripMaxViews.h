#pragma once
#include "game/machines/respins/NeonStripMax/NeonStripMaxSettings.h"
#include "game/machines/respins/NeonStripMax/NeonStripMaxSlotDataSTO.h"
#include "game/slots/machine/ReelWindow.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane::NeonStripMax {

// The shutters over the locked rows. Each says how many chip symbols must land to open it.
class NeonStripMaxLockedOverlayView : public BaseViewComponent {
public:
    bool IsValidComponent() override {
        return lockedRowAnimators.Count() == numOfEntries && lockedRowTexts.Count() == numOfEntries && Base::IsValidComponent();
    }

    void Populate(const List<std::string>& lockRowTextArray);
    void ResetAllRows();
    // Closes or opens the shutters of these rows. Rows whose shutter isn't on the screen are left out.
    void ToggleLockedRows(bool isVisible, const List<int>& rows, bool shouldPlaySound);

private:
    int numOfEntries = 0;
    List<Ref<Animator>> lockedRowAnimators;
    List<Ref<Label>> lockedRowTexts;

    FIELDS(NeonStripMaxLockedOverlayView, BaseViewComponent, numOfEntries, lockedRowAnimators, lockedRowTexts)
};

// A symbol of this machine. If it is a chip, the respin symbol, it shows a tick in place of its value once that has been added to the
// total.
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

// A cell of the respin grid. It holds a chip that lands there, but not while its row is still locked: then the chip disappears.
class NeonStripMaxIndependentReelView : public BaseRespinIndependentReelView {
public:
    bool IsLockedReel() const;
    bool IsRespinSymbol() const override { return Base::IsRespinSymbol() && !IsLockedReel(); }
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(NeonStripMaxIndependentReelView, BaseRespinIndependentReelView)
};

// The machine has eight rows. The upper four are locked until enough chips have landed in the free game or the respins.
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
    // The rows that are locked now. When respins lead to a free game, all upper rows are locked again, but the last reply still lists those
    // of the respins.
    List<int> LockedRows() const;
    Ref<NeonStripMaxLockedOverlayView> CurrentLocks() const { return IsInFreeGame() ? FreeGameLockOverlay : RespinGameLockOverlay; }
    // Opens the shutters of rows that the reply no longer lists as locked. They stay open until the feature ends. Returns whether any have
    // opened.
    bool UpdateLockStatus(bool shouldPlayUnlockSound);
    void UpdateChipsCounter(bool shouldPlaySound);
    void UpdateWaysBadge();
    void ZoomToOpenRows();

    List<int> currentUnlockedRows;
    Counter chips;

    Ref<ReelWindow> reelWindow;
    Ref<NeonStripMaxLockedOverlayView> FreeGameLockOverlay, RespinGameLockOverlay;
    Ref<Label> chipsCounter, WaysBadgeText;

    FIELDS(NeonStripMaxMachineView, BaseRespinMachineView, reelWindow, FreeGameLockOverlay, RespinGameLockOverlay, chipsCounter,
           WaysBadgeText)
};

}
