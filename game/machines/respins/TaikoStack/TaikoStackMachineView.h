#pragma once
#include "game/machines/respins/TaikoStack/TaikoStackRecords.h"
#include "game/machines/respins/TaikoStack/TaikoStackSettings.h"
#include "game/machines/respins/TaikoStack/TaikoStackSlotDataSTO.h"
#include "game/slots/respins/RespinMachine.h"

#include <array>

namespace Com::Velquor::Corvane::TaikoStack {

struct TaikoStackConstants {
    // The names of the free game's modes, in the order of `FreeGameModeIndex`.
    static constexpr std::array RESPIN_MODES{"RESPIN_1_Window_3x5", "RESPIN_2_Windows_4x5", "RESPIN_4_Windows_3x5"};
    static constexpr float TOTAL_COLLECTION_TIME = 10;
    static constexpr int RESPIN_SELECTION_COUNTER_TIME = 30;
    static constexpr const char* EXTRA_SPIN_COIN_SYMBOL_ID = "TS_COE";
};

// The free game consists of respins. Each of them uses up a free spin.
class TaikoStackFreeGameLogicController : public BaseRespinFreeGameLogicController {
public:
    using BaseRespinFreeGameLogicController::BaseRespinFreeGameLogicController;
    int FixedNumberOfRows() const override { return Data<TaikoStackSlotDataSTO>()->NumOfFixedRows; }
    int NumberOfRowsInReel(int) const override { return FixedNumberOfRows(); }
    bool CountsAsFreeSpin() const override { return true; }
    // Whether the respin symbol is held in this cell. This reads the list of held cells, as before the first respin no symbols have landed
    // yet.
    bool IsRespinSymbol(int col, int row) const override { return CurrentRespinData()->HeldCells().Contains({col, row}); }
    void SetTotalNumberOfFreeSpins(int value) { totalNumberOfFreeSpins = value; }

    int FreeGameModeIndex = -1;
};

class TaikoStackFreeGameSelectionView;

// The free game is played on one, two or four windows, each a grid whose cells spin by themselves. The player chooses how many while doors
// hide the machine.
class TaikoStackMachineView : public BaseRespinMachineView {
public:
    bool IsValidComponent() override;

    Ptr<const TaikoStackSlotDataSTO> CurrentSTO() const { return Data<TaikoStackSlotDataSTO>(); }
    static const List<TaikoStackRespinModeInfo>& Modes() { return GameSettings().TaikoStackRespinModeInfoArray(); }
    // The index of the mode that the player has chosen for the free game. It stays the same after the free game, until the next spin
    // starts. Without a mode it is -1.
    int FreeGameModeIndex() const { return FreeGame().FreeGameModeIndex; }
    // The number of the free-game mode that the player has bought, or -1.
    int CurrentHBIndex() const { return currentHBIndex; }

    std::string RespinMusicLoopId() const override { return GameSettings().TaikoStackFreeGameIntroLoopSoundId(); }
    std::string IncrementLoopId() const override { return {}; }
    bool IsPlatinumWon() const override { return CurrentSTO()->IsMajorJackpotWin; }
    // The free game consists of respins only, so their last message tells the total.
    bool ArePartOfFreeGame() const override { return false; }
    GridResult ExtraGridResult(int extraGrid) const override;
    const ReelViews& Reels() const override { return IsOnGrids() ? grid.Reels() : Base::Reels(); }
    int NumberOfReels() const override { return IsOnGrids() ? grid.Reels().Count() : Base::NumberOfReels(); }

    void StartSpin() override;
    void StartFreeGameSequence() override;
    // Closes doors over the machine. Then the player chooses on how many grids ("windows") he plays the free game, unless he has bought a
    // free game with a certain number of them.
    void CloseDoorsForChoice();
    void OnFreeGameSelectionComplete(int freeGameModeIndex);
    void OnFreeGamesSequenceComplete() override;
    void OnRespinCompleteSequenceComplete() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;
    // Plays only one sound if several cells stop in the same frame.
    void PlayReelStopSound(Ref<BaseReelView> reel, const std::string& overrideStopSoundId) override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

    // Opens or closes the doors in front of the machine, with their sound. While they are closed, the message in front of them needs the
    // whole screen, so the clan's chat is hidden.
    void ToggleDoors(bool isOpen);

protected:
    void PopulateIndependentReels() override;
    void StartBought(int option) override;

private:
    // The grids on which one mode of the free game is played. `first` is that of the first window. The other windows have `extraGrids` of
    // this machine's extra grids, from the number `firstExtraGrid` on.
    struct Layout {
        Grid first;
        int firstExtraGrid = 0, extraGrids = 0;
    };

    TaikoStackFreeGameLogicController& FreeGame() const { return *Cast<TaikoStackFreeGameLogicController>(FreeGameLogicController()); }
    bool IsOnGrids() const { return IsInFreeGame() && FreeGameModeIndex() >= 0; }
    Ref<SceneObject> CellsOf(int mode, int window) const { return RespinSetups[mode]->Children()[window]->Find("cells"); }
    void OnDoorsClosed();
    void SetFreeGameModeIndex(int index);
    // Shows the windows of the free game's mode with this index, or the base game's reels for -1.
    void ShowSetup(int shownMode);
    void SwitchToBaseGame();

    List<Layout> layouts;
    int currentHBIndex = -1;
    std::int64_t lastStopFrame = 0;

    Ref<SceneObject> BaseMachineSetup;
    // The free game is played on one, two or four windows, as the player chooses. For each of these modes, the parent of its windows.
    List<Ref<SceneObject>> RespinSetups;
    Ref<TaikoStackFreeGameSelectionView> FreeGameSelectionView;
    Ref<Animator> DoorAnimator;

    FIELDS(TaikoStackMachineView, BaseRespinMachineView, BaseMachineSetup, RespinSetups, FreeGameSelectionView, DoorAnimator)
};

}
