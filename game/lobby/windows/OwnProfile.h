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

    // Shows the player's own profile, or lets him make one if he has none. With `isCompetitive`, he then goes on to the battle room.
    void Open(bool isCompetitive);

private:
    void AskForProfile(bool isCompetitive);
    Routine LoadAndShow();

    PlayerHomeView& lobby;
};

}
