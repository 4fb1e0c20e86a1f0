#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/BoughtWheel.h"
#include "game/machines/wheels/GrandCoin/GrandCoinSettings.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSettings.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinWheels.h"
#include "game/machines/wheels/offerGame/OfferBoard.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::ZanyCoin {

namespace {

std::string WithHyperBonus(const std::string& parameter, const ZanyCoinSlotDataSTO& data) {
    return Corvane::WithHyperBonus(parameter, data, GameSettings().ZanyCoinHBAnalyticsParam());
}

}

// The logic of the free game. After the last free spin, it tells analytics which multiplier the wheel on the right has won.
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

// Three reels between two wheels. The wheels win free spins, a jackpot, coins and another turn, or the offer game, in which the player
// takes or refuses an offer of coins. All prizes except the offer are already paid when the reels stop, but the spin's results are shown
// only after the wheels.
class ZanyCoinMachineView : public BaseSlotsMachineView {
public:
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
        if (offerBoard->HasOffers())
            Start(PlayOffers(Hold("the offers", {this, &ZanyCoinMachineView::OnFeatureRewardSequenceComplete}, Waits::ForPlayer)));
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        isSpinRecorded = false;
        Base::OnSpinResultReadyEvent(event);
    }

    void OnReelStopped(Ref<BaseReelView> reel) override {
        for (const auto& symbol : reel->CurrentResultSymbols())
            if (symbol->SymbolId() == GameSettings().ZanyCoinWheelSymbolId())
                AudioUtils::PlayAudioClip(GameSettings().ZanyCoinWheelSymbolLandingSoundId());
        Base::OnReelStopped(std::move(reel));
    }

    void DispatchJackpotWonEvent() override {}

    void OnAllReelsStopped() override {
        if (!IsInStandardGame() || (Record()->WheelSpinsResult.IsEmpty() && !offerBoard->HasOffers())) return Base::OnAllReelsStopped();
        const Done done = HoldForWheels();
        RecordSpinResultAnalytics({});
        ResultsRenderer()->CelebrateFeature();
        if (MatchesWinnings() > 0) {
            ResultsRenderer()->HighlightAllWinningSymbols(true);
            for (const auto& wheel : GetSymbolViewsInResult(GameSettings().ZanyCoinWheelSymbolId())) wheel->ToggleDim(false);
        }
        Start(PlayWheels(done));
    }

    void OnResultRenderCompleted() override {
        if (IsInStandardGame() && !Record()->WheelSpinsResult.IsEmpty()) OnFeatureRewardSequenceComplete();
        Base::OnResultRenderCompleted();
    }

    // After the free game, the wedges that have won it stay lit for a moment. Then both wheels turn slowly again.
    void SwitchToStandardGame() override {
        Base::SwitchToStandardGame();
        OnFeatureRewardSequenceComplete();
        wheelsRest.Start(2500, {wheels.Get(), &ZanyCoinWheels::Rest});
    }

    // Sends each spin to analytics only once, even if this is called again. A spin that has won the wheels is sent before they turn.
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
    // Called when the player has bought a turn of the wheels. First shows the symbols on the reels that would have won it, as the reply
    // says.
    void StartBought(int) override {
        isSpinRecorded = !HasJackpotWins();
        const Done done = HoldForWheels();
        ShowLastFace(*this);
        ResultsRenderer()->CelebrateFeature();
        PayBoughtWheel(*this);
        Start(PlayWheels(done));
    }

