#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Server {

// A respin symbol that stays on the reels, with its worth. When the respins end, its `value` is paid `multiplier` times. The machines that
// use this multiplier tell the client of it in fields of their own.
struct HeldSymbol {
    int grid = 0, col = 0, row = 0;
    std::int64_t value = 0;
    std::string prize;
    int stripIndex = 0;
    int multiplier = 1;
    std::string symbol;

    FIELDS(HeldSymbol, void, grid, col, row, value, prize, stripIndex, multiplier, symbol)
};

// An outcome that is being played, and its next step.
struct Script {
    std::string outcome;
    int step = 0, repeats = 0;

    FIELDS(Script, void, outcome, step, repeats)
};

// The state of a round: of a paid spin or a purchase, and of all that it has won. First its respins are played, then its free game, then
// its bonus game.
struct RoundState {
    std::int64_t multiplier = 1;
    int sideBet = 0;
    bool isBought = false;
    std::int64_t owed = 0; // what the round's next spins must still win together to reach the plan's `leastWin` or `leastReturn`

    std::string mode; // of the next spin
    int spinsLeft = 0, spinsPlayed = 0;
    int freeSpinsDue = 0, bonusSpinsDue = 0; // won, but not yet told to the client
    bool again = false;
    int respinsLeft = 0, respinsAwarded = 0;
    List<HeldSymbol> held;
    std::string stuck;         // the cells of the sticky symbol
    List<std::int64_t> offers; // the coins of each offer that the player can take; the round ends when he takes one

    JsonValue kept;
    JsonValue memory; // what the machine's hooks remember until the round ends

    bool IsRespinning() const { return respinsLeft > 0 || again; }
    bool IsOpen() const { return IsRespinning() || spinsLeft > 0 || !offers.IsEmpty(); }

    FIELDS(RoundState, void, multiplier, sideBet, isBought, owed, mode, spinsLeft, spinsPlayed, freeSpinsDue, bonusSpinsDue, again,
           respinsLeft, respinsAwarded, held, stuck, offers, kept, memory)
};

// An unfinished round between two requests, with the records from which the client resumes it.
struct Round : RoundState {
    bool IsForChips() const { return lastRecord["IsFromCIVT"] == true; }

    JsonValue baseRecord, lastRecord;

    FIELDS(Round, RoundState, baseRecord, lastRecord)
};

// The player's visit to a machine.
struct SlotSession {
    std::string title, lobbyType;
    std::int64_t seed = 0;
    List<std::string> asked; // the names of the outcomes that the next spins must bring, if any
    List<Script> scripts;    // the only entry is the outcome that is being played, with its next step; empty if there is none
    std::optional<Round> round;

    FIELDS(SlotSession, void, title, lobbyType, seed, asked, scripts, round)
};

// The player's progress on a machine, which he finds again at his next visit: an entry for each bet that he has played, and what hooks
// store for all bets together.
struct BetStates {
    List<JsonValue> entries;
    JsonValue shared;

    FIELDS(BetStates, void, entries, shared)
};

}
