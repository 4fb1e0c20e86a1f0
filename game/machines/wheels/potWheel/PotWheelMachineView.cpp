#include "game/machines/wheels/potWheel/PotWheelMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/DimmableSymbolView.h"
#include "game/machines/wheels/WheelSteps.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "game/slots/sequences/RisingNumber.h"

namespace Com::Velquor::Corvane {

// A reel that dims all symbols except pots in the free game that collects pots.
class PotWheelReelView : public BaseReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const auto view = Cast<DimmableSymbolView>(Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap));
        if (view) view->ToggleSymbolDimmer(Cast<PotWheelMachineView>(OwnerMachineView())->DimmedDimableSymbols());
        return view;
    }

    FIELDS(PotWheelReelView, BaseReelView)
};

// The free game's opening message. It also shows which of the three free games was won.
class PotWheelFreeIntroSequence : public BaseFreeGameIntroSequenceView {
protected:
    void ExecuteMessageStepAdditionalLogic() override {
        const PotWheelFeatureType feature = Cast<PotWheelMachineView>(OwnerMachineView())->Feature();
        swiftPotContainer->SetActive(feature == PotWheelFeatureType::SwiftPot);
        wildXContainer->SetActive(feature == PotWheelFeatureType::WildX);
        superWheelContainer->SetActive(feature == PotWheelFeatureType::SuperWheel);
    }

private:
    Ref<SceneObject> swiftPotContainer, wildXContainer, superWheelContainer;

    FIELDS(PotWheelFreeIntroSequence, BaseFreeGameIntroSequenceView, swiftPotContainer, wildXContainer, superWheelContainer)
};

COMPONENT(PotWheelReelView)
COMPONENT(PotWheelFreeIntroSequence)
COMPONENT(PotWheelPanel)
COMPONENT(PotWheelResultsRenderer)

namespace {

constexpr double WedgePauseSeconds = 1; // before the wheel is announced, and before and while its coins are counted
constexpr double LightsOnResumeSeconds = 0.1;

}

void PotWheelPanel::Toggle(bool isVisible) {
    ToggleVisibility(isVisible);
    animator->SetBoolIfActive("Appear", isVisible);
}

void PotWheelPanel::Open(std::int64_t value, std::int64_t winnings) {
    ShowValue(value);
    bonusWin.Bind(bonusWinText, CountForm::Separators);
    bonusWin.Set(winnings);
}

void PotWheelPanel::ShowValue(std::int64_t value) { valueText->SetText(FormatCount(value)); }
void PotWheelPanel::CountTo(std::int64_t winnings) { bonusWin.CountTo(winnings, 1); }

void PotWheelResultsRenderer::ExecuteHighlightAllWinningSymbols() {
    if (!Machine().IsInFreeGame() || Machine().Feature() != PotWheelFeatureType::SwiftPot) return Base::ExecuteHighlightAllWinningSymbols();
    // In the free game with pots, only the last spin pays. Before its win is counted, a message says how many pots there are.
    if (HasWins()) {
        const int pots = StickyMap(Machine().Reels()).Cells().Count();
        int cells = 0;
        for (const auto& reel : Machine().Reels()) cells += reel->NumberOfDisplayedSymbols();
        CallOutView::Of(Machine())->TellAfterALook(Format(GetLocalizedString(pots == cells ? "PotWheelAllPots" : "PotWheelPots"), pots));
    }
    Advance();
}

void PotWheelResultsRenderer::ExecuteMatchesWins() {
    Machine().CountBonusWin();
    Base::ExecuteMatchesWins();
}

void PotWheelMachineView::OnPopulate() {
    Base::OnPopulate();
    traits = CreateTraits();
    for (const auto* group : {&topLightSetAnimators, &reelDividerAnimators})
        lights.Add(*group, Lights::StateNames, Lights::Reach::OnlyActive);
    wheelView->Populate(Title(), traits.wedges, traits.wheelSounds);
    SetMachineState(MachineStates::Idle);
}

void PotWheelMachineView::ShowMode(MachineMode mode) {
    const bool isFree = mode == MachineMode::Free;
    const auto [ofFeature, value] = Panel();
    for (const auto& panel : {wildXInfo, maxWheelInfo}) panel->Toggle(isFree && panel == ofFeature);
    if (isFree && ofFeature) ofFeature->Open(value, Data()->AccumulatedWinnings);
    dimmedDimableSymbols = isFree && Feature() == PotWheelFeatureType::SwiftPot;
    swiftPotInfo->SetActive(dimmedDimableSymbols);
    if (isFree) return;

    for (const auto& reel : Reels())
        for (const auto& view : reel->CurrentDisplayedSymbolsList()) Cast<DimmableSymbolView>(view)->ToggleSymbolDimmer(false);
    ResetWheel();
    ToggleWheelLights(true);
    SetMachineVisual("IsIdle");
    lights.Show(MachineStates::Idle);
}

