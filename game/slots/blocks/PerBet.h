#pragma once
#include "game/casino/logic/BaseSlotsLogicController.h"

// Some machines have a state of their own for each bet. Their replies list these states with a `BetMultiplier`, and if extra bets have own
// states, too, with an `AdditionalBetIndex`. These functions find the state for one bet. A bet that was never played has none.
namespace Com::Velquor::Corvane::PerBet {

template <class Entry>
concept HasSideBet = requires(Entry entry) { entry.AdditionalBetIndex; };

// The first entry for that bet. If there is none, returns `fresh` with the bet filled in, without adding it to the list.
template <class Entry> Ptr<Entry> Find(const List<Ptr<Entry>>& entries, std::int64_t multiplier, int sideBet = 0, Entry fresh = {}) {
    for (const Ptr<Entry>& entry : entries) {
        if (!entry || entry->BetMultiplier != multiplier) continue;
        if constexpr (HasSideBet<Entry>)
            if (entry->AdditionalBetIndex != sideBet) continue;
        return entry;
    }
    fresh.BetMultiplier = multiplier;
    if constexpr (HasSideBet<Entry>) fresh.AdditionalBetIndex = sideBet;
    return Create<Entry>(std::move(fresh));
}

// The entry for the bet that the player has chosen.
template <class Entry> Ptr<Entry> Find(const List<Ptr<Entry>>& entries, const BaseSlotsLogicController& logic, Entry fresh = {}) {
    return Find(entries, logic.PendingPlayerBetMultiplier(), logic.AdditionalBetIndex(), std::move(fresh));
}

}
