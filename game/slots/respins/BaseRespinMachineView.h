#pragma once
#include "game/slots/blocks/CellGrid.h"
#include "game/slots/blocks/TimedCall.h"
#include "game/slots/blocks/Values.h"
#include "game/slots/blocks/Windows.h"
#include "game/slots/respins/RespinReelViews.h"

namespace Com::Velquor::Corvane {

struct FinishedSpin;
class BaseRespinAwardedSequenceView;
class BaseRespinCompletedSequenceView;

using RespinCells = List<Ref<BaseRespinIndependentReelView>>;

// A hold-and-respin machine. For its feature a grid of cells takes the place of the reels, and each respin is an ordinary spin of those.
// It may have lights and extra windows like any other. A machine's file includes game/slots/respins/RespinMachine.h.
class BaseRespinMachineView : public WindowsMachineView {
public:
    using Grid = CellGrid<BaseRespinIndependentReelView>;

    // The free game whose last spin was a respin ends with the outro's clip, and at the latest after this time.
    static constexpr int LongestOutroMS = 3000;

    // What a machine says of itself

    // The reel set that the cells turn on, each on the strip of its column.
    virtual std::string RespinSetId() const { return OwnSetting("RespinSetId"); }
    // The music of the respins; empty keeps the present one.
    virtual std::string RespinMusicLoopId() const { return {}; }
    // What a cell that is not held shows as the grid appears. Here: any symbol of the strip but the respin symbol.
    virtual std::string GetRandomNonRespinSymbolId();
    // A prize that takes the place of the collection. Here: a jackpot, which the win meter has counted up before.
    virtual bool IsPlatinumWon() const { return JackpotWinnings() > 0; }
    virtual int MaximumNumberOfRespinSymbols() const { return grid.Cells().Count(); }
    // Whether no cell is left to fill, which is the best that can happen. It ends the respins of most machines early.
    bool IsGridFull() const;
    // What is called out over the grid before a message or the collection goes on; empty for nothing. Here: a full grid, and a jackpot
    // that takes the place of the collection.
    virtual std::string WordsOverGrid() const;
    // What the current reply says of a grid from AddGrid.
    virtual GridResult ExtraGridResult(int /*extraGrid*/) const { return {}; }
    virtual Ref<Label> CollectionTotalText() const { return collectsInWinMeter ? WinNumberText() : collectionTotalText; }
    virtual Ref<SceneObject> CollectionTarget() const {
        return collectsInWinMeter ? Ref(&WinNumberText()->OwnerSceneObject()) : collectionTarget;
    }
    bool CollectsInWinMeter() const { return collectsInWinMeter; }
    const Ref<Animator>& CollectionFxAnimator() const { return collectionFxAnimator; }
    const Values::Fillers& FillerValues() const { return fillerValues; }
    virtual bool ShouldSetBaseGameTriggerAfterRespin() const { return true; }

    // The feature's state. `Run` says how many respins are left.

    Ptr<const BaseRespinSlotDataSTO> CurrentRespinSTO() const { return Data<BaseRespinSlotDataSTO>(); }
    Ref<BaseRespinBaseGameLogicController> RespinLogicController() const;
    // The cells that spin and are collected.
    const RespinCells& IndependentReelsList() const { return grid.Cells(); }
    const Grid& ExtraGrid(int extraGrid) const { return extraGrids[extraGrid]; }
    const ReelStrip& RespinSet(int col = 0) const { return respinStrips[respinStrips.HasIndex(col) ? col : 0]; }
    bool IsInRespinFeature() const { return respins != Respins::None || HasRespins(); }
    // Whether the latest spin is a respin, whose cells turn or have stopped.
    bool IsRespin() const { return IsRespinSequenceIntroCompleted() && (IsSpinning() || CurrentRespinSTO()->IsRespin); }
    int TotalNumOfRespins() const { return Run().left; }
    bool HasRespins() const { return TotalNumOfRespins() > 0; }
    bool IsEndOfRespinFeature() const { return IsRespin() && !HasRespins(); }
    bool IsEndOfFreeGame() const;
    // Whether they end a free game, whose own message tells the sum.
    virtual bool AreToldByFreeGame() const { return IsInFreeGame() && FreeGameLogicController()->IsLastSpin(); }
    // Whether the grid is shown.
    bool IsRespinSequenceIntroCompleted() const { return respins == Respins::Playing || respins == Respins::Over; }

    // The feature, in this order.

    void OnResultRenderCompleted() override;
    void OnRespinAwardedSequenceComplete() { StartRespinGame(); }
    // Calls PreStartRespinGame. A machine with a show or a choice before the first respin opens a Hold before it.
    virtual void StartRespinGame();
    virtual void StartRespinEndSequence();
    virtual void OnRespinCompleteSequenceComplete() { EndRespinGame(); }
    virtual void EndRespinGame();
    void OnRespinOutroAnimationEndedEvent();
    void OnAdditionalGamesSequenceComplete() override;

