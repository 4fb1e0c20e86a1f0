#include "backend/slots/Odds.h"

#include "backend/slots/SlotGame.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

namespace {

constexpr int LongestRound = 2000;
// Below this chance an outcome adds little to the sum, and its face is dear to find.
constexpr double Rare = 0.002;

struct Table {
    const Machine& machine;
    int sideBet;
    SlotSession session{.seed = 1};
    BetStates states;
    double cost = 0, won = 0, paid = 0, collected = 0;
    List<std::int64_t> offersSeen;

    // With all that follows from it.
    void Play(const Outcome& outcome, int option) {
        SlotGame game(machine, session, states);
        SlotGame::Bet bet{machine.plan.multipliers.First(), sideBet};
        if (option < 0) session.asked = {outcome.name};
        const double paidBefore = cost;
        Count(option < 0 ? game.Play(game.NextMode(), bet) : game.Purchase(option, bet));
        Finish(game, bet, outcome.name);
        paid += cost - paidBefore;

        // What he has collected for he plays at once. It belongs to every spin that has filled the meter.
        const double wonBefore = won;
        while (!(bet.parameter = machine.Collected(states)).empty()) {
            Count(game.Play(game.NextMode(), bet));
            Finish(game, {bet.multiplier, sideBet}, bet.parameter);
        }
        collected += won - wonBefore;
        won = wonBefore;
    }

    void Finish(SlotGame& game, const SlotGame::Bet& bet, const std::string& name) {
        for (int spins = 0; session.round || !session.scripts.IsEmpty(); ++spins) {
            if (spins == LongestRound) Throw(Format("\"{0}\" of {1} does not end", name, machine.plan.title));
            if (session.round && !session.round->offers.IsEmpty()) Choose(std::exchange(session.round, {})->offers);
            else Count(game.Play(game.NextMode(), bet));
        }
    }

    // As a shrewd player does: he takes the first offer that beats what he can expect of the rest.
    void Choose(const List<std::int64_t>& offers) {
        offersSeen.AddRange(offers);
        int index = 0;
        while (double(offers[index]) < Prospect(offers.Count() - 1 - index)) ++index;
        won += double(offers[index]);
    }

    double Prospect(int offersLeft) const {
        if (offersLeft == 0) return 0;
        const double rest = Prospect(offersLeft - 1);
        double sum = 0;
        for (const std::int64_t offer : offersSeen) sum += std::max(double(offer), rest);
        return sum / offersSeen.Count();
    }

    void Count(const Spin& spin) {
        if (!spin.isAsWished) Throw("An outcome cannot be shown; see the log");
        cost += double(spin.cost);
        won += double(spin.record.AllWinnings());
    }
};

}

Odds::Odds(const Machine& machine, int plays, std::optional<int> sideBet) {
    const MachinePlan& plan = machine.plan;
    Table table{machine, sideBet.value_or(plan.minBets.Count() - 1)};
    const auto measure = [&](const Outcome& outcome, double chance, int option) {
        table.cost = table.won = 0;
        table.offersSeen.Clear();
        for (int play = 0; play < (chance < Rare ? plays / 4 + 1 : plays); ++play) table.Play(outcome, option);
        rows.Add({outcome.name, chance, table.won / table.cost});
    };
    double weights = 0;
    const auto isDrawn = [&](const Outcome& outcome) { return outcome.in.empty() && outcome.sideBet <= table.sideBet; };
    for (const Outcome& outcome : plan.outcomes) weights += isDrawn(outcome) ? outcome.weight : 0;
    for (const Outcome& outcome : plan.outcomes)
        if (isDrawn(outcome) && outcome.weight > 0) measure(outcome, outcome.weight / weights, -1);
    if (table.collected > 0) rows.Add({"what is collected", 1, table.collected / table.paid});
    for (int option = 0; option < plan.buy.Count(); ++option) measure(machine.OutcomeNamed(MachinePlan::BuyOutcome(option)), 0, option);
}

double Odds::ReturnToPlayer() const {
    double sum = 0;
    for (const Row& row : rows) sum += row.chance * row.win;
    return sum;
}

std::string Odds::ToText() const {
    std::string text;
    for (const Row& row : rows) {
        text += Text::PadRight(row.name, 20);
        text += row.chance > 0
                    ? Format("1 in {0:0.0}, pays {1:0.00} bets: {2:0.0} %\n", 1 / row.chance, row.win, 100 * row.chance * row.win)
                    : Format("returns {0:0} % of its price\n", 100 * row.win);
    }
    return text + Format("Return to the player: {0:0.0} %", 100 * ReturnToPlayer());
}

}
