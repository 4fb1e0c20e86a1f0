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

// A hold-and-respin machine. During its respins a grid of cells replaces the reels. Each cell spins by itself, and is held once it shows
// the respin symbol. A machine's file includes game/slots/respins/RespinMachine.h.
class BaseRespinMachineView : public WindowsMachineView {
public:
    using Grid = CellGrid<BaseRespinIndependentReelView>;

    // How long the free game waits at most, before it ends, for the animation that follows the respins of its last spin.
    static constexpr int LongestOutroMS = 3000;

    // What a machine can override

    // The id of the reel set whose strips turn in the cells of the respin grid. Each cell has the strip of its column.
    virtual std::string RespinSetId() const { return OwnSetting("RespinSetId"); }
    // The music of the respins; empty keeps the present one.
    virtual std::string RespinMusicLoopId() const { return {}; }
    // The id of the symbol that a free cell shows when the respin grid appears. By default any symbol of the strip but the respin symbol.
    virtual std::string GetRandomNonRespinSymbolId();
    // Whether the respins have won a large prize, such as a jackpot, which is shown instead of adding up the held symbols one by one.
    virtual bool IsPlatinumWon() const { return JackpotWinnings() > 0; }
    virtual int MaximumNumberOfRespinSymbols() const { return grid.Cells().Count(); }
    // Whether all cells hold the respin symbol. On most machines that ends the respins.
    bool IsGridFull() const;
    // The text to show over the grid after a respin, before the game goes on; empty for none. By default there is one if the grid is full,
    // and one if the respins end with a jackpot.
    virtual std::string WordsOverGrid() const;
    // The result that the current reply has for a grid from AddGrid.
    virtual GridResult ExtraGridResult(int /*extraGrid*/) const { return {}; }
    virtual Ref<Label> CollectionTotalText() const { return collectsInWinMeter ? WinNumberText() : collectionTotalText; }
    virtual Ref<SceneObject> CollectionTarget() const {
        return collectsInWinMeter ? Ref(&WinNumberText()->OwnerSceneObject()) : collectionTarget;
    }
    bool CollectsInWinMeter() const { return collectsInWinMeter; }
    const Ref<Animator>& CollectionFxAnimator() const { return collectionFxAnimator; }
    const Values::Fillers& FillerValues() const { return fillerValues; }
    virtual bool ShouldSetBaseGameTriggerAfterRespin() const { return true; }

    // What the latest reply says about the respins. `Run` says how many are left.

    Ptr<const BaseRespinSlotDataSTO> CurrentRespinSTO() const { return Data<BaseRespinSlotDataSTO>(); }
    Ref<BaseRespinBaseGameLogicController> RespinLogicController() const;
    // The cells of the respin grid, which turn independently of each other.
    const RespinCells& IndependentReelsList() const { return grid.Cells(); }
    const Grid& ExtraGrid(int extraGrid) const { return extraGrids[extraGrid]; }
    const ReelStrip& RespinSet(int col = 0) const { return respinStrips[respinStrips.HasIndex(col) ? col : 0]; }
    bool IsInRespinFeature() const { return respins != Respins::None || HasRespins(); }
    // Whether the latest spin is a respin. That is true from its start, before its reply has come.
    bool IsRespin() const { return IsRespinSequenceIntroCompleted() && (IsSpinning() || CurrentRespinSTO()->IsRespin); }
    int TotalNumOfRespins() const { return Run().left; }
    bool HasRespins() const { return TotalNumOfRespins() > 0; }
    bool IsEndOfRespinFeature() const { return IsRespin() && !HasRespins(); }
    // Whether the respins are only a part of a free game, whose last message tells the total.
    virtual bool ArePartOfFreeGame() const { return IsInFreeGame(); }
    // The coins that the message at the end of the respins shows. In the base game they include what the spin that won the respins has won
    // itself. In a free game they don't, as that win belongs to the free game's total.
    std::int64_t WonInRespins() const;
    // Whether the respin grid is shown in place of the reels.
    bool IsRespinSequenceIntroCompleted() const { return respins == Respins::Playing || respins == Respins::Over; }

    // The steps of the respins. The functions stand in the order in which they are called.

