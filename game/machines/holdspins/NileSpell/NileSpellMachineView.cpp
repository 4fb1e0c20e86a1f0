// What the player wins besides the reels: orbs fill a meter, a full meter is a step on a map, and at each step he chooses free games or
// respins. The messages are in NileSpellSequences.cpp.
#include "game/machines/holdspins/NileSpell/NileSpellMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/NileSpell/NileSpellSettings.h"
#include "game/slots/blocks/Join.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane::NileSpell {

COMPONENT(NileSpellMachineView)

namespace {

using View = NileSpellMachineView;

constexpr float OrbFlightSeconds = 0.4f, NextOrbSeconds = 0.15f;

}

void View::OnPopulate() {
    ReadFillers();
    Base::OnPopulate();
}

void View::ReadFillers() {
    const bool isUpgraded = Record() && Record()->IsProgUpgraded;
    fillerValues.Clear();
    for (const auto& [id, prize] : GameEngine::GetAllVOs<NileSpellProgPrizeWeightVO>())
        fillerValues.Set(prize->Jackpot.empty() ? ToText(prize->Value) : prize->Jackpot,
                         isUpgraded ? prize->Prog2NonWin : prize->ProgNonWin);
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    UpdateMeter();
}

Ptr<NileSpellPlayerStateEntry> View::CurrentState() const {
    if (IsInFreeGame()) return Cast<NileSpellFreeGameLogicController>(FreeGameLogicController())->CurrentState();
    return BaseLogic().CurrentState();
}

int View::MapStepsParam() const {
    const int steps = CurrentState()->MapSteps;
    return steps == 0 && Record()->IsMapRespin ? NileSpellMapSteps::Count() : steps;
}

void View::ShowMeter(int orbs, int required, int step) {
    if (required > 0) {
        meter->SetScale(float(required));
        meter->Show(float(orbs));
    }
    for (int kind = 0; kind < mapTargets.Count(); ++kind) mapTargets[kind]->SetActive(kind == NileSpellMapSteps::KindOf(step));
}

void View::UpdateMeter() {
    const auto state = CurrentState();
    ShowMeter(state->AccumulatedPurpleOrbsInCurrentStep, state->RequiredPurpleOrbsInCurrentStep, state->MapSteps);
}

// Lets the purple orbs of this spin fly to the meter, and fills it with them. A full meter takes the player one step further on a map, and
// then starts again.
Routine View::AnimateAccumulation(List<Cell> orbs, bool haveResultsToCome, Delegate<void()> done) {
    const auto& settings = GameSettings();
    const auto state = CurrentState();
    const bool isStepReached = state->NewMapStepReached;
    const int step = isStepReached ? MapStepsParam() - 1 : state->MapSteps;
    filling = {orbsBeforeSpin, isStepReached ? NileSpellMapSteps::OrbsFor(step) : state->RequiredPurpleOrbsInCurrentStep, step};
    ShowMeter(filling.orbs, filling.required, filling.step);
    const std::string sound =
        orbs.Count() < ManyOrbs ? settings.NileSpellOrbCollectionSmallSoundId() : settings.NileSpellOrbCollectionBigSoundId();

    scale.Begin(orbs.Count(), orbs.Count());
    for (const Cell cell : orbs) {
        const auto reel = Reels().At(cell.col);
        if (!reel || cell.row >= reel->NumberOfDisplayedSymbols()) continue;
        NoteProgress();
        AudioUtils::PlayAudioClip(sound);
        SendOrb(Cast<NileSpellReelSymbolView>(reel->GetSymbolView(cell.row)));
        co_await Seconds{NextOrbSeconds};
    }
    co_await Seconds{OrbFlightSeconds};
    UpdateMeter();
    meterAnimator->SetTrigger("Lead");
    if (isStepReached) {
        co_await Seconds{1};
        StartMapStep(haveResultsToCome);
    }
    done();
}

void View::SendOrb(Ref<NileSpellReelSymbolView> orb) {
    orb->ToggleAccumulationOrbAnimation(true);
    const Ref<SceneObject> flying = purpleOrb->Clone(purpleOrb->Parent());
    flying->SetWorldPosition(orb->SymbolImage()->OwnerSceneObject().WorldPosition());
    flying->SetActive(true);
    const auto arrive = [=, this] {
        flying->Destroy();
        orb->ToggleAccumulationOrbAnimation(false);
        FillMeter();
    };
    Tween::Scale(flying, 0.5f, OrbFlightSeconds).Ease(Ease::InOutSine);
    Tween::MoveWorld(flying, orbTarget->WorldPosition(), OrbFlightSeconds).Ease(Ease::InOutSine).OnComplete({this, arrive});
}

void View::FillMeter() {
    const auto state = CurrentState();
    if (state->NewMapStepReached && filling.orbs == filling.required)
        filling = {0, state->RequiredPurpleOrbsInCurrentStep, state->MapSteps};
    ShowMeter(++filling.orbs, filling.required, filling.step);
    meterAnimator->SetTrigger("Collect");
    scale.PlayNext();
    if (filling.orbs == filling.required) AudioUtils::PlayAudioClip(GameSettings().NileSpellMeterFilledSoundId());
}

void View::StartSpin() {
    if (IsInFreeGame()) freeGameDoorAnimator->SetBoolIfActive("IsOpen", false);
    orbsBeforeSpin = CurrentState()->AccumulatedPurpleOrbsInCurrentStep;
    Base::StartSpin();
}

