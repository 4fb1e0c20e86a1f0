#pragma once

#include "engine/core/Routine.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/logic/SlotPayResult.h"
#include "game/slots/blocks/Counter.h"
#include "game/slots/blocks/TimedCall.h"
#include "game/slots/results/WinLineView.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {
class BaseAudioEvent;
}

namespace Com::Velquor::Corvane {

namespace Backend {
struct BaseSlotDataSTO;
}

class BaseCoinShowerController;
class BaseReelSymbolComponent;
class BaseReelView;
class BaseSlotsLogicController;
class BaseSlotsMachineView;
struct SlotWinTunesEntryVO;

// In the order in which they run.
ENUM(ResultStepEnum, Idle, Start, PlayFeatureSound, PreHighlightAll, HighlightAll, CollectionSequence, AdditionalSpinsSequence, MatchesWin,
     CheckMiniTournament, FreeGameSequence, CheckRateUs, LowCoinsCheck, End)

// Presents a spin once its reels have stopped, as a chain of steps that each pass on at once or wait for one thing.
// A machine puts its own show into a step with `show.Play(Continuation())`, or `ForThisStep({this, [this] { Base::Execute…(); }})`.
//
// The win step starts all that tells the win, and is over as soon as none of it runs: no count, line, coin shower or symbol's sound.
class BaseSlotSymbolsResultRenderer : public BaseViewComponent {
public:
    using ResultStepEnum = Corvane::ResultStepEnum;

    static constexpr const char* LOW_COINS_CHECK_KEY = "BaseSlotSymbolsResultRenderer.LowCoinPopupGID";
    static constexpr float DefaultRackingSeconds = 3;
    // A bell or symbol sound that lasts longer, as a loop would, is logged and no longer waited for.
    static constexpr double LongestSoundSeconds = 20;

    virtual std::int64_t AccumulatedWinnings() const;
    virtual std::int64_t PreviousSpinAccumulatedWinnings() const;
    virtual bool IsManualRacking() const { return false; }
    std::int64_t CurrentTotalWinnings() const { return currentTotalWinnings; }
    void SetCurrentTotalWinnings(std::int64_t value) { currentTotalWinnings = value; }
    virtual List<Ref<BaseReelView>> CurrentReels() const;
    virtual SlotPayResults CurrentPayResult() const;
    virtual bool HasWins() const;
    float CurrentRackingDuration() const { return currentRackingDuration; }
    void SetCurrentRackingDuration(float seconds) { currentRackingDuration = seconds; }
    // Here: the machine's setting of that name, else the house's sound.
    virtual std::string IncrementStopSoundId() const;

    // What the machine view tells it
    virtual void Populate(Ref<BaseSlotsMachineView> machineView);
    virtual void OnNewSpin();
    virtual void OnSpinStopped();
    // Ends the present step and hurries the next ones: their lights and counts pass at once. Extra spins, a coin shower, the free game and
    // a machine's own features still show.
    void Skip();
    // The spin button rests while a bell rings, a coin shower is up, or only the end of the results is left: a press could hurry nothing.
    bool KeepsSpinButton() const;
    void ClearResults(bool clearMainWinnings);
    virtual void OnGameChanged(bool accumulateWinnings);
    void ResumeSession(const Ptr<const BaseSlotDataSTO>& spinData);
    // Ends the chain for good.
    void AbortExecution() { abortExecution = true; }

    // The chain
    ResultStepEnum CurrentResultStep() const { return currentResultStep; }
    // Only notes the step, and runs nothing.
    void OverwriteCurrentStep(ResultStepEnum step);
    // Ends a step that a machine has kept open. Ignored while idle, and while the renderer waits for something of its own.
    void OnCurrentStepCompleted();
    void OnFreeGameSequenceCompleted();
    virtual void OnAdditionalSpinSequenceCompleted();
    // These delegates belong to this step of this spin: they work once, and not at all after the chain has moved on. One that is let go
    // without a call logs an error and runs by itself.
    Delegate<void()> Continuation();
    Delegate<void()> ForThisStep(Delegate<void()> action);
    // For the report of a machine that does not come to rest; empty while idle.
    std::string WaitsFor() const;

