#pragma once
#include "framework/core/time/Latch.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/features/battles/BattlesContract.h"
#include "game/slots/machine/HangWatch.h"
#include "game/slots/machine/Haste.h"
#include "game/slots/machine/Holds.h"
#include "game/slots/machine/OffScreenAnimations.h"
#include "game/slots/machine/OnlyIn.h"
#include "game/slots/machine/SpinRewards.h"

#include <functional>

namespace Com::Velquor {
class Animator;
class Button;
class Label;
class Template;
}

namespace Com::Velquor::Pelmont {
class OnPointerTrigger;
class SkeletonAnimationControllerComponent;
}

namespace Com::Velquor::Corvane {

class AutoSpinSelectorView;
class BaseHyperBonusPopupView;
class BaseReelSymbolComponent;
class BaseReelView;
class BaseSlotGameUISequenceView;
class BaseSlotsBettingView;
class BaseSlotsHomeView;
class BaseSlotsInfoScreenView;
class BaseSlotSymbolsResultRenderer;
class BaseWinMessageView;
class BottomBarView;
class EntryPopups;
class IMachineGuest;
class PlayerStatsStateController;
class PlayerStatsView;
class ProgressivesValuesDisplayView;
struct FinishedSpin;

using ReelViews = List<Ref<BaseReelView>>;
using PurchaseReply = PurchaseFreeGameServiceResponse;

// The buttons and texts with which a machine is played. All but the spin button and its texts may be null.
struct MachineControls {
    Ref<Button> spinButton;
    Ref<Label> spinText, spinSubText;
    Ref<BaseSlotsBettingView> bettingView;
    Ref<Button> infoButton;
    Ref<AutoSpinSelectorView> autoSpinSelector;
    Ref<Label> winNumberText;
};

// What a press on the spin button means at the moment.
enum class SpinPress {
    Nothing,
    Lent,     // does what a feature has asked for with `LendSpinButton`
    EndSpins, // ends the auto spins
    Next,     // closes a message
    StopReels,
    Hurry,    // ends the display of a win, or a pause, early
    SpinFree, // starts a spin that costs nothing
    SpinPaid  // starts a spin that takes a bet
};

// The base class of every machine's view. It controls the reels, the results renderer, the messages and the bottom bar during spins and
// features. What a spin costs and wins is up to the logic controllers. A machine's own file includes game/slots/SlotMachine.h, which brings
// this header and the others that a machine needs.
class BaseSlotsMachineView : public BaseViewComponent {
public:
    enum class MachineState { Idle, Spinning, ShowingResults };

    static constexpr int EndlessSpins = INT32_MAX;
    static constexpr const char* TurboModeLocalPrefsKey = "BaseSlotsMachineView.IsTurboMode";

    // Set-up. Defined in BaseSlotsMachineView.cpp.

    bool IsValidComponent() override;
    // Gives the view its screen and its logic controllers, and fills it. If the machine has no free or no bonus game, the controller for
    // that is null.
    void Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGameLogicController,
                  Ref<BaseFreeGameLogicController> freeGameSlotLogicController,
                  Ref<BaseBonusGameLogicController> bonusGameSlotLogicController);
    // Shows the base game when the player enters the machine, unless an unfinished game is resumed.
    virtual void ShowBaseMachineOnGameStart();
    void TryShowRequiredPopups();
    void RemoveUiElementClosedEvent();
    // From now on, checks whether the machine hangs. Call this once the machine is populated, and before a session is resumed.
    void WatchForHangs() { hangWatch.Begin(this, &holds); }
    // Stops the machine for good, after a fatal error or as the player leaves.
    void Abort();

    // The parts of the screen

