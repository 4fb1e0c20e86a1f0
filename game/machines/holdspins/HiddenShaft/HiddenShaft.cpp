#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftLogic.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftReelView.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSettings.h"
#include "game/machines/holdspins/RespinTotalView.h"
#include "game/machines/kit/AnnouncementView.h"
#include "game/slots/blocks/Join.h"

namespace Com::Velquor::Corvane::HiddenShaft {

MACHINE(HiddenShaft, HiddenShaftBaseGameLogicController, HiddenShaftFreeGameLogicController)
CONFIG_TABLE(HiddenShaftDynamiteWeights, HiddenShaftDynamiteWeightVO)
CONFIG_TABLE(HiddenShaftRevealWeights, HiddenShaftRevealWeightVO)

// Dynamite on the reels reveals another symbol, or makes its whole reel wild. Wild reels stay while the others respin. Respins wait for a
// tap, unless auto spins or free spins are running.
class HiddenShaftMachineView : public BaseSlotsMachineView {
public:
    Ptr<const HiddenShaftSlotDataSTO> Record() const { return Data<HiddenShaftSlotDataSTO>(); }

    void StartSpin() override {
        if (Run().left > 0) ShowRespinsLeft(Run().left - 1);
        Base::StartSpin();
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(Record()->IsRespin ? "RESPIN" : featureGameType);
    }

    // Announces a won jackpot at once, unless there is dynamite. Then the jackpot's meter mustn't show the win yet, and
    // `TellBlastedJackpot` announces it after the burst.
    void DispatchJackpotWonEvent() override {
        if (!Record()->HasDynamiteReveal()) Base::DispatchJackpotWonEvent();
    }
    void TellBlastedJackpot() {
        if (HasJackpotWins()) Base::DispatchJackpotWonEvent();
    }

    // Wild reels keep their wooden props during the respins. In all other modes the props are removed.
    void ShowMode(MachineMode mode) override {
        if (mode == MachineMode::Respins) return;
        const bool isNewFreeGame = mode == MachineMode::Free && FreeGameLogicController()->CurrentNumberOfSpins() == 0;
        if (isNewFreeGame && BaseGameLogicController()->Run().IsOver()) ResultsRenderer()->ClearMainWinnings();
        for (const auto& reel : Reels()) Cast<HiddenShaftReelView>(reel)->TakePropsAway();
    }

    void OnResultRenderCompleted() override {
        if (Run().IsWon() && !IsResuming()) return AnnounceRespins();
        if (Record()->ExtraRespins > 0 && !IsResuming()) return AnnounceExtraRespins();
        if (Run().IsOver()) {
            if (IsInStandardGame() && TellWhatTheBlastHasWon()) blastTotal->LetAutoSpinsWait(*this);
            ApplyMode(CurrentMode());
        }
        Base::OnResultRenderCompleted();
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        ShowRespinsLeft(reply->CurrentGameSTO->Run().left);
        Base::ResumeGameSession(reply);
        for (const auto& reel : Reels()) Cast<HiddenShaftReelView>(reel)->ShowRevealed();
        if (Run().left > 0) ApplyMode(MachineMode::Respins);
    }

    // The dynamite can win respins. After the last of them, this shows what they and the spin with the dynamite have won together. Returns
    // false, and shows nothing, if only the last respin has won, as the player has just seen that win.
    bool TellWhatTheBlastHasWon() {
        const std::int64_t won = Record()->AccumulatedWinnings;
        if (won <= Record()->WinningsWithMystery()) return false;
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

private:
    void ShowRespinsLeft(int count) {
        const char* key = count > 1 ? "HiddenShaftMultiRespinCounter" : "HiddenShaftSingleRespinCounter";
        respinCounterText->SetText(Format(GetLocalizedString(key), count));
    }

    void AnnounceRespins() {
        const int count = Run().left, freeSpins = IsInStandardGame() ? Record()->NumberOfFreeSpins : 0;
        ToggleAutoSpinSelector(false);
        ShowRespinsLeft(count);
        respinCounterAnimator->SetTrigger("MakeRoom");
        const auto goOn = [this] {
            ApplyMode(MachineMode::Respins);
            Base::OnResultRenderCompleted();
        };
        respinMessage->Announce(
            this, Format(GetLocalizedString(count == 1 ? "HiddenShaftSingleRespinAwarded" : "HiddenShaftRespinsAwarded"), count),
            Hold("the respins' message", {this, goOn}),
            freeSpins > 0 ? Format(GetLocalizedString("HiddenShaftAndFreeSpins"), freeSpins) : "");
    }

    void AnnounceExtraRespins() {
        const int extra = Record()->ExtraRespins;
        const auto goOn = [this] {
            ShowRespinsLeft(Run().left);
            Base::OnResultRenderCompleted();
        };
        respinMessage->Announce(
            this, extra < 2 ? GetLocalizedString("HiddenShaftExtraRespin") : Format(GetLocalizedString("HiddenShaftExtraRespins"), extra),
            Hold("the extra respins' message", {this, goOn}));
    }

    Ref<AnnouncementView> respinMessage;
    Ref<Animator> respinCounterAnimator;
    Ref<Label> respinCounterText;
    Ref<RespinTotalView> blastTotal;

    FIELDS(HiddenShaftMachineView, BaseSlotsMachineView, respinMessage, respinCounterAnimator, respinCounterText, blastTotal)
};

// Lets the dynamite burst before any win is shown.
class HiddenShaftResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // Lets the dynamite burst, if there is any. If a free game follows the last respin, first says what all respins have won together. If
    // that respin has wins of its own, `ExecuteFreeGameSequence` says it after them.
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

    // Rings the bell for a free game that the spin has won, unless the bell for several wild reels has already rung.
    void ExecutePreHighlightAll() override {
        if (HasMotherLode()) Base::ExecutePlayFeatureSound();
        else Base::ExecutePreHighlightAll();
    }

    // The symbols that swing when a feature was won. If several reels are wild, these are the wilds. If respins have won a free game, there
    // are none, as its scatters are no longer on the reels.
    SymbolViews FeatureSymbols() const override {
        if (HasMotherLode()) return Machine().GetSymbolViewsInResult(WILD_SYMBOL_ID);
        return IsBlastBeforeFreeGame() ? SymbolViews() : Base::FeatureSymbols();
    }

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

    bool IsBlastBeforeFreeGame() const { return Machine().Run().IsOver() && Machine().IsFreeGameTriggered(); }
    bool HasMotherLode() const { return Machine().Run().IsWon() && Machine().Record()->NumberOfWildStacks() > 1; }

    void OnRevealCompleted() {
        Machine().TellBlastedJackpot();
        // If several reels have turned wild (the "mother lode"), the bell announces only that.
        if (HasMotherLode()) RingBell(GameSettings().HiddenShaftMotherLodeSoundId());
        else Base::ExecutePlayFeatureSound();
    }

    FIELDS(HiddenShaftResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(HiddenShaftMachineView)
COMPONENT(HiddenShaftResultsRenderer)

}