    // The win meter remembers how much of a win the player has seen: a show brings coins to it, and the win step counts on from there. If
    // nothing is left to add or to celebrate, that step passes on.
    Counter& WinMeter() { return winMeter; }
    void Bring(std::int64_t coins, float seconds, Delegate<void()> done = {});
    // Keeps so much of this spin's win out of the win step, for a show that brings it later.
    void Withhold(std::int64_t coins) { withheld = coins; }
    std::int64_t Withheld() const { return withheld; }
    // Without a duration the value shows at once and `onComplete` is not called.
    virtual void SetWinsTextTo(std::int64_t value, int animationDurationMs = 0, Delegate<void()> onComplete = {});
    // For a sum that no result of this spin has counted, such as that of several spins. It stays while the next one starts.
    // Nothing won leaves the meter as it is.
    void KeepWinsTextAt(std::int64_t value, int animationDurationMs = 0);
    void ClearMainWinnings();
    void RefreshCoinsText();
    void ResetCurrentTotalWinnings() { SetCurrentTotalWinnings(0); }
    // Counts and celebrates so many coins. `done` comes once nothing of it runs any more.
    void TellWin(std::int64_t coins, Delegate<void()> done);
    // Whatever celebrates a sum, be it a message or a coin shower, says so, and nothing celebrates the same sum again in this spin.
    void NoteCelebrated(std::int64_t coins) {
        celebrated = coins;
        greatestCelebrated = std::max(greatestCelebrated, coins);
    }
    bool IsCelebrated(std::int64_t coins) const { return coins > 0 && coins == celebrated; }
    // The greatest sum that has been celebrated since the win meter began to add up.
    std::int64_t GreatestCelebrated() const { return greatestCelebrated; }
    const Ptr<BaseCoinShowerController>& CoinShowerController() const { return coinShowerController; }
    void OnCoinShowerSkipped();
    // Call it however a coin shower has ended. Gives back the music.
    void OnCoinShowerGone();

    // Symbols and sounds
    virtual void HighlightAllWinningSymbols(bool playSounds);
    virtual void ClearAllSymbolsHighlights();
    // Until the reels have made way for the feature, the symbols that have won it ring like bells, and the others step back.
    void CelebrateFeature();
    void CalmFeatureSymbols();
    // How long they do so before a message that no bell announces.
    static constexpr float CelebrationSeconds = 0.9f;
    // Plays a jackpot's sound. The win step waits for its end.
    void PlayJackpotSounds(const std::string& soundId);
    static void StopGameMusic();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    // The steps. Each ends with Advance, at once or later.
    void Advance();
    void ExecuteResultStep();
    virtual void CalculateTotalWins(const SlotPayResults& payResults);
    virtual void ExecutePlayFeatureSound();
    virtual void ExecutePreHighlightAll() { Advance(); }
    virtual void ExecuteHighlightAllWinningSymbols();
    virtual void ExecuteCollectionSequence() { Advance(); }
    virtual void ExecuteAdditionalSpinsSequence();
    virtual void ExecuteMatchesWins();
    virtual void ExecuteMiniTournamentWins();
    virtual void ExecuteFreeGameSequence();
    void ExecuteCheckRateUsPopup();
    virtual void ExecuteLowCoinsCheck();
    virtual void ExecuteResultRenderEnd();
    bool IsHurried() const { return isHurried; }
    // Advances when that sound has ended, or at once if it cannot start.
    void RingBell(const std::string& soundId);
    // Waits until these sounds have ended.
    Routine HearOut(List<std::string> soundIds);

    // Racking
    // Leaves the winning symbols lit, and advances.
    void EndWinStep();
    virtual Ptr<BaseCoinShowerController> CreateCoinShowerController();
    // Starts the count and the celebration.
    virtual void RackWinnings();
    // Whether the meter lacks any of the win yet.
    bool HasCoinsToCount() const { return winMeter.Target() < AccumulatedWinnings(); }
    // False for a win that the machine celebrates in its own way.
    virtual bool HasMessage() const { return true; }
    // Whether the closing message of a feature is about to celebrate the same sum.
    virtual bool IsToldNext() const;
    virtual void TweenWinningsText(float seconds);
    virtual void OnWinsTextTweenCompleted();
    void KillMainWinningsTween(bool complete = true);
    virtual Ptr<SlotWinTunesEntryVO> GetWinTuneVO();
    virtual void OnWinTuneStarted(const BaseAudioEvent& event);
    void StopWinTuneAudio();
    void KillPreviousWinTimedTask() { previousWinTimedTask.Cancel(); }
    void StopIncrementSound();
    void StartWinningVfx();
    void StopWinningVfx();
    void EmptyWinNumberText() {
        KillPreviousWinTimedTask();
        winMeter.Clear();
    }
    Ref<Animator> WinBoxAnimator() const;
    Ref<BaseSlotsLogicController> Logic() const;

