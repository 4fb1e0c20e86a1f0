#include "game/slots/machine/BaseSlotsHomeView.h"

#include "engine/scene/Scene.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/layout/Layout.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/layout/UIScalers.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/celebration/BaseBigWinPopupView.h"
#include "game/slots/celebration/PreparedShowers.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseSlotsHomeView)

static const ScriptCondition idle("idle", [] {
    const auto machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
    return !machine || (machine->IsAtRest() && !machine->StillMeansStop());
});
// For scripts: true while the machine waits until a message is closed.
static const ScriptCondition message("message", [] {
    const auto machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
    return machine && machine->WaitsFor() == "a message";
});

bool BaseSlotsHomeView::IsValidComponent() {
    const auto scalers = OwnerSceneObject().GetAllInChildren<UIParentScaler>(Search::IncludeInactive);
    return Base::IsValidComponent() && scalers.All([](const Ref<UIParentScaler>& scaler) { return scaler->IsEnabled(); });
}

bool BaseSlotsHomeView::IsSpinOnShow() const { return machineView && !machineView->IsReadyToSpin(); }

void BaseSlotsHomeView::OnComponentReady() {
    machineView->Show();
    GameEngine::AddEventListener(SlotsControllerEvent::OnFatalError, {this, &BaseSlotsHomeView::OnFatalErrorEvent});
}

void BaseSlotsHomeView::Populate(Ref<IBaseGameLogicController> logicController,
                                 Ref<BaseFreeGameLogicController> freeGameSlotLogicController,
                                 Ref<BaseBonusGameLogicController> bonusGameSlotLogicController,
                                 const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse) {
    hasResumeDataOnInit = bool(resumeGameServiceResponse);
    topBarHost->Populate(!logicController->CompetitiveGameId().empty(), GameMode::Standard, true,
                         logicController->SlotsConfigVO()->IsVertical);
    machineView->Populate(this, logicController, freeGameSlotLogicController, bonusGameSlotLogicController);
    if (bigWinPopup) bigWinPopup->Populate(this);
    // Prepares the coin showers in the next frame, as this one has much to do already.
    CallAfter(0, {this, [machine = machineView->ActiveSlotsConfigVO()] { PrepareShowers(*machine); }});
    topBarHost->CheckProgressivesView();
    GuestOf<BaseSlotsHomeView>::JoinAll(*this);
    machineView->WatchForHangs();
    if (resumeGameServiceResponse) {
        Layout::RebuildAll(); // so that features can place their views by where the reels are
        ResumeGameSession(resumeGameServiceResponse);
    } else {
        machineView->StartBaseGameAudio();
        machineView->ShowBaseMachineOnGameStart();
    }
    hasResumeDataOnInit = false;
}

void BaseSlotsHomeView::OnLeaving(List<Ptr<BaseSlotsLogicController>> logic) {
    leftLogic = std::move(logic);
    if (!machineView) return;
    // Stores the items that the last spin has won. This is usually done once its win was shown, but the player may leave earlier.
    Guarded([&] { machineView->EvaluateRewards(); });
    // Stops the reels and animations, as this view still lives until the end of the frame.
    Guarded([&] { machineView->Abort(); });
}

Ref<SceneObject> BaseSlotsHomeView::GuestLayer() const { return machineView->BottomBarView()->OwnerSceneObject().Parent(); }

void BaseSlotsHomeView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& resumeGameServiceResponse) {
    machineView->ResumeGameSession(resumeGameServiceResponse);
}

Ref<PlayerStatsView> BaseSlotsHomeView::PlayerStatsView() const {
    const auto topBar = topBarHost->TopBarView();
    return topBar ? topBar->PlayerStatsView() : nullptr;
}

void BaseSlotsHomeView::DisplayBigWinPopup() {
    if (bigWinPopup) bigWinPopup->StartSequence();
}

void BaseSlotsHomeView::HideBigWinPopup() {
    if (bigWinPopup) bigWinPopup->EndSequence();
}

void BaseSlotsHomeView::OnFatalErrorEvent() {
    if (machineView) machineView->Abort();
}

}
