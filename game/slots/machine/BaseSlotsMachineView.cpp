#include "engine/core/values/Random.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/OnPointerTrigger.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/screens/UIEvents.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/social/SocialContract.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/bottombar/TurboButtonView.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "game/slots/machine/EntryPopups.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseSlotsMachineView)

using View = BaseSlotsMachineView;

bool BaseSlotsMachineView::IsValidComponent() {
    const Ref<SceneObject> screen = OwnerSceneObject().Parent();
    if (!bottomBarView && screen && screen->GetInChildren<Corvane::BottomBarView>(Search::IncludeInactive)) {
        GameEngine::LogError("BaseSlotsMachineView should not contain a BottomBarView instance");
        return false;
    }
    return Base::IsValidComponent() && (!HasOwnBar() || Controls().spinButton) && (infoScreenView || !PopulateInfoScreenOnLoad()) &&
           (!HasHyperBonus() || (hyperBonusContainer && hyperBonusButton && hyperBonusPopupView)) &&
           (isBaseGameOnly || (freeGamesSequenceView && featureCompleteSequenceView));
}

void BaseSlotsMachineView::OnComponentReady() {
    holds.onFreed = {&haste, &Haste::End};
    InstantiateWinMessage();
    InstantiateBottomBar();
    if (infoScreenView) infoScreenView->Hide();
    ResultsRenderer()->Hide();
    SetupSpinButtonTexts();
    SceneObject& spinButton = SpinButton()->OwnerSceneObject();
    spinButton.Add<OnPointerTrigger>()->AddOnPointerListener({this, &View::OnSpinButtonPointerChange});
    spinButton.Add<OnClickHoldTrigger>()->AddOnHoldListener(GameSettings().AutoSpinHoldTimeMS(), {this, &View::OnSpinButtonHoldTrigger});
    if (const auto selector = AutoSpinSelector()) {
        selector->Populate();
        ToggleAutoSpinSelector(false);
    }
    Listen();
    for (const auto& sequence : {freeGamesSequenceView, bonusGamesSequenceView, featureCompleteSequenceView,
                                 additionalFreeSpinsSequenceView, additionalBonusSpinsSequenceView})
        if (sequence) sequence->Hide();
}

void BaseSlotsMachineView::OnComponentDestroyed() {
    holds.Abandon();
    hangWatch.End();
    haste.End();
    offScreenAnimations.Clear();
}

void BaseSlotsMachineView::Listen() {
    // The game controller listens to this event, too, and then sends the request for the spin. With `Priority::High`, the reels start
    // before that.
    GameEngine::AddEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &View::OnStartSpinRequestSuccessEvent},
                                 Priority::High);
    GameEngine::AddEventListener(SlotsControllerEvent::OnSpinResultReady, {this, &View::OnSpinResultReadyEvent});
    GameEngine::AddEventListener(SlotsControllerEvent::OnTournamentRankUp, {this, &View::OnTournamentRankUp});
    GameEngine::AddEventListener(SlotsViewEvent::OnAutoSpinSeleced, {this, &View::OnAutoSpinSelecedEvent});
    GameEngine::AddEventListener(SlotsViewEvent::OnSpinTimeout, {this, &View::OnSpinTimeoutEvent});
    GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, &View::TryShowRequiredPopups});
    GameEngine::AddEventListener(BackendGatewayErrorHandler::OnBlockGameEvent, {this, &View::RemoveUiElementClosedEvent});
    GameEngine::AddEventListener(SocialEvents::OnFacebookIncentivePopupClose, {this, &View::OnFacebookIncentiveReceived});
}

void BaseSlotsMachineView::InstantiateWinMessage() {
    winMessageParent->RemoveAllChildren();
    winMessageView = winMessageTemplate->Instantiate<BaseWinMessageView>(winMessageParent);
    winMessageView->Populate(this);
    winMessageView->Hide();
}

void BaseSlotsMachineView::InstantiateBottomBar() {
    if (HasOwnBar()) return;
    bottomBarParent->RemoveAllChildren();
    bottomBarView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<Corvane::BottomBarView>(BottomBarAssetId());
    bottomBarView->OwnerSceneObject().SetParent(bottomBarParent, false);
    ToggleFreeGamesContainer(false);
}

std::string BaseSlotsMachineView::BottomBarAssetId() const {
    const auto& settings = GameSettings();
    return isVertical ? settings.DefaultVerticalSlotsBottomBarTemplate() : settings.DefaultSlotsBottomBarTemplate();
}

void BaseSlotsMachineView::SetupSpinButtonTexts() {
    SpinButtonText()->SetText(GetLocalizedString("SpinButtonLabel"));
    SpinButtonSubText()->SetText(GetLocalizedString("HoldForAutoSpinLabel"));
}

