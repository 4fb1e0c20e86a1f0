#pragma once
#include "backend/slots/SlotGame.h"

namespace Com::Velquor::Server {

// Somebody at a machine, without an account: he can pay anything, and a copy of him can try what comes next.
struct MachineVisit {
    struct Choice {
        std::int64_t multiplier = 1;
        int sideBet = 0;
        int option = -1; // of a purchase
    };

    // Plays a spin or a purchase, with all that follows from it.
    void Play(const Choice& choice);
    // Plays the feature that he has collected for, if he has.
    void PlayCollected(const Choice& choice);

    const Machine* machine;
    SlotSession session;
    BetStates states;
    double cost = 0, won = 0; // so far
    bool wasFeatured = false; // whether the latest spin went on for more than one
    List<std::int64_t> offersSeen;

private:
    bool GoesOn() const { return session.round || !session.scripts.IsEmpty(); }
    void Finish(SlotGame& game, const SlotGame::Bet& bet);
    void Choose(const List<std::int64_t>& offers);
    void Count(const Spin& spin);
};

}
