#pragma once
#include "game/casino/logic/BaseSlotsLogicController.h"

// What a machine keeps for each bet. Its replies list it as records with a `BetMultiplier`, and where side bets differ an
// `AdditionalBetIndex`; a bet that has never been played has no entry.
namespace Com::Velquor::Corvane::PerBet {

template <class Entry>
concept HasSideBet = requires(Entry entry) { entry.AdditionalBetIndex; };

// The first entry of that bet. Else a fresh one, which is not added to the list: `fresh` with the bet filled in.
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

// The entry to show: that of the bet which the player has chosen, which during a spin is the spin's.
template <class Entry> Ptr<Entry> Find(const List<Ptr<Entry>>& entries, const ISlotsLogicController& logic, Entry fresh = {}) {
    return Find(entries, logic.PendingPlayerBetMultiplier(), logic.AdditionalBetIndex(), std::move(fresh));
}

}
