#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/BoughtWheel.h"
#include "game/machines/wheels/GrandCoin/GrandCoinSettings.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSettings.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinWheels.h"
#include "game/machines/wheels/offerGame/OfferBoard.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::ZanyCoin {

namespace {

std::string WithHyperBonus(const std::string& parameter, const ZanyCoinSlotDataSTO& data) {
    return Corvane::WithHyperBonus(parameter, data, GameSettings().ZanyCoinHBAnalyticsParam());
}

}

// Tells analytics, on the last spin, what the right wheel has multiplied the wins by.
class ZanyCoinFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    bool IsLastSpin() const override {
        const auto data = Data<ZanyCoinSlotDataSTO>();
        const bool isOver = data && data->WheelSpinsResult.At(0).Kind() == ZanyCoinFeatureType::FreeSpins && data->NumberOfFreeSpins == 0;
        return isOver || BaseFreeGameLogicController::IsLastSpin();
    }

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<ZanyCoinSlotDataSTO>();
        if (data->NumberOfFreeSpins != 0 || data->WheelSpinsResult.IsEmpty()) return WithHyperBonus("", *data);
        const ZanyCoinWedgesInfoVO& prize = data->WheelSpinsResult.Last().RightWheelWedgesInfo;
        return WithHyperBonus(Format("{0}_{1}", prize.Type == "true" ? "WinX" : prize.Type == "false" ? "BetX" : "", prize.Value), *data);
    }
};

MACHINE(ZanyCoin, ZanyCoinFreeGameLogicController)
CONFIG_TABLE(ZanyCoinWedgesInfo, ZanyCoinWedgesInfoVO)

// Three reels between two wheels, which lead to coins and another turn, free spins, a jackpot or the offers. All but an offer is paid
// before the wheels turn, and the spin's results are held back until they have shown it.
class ZanyCoinMachineView : public BaseSlotsMachineView {
public:
    // Whether the machine has counted this spin's wins itself.
    bool HasCountedWins() const { return hasCountedWins; }

    void OnPopulate() override {
        Base::OnPopulate();
        wheels->Populate(this);
        offerBoard->Populate(this, {"zanyCoinFeatureRewardSelect", GameSettings().ZanyCoinFeatureStartIndex(), StopOf});
        featureArea->SetActive(false);
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        const auto resumed = Cast<ZanyCoinSlotDataSTO>(reply->CurrentGameSTO);
        if (!resumed->WheelSpinsResult.IsEmpty() && ZanyCoinWheels::CanPlay(resumed->WheelSpinsResult.Last()))
            wheels->ShowStops(resumed->WheelSpinsResult.Last());
        if (!IsInStandardGame()) return;
        Record()->FeatureStops = resumed->FeatureStops;
        if (!offerBoard->HasOffers()) return;
        endFeature = Hold("the offers", {this, &ZanyCoinMachineView::OnFeatureRewardSequenceComplete}, Waits::ForPlayer);
        StartZanyCoinIntroSequence();
    }

    void StartSpin() override {
        hasCountedWins = false;
        Base::StartSpin();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        isSpinRecorded = false;
        KeepJackpotSecret();
        Base::OnSpinResultReadyEvent(event);
    }

    void OnReelStopped(Ref<IReelView> reel) override {
        for (const auto& symbol : reel->CurrentResultSymbols())
            if (symbol->SymbolId() == GameSettings().ZanyCoinWheelSymbolId())
                AudioUtils::PlayAudioClip(GameSettings().ZanyCoinWheelSymbolLandingSoundId());
        Base::OnReelStopped(std::move(reel));
    }

    void DispatchJackpotWonEvent() override {}

