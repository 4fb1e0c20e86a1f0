// Lets scripted play wait until the lobby's curtains stand still. They close over the screen while the player changes from one room to
// another.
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
