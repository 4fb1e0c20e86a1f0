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

// The steps in which a spin's result is shown, in this order. If the spin has won extra spins, LateHighlightAll replaces HighlightAll, as
// their message would cover the highlights.
ENUM(ResultStepEnum, Idle, Start, PlayFeatureSound, PreHighlightAll, HighlightAll, CollectionSequence, AdditionalSpinsSequence,
     LateHighlightAll, MatchesWin, CheckMiniTournament, FreeGameSequence, CheckRateUs, LowCoinsCheck, End)

// Shows the result of a spin once its reels have stopped, in the steps of ResultStepEnum. If a machine has its own animation for a step, it
// overrides that step's `Execute…`, and the animation calls a callback at its end: that from `Continuation()` if it replaces the usual
// step, or that from `ForThisStep({this, [this] { Base::Execute…(); }})` if the usual step follows.
// The step MatchesWin counts the win up. It ends when the count, the drawing of the lines, the coin shower and the symbols' sounds are all
// over.
class BaseSlotSymbolsResultRenderer : public BaseViewComponent {
public:
    using ResultStepEnum = Corvane::ResultStepEnum;

    static constexpr const char* LOW_COINS_CHECK_KEY = "BaseSlotSymbolsResultRenderer.LowCoinPopupGID";
    static constexpr float DefaultRackingSeconds = 3;
    static constexpr int UnreadSumMS = 1200;
    // How long the display of the wins waits for the sound of a bell or a symbol to end. After that it logs an error and goes on.
    static constexpr double LongestSoundSeconds = 20;

    virtual std::int64_t AccumulatedWinnings() const;
    // The win that is counted up and celebrated while a spin's results are shown: all that the spin has won, except what is withheld.
    virtual std::int64_t CurrentTotalWinnings() const;
    virtual List<Ref<BaseReelView>> CurrentReels() const;
    virtual SlotPayResults CurrentPayResult() const;
    virtual bool HasWins() const;
    float CurrentRackingDuration() const { return currentRackingDuration; }
    void SetCurrentRackingDuration(float seconds) { currentRackingDuration = seconds; }
    // The sound that ends the count of a win. By default from the machine's own setting, or else from the common one.
    virtual std::string IncrementStopSoundId() const;

    // Called by the machine's view
    virtual void Populate(Ref<BaseSlotsMachineView> machineView);
    virtual void OnNewSpin();
    // Removes the banner of the previous spin's win and, unless wins are added up, its sum. The next spin shows both for a moment, at most
    // until its reels have stopped.
    void EndPreviousWin();
    virtual void OnSpinStopped();
    // Ends the present step. In those that follow, wins are neither highlighted for a while nor counted up. A win's banner still appears,
    // and nothing waits for it: it goes while the next reels turn. The name of a jackpot, extra spins, coin showers, the free game and a
    // machine's own features are still shown in full.
    void Skip();
    // Whether the spin button does nothing now: while the bell sound that announces a feature is heard, while a coin shower lies over the
    // button, and in the last step, when all has been shown.
    bool KeepsSpinButton() const;
    // Ends the lights and the banner of the last win. Its sum stays on the win meter.
    void ClearResults();
    virtual void OnGameChanged(bool accumulateWinnings);
    // Ends the sum of several spins in the win meter. It stays there until the next spin, and so does its banner.
    void KeepSum() { isAccumulateWinnings = false; }
    // Ends the steps that show the result. No further step runs.
    void AbortExecution() { abortExecution = true; }

    // The result of a spin is shown in the steps of ResultStepEnum. These functions control them.
    ResultStepEnum CurrentResultStep() const { return currentResultStep; }
    // Sets the current step without running it.
    void OverwriteCurrentStep(ResultStepEnum step);
    // A machine that shows the current step in its own way calls this when that is over, and the next step begins. Does nothing if the
    // renderer is still showing a part of the step, as the step then ends with that.
    void OnCurrentStepCompleted();
    void OnFreeGameSequenceCompleted();
    virtual void OnAdditionalSpinSequenceCompleted();
    // Callbacks for the current step: Continuation ends the step, and ForThisStep runs `action`. They work only once, and no more after the
    // step has ended. If all copies are destroyed without a call, an error is logged and the callback runs by itself.
    Delegate<void()> Continuation();
    Delegate<void()> ForThisStep(Delegate<void()> action);
    // What the results are waiting for, in words, for the log; empty while idle.
    std::string WaitsFor() const;

