#include "game/machines/holdspins/PalmIsle/PalmIsleMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSettings.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::PalmIsle {

COMPONENT(PalmIsleMachineView)

namespace {
using View = PalmIsleMachineView;
}

void View::OnComponentReady() {
    Base::OnComponentReady();
    shows.Add({this, [this] { return Record()->ShouldStartWheel(); }}, {this, [this](Done done) { Start(StartWheelSequence(done)); }});
    shows.Add({this, [this] { return IsGridFull() && HasRespins(); }}, {this, [this](Done done) { Start(PlayFullGrid(done)); }});
}

void View::ShowMode(MachineMode mode) {
    if (mode == MachineMode::Base) ShowCashSpins();
    if (mode != MachineMode::Respins) return;
    orbMeterView->Populate(0, Record()->CashSpinsLevel);
    orbMeterView->UpdateMeter(IsPlatinumWon() ? 0 : Record()->CashOrbInfo.Count()); // a full grid starts anew
}

void View::ShowBaseMachineOnGameStart() {
    Base::ShowBaseMachineOnGameStart();
    baseMachineAnimator->SetBool("IsVisible", true);
}

// The meters of the chosen bet

void View::ShowCashSpins() {
    const auto data = BaseGameLogicController()->Data<PalmIsleSlotDataSTO>();
    const auto states = data && data->StateMap ? data->StateMap->PAIState : List<Ptr<PalmIsleCashSpinsStateEntry>>();
    cashSpinsMeterContainer->ShowState(*PerBet::Find(states, *BaseGameLogicController()));
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    ShowCashSpins();
}

void View::StartSpin() {
    Base::StartSpin();
    if (IsInStandardGame() && !IsRespin()) cashSpinsMeterContainer->IncrementCashSpinsInfo();
}

// The results

// Opens the hold for what the orbs start here, or a tap on the results would start a spin as soon as these are over.
void View::OnAllReelsStopped() {
    if (shows.IsAnyDue()) {
        startShows = Hold("the cash orbs", {this, &View::FinishResult}, Waits::ForPlayer);
        ResultsRenderer()->Withhold(TotalAdditionalPay());
    }
    Base::OnAllReelsStopped();
    if (IsRespin()) orbMeterView->UpdateMeter(Record()->CashOrbInfo.Count());
}

void View::OnResultRenderCompleted() {
    if (!IsRespin() && Record()->CashSpinsLevel == 0) ShowCashSpins();
    if (startShows) shows.Play(std::exchange(startShows, nullptr));
    else FinishResult();
}

// The reels that the wheel has sent away come back with their coconuts, and then wait behind the message.
void View::FinishResult() {
    if (Run().IsWon()) KeepMachineBehind(true);
    Base::OnResultRenderCompleted();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!IsRespin()) Base::RecordSpinResultAnalytics(Record()->IsCashMultiplied() ? "CASH_MULTIPLIER" : featureGameType);
    else if (TotalAdditionalPay() > 0) RecordRespins();
}

void View::DescribeRespins(FinishedSpin& spin) const {
    Base::DescribeRespins(spin);
    spin.isHyperBonus = Record()->IsHyperBonus;
}

// The orbs

void View::ShowOrbMeter(int level) {
    orbMeterView->Show();
    orbMeterView->Populate(0, level);
}

Routine View::CollectOrbReels(float flightDelay) {
    SceneObject& effect = collectionFxAnimator->OwnerSceneObject();
    RisingScale scale;
    scale.Begin(ResultSymbols<BaseRespinReelSymbolView>(Reels()).Count([](const auto& symbol) { return symbol->IsRespinSymbol(); }));
    for (const auto& reel : ReelViews(Reels()))
        for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row) {
            const auto orb = Cast<BaseRespinReelSymbolView>(reel->CurrentResultSymbols()[row]);
            if (!orb->IsRespinSymbol()) continue;
            const auto cell = Cast<BaseRespinIndependentReelView>(reel);
            const auto info = cell ? cell->GetCurrentSymbolInfo() : Record()->FindInfoOnStrip(reel->ReelNumber(), orb->Index());
            if (!info) continue;

            NoteProgress();
            if (cell) cell->ToggleOnTop(true);
            orb->ToggleCollectAnimation(true);
            AudioUtils::PlayAudioClip(GameSettings().PalmIsleCashPlusSoundId());
            effect.SetActive(true);
            effect.SetWorldPosition(reel->GetImageWorldRect(row).Center());
            effect.SetScale(1 + 0.8f * scale.Rise());
            collectionFxAnimator->SetTrigger("Collect");
            Answer<> landed, counted;
            Tween::MoveWorld(&effect, collectionTarget->WorldPosition(), 0.5f).Delay(flightDelay).OnComplete(landed);
            co_await landed;
            effect.SetActive(false);
            scale.PlayNext();
            orbMeterView->AddValue(info->Value, counted);
            co_await counted;
            orb->ToggleCollectAnimation(false);
            if (cell) cell->ToggleOnTop(false);
        }
}

// The wheel