    void OnResultRenderCompleted() override;
    // Starts the respins, after the message that announces them. Every override must call PreStartRespinGame, which shows the respin grid.
    // If an animation or a choice must come before the first respin, it calls `Hold` before that.
    virtual void StartRespinGame();
    virtual void StartRespinEndSequence();
    virtual void OnRespinCompleteSequenceComplete() { EndRespinGame(); }
    virtual void EndRespinGame();
    void OnRespinOutroAnimationEndedEvent();
    void OnAdditionalGamesSequenceComplete() override;

    // The spin cycle

    void OnPopulate() override;
    const ReelViews& Reels() const override { return IsRespin() && grid.IsBuilt() ? grid.Reels() : Base::Reels(); }
    int NumberOfReels() const override { return IsRespin() ? Reels().Count() : Base::NumberOfReels(); }
    bool IsWindowEnabled(int) const override { return !IsRespin(); }
    bool BlockCriticalButtons() const override { return IsInRespinFeature() || Base::BlockCriticalButtons(); }
    // Whether the spin's win is added to the top bar at once. The wins of respins, and of the spin that has won them, are added together by
    // `CollectRespinWinnings`.
    bool ShouldRackMainWins() const override { return !IsInRespinFeature() && Base::ShouldRackMainWins(); }
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    bool SetAnticipationSounds() override;
    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override;

protected:
    virtual void PopulateIndependentReels();
    // Builds an additional respin grid in `container`, hides it, and returns its index. Its cells spin only if `grid.Grow` is called for
    // them each time respins begin. Without a `cellTemplate`, they look like the main grid's.
    int AddGrid(const List<int>& rows, const Ref<SceneObject>& container, std::string_view name, const Ptr<Template>& cellTemplate = {});
    virtual void MatchSymbolsForRespin();
    // Shows the respin grid in place of the reels. From then on, respins can start.
    void PreStartRespinGame();
    // Copies the symbols from the respins' grid back to the reels. By default only from the main grid; override it if there are more.
    virtual void SwapBaseGameSymbolsOnRespinEnd();
    // Copies the symbols of `cells`, and the values on them, to the reels `columns`.
    void CopyBack(const RespinCells& cells, const ReelViews& columns);
    const ReelViews& ColumnReels() const { return Base::Reels(); }
    virtual std::string GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) { return cell.DisplayedSymbolId(); }
    // Called in the base game when the respins are over and the reels return. By default the coins fly to the top bar.
    virtual void CollectRespinWinnings();
    virtual void TriggerFreeGamePostRespin();
    virtual void ResumeRespins(const Ptr<BaseRespinSlotDataSTO>& record);
    // The state of the respins. `Won` lasts until the grid is shown, and `Over` until the reels are back. In both states no spin can start.
    enum class Respins { None, Won, Playing, Over };
    void SetRespins(Respins next);
    // Shows the grid, its counter and the PrizeLadder in place of the reels, or the reels again.
    void ShowGrid(bool isShown);
    // Writes the number on the counter. A respin that has started no longer counts as left.
    virtual void ShowRespinsLeft(int left);

    // Sends one analytics record for all respins together, on machines that have no record for each.
    void RecordRespins() const;
    virtual void DescribeRespins(FinishedSpin& spin) const;

    void SetMainReelsSpinData() override;
    void SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>& resumeSTO, Ref<BaseReelView> reel, int index) override;
    // Starts the feature that the player has bought. If it is respins, first shows the symbols that win them on the reels, as a spin would.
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
    // The display of how many respins are left, which is visible only during the respins.
    Ref<SceneObject> respinCounterContainer;
    Ref<Label> respinCounterText;
    // The keys of the counter's texts, with {0} for the number. Without `oneRespinKey`, `manyRespinsKey` is also used for 1. Without both,
    // the counter shows only the number.
    std::string oneRespinKey, manyRespinsKey;
    Values::Fillers fillerValues;

    Grid grid;

private:
    // How long the player sees the last symbol before words cover the grid.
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

// The screen of a respin machine. When respins in a free game are over, it plays the animation that leads back to the free game. At the end
// of that, its animator calls OnRespinOutroAnimationEndedEvent.
class BaseRespinHomeView : public BaseSlotsHomeView {
public:
    void OnRespinOutroAnimationEndedEvent();

    CALLS(BaseRespinHomeView, OnRespinOutroAnimationEndedEvent)
    FIELDS(BaseRespinHomeView, BaseSlotsHomeView)
};

}
