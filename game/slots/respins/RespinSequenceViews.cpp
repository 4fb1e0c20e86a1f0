#include "game/slots/respins/RespinSequenceViews.h"

#include "engine/animation/Particles.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/respins/RespinMachine.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/KeepTotal.h"
#include "game/slots/sequences/RisingNumber.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseRespinAwardedSequenceView)
COMPONENT(BaseRespinCompletedSequenceView)

namespace {

using Awarded = BaseRespinAwardedSequenceView;
using Completed = BaseRespinCompletedSequenceView;

// After the respins, the prizes fly to their total one by one, and the total leaps each time. From the first prize to the last, the flying
// prizes grow by `FlightGrowth`, and the leaps by `LastLeap`.
constexpr float FlightGrowth = 0.8f, LastLeap = 0.25f;
// A prize of at least this many times the bet is counted more slowly, and if it is a jackpot, its name is shown first.
constexpr int GreatPrize = 60;
constexpr float GreatCountSeconds = 1.5f;
// How long it takes until the message after the respins covers their grid.
constexpr double CoverSeconds = 0.3;

bool IsGreat(const BaseRespinMachineView& machine, std::int64_t prize) {
    return prize >= Saturate::Multiply(GreatPrize, machine.ActiveController()->PlayerBet());
}

void ToggleTrail(const SceneObject& spark, bool isOn) {
    const Ref<SceneObject> trail = spark.Find("trail");
    if (const auto particles = trail ? trail->Get<Particles>() : nullptr) particles->SetEmission(isOn);
}

}

void Awarded::OnComponentReady() {
    Base::OnComponentReady();
    messageAnimator->OwnerSceneObject().SetActive(false);
}

void Awarded::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t respins) {
    StartSequence(owner);
    RespinMachineView = Cast<BaseRespinMachineView>(owner);
    if (spinsText) spinsText->SetText(FormatCount(respins));
    Begin();
}

std::string Awarded::IntroLoopSoundId() const {
    return musicSetting.empty() ? RespinMachineView->RespinMusicLoopId() : RespinMachineView->OwnSetting(musicSetting);
}

Timetable::Rows Awarded::CreateTimetable() {
    const auto tellHome = [&](const std::string& name) { return name.empty() ? nullptr : Trigger(homeViewAnimator, name); };
    return {{Step::Message, At(0), Music(IntroLoopSoundId())},
            {Step::Message, At(0), tellHome(messageTrigger)},
            {Step::Message, At(0), Active(messageAnimator, true)},
            {Step::Message, At(0), Visible(messageAnimator, true)},
            {Step::Message, At(0.5), EndOldWin()},
            {Step::Message, At(0.5), Ready()},
            {Step::Finish, At(0), tellHome(finishTrigger)},
            {Step::Finish, At(0), Visible(messageAnimator, false)},
            {Step::Finish, At(0.5), Active(messageAnimator, false)},
            {Step::Finish, Then(0), Done()}};
}

void Completed::OnComponentReady() {
    Base::OnComponentReady();
    messageAnimator->OwnerSceneObject().SetActive(false);
}

void Completed::StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t won) {
    StartSequence(owner);
    messageAnimator->OwnerSceneObject().SetActive(false);
    RespinMachineView = Cast<BaseRespinMachineView>(owner);
    TellWinnings(winningsText, won);
    if (RespinMachineView->ArePartOfFreeGame() && won > 0) headingText->SetText(GetLocalizedString("SequenceYouWon"));
    if (!RespinMachineView->IsPlatinumWon() && !recounts) RisingNumber::FinishIn(*this);
    scale.Begin(0);
    Begin();
}

Timetable::Rows Completed::CreateTimetable() {
    return {{Step::Collect, At(0), RespinMachineView->IsPlatinumWon() ? Next() : Action(this, &Completed::StartCollectionSequence)},
            {Step::Message, At(0), {this, &Completed::ExecuteMessageStepLogic}},
            {Step::Message, At(CoverSeconds), {this, &Completed::AwaitPlayer}},
            {Step::Finish, At(0), {this, &Completed::SendTotal}},
            {Step::Finish, At(0), {this, &Completed::ExecuteFinishStepLogic}},
            {Step::Finish, At(0.5), Active(messageAnimator, false)},
            {Step::Finish, Then(0), Done()}};
}

void Completed::AwaitPlayer() { messageAnimator->OwnerSceneObject().IsActive() ? Ready()() : NextStep(); }