    void OnAllReelsStopped() override {
        if (!IsInStandardGame() || (Record()->WheelSpinsResult.IsEmpty() && !offerBoard->HasOffers())) return ShowResults();
        HoldForWheels();
        RecordSpinResultAnalytics({});
        UnDimAllReels();
        ResultsRenderer()->CelebrateFeature();
        if (MatchesWinnings() > 0) {
            ResultsRenderer()->HighlightAllWinningSymbols(true);
            for (const auto& wheel : GetSymbolViewsInResult(GameSettings().ZanyCoinWheelSymbolId())) wheel->ToggleDim(false);
            ResultsRenderer()->SetWinsTextTo(shownWin = MatchesWinnings(), CountMS);
        }
        After(1000, &ZanyCoinMachineView::StartWheels);
    }

    void OnResultRenderCompleted() override {
        if (IsInStandardGame() && !Record()->WheelSpinsResult.IsEmpty()) OnFeatureRewardSequenceComplete();
        Base::OnResultRenderCompleted();
    }

    // The wedges that have led to the free game stay lit for a moment.
    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        OnFeatureRewardSequenceComplete();
        nextStep.Start(2500, {wheels.Get(), &ZanyCoinWheels::Rest});
    }

    // Once a spin: that of the wheels is recorded before they turn.
    void RecordSpinResultAnalytics(const std::string&) override {
        if (std::exchange(isSpinRecorded, true)) return;
        const auto data = Record();
        const auto& spins = data->WheelSpinsResult;
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.featureGameType = "";
            if (spins.IsEmpty()) return;
            if (!IsInStandardGame()) {
                spin.featureGameType = NameOf(spins.Last().Kind());
            } else if (data->NumberOfFreeSpins > 0) {
                spin.win = spin.finalWin = data->MatchesWins;
            } else if (data->IsHyperBonus) {
                spin.win = spin.finalWin = data->TotalAdditionalPay;
                spin.featureGameType = spins.First().LeftWheelWedgesInfo.Type;
                spin.isHyperBonus = true;
            } else if (spins.Count() == 1) {
                spin.featureGameType = NameOf(spins.First().Kind());
                if (spins.First().Kind() == ZanyCoinFeatureType::Jackpot) spin.win = spin.finalWin = 0;
            } else {
                spin.win = spin.finalWin = data->MatchesWins;
                spin.jackpotWin = 0;
                spin.progressiveVOId.clear();
            }
        });
    }

protected:
    // The reels show the wheels that were bought.
    void StartBought(int) override {
        hasCountedWins = false;
        isSpinRecorded = !HasJackpotWins();
        HoldForWheels();
        KeepJackpotSecret();
        ShowLastFace(*this);
        ResultsRenderer()->CelebrateFeature();
        PayBoughtWheel(*this);
        After(1000, &ZanyCoinMachineView::StartWheels);
    }

