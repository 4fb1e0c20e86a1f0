#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Fetches the player's own profile behind the spinner and shows it over the lobby. A player who has none signs in or makes one first.
class OwnProfile : public Object {
public:
    explicit OwnProfile(PlayerHomeView& lobby) : lobby(lobby) {}

    // A profile that is made for competitive play leads on to the battles.
    void Open(bool isCompetitive);

private:
    void AskForProfile(bool isCompetitive);
    Routine LoadAndShow();

    PlayerHomeView& lobby;
};

}
