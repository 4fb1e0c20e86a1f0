#include "game/machines/wheels/EmberHawk/EmberHawkViews.h"

#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/wheels/EmberHawk/EmberHawkSettings.h"
#include "game/slots/celebration/BaseCoinShowerController.h"

namespace Com::Velquor::Corvane::EmberHawk {

COMPONENT(EmberHawkResultsRenderer)
COMPONENT(EmberHawkWheelView)
COMPONENT(EmberHawkWheelSequenceView)

namespace {

constexpr int LargeWinBets = 5;
constexpr float RewardCountSeconds = 1, RewardDismissSeconds = 0.3f, OutroEntranceSeconds = 0.5f;

// Only jackpots get a coin shower. Any other win gets a banner.
class JackpotShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

    bool IsValidJackpotCoinShowerResult() const override {
        return homeView->SlotMachineView()->HasJackpotWins() || homeView->SlotMachineView()->HasMysteryJackpotWins();
    }
};

}

Ptr<BaseCoinShowerController> EmberHawkResultsRenderer::CreateCoinShowerController() {
    return Create<JackpotShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
}

void EmberHawkResultsRenderer::ExecuteMatchesWins() {
    if (IsWheelDue()) return Machine().StartWheel({this, [this] { OnWheelSequenceStopped(ResultStepEnum::MatchesWin); }});
    Base::ExecuteMatchesWins();
}

// A large win on the reels gets no coin shower on this machine. Instead, its symbols leap and swing.
void EmberHawkResultsRenderer::HighlightAllWinningSymbols(bool playSounds) {
    Base::HighlightAllWinningSymbols(playSounds);
    if (IsWheelDue() || Logic()->CurrentSpinWinMultiplier() < LargeWinBets) return;
    for (const auto& reel : CurrentReels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
            if (const auto symbol = reel->GetSymbolView(row); symbol->IsWinning()) symbol->Ring(true);
}

// Adds one win of the wheel to the win meter, and plays the tune for an amount of this size.
void EmberHawkResultsRenderer::TellWheelWin(std::int64_t amount, bool isJackpot, Delegate<void()> done) {
    StopWinTuneAudio();
    isJackpotWedge = isJackpot;
    wedgeWin = amount;
    Withhold(Withheld() - amount);
    TellWin(std::move(done));
}

void EmberHawkResultsRenderer::OnWheelSequenceStopped(ResultStepEnum step) {
    const float seconds = GameSettings().EmberHawkWinAnimationTime();
    isJackpotWedge = false;
    wedgeWin = 0;
    Withhold(0);
    SetWinsTextTo(Machine().Data<EmberHawkSlotDataSTO>()->TotalWinnings());
    // Plays the machine's music again, as the tune of a large win may have stopped it.
    Machine().SwitchGameAudio(Machine().ActiveSlotsConfigVO()->AudioConfigVO());
    OverwriteCurrentStep(step);
    Machine().StatsView()->AnimateCurrencyById(Logic()->CurrencyId(), seconds);
    CallAfter(seconds, Continuation());
}

void EmberHawkWheelView::StartFeature(WheelLevel tier, Delegate<void()> whenAppeared) {
    Open(std::move(whenAppeared));
    remainingSpinsContainer->SetActive(false);
    SetLevel(std::max(int(tier) - int(WheelLevel::Silver), 0));
    const auto ofTier =
        GameEngine::GetVOList<EmberHawkWedgeInfoVO>().Where([&](const auto& row) { return WheelLevelOf(row->Tier) == tier; });
    if (!ofTier.IsEmpty()) Lay(RowsOf(ofTier));
    ShowPrizes();
}

void EmberHawkWheelView::ShowRemainingSpins(int spinNumber, int spins) {
    remainingSpinsContainer->SetActive(spins > 1);
    remainingSpinsText->SetText(Format(GetLocalizedString("EmberHawkHyperBonusRemainingSpins"), spinNumber, spins));
}

void EmberHawkWheelSequenceView::Run(Ref<BaseSlotsMachineView> owner, Delegate<void()> done) {
    StartSequence(owner);
    HideNextButton();
    onComplete = std::move(done);
    data = owner->Data<EmberHawkSlotDataSTO>();
    currentSpin = 0;
    const int spins = data->WedgeInfoVOIdList.Count();
    wonWheelSpinsText->SetText(Format(GetLocalizedString(spins == 1 ? "EmberHawkWonWheelSpin" : "EmberHawkWonWheelMultipleSpin"), spins));
    Renderer().PreStartWheelSpin();
    Begin();
}

Timetable::Rows EmberHawkWheelSequenceView::CreateTimetable() {
    return {{Step::Intro, At(0), {this, [this] { intro->Tell(OwnerMachineView(), 0, Next()); }}},
            {Step::WheelStart, At(0), {this, [this] { wheel->StartFeature(WheelLevelOf(data->FreeGameTier), Next()); }}},
            {Step::WheelSpin, At(0), {this, &EmberHawkWheelSequenceView::SpinWheel}},
            {Step::Reward, At(0), {this, &EmberHawkWheelSequenceView::ShowReward}},
            {Step::Reward, At(RewardCountSeconds), {this, &EmberHawkWheelSequenceView::OnRewardCounted}},
            {Step::DismissReward, At(0), {this, [this] { wheel->DoDismissReward(); }}},
            {Step::DismissReward, At(RewardDismissSeconds), {this, &EmberHawkWheelSequenceView::RackReward}},
            {Step::Outro, At(0), {this, [this] { outro->Tell(OwnerMachineView(), data->TotalWinnings(), Next()); }}},
            {Step::Outro, At(OutroEntranceSeconds), {this, [this] { wheel->Close(); }}},
            {Step::Finish, At(0), Done()}};
}

void EmberHawkWheelSequenceView::SpinWheel() {
    wheel->ShowRemainingSpins(currentSpin + 1, data->WedgeInfoVOIdList.Count());
    wheel->DoSpinSequence(data->WedgeInfoVOIdList[currentSpin], Next());
}

void EmberHawkWheelSequenceView::ShowReward() {
    const std::string& wedgeId = data->WedgeInfoVOIdList[currentSpin];
    const std::int64_t win = data->WheelWinsList[currentSpin];
    wheel->PlayStopSound(wedgeId);
    const auto celebrate = [=, this] { Renderer().OnWheelJackpot(win, {this, &EmberHawkWheelSequenceView::EndSpin}); };
    if (wheel->IsJackpot(wedgeId)) return void(CallAfter(DialMachineView::JackpotLookSeconds, {this, celebrate}));
    ShowNextButton();
    wheel->DoRewardSequence(win, RewardCountSeconds);
}

// Called when the wheel's prize has been counted up. After coins, waits a short time for the player's tap. After a jackpot, the wheel goes
// on by itself when the coin shower is over.
void EmberHawkWheelSequenceView::OnRewardCounted() {
    if (!wheel->IsJackpot(data->WedgeInfoVOIdList[currentSpin])) Ready(ShortAutoDismissMS())();
}

void EmberHawkWheelSequenceView::RackReward() {
    Renderer().OnWheelNonJPWin(data->WheelWinsList[currentSpin]);
    EndSpin();
}

void EmberHawkWheelSequenceView::EndSpin() {
    HideNextButton();
    currentStep = int(++currentSpin < data->WedgeInfoVOIdList.Count() ? Step::WheelStart : Step::DismissReward);
    NextStep();
}

}
