#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftLogic.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftReelView.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSettings.h"
#include "game/machines/holdspins/RespinTotalView.h"
#include "game/machines/kit/AnnouncementView.h"
#include "game/machines/kit/RespinSumRenderer.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::HiddenShaft {

MACHINE(HiddenShaft, HiddenShaftBaseGameLogicController, HiddenShaftFreeGameLogicController)
CONFIG_TABLE(HiddenShaftDynamiteWeights, HiddenShaftDynamiteWeightVO)
CONFIG_TABLE(HiddenShaftRevealWeights, HiddenShaftRevealWeightVO)

// What the base game's respins have won so far, together with the spin that has won them. The device remembers it over a restart.
class BlastWinnings {
public:
    void Begin(const HiddenShaftSlotDataSTO& spin) {
        won = 0;
        Add(spin);
    }

    void Add(const HiddenShaftSlotDataSTO& spin) {
        if (!won) return;
        *won += spin.AllWinnings();
        Memory().SetString(Key, Format("{0} {1} {2}", *won, spin.RemainingRespins, spin.SlotFace));
    }

    // The last respin may have been played without the device hearing of it. What is remembered of another blast says nothing.
    void Resume(const HiddenShaftSlotDataSTO& last) {
        if (last.IsRespinTriggered()) return Begin(last);
        const List<std::string> known = Text::Split(Memory().GetString(Key), ' ');
        won = {};
        if (known.Count() != 3) return;
        const int left = Parse::Int(known[1]).value_or(0);
        const bool isSame = last.RemainingRespins == left && last.SlotFace == known[2];
        if (!isSame && last.RemainingRespins != left - 1 + last.ExtraRespins) return;
        won = Parse::Long(known[0]);
        if (!isSame) Add(last);
    }

    // Empty if it is not known.
    std::optional<std::int64_t> SoFar() const { return won; }
    std::int64_t Take() {
        Memory().DeleteEntry(Key);
        return std::exchange(won, {}).value_or(0);
    }

private:
    static constexpr const char* Key = "HiddenShaft.BlastWinnings";

    static ILocalPlayerDataManager& Memory() { return *GameEngine::LocalPlayerDataManager(); }

    std::optional<std::int64_t> won;
};

// Dynamite blows open cells or whole reels. While wild reels stand, the others respin: at the player's taps, or by themselves where auto
// spins or free spins were running.
class HiddenShaftMachineView : public BaseSlotsMachineView {
public:
    Ptr<HiddenShaftSlotDataSTO> Record() const { return Data<HiddenShaftSlotDataSTO>(); }
    bool HasRespinsLeft() const { return Record() && Record()->HasRespinsLeft(); }

    // The record stays that of the last respin until the next spin, but once its win has been shown the player may leave.
    bool BlockCriticalButtons() const override {
        const bool isInRespin = Record() && Record()->IsRespin && CurrentMachineState() != MachineState::Idle;
        return HasRespinsLeft() || isInRespin || Base::BlockCriticalButtons();
    }
    // Free games that are won with respins wait for the last of them.
    bool IsFreeGameTriggered() const override { return !HasRespinsLeft() && Base::IsFreeGameTriggered(); }

    bool RequestSpin() override {
        const bool isRespin = HasRespinsLeft();
        if (!Base::RequestSpin()) return false;
        if (isRespin) UpdateRespinsCounter(remainingRespins - 1);
        return true;
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(Record()->IsRespin ? "RESPIN" : featureGameType);
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        Base::OnSpinResultReadyEvent(event);
        if (Record()->IsRespin) blastWinnings.Add(*Record());
    }

    // The meter that lights up would tell what is behind the dynamite.
    void DispatchJackpotWonEvent() override {
        if (!Record()->HasDynamiteReveal()) Base::DispatchJackpotWonEvent();
    }
    void TellBlastedJackpot() {
        if (HasJackpotWins()) Base::DispatchJackpotWonEvent();
    }

