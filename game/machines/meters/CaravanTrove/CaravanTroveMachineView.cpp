/*
 * Runs the machine's meter and the introduction of a free game won by the random feature. When a
 * base game spin has been rendered, OnResultRenderCompleted either leaves the flow to the base
 * class or hands it to the popup view, which calls back to start the free game. The shared state
 * is begunFeature: it holds the record whose feature has been started, and
 * ShouldStartRandomFeature compares against it. The meter is refreshed on entering a free or bonus
 * game and then raised step by step by the results renderer.
 */
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveSettings.h"
#include "game/machines/meters/CaravanTrove/CaravanTroveViews.h"

namespace Com::Velquor::Corvane::CaravanTrove {

COMPONENT(CaravanTroveMachineView)
COMPONENT(CaravanTroveRandomFeatureView)

bool CaravanTroveMachineView::IsValidComponent() { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

void CaravanTroveMachineView::OnComponentReady() {
    Base::OnComponentReady();
    collected.Bind(collectedText);
    multiplier.Bind(multiplierText);
}

// The free game's controller must exist and be of this type, as the cast's result is dereferenced
// directly. The same holds for BonusLogic.
CaravanTroveFreeGameLogicController& CaravanTroveMachineView::FreeLogic() const {
    return *Cast<CaravanTroveFreeGameLogicController>(FreeGameLogicController());
}

CaravanTroveBonusGameLogicController& CaravanTroveMachineView::BonusLogic() const {
    return *Cast<CaravanTroveBonusGameLogicController>(BonusGameLogicController());
}

std::string CaravanTroveMachineView::IncrementLoopId() const {
    const auto& settings = GameSettings();
    // Outside the free game this gives the bonus game's sound, in the base game too.
    return IsInFreeGame() ? settings.CaravanTroveFreeGameIncrementLoopSoundId() : settings.CaravanTroveBonusGameIncrementLoopSoundId();
}

bool CaravanTroveMachineView::ShouldStartRandomFeature() const {
    const auto data = BaseGameLogicController() ? BaseGameLogicController()->Data<CaravanTroveSlotDataSTO>() : nullptr;
    // Compares the records themselves and not their contents, so a later spin that wins the
    // feature again counts as new.
    return data && data->RandomFeature && begunFeature != data;
}

// Lists the free spins and bonus spins that a random feature has won as "Random Feature", but not the spin that has won them.
void CaravanTroveMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    // The flag is read from the base game's record, as that is the spin which won the feature,
    // even while another mode is active.
    const bool isOfFeature = !IsInStandardGame() && BaseGameLogicController()->Data<CaravanTroveSlotDataSTO>()->RandomFeature;
    Base::RecordSpinResultAnalytics(isOfFeature ? "Random Feature" : featureGameType);
}

void CaravanTroveMachineView::OnResultRenderCompleted() {
    if (!IsInStandardGame() || !ShouldStartRandomFeature()) return Base::OnResultRenderCompleted();
    SetCurrentMachineState(MachineState::Idle);
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnAllWinningsDisplayed, ActiveController());
    // From here on ShouldStartRandomFeature is false, so the overrides that depend on it follow
    // the base class again. This has to happen before the callback starts the free game.
    begunFeature = Data();
    randomFeature->StartRandomFeatureSequence(this, Hold("the random feature", {this, [this] { StartFreeGameSequence(); }}));
}

void CaravanTroveRandomFeatureView::StartRandomFeatureSequence(Ref<BaseSlotsMachineView> owner, Delegate<void()> done) {
    machine = std::move(owner);
    onShown = std::move(done);
    // The popup waits for the bell to end. If the clip doesn't play, no end event can be expected,
    // so the popup opens at once.
    if (AudioUtils::PlayAudioClip(GameSettings().WinStreakFeatureBell2SoundId()))
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &CaravanTroveRandomFeatureView::OnAudioPlayEnded});
    else OpenPopup();
}

void CaravanTroveRandomFeatureView::OnAudioPlayEnded(const BaseAudioEvent& event) {
    // The event is sent for other clips too. The listener is removed after the right one, or the
    // next bell would open the popup again.
    if (event.AudioClipId() != GameSettings().WinStreakFeatureBell2SoundId()) return;
    GameEngine::RemoveEventListener(BaseAudioEvent::OnAudioPlayEnded, {this, &CaravanTroveRandomFeatureView::OnAudioPlayEnded});
    OpenPopup();
}

void CaravanTroveRandomFeatureView::OpenPopup() {
    const auto popup = &randomFeaturePopupContainer->OwnerSceneObject();
    // Set before Show, so that the popup doesn't appear at full size before it grows.
    popup->SetScale({0, 0});
    Show();
    const auto play = [] { AudioUtils::PlayAudioClip(GameSettings().CaravanTroveRandomFeatureSoundId()); };
    const auto changeMusic = [this] { machine->SwitchGameAudio(machine->FreeGameLogicController()->SlotsConfigVO()->AudioConfigVO()); };
    const auto end = [this] {
        Hide();
        DispatchCollected("CaravanTroveEvent.RandomFeatureIntroCompleted", {}, 0);
        // Empties onShown before the call, so that the callback runs once and may itself set a new
        // one.
        std::exchange(onShown, nullptr)();
    };
    // On the sequence's clock, the sound starts at 0.2, the popup grows from 1.2 to 2.0, the music
    // changes at 2.0 and the popup closes at 4.2.
    Sequence::New(this)
        .AppendInterval(0.2f)
        .AppendCallback({this, play})
        .AppendInterval(1)
        .Append(Tween::Scale(popup, 1, 0.8f).Ease(Ease::OutBack))
        .AppendCallback({this, changeMusic})
        .AppendInterval(2.2f)
        .AppendCallback({this, end});
}

// Takes the new sum and not the amount added, so the caller has to keep the running total.
void CaravanTroveMachineView::CollectWildValue(std::int64_t total) {
    collected.Set(total);
    collectionMeterAnimation->SetTrigger("Collect");
}

void CaravanTroveMachineView::CollectGoldCrystal(int count) {
    multiplier.Set(count);
    collectionMeterAnimation->SetTrigger("Multiply");
}

void CaravanTroveMachineView::RefreshMeter() {
    collected.Set(IsInBonusGame() ? BonusLogic().TotalWildsValue() : FreeLogic().CurrentTotalWildValue());
    // Stays blank until a ball has landed, instead of showing 0.
    multiplier.Clear();
    if (IsInBonusGame() && BonusLogic().TotalNumberOfGoldCrystals() > 0) multiplier.Set(BonusLogic().TotalNumberOfGoldCrystals());
}

Ref<CaravanTroveReelSymbolView> CaravanTroveMachineView::Crystal(Cell cell) const {
    return Cast<CaravanTroveReelSymbolView>(Reels()[cell.col]->GetSymbolView(cell.row));
}

void CaravanTroveMachineView::ShowMode(MachineMode mode) {
    Base::ShowMode(mode);
    if (mode != MachineMode::Base) RefreshMeter();
}

void CaravanTroveMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    // Marks the resumed spin's feature as already started before the base class restores the
    // session, so that its popup doesn't play a second time.
    begunFeature = reply->BaseGameSlotData;
    Base::ResumeGameSession(reply);
}

}
