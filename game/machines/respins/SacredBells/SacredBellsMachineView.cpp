#include "engine/animation/Skeleton.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/SacredBells/SacredBellsSettings.h"
#include "game/machines/respins/SacredBells/SacredBellsViews.h"
#include "game/slots/blocks/PerBet.h"

namespace Com::Velquor::Corvane::SacredBells {

COMPONENT(SacredBellsMachineView)

namespace {

using View = SacredBellsMachineView;
using Constants = SacredBellsConstants;

constexpr float FlightSeconds = 0.5f, BoosterSeconds = 1, UpgradeSeconds = 2;

}

// Set-up

void View::OnPopulate() {
    Base::OnPopulate();
    RefreshAccumulators();
    ToggleRespinLook(false);
}

void View::PopulateIndependentReels() {
    if (grid.IsBuilt()) return;
    Base::PopulateIndependentReels();
    AddGrid(List<int>::Filled(ColumnReels().Count(), RespinLogicController()->FixedNumberOfRows()), additionalIndependentReelsContainer,
            "SingleReelContainerAdd");
}

void View::ToggleRespinLook(bool isOn) {
    for (const auto& part : {accumulatorsContainer, lineBadge, infoContainer}) part->SetActive(!isOn);
    respinCounterContainer->SetActive(isOn && NumberOfGrids() == 1);
    additionalIndependentReelsContainer->SetActive(isOn && NumberOfGrids() > 1);
}

// The meters

Ref<SacredBellsAccumulatorView> View::GetAccumulatorByType(std::string_view feature) const {
    const List<std::string_view> features = {Constants::EXTRA_SPIN_FEATURE_NAME, Constants::ULTRA_FEATURE_NAME,
                                             Constants::DOUBLE_FEATURE_NAME};
    return accumulators.At(features.IndexOf(feature));
}

// Those that have started respins stay as they were until these have ended.
void View::RefreshAccumulators() {
    const auto state = PerBet::Find(Record()->StateMap.SABState, *ActiveController());
    if (state->FeaturesList.IsEmpty())
        for (const auto& meter : accumulators) meter->ResetAccumulator();
    if (Record()->IsRespinTriggered) return;
    for (const auto& feature : state->FeaturesList)
        if (const auto meter = feature ? GetAccumulatorByType(feature->Name) : nullptr) meter->RefreshAccumulator(*feature);
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    RefreshAccumulators();
}

void View::ExecuteAccumulatorAnimation() {
    const auto finish = [this] {
        RefreshAccumulators();
        Base::PreOnAllReelsStopped();
    };
    const Delegate<void()> goOn = Hold("the ringing bells", {this, finish});
    accumulationSequence.Restart();
    accumulationSequence.AppendCallback({this, [this] { UnDimAllReels(); }});
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row) {
            const auto bell = Cast<SacredBellsReelSymbolView>(reel->CurrentResultSymbols()[row]);
            const auto info = Record()->GetBaseGameRespinSymbolInfo(reel->ReelNumber(), row);
            if (bell && info && bell->IsRespinSymbol() && GetAccumulatorByType(info->Type)) AppendBell(bell, *info);
        }
    accumulationSequence.AppendCallback(goOn);
}

void View::AppendBell(const Ref<SacredBellsReelSymbolView>& bell, const SacredBellsBaseGameRespinSymbolInfo& info) {
    const auto meter = GetAccumulatorByType(info.Type);
    const auto reveal = [=, this, type = info.Type, value = info.Value] {
        bell->SetDisplayedRespinSymbolValue(ToText(value));
        bell->ToggleValueText(true);
        bell->ToggleFeatureSymbol(true, type);
        bell->ToggleAnimation(false);
        collectionFx->SetActive(false);
        collectionFx->SetWorldPosition(bell->ValueTextTransform().WorldPosition());
        collectionFx->SetActive(true);
        AudioUtils::PlayAudioClip(GameSettings().SacredBellsAccProgressSoundId());
        Tween::MoveWorld(collectionFx, meter->CollectionTarget()->WorldPosition(), FlightSeconds);
    };
    const auto arrive = [=, this] {
        meter->PlaySkeletonAnimation();
        collectionFx->SetActive(false);
        meter->IncrementAccumulatorVisual();
        NoteProgress();
    };
    accumulationSequence.AppendCallback({this, [] { AudioUtils::PlayAudioClip(GameSettings().SacredBellsCorRevealSoundId()); }});
    accumulationSequence.AppendInterval(0.5f);
    accumulationSequence.AppendCallback({this, [bell] { bell->ToggleAnimation(true); }});
    accumulationSequence.AppendInterval(1);
    accumulationSequence.AppendCallback({this, reveal});
    accumulationSequence.AppendInterval(FlightSeconds);
    accumulationSequence.AppendCallback({this, arrive});
    accumulationSequence.AppendInterval(0.5f);
}

// A spin

void View::PreOnAllReelsStopped() {
    const auto data = Record();
    if (!data->IsRespin && !data->BaseGameRespinSymbols.IsEmpty()) return ExecuteAccumulatorAnimation();
    if (data->HasBooster) {
        upgradeSequence.Restart();
        upgradeSequence.AppendCallback({this, &View::ExecuteMachineBoosterAnimation});
        upgradeSequence.AppendInterval(BoosterSeconds);
    }
    if (data->IsRespin && !(data->Raises(0).IsEmpty() && data->Raises(1).IsEmpty())) ExecuteUpgradeAnimation();
    else Base::PreOnAllReelsStopped();
}