    // The props of a wild reel stand through the respins.
    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Respins) return;
        const bool isNewFreeGame = mode == MachineMode::Free && FreeGameLogicController()->CurrentNumberOfSpins() == 0;
        if (isNewFreeGame && WonBeforeFreeGame() > 0) ResultsRenderer()->ClearMainWinnings();
        for (const auto& reel : Reels()) Cast<HiddenShaftReelView>(reel)->TakePropsAway();
    }

    void OnResultRenderCompleted() override {
        const auto data = Record();
        if (data->IsRespinTriggered() && !IsResuming()) return AnnounceRespins();
        if (data->IsLastRespin()) {
            const bool tellsSum = IsInStandardGame() && TellWhatTheBlastHasWon();
            EndBlast();
            ApplyMode(CurrentMode());
            if (IsInStandardGame()) GiveControlsBack();
            if (tellsSum) blastTotal->LetAutoSpinsWait(*this);
        }
        Base::OnResultRenderCompleted();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        const auto data = Cast<HiddenShaftSlotDataSTO>(reply->CurrentGameSTO);
        UpdateRespinsCounter(data->RemainingRespins);
        if (data->IsBaseGameRespin && data->HasRespinsLeft()) {
            StartBaseGameAudio();
            Replay(data);
            ResultsRenderer()->KeepWinsTextAt(data->AllWinnings()); // the player may not have seen it
            ShowLastFace(*this);
            blastWinnings.Resume(*data);
            if (blastWinnings.SoFar()) ResultsRenderer()->OnGameChanged(true);
            ResultsRenderer()->ResumeSession(data);
        } else {
            if (data->IsBaseGameRespin) data->CurrentSpin = 0; // the free game that they have won is still to come
            Base::ResumeGameSession(reply);
        }
        for (const auto& reel : Reels()) Cast<HiddenShaftReelView>(reel)->ShowRevealed();
        if (!data->HasRespinsLeft()) return;
        ApplyMode(MachineMode::Respins);
        ToggleTopBarCriticalButtons(false);
    }

    // For the results renderer

    // The backend adds the last respin's win to those of the free games that have waited for it.
    std::int64_t WonBeforeFreeGame() const {
        const auto last = IsInFreeGame() ? BaseGameLogicController()->Data<HiddenShaftSlotDataSTO>() : nullptr;
        return last && last->IsLastRespin() ? last->AccumulatedWinnings : 0;
    }
    std::optional<std::int64_t> WonByBlast() const { return blastWinnings.SoFar(); }
    // False if it is only what the last respin has won.
    bool TellWhatTheBlastHasWon() {
        const std::int64_t won = blastWinnings.SoFar().value_or(0);
        if (won <= Record()->AllWinnings()) return false;
        blastTotal->Tell(*this, Format(GetLocalizedString("HiddenShaftBlastWon"), FormatCount(won)), won);
        return true;
    }
    void WhenItIsRead(const Delegate<void()>& goOn) { blastTotal->WhenRead(*this, Hold("the blast's sum", goOn)); }

    void StartDynamiteRevealSequence(Delegate<void()> done) {
        const auto lit = Reels().Where([](const auto& reel) { return Cast<HiddenShaftReelView>(reel)->HasLitDynamite(); });
        const bool blowsReel = Record()->NumberOfWildStacks() > 0;
        AudioUtils::PlayAudioClip(blowsReel ? GameSettings().HiddenShaftDynamiteStackSoundId()
                                            : GameSettings().HiddenShaftSingleDynamiteSoundId());
        const auto blown = Join(lit.Count(), std::move(done));
        for (const auto& reel : lit) Start(Cast<HiddenShaftReelView>(reel)->StartDynamiteReveal(blown));
    }

    void ShowExtraRespinSequence(Delegate<void()> done) {
        const int extra = Record()->ExtraRespins;
        const std::string words =
            extra < 2 ? GetLocalizedString("HiddenShaftExtraRespin") : Format(GetLocalizedString("HiddenShaftExtraRespins"), extra);
        const auto goOn = [=, this] {
            UpdateRespinsCounter(Record()->RemainingRespins);
            done();
        };
        respinMessage->Announce(this, words, {this, goOn});
    }

private:
    // The counter's own number runs ahead of the reply, and behind it until extra respins are announced.
    void UpdateRespinsCounter(int count) {
        remainingRespins = count;
        const char* key = count > 1 ? "HiddenShaftMultiRespinCounter" : "HiddenShaftSingleRespinCounter";
        respinCounterText->SetText(Format(GetLocalizedString(key), count));
    }

    void EndBlast() {
        const std::int64_t won = std::max(blastWinnings.Take(), Record()->AllWinnings());
        if (!IsInStandardGame()) return;
        ResultsRenderer()->OnGameChanged(false);
        ResultsRenderer()->KeepWinsTextAt(won);
    }

    void AnnounceRespins() {
        const int count = Record()->RemainingRespins, freeSpins = IsInStandardGame() ? Record()->NumberOfFreeSpins : 0;
        ToggleAutoSpinSelector(false);
        if (IsInStandardGame()) {
            blastWinnings.Begin(*Record());
            ResultsRenderer()->OnGameChanged(true);
        }
        UpdateRespinsCounter(count);
        respinCounterAnimator->SetTrigger("MakeRoom");
        const auto goOn = [this] {
            ApplyMode(MachineMode::Respins);
            ToggleBettingControlsActiveState(false);
            Base::OnResultRenderCompleted();
        };
        respinMessage->Announce(
            this, Format(GetLocalizedString(count == 1 ? "HiddenShaftSingleRespinAwarded" : "HiddenShaftRespinsAwarded"), count),
            Hold("the respins' message", {this, goOn}),
            freeSpins > 0 ? Format(GetLocalizedString("HiddenShaftAndFreeSpins"), freeSpins) : "");
    }

    int remainingRespins = 0;
    // In free games the win meter has it.
    BlastWinnings blastWinnings;

    Ref<AnnouncementView> respinMessage;
    Ref<Animator> respinCounterAnimator;
    Ref<Label> respinCounterText;
    Ref<RespinTotalView> blastTotal;

    FIELDS(HiddenShaftMachineView, BaseSlotsMachineView, respinMessage, respinCounterAnimator, respinCounterText, blastTotal)
};