    // The amount beside the caption "WIN" in the bottom bar. The step MatchesWin counts it up; an animation may add a part before that with
    // `Bring`.
    Counter& WinMeter() { return winMeter; }
    // The coins that have been won, but aren't in the win meter yet.
    std::int64_t UnseenCoins() const { return std::max<std::int64_t>(AccumulatedWinnings() - winMeter.Shown(), 0); }
    void Bring(std::int64_t coins, float seconds, Delegate<void()> done = {});
    // Makes the win meter leave out `coins`, and no others, when it counts up this spin's win. An animation adds them later: it calls
    // `Bring`.
    void Withhold(std::int64_t coins) { withheld = coins; }
    std::int64_t Withheld() const { return withheld; }
    // Sets the win meter, which counts to `value` within the duration and then calls `onComplete`. Without a duration, it shows `value` at
    // once, or nothing if that is 0, and `onComplete` isn't called.
    virtual void SetWinsTextTo(std::int64_t value, int animationDurationMs = 0, Delegate<void()> onComplete = {});
    void ClearMainWinnings();
    // Shows in the win meter what has been won, without counting up.
    void RefreshCoinsText();
    // Counts up and celebrates `CurrentTotalWinnings`, then calls `done`.
    void TellWin(Delegate<void()> done);
    // Like `Bring`, adds coins to the win meter before the rest of the win is counted. If the win becomes large enough for a message, that
    // appears with these coins. If the message is a coin shower, the routine ends when the shower has closed.
    Routine BringPart(std::int64_t coins, float seconds);
    // Whether the win so far and these coins are together large enough for a coin shower.
    bool MakesGreat(std::int64_t coins) const;
    // Whether a win of `coins` at this bet gets a coin shower.
    bool EarnsCoinShower(std::int64_t coins) const;
    // Called by each message or coin shower that celebrates a sum. After that, this spin has a coin shower only for a greater kind of win:
    // MEGA WIN after BIG WIN, but not a second BIG WIN.
    void NoteCelebrated(std::int64_t coins) {
        celebrated = coins;
        greatestCelebrated = std::max(greatestCelebrated, coins);
    }
    bool IsCelebrated(std::int64_t coins) const { return coins > 0 && coins == celebrated; }
    // The greatest sum that has been celebrated in this spin, or in the feature that it belongs to.
    std::int64_t GreatestCelebrated() const { return greatestCelebrated; }
    const Ptr<BaseCoinShowerController>& CoinShowerController() const { return coinShowerController; }
    void OnCoinShowerSkipped();
    // Call this whenever a coin shower has ended, for whatever reason. Starts the music again.
    void OnCoinShowerGone();

    // Symbols and sounds
    virtual void HighlightAllWinningSymbols(bool playSounds);
    virtual void ClearAllSymbolsHighlights();
    // Lets the symbols that have won a feature swing like bells, and darkens the others. CalmFeatureSymbols ends both.
    void CelebrateFeature();
    void CalmFeatureSymbols();
    // How long the symbols that have won a feature swing before its message appears. If a bell sound announces the feature, they swing
    // until that has ended instead.
    static constexpr float CelebrationSeconds = 0.9f;
    // Plays the sound of a jackpot. The show of the spin's results goes on only when it has ended.
    void PlayJackpotSounds(const std::string& soundId);
    static void StopGameMusic();

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    // The steps of showing a spin's result. Each calls `Advance` when it is done, which starts the next one.
    void Advance();
    void ExecuteResultStep();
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
    // Plays the sound that announces a feature, and then goes on with the next step of the result. If it can't play, goes on at once.
    void RingBell(const std::string& soundId);
    // Waits until these sounds have ended.
    Routine HearOut(List<std::string> soundIds);

    // Goes on with the next step, and leaves the winning symbols lit.
    void EndWinStep();
    virtual Ptr<BaseCoinShowerController> CreateCoinShowerController();
    // Starts to count up and celebrate the win.
    virtual void RackWinnings();
    // Whether the win meter shows less than what has been won.
    bool HasCoinsToCount() const { return winMeter.Target() < AccumulatedWinnings(); }
    // Whether a large win gets the usual message, such as "BIG WIN". Override it if the machine celebrates some wins in its own way.
    virtual bool HasMessage() const { return true; }
    // Whether the feature ends with this win, and its closing message will celebrate the same sum. Then the win itself isn't celebrated.
    virtual bool IsToldNext() const;
    virtual void TweenWinningsText(float seconds);
    virtual void OnWinsTextTweenCompleted();
    void KillMainWinningsTween(bool complete = true);
    virtual Ptr<SlotWinTunesEntryVO> GetWinTuneVO();
    virtual void OnWinTuneStarted(const BaseAudioEvent& event);
    void StopWinTuneAudio();
    void StopIncrementSound();
    void StartWinningVfx();
    void StopWinningVfx();
    Ref<Animator> WinBoxAnimator() const;
    Ref<BaseSlotsLogicController> Logic() const;

