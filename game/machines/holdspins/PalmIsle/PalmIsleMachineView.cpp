#include "game/machines/holdspins/PalmIsle/PalmIsleMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSettings.h"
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
    // Shows how full the grid is. After a full grid it shows 0, as that grid has paid and is emptied.
    orbMeterView->UpdateMeter(IsPlatinumWon() ? 0 : Record()->CashOrbInfo.Count());
}

void View::ShowBaseMachineOnGameStart() {
    Base::ShowBaseMachineOnGameStart();
    baseMachineAnimator->SetBool("IsVisible", true);
}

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

// If the orbs have won a turn of the wheel or filled the grid, the player sees that prize after the wins. No other spin can start before.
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

// Ends the display of the wins. If the player has won respins ("cash spins"), the reels stay in view behind the message about them.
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

Routine View::StartWheelSequence(Done done) {
    ToggleHyperBonusOffer(false);
    ShowOrbMeter(0);
    Routine collection = CollectOrbReels(0.25f);
    co_await collection;
    co_await Seconds{0.5};
    // The `StageVeil` darkens the reels. They stay visible behind it until the wheel takes their place.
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
    orbMeterView->Hide(); // the wheel view shows the orbs' sum on its own meter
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
        Routine pay = RackWinningsAfterCashPrize();
        co_await pay;
    } else {
        GameEngine::DebugMsg("No applicable reward was found on Wheel spin.");
    }
    ToggleHyperBonusOffer(true);
    if (!DisplayBigWinRateUsPopup(double(TotalAdditionalPay()) / double(ActiveController()->PlayerBet()), done)) done();
}

// Lets coins fly to the balance and the win meter count the prize, and ends when both have done so.
Routine View::RackWinningsAfterCashPrize() {
    Answer<> landed;
    const auto type = DooberManager::GetDooberTypeFromCurrencyId(ActiveController()->CurrencyId());
    GameEngine::GetService<DooberManager>()->CollectDoobers(TotalAdditionalPay(), type, landed);
    co_await Seconds{1};
    Routine count = CountPrize();
    co_await count;
    co_await landed;
}

Routine View::CountPrize() {
    Routine count = ResultsRenderer()->BringPart(TotalAdditionalPay(), PrizeCountSeconds);
    co_await count;
    while (ResultsRenderer()->WinMeter().IsCounting()) co_await NextFrame{};
}

void View::ShowRespinsLeft(int left) {
    const int total = Record()->TotalNumberOfRespins;
    respinCounterText->SetText(Format(GetLocalizedString("PalmIsleCashSpinOf"), total - left, total));
}

// Starts the cash spins, the respins of this machine. They follow each other by themselves, like free spins. If the player presses STOP, he
// starts each further one himself.
void View::StartRespinGame() {
    KeepMachineBehind(false);
    PreStartRespinGame();
    PlayRespins();
}

// Shows what a full grid pays: multiplies its coins by `CashSpinsLevel`, and tells the player that he gets more respins (the cash spins).
// The sum stays in view until he has read that.
Routine View::PlayFullGrid(Done done) {
    Routine collection = CollectOrbReels(0.2f);
    co_await collection;
    co_await Seconds{0.5};
    Answer<> called, multiplied, told;
    CallOutView::Of(*this)->Tell(Format("×{0}", Record()->CashSpinsLevel), called);
    co_await called;
    orbMeterView->MultiplyValue(Record()->CashSpinsLevel, multiplied);
    co_await multiplied;
    Routine count = CountPrize();
    co_await count;
    GameEngine::AudioManager()->ChangeMusicLoop(RespinMusicLoopId(), 0.5f); // the coin shower has brought back the base game's music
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

// Puts back the symbols from before the cash spins, which the reels no longer show if the game was restarted meanwhile.
void View::SwapBaseGameSymbolsOnRespinEnd() {
    const auto shown = ColumnReels().Select(
        [](const auto& reel) { return reel->CurrentResultSymbols().Select([](const auto& symbol) { return symbol->SymbolId(); }); });
    if (shown != ActiveController()->SlotFace()) Base::SwapBaseGameSymbolsOnRespinEnd();
}

std::string View::GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) {
    return ActiveController()->SlotFace().At(cell.IndependentCol()).At(cell.IndependentRow());
}

void View::KeepMachineBehind(bool isKept) {
    // "IsBehind" must be set whenever "IsVisible" changes, or the machine would slide out of view.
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
