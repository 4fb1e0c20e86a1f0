#pragma once
#include "backend/slots/SlotGame.h"

namespace Com::Velquor::Server {

// A simulated player at a machine, with all that the machine remembers of him. He has no account, so his coins never run out. To try a play
// without its consequences, play it with a copy of this object.
struct MachineVisit {
    struct Choice {
        std::int64_t multiplier = 1;
        int sideBet = 0;
        int option = -1; // the option of a purchase, or -1 for a spin
    };

    // Plays a spin or a purchase, with all that follows from it.
    void Play(const Choice& choice);
    // Plays each feature for which the player has collected enough.
    void PlayCollected(const Choice& choice);

    const Machine* machine;
    SlotSession session;
    BetStates states;
    double cost = 0, won = 0;
    bool wasFeatured = false; // whether the latest spin has won further spins
    List<std::int64_t> offersSeen;

private:
    bool GoesOn() const { return session.round || !session.scripts.IsEmpty(); }
    void Finish(SlotGame& game, const SlotGame::Bet& bet);
    void Choose(const List<std::int64_t>& offers);
    void Count(const Spin& spin);
};

}
