/*
 * Turns each answered spin and each accepted offer into a `PlayTally` and hands it to every
 * registered `PlayHook`. The hooks then ask the tally how much this one play adds to a goal. It
 * keeps no progress between plays, so rows of wins or lists of machines are up to the hooks. Play
 * for chips gives a tally without spin or coins, in which every goal counts 0.
 */
#include "backend/slots/PlayTally.h"

#include "backend/slots/Respins.h"
#include "backend/slots/SlotSession.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server {

namespace {

// The columns of the table SlotWinMessagesSets that are needed here.
struct WinSize {
    std::string Id;
    // The least win of this size, as a multiple of the bet.
    double MinBetMultiplier = 0;

    FIELDS(WinSize, void, Id, MinBetMultiplier)
};

void Tell(Call& call, const PlayTally& tally) {
    for (const PlayHook* hook : PlayHook::All()) hook->count(call, tally);
}

void TallySpin(Call& call, const Spin& spin, JsonValue&) { Tell(call, {call, spin}); }

void TallyOffer(Call& call, const Round& round, std::int64_t coins) {
    // Checked here, as this constructor of `PlayTally` gets no round from which it could tell that
    // the play was for chips.
    if (!round.IsForChips()) Tell(call, {call, call.Player().Peek<SlotSession>().title, coins});
}

const SpinHook tallies({.answer = TallySpin, .offerTaken = TallyOffer});

}

PlayTally::PlayTally(Call& call, const Spin& played) : call(call), title(played.machine.plan.title) {
    if (played.IsForChips()) return;
    // Only the address is kept, so the spin must outlive the tally.
    spin = &played;
    coins = played.record.WinningsWithMystery();
}

std::int64_t PlayTally::Count(PlayGoal goal) const {
    // Comes before the test for a spin, as an accepted offer has coins but no spin.
    if (goal == PlayGoal::CoinsWon) return coins;
    if (!spin) return 0;
    const BaseSlotDataSTO& record = spin->record;
    const bool isBaseGame = spin->IsInBaseGame();
    switch (goal) {
        using enum PlayGoal;
    case NumberOfSpins: return spin->cost > 0;
    case Bet: return spin->cost;
    case WinningSpins: return coins > 0;
    case NiceWin: return IsAtLeast("NiceWin");
    case BigWin: return IsAtLeast("BigWin");
    // Free spins that are won again during a feature don't count as another trigger.
    case TriggerFreeGame: return isBaseGame && record.NumberOfFreeSpins > 0;
    // Respins within a free game count only in modes that are made of them.
    case FreeSpins: return spin->IsInFreeGame() && (spin->kind == Spin::Kind::Ordinary || Respins::IsMadeOf(spin->mode));
    case JackpotHit: return spin->jackpotsWon.Count();
    case WinsInARow: return coins > 0 && spin->cost > 0;
    case DifferentMachines: return coins > 0;
    // `None` and `LandSymbols` also end up here and give 0. Landed symbols are counted only by the
    // overload that takes their ids.
    default: return CountInWins(goal);
    }
}

std::int64_t PlayTally::Count(std::string_view goal, const List<std::string>& symbolIds) const {
    const EnumNames::Entry* known = NamesOf(PlayGoal()).Find(goal);
    if (!known) Throw(Format("{0} is nothing that play can count", goal));
    return PlayGoal(known->value) == PlayGoal::LandSymbols ? CountLanded(symbolIds) : Count(PlayGoal(known->value));
}

// Counts the symbols on the faces of all windows, whether they win or not. Purchases and respins
// add nothing, and an id that is listed twice counts twice.
std::int64_t PlayTally::CountLanded(const List<std::string>& symbolIds) const {
    std::int64_t count = 0;
    if (spin && spin->kind == Spin::Kind::Ordinary)
        for (const Window& window : spin->windows)
            for (const std::string& id : symbolIds) count += window.face.Count(spin->Symbol(id));
    return count;
}

bool PlayTally::IsMiss() const { return spin && spin->cost > 0 && coins == 0 && !spin->round.IsOpen(); }

bool PlayTally::IsAt(std::string_view game) const { return game.empty() || game == title || game == title + "Slots"; }

bool PlayTally::IsAtLeast(const char* winSize) const {
    // Needs a spin, which `Count` has checked. There is no upper limit: if a size starts at 10
    // bets, a win of 50 bets reaches it too.
    return coins >= spin->TimesBet(call.Config().Row<WinSize>("SlotWinMessagesSets", winSize).MinBetMultiplier);
}

// How much this spin's wins count for the goal. A symbol that is part of several wins counts in each.
std::int64_t PlayTally::CountInWins(PlayGoal goal) const {
    const auto isWild = [&](const std::string& id) { return spin->evaluator.Symbol(spin->Symbol(id)).isWild; };
    std::int64_t count = 0;
    for (const Window& window : spin->windows)
        for (const Ptr<SlotPayResultInfo>& win : window.pays) {
            // Wins of 5 and 3 symbols add 1 to `FiveOfAKind` and 8 to `SymbolCount`.
            if (goal == PlayGoal::FiveOfAKind) count += win->MatchCount >= 5;
            if (goal == PlayGoal::SymbolCount) count += win->MatchCount;
            if (goal == PlayGoal::WildSymbolCount) count += win->WinningSymbolsIds.Count(isWild);
        }
    return count;
}

}