// Lets the dynamite burst before any win is shown. Free games that have waited for the blast count from nothing, for its sum has been told.
class HiddenShaftResultsRenderer : public RespinSumRenderer {
public:
    std::int64_t AccumulatedWinnings() const override { return WithoutBlast(Base::AccumulatedWinnings()); }
    std::int64_t PreviousSpinAccumulatedWinnings() const override { return WithoutBlast(Base::PreviousSpinAccumulatedWinnings()); }

protected:
    std::optional<std::int64_t> WonByRespins() const override { return Machine().WonByBlast(); }

    // The message of free games that have waited covers the reels, so the blast's sum is told before: with their bell, or else once the
    // last respin's own win is counted.
    void ExecutePlayFeatureSound() override {
        if (IsBlastBeforeFreeGame() && !HasWins()) Machine().TellWhatTheBlastHasWon();
        if (!Machine().Record()->HasDynamiteReveal()) return Base::ExecutePlayFeatureSound();
        Machine().StartDynamiteRevealSequence(
            Machine().Hold("the dynamite", ForThisStep({this, &HiddenShaftResultsRenderer::OnRevealCompleted})));
    }

    void ExecuteFreeGameSequence() override {
        const Delegate<void()> goOn{this, [this] { Base::ExecuteFreeGameSequence(); }};
        if (!IsBlastBeforeFreeGame() || !HasWins() || !Machine().TellWhatTheBlastHasWon()) return goOn();
        Machine().WhenItIsRead(ForThisStep(goOn));
    }

    // After the mother lode's own sound comes the bell, if one is due.
    void ExecutePreHighlightAll() override {
        if (HasMotherLode()) Base::ExecutePlayFeatureSound();
        else Base::ExecutePreHighlightAll();
    }

    // The carts that have won the free games left the reels with the first respin.
    SymbolViews FeatureSymbols() const override { return IsBlastBeforeFreeGame() ? SymbolViews() : Base::FeatureSymbols(); }

    void ToggleJackpotSymbols(bool isAnimated, bool showHighlight, bool playAudio) override {
        List<std::string> ids{INSTANT_SILVER_SYMBOL_ID, INSTANT_GOLD_SYMBOL_ID, INSTANT_PLATINUM_SYMBOL_ID};
        if (Machine().Record()->HasRegularJP) ids.Add(JACKPOT_SYMBOL_ID);
        for (const std::string& id : ids)
            for (const auto& symbol : Machine().GetSymbolViewsInResult(id)) {
                symbol->ToggleAnimation(isAnimated);
                symbol->ToggleHighlight(showHighlight);
            }
        if (isAnimated && playAudio) PlayJackpotSounds(GameSettings().HiddenShaftEurekaSoundId());
    }

private:
    HiddenShaftMachineView& Machine() const { return *Cast<HiddenShaftMachineView>(parentMachineView); }

    std::int64_t WithoutBlast(std::int64_t won) const { return std::max<std::int64_t>(won - Machine().WonBeforeFreeGame(), 0); }
    bool IsBlastBeforeFreeGame() const { return Machine().Record()->IsLastRespin() && Machine().IsFreeGameTriggered(); }
    bool HasMotherLode() const { return Machine().Record()->IsRespinTriggered() && Machine().Record()->NumberOfWildStacks() > 1; }

    void OnRevealCompleted() {
        Machine().TellBlastedJackpot();
        const Delegate<void()> goOn{this, [this] { Base::ExecutePlayFeatureSound(); }};
        // The bell of free games that come with the respins rings after the last of them.
        if (HasMotherLode()) RingBell(GameSettings().HiddenShaftMotherLodeSoundId());
        else if (Machine().Record()->ExtraRespins > 0)
            Machine().ShowExtraRespinSequence(Machine().Hold("the extra respins", ForThisStep(goOn)));
        else goOn();
    }

    FIELDS(HiddenShaftResultsRenderer, RespinSumRenderer)
};

COMPONENT(HiddenShaftMachineView)
COMPONENT(HiddenShaftResultsRenderer)

}
