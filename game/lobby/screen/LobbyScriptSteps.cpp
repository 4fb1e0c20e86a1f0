// A condition that scripted sessions can wait for in the lobby.
#include "engine/script/ScriptPlayer.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

static const ScriptCondition idle("idle", [] {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    return !lobby || !lobby->Rooms().AreCurtainsMoving();
});

}
