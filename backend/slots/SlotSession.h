#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Server {

// A respin symbol with its worth. All but the multiplier is sent.
struct HeldSymbol {
    int grid = 0, col = 0, row = 0;
    std::int64_t value = 0;
    std::string prize;
    int stripIndex = 0;
    int multiplier = 1;
    std::string symbol;

    FIELDS(HeldSymbol, void, grid, col, row, value, prize, stripIndex, multiplier, symbol)
};

// How far an outcome has been played.
struct Script {
    std::string outcome;
    int step = 0, repeats = 0;

    FIELDS(Script, void, outcome, step, repeats)
};

// All that lasts from a paid spin or a purchase to the end of what it started. Respins come right behind the spin that has won them, then
// the free game, and then the bonus game. More spins of the game that is being played make it longer.
struct RoundState {
    std::int64_t multiplier = 1;
    int sideBet = 0;
    bool isBought = false;
    std::int64_t owed = 0; // what it is still to win by its end

    std::string mode; // of the next spin
    int spinsLeft = 0, spinsPlayed = 0;
    int freeSpinsDue = 0, bonusSpinsDue = 0; // won, but not yet announced
    bool again = false;
    int respinsLeft = 0, respinsAwarded = 0;
    List<HeldSymbol> held;
    std::string stuck;         // the cells of the sticky symbol
    List<std::int64_t> offers; // in coins; the round ends when the player takes one

    JsonValue kept;
    JsonValue memory; // for a machine's hooks

    bool IsRespinning() const { return respinsLeft > 0 || again; }
    bool IsOpen() const { return IsRespinning() || spinsLeft > 0 || !offers.IsEmpty(); }

    FIELDS(RoundState, void, multiplier, sideBet, isBought, owed, mode, spinsLeft, spinsPlayed, freeSpinsDue, bonusSpinsDue, again,
           respinsLeft, respinsAwarded, held, stuck, offers, kept, memory)
};

// An open round between two requests, with what a resume answers.
struct Round : RoundState {
    bool IsForChips() const { return lastRecord["IsFromCIVT"] == true; }

    JsonValue baseRecord, lastRecord;

    FIELDS(Round, RoundState, baseRecord, lastRecord)
};

// The player's visit to a machine.
struct SlotSession {
    std::string title, lobbyType;
    std::int64_t seed = 0;
    List<std::string> asked; // outcomes for the next spins
    List<Script> scripts;    // the innermost last
    JsonValue next;          // the fields that the next spin shows
    std::optional<Round> round;

    FIELDS(SlotSession, void, title, lobbyType, seed, asked, scripts, next, round)
};

// What a machine keeps of a player from visit to visit: one entry for each bet that has been played, and what hooks keep for all of them.
struct BetStates {
    List<JsonValue> entries;
    JsonValue shared;

    FIELDS(BetStates, void, entries, shared)
};

}
