/*
 * Adds the leaderboards' button to the left wing of the lobby's bottom bar.
 */
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Corvane {

static const GuestOf<HomeBottomBarView> leaderboardButton(10, [](HomeBottomBarView& bar) {
    bar.Guests().Add<LobbyBarButton>("leaderboardButton", bar.LeftWing())->Populate(bar.Lobby());
});

}