private:
    static constexpr int CountMS = 1000;

    static std::optional<OfferStop> StopOf(int stop) {
        const auto row = GameEngine::GetVO<ZanyCoinWedgesInfoVO>(GameSettings().ZanyCoinFeatureStopsVOIdPrefix() + ToText(stop));
        return row ? std::optional(OfferStop{Text::EqualsIgnoreCase(row->Type, "true"), row->Value}) : std::nullopt;
    }

    Ptr<ZanyCoinSlotDataSTO> Record() const { return Data<ZanyCoinSlotDataSTO>(); }
    const ZanyCoinWheelSpinResult& CurrentWheelSpin() const { return Record()->WheelSpinsResult[turn]; }
    void After(int milliseconds, void (ZanyCoinMachineView::*step)()) { nextStep.Start(milliseconds, {this, step}); }

    void KeepJackpotSecret() {
        if (HasJackpotWins()) ProgressivesView()->SetIsUpdateStopped(true);
    }

    void ShowResults() {
        ProgressivesView()->SetIsUpdateStopped(false);
        if (HasJackpotWins()) Cast<JackpotRow>(ProgressivesView())->ShowWin();
        Base::OnAllReelsStopped();
    }

    // The wheels

    void HoldForWheels() {
        turn = 0;
        shownWin = respinRewardedAmount = 0;
        endFeature =
            Hold("the wheels", {this, [this] { IsFreeGameTriggered() ? StartFreeGameSequence() : ShowResults(); }}, Waits::ForPlayer);
    }

    void StartWheels() {
        ToggleAllSymbolsAnimations(false);
        if (!Record()->WheelSpinsResult.IsEmpty() && Record()->WheelSpinsResult.All(ZanyCoinWheels::CanPlay)) return StartWheelIntro();
        GameEngine::LogError("The wheels of [{0}] cannot show {1}", Title(), ToJson(Record()->WheelSpinsResult));
        OnWheelSequenceComplete();
    }

    // The left wheel stands for 1.5 seconds with its lights, and 1.7 more.
    void StartWheelIntro() {
        wheels->ToggleStage(true);
        wheels->SpinLeft(CurrentWheelSpin(), turn, {this, [this] { After(3200, &ZanyCoinMachineView::ShowIntroPopup); }});
    }

    void ShowIntroPopup() {
        using enum ZanyCoinFeatureType;
        const ZanyCoinFeatureType type = CurrentWheelSpin().Kind();
        if (type == ZanyCoin) return OnWheelSequenceComplete();
        const auto& intro = type == Respin ? respinIntroView : type == FreeSpins ? freeSpinsIntroView : jackpotIntroView;
        intro->Tell(this, 0, {this, [this] {
                                  wheels->SpinRight(CurrentWheelSpin(), {this, &ZanyCoinMachineView::OnRightWheelSpinStopped});
                              }});
    }

    void OnRightWheelSpinStopped() {
        if (turn == Record()->WheelSpinsResult.Count() - 1) return After(1700, &ZanyCoinMachineView::OnWheelSequenceComplete);
        respinRewardedAmount = CurrentWheelSpin().RewardAmount;
        ResultsRenderer()->SetWinsTextTo(shownWin = Saturate::Add(MatchesWinnings(), respinRewardedAmount), CountMS);

        const std::int64_t value = CurrentWheelSpin().RightWheelWedgesInfo.Value;
        const std::int64_t coins = Saturate::Multiply(value, ActiveController()->PlayerBet());
        respinParameters.Insert(0, WithHyperBonus(Format(GameSettings().ZanyCoinRespinsAnalyticsParam(), coins, value), *Record()));
        ++turn;
        After(1000, &ZanyCoinMachineView::StartWheelIntro);
    }

    // What follows is read from the record's prizes, so that a wedge which cannot be shown costs none of them.
    void OnWheelSequenceComplete() {
        if (!respinParameters.IsEmpty())
            RecordPrize("_Respins", "zc_respins", respinRewardedAmount, Text::Join(std::exchange(respinParameters, {}), "&"));
        wheels->ToggleStage(false);
        if (offerBoard->HasOffers()) return StartZanyCoinIntroSequence();
        if (IsFreeGameTriggered()) Cast<WheelResultsRenderer>(ResultsRenderer())->CheckMatchWinLine();
        if (IsFreeGameTriggered() || HasJackpotWins()) return EndFeature();
        CountWins(Data()->AllWinnings());
        After(CountMS, &ZanyCoinMachineView::EndFeature);
    }

    void EndFeature() { std::exchange(endFeature, nullptr)(); }

    void OnFeatureRewardSequenceComplete() {
        isHyperBonusActive = false;
        nextStep.Start(500, {wheels.Get(), &ZanyCoinWheels::Rest});
        GameEngine::DebugMsg("Auto Spin Left-{0}", NumberOfAutoSpins());
    }

    void CountWins(std::int64_t total) {
        hasCountedWins = true;
        if (total < 1) return;
        FlyPrize(*this, total);
        ResultsRenderer()->SetWinsTextTo(total, CountMS);
    }

    void RecordPrize(const char* idEnding, const char* featureType, std::int64_t amount, const std::string& parameter) const {
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.gameId += idEnding;
            spin.win = spin.finalWin = amount;
            spin.jackpotWin = 0;
            spin.progressiveVOId.clear();
            spin.featureGameType = featureType;
            spin.extraParams = parameter;
            // An offer is taken long after the spin has told its numbers.
            if (featureArea->IsActive()) spin.bingoDroppedNumbers.reset();
        });
    }

    // The offers

    void StartZanyCoinIntroSequence() {
        wheels->DeselectRightWheel();
        offerIntroView->Tell(this, 0, {this, &ZanyCoinMachineView::ZanyCoinFeatureFlow});
    }

    void ZanyCoinFeatureFlow() {
        if (MatchesWinnings() < 1) return WaitForFeatureStart();
        ResultsRenderer()->SetWinsTextTo(ActiveController()->AccumulatedWinnings());
        After(1000, &ZanyCoinMachineView::WaitForFeatureStart);
    }

    void WaitForFeatureStart() {
        offerBoard->ShowPrizes(Saturate::Multiply(Record()->BetMultiplier, Record()->Factor()));
        featureArea->SetActive(true);
        offerBoard->Reset();
        After(1500, &ZanyCoinMachineView::StartFeature);
    }

    void StartFeature() {
        offerBoard->StartFeature(Record()->Factor(), {this, &ZanyCoinMachineView::OnFeatureRewarded},
                                 {this, [this] { featureArea->SetActive(false); }});
    }

    void OnFeatureRewarded(std::int64_t amount) {
        RecordPrize("_Feature", "zc_feature_cash", amount, WithHyperBonus(offerBoard->AnalyticsParam(), *Record()));
        shownWin = Saturate::Add(shownWin, amount);
        After(500, &ZanyCoinMachineView::FeatureOutroSequenceStart);
    }

    void FeatureOutroSequenceStart() {
        AudioUtils::PlayAudioClip(GrandCoin::GameSettings().GrandCoinFeatureRewardWinSoundId());
        offerOutroView->Tell(this, shownWin, {this, &ZanyCoinMachineView::OnFeatureOutroSequenceComplete});
    }

    void OnFeatureOutroSequenceComplete() {
        featureArea->SetActive(false);
        CountWins(shownWin);
        if (IsAutoSpin()) After(1500, &ZanyCoinMachineView::EndFeature);
        else EndFeature();
    }

    Delegate<void()> endFeature;
    TimedCall nextStep;
    // The wheel spin that is being shown.
    int turn = 0;
    // The line wins and the prizes that the player has seen so far, and the respins' share of them.
    std::int64_t shownWin = 0, respinRewardedAmount = 0;
    // For analytics, the newest first.
    List<std::string> respinParameters;
    bool hasCountedWins = false, isSpinRecorded = false;

    Ref<ZanyCoinWheels> wheels;
    Ref<SceneObject> featureArea;
    Ref<OfferBoard> offerBoard;
    Ref<WheelMessageView> respinIntroView, freeSpinsIntroView, jackpotIntroView, offerIntroView, offerOutroView;

    FIELDS(ZanyCoinMachineView, BaseSlotsMachineView, wheels, featureArea, offerBoard, respinIntroView, freeSpinsIntroView,
           jackpotIntroView, offerIntroView, offerOutroView)
};

// Leaves the count of the wheels' coins and of an offer to the machine, and draws no lines while a symbol has won nothing.
class ZanyCoinResultsRenderer : public WheelResultsRenderer {
public:
    bool IsManualRacking() const override { return Cast<ZanyCoinMachineView>(parentMachineView)->HasCountedWins(); }

protected:
    bool ShouldDrawLines() const override {
        return Base::ShouldDrawLines() && CurrentPayResult().All([](const Ptr<SlotPayResult>& result) { return result->FinalPay > 0; });
    }

    void ExecuteMatchesWins() override {
        if (IsManualRacking()) CheckMatchWinLine();
        Base::ExecuteMatchesWins();
    }

    FIELDS(ZanyCoinResultsRenderer, WheelResultsRenderer)
};

// A purchase buys the wheels, so analytics hears of no spins, whatever they bring.
class ZanyCoinHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    void DescribePurchase(std::string&, int& spins) const override { spins = 0; }

    FIELDS(ZanyCoinHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(ZanyCoinMachineView)
COMPONENT(ZanyCoinResultsRenderer)
COMPONENT(ZanyCoinHyperBonusPopupView)

}
