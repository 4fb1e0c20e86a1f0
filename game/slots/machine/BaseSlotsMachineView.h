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
class Skeleton4AnimationControllerComponent;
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

using IReelView = BaseReelView;
using ReelViews = List<Ref<IReelView>>;
using PurchaseReply = PurchaseFreeGameServiceResponse;

// All but the spin button and its texts may be missing.
struct MachineControls {
    Ref<Button> spinButton;
    Ref<Label> spinText, spinSubText;
    Ref<BaseSlotsBettingView> bettingView;
    Ref<Button> infoButton;
    Ref<AutoSpinSelectorView> autoSpinSelector;
    Ref<Label> winNumberText;
};

// What a press on the spin button means. MachineControls.cpp says when, and what the button shows and does then.
enum class SpinPress {
    Nothing,
    Lent,      // presses the button of a show
    EndSpins,  // ends the auto spins
    Next,      // sends a message away
    StopReels, // brings the reels down
    Hurry,     // cuts a win or a pause short
    SpinFree,  // starts a spin that costs nothing
    SpinPaid   // orders a spin
};

// A slot machine on screen: it leads reels, results renderer, sequences and bottom bar through spins and features, and leaves all sums to
// the logic controllers. Every machine derives its view from it; such a file includes game/slots/SlotMachine.h.
class BaseSlotsMachineView : public BaseViewComponent {
public:
    enum class MachineState { Idle, Spinning, ShowingResults };

    static constexpr int EndlessSpins = INT32_MAX;
    static constexpr const char* TurboModeLocalPrefsKey = "BaseSlotsMachineView.IsTurboMode";

    // Set-up: BaseSlotsMachineView.cpp

