#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Loads the player's own profile while a spinner is shown, and opens it over the lobby. A player without a profile first signs in or makes
// one.
class OwnProfile : public Object {
public:
    explicit OwnProfile(PlayerHomeView& lobby) : lobby(lobby) {}

    // With `isCompetitive`, a player who has just made his profile goes on to the battle room.
    void Open(bool isCompetitive);

private:
    void AskForProfile(bool isCompetitive);
    Routine LoadAndShow();

    PlayerHomeView& lobby;
};

}
