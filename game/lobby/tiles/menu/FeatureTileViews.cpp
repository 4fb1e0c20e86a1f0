#include "game/lobby/tiles/menu/FeatureTileViews.h"

#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/launcher/BlackjackLauncherView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(InvitationalTileView)
COMPONENT(BlackjackTileView)
COMPONENT(HighRollerTileView)

void InvitationalTileView::Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) {
    Base::Populate(std::move(owner), std::move(info), isHalf, requestedAnimationData);
    statusTransform->SetActive(false);
    PickTournament();
}

void InvitationalTileView::PickTournament() {
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    displayedTournament = tournaments ? tournaments->TournamentForInvitationalTile() : nullptr;
    shownHeaderKey = {};
    if (displayedTournament) FetchAfter(displayedTournament->End);
    if (displayedTournament && tournamentTypeText)
        tournamentTypeText->SetText(GetLocalizedString(displayedTournament->AbbreviationLocalizationKey));
}

void InvitationalTileView::OnUpdate() {
    Base::OnUpdate();
    if (!tileInfo) return;
    // If the tile shows no tournament, or one that has ended, looks for a newer one.
    if (!displayedTournament || displayedTournament->HasEnded()) PickTournament();
    statusTransform->SetActive(bool(displayedTournament));
    if (!displayedTournament) return;

    const bool hasStarted = displayedTournament->HasStarted(), hasEnded = displayedTournament->HasEnded();
    const char* headerKey = hasEnded ? "InvitationalEnded" : hasStarted ? "InvitationalEndsIn" : "InvitationalStartsIn";
    if (std::exchange(shownHeaderKey, headerKey) == headerKey) return;
    tournamentTimerHeader->SetText(GetLocalizedString(headerKey));
    tapForResultsText->SetText(hasEnded ? GetLocalizedString("InvitationalTapResults") : "");
    invitationalTimer->ToggleVisibility(!hasEnded);
    if (!hasEnded) invitationalTimer->Populate(hasStarted ? displayedTournament->End : displayedTournament->Start);
}

void InvitationalTileView::RefreshVisibility() {
    if (visibilityTransform) visibilityTransform->SetActive(Camera::IsAnyCornerVisible(OwnerSceneObject()));
}

void BlackjackTileView::Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) {
    Base::Populate(std::move(owner), std::move(info), isHalf, requestedAnimationData);
    const auto list = Cast<GamesListViewV2>(ownerView);
    heartTransform->SetActive(list && list->IsFavorite(*tileInfo));
    heartButton->OwnerSceneObject().SetActive(bool(list));
    heartButton->OnClick().Add({this, &BlackjackTileView::OnHeartClicked});
}

void BlackjackTileView::OnComponentDestroyed() {
    if (launcherView) launcherView->Destroy();
}

void BlackjackTileView::OnHeartClicked() {
    Taps::Renew(heartButton->OwnerSceneObject());
    const auto list = Cast<GamesListViewV2>(ownerView);
    list->ToggleFavorite(*tileInfo);
    heartTransform->SetActive(list->IsFavorite(*tileInfo));
}

void BlackjackTileView::OnTileButtonClicked() {
    if (!launcherView) launcherView = launcherTemplate->Instantiate<BlackjackLauncherView>(ownerView->OwnerSceneObject().Parent());
    launcherView->Populate();
}

bool HighRollerTileView::IsValidComponent() {
    if (!Base::IsValidComponent()) return false;
    // `Populate` activates one of the containers. Before that, both must be inactive.
    if (tileInfo || !(headerContainer->IsActive() || infoContainer->IsActive())) return true;
    GameEngine::LogError("HeaderContainer and InfoContainer need to be disabled on load to prevent AnimationAutomatedTrigger Warning");
    return false;
}

void HighRollerTileView::Populate(Ref<BaseGamesListView> owner, Ptr<ITileInfo> info, bool isHalf, bool requestedAnimationData) {
    Base::Populate(std::move(owner), std::move(info), isHalf, requestedAnimationData);
    const bool hasNewGame = GameEngine::GetVOList<GameLauncherVO>().Any([](const auto& row) { return row->New && row->IsHighRoller(); });
    infoContainer->SetActive(hasNewGame);
    headerContainer->SetActive(!hasNewGame);
    const std::int64_t opensAt = GameSettings().HighRollerBetLevelUnlockLevelsList().At(0);
    if (CorvaneEngine::PlayerStats()->PlayerLevel() < opensAt)
        headerContainer->GetInChildren<Label>()->SetText(Format(GetLocalizedString("BetLevelUnlockLevel"), opensAt));
}

}