    // Only logs.
    void ValidateRespinSymbolValue() const;

    // The spin cycle

    void OnPopulate() override;
    const ReelViews& Reels() const override { return IsRespin() && grid.IsBuilt() ? grid.Reels() : Base::Reels(); }
    int NumberOfReels() const override { return IsRespin() ? Reels().Count() : Base::NumberOfReels(); }
    // The extra windows rest in the respins.
    bool IsWindowEnabled(int) const override { return !IsRespin(); }
    bool BlockCriticalButtons() const override { return IsInRespinFeature() || Base::BlockCriticalButtons(); }
    // All coins fly to the counter when the respins are over, also those of a jackpot that has been counted up before.
    bool ShouldRackMainWins() const override { return !IsEndOfRespinFeature() && Base::ShouldRackMainWins(); }
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    bool SetAnticipationSounds() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

protected:
    virtual void PopulateIndependentReels();
    // Builds further cells in a hidden container and answers their number, from 0. `grid.Grow` brings them into play, all or one by one,
    // until the respins end. Without a template they are like the others.
    int AddGrid(const List<int>& rows, const Ref<SceneObject>& container, std::string_view name, const Ptr<Template>& cellTemplate = {});
    virtual void MatchSymbolsForRespin();
    // Shows the grid and frees the machine.
    void PreStartRespinGame();
    // Puts what the cells show back on the reels. Here: the main grid's own cells.
    virtual void SwapBaseGameSymbolsOnRespinEnd();
    // Puts what the cells show on those reels, values included.
    void CopyBack(const RespinCells& cells, const ReelViews& columns);
    const ReelViews& ColumnReels() const { return Base::Reels(); }
    virtual std::string GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) { return cell.DisplayedSymbolId(); }
    // Called in the base game as the reels come back. Here: the coins fly to the top bar.
    virtual void CollectRespinWinnings();
    virtual void TriggerFreeGamePostRespin();
    virtual void ResumeRespins(const Ptr<BaseRespinSlotDataSTO>& record);
    // Where the respins stand, from their award until the reels are back. The machine is held while they are Won and the grid is still to
    // come, and while they are Over and the collection goes on.
    enum class Respins { None, Won, Playing, Over };
    void SetRespins(Respins next);
    // The grid takes the reels' place, with the counter and the ladder of prizes.
    void ShowGrid(bool isShown);
    // What the counter says. As a respin starts, it no longer counts as left.
    virtual void ShowRespinsLeft(int left);

    // For a machine whose analytics have one record of all respins together.
    void RecordRespins() const;
    virtual void DescribeRespins(FinishedSpin& spin) const;

    void SetMainReelsSpinData() override;
    void SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>& resumeSTO, Ref<IReelView> reel, int index) override;
    // A bought record with respins is shown as if it had just landed.
    void StartBought(int option) override;

    Ref<BaseRespinAwardedSequenceView> respinAwardedSequence;
    Ref<BaseRespinCompletedSequenceView> respinCompleteSequence;
    Ref<SceneObject> independentReelsContainer;
    Ptr<Template> independentReelTemplate;
    Ref<Animator> collectionFxAnimator;
    Ref<SceneObject> collectionTarget;
    Ref<Label> collectionTotalText;
    // Whether the prizes fly to the win meter, which then also shows their total.
    bool collectsInWinMeter = false;
    // Shown during the respins.
    Ref<SceneObject> respinCounterContainer;
    Ref<Label> respinCounterText;
    // Texts with {0}. Without any the counter has the bare number, and without the first it uses the second for one, too.
    std::string oneRespinKey, manyRespinsKey;
    Values::Fillers fillerValues;

    Grid grid;

private:
    // How long the player sees the last symbol arrive.
    static constexpr float LandingSeconds = 0.5f;

    void RingHeldSymbols(bool isRinging);
    void GoOnWithFreeGame();

    ReelStrips respinStrips;
    List<Grid> extraGrids;
    Respins respins = Respins::None;
    Delegate<void()> freeMachine, onOutroEnded, onExtraSpinsTold;
    TimedCall outroLimit;

    OPTIONAL(collectionFxAnimator, collectionTarget, collectionTotalText, respinCounterContainer, respinCounterText)
    FIELDS(BaseRespinMachineView, WindowsMachineView, respinAwardedSequence, respinCompleteSequence, independentReelsContainer,
           independentReelTemplate, collectionFxAnimator, collectionTarget, collectionTotalText, collectsInWinMeter, respinCounterContainer,
           respinCounterText, oneRespinKey, manyRespinsKey, fillerValues)
};

// The screen of a respin machine, whose animator tells when the way back to the free game has been shown.
class BaseRespinHomeView : public BaseSlotsHomeView {
public:
    void OnRespinOutroAnimationEndedEvent();

    CALLS(BaseRespinHomeView, OnRespinOutroAnimationEndedEvent)
    FIELDS(BaseRespinHomeView, BaseSlotsHomeView)
};

}
