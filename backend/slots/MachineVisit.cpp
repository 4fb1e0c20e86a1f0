#include "backend/slots/MachineVisit.h"

#include "engine/core/text/Format.h"

namespace Com::Velquor::Server {

namespace {

constexpr int LongestRound = 2000;

double Prospect(int offersLeft, const List<std::int64_t>& seen) {
    if (offersLeft == 0) return 0;
    const double rest = Prospect(offersLeft - 1, seen);
    double sum = 0;
    for (const std::int64_t offer : seen) sum += std::max(double(offer), rest);
    return sum / seen.Count();
}

}

void MachineVisit::Play(const Choice& choice) {
    SlotGame game(*machine, session, states);
    const SlotGame::Bet bet{choice.multiplier, choice.sideBet};
    Count(choice.option < 0 ? game.Play(game.NextMode(), bet) : game.Purchase(choice.option, bet));
    wasFeatured = GoesOn();
    Finish(game, bet);
}

void MachineVisit::PlayCollected(const Choice& choice) {
    SlotGame game(*machine, session, states);
    SlotGame::Bet bet{choice.multiplier, choice.sideBet};
    while (!(bet.parameter = machine->Collected(states)).empty()) {
        Count(game.Play(game.NextMode(), bet));
        Finish(game, {choice.multiplier, choice.sideBet});
    }
}

void MachineVisit::Finish(SlotGame& game, const SlotGame::Bet& bet) {
    for (int spins = 0; GoesOn(); ++spins) {
        if (spins == LongestRound) Throw(Format("A round of {0} does not end", machine->plan.title));
        if (session.round && !session.round->offers.IsEmpty()) Choose(std::exchange(session.round, {})->offers);
        else Count(game.Play(game.NextMode(), bet));
    }
}

// Takes one of the offers, as a sensible player would: the first that is at least as high as what the remaining ones promise on average.
void MachineVisit::Choose(const List<std::int64_t>& offers) {
    offersSeen.AddRange(offers);
    int index = 0;
    while (double(offers[index]) < Prospect(offers.Count() - 1 - index, offersSeen)) ++index;
    won += double(offers[index]);
}

void MachineVisit::Count(const Spin& spin) {
    if (!spin.isAsWished) Throw("An outcome cannot be shown; see the log");
    cost += double(spin.cost);
    won += double(spin.record.AllWinnings());
}

}
