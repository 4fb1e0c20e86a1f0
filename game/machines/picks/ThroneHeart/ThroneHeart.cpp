#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartLogic.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::ThroneHeart {

// A heart symbol. While its heart flies to the meter, the symbol looks empty.
class ThroneHeartReelSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleImage(bool isVisible) override {
        Base::ToggleImage(isVisible);
        emptyHeartImage->SetActive(!isVisible);
    }

private:
    Ref<SceneObject> emptyHeartImage;

    FIELDS(ThroneHeartReelSymbolView, BaseReelSymbolComponent, emptyHeartImage)
};

// Hearts that land fly to a meter, and each raises the prize. When the meter is full, the prize is paid as a jackpot. Nine thrones, the
// scatters, win the free game.
class ThroneHeartMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        heartMeterFill->SetScale(float(GameSettings().ThroneHeartHeartTriggerNum()));
        heartMeterFill->Show(float(Hearts().NumberOfHearts));
        prize.Bind(progressiveText);
        ClearHeartProgressive();
        UpdateHeartProgressive();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        Base::OnSpinResultReadyEvent(event);
        UpdateHeartProgressive();
    }

    void PreOnAllReelsStopped() override {
        if (!IsInStandardGame() || Hearts().LastNumberOfHearts == 0) return Base::PreOnAllReelsStopped();
        const SymbolViews hearts = GetSymbolViewsInResult(GameSettings().ThroneHeartHeartSymbolId());
        const auto done = Hold("the hearts", {this, [this] { Base::PreOnAllReelsStopped(); }});
        const auto arrived = Join(hearts.Count(), {this, [this, done] { HeartsCollected(done); }});
        for (const auto& heart : hearts) Fly(*heart, arrived);
    }

    // The free game needs nine scatters: three on each of the three middle reels.
    bool IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const override {
        return scattersFound + ActiveController()->NumberOfScattersInLastSpin(reelIndex) >= 3 * reelIndex;
    }
    bool ShouldExtendSpinTime(int reelIndex, int scattersFound) const override {
        return reelIndex != NumberOfReels() - 1 && scattersFound > 3;
    }

    void ClearHeartProgressive() {
        prize.Set(0);
        TogglePrize(false);
    }

private:
    static constexpr float FlightSeconds = 1, PrizeGrowthSeconds = 0.6f, PrizeCountSeconds = 1, FullMeterSeconds = 0.6f;

    ThroneHeartBaseGameLogicController& Hearts() const { return *Cast<ThroneHeartBaseGameLogicController>(BaseGameLogicController()); }
    const ThroneHeartSlotDataSTO& Record() const { return *Hearts().Data<ThroneHeartSlotDataSTO>(); }

    void TogglePrize(bool isShown) {
        progressiveText->OwnerSceneObject().SetActive(isShown);
        noPrizeText->SetActive(!isShown);
    }

    void UpdateHeartProgressive() { CountPrizeTo(Record().HeartsReward, PrizeCountSeconds); }
    void CountPrizeTo(std::int64_t reward, float seconds) {
        if (!IsInStandardGame() || reward <= 0) return;
        TogglePrize(true);
        prize.CountTo(reward, seconds);
    }

    void Fly(BaseReelSymbolComponent& heart, const Delegate<void()>& arrived) {
        AudioUtils::PlayAudioClip(GameSettings().ThroneHeartHeartCollectionSoundId());
        const Ref<SceneObject> flying = collectedHeartTemplate->Instantiate(heartAttractor);
        flying->SetWorldPosition(heart.SymbolImage()->OwnerSceneObject().WorldPosition());
        heart.ToggleImage(false);
        const Vec2 to = heartAttractor->WorldPosition();
        Sequence::New(this)
            .Insert(0, Tween::MoveWorldX(flying, to.x, FlightSeconds).Ease(Ease::InOutCubic))
            .Insert(0, Tween::MoveWorldY(flying, to.y, FlightSeconds).Ease(Ease::InOutSine))
            .InsertCallback(FlightSeconds, {this, [flying, arrived] {
                                                flying->Destroy();
                                                arrived();
                                            }});
    }

    // Raises the meter and its prize, once the hearts have reached it. A full meter beats like a heart, and a message is shown before the
    // prize is paid.
    void HeartsCollected(const Delegate<void()>& done) {
        collectedHeartBurst->Instantiate(heartAttractor);
        CountPrizeTo(Saturate::Add(Record().HeartsReward, Record().AddedHeartsReward), PrizeGrowthSeconds);
        if (Hearts().NumberOfHearts > 0) {
            heartMeterFill->Raise(float(Hearts().NumberOfHearts));
            return done();
        }
        heartMeterFill->Raise(float(GameSettings().ThroneHeartHeartTriggerNum()),
                              {this, [this, done] {
                                   collectedHeartBurst->Instantiate(heartAttractor);
                                   heartMeterFill->OwnerSceneObject().Get<Animator>()->SetTrigger("Full");
                                   CallAfter(FullMeterSeconds, {this, [this, done] { CallOutHearts(done); }});
                               }});
    }

    void CallOutHearts(const Delegate<void()>& done) {
        const auto pay = [this, done] {
            heartMeterFill->Show(0);
            done();
        };
        CallOutView::Of(*this)->Tell(GetLocalizedString("ThroneHeartHearts") + "!", {this, pay});
    }

    Counter prize;

    Ref<SceneObject> heartAttractor, noPrizeText;
    Ptr<Template> collectedHeartTemplate, collectedHeartBurst;
    Ref<Meter> heartMeterFill;
    Ref<Label> progressiveText;

    FIELDS(ThroneHeartMachineView, BaseSlotsMachineView, heartAttractor, collectedHeartTemplate, collectedHeartBurst, heartMeterFill,
           progressiveText, noPrizeText)
};

// Hearts fill a meter and raise its prize. When the player wins that prize, celebrates it with a coin shower of its own, and sets the
// meter's prize back to 0.
class ThroneHeartCoinShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

    std::string PreDisplayCoinShower(const std::string& coinShowerAssetId) override {
        const auto machine = Cast<ThroneHeartMachineView>(homeView->SlotMachineView());
        if (!machine->HasJackpotWins()) return coinShowerAssetId;
        machine->ClearHeartProgressive();
        return GameSettings().ThroneHeartHeartWinAssetId();
    }
};

// Shows the wins. If the prize for a full meter of hearts is one of them, its coin shower comes without the usual pause, as a message has
// already announced it.
class ThroneHeartResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override {
        return Create<ThroneHeartCoinShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
    }

    void CreateHighlightAllPauseTask() override {
        if (CurrentPayResult().IsEmpty() || parentMachineView->HasJackpotWins()) Advance();
        else Base::CreateHighlightAllPauseTask();
    }

    FIELDS(ThroneHeartResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(ThroneHeartReelSymbolView)
COMPONENT(ThroneHeartMachineView)
COMPONENT(ThroneHeartResultsRenderer)

}