Routine View::StartWheelSequence(Done done) {
    ToggleHyperBonusOffer(false);
    ShowOrbMeter(0);
    Routine collection = CollectOrbReels(0.25f);
    co_await collection;
    co_await Seconds{0.5};
    // The reels wait behind the veil until the wheel takes their place.
    const Ref<StageVeil> veil = StageVeil::Of(*this);
    veil->FallFor(this);
    StageVeil::KeepBehind(baseMachineAnimator, true);
    homeViewAnimator->SetTrigger("TriggerWheel");
    baseMachineAnimator->SetBool("IsVisible", false);
    co_await Seconds{1};
    StageVeil::KeepBehind(baseMachineAnimator, false);
    veil->LetGo(*this);
    NoteProgress();
    Answer<> turned, gone;
    wheelView->StartSequence(*Record(), orbMeterView->Value(), turned, gone);
    orbMeterView->Hide(); // the wheel has one of its own
    co_await turned;
    NoteProgress();
    for (const auto& symbol : ResultSymbols<BaseRespinReelSymbolView>(ColumnReels())) symbol->ResetProgValueAlpha();
    baseMachineAnimator->SetBool("IsVisible", true);
    co_await gone;
    if (!Record()->IsCashMultiplied() && HasRespins()) {
        done();
        co_return;
    }
    homeViewAnimator->SetTrigger("TriggerBaseGame");
    if (Record()->IsCashMultiplied()) {
        Answer<> paid;
        RackWinningsAfterCashPrize(paid);
        co_await paid;
    } else {
        GameEngine::DebugMsg("No applicable reward was found on Wheel spin.");
    }
    ToggleHyperBonusOffer(true);
    if (!DisplayBigWinRateUsPopup(double(TotalAdditionalPay()) / double(ActiveController()->PlayerBet()), done)) done();
}

// The next spin waits for both, or the late count would write over its meter.
void View::RackWinningsAfterCashPrize(Done done) {
    const Done shown = Join(2, std::move(done));
    const auto type = DooberManager::GetDooberTypeFromCurrencyId(ActiveController()->CurrencyId());
    GameEngine::GetService<DooberManager>()->CollectDoobers(TotalAdditionalPay(), type, shown);
    CallAfter(1, {this, [this, shown] { ResultsRenderer()->Bring(TotalAdditionalPay(), PrizeCountSeconds, shown); }});
}

// The cash spins

void View::ShowRespinsLeft(int left) {
    const int total = Record()->TotalNumberOfRespins;
    respinCounterText->SetText(Format(GetLocalizedString("PalmIsleCashSpinOf"), total - left, total));
}

// The cash spins go on by themselves, as there are as many as free spins. After STOP the player starts each.
void View::StartRespinGame() {
    KeepMachineBehind(false);
    PreStartRespinGame();
    PlayRespins();
}

// The multiplied sum stays in view until the message has gone.
Routine View::PlayFullGrid(Done done) {
    Routine collection = CollectOrbReels(0.2f);
    co_await collection;
    co_await Seconds{0.5};
    Answer<> called, multiplied, counted, told;
    CallOutView::Of(*this)->Tell(Format("×{0}", Record()->CashSpinsLevel), called);
    co_await called;
    orbMeterView->MultiplyValue(Record()->CashSpinsLevel, multiplied);
    ResultsRenderer()->Bring(TotalAdditionalPay(), PrizeCountSeconds, counted);
    StatsView()->AnimateCurrencyById(ActiveController()->CurrencyId(), PrizeCountSeconds);
    co_await multiplied;
    co_await counted;
    NoteProgress();
    onExtraSpinsTold = told;
    additionalFreeSpinsSequenceView->StartSequence(this, GameSettings().PalmIsleNumOfExtraRespins());
    co_await told;
    orbMeterView->ResetValue();
    orbMeterView->UpdateMeter(0);
    MatchSymbolsForRespin();
    done();
}

void View::OnAdditionalGamesSequenceComplete() {
    if (IsRespin()) std::exchange(onExtraSpinsTold, nullptr)();
    else Base::OnAdditionalGamesSequenceComplete();
}

// The reels come back as they were. After a restart they have to be told, and the cells know no cash that a full grid has taken along.
void View::SwapBaseGameSymbolsOnRespinEnd() {
    const auto shown = ColumnReels().Select(
        [](const auto& reel) { return reel->CurrentResultSymbols().Select([](const auto& symbol) { return symbol->SymbolId(); }); });
    if (shown != ActiveController()->SlotFace()) Base::SwapBaseGameSymbolsOnRespinEnd();
}

std::string View::GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) {
    return ActiveController()->SlotFace().At(cell.IndependentCol()).At(cell.IndependentRow());
}

void View::KeepMachineBehind(bool isKept) {
    // Sets both in this order, or the machine would step aside.
    if (isKept) baseMachineAnimator->SetBool("IsBehind", true);
    baseMachineAnimator->SetBool("IsVisible", !isKept);
    if (!isKept) baseMachineAnimator->SetBool("IsBehind", false);
}

void View::BringReelsBack() {
    SwapBaseGameSymbolsOnRespinEnd();
    ShowGrid(false);
}

void View::EndRespinGame() {
    KeepMachineBehind(false);
    Base::EndRespinGame();
}

}
