#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/CarryToMessage.h"
#include "game/machines/wheels/GrandCoin/GrandCoinRecords.h"
#include "game/machines/wheels/GrandCoin/GrandCoinSettings.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/machines/wheels/offerGame/OfferBoard.h"
#include "game/slots/blocks/Lights.h"

namespace Com::Velquor::Corvane::GrandCoin {

using GrandCoinSlotDataSTO = OfferSlotDataSTO;

MACHINE(GrandCoin)
CONFIG_TABLE(GrandCoinFeatureStopsInfo, GrandCoinFeatureStopsInfoVO)

// Three reels with one line, below a board with twelve prizes. A coin on the third reel wins the offer game: three prizes on the board make
// an offer, which the player takes or refuses for another one.
class GrandCoinMachineView : public BaseSlotsMachineView {
public:
    static constexpr int CoinReel = 2;
    static constexpr double PauseSeconds = 1;

    bool IsValidComponent() override {
        return reelDividerAnimators.Count() == 2 && frameLightAnimators.Count() == 3 && Base::IsValidComponent();
    }

    bool IsGrandCoinFeatureWon() const { return offerBoard->HasOffers(); }

    void OnPopulate() override {
        Base::OnPopulate();
        lights.Add(reelDividerAnimators, {nullptr, "TriggerSpin", "TriggerWin"});
        lights.Add(frameLightAnimators, {"TriggerIdle", "TriggerSpin", "TriggerWin"});
        offerBoard->Populate(this, {.rewardMethod = "grandCoinFeatureRewardSelect", .stopOf = StopOf});
        ToggleContent(false);
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (IsGrandCoinFeatureWon()) Start(PlayOffers(Hold("the offers", {}, Waits::ForPlayer)));
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        offerBoard->ShowPrizes(ActiveController()->PendingPlayerBetMultiplier());
    }

    void StartSpin() override {
        Base::StartSpin();
        lights.Show(MachineStates::Spin);
    }

    // If there is a win, turns on the lights. This must come before the base function, which may already end the display of the results.
    void PreOnAllReelsStopped() override {
        if (Data()->MatchesWins > 0 || IsGrandCoinFeatureWon()) lights.Show(MachineStates::Win);
        Base::PreOnAllReelsStopped();
    }

    // True if the spin has won the offer game: the player can't leave the machine before it.
    bool BlockCriticalButtons() const override { return IsGrandCoinFeatureWon(); }

    void OnResultRenderCompleted() override {
        lights.Show(MachineStates::Idle);
        if (!IsGrandCoinFeatureWon()) return Base::OnResultRenderCompleted();
        Start(PlayOffers(Hold("the offers", {this, [this] { Base::OnResultRenderCompleted(); }}, Waits::ForPlayer)));
    }

private:
    using Done = Delegate<void()>;

    static std::optional<OfferStop> StopOf(int stop) {
        const auto row = GameEngine::GetVO<GrandCoinFeatureStopsInfoVO>(GameSettings().GrandCoinFeatureStopsVOIdPrefix() + ToText(stop));
        return row ? std::optional(OfferStop{row->IsMultiplier, row->Value}) : std::nullopt;
    }

    Routine PlayOffers(Done done) {
        Answer<> announced, told;
        Answer<std::int64_t> taken;
        logoGlowAnimator->SetBool("IsAnimating", true);
        ResultsRenderer()->ClearResults();
        ToggleAllSymbolsAnimations(false);
        Reels()[CoinReel]->GetSymbolView(0)->ToggleAnimation(true);
        co_await Seconds{PauseSeconds};
        AudioUtils::PlayAudioClip(GameSettings().GrandCoinFeatureWinSoundId());
        featureIntroView->Tell(this, 0, announced);
        co_await announced;
        Reels()[CoinReel]->ToggleAllSymbolsAnimations(false);
        ToggleContent(true);
        tickerText->SetText(GetLocalizedString("GrandCoinTickerLookUp"));
        co_await Seconds{PauseSeconds};
        tickerText->SetText(GetLocalizedString("GrandCoinTickerGoodLuck"));
        const Delegate<void(std::int64_t)> take = taken;
        const auto onRewarded = [this, take](std::int64_t amount) {
            RecordOffer(amount);
            take(amount);
        };
        offerBoard->StartFeature(1, {this, onRewarded});
        co_await taken;

        AudioUtils::PlayAudioClip(GameSettings().GrandCoinFeatureRewardWinSoundId());
        const Delegate<void()> close = told;
        const auto tell = [=, this, amount = taken.value] { featureOutroView->Tell(this, amount, close); };
        CarryToMessage(*this, offerBoard->OfferText(), {this, tell});
        co_await told;
        if (taken.value > 0) {
            CollectWin(*this, taken.value);
            ResultsRenderer()->SetWinsTextTo(Saturate::Add(Data()->AllWinnings(), taken.value), 1000);
        }
        ToggleContent(false);
        done();
    }

    void RecordOffer(std::int64_t amount) const {
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.gameId += "_BONUS";
            spin.win = amount;
            spin.jackpotWin = spin.finalWin = 0;
            spin.progressiveVOId.clear();
            spin.featureGameType = "grand_coin";
            spin.bingoDroppedNumbers.reset();
            spin.extraParams = offerBoard->AnalyticsParam();
        });
    }

    void ToggleContent(bool isInFeature) {
        reelDimmer->SetActive(isInFeature);
        logoGlowAnimator->SetBool("IsAnimating", isInFeature);
        offerBoard->Reset();
    }

    Lights lights;

    Ref<OfferBoard> offerBoard;
    Ref<SceneObject> reelDimmer;
    Ref<WheelMessageView> featureIntroView, featureOutroView;
    Ref<Label> tickerText;
    List<Ref<Animator>> reelDividerAnimators, frameLightAnimators;
    Ref<Animator> logoGlowAnimator;

    FIELDS(GrandCoinMachineView, BaseSlotsMachineView, offerBoard, reelDimmer, featureIntroView, featureOutroView, tickerText,
           reelDividerAnimators, frameLightAnimators, logoGlowAnimator)
};

// Highlights the wins. Cherries also win without filling the line. Then only the symbols that have won are highlighted.
class GrandCoinResultsRenderer : public CustomPayResultsRenderer {
protected:
    bool IsCustomPay(std::string_view matchSymbol) const override { return matchSymbol == "GRC_CH"; }

    FIELDS(GrandCoinResultsRenderer, CustomPayResultsRenderer)
};

COMPONENT(GrandCoinMachineView)
COMPONENT(GrandCoinResultsRenderer)

}
