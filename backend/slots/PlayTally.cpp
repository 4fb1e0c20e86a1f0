#include "backend/slots/PlayTally.h"

#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

namespace {

// What the tally needs of a row of the win messages.
struct WinSize {
    double MinBetMultiplier = 0;

    FIELDS(WinSize, void, MinBetMultiplier)
};

}

std::int64_t PlayTally::Count(PlayGoal goal) const {
    const BaseSlotDataSTO& record = spin.record;
    if (record.IsFromCIVT) return 0;
    const bool isBaseGame = spin.mode.name.empty();
    switch (goal) {
        using enum PlayGoal;
    case NumberOfSpins: return spin.cost > 0;
    case Bet: return spin.cost;
    case CoinsWon: return record.AllWinnings();
    case WinningSpins: return record.AllWinnings() > 0;
    case NiceWin: return IsAtLeast("NiceWin");
    case BigWin: return IsAtLeast("BigWin");
    case TriggerFreeGame: return isBaseGame && record.NumberOfFreeSpins > 0;
    case FreeSpins: return spin.mode.name == "Free" && spin.kind == Spin::Kind::Ordinary;
    case JackpotHit: return spin.jackpotsWon.Count();
    default: return CountInWins(goal);
    }
}

std::int64_t PlayTally::Count(std::string_view goal) const {
    const EnumNames::Entry* known = NamesOf(PlayGoal()).Find(goal);
    if (!known) Throw(Format("{0} is nothing that play can count", goal));
    return Count(PlayGoal(known->value));
}

bool PlayTally::IsAt(std::string_view game) const {
    return game.empty() || game == spin.machine.plan.title || game == spin.machine.plan.title + "Slots";
}

bool PlayTally::IsAtLeast(const char* winSize) const {
    return spin.record.AllWinnings() >= spin.TimesBet(call.Config().Row<WinSize>("SlotWinMessagesSets", winSize).MinBetMultiplier);
}

// A symbol that is part of several wins counts in each.
std::int64_t PlayTally::CountInWins(PlayGoal goal) const {
    const auto isWild = [&](const std::string& id) { return spin.evaluator.Symbol(spin.Symbol(id)).isWild; };
    std::int64_t count = 0;
    for (const Window& window : spin.windows)
        for (const Ptr<SlotPayResultInfo>& win : window.pays) {
            if (goal == PlayGoal::FiveOfAKind) count += win->MatchCount >= 5;
            if (goal == PlayGoal::SymbolCount) count += win->MatchCount;
            if (goal == PlayGoal::WildSymbolCount) count += win->WinningSymbolsIds.Count(isWild);
        }
    return count;
}

}