    bool IsValidComponent() override;
    // A machine without a free or bonus game gets none.
    void Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGameLogicController,
                  Ref<IFreeGameLogicController> freeGameSlotLogicController, Ref<IBonusGameLogicController> bonusGameSlotLogicController);
    // Called once, if there is no session to resume.
    virtual void ShowBaseMachineOnGameStart();
    void TryShowRequiredPopups();
    void RemoveUiElementClosedEvent();
    // Call it once the machine is populated, and before a session is resumed.
    void WatchForHangs() { hangWatch.Begin(this, &holds); }
    // After a fatal error: nothing moves on by itself any more.
    void Abort();

    // Its parts

    const Ref<BaseSlotsHomeView>& OwnerHomeView() const { return ownerHomeView; }
    // Asked at every use: a machine may answer with another list between two calls.
    virtual const ReelViews& Reels() const { return reels; }
    void SetReels(ReelViews value) { reels = std::move(value); }
    // A start position for each reel, which together show no win: the first picture, and that of fresh reels. Empty without any.
    List<int> GetNonWinGroup() const;
    virtual int NumberOfReels() const { return ActiveSlotsConfigVO()->NumberOfReels(); }
    Ref<BaseSlotSymbolsResultRenderer> ResultsRenderer() const;
    const Ref<BaseWinMessageView>& WinMessageView() const { return winMessageView; }
    // The jackpots' meters; empty when its screen has none.
    const Ref<ProgressivesValuesDisplayView>& ProgressivesView() const { return multiValuesProgressiveViewView; }
    const Ref<Animator>& HomeViewAnimator() const { return homeViewAnimator; }
    const Ref<Corvane::BottomBarView>& BottomBarView() const { return bottomBarView; }
    // The top bar's counters; empty before Populate.
    Ref<PlayerStatsView> StatsView() const;
    // The controls that the machine is played with. Here: the bottom bar's.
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

    // The game

    const Ref<IBaseGameLogicController>& BaseGameLogicController() const { return baseLogic; }
    const Ref<IFreeGameLogicController>& FreeGameLogicController() const { return freeLogic; }
    const Ref<IBonusGameLogicController>& BonusGameLogicController() const { return bonusLogic; }
    Ref<ISlotsLogicController> ActiveController() const { return activeController; }
    void SetActiveController(Ref<ISlotsLogicController> controller) { activeController = std::move(controller); }
    // The active controller's reply as the machine's own record; empty when it is none.
    template <class T = BaseSlotDataSTO> Ptr<const T> Data() const { return ActiveController() ? ActiveController()->Data<T>() : nullptr; }
    const Ptr<SlotsConfigVO>& ActiveSlotsConfigVO() const { return ActiveController()->SlotsConfigVO(); }
    CasinoGamesEnum CasinoGameEnum() const;
    // "SavannaHunt": what the machine's settings and assets begin with.
    std::string Title() const;
    // The text of the setting that is called the title and `name`; empty when the machine has none.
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
    // All that show this symbol in the result, from reel to reel.
    List<Ref<BaseReelSymbolComponent>> GetSymbolViewsInResult(std::string_view symbolId) const;

    // Holding a hook: MachineSpinCycle.cpp

    // Keeps a hook's base step for later; the answer runs it, once. Until then nothing spins, stops or is skipped, and only STOP is on.
    //     show.Play(Hold("golden moose", {this, [this] { Base::PreOnAllReelsStopped(); }}));
    Delegate<void()> Hold(const char* reason, Delegate<void()> engineStep, Waits waits = Waits::ForAnimation);
    bool IsHeld() const { return holds.IsOpen(); }
    // A show of many steps says this at each of them. It is no hang then, however long it lasts, and a tap hurries it.
    void NoteProgress();
    // Ends the haste before something that the player must have time to read.
    void EndHaste() { haste.End(); }

    // A spin, in this order: MachineSpinCycle.cpp

    MachineState CurrentMachineState() const { return currentMachineState; }
    void SetCurrentMachineState(MachineState state) { currentMachineState = state; }
    bool IsSpinning() const { return isSpinning; }
    bool IsShowingWinnings() const { return currentMachineState == MachineState::ShowingResults; }
    // What the machine is busy with, in words; empty when it rests in the standard game.
    std::string WaitsFor() const;
    bool IsAtRest() const { return currentMachineState == MachineState::Idle && WaitsFor().empty(); }
    // Whether any request is on its way. Meanwhile the machine is never taken for one that hangs.
    virtual bool IsRequestUnderWay() const;

    virtual bool IsReadyToSpin() const;
    virtual std::int64_t ActiveCurrency() const;
    bool CanAffordSpin(std::int64_t currency, std::int64_t bet) const;
    bool CanAffordSpin() const { return CanAffordSpin(ActiveCurrency(), ActiveController()->PendingPlayerBet()); }
    // Whether the next spin takes a bet, or one of the spins of a battle.
    bool DoesNextSpinCost() const { return IsInStandardGame() && !ActiveController()->IsFreeOfCharge(); }
    // The same for the latest one.
    bool DidSpinCost() const { return didSpinCost; }
    // Whether a spin was asked of the logic. One that costs something takes an order, and is refused without.
    virtual bool RequestSpin();
    virtual void OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>& event);
    // False leaves the top bar's coins as they are when a spin of the standard game starts.
    virtual bool ShouldShowBalanceOnSpin() const { return true; }
    virtual void StartSpin();
    void ClearWinnings();
    virtual void PreReelsSpinLoopStart() {}
    virtual void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event);
    bool IsResultReceived() const { return isResultReceived; }
    virtual void SetReelsSpinData() { SetMainReelsSpinData(); }
    virtual void RequestStopSpin();
    bool IsForcedStop() const { return isForcedStop; }
    virtual void OnReelStopped(Ref<IReelView> reelView);
    virtual void DispatchJackpotWonEvent();
    // Called once the result is paid, while IsSpinning is still true.
    virtual void PreOnAllReelsStopped();
    virtual void OnAllReelsStopped();
    virtual bool ShouldRackMainWins() const { return !IsFreeGameTriggered() || Run().IsOver(); }
    // Whether the coins of a spin reach the counter right after it, and not only at the end of a feature.
    bool IsSpinPaidAtOnce() const { return IsInStandardGame() && ShouldRackMainWins(); }
    virtual void SkipWinnings();
    virtual void OnResultRenderCompleted();

    virtual void PauseSpin();
    void DimOtherReels(int exceptReel);
    void UnDimAllReels();
    virtual void ToggleAllSymbolsAnimations(bool isOn);
    bool IsBounceHapticsEnabled() const { return true; }
    bool ShouldDisplayspinTimeout() const;

    // Buttons, auto spin and turbo: MachineControls.cpp

    // What a press on the spin button means now.
    SpinPress Meaning() const;
    // True for a few frames after the reels have stopped: a press was still meant for them, and does nothing.
    bool StillMeansStop() const;
    // While a show waits for a button of its own, such as the one in the middle of a wheel, the spin button presses that. An empty `press`
    // gives it back.
    void LendSpinButton(Delegate<void()> press) { onLentPress = std::move(press); }
    bool IsNextButtonMode() const { return isNextButtonMode; }
    void ToggleNextButtonMode(bool isOn) { isNextButtonMode = isOn; }
    virtual void OnBettingChanged();

    // What may happen now. The controls follow these answers once a frame, so nobody switches them.

    // Whether HOME, VIP, STORE, the rules and bingo are on.
    bool CanLeave() const;
    bool CanBet() const;
    // Whether the player can buy the feature.
    bool CanBuy() const;
    // Whether a feature of the machine's own is due or under way, also where no hold is open and the next spin costs something.
    virtual bool BlockCriticalButtons() const { return IsFreeGameTriggered(); }

    virtual void ToggleAutoSpinSelector(bool isOn);
    // Orders so many spins that take a bet. Others use up no order, so features leave the orders alone.
    void OrderSpins(int count);
    // Takes all orders back. The spin that turns goes on.
    void EndAutoSpins();
    // Respins that wait for a tap play themselves, until the next spin that costs something. While there are orders, they always do.
    void PlayRespins() { playsRespins = true; }
    // Whether its respins never wait for a tap.
    virtual bool HasAutomaticRespins() const { return false; }
    // Whether the player has set the standard game to play by itself.
    bool IsAutoSpin() const;
    // `EndlessSpins`, or how many are still to come.
    int NumberOfAutoSpins() const { return orders; }
    bool IsInTurboMode() const { return isInTurboMode; }
    void OnTurboModeButtonToggle(bool isOn) { isInTurboMode = isOn; }
    bool IsInFastResultMode() const { return isInTurboMode || IsInCompetitiveGame(); }

    // The look of a mode, told once: MachineFeatures.cpp

    // Shows the reels, frames, meters and pictures of that mode, as `Data` has them. What only comes and goes is an `OnlyIn` of the
    // template. Called once the machine is populated, and whenever a mode begins, ends or is resumed.
    virtual void ShowMode(MachineMode /*mode*/) {}
    // For a machine that has a mode of its own. The base doesn't show the same mode again.
    void ApplyMode(MachineMode mode);
    void ShowCurrentMode();
    // Calls it as if the feature were over, to show the base game behind its last message.
    void AsBaseGame(const Delegate<void()>& show);
    // The mode that is played. Respins have none of their own here.
    MachineMode CurrentMode() const;

    // Free and bonus games, in this order: MachineFeatures.cpp

    virtual void StartFreeGameSequence();
    // Starts the first free spin before it returns. A resume calls it too.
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

    // Resuming: MachineFeatures.cpp

    virtual void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply);
    // True while the screen sets up a resumed game: openings are not played again.
    bool IsResuming() const;
    // Makes a stored record the active logic's result and bet, without the reels hearing of it.
    void Replay(const Ptr<BaseSlotDataSTO>& record);

    // Anticipation and sound: MachineAudio.cpp

    // Plans this spin's extra times and stop sounds; true when turbo must not cut it short.
    virtual bool SetAnticipationSounds();
    virtual bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const;
    virtual bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const;
    virtual bool ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const;
    virtual bool ShouldPlayWindUpSound(Ref<IReelView> reel) const;
    // By reel; both are empty for a spin without a plan.
    const List<int>& ExtendedReelSpinTimesArr() const { return extendedReelSpinTimesArr; }
    const List<std::string>& OverrideReelStopSoundArr() const { return overrideReelStopSoundArr; }
    bool OverrideTurboModeAnticipation() const { return overrideTurboModeAnticipation; }
    virtual int ConfigExtendedSpinTimeMS() const;
    float ConfigAnticipationVFXSpinTimeMultiplier() const;
    float ConfigAnticipationVFXSpinTimeTurboMultiplier() const;
    // Here: the machine's setting of this name, else the common one.
    virtual std::string AnticipationSoundPrefix() const;
    std::string WindUpSoundId() const;

    virtual void PlayReelStopSound(Ref<IReelView> reel, const std::string& overrideStopSoundId);
    virtual void SwitchGameAudio(const Ptr<SlotAudioConfigVO>& audioVO);
    virtual void StartBaseGameAudio();
    void SwitchToBonusGameAudio();
    virtual void PlayInteractiveSpinMusic();
    // The loop that runs muted through a feature and is heard while a win counts up. Here: the machine's "FreeGameIncrementLoopSoundId" in
    // the free game.
    virtual std::string IncrementLoopId() const;
    virtual std::string FreeGameIntroLoopSoundId() const { return OwnSetting("FreeGameIntroLoopSoundId"); }
    virtual std::string FreeGameOutroLoopSoundId() const { return OwnSetting("FreeGameOutroLoopSoundId"); }

    // Around a spin: MachineSideResults.cpp

    // Stores and shows the items of the last reply, once.
    void EvaluateRewards();
    void EvaluateTournamentRank();
    virtual void RecordSpinResultAnalytics(const std::string& featureGameType = {});
    virtual void RecordSpinResultAnalyticsWithGameId(const std::string& gameId, const std::string& featureGameType = {});
    // The same record with some fields changed: RecordSpinResultWith([](FinishedSpin& spin) { spin.gameId += "_BONUS"; });
    void RecordSpinResultWith(const std::function<void(FinishedSpin&)>& change) const;
    // True when a popup is open; only then is `onClose` called.
    virtual bool DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose);
    virtual void ShowLowCoinsPopup(ModalPopupCallback popupActionCallback);
    void OnOutOfCoinsPopupResult(int result, const JsonValue& optionalParams);
    bool IsModalPopupDisplayed() const { return isModalPopupDisplayed; }
    void RequestOpenStoreWindow();
    // The features' views at this machine, and whether something of theirs lies over it.
    List<Ref<IMachineGuest>> Guests() const;
    bool IsCovered() const;

    // One live instance for each id, which any number of symbols show: OffScreenAnimations.cpp

    // Empty when the id is there already.
    Ref<SkeletonAnimationControllerComponent> PopulateOffScreenAnimation(std::string_view id, const Ptr<Template>& animationTemplate);
    Ref<Skeleton4AnimationControllerComponent> PopulateOffScreenAnimationSkeleton4(std::string_view id,
                                                                                   const Ptr<Template>& animationTemplate);
    void PopulateOffScreenTextObject(std::string_view id, const Ptr<Template>& textTemplate);
    void PopulateOffScreenSymbolAnimation(const Ptr<SlotSymbolVO>& symbolVO, const Ptr<Template>& animationTemplate);
    virtual void ToggleOffScreenAnimation(std::string_view id, bool isOn);
    void SuspendAllOffScreenSymbolsAnimations();
    Ref<SceneObject> GetOffScreenAnimationSceneObject(std::string_view id) const { return offScreenAnimations.Find(id); }
    Ref<SceneObject> GetOffScreenAnimationSceneObject(std::string_view id, bool& isAnimating) const;

    // Buying the feature: game/slots/purchase/MachinePurchase.cpp

    bool HasHyperBonus() const;
    // Whether the machine sells its feature. Its configuration may switch that off.
    bool IsHyperBonusOffered() const;
    bool IsPurchasing() const { return bool(purchaseSpinner); }
    bool IsHyperBonusActive() const { return isHyperBonusActive; }
    const Ref<Button>& HyperBonusButton() const { return hyperBonusButton; }
    const Ref<BaseHyperBonusPopupView>& HyperBonusPopupView() const { return hyperBonusPopupView; }
    virtual void OnHyperBonusButtonClick();
    virtual void OnHyperBonusCancel();
    void RequestPurchaseHyperBonus(int hyperBonusIndex, int numberOfSpins, std::int64_t cost, int additionalBetIndex,
                                   const std::string& additionalParam);
    void ToggleHyperBonusTextAnimationBool(bool isOn);
    // Shows or hides the button around a feature; nothing on a machine that does not offer it.
    void ToggleHyperBonusOffer(bool isShown);

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    // Fills the screen for the logics that it has just been given.
    virtual void OnPopulate();
    void InstantiateWinMessage();
    void InstantiateBottomBar();
    std::string BottomBarAssetId() const;
    void SetupSpinButtonTexts();
    // A game of another kind, such as the raid: it explains itself, and all players may bet all that they have.
    bool HasOwnBar() const { return !bottomBarParent; }
    bool PopulateInfoScreenOnLoad() const { return !HasOwnBar(); }
    bool IsPlayerLevelCheckEnabledForBetLevels() const { return !HasOwnBar(); }
    void PopulateBettingView();
    virtual void PopulateReels();
    // The reels of a mode's configuration as children of `parent`, for machines with several sets of them.
    ReelViews CreateReels(const ISlotsLogicController& logic, Ref<SceneObject> parent);
    // Without strips they start on the logic's current ones; without a template each has its row's.
    ReelViews CreateReels(const List<Ptr<SlotReelVO>>& rows, const ReelStrips& strips, Ref<SceneObject> parent,
                          const std::string& templateId = {});
    // What GetNonWinGroup chooses from: the groups that the cook found.
    List<List<int>> NonWinIndecisGroups() const;

    // Called once a frame. Writes all that the button shows.
    virtual void RefreshSpinButton();
    // Switches the machine's own buttons that lead away.
    virtual void ToggleCriticalButtons(bool isOn);
    virtual void OnSpinButtonPointerChange(bool isPointerDown, Ref<OnPointerTrigger> trigger);
    virtual void OnSpinButtonHoldTrigger();
    void OnInfoButtonClick();
    void OnTournamentRankUp(const Ptr<IGameEvent>& event);
    // Hands each of `Reels` its stop.
    virtual void SetMainReelsSpinData();
    virtual bool HaveAllReelsStopped() const { return numberOfStoppedReels >= NumberOfReels(); }
    // Brings the reels of one window down quickly, in their order.
    void ForceStop(ReelViews turning);
    // What the last stop does: pays the result, then PreOnAllReelsStopped.
    void ProcessStoppedReels();
    // The end of OnResultRenderCompleted that all machines share: Idle, its two events, rank and rewards.
    void BecomeIdle();
    // The spin has been seen to its end, for which a battle waits.
    void TellBattleOfResult();
    void RefreshSpinCounters();
    void ToggleFreeGamesContainer(bool isShown);
    virtual void SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>& resumeSTO, Ref<IReelView> reel, int index);

    // A purchase: the three steps that follow it, in this order.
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
    // The trigger that `homeViewAnimator` gets when the machine opens in the standard game.
    std::string startTrigger;
    Ref<BaseSlotsInfoScreenView> infoScreenView;
    Ref<ProgressivesValuesDisplayView> multiValuesProgressiveViewView;
    Ref<SceneObject> reelsContainer;
    Ref<BaseSlotSymbolsResultRenderer> symbolsResultsRenderer;
    Ptr<Template> winMessageTemplate;
    Ref<SceneObject> winMessageParent;
    // Missing where the screen has a bar of its own.
    Ref<SceneObject> bottomBarParent;
    bool isBaseGameOnly = false;
    Ref<BaseSlotGameUISequenceView> freeGamesSequenceView, additionalFreeSpinsSequenceView, featureCompleteSequenceView;
    Ref<BaseSlotGameUISequenceView> bonusGamesSequenceView, additionalBonusSpinsSequenceView;
    bool hasHyperBonus = false;
    // The spins of a bought feature go to analytics as soon as it ends.
    bool reportsBoughtSpins = false;
    // What the win meter says while a bought feature multiplies them.
    std::string winsTimesKey = "WinMeterTimes";
    // Reels turn longer for the third scatter, and not once it has landed.
    bool extendsForThirdScatterOnly = false;
    Ref<SceneObject> hyperBonusContainer;
    Ref<Button> hyperBonusButton;
    Ref<Animator> hyperBonusTextAnimator;
    Ref<BaseHyperBonusPopupView> hyperBonusPopupView;
    List<Ref<SceneObject>> visibleOnPopulate, invisibleOnPopulate;

