#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

class Spin;

// Takes the place of the player's account for the requests that name a battle: its spins are paid for, and their wins go to the battle.
struct BattleReferee : Registered<BattleReferee> {
    struct Place {
        std::string battleId, title;
        std::int64_t multiplier = 0;
        bool hasSpinLeft = false; // else his machine can only be opened
    };
    struct Set {
        // Where the player battles; nothing when he doesn't.
        std::optional<Place> (*placeOf)(Call&);
        // Counts the spin and fills the battle's share of the reply. Throws for one that the battle doesn't allow.
        void (*book)(Call&, const Spin&, JsonValue& reply);
    };
    explicit BattleReferee(Set set) : set(set) {}

    // Names the BetStates of a battle, in which everybody's meters start empty.
    static constexpr std::string_view StatesKey = "Battle";

    Set set;
};

// Whether his other device has left a game unfinished of which this one hasn't heard. A battle would end it.
bool HasLeftGameElsewhere(Call& call);

}