void BaseSlotsMachineView::Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGameLogicController,
                                    Ref<BaseFreeGameLogicController> freeGameSlotLogicController,
                                    Ref<BaseBonusGameLogicController> bonusGameSlotLogicController) {
    ownerHomeView = homeView;
    baseLogic = baseGameLogicController;
    freeLogic = freeGameSlotLogicController;
    bonusLogic = bonusGameSlotLogicController;
    SetActiveController(baseLogic);
    OnPopulate();
    ApplyMode(MachineMode::Base);
}

void BaseSlotsMachineView::OnPopulate() {
    PopulateHyperBonus();
    for (const auto& object : visibleOnPopulate)
        if (object) object->SetActive(true);
    for (const auto& object : invisibleOnPopulate)
        if (object) object->SetActive(false);
    PopulateReels();
    PopulateInfoScreen();
    PopulateBettingView();
    ResultsRenderer()->Populate(this);
    if (const auto& jackpots = ProgressivesView()) {
        jackpots->Show();
        jackpots->Populate({ActiveSlotsConfigVO()->Id, ActiveController()->CurrentSpinBetMultiplier(), this});
    }
    PopulateBottomBar();
    GameEngine::AddEventListener(BaseUIElementEvent::OnClosed, {this, &View::OnUIElementClosed});
}

void BaseSlotsMachineView::ShowBaseMachineOnGameStart() {
    if (!startTrigger.empty()) homeViewAnimator->SetTrigger(startTrigger);
}

void BaseSlotsMachineView::PopulateReels() { SetReels(CreateReels(*baseLogic, reelsContainer)); }

ReelViews BaseSlotsMachineView::CreateReels(const BaseSlotsLogicController& logic, Ref<SceneObject> parent) {
    const SlotsConfigVO& config = *logic.SlotsConfigVO();
    const bool hasStartFaces = !NonWinIndecisGroups().IsEmpty();
    return CreateReels(config.ReelsVOs(), hasStartFaces ? logic.GetPositionReelsSymbols(config.ReelSetsVOs().First()->Id) : ReelStrips(),
                       std::move(parent));
}

ReelViews BaseSlotsMachineView::CreateReels(const List<Ptr<SlotReelVO>>& rows, const ReelStrips& strips, Ref<SceneObject> parent,
                                            const std::string& templateId) {
    const List<int> start = GetNonWinGroup();
    ReelViews made;
    for (const Ptr<SlotReelVO>& row : rows) {
        const int number = made.Count();
        const auto reel = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseReelView>(
            templateId.empty() ? row->ReelTemplateId : templateId);
        SceneObject& object = reel->OwnerSceneObject();
        object.SetName(Format("{0}_{1}", object.Name(), number));
        object.SetParentAndResetTransform(parent);
        if (strips.HasIndex(number)) reel->Populate(number, row, this, start.At(number, -1), strips[number]);
        else reel->Populate(number, row, this);
        made.Add(reel);
    }
    return made;
}

List<List<int>> BaseSlotsMachineView::NonWinIndecisGroups() const {
    const std::string faces = OwnSetting("StartFaces");
    return faces.empty() ? List<List<int>>() : *FromJson<List<List<int>>>(faces);
}

List<int> BaseSlotsMachineView::GetNonWinGroup() const {
    const List<List<int>> groups = NonWinIndecisGroups();
    return groups.IsEmpty() ? List<int>() : Random::Shared().Pick(groups);
}

void BaseSlotsMachineView::PopulateInfoScreen() {
    if (!infoScreenView) return;
    infoScreenView->Show();
    if (PopulateInfoScreenOnLoad()) infoScreenView->Populate(ActiveSlotsConfigVO()->Id, ownerHomeView, ActiveController()->MinBet());
    infoScreenView->Hide();
    InfoButton()->OnClick().Add({this, &View::OnInfoButtonClick});
}

void BaseSlotsMachineView::OnInfoButtonClick() {
    infoScreenView->Show();
    AudioUtils::PlayInfoScreenButtonSound();
}

void BaseSlotsMachineView::PopulateBettingView() {
    BettingView()->Populate(this, ActiveSlotsConfigVO(), ActiveController()->CurrentSpinBetMultiplier(),
                            {this, [this] { return ActiveController()->MinBet(); }}, 0, 0, IsPlayerLevelCheckEnabledForBetLevels());
    BettingView()->AddBettingChangeCallback({this, &View::OnBettingChanged});
    BettingView()->ToggleActive(false); // until CanBet is true
}