    const Ref<BaseSlotsHomeView>& OwnerHomeView() const { return ownerHomeView; }
    // The reels that are in use now. Don't keep the returned list, as a machine may switch to other reels.
    virtual const ReelViews& Reels() const { return reels; }
    void SetReels(ReelViews value) { reels = std::move(value); }
    // The strip positions at which new reels start, chosen so that they show no win. Empty if the machine has none.
    List<int> GetNonWinGroup() const;
    virtual int NumberOfReels() const { return ActiveSlotsConfigVO()->NumberOfReels(); }
    Ref<BaseSlotSymbolsResultRenderer> ResultsRenderer() const;
    const Ref<BaseWinMessageView>& WinMessageView() const { return winMessageView; }
    // The meters of the jackpots; null if the screen has none.
    const Ref<ProgressivesValuesDisplayView>& ProgressivesView() const { return multiValuesProgressiveViewView; }
    const Ref<Animator>& HomeViewAnimator() const { return homeViewAnimator; }
    const Ref<Corvane::BottomBarView>& BottomBarView() const { return bottomBarView; }
    // The player's coins and level in the top bar; null before Populate.
    Ref<PlayerStatsView> StatsView() const;
    // The buttons and texts with which the player plays this machine: those of the bottom bar, unless a machine has its own.
    virtual MachineControls Controls() const;
    Ref<Button> SpinButton() const { return Controls().spinButton; }
    Ref<Label> SpinButtonText() const { return Controls().spinText; }
    Ref<Label> SpinButtonSubText() const { return Controls().spinSubText; }
    Ref<BaseSlotsBettingView> BettingView() const { return Controls().bettingView; }
    Ref<Button> InfoButton() const { return Controls().infoButton; }
    Ref<AutoSpinSelectorView> AutoSpinSelector() const { return Controls().autoSpinSelector; }
    Ref<Label> WinNumberText() const { return Controls().winNumberText; }
    Ref<Label> CurrentSpinText() const;
    Ref<Label> TotalSpinsText() const;
    Ref<Animator> WinBoxAnimator() const;
    Ref<SceneObject> PoorConnectionIndicator() const;

    // The logic, the machine's settings and the game mode

    const Ref<IBaseGameLogicController>& BaseGameLogicController() const { return baseLogic; }
    const Ref<BaseFreeGameLogicController>& FreeGameLogicController() const { return freeLogic; }
    const Ref<BaseBonusGameLogicController>& BonusGameLogicController() const { return bonusLogic; }
    Ref<BaseSlotsLogicController> ActiveController() const { return activeController; }
    void SetActiveController(Ref<BaseSlotsLogicController> controller) { activeController = std::move(controller); }
    // The active controller's current reply; null if it isn't of type `T`.
    template <class T = BaseSlotDataSTO> Ptr<const T> Data() const { return ActiveController() ? ActiveController()->Data<T>() : nullptr; }
    const Ptr<SlotsConfigVO>& ActiveSlotsConfigVO() const { return ActiveController()->SlotsConfigVO(); }
    CasinoGamesEnum CasinoGameEnum() const;
    // The machine's name in the code, such as "SavannaHunt", with which the names of its settings and assets begin.
    std::string Title() const;
    // The machine's setting whose name is `Title()` followed by `name`; empty if there is none.
    std::string OwnSetting(std::string_view name) const;
    bool IsInStandardGame() const { return currentGameMode == SlotsGameModeEnum::Standard; }
    bool IsInFreeGame() const { return currentGameMode == SlotsGameModeEnum::Free; }
    bool IsInBonusGame() const { return currentGameMode == SlotsGameModeEnum::Bonus; }
    SpinRun Run() const { return ActiveController() ? ActiveController()->Run() : SpinRun(); }
    std::string CompetitiveGameId() const { return ActiveController() ? ActiveController()->CompetitiveGameId() : ""; }
    bool IsInCompetitiveGame() const { return ActiveController() && !ActiveController()->CompetitiveGameId().empty(); }
    bool IsMiniTournamentsEnabled() const { return !IsInCompetitiveGame(); }
    bool IsBingoEnabled() const;
    static bool IsInvitational();
    static bool IsHighRoller();
    static Ref<PlayerStatsStateController> PlayerStats();

    // What the last spin won

