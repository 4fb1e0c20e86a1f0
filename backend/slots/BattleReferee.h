#pragma once
#include "backend/Turns.h"
#include "backend/slots/SlotSession.h"

namespace Com::Velquor::Server {

class Spin;

// Counts the spins that a player makes in a battle: they cost him nothing, and their wins go to the battle instead of his account.
struct BattleReferee : Registered<BattleReferee> {
    struct Place {
        std::string battleId, title;
        std::int64_t multiplier = 0;
        bool hasSpinLeft = false; // if false, he can only open the machine
        // The state of the machine in this battle. Everybody begins with empty meters, whatever he has collected there outside the battle.
        Ptr<SlotSession> session;
        Ptr<BetStates> states;
    };
    struct Set {
        // The battle that the player is in; empty if there is none.
        std::optional<Place> (*placeOf)(Call&);
        // Counts the spin, and fills the battle's slice of the reply. Throws if the battle doesn't allow the spin.
        void (*book)(Call&, const Spin&, JsonValue& reply);
    };
    explicit BattleReferee(Set set) : set(set) {}

    Set set;
};

// Calls `TakeTurn` for the slot machines, which throws if the calling device may not continue or end the player's unfinished round. Don't
// call this for a spin in a battle: an unfinished round outside the battle doesn't forbid it.
void TakeTurnAtSlots(Call& call, Turn turn);
// The session of the player's battle if he is in one, and otherwise that of the machine that he has opened last.
Ptr<SlotSession> LatestSession(Call& call);

}
