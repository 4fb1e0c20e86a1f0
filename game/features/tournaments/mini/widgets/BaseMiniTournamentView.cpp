#include "game/features/tournaments/mini/widgets/BaseMiniTournamentView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/features/tournaments/TournamentsSettings.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/WidgetPlace.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

namespace {

const GuestOf<BaseSlotsHomeView> miniWidget(BaseMiniTournamentView::Join);

Ptr<MiniTournament> ScheduleAt(const BaseSlotsMachineView& machine, std::int64_t betLevel) {
    return MiniTournaments().FindActiveConfigForGameId(machine.ActiveSlotsConfigVO()->GameEnum, betLevel,
                                                       MiniTournamentManager::PreferredMiniTournamentType(CorvaneEngine::GameMode()));
}

}

// Adds a board with the standings of the machine's mini tournament to the screen. An invitational tournament has no board, as the player
// bets chips there instead of coins. Machines in portrait format have one only for team tournaments.
void BaseMiniTournamentView::Join(BaseSlotsHomeView& screen) {
    const Ref<BaseSlotsMachineView> machine = screen.SlotMachineView();
    if (!machine->IsMiniTournamentsEnabled() || CorvaneEngine::IsInvitational() || !GameEngine::HasService<MiniTournamentManager>()) return;
    const Ptr<MiniTournament> schedule = ScheduleAt(*machine, machine->ActiveController()->CurrentSpinMultiplierBetLevel());
    GameEngine::DebugMsg(Format("Mini tournament of this machine: [{0}]", schedule ? schedule->Id() : ""));
    if (!schedule) return;
    const bool isVertical = machine->ActiveSlotsConfigVO()->IsVertical, isTeam = schedule->TournamentType() == MiniTournamentTypeEnum::Team;
    if (isVertical && !isTeam) return;
    const char* assetId = !isTeam ? "MiniTournamentView" : isVertical ? "TeamTournamentView_Vertical" : "TeamTournamentView";
    const auto widget = screen.Guests().Add<BaseMiniTournamentView>(assetId, screen.GuestLayer());
    widget->Populate(schedule, &screen);
}

void BaseMiniTournamentView::Populate(Ptr<MiniTournament> schedule, Ref<BaseSlotsHomeView> screen) {
    config = std::move(schedule);
    slotsHomeView = std::move(screen);
    ReservePlaceInBar(true);
    alphaSyncTarget = slotsHomeView->TopBarHostcomponent()->TopBarParent()->Get<CanvasGroup>();
    GameEngine::AddOnLateUpdateListener({this, &BaseMiniTournamentView::OnFrame});
    tabButton->SetOnClick({this, [this] { KeepOpen(true), Open(); }});
    foldButton->SetOnClick({this, [this] { KeepOpen(false), Fold(); }});
    isDue = IsToBeOpen();
    ResetDetails();
    Listen();
    MiniTournaments().RequestCurrentDetails(*config);
    PutOffPolling();
}

// Whether the board should open by itself. It does so in the game mode `TeamMiniTournaments`, unless the player has folded it there before.
bool BaseMiniTournamentView::IsToBeOpen() {
    return CorvaneEngine::GameMode() == GameMode::TeamMiniTournaments && !GameEngine::LocalPlayerDataManager()->GetBool(RaceFoldedKey);
}

void BaseMiniTournamentView::KeepOpen(bool isOpen) {
    if (CorvaneEngine::GameMode() != GameMode::TeamMiniTournaments) return;
    GameEngine::LocalPlayerDataManager()->SetBool(RaceFoldedKey, !isOpen);
    isDue = isOpen;
}

// Opens the board with the standings if it should open by itself (`isDue`). Waits while the machine shows a popup or a feature, and while
// it has a win to show that the standings would give away.
void BaseMiniTournamentView::OpenIfDue() {
    const auto& machine = *slotsHomeView->SlotMachineView();
    if (!isDue || wasInFeature || IsWinSecret() || machine.IsNextButtonMode() || machine.IsCovered() ||
        GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible())
        return;
    isDue = false;
    if (!board->IsActive()) Open();
}

// Folds the board with the tournament's standings when a feature starts, as it may cover the feature's reels and meters. Waits until the
// reels have stopped, or the player would know too early that he has won the feature.
void BaseMiniTournamentView::FoldForFeature() {
    const auto& machine = *slotsHomeView->SlotMachineView();
    const bool isInFeature = !machine.IsInStandardGame() || machine.ActiveController()->IsFreeOfCharge();
    const bool hasChanged = isInFeature != wasInFeature && !machine.IsSpinning();
    if (hasChanged) {
        wasInFeature = isInFeature;
        isDue = IsToBeOpen();
    }
    if (!board->IsActive()) return;
    if (hasChanged || machine.IsNextButtonMode() || LiesOnReels(OwnerSceneObject(), slotsHomeView->OwnerSceneObject())) Fold();
}

void BaseMiniTournamentView::Open() {
    PlaceThatHidesLeast(OwnerSceneObject(), sizes, slotsHomeView->OwnerSceneObject()).Give(OwnerSceneObject());
    tabButton->OwnerSceneObject().SetActive(false);
    ReservePlaceInBar(false);
    board->SetActive(true);
    const Ptr<MiniTournamentDetailsTO> shown = displayedUpdate;
    ResetDetails(); // rows change with an animation, which can't run while the board is hidden, so fill them again
    if (shown && shown->IsOf(config->Id())) UpdateDetails(shown, false);
}

void BaseMiniTournamentView::Fold() {
    if (!board->IsActive()) return;
    board->SetActive(false);
    tabButton->OwnerSceneObject().SetActive(true);
    ReservePlaceInBar(true);
}