void Completed::ExecuteMessageStepLogic() {
    ToggleCollectionFx(false);
    SettleTotal();
    Music(OutroLoopSoundId())();
    const BaseRespinMachineView& machine = *RespinMachineView;
    const bool isTotalNext = machine.ArePartOfFreeGame() && machine.FreeGameLogicController()->IsLastSpin();
    if (isTotalNext || machine.ResultsRenderer()->IsCelebrated(machine.WonInRespins())) return LetVeilFall()();
    messageAnimator->OwnerSceneObject().SetActive(true);
    AnimatedToggle(messageAnimator, true);
}

void Completed::SendTotal() {
    if (!RespinMachineView->ArePartOfFreeGame()) {
        KeepTotal(*RespinMachineView, *winningsText);
        return ShowTotalInMeter();
    }
    const auto veil = StageVeil::Of(*RespinMachineView);
    if (veil && winningsText->IsActiveAndEnabled() && !RespinMachineView->CollectsInWinMeter())
        veil->Carry(*winningsText, *RespinMachineView->WinNumberText());
}

void Completed::ShowTotalInMeter() const {
    const auto renderer = RespinMachineView->ResultsRenderer();
    renderer->SetWinsTextTo(renderer->AccumulatedWinnings());
}

void Completed::ExecuteOnSequenceCompleteLogic() {
    ShowTotalInMeter();
    SettleTotal(); // shrinks the enlarged total to its normal size, if the sequence had no message that did so
    currentRespinSymbol = nullptr;
    RespinMachineView->OnRespinCompleteSequenceComplete();
}

std::string Completed::SoundOf(const std::string& setting) const {
    return setting.empty() ? setting : RespinMachineView->OwnSetting(setting);
}

std::int64_t Completed::WonBeforeCollection() const {
    if (RespinMachineView->CollectsInWinMeter()) return RespinMachineView->ResultsRenderer()->WinMeter().Target();
    return RespinMachineView->WonInRespins() - RespinMachineView->Data()->AllWinnings();
}

void Completed::BeginTotalAt(std::int64_t won) {
    currentCollectedValue = targetCollectedValue = won;
    if (RespinMachineView->CollectsInWinMeter()) return RespinMachineView->ResultsRenderer()->WinMeter().Set(won);
    collectedTotal.Bind(RespinMachineView->CollectionTotalText());
    if (won > 0) collectedTotal.Set(won);
    else collectedTotal.Clear();
}

void Completed::StartCollectionSequence() {
    for (const auto& cell : CurrentIndependentReelsList()) cell->ToggleOnTop(false);
    currentSymbolIndex = 0;
    currentRespinSymbol = nullptr;
    SettleTotal();
    scale.Begin(CurrentIndependentReelsList().Count([](const auto& cell) { return cell->IsRespinSymbol(); }));
    BeginTotalAt(WonBeforeCollection());
    PlayNextCollection();
}

Ref<BaseRespinIndependentReelView> Completed::NextHeldCell() const {
    const RespinCells cells = CurrentIndependentReelsList();
    for (int i = currentSymbolIndex; i < cells.Count(); ++i)
        if (cells[i]->IsRespinSymbol()) return cells[i];
    return {};
}

void Completed::PlayNextCollection() {
    if (currentRespinSymbol) {
        currentRespinSymbol->ToggleCollectAnimation(false);
        Cast<BaseRespinIndependentReelView>(currentRespinSymbol->OwnerReelView())->ToggleOnTop(false);
    }
    const auto cell = AreAllSymbolsCollected() ? nullptr : NextHeldCell();
    if (!cell) return OnAllSymbolsCollected();

    RespinMachineView->NoteProgress();
    cell->ToggleOnTop(true);
    currentSymbolIndex = CurrentIndependentReelsList().IndexOf(cell);
    targetCollectedValue = Saturate::Add(currentCollectedValue, GetCurrentSymbolValue(*cell));
    currentRespinSymbol = cell->DisplayedSymbol();
    currentRespinSymbol->ToggleCollectAnimation(true);
    if (RespinMachineView->CollectionFxAnimator()) AudioUtils::PlayAudioClip(RespinCollectionSoundId());
    AudioUtils::PlayAudioClip(CollectSoundId());

    BringPrize(cell->OwnerSceneObject(), JackpotOn(*cell), GetCurrentSymbolValue(*cell), {this, &Completed::OnCollectionAnimationComplete});
}

std::string Completed::JackpotOn(const BaseRespinIndependentReelView& cell) const {
    const auto info = cell.GetCurrentSymbolInfo();
    return info && !info->JackpotType.empty() ? cell.DisplayedSymbol()->NameOfPrize(info->JackpotType) : "";
}

