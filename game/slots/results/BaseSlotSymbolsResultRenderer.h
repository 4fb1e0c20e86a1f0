#pragma once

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
class BaseSlotSymbolsResultRenderer : public BaseViewComponent {
public:
    using ResultStepEnum = Corvane::ResultStepEnum;

    static constexpr const char* LOW_COINS_CHECK_KEY = "BaseSlotSymbolsResultRenderer.LowCoinPopupGID";
    static constexpr float DefaultRackingSeconds = 3;
    // A bell or symbol sound that lasts longer, as a loop would, is logged and no longer waited for.
    static constexpr int LongestSoundMS = 20000;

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
    // Goes on with the extra spins when they are still ahead, else with the free game. It never takes the chain back or starts it again.
    virtual void Skip(bool clearMainWinnings = true);
    void ClearResults(bool clearMainWinnings);
    virtual void OnGameChanged(bool accumulateWinnings);
    void ResumeSession(const Ptr<BaseSlotDataSTO>& spinData);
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

    // The win meter. Whoever else writes to it goes through this counter.
    Counter& WinMeter() { return winMeter; }
    // Without a duration the value shows at once and `onComplete` is not called.
    virtual void SetWinsTextTo(std::int64_t value, int animationDurationMs = 0, Delegate<void()> onComplete = {});
    // For a sum that no result of this spin has counted, such as that of several spins. It stays while the next one starts.
    // Nothing won leaves the meter as it is.
    void KeepWinsTextAt(std::int64_t value, int animationDurationMs = 0);
    void ClearMainWinnings();
    void RefreshCoinsText();
    void ResetCurrentTotalWinnings() { SetCurrentTotalWinnings(0); }
    void SetDefaultCoinShowerDisplay(bool value) { defaultCoinShowerDisplay = value; }
    // A message tells this sum and celebrates it, so no shower or long count does the same again in this spin.
    void NoteToldWin(std::int64_t coins) { toldWin = coins; }
    const Ptr<BaseCoinShowerController>& CoinShowerController() const { return coinShowerController; }
    void OnCoinShowerSkipped();
    // However it went: gives back the spin button and the music.
    void OnCoinShowerGone();

    // Symbols and sounds
    virtual void HighlightAllWinningSymbols(bool playSounds);
    virtual void ClearAllSymbolsHighlights();
    // Until the reels have made way for the feature, the symbols that have won it ring like bells, and the others step back.
    void CelebrateFeature();
    void CalmFeatureSymbols();
    // How long they do so before a message that no bell announces.
    static constexpr float CelebrationSeconds = 0.9f;
    // The win step waits for its end.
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
    // Locks the spin button until that sound has ended, then advances; at once when it cannot start.
    void RingBell(const std::string& soundId);
    // From now until the results end, the hook below hears the end of every sound.
    void ListenToBell();
    virtual void OnFeatureAudioPlayed(const BaseAudioEvent& event);

    // Racking
    virtual Ptr<BaseCoinShowerController> CreateCoinShowerController();
    virtual void OnCoinShowerClosedEvent();
    virtual void RackWinnings();
    virtual void TweenWinningsText(float duration);
    virtual void OnWinsTextTweenCompleted();
    void KillMainWinningsTween(bool complete = true);
    virtual Ptr<SlotWinTunesEntryVO> GetWinTuneVO();
    virtual void OnWinTuneStarted(const BaseAudioEvent& event);
    void StopWinTuneAudio();
    // Counts only in the win step, or in the step that a machine has racked in.
    virtual void CheckIfMatchWinsMatchesIsCompleted();
    void KillPreviousWinTimedTask() { previousWinTimedTask.Cancel(); }
    void WinMatchesRendersCompleted();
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
    bool defaultCoinShowerDisplay = true;
    std::int64_t toldWin = 0;
    bool isAccumulateWinnings = false, shouldPlayIncrementSound = false;
    List<std::string> playingSymbolsSoundsIdsList, completedSymbolsSoundsIdsList;

    Ref<Label> lineWinText;
    Ref<WinLineView> lineRenderer;

private:
    // Whether the win is still to be praised, as no message has told it yet; and whether a shower will do so, which covers the reels.
    bool IsMessageDue() const;
    bool IsShowerDue() const;

    Routine RunIfLost(Ptr<Answer<>> answer, int ofTurn, Delegate<void()> action);
    void EndBell();
    void StartCollectionStep();
    void LockSpinButton();
    void UnlockSpinButton();
    void RestoreMusic();
    void OnCoinShowerDisplayedEvent();
    void OnAudioEndedEvent(const BaseAudioEvent& event);
    void OnSoundsOverdue();
    void StopListeningToAudio();
    void ShowFinalWin();
    void ShowBalance();
    void CountWinMeter(float seconds);
    void AddSoundToWaitFor(const std::string& soundId);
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
    int turn = 0, rackingTurn = -1;
    const char* ownWait = nullptr;
    Counter winMeter;
    TimedCall highlightAllWinningSymbolsTimedTask, nextLineTimedTask, previousWinTimedTask, soundsOverdueTask, featureSymbolsTask;
    List<Ref<BaseReelSymbolComponent>> ringingSymbols;
    // In this spin.
    bool isFeatureCelebrated = false;
    // The player has cut the count short, and can read the sum only while the next reels turn.
    bool isSumUnread = false;
    std::string bellSoundId;
    std::int64_t currentTotalWinnings = 0;
    float currentRackingDuration = DefaultRackingSeconds;
    bool abortExecution = false, isMusicStoppedForCoinShower = false, hasLockedSpinButton = false;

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