void BaseSlotsMachineView::PopulateBottomBar() {
    const bool isBattle = IsInCompetitiveGame();
    const auto stored = GameEngine::LocalPlayerDataManager();
    if (!isBattle && !stored->HasEntry(TurboModeLocalPrefsKey)) stored->SetBool(TurboModeLocalPrefsKey, true);
    isInTurboMode = isBattle || stored->GetBool(TurboModeLocalPrefsKey);
    if (!bottomBarView) return;

    bottomBarView->TurboButton()->Populate({this, &View::OnTurboModeButtonToggle}, isInTurboMode, !isBattle);
    bottomBarView->TurboButton()->ToggleVisibility(!isBattle);
    InfoButton()->OwnerSceneObject().SetActive(!isBattle);
}

// Shows the terms of service, and the welcome for a new player, if they are due. In a battle they wait for the next screen, as the time for
// the battle would run on while the player reads them.
void BaseSlotsMachineView::TryShowRequiredPopups() {
    if (IsInCompetitiveGame()) return;
    if (!entryPopups) entryPopups = Create<EntryPopups>();
    entryPopups->ShowNext();
}

// Turns the screen back if a popup has turned it.
void BaseSlotsMachineView::OnUIElementClosed() {
    using enum GameEngine::GameOrientation;
    if (ActiveController()) GameEngine::ChangeOrientation(ActiveSlotsConfigVO()->IsVertical ? Vertical : Horizontal);
}

void BaseSlotsMachineView::RemoveUiElementClosedEvent() {
    GameEngine::RemoveEventListener(BaseUIElementEvent::OnClosed, {this, &View::OnUIElementClosed});
}

void BaseSlotsMachineView::Abort() {
    RemoveUiElementClosedEvent();
    holds.Abandon();
    hangWatch.End();
    haste.End();
    ResultsRenderer()->AbortExecution();
    if (!ActiveController()) return;
    orders = 0;
    PauseSpin();
}

Ref<BaseSlotSymbolsResultRenderer> BaseSlotsMachineView::ResultsRenderer() const { return symbolsResultsRenderer; }
Ref<PlayerStatsView> BaseSlotsMachineView::StatsView() const { return ownerHomeView ? ownerHomeView->PlayerStatsView() : nullptr; }
MachineControls BaseSlotsMachineView::Controls() const {
    if (!bottomBarView) return {};
    const Corvane::BottomBarView& bar = *bottomBarView;
    return {bar.SpinButton(), bar.SpinText(),         bar.SpinSubText(),  bar.BetMeter(),
            bar.InfoButton(), bar.AutoSpinSelector(), bar.WinNumberText()};
}
Ref<Label> BaseSlotsMachineView::CurrentSpinText() const { return bottomBarView->FreeGamesCurrentText(); }
Ref<Label> BaseSlotsMachineView::TotalSpinsText() const { return bottomBarView->FreeGamesTotalText(); }
Ref<Animator> BaseSlotsMachineView::WinBoxAnimator() const { return bottomBarView ? bottomBarView->WinBoxAnimator() : nullptr; }
Ref<SceneObject> BaseSlotsMachineView::PoorConnectionIndicator() const { return bottomBarView->PoorConnectionIndicator(); }

CasinoGamesEnum BaseSlotsMachineView::CasinoGameEnum() const {
    return baseLogic ? baseLogic->SlotsConfigVO()->CasinoGamesEnum() : CasinoGamesEnum::None;
}

std::string BaseSlotsMachineView::Title() const { return std::string(MachineDescription::TitleOf(CasinoGameEnum())); }

std::string BaseSlotsMachineView::OwnSetting(std::string_view name) const { return baseLogic ? baseLogic->OwnSetting(name) : ""; }

bool BaseSlotsMachineView::IsInvitational() { return CorvaneEngine::IsInvitational(); }
bool BaseSlotsMachineView::IsHighRoller() { return CorvaneEngine::IsHighRoller(); }
Ref<PlayerStatsStateController> BaseSlotsMachineView::PlayerStats() { return GameEngine::GetStateController<PlayerStatsStateController>(); }

Ptr<SlotsProgressivesDataVO> BaseSlotsMachineView::WonProgressivesDataVo() const {
    const auto data = Data();
    return data ? RowNamed<SlotsProgressivesDataVO>(data->ProgressiveVoId) : nullptr;
}

SymbolViews BaseSlotsMachineView::GetSymbolViewsInResult(std::string_view symbolId) const {
    SymbolViews found;
    for (const Ref<BaseReelView>& reel : Reels())
        for (const Ref<BaseReelSymbolComponent>& view : reel->CurrentResultSymbols())
            if (view->SymbolId() == symbolId) found.Add(view);
    return found;
}

}