    const SlotPayResults& CurrentPayResultsList() const { return currentPayResultsList; }
    void SetCurrentPayResultsList(SlotPayResults results) { currentPayResultsList = std::move(results); }
    std::int64_t JackpotWinnings() const { return ActiveController()->CurrentSpinJackpotWinnings(); }
    std::int64_t MysteryJackpotWinnings() const { return ActiveController()->CurrentSpinMysteryJackpotWinnings(); }
    std::int64_t MatchesWinnings() const { return ActiveController()->CurrentSpinMatchesWinnings(); }
    std::int64_t TotalAdditionalPay() const { return ActiveController()->TotalAdditionalPay(); }
    bool HasJackpotWins() const { return JackpotWinnings() > 0; }
    bool HasMysteryJackpotWins() const { return MysteryJackpotWinnings() > 0; }
    bool LastSpinHasWinnings() const { return !CurrentPayResultsList().IsEmpty() || HasJackpotWins(); }
    Ptr<SlotsProgressivesDataVO> WonProgressivesDataVo() const;
    virtual bool IsFreeGameTriggered() const;
    bool IsExtraSpinsAwarded() const;
    // The views of this symbol in the result, from reel to reel.
    List<Ref<BaseReelSymbolComponent>> GetSymbolViewsInResult(std::string_view symbolId) const;

    // Holding the machine for an animation. Defined in MachineSpinCycle.cpp.

    // Puts off a step such as Base::PreOnAllReelsStopped until an animation is over. Calling the returned callback runs the step. Until
    // then no spin starts or stops, nothing can be skipped, and only STOP for auto spins works.
    //     CallAfter(seconds, Hold("the golden moose", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    Delegate<void()> Hold(const char* reason, Delegate<void()> engineStep, Waits waits = Waits::ForAnimation);
    bool IsHeld() const { return holds.IsOpen(); }
    // Call this at each step of a long animation. So the machine isn't taken for one that hangs, and a tap can speed up the steps. A tap in
    // the first `secondsToRead` does nothing.
    void NoteProgress(double secondsToRead = 0);
    // Returns to the usual speed if a tap has made the animations faster. Call this before something that the player must have time to
    // read.
    void EndHaste() { haste.End(); }

    // A spin. The functions stand in the order in which they are called, and are defined in MachineSpinCycle.cpp.

    MachineState CurrentMachineState() const { return currentMachineState; }
    void SetCurrentMachineState(MachineState state) { currentMachineState = state; }
    bool IsSpinning() const { return isSpinning; }
    bool IsShowingWinnings() const { return currentMachineState == MachineState::ShowingResults; }
    // What the machine is busy with, in words; empty if it waits for the player in the standard game.
    std::string WaitsFor() const;
    bool IsAtRest() const { return currentMachineState == MachineState::Idle && WaitsFor().empty(); }
    // Whether a request waits for its reply. Meanwhile the machine is never taken for one that hangs.
    virtual bool IsRequestUnderWay() const;