void Completed::BringPrize(const SceneObject& from, const std::string& jackpot, std::int64_t coins, const Delegate<void()>& arrived) {
    const auto caller = CallOutView::Of(*RespinMachineView);
    if (!caller || jackpot.empty() || !IsGreat(*RespinMachineView, coins)) return FlyToTotal(from, arrived);
    ToggleCollectionFx(false);
    RespinMachineView->EndHaste(); // so that a player who has sped up the small prizes can still read the great one
    caller->Tell(jackpot + "!", arrived, RespinMachineView->CollectionTarget());
}

std::int64_t Completed::GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const {
    const auto info = cell.GetCurrentSymbolInfo();
    return info ? RespinMachineView->CurrentRespinSTO()->ValueOf(*info) : 0;
}

void Completed::ToggleCollectionFx(bool isOn) {
    if (const auto& effect = RespinMachineView->CollectionFxAnimator()) effect->OwnerSceneObject().SetActive(isOn);
}

void Completed::FlyToTotal(const SceneObject& from, const Delegate<void()>& done) {
    const Ref<Animator> effect = RespinMachineView->CollectionFxAnimator();
    if (!effect) return done();
    ToggleCollectionFx(true);
    effect->OwnerSceneObject().SetWorldPosition(from.WorldPosition());
    effect->OwnerSceneObject().SetScale(1 + FlightGrowth * scale.Rise());
    ToggleTrail(effect->OwnerSceneObject(), true);
    effect->SetTrigger("Collect");
    const Ref<SceneObject> target = RespinMachineView->CollectionTarget();
    if (!target) return done();
    // Ends the trail at the total, or it would cover the number with white light.
    const auto land = [effect, done] {
        ToggleTrail(effect->OwnerSceneObject(), false);
        done();
    };
    collectionTweener =
        Tween::MoveWorld(&effect->OwnerSceneObject(), target->WorldPosition(), flightSeconds).Delay(flightDelay).OnComplete({this, land});
}

void Completed::OnCollectionAnimationComplete() {
    const Ref<SceneObject> target = RespinMachineView->CollectionTarget();
    if (const auto hit = target ? target->Get<Animator>() : nullptr; hit && hit->HasParameter("Collect")) hit->SetTrigger("Collect");
    AudioUtils::PlayAudioClip(SoundOf(arrivalSoundSetting));
    CelebratePrize();
    CountToTarget({this, &Completed::OnSymbolCollected});
}

void Completed::CelebratePrize() {
    scale.PlayNext();
    GameEngine::DispatchEvent(OnPrizeCounted);
    const bool isInBar = RespinMachineView->CollectsInWinMeter(); // in the win meter, the number doesn't stay enlarged, as there is no room
    const Ref<Label> total = RespinMachineView->CollectionTotalText();
    if (!total) return;
    if (grownTotal != &total->OwnerSceneObject()) {
        SettleTotal();
        grownTotal = &total->OwnerSceneObject();
        totalRoom = grownTotal->Size();
    }
    const float growth = isInBar ? 0 : (totalGrowth - 1) * scale.Rise(), leap = 0.1f + LastLeap * scale.Rise();
    if (growth > 0) grownTotal->SetSize({totalRoom.x / (1 + growth), totalRoom.y});
    Sequence::New(this)
        .Append(Tween::Scale(grownTotal, 1 + leap + growth, 0.1f).Ease(Ease::OutQuad))
        .Append(Tween::Scale(grownTotal, 1 + growth, 0.25f).Ease(Ease::OutBack));
}

void Completed::SettleTotal() {
    if (!grownTotal) return;
    const Ref<SceneObject> total = std::exchange(grownTotal, nullptr);
    Tween::Scale(total, 1, 0.3f).OnComplete({this, [total, room = totalRoom] { total->SetSize(room); }});
}

void Completed::CountToTarget(const Delegate<void()>& done) {
    RespinMachineView->NoteProgress();
    const bool isGreat = IsGreat(*RespinMachineView, targetCollectedValue - currentCollectedValue);
    const float seconds = isGreat ? std::max(countSeconds, GreatCountSeconds) : countSeconds;
    if (RespinMachineView->CollectsInWinMeter())
        RespinMachineView->ResultsRenderer()->SetWinsTextTo(targetCollectedValue, int(seconds * 1000), done);
    else if (RespinMachineView->CollectionTotalText()) collectedTotal.CountTo(targetCollectedValue, seconds, done);
    else done();
}

void Completed::OnSymbolCollected() {
    currentRespinSymbol->ToggleAnimation(false);
    currentCollectedValue = targetCollectedValue;
    ++currentSymbolIndex;
    PlayNextCollection();
}

}
