#pragma once
#include "engine/ui/controls/Button.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/features/tournaments/mini/MiniTournamentsState.h"
#include "game/features/tournaments/mini/widgets/BaseMiniTournamentView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/ReelWindow.h"
#include "tests/support/Play.h"

// What the widget of a mini tournament covers. The test must have opened a machine, with the mini tournaments on.
namespace Com::Velquor::Corvane::WidgetCheck {

inline Ref<BaseMiniTournamentView> Widget() { return Scene::Root().GetInChildren<BaseMiniTournamentView>(); }

// The paths of all components of this `Kind` that the widget covers. With a `share` of 0.8, only the inner 80 % of the widget's width and
// height count.
template <class Kind> std::string Covered(float share = 1) {
    if (!Widget()) return {};
    const SceneObject& widget = Widget()->OwnerSceneObject();
    const Rect whole = PlaceOf(widget);
    const Vec2 reach = (whole.max - whole.min) * share / 2;
    const Rect covering{whole.Center() - reach, whole.Center() + reach};
    std::string paths;
    for (const Ref<Kind>& each : Scene::Root().GetAllInChildren<Kind>())
        if (const SceneObject& object = each->OwnerSceneObject(); !object.IsInside(widget) && covering.Overlaps(PlaceOf(object)))
            paths += object.Path() + "\n";
    return paths;
}

// The paths of the reels and buttons that the tournament's widget covers, first while it is folded, and then while its board is open.
inline std::string CoveredReelsAndButtons() {
    if (ScriptPlayer::FindShown("foldButton")) Play("tap foldButton \n wait 500ms"); // a team tournament's board is open at first
    std::string paths = Covered<ReelWindow>() + Covered<Button>();
    Play("tap tabButton \n wait 1s");
    paths += Covered<ReelWindow>() + Covered<Button>();
    Play("tap foldButton \n wait 500ms");
    return paths;
}

// Adds the widget of a team tournament to a machine in portrait format. In the game, such a machine shows it only in the lobby's room for
// team tournaments.
inline void AddTeamWidget(const BaseSlotsMachineView& machine) {
    MiniTournamentTO& contest =
        *GameEngine::GetStateController<MiniTournamentsState>()->Records().MiniTournamentsConfigTO->Tournaments.Last();
    contest.CasinoGames = {machine.ActiveSlotsConfigVO()->GameEnum};
    contest.BetLevels = {machine.ActiveController()->CurrentSpinMultiplierBetLevel()};
    const GameMode mode = CorvaneEngine::GameMode();
    CorvaneEngine::SetGameMode(GameMode::TeamMiniTournaments);
    BaseMiniTournamentView::Join(*Scene::Root().GetInChildren<BaseSlotsHomeView>());
    CorvaneEngine::SetGameMode(mode);
}

}
