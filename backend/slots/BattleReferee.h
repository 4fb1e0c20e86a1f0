#pragma once
#include "backend/Turns.h"
#include "backend/slots/SlotSession.h"

namespace Com::Velquor::Server {

class Spin;

// Takes the place of the player's account for the requests that name a battle: its spins are paid for, and their wins go to the battle.
struct BattleReferee : Registered<BattleReferee> {
    struct Place {
        std::string battleId, title;
        std::int64_t multiplier = 0;
        bool hasSpinLeft = false; // else his machine can only be opened
        // The machine as he plays it in the battle, where everybody's meters start empty. His own visit to the same machine is not touched.
        Ptr<SlotSession> session;
        Ptr<BetStates> states;
    };
    struct Set {
        // Where the player battles; nothing when he doesn't.
        std::optional<Place> (*placeOf)(Call&);
        // Counts the spin and fills the battle's share of the reply. Throws for one that the battle doesn't allow.
        void (*book)(Call&, const Spin&, JsonValue& reply);
    };
    explicit BattleReferee(Set set) : set(set) {}

    Set set;
};

// Takes a turn at a machine, outside of battles.
void TakeTurnAtSlots(Call& call, Turn turn);
// That of his battle while he is in one, else of the machine that he has opened last.
Ptr<SlotSession> LatestSession(Call& call);

}