private:
    using Done = Delegate<void()>;

    static constexpr float CountSeconds = 1;

    static std::optional<OfferStop> StopOf(int stop) {
        const auto row = GameEngine::GetVO<ZanyCoinWedgesInfoVO>(GameSettings().ZanyCoinFeatureStopsVOIdPrefix() + ToText(stop));
        return row ? std::optional(OfferStop{Text::EqualsIgnoreCase(row->Type, "true"), row->Value}) : std::nullopt;
    }

    Ptr<const ZanyCoinSlotDataSTO> Record() const { return Data<ZanyCoinSlotDataSTO>(); }

    Done HoldForWheels() {
        return Hold("the wheels", {this, [this] { IsFreeGameTriggered() ? StartFreeGameSequence() : Base::OnAllReelsStopped(); }},
                    Waits::ForPlayer);
    }

    // Turns the wheels, and then goes on with the prize that the reply names. The player gets it even if the wheels can't show it.
    Routine PlayWheels(Done done) {
        wheelsRest.Cancel();
        Routine count = ResultsRenderer()->BringPart(MatchesWinnings(), CountSeconds);
        co_await count;
        co_await Seconds{1};
        ToggleAllSymbolsAnimations(false);
        Routine turns = ShowTurns();
        co_await turns;
        wheels->ToggleStage(false);
        RecordRespins();
        if (offerBoard->HasOffers()) {
            Start(PlayOffers(done));
            co_return;
        }
        if (IsFreeGameTriggered()) Cast<WheelResultsRenderer>(ResultsRenderer())->CheckMatchWinLine();
        done();
    }

    // Turns the wheels once for each of the reply's `WheelSpinsResult`: first the left one, which chooses a feature, and then the right
    // one, which chooses the prize.
    Routine ShowTurns() {
        const List<ZanyCoinWheelSpinResult> spins = Record()->WheelSpinsResult;
        if (spins.IsEmpty() || !spins.All(ZanyCoinWheels::CanPlay)) {
            GameEngine::LogError("The wheels of [{0}] cannot show {1}", Title(), ToJson(spins));
            co_return;
        }
        wheels->ToggleStage(true);
        for (int turn = 0; turn < spins.Count(); ++turn) {
            Answer<> leftStopped, rightStopped;
            wheels->SpinLeft(spins[turn], turn, leftStopped);
            co_await leftStopped;
            co_await Seconds{3.2}; // time for the lights of the wheel, and for the feature's name in the middle of the screen
            if (spins[turn].Kind() == ZanyCoinFeatureType::ZanyCoin) co_return;
            wheels->SpinRight(spins[turn], rightStopped);
            co_await rightStopped;
            const bool isLast = turn + 1 == spins.Count();
            if (!isLast) {
                const std::int64_t before = turn > 0 ? spins[turn - 1].RewardAmount : 0;
                Routine count = ResultsRenderer()->BringPart(spins[turn].RewardAmount - before, CountSeconds);
                co_await count;
            }
            co_await Seconds{isLast ? 1.7 : CountSeconds};
        }
    }

    // If the wheels have won further turns, sends analytics one record of all turns but the last. Each turn's `RewardAmount` includes what
    // the turns before it have won.
    void RecordRespins() const {
        const auto& spins = Record()->WheelSpinsResult;
        if (spins.Count() < 2) return;
        List<std::string> parameters;
        for (int turn = 0; turn + 1 < spins.Count(); ++turn) {
            const std::int64_t value = spins[turn].RightWheelWedgesInfo.Value;
            const std::int64_t coins = Saturate::Multiply(value, ActiveController()->PlayerBet());
            parameters.Insert(0, WithHyperBonus(Format(GameSettings().ZanyCoinRespinsAnalyticsParam(), coins, value), *Record()));
        }
        RecordPrize("_Respins", "zc_respins", spins[spins.Count() - 2].RewardAmount, Text::Join(parameters, "&"));
    }

    void OnFeatureRewardSequenceComplete() {
        wheelsRest.Start(500, {wheels.Get(), &ZanyCoinWheels::Rest});
        GameEngine::DebugMsg("Auto Spin Left-{0}", NumberOfAutoSpins());
    }

    void RecordPrize(const char* idEnding, const char* featureType, std::int64_t amount, const std::string& parameter) const {
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.gameId += idEnding;
            spin.win = spin.finalWin = amount;
            spin.jackpotWin = 0;
            spin.progressiveVOId.clear();
            spin.featureGameType = featureType;
            spin.extraParams = parameter;
            // Analytics already knows the spin's bingo numbers from the record of the spin itself.
            if (featureArea->IsActive()) spin.bingoDroppedNumbers.reset();
        });
    }

    // Plays the offer game, in which the player takes or declines prizes. Its closing message shows the sum of his prize and the spin's
    // other wins.
    Routine PlayOffers(Done done) {
        Answer<> announced, told;
        Answer<std::int64_t> taken;
        wheels->DeselectRightWheel();
        offerIntroView->Tell(this, 0, announced);
        co_await announced;
        if (MatchesWinnings() > 0) {
            ResultsRenderer()->SetWinsTextTo(ActiveController()->AccumulatedWinnings());
            co_await Seconds{1};
        }
        offerBoard->ShowPrizes(Saturate::Multiply(Record()->BetMultiplier, Record()->Factor()));
        featureArea->SetActive(true);
        offerBoard->Reset();
        co_await Seconds{1.5};
        const Delegate<void(std::int64_t)> take = taken;
        const auto onRewarded = [this, take](std::int64_t amount) {
            RecordPrize("_Feature", "zc_feature_cash", amount, WithHyperBonus(offerBoard->AnalyticsParam(), *Record()));
            take(amount);
        };
        offerBoard->StartFeature(Record()->Factor(), {this, onRewarded});
        co_await taken;
        co_await Seconds{0.5};
        AudioUtils::PlayAudioClip(GrandCoin::GameSettings().GrandCoinFeatureRewardWinSoundId());
        const std::int64_t total = Saturate::Add(Data()->AllWinnings(), taken.value);
        offerOutroView->Tell(this, total, told);
        co_await told;
        featureArea->SetActive(false);
        CountToldPrize(*this, total, CountSeconds);
        done();
    }

    TimedCall wheelsRest;
    bool isSpinRecorded = false;

    Ref<ZanyCoinWheels> wheels;
    Ref<SceneObject> featureArea;
    Ref<OfferBoard> offerBoard;
    Ref<WheelMessageView> offerIntroView, offerOutroView;

    FIELDS(ZanyCoinMachineView, BaseSlotsMachineView, wheels, featureArea, offerBoard, offerIntroView, offerOutroView)
};

// Draws no winning lines if the spin has won the wheels. The symbols that win them are listed as a win, too, but pay nothing.
class ZanyCoinResultsRenderer : public WheelResultsRenderer {
protected:
    bool ShouldDrawLines() const override { return Base::ShouldDrawLines() && DoesEachWinPay(); }

    FIELDS(ZanyCoinResultsRenderer, WheelResultsRenderer)
};

// The popup in which the player buys a turn of the wheels. In analytics, this purchase has no free spins, as only the wheels can win some.
class ZanyCoinHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    void DescribePurchase(std::string&, int& spins) const override { spins = 0; }

    FIELDS(ZanyCoinHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(ZanyCoinMachineView)
COMPONENT(ZanyCoinResultsRenderer)
COMPONENT(ZanyCoinHyperBonusPopupView)

}