    virtual bool IsReadyToSpin() const;
    virtual std::int64_t ActiveCurrency() const;
    bool CanAffordSpin(std::int64_t currency, std::int64_t bet) const;
    bool CanAffordSpin() const { return CanAffordSpin(ActiveCurrency(), ActiveController()->PendingPlayerBet()); }
    // Whether the next spin takes a bet. In a battle: whether it uses up one of the player's spins.
    bool DoesNextSpinCost() const { return IsInStandardGame() && !ActiveController()->IsFreeOfCharge(); }
    // Whether the latest spin took a bet. In a battle: whether it used up one of the player's spins.
    bool DidSpinCost() const { return didSpinCost; }
    // Starts a spin, and returns whether it did. It doesn't if the machine isn't ready, if a feature forbids it, if the player lacks the
    // coins, or if a spin with a bet wasn't ordered with `OrderSpins`.
    virtual bool RequestSpin();
    virtual void OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>& event);
    virtual void StartSpin();
    virtual void PreReelsSpinLoopStart() {}
    virtual void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event);
    bool IsResultReceived() const { return isResultReceived; }
    virtual void SetReelsSpinData() { SetMainReelsSpinData(); }
    virtual void RequestStopSpin();
    virtual void OnReelStopped(Ref<BaseReelView> reelView);
    virtual void DispatchJackpotWonEvent();
    // Called when the result has been paid, while IsSpinning is still true.
    virtual void PreOnAllReelsStopped();
    virtual void OnAllReelsStopped();
    virtual bool ShouldRackMainWins() const { return !IsFreeGameTriggered() || Run().IsOver(); }
    // Whether the spin's coins are added to the top bar right after it, and not only at the end of a feature.
    bool IsSpinPaidAtOnce() const { return IsInStandardGame() && ShouldRackMainWins(); }
    void SkipWinnings();
    virtual void OnResultRenderCompleted();

    virtual void PauseSpin();
    void DimOtherReels(int exceptReel);
    void UnDimAllReels();
    virtual void ToggleAllSymbolsAnimations(bool isOn);
    bool IsBounceHapticsEnabled() const { return true; }
    bool ShouldDisplayspinTimeout() const;

    // Buttons, auto spin and turbo. Defined in MachineControls.cpp.

    SpinPress Meaning() const;
    // True for a few frames after the reels have stopped. A press then does nothing, as the player still meant to stop them.
    bool StillMeansStop() const;
    // Makes the spin button call `press`, while a feature waits for a tap on a button of its own, such as that in the middle of a wheel.
    // With an empty `press`, the spin button works as usual again.
    void LendSpinButton(Delegate<void()> press) { onLentPress = std::move(press); }
    bool IsNextButtonMode() const { return isNextButtonMode; }
    void ToggleNextButtonMode(bool isOn);
    virtual void OnBettingChanged();

    // What the player may do now. In each frame, RefreshControls enables and disables the buttons as these functions say. No other code may
    // do so.

    // Whether the buttons HOME, VIP, STORE, the rules and bingo can be pressed.
    bool CanLeave() const;
    bool CanBet() const;
    bool CanBuy() const;
    // Whether a feature of the machine is about to start or runs. Then the player can neither leave nor change the bet.
    virtual bool BlockCriticalButtons() const { return IsFreeGameTriggered(); }

    void ToggleAutoSpinSelector(bool isOn);
    // Starts `count` spins that take a bet, one after the other. The free spins and respins between them don't count.
    void OrderSpins(int count);
    // Cancels the ordered spins that haven't started yet.
    void EndAutoSpins();
    // From now on, respins start without a tap, until the next spin that takes a bet. During auto spins they always do.
    void PlayRespins() { playsRespins = true; }
    // Whether this machine's respins always start without a tap.
    virtual bool HasAutomaticRespins() const { return false; }
    // Whether the next spin of the standard game starts by itself.
    bool IsAutoSpin() const;
    // Whether there are auto spins that STOP can end. It can at any time, even during a free game.
    bool CanEndAutoSpins() const { return orders > 0 || IsAutoSpin(); }
    // How many auto spins are still to come, or `EndlessSpins`.
    int NumberOfAutoSpins() const { return orders; }
    bool IsInTurboMode() const { return isInTurboMode; }
    void OnTurboModeButtonToggle(bool isOn) { isInTurboMode = isOn; }
    bool IsInFastResultMode() const { return isInTurboMode || IsInCompetitiveGame(); }

    // What the screen shows in each mode. Defined in MachineFeatures.cpp.

    // Shows the reels, frames, meters and pictures of that mode. `Data`, the reply to the latest spin, has the values for them. Called when
    // the machine is populated, and whenever a mode begins, ends or is resumed. For a part that is only shown in some modes, use `OnlyIn`
    // in the template.
    virtual void ShowMode(MachineMode /*mode*/) {}
    // Shows `mode`. Call this when respins begin: they belong to the game that has won them, so ShowCurrentMode would show that game.
    void ApplyMode(MachineMode mode);
    void ShowCurrentMode();
    // Calls `show` as if the feature were already over, to show the base game behind the feature's last message.
    void AsBaseGame(const Delegate<void()>& show);
    // Base, Free or Bonus. During respins, this is the mode in which they were won.
    MachineMode CurrentMode() const;

    // Free and bonus games. The functions stand in the order in which they are called, and are defined in MachineFeatures.cpp.

    virtual void StartFreeGameSequence();
    // Shows the free game, whose next spin then starts by itself. Called after the message that announces it, or when it is resumed.
    virtual void OnFreeGamesSequenceComplete();
    void ShowAdditionalSpinsSequence();
    virtual void OnAdditionalGamesSequenceComplete();
    virtual void OnFreeGameEnded();
    virtual void SwitchToBonusGame();
    virtual void OnBonusGamesSequenceComplete();
    void OnBonusGameEnded();
    virtual void SwitchToFeatureEnded();
    virtual void OnFeatureCompleteSequenceEnded();
    virtual void SwitchToStandardGame();
    virtual std::string AnimatorFreeGameTriggerName() const { return "TriggerFreeGame"; }
    std::string AnimatorBonusGameTriggerName() const { return "TriggerBonusGame"; }

    // Resuming. Defined in MachineFeatures.cpp.

    virtual void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply);
    // True while a resumed game is set up. Opening animations are left out then.
    bool IsResuming() const;
    // Takes a stored record as the result of the latest spin, with its bet. The reels don't turn.
    void Replay(const Ptr<BaseSlotDataSTO>& record);

    // Anticipation and sound. Defined in MachineAudio.cpp.

    // Plans which reels of this spin turn longer, and with which sounds they stop. If it returns true, turbo mode must not stop them early.
    virtual bool SetAnticipationSounds();
    virtual bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const;
    virtual bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const;
    virtual bool ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const;
    virtual bool ShouldPlayWindUpSound(Ref<BaseReelView> reel) const;
    // How many milliseconds longer each reel turns, and the sounds with which the reels stop, as `SetAnticipationSounds` has planned it.
    // Empty if nothing special is planned.
    const List<int>& ExtendedReelSpinTimesArr() const { return extendedReelSpinTimesArr; }
    const List<std::string>& OverrideReelStopSoundArr() const { return overrideReelStopSoundArr; }
    bool OverrideTurboModeAnticipation() const { return overrideTurboModeAnticipation; }
    virtual int ConfigExtendedSpinTimeMS() const;
    float ConfigAnticipationVFXSpinTimeMultiplier() const;
    float ConfigAnticipationVFXSpinTimeTurboMultiplier() const;
    // Returns the beginning of the names of the sounds for landing scatters. A number completes it. The machine can have a setting for it.
    virtual std::string AnticipationSoundPrefix() const;
    std::string WindUpSoundId() const;

    virtual void PlayReelStopSound(Ref<BaseReelView> reel, const std::string& overrideStopSoundId);
    virtual void SwitchGameAudio(const Ptr<SlotAudioConfigVO>& audioVO);
    virtual void StartBaseGameAudio();
    void SwitchToBonusGameAudio();
    virtual void PlayInteractiveSpinMusic();
    // A sound that is only heard while a win of a feature counts up. It starts together with the feature's music and loops muted, so that
    // it is in time with the music. By default only the free game has one, from the machine's setting "FreeGameIncrementLoopSoundId".
    virtual std::string IncrementLoopId() const;
    virtual std::string FreeGameIntroLoopSoundId() const { return OwnSetting("FreeGameIntroLoopSoundId"); }
    virtual std::string FreeGameOutroLoopSoundId() const { return OwnSetting("FreeGameOutroLoopSoundId"); }

    // Rewards, analytics and popups after a spin. Defined in MachineSideResults.cpp.

    // Gives the player the items that the last spin has won, such as cards, and shows them. A second call does nothing.
    void EvaluateRewards();
    void EvaluateTournamentRank();
    virtual void RecordSpinResultAnalytics(const std::string& featureGameType = {});
    virtual void RecordSpinResultAnalyticsWithGameId(const std::string& gameId, const std::string& featureGameType = {});
    // Records the spin in analytics, with some fields changed: RecordSpinResultWith([](FinishedSpin& spin) { spin.gameId += "_BONUS"; });
    void RecordSpinResultWith(const std::function<void(FinishedSpin&)>& change) const;
    // Asks the player to rate the game after a big win, if it is time for that. Returns whether the popup has opened. If it hasn't,
    // `onClose` is never called.
    virtual bool DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose);
    virtual void ShowLowCoinsPopup(ModalPopupCallback popupActionCallback);
    void OnOutOfCoinsPopupResult(int result, const JsonValue& optionalParams);
    bool IsModalPopupDisplayed() const { return isModalPopupDisplayed; }
    void RequestOpenStoreWindow();
    // The views that features have added to this machine, and whether one of them covers it.
    List<Ref<IMachineGuest>> Guests() const;
    bool IsCovered() const;

    // Animations that any number of symbols can show at the same time. Each exists only once: it plays outside the visible scene, where a
    // camera films it for the symbols. Defined in OffScreenAnimations.cpp.

    // Creates the animation for that id. If there is one already, perhaps made for another symbol, keeps that one and returns null.
    Ref<SkeletonAnimationControllerComponent> PopulateOffScreenAnimation(std::string_view id, const Ptr<Template>& animationTemplate);
    void PopulateOffScreenSymbolAnimation(const Ptr<SlotSymbolVO>& symbolVO, const Ptr<Template>& animationTemplate);
    virtual void ToggleOffScreenAnimation(std::string_view id, bool isOn);
    Ref<SceneObject> GetOffScreenAnimationSceneObject(std::string_view id) const { return offScreenAnimations.Find(id); }

    // The purchase of a feature, such as free spins. Functions and settings call a feature for sale a "hyper bonus". Defined in
    // game/slots/purchase/MachinePurchase.cpp.

    bool HasHyperBonus() const;
    // Whether the machine sells a feature. Unlike `HasHyperBonus`, this is also false if the machine's row of the configuration forbids the
    // sale.
    bool IsHyperBonusOffered() const;
    bool IsPurchasing() const { return bool(purchaseSpinner); }
    // Whether the player plays what he has bought: a free game until it ends, and any other feature until his next paid spin.
    bool IsHyperBonusActive() const { return isHyperBonusActive; }
    const Ref<Button>& HyperBonusButton() const { return hyperBonusButton; }
    const Ref<BaseHyperBonusPopupView>& HyperBonusPopupView() const { return hyperBonusPopupView; }
    virtual void OnHyperBonusButtonClick();
    virtual void OnHyperBonusCancel();
    void RequestPurchaseHyperBonus(int hyperBonusIndex, int numberOfSpins, std::int64_t cost, int additionalBetIndex,
                                   const std::string& additionalParam);
    void ToggleHyperBonusTextAnimationBool(bool isOn);
    // Shows or hides the button that sells the feature. Does nothing on a machine that doesn't sell it.
    void ToggleHyperBonusOffer(bool isShown);

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    // Fills the screen. Called once the logic controllers are set.
    virtual void OnPopulate();
    void InstantiateWinMessage();
    void InstantiateBottomBar();
    std::string BottomBarAssetId() const;
    void SetupSpinButtonTexts();
    // Whether the screen has its own controls instead of the bottom bar. That is so for a game that isn't an ordinary machine, such as the
    // raid. It needs no info screen, and the player's level doesn't limit his bets there.
    bool HasOwnBar() const { return !bottomBarParent; }
    bool PopulateInfoScreenOnLoad() const { return !HasOwnBar(); }
    bool IsPlayerLevelCheckEnabledForBetLevels() const { return !HasOwnBar(); }
    void PopulateBettingView();
    virtual void PopulateReels();
    // Makes the reels that the configuration of `logic` lists, as children of `parent`. For machines with several sets of reels.
    ReelViews CreateReels(const BaseSlotsLogicController& logic, Ref<SceneObject> parent);
    // Creates one reel for each of the `rows`. If `strips` is empty, the reels show the logic's current strips. If `templateId` is empty,
    // each reel has the template that its row names.
    ReelViews CreateReels(const List<Ptr<SlotReelVO>>& rows, const ReelStrips& strips, Ref<SceneObject> parent,
                          const std::string& templateId = {});
    // The symbols with which the machine may open, none of them a win. Each entry has one strip position for each reel. They come from the
    // machine's setting "StartFaces".
    List<List<int>> NonWinIndecisGroups() const;

    // Called once a frame: updates all that the spin button shows.
    virtual void RefreshSpinButton();
    // Enables or disables the machine's own buttons that open other screens, such as the rules and bingo.
    virtual void ToggleCriticalButtons(bool isOn);
    void OnSpinButtonPointerChange(bool isPointerDown, Ref<OnPointerTrigger> trigger);
    void OnSpinButtonHoldTrigger();
    void OnInfoButtonClick();
    void OnTournamentRankUp(const Ptr<IGameEvent>& event);
    // Tells each of `Reels` where to stop.
    virtual void SetMainReelsSpinData();
    virtual bool HaveAllReelsStopped() const { return numberOfStoppedReels >= NumberOfReels(); }
    // Quickly stops the reels of one window, one after the other.
    void ForceStop(ReelViews turning);
    // Called when the last reel has stopped: pays the result, then calls PreOnAllReelsStopped.
    void ProcessStoppedReels();
    // Ends the display of a spin's result: sets the state Idle, dispatches the events for it, announces the tournament rank and
    // stores rewards.
    void BecomeIdle();
    // Tells the player's battle, if he is in one, that the spin's result has been shown. A battle waits for that before it ends.
    void TellBattleOfResult();
    void RefreshSpinCounters();
    void ToggleFreeGamesContainer(bool isShown);
    virtual void SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>& resumeSTO, Ref<BaseReelView> reel, int index);

    // OnFreeGamePurchaseSuccess is called after a purchase, and calls the three functions below it in this order.
    virtual void OnFreeGamePurchaseSuccess(const Ptr<PurchaseReply>& reply);
    void TakePrice(const PurchaseReply& reply);
    virtual void AdoptRecord(const PurchaseReply& reply);
    virtual void StartBought(int option);
    void OnFreeGamePurchaseFail();
    Routine Purchase(int hyperBonusIndex, int additionalBetIndex, std::string additionalParam);

    SlotsGameModeEnum currentGameMode = SlotsGameModeEnum::Standard;
    int numberOfStoppedReels = 0;
    bool isResultReceived = false, isForcedStop = false;
    bool isNextButtonMode = false, isModalPopupDisplayed = false, isHyperBonusActive = false;

    List<int> extendedReelSpinTimesArr;
    List<std::string> overrideReelStopSoundArr;
    bool overrideTurboModeAnticipation = false;
    int numberOfScatterSoundsPlayed = 0, currentStopSoundIndex = 0, currentInteractiveMusicIndex = 0;

    bool isVertical = false;
    Ref<Animator> homeViewAnimator;
    // The trigger that `homeViewAnimator` gets when the machine opens, unless the player resumes an unfinished game.
    std::string startTrigger;
    Ref<BaseSlotsInfoScreenView> infoScreenView;
    Ref<ProgressivesValuesDisplayView> multiValuesProgressiveViewView;
    Ref<SceneObject> reelsContainer;
    Ref<BaseSlotSymbolsResultRenderer> symbolsResultsRenderer;
    Ptr<Template> winMessageTemplate;
    Ref<SceneObject> winMessageParent;
    // Where the bottom bar is put. Null if the screen has controls of its own.
    Ref<SceneObject> bottomBarParent;
    bool isBaseGameOnly = false;
    Ref<BaseSlotGameUISequenceView> freeGamesSequenceView, additionalFreeSpinsSequenceView, featureCompleteSequenceView;
    Ref<BaseSlotGameUISequenceView> bonusGamesSequenceView, additionalBonusSpinsSequenceView;
    bool hasHyperBonus = false;
    // Analytics reports several spins together. If this is true, it reports the spins of a bought feature as soon as the feature ends, and
    // doesn't wait for further spins.
    bool reportsBoughtSpins = false;
    // The key of the text that the win meter shows while the player plays a bought feature that multiplies all wins, such as "WINS ×3".
    std::string winsTimesKey = "WinMeterTimes";
    // Whether reels turn longer only while they may bring the third scatter, which wins the free game. If false, they do so for further
    // scatters, too.
    bool extendsForThirdScatterOnly = false;
    Ref<SceneObject> hyperBonusContainer;
    Ref<Button> hyperBonusButton;
    Ref<Animator> hyperBonusTextAnimator;
    Ref<BaseHyperBonusPopupView> hyperBonusPopupView;
    List<Ref<SceneObject>> visibleOnPopulate, invisibleOnPopulate;