    // Lines and highlights
    bool IsWaysGame() const;
    bool IsLineDrawCompleted() const;
    virtual int LineDisplayTimeMS() const;
    int WayMultiplies(const Ptr<SlotsPayTableEntryVO>& entry) const;
    virtual bool ShouldDrawLines() const;
    // Whether symbols that haven't won are darkened while wins are highlighted.
    bool ShouldDimLosingSymbols() const { return dimsLosingSymbols; }
    void UndimSymbols();
    // The symbols that have won a feature. By default these are the scatters or, if there are none, all symbols with a landing animation of
    // their own (`PlaysLanding`) except the wilds.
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
    // The win as a multiple of the bet.
    double BetsIn(std::int64_t coins) const;
    // How much of this spin's win the player has seen once the win meter shows `coins` more.
    std::int64_t SeenWith(std::int64_t coins) const;
    // `IsMessageDue` says whether a win of `coins` still needs a message, and `IsShowerDue` whether that message is a coin shower.
    bool IsMessageDue(std::int64_t coins) const;
    bool IsShowerDue(std::int64_t coins) const;
    // Whether a message appears with these coins if a show brings them before the win step.
    bool IsPartCelebrated(std::int64_t coins) const;

    Routine RunIfLost(Ptr<Answer<>> answer, int ofTurn, Delegate<void()> action);
    Routine HearBell(std::string soundId);
    Routine AwaitWin(Delegate<void()> done);
    bool MustHearCall() const;
    void RunAfterCall(Delegate<void()> step);
    void StartCollectionStep();
    void RestoreMusic();
    void OnCoinShowerDisplayedEvent();
    void StopSymbolSounds();
    // Ends all that shows on the reels what has won.
    void ClearSymbols();
    // Ends what counts and celebrates the win, except its banner.
    void EndCount();
    // Ends the win step as if the player had watched it: with the full sum, and the winning symbols lit.
    void PassWin();
    // Shows the banner or the coin shower for the spin's win, if one is due.
    void ShowDueMessage();
    void CountBalance(float seconds) const;
    void PlaySymbolSound(const SlotPayResult& result);
    void ClearLine();
    void ShowCaption(const std::string& text);
    void DimLosingSymbols();
    void RestFeatureSymbols();
    void RestFeatureSymbolsSoon();
    std::string CaptionOf(const SlotPayResult& result) const;
    bool ShowsLinesOneByOne() const;

    ResultStepEnum currentResultStep = ResultStepEnum::Idle;
    // Rises with each change of step, so that a callback knows whether its step is over.
    int turn = 0;
    const char* ownWait = nullptr;
    // Two routines that wait: `bell` until the bell for a won feature has rung, `win` until the whole win is shown. Both are stopped when
    // the step ends.
    Running bell, win;
    // Whether the player has skipped the display of the win, and hasn't had `UnreadSumMS` since to read it. The win meter and the banner
    // then still show it for that long as the next reels turn.
    bool isHurried = false;
    Counter winMeter;
    std::int64_t celebrated = 0, greatestCelebrated = 0, withheld = 0;
    List<std::string> symbolSounds;
    TimedCall highlightAllWinningSymbolsTimedTask, nextLineTimedTask, previousWinTimedTask, featureSymbolsTask;
    List<Ref<BaseReelSymbolComponent>> ringingSymbols;
    bool isFeatureCelebrated = false;
    float currentRackingDuration = DefaultRackingSeconds;
    bool abortExecution = false, isMusicStoppedForCoinShower = false;

    // The background of `lineWinText`, hidden while that is empty.
    Ref<SceneObject> lineWinPlate;
    bool dimsLosingSymbols = true;

    OPTIONAL(lineRenderer, lineWinPlate)
    FIELDS(BaseSlotSymbolsResultRenderer, BaseViewComponent, lineWinText, lineRenderer, lineWinPlate, dimsLosingSymbols)
};

}