private:
    friend class ReelSets;

    void Listen(bool isOn);
    void PopulateHyperBonus();
    void PopulateInfoScreen();
    void PopulateBottomBar();
    void OnUIElementClosed();

    Ref<IBattles> Battle() const;
    void RefuseForLowBalance();
    void FollowRun();
    void ResumeRun(const Ptr<BaseSlotDataSTO>& record);
    void HandResultToReels();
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

    void EnterFeature(SlotsGameModeEnum mode, Ref<ISlotsLogicController> controller);
    void OpenSequence(const Ref<BaseSlotGameUISequenceView>& sequence, std::int64_t number);
    void CollectFeatureWinnings();
    void StartIncrementLoop();

    void OnFacebookIncentiveReceived();

    std::int64_t PriceOf(int option) const;

    Ref<BaseSlotsHomeView> ownerHomeView;
    Ref<IBaseGameLogicController> baseLogic;
    Ref<IFreeGameLogicController> freeLogic;
    Ref<IBonusGameLogicController> bonusLogic;
    Ref<ISlotsLogicController> activeController;
    Ref<Corvane::BottomBarView> bottomBarView;
    Ref<BaseWinMessageView> winMessageView;
    ReelViews reels;

    MachineState currentMachineState = MachineState::Idle;
    MachineMode shownMode = MachineMode::Base;
    SlotPayResults currentPayResultsList;
    bool isSpinning = false, isSpinPaused = false, isResultProcessed = false;
    bool isInTurboMode = false;

    Latch::Hold purchaseSpinner; // until the reply to a purchase

    bool isWayOutOpen = true;
    // How many spins the player still wants to pay for.
    int orders = 0;
    bool playsRespins = false, didSpinCost = false;
    double pause = 0; // in seconds, before the next spin that starts by itself
    // What the spin button said when the finger came down, and what it last said while no reels turned.
    SpinPress pressed = SpinPress::Nothing, latestMeaning = SpinPress::SpinPaid;
    std::int64_t stopFrame = INT64_MIN; // in which the reels have stopped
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