private:
    friend class ReelSets;

    void Listen();
    void PopulateHyperBonus();
    void PopulateInfoScreen();
    void PopulateBottomBar();
    void OnUIElementClosed();

    Ref<IBattles> Battle() const;
    void RefuseForLowBalance();
    void FollowRun();
    void ResumeRun(const Ptr<BaseSlotDataSTO>& record);
    void OnSpinTimeoutEvent();

    void OnAutoSpinSelecedEvent(const Ptr<SlotsViewEvent>& event);
    struct SpinButtonRow;
    static SpinButtonRow RowOf(SpinPress meaning);
    void NoteNewMeaning(SpinPress now);
    std::string LineBelow(SpinPress now) const;
    void PressLentButton();
    void StopAutoSpins();
    void StopReels();
    void Hurry();
    void SpinOnce();
    bool IsFeaturePlayingItself() const;
    void SpinIfWanted();
    void PauseBeforeNextSpin();
    void RefreshControls();

    void EnterFeature(SlotsGameModeEnum mode, Ref<BaseSlotsLogicController> controller);
    void OpenSequence(const Ref<BaseSlotGameUISequenceView>& sequence, std::int64_t number);
    void CollectFeatureWinnings();
    void StartIncrementLoop();

    void OnFacebookIncentiveReceived();

    std::int64_t PriceOf(int option) const;

    Ref<BaseSlotsHomeView> ownerHomeView;
    Ref<IBaseGameLogicController> baseLogic;
    Ref<BaseFreeGameLogicController> freeLogic;
    Ref<BaseBonusGameLogicController> bonusLogic;
    Ref<BaseSlotsLogicController> activeController;
    Ref<Corvane::BottomBarView> bottomBarView;
    Ref<BaseWinMessageView> winMessageView;
    ReelViews reels;

    MachineState currentMachineState = MachineState::Idle;
    MachineMode shownMode = MachineMode::Base;
    SlotPayResults currentPayResultsList;
    bool isSpinning = false, isAborted = false, isResultProcessed = false;
    bool isInTurboMode = false;

    Latch::Hold purchaseSpinner; // keeps the spinner on the screen until the reply to a purchase arrives

    bool isWayOutOpen = true;
    // How many spins that take a bet are still to start.
    int orders = 0;
    bool playsRespins = false, didSpinCost = false;
    double pause = 0; // in seconds, before the next spin that starts by itself
    // `pressed` is what the spin button meant when the player's finger came down. `latestMeaning` is the meaning for which `NoteNewMeaning`
    // was last called.
    SpinPress pressed = SpinPress::Nothing, latestMeaning = SpinPress::SpinPaid;
    std::int64_t stopFrame = INT64_MIN; // the number of the frame in which the reels have stopped
    Delegate<void()> onLentPress;
    Holds holds;
    HangWatch hangWatch;
    Haste haste;
    SpinRewards spinRewards;
    Ptr<EntryPopups> entryPopups;
    OffScreenAnimations offScreenAnimations;

    OPTIONAL(infoScreenView, freeGamesSequenceView, additionalFreeSpinsSequenceView, featureCompleteSequenceView, bonusGamesSequenceView,
             additionalBonusSpinsSequenceView, hyperBonusContainer, hyperBonusButton, hyperBonusTextAnimator, hyperBonusPopupView,
             visibleOnPopulate, invisibleOnPopulate, multiValuesProgressiveViewView, bottomBarParent)
    FIELDS(BaseSlotsMachineView, BaseViewComponent, isVertical, homeViewAnimator, infoScreenView, reelsContainer, symbolsResultsRenderer,
           winMessageTemplate, winMessageParent, bottomBarParent, isBaseGameOnly, freeGamesSequenceView, additionalFreeSpinsSequenceView,
           featureCompleteSequenceView, bonusGamesSequenceView, additionalBonusSpinsSequenceView, hasHyperBonus, hyperBonusContainer,
           hyperBonusButton, hyperBonusTextAnimator, hyperBonusPopupView, visibleOnPopulate, invisibleOnPopulate, startTrigger,
           reportsBoughtSpins, winsTimesKey, extendsForThirdScatterOnly, multiValuesProgressiveViewView)
};

}