void View::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    ReadFillers();
    Base::OnSpinResultReadyEvent(event);
}

void View::PreOnAllReelsStopped() {
    const List<Cell> orbs = IsRespin() ? List<Cell>() : Rules::CellText::Read(Record()->PurpleOrbsInRegularSpin);
    if (!orbs.IsEmpty()) {
        Start(AnimateAccumulation(orbs, true, Hold("the purple orbs", {this, [this] { Base::PreOnAllReelsStopped(); }})));
        return;
    }
    if (IsInStandardGame() && !IsRespin()) UpdateMeter();
    if (IsInFreeGame() && ActiveController()->AllWinnings() > 0) freeGameDoorAnimator->SetBool("IsOpen", true);
    Base::PreOnAllReelsStopped();
}

// If this spin has reached a new step on the map, the player first chooses between respins and free games. `Base` would start the respins
// at once.
void View::OnResultRenderCompleted() {
    if (IsRespin() || !CurrentState()->NewMapStepReached) return Base::OnResultRenderCompleted();
    BaseSlotsMachineView::OnResultRenderCompleted();
    std::exchange(onResultsShown, {})();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    const auto logic = Cast<NileSpellBaseGameLogicController>(ActiveController());
    if (!logic || !logic->HaveRespinsPaid()) BaseSlotsMachineView::RecordSpinResultAnalytics(featureGameType);
}

// Shows on the respin grid the symbols that the reels have shown. Respins that the player has chosen on the map start without any orbs, so
// these are replaced by other symbols.
void View::MatchSymbolsForRespin() {
    Base::MatchSymbolsForRespin();
    if (!BaseLogic().AreRespinsChosen()) return;
    for (const auto& cell : IndependentReelsList())
        if (cell->DisplayedSymbol()->IsRespinSymbol()) cell->MatchSymbol(GetRandomNonRespinSymbolId());
}

void View::SwapBaseGameSymbolsOnRespinEnd() {
    Base::SwapBaseGameSymbolsOnRespinEnd();
    if (!Record()->IsProgUpgraded) return;
    for (const auto& view : ResultSymbols<NileSpellReelSymbolView>(ColumnReels()))
        if (view->IsRespinSymbol()) view->ToggleAnimation(true);
}

void View::EndRespinGame() {
    List<Cell> orbs;
    for (const auto& cell : IndependentReelsList())
        if (cell->DisplayedSymbolId() == GameSettings().NileSpellProg2SymbolId()) orbs.Add(Grid::PlaceOf(*cell));
    const auto done = Hold("the purple orbs of the respins", {});
    Base::EndRespinGame();
    if (orbs.IsEmpty()) done();
    else Start(AnimateAccumulation(orbs, false, done));
}

// Drops the map over the reels. When it is down, and the results behind it have been shown, the player chooses between free games and
// respins.
void View::StartMapStep(bool haveResultsToCome) {
    onFeatureChosen = Hold("the choice on the map", {this, &View::StartChosenFeature}, Waits::ForPlayer);
    const auto onShown = Join(haveResultsToCome ? 2 : 1, {this, [this] { WhenInSight(this, {this, &View::OpenChoice}); }});
    if (haveResultsToCome) onResultsShown = onShown;
    map->RollDown(MapStepsParam(), onShown);
}

void View::OpenChoice() {
    if (MapStepsParam() < NileSpellMapSteps::Count()) return ShowChoice();
    CallOutView::Of(*this)->Tell(GetLocalizedString("NileSpellLastTemple"), {this, &View::ShowChoice}, &map->OwnerSceneObject());
}

void View::ShowChoice() {
    const auto choose = [this](bool isFreeGame) {
        isFreeGameSelected = isFreeGame;
        std::exchange(onFeatureChosen, {})();
    };
    bonusSelectionView->StartView(NileSpellMapSteps::KindOf(MapStepsParam() - 1), {map.Get(), &NileSpellMapView::RollUp}, {this, choose});
}

void View::CloseChoice() {
    bonusSelectionView->Close();
    map->RollUp();
}

void View::StartChosenFeature() {
    if (isFreeGameSelected) {
        AudioUtils::PlayAudioClip(GameSettings().WinStreakFeatureBell1SoundId());
        StartFreeGameSequence();
    } else {
        BaseLogic().ChooseRespins();
        Base::OnResultRenderCompleted();
    }
}

void View::SwitchToFeatureEnded() {
    isFreeGameSelected = false;
    Base::SwitchToFeatureEnded();
}

// If the player still has to choose between free games and respins, shows him the choice again.
void View::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto record = Cast<NileSpellSlotDataSTO>(reply->CurrentGameSTO);
    if (!record || !record->OffersChoice()) return Base::ResumeGameSession(reply);
    Replay(record);
    BaseLogic().ForgetCells();
    ShowLastFace(*this);
    StartBaseGameAudio();
    ApplyMode(MachineMode::Base);
    // shows again what the last respin has paid, as the game may have been closed before the player saw it
    ResultsRenderer()->SetWinsTextTo(record->IsRespin ? record->AllWinnings() : 0);
    onFeatureChosen = Hold("the choice on the map", {this, &View::StartChosenFeature}, Waits::ForPlayer);
    OpenChoice();
}

}