    // Lines and highlights
    bool IsWaysGame() const;
    bool IsLineDrawCompleted() const;
    virtual int LineDisplayTimeMS() const;
    int WayMultiplies(const Ptr<SlotsPayTableEntryVO>& entry) const;
    virtual bool ShouldDrawLines() const;
    // Asked whenever wins are lit. Here: the field.
    bool ShouldDimLosingSymbols() const { return dimsLosingSymbols; }
    void UndimSymbols();
    // Here: the scatters, or without any all symbols but wilds that have a landing of their own.
    virtual List<Ref<BaseReelSymbolComponent>> FeatureSymbols() const;
    void StartLineDisplay();
    virtual void DrawNextLine();
    virtual void DrawLine(const SlotPayResult& result);
    virtual void OnAllLinesDisplayed();
    void KillLineDisplayTimedTask();
    void KillHighlightAllWinsTimedTask() { highlightAllWinningSymbolsTimedTask.Cancel(); }
    virtual void CreateHighlightAllPauseTask();
    void OnHighlightAllWinningSymbolsDone();
    virtual void ToggleJackpotSymbols(bool /*isAnimated*/, bool /*showHighlight*/, bool /*playAudio*/) {}
    void HighlightSymbol(BaseReelView& reel, int index, bool useCollectionHighlight);
    virtual void HighlightLineLossSymbol(BaseReelView& reel, int index);
    void AnimateWinningSymbol(BaseReelView& reel, int index, const SlotPayResult& result, bool playSound = true);

    Ref<BaseSlotsMachineView> parentMachineView;
    Ptr<BaseCoinShowerController> coinShowerController;
    Ptr<SlotWinTunesEntryVO> currentWinTuneVO;
    std::string currentWinTuneSoundId;
    SlotPayResults lineByLineResults;
    int currentLineIndex = -1;
    bool isAccumulateWinnings = false, shouldPlayIncrementSound = false;

    Ref<Label> lineWinText;
    Ref<WinLineView> lineRenderer;

private:
    // The win in bets.
    double WinMultiplier() const;
    // Whether the win is still to be celebrated, as no message has done so yet; and whether by a shower, which covers the reels.
    bool IsMessageDue() const;
    bool IsShowerDue() const;

    Routine RunIfLost(Ptr<Answer<>> answer, int ofTurn, Delegate<void()> action);
    Routine HearBell(std::string soundId);
    Routine AwaitWin(Delegate<void()> done);
    void StartCollectionStep();
    void RestoreMusic();
    void OnCoinShowerDisplayedEvent();
    void StopSymbolSounds();
    void ShowFinalWin();
    void EndCount();
    void ShowBalance();
    void CountBalance(float seconds) const;
    void PlaySymbolSound(const SlotPayResult& result);
    void ClearLine();
    void ShowCaption(const std::string& text);
    void TogglePendingWin(bool isShown);
    void DimLosingSymbols();
    void RestFeatureSymbols();
    void RestFeatureSymbolsSoon();
    std::string CaptionOf(const SlotPayResult& result) const;
    bool ShowsLinesOneByOne() const;

    ResultStepEnum currentResultStep = ResultStepEnum::Idle;
    // Counts every change of step, so that a number names one step of one spin.
    int turn = 0;
    const char* ownWait = nullptr;
    // What a step waits for ends with it.
    Running bell, win;
    // Set by Skip. The player can then read the sum only while the next reels turn.
    bool isHurried = false;
    Counter winMeter;
    std::int64_t celebrated = 0, greatestCelebrated = 0, withheld = 0;
    List<std::string> symbolSounds;
    TimedCall highlightAllWinningSymbolsTimedTask, nextLineTimedTask, previousWinTimedTask, featureSymbolsTask;
    List<Ref<BaseReelSymbolComponent>> ringingSymbols;
    // Whether this spin's feature has been celebrated already.
    bool isFeatureCelebrated = false;
    std::int64_t currentTotalWinnings = 0;
    float currentRackingDuration = DefaultRackingSeconds;
    bool abortExecution = false, isMusicStoppedForCoinShower = false;

    // Shown behind the caption while there is one.
    Ref<SceneObject> lineWinPlate;
    // The sum of a win that is lit, but counted only after the message of extra spins.
    Ref<Label> pendingWinText;
    Ref<Animator> pendingWinAnimator;
    bool dimsLosingSymbols = true;

    OPTIONAL(lineRenderer, lineWinPlate)
    FIELDS(BaseSlotSymbolsResultRenderer, BaseViewComponent, lineWinText, lineRenderer, lineWinPlate, pendingWinText, pendingWinAnimator,
           dimsLosingSymbols)
};

}