void PotWheelMachineView::SetMachineVisual(const std::string& trigger) {
    for (const auto& animator : {machineBorderAnimator, machineBackgroundAnimator, reelBorderAnimator, reelBackgroundAnimator}) {
        animator->ResetAllTriggers();
        animator->SetTriggerIfActive(trigger);
    }
}

void PotWheelMachineView::UpdateMachineVisual() {
    switch (Feature()) {
    case PotWheelFeatureType::Cash: return SetMachineVisual("IsDollar");
    case PotWheelFeatureType::SwiftPot: return SetMachineVisual("IsSwiftPot");
    case PotWheelFeatureType::WildX: return SetMachineVisual("IsWild");
    case PotWheelFeatureType::SuperWheel: return SetMachineVisual(traits.superWheelLook);
    default: return;
    }
}

void PotWheelMachineView::ToggleWheelLights(bool isResting) {
    wheelLightSkeleton->Play(isResting ? "animation" : "idle", {}, {}, true);
    wheelSpokesSkeleton->Play(isResting ? "spoke_animation" : "idle", {}, {}, true);
}

void PotWheelMachineView::ResetWheel() {
    wheelView->Reset();
    wheelWedgeSelectionSkeleton->Play("Idle", {}, {}, true);
}

void PotWheelMachineView::HighlightSymbols(const char* symbolSetting, bool isOn) {
    const std::string id = OwnSetting(symbolSetting);
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->CurrentResultSymbols().Count(); ++row)
            if (const auto symbol = reel->GetSymbolView(row); symbol->SymbolId() == id) {
                symbol->ToggleAnimation(isOn);
                if (IsInFreeGame()) symbol->ToggleHighlight(isOn);
            }
}

bool PotWheelMachineView::IsFeatureSpecificInnerWheel() const { return IsInFreeGame() && Panel().first; }

void PotWheelMachineView::StartSpin() {
    wheelView->ResetWedgesState();
    lights.Show(MachineStates::Spin);
    SetMachineState(MachineStates::Spin);
    isInnerRingTurning = IsFeatureSpecificInnerWheel();
    if (isInnerRingTurning) wheelView->StartFeatureSpecificInnerWheel(Feature(), {this, &PotWheelMachineView::OnFeatureInnerWheelStopped});
    Base::StartSpin();
}

void PotWheelMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    if (!isInnerRingTurning) return Base::OnSpinResultReadyEvent(event);
    stopReels = Hold("the inner ring", {this, [this, event] { Base::OnSpinResultReadyEvent(event); }});
    wheelView->UpdateInnerWedgeVo(Record()->InnerWheelWedgeVoId);
}

void PotWheelMachineView::OnFeatureInnerWheelStopped() {
    isInnerRingTurning = false;
    // Leaves out the free spins that this spin has won, as they are announced only after the reels have stopped.
    const int extraSpins = Feature() == PotWheelFeatureType::WildX ? Data()->NumberOfExtraFreeSpins : 0;
    if (const auto [panel, value] = Panel(); panel) panel->ShowValue(value - extraSpins);
    std::exchange(stopReels, nullptr)();
}

void PotWheelMachineView::OnAdditionalGamesSequenceComplete() {
    if (const auto [panel, value] = Panel(); panel) panel->ShowValue(value);
    Base::OnAdditionalGamesSequenceComplete();
}

// First lets the new pots on this reel stick. After the last reel, the base function shows the result, which needs them.
void PotWheelMachineView::OnReelStopped(Ref<BaseReelView> reel) {
    if (dimmedDimableSymbols && Feature() == PotWheelFeatureType::SwiftPot)
        StickPots(Rules::CellText::Write(
            Rules::CellText::Read(Record()->NewStickyMap).Where([&](Cell cell) { return cell.col == reel->ReelNumber(); })));
    Base::OnReelStopped(reel);
}

void PotWheelMachineView::OnAllReelsStopped() {
    const auto data = Record();
    const bool isWheelTriggered = !data->FeatureWheelWedgeVoId.empty();
    if (isWheelTriggered || !data->ProgressiveVoId.empty() || data->AccumulatedWinnings > 0) lights.Show(MachineStates::Win);
    SetMachineState(data->MatchesWins > 0 ? MachineStates::Win : MachineStates::Idle);
    if (IsInFreeGame() && data->TotalAdditionalPay > 0)
        HighlightSymbols(Feature() == PotWheelFeatureType::SwiftPot ? "SwiftPotSymbolId" : "MaxWheelSymbolId", true);
    if (!IsInStandardGame() || !isWheelTriggered || !ShowWheel(true)) Base::OnAllReelsStopped();
}

void PotWheelMachineView::CountBonusWin() const {
    if (IsFeatureSpecificInnerWheel()) Panel().first->CountTo(Data()->AccumulatedWinnings);
}

void PotWheelMachineView::OnResultRenderCompleted() {
    lights.Show(MachineStates::Idle);
    Base::OnResultRenderCompleted();
}

void PotWheelMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    const bool isFeature = IsInFreeGame() || (!IsFreeGameTriggered() && Feature() == PotWheelFeatureType::Cash);
    Base::RecordSpinResultAnalytics(isFeature ? std::string(NameOf(Feature())) : featureGameType);
}

bool PotWheelMachineView::ShowWheel(bool isAnnounced) {
    const auto data = Record();
    if (!wheelView->CanShow(*data)) {
        GameEngine::LogError("The wheel of [{0}] has no wedges [{1}] and [{2}]", Title(), data->FeatureWheelWedgeVoId,
                             data->InnerWheelWedgeVoId);
        return false;
    }
    Start(TurnWheel(isAnnounced, Hold("the wheel", {this, [this] { Base::OnAllReelsStopped(); }})));
    return true;
}

Routine PotWheelMachineView::TurnWheel(bool isAnnounced, Delegate<void()> showResults) {
    Answer<> announced, stopped;
    if (isAnnounced) {
        ResultsRenderer()->CelebrateFeature();
        AudioUtils::PlayAudioClip(traits.landingSound);
        co_await Seconds{WedgePauseSeconds};
        reelBackgroundAnimator->SetTriggerIfActive("IsBase");
        wheelIntroView->Tell(this, 0, announced);
        co_await announced;
    }

    HighlightSymbols("MaxWheelSymbolId", false);
    ToggleWheelLights(false);
    wheelStage->SetBool("IsForward", true);
    const auto onOuterStopped = [this] {
        wheelWedgeSelectionSkeleton->Play("Half", {}, {}, true);
        UpdateMachineVisual();
    };
    wheelView->StartFeatureWheel(*Record(), {this, onOuterStopped}, stopped);
    co_await stopped;
    wheelWedgeSelectionSkeleton->Play("Full", {}, {}, true);

    const bool isCash = Feature() == PotWheelFeatureType::Cash;
    if (isCash) {
        RisingNumber::Prepare(prizeText, Data()->TotalAdditionalPay);
        prizeSpoils->Tell(this, Data()->AllWinnings());
        prizeAnimator->OwnerSceneObject().SetActive(true);
        co_await Seconds{WedgePauseSeconds};
    }
    OnWheelSequenceComplete();
    wheelStage->SetBool("IsForward", false);
    if (!isCash) {
        showResults();
        co_return;
    }
    prizeAnimator->SetTrigger("Dismiss");
    CountToldPrize(*this, Data()->AllWinnings(), WedgePauseSeconds);
    Cast<WheelResultsRenderer>(ResultsRenderer())->CheckMatchWinLine();
    ResetWheel();
    co_await Seconds{WedgePauseSeconds};
    ToggleWheelLights(true);
    SetMachineVisual("IsIdle");
    showResults();
}

std::pair<Ref<PotWheelPanel>, std::int64_t> PotWheelMachineView::Panel() const {
    if (Feature() == PotWheelFeatureType::WildX) return {wildXInfo, Data()->NumberOfFreeSpins};
    if (Feature() == PotWheelFeatureType::SuperWheel) return {maxWheelInfo, Record()->CurrentMaxWheelValue};
    return {};
}

void PotWheelMachineView::StickPots(const std::string& cells) {
    const StickyMap pots(Reels());
    const SymbolViews fresh = pots.Stick(cells, OwnSetting("SwiftPotSymbolId"));
    for (const auto& pot : fresh) pot->OwnerSceneObject().Get<Animator>()->SetTrigger("Stick");
    if (!fresh.IsEmpty()) AudioUtils::PlayAudioClip("potWheelStickSound");
    potsText->SetText(ToText(pots.Cells().Count()));
}

void PotWheelMachineView::OnFreeGamesSequenceComplete() {
    if (Panel().first) {
        for (const auto& animator : {machineBorderAnimator, reelBorderAnimator, reelBackgroundAnimator})
            animator->SetTriggerIfActive("IsRainbow");
    } else if (Feature() == PotWheelFeatureType::SwiftPot) {
        StickPots(IsResuming() ? Record()->StickyMap : Record()->NewStickyMap);
    }
    Base::OnFreeGamesSequenceComplete();
}

void PotWheelMachineView::SwitchToStandardGame() {
    StickyMap(Reels()).Release();
    Base::SwitchToStandardGame();
    ToggleAllSymbolsAnimations(false);
}

// Goes on with an interrupted game. Shows the wheel as it had stopped. Its inner ring turns again in the next free spin.
void PotWheelMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    wheelView->UpdateFeatureWheelOnResume(*Cast<PotWheelSlotDataSTO>(reply->CurrentGameSTO));
    Base::ResumeGameSession(reply);
    CallAfter(LightsOnResumeSeconds, {this, [this] {
                                          wheelWedgeSelectionSkeleton->Play("Full", {}, {}, true);
                                          ToggleWheelLights(false);
                                      }});
    UpdateMachineVisual();
}

}