void View::OnAllReelsStopped() {
    if (IsRespin()) ShowRespinsLeft(TotalNumOfRespins());
    Base::OnAllReelsStopped();
}

void View::OnResultRenderCompleted() {
    RefreshAccumulators();
    Base::OnResultRenderCompleted();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    Base::RecordSpinResultAnalytics(IsRespin() ? "Respins" : featureGameType);
}

// The booster

void View::ExecuteMachineBoosterAnimation() {
    boosterSequence.Restart();
    AudioUtils::PlayAudioClip(GameSettings().SacredBellsMachineBoosterSoundId());
    for (int number = 0; number < NumberOfGrids(); ++number) {
        if (areRespinsComplete[number]) continue;
        areRespinsComplete[number] = Record()->RespinsLeft(number) < 1;
        GridView(number)->ToggleBooster(true);
    }
    boosterSequence.AppendInterval(BoosterSeconds);
    boosterSequence.AppendCallback({this, [this] {
                                        for (int number = 0; number < NumberOfGrids(); ++number) GridView(number)->ToggleBooster(false);
                                    }});
}

void View::ForEachRaise(const std::function<void(const Ref<BaseRespinIndependentReelView>&, std::int64_t)>& action) const {
    for (int number = 0; number < NumberOfGrids(); ++number)
        for (const auto& raise : Record()->Raises(number)) {
            const auto cell = CellsOf(number).At(raise.cell);
            if (const auto info = cell && cell->IsRespinSymbol() ? cell->GetCurrentSymbolInfo() : nullptr) action(cell, info->Value);
        }
}

void View::ExecuteUpgradeAnimation() {
    const Delegate<void()> goOn = Hold("the rising values", {this, [this] { Base::PreOnAllReelsStopped(); }});
    ForEachRaise([&](const auto& cell, std::int64_t value) {
        const auto light = [=, this] {
            NoteProgress();
            AudioUtils::PlayAudioClip(GameSettings().SacredBellsCorUpgradeSoundId());
            upgradeVfx->SetParentAndResetTransform(&cell->OwnerSceneObject());
            upgradeVfx->SetActive(true);
        };
        const auto raise = [=, this] {
            upgradeVfx->SetActive(false);
            cell->DisplayedSymbol()->SetDisplayedRespinSymbolValue(ToText(value));
        };
        upgradeSequence.AppendCallback({this, light});
        upgradeSequence.AppendInterval(UpgradeSeconds);
        upgradeSequence.AppendCallback({this, raise});
    });
    upgradeSequence.AppendCallback(goOn);
}

// The respins

void View::SwitchRespinSymbolAnimation(const char* animation) {
    if (const auto film = GetOffScreenAnimationSceneObject(GameSettings().SacredBellsRespinSymbolId()))
        film->Get<Skeleton>()->SetAnimation(0, animation, true);
}

void View::MatchSymbolsForRespin() {
    Base::MatchSymbolsForRespin();
    SwitchRespinSymbolAnimation(Constants::RESPIN_SYMBOL_VFX_ALIVE_ANIM);
}

// A counter that would fall below 0 keeps what it says.
void View::ShowRespinsLeft(int left) {
    const int started = TotalNumOfRespins() - left;
    for (int number = 0; number < NumberOfGrids(); ++number)
        if (const int own = Record()->RespinsLeft(number) - started; own >= 0) GridView(number)->ShowRespinsLeft(own);
}

Ref<SceneObject> View::CollectionTarget() const {
    return NumberOfGrids() > 1 ? Ref(&GridView(collectedGrid)->RespinCounterText()->OwnerSceneObject()) : collectionTarget;
}

void View::StartRespinGame() {
    PreStartRespinGame();
    collectedGrid = 0;
    areRespinsComplete = {};
    if (NumberOfGrids() > 1) grid.Grow(ExtraGrid(0).Cells());
    ToggleRespinLook(true);
    ToggleDoubleMachine(NumberOfGrids() > 1);
    const List<Ref<SceneObject>> containers = {independentReelsContainer, additionalIndependentReelsContainer};
    for (int number = 0; number < NumberOfGrids(); ++number)
        GridView(number)->Open(containers[number], Record()->RespinWinPercentage, Record()->FullGridPrize);
    ShowRespinsLeft(TotalNumOfRespins());
    if (IsResuming())
        ForEachRaise([](const auto& cell, std::int64_t value) { cell->DisplayedSymbol()->SetDisplayedRespinSymbolValue(ToText(value)); });
    StartFirstRespin();
}

void View::SwapBaseGameSymbolsOnRespinEnd() {
    Base::SwapBaseGameSymbolsOnRespinEnd();
    for (const auto& cell : ExtraGrid(0).Cells()) {
        cell->DisplayedSymbol()->ResetProgValueAlpha();
        cell->DisplayedSymbol()->ToggleAnimation(false);
    }
}

void View::EndRespinGame() {
    collectedGrid = 0;
    RefreshAccumulators();
    ToggleRespinLook(false);
    SwitchRespinSymbolAnimation(Constants::RESPIN_SYMBOL_VFX_TRANSFORM_ANIM);
    Base::EndRespinGame();
}

void View::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto record = Cast<SacredBellsSlotDataSTO>(reply->CurrentGameSTO);
    ToggleSingleMachine(!record->HasDoubleMachines);
    ToggleDoubleMachine(record->HasDoubleMachines);
    // The first grid may have ended before the second.
    if (record->RespinsLeft(0) > 0 || record->RespinsLeft(1) == 0) return Base::ResumeGameSession(reply);
    isHyperBonusActive = record->ResumeHyperBonus;
    ResumeRespins(record);
}

}