// Keeps a place for the tournament's tab in the machine's bottom bar, or gives the place up. In a wide bar, the win meter grows into a
// place that is given up.
void BaseMiniTournamentView::ReservePlaceInBar(bool isReserved) {
    slotsHomeView->SlotMachineView()->BottomBarView()->TournamentTab()->SetActive(isReserved);
}

void BaseMiniTournamentView::StandInBar() {
    const SceneObject& place = *slotsHomeView->SlotMachineView()->BottomBarView()->TournamentTab();
    SceneObject& widget = OwnerSceneObject();
    widget.SetSize(place.Size());
    widget.SetScale(place.Scale());
    widget.SetWorldPosition(place.WorldPosition());
}

Ref<SceneObject> BaseMiniTournamentView::OpenPopup(const std::string& assetId) const {
    const Ref<SceneObject> popup = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
    popup->SetParentAndResetTransform(slotsHomeView->GuestLayer());
    return popup;
}

void BaseMiniTournamentView::Listen() {
    using View = BaseMiniTournamentView;
    GameEngine::AddEventListener(MiniTournamentEvent::DetailsUpdated, {this, &View::OnDetailsUpdated});
    GameEngine::AddEventListener(MiniTournamentEvent::MiniTournamentRemoved, {this, &View::OnMiniTournamentRemoved});
    GameEngine::AddEventListener(SlotsViewEvent::OnBetChanged, {this, &View::OnBetChanged});
    GameEngine::AddEventListener(SlotsViewEvent::OnMachineIdle, {this, &View::ShowLatest});
}

void BaseMiniTournamentView::OnFrame() {
    if (alphaSyncTarget) canvasGroup->SetAlpha(alphaSyncTarget->Alpha());
    if (const DateTime start = config->CurrentStartTime(); std::exchange(cycleStart, start) != start)
        currentDetailsId = config->CurrentDetailsId();
    if (displayedUpdate && displayedUpdate->MiniTournamentTO->Id != currentDetailsId) ResetDetails();
    FoldForFeature();
    OpenIfDue();
    if (!board->IsActive()) StandInBar();
    ShowStatus();
    TryPollingUpdate();
}

void BaseMiniTournamentView::ShowStatus() {
    const bool isLive = Live();
    if (!isLive) updateDetailsAt = config->NextStartTime();
    for (const Ref<BaseCountdownTimer>& time : {miniTournamentTimerText, tabTimerText})
        time->UpdateTimer(isLive ? config->CurrentEndTime() : config->NextStartTime());

    const std::int64_t place = isLive && displayedUpdate ? displayedUpdate->MyPlace() : 0;
    if (isShownLive == isLive && shownPlace == place) return;
    const bool hasChanged = isShownLive && *isShownLive != isLive;
    isShownLive = isLive;
    if (hasChanged) OnLiveChanged();
    statusText->SetText(GetLocalizedString(isLive ? liveLocalizationKey : startsInLocalizationKey));
    SceneObjectExtensions::ToggleVisibilityForEach(idleTransforms, !isLive);
    SceneObjectExtensions::ToggleVisibilityForEach(liveTransforms, isLive);
    placeText->SetText(place != 0 ? IntegerExtensions::FormatOrdinal(place) : statusText->Text());
    if (const std::int64_t last = std::exchange(shownPlace, place); place != 0 && place < last)
        tabButton->OwnerSceneObject().Get<Animator>()->SetTrigger("Climb");
}

void BaseMiniTournamentView::TryPollingUpdate() {
    if (!pollUpdatesEnabled || updateDetailsAt >= ServerTime::UtcNow()) return;
    MiniTournaments().RequestCurrentDetails(*config);
    PutOffPolling();
}

void BaseMiniTournamentView::PutOffPolling() {
    const DateTime now = ServerTime::UtcNow();
    const int period = GameSettings<TournamentsSettings>().MiniTournamentPollingInterval();
    if (now > config->CurrentEndTime()) updateDetailsAt = config->NextStartTime() + TimeSpan::FromSeconds(2);
    else updateDetailsAt = now + TimeSpan::FromSeconds(period < 1 ? INT32_MAX : period);
}

void BaseMiniTournamentView::OnDetailsUpdated(const MiniTournamentEvent& event) {
    if (!event.Details->IsOf(config->Id())) return;
    const Ptr<MiniTournamentDetailsTO> before = std::exchange(latestUpdate, event.Details);
    latestPlayerContributed = event.PlayerContributed;
    if (!before || before->Id() != latestUpdate->Id() || !IsWinSecret()) ShowLatest();
}

bool BaseMiniTournamentView::IsWinSecret() const {
    return slotsHomeView->SlotMachineView()->CurrentMachineState() != BaseSlotsMachineView::MachineState::Idle;
}

void BaseMiniTournamentView::ShowLatest() {
    if (latestUpdate && latestUpdate->IsOf(config->Id())) UpdateDetails(latestUpdate, latestPlayerContributed);
}

bool BaseMiniTournamentView::ShowSpinResult(const Delegate<void()>&) {
    if (!MiniTournaments().WonMiniTournaments().empty()) ShowLatest();
    return false;
}

void BaseMiniTournamentView::OnMiniTournamentRemoved(const MiniTournamentEvent& event) {
    if (!event.Details->IsOf(config->Id())) return;
    ReservePlaceInBar(false);
    Destroy();
}

void BaseMiniTournamentView::OnBetChanged(const SlotsViewEvent& event) {
    const Ptr<MiniTournament> schedule = ScheduleAt(*slotsHomeView->SlotMachineView(), event.PendingSpinMultiplierBetLevel());
    if (!schedule || schedule->Id() == config->Id()) return;
    config = schedule;
    cycleStart = {};
    MiniTournaments().RequestCurrentDetails(*config);
}

}
