#include "backend/slots/Odds.h"

#include "backend/slots/MachineVisit.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/WeightedDraw.h"

#include <cmath>

namespace Com::Velquor::Server {

namespace {

// Outcomes with a lower chance are played less often: they add little to the sum, and it takes long to find a face for them.
constexpr double Rare = 0.002;

// Adds up what many trial plays have won: those of one outcome, of one purchase, or of the features for which the player collects symbols.
struct Sample {
    std::string name;
    double chance = 0;
    int option = -1;
    int plays = 0;
    double sum = 0, squares = 0; // the sum of all plays' wins, each divided by what the play cost, and the sum of their squares
    int winning = 0, featured = 0, poor = 0;
    // The coins that features have offered the player in the plays of this sample. `MachineVisit` needs them to guess whether a better
    // offer will follow. Each sample has its own list, as a purchase may multiply its offers.
    List<std::int64_t> offersSeen;

    void Add(double win, bool isFeatured) {
        ++plays;
        sum += win;
        squares += win * win;
        winning += win > 0;
        featured += isFeatured;
        poor += isFeatured && win < 1;
    }
    Odds::Row Row() const {
        const double mean = sum / plays, spread = std::sqrt(std::max(squares / plays - mean * mean, 0.0));
        return {
            name, chance, mean, spread / std::sqrt(plays), spread, double(winning) / plays, double(featured) / plays, double(poor) / plays};
    }
};

// Plays the sample's outcome or purchase once, and adds the result to the sample.
void Try(MachineVisit& visit, int sideBet, Sample& sample) {
    if (sample.option < 0) visit.session.asked = {sample.name};
    visit.cost = visit.won = 0;
    std::swap(visit.offersSeen, sample.offersSeen);
    visit.Play({visit.machine->plan.multipliers.First(), sideBet, sample.option});
    std::swap(visit.offersSeen, sample.offersSeen);
    sample.Add(visit.won / visit.cost, visit.wasFeatured);
}

List<Sample> SamplesOf(const Machine& machine, int sideBet) {
    const MachinePlan& plan = machine.plan;
    List<Sample> samples;
    double weights = 0;
    for (const Outcome& outcome : plan.outcomes) {
        if (!outcome.in.empty() || outcome.sideBet > sideBet || outcome.weight <= 0) continue;
        samples.Add({outcome.name, outcome.weight});
        weights += outcome.weight;
    }
    for (Sample& sample : samples) sample.chance /= weights;
    for (int option = 0; option < plan.buy.Count(); ++option) samples.Add({MachinePlan::BuyOutcome(option), 0, option});
    return samples;
}

Sample& Draw(List<Sample>& samples, Random& random) {
    WeightedDraw draw(random);
    Sample* drawn = nullptr;
    for (Sample& sample : samples)
        if (draw.Takes(sample.chance)) drawn = &sample;
    return *drawn;
}

}

Odds::Odds(const Machine& machine, int spins, int plays, std::optional<int> sideBet) {
    const int level = sideBet.value_or(machine.plan.minBets.Count() - 1);
    List<Sample> samples = SamplesOf(machine, level);
    Sample collected{"what is collected", 1};
    Random random(1);
    MachineVisit visit{.machine = &machine, .session = {.seed = 1}};
    for (int spin = 1; spin <= spins; ++spin) {
        Try(visit, level, Draw(samples, random));
        visit.won = 0;
        visit.PlayCollected({machine.plan.multipliers.First(), level});
        const double ofCollected = visit.won / visit.cost;
        collected.Add(ofCollected, ofCollected > 0);
        for (Sample& sample : samples) {
            const std::int64_t needed = sample.option < 0 && sample.chance < Rare ? plays / 4 + 1 : plays;
            if (sample.plays >= needed * spin / spins) continue;
            MachineVisit aside = visit;
            aside.session.seed = std::int64_t(random.NextBits() >> 1);
            Try(aside, level, sample);
        }
    }
    if (collected.sum > 0) samples.Add(collected);
    for (const Sample& sample : samples) rows.Add(sample.Row());
}

double Odds::Average(double Row::*figure) const {
    double sum = 0;
    for (const Row& row : rows) sum += row.chance * row.*figure;
    return sum;
}

double Odds::Error() const {
    double squares = 0;
    for (const Row& row : rows) squares += std::pow(row.chance * row.error, 2);
    return std::sqrt(squares);
}

double Odds::Spread() const {
    double squares = 0;
    for (const Row& row : rows) squares += row.chance * (row.spread * row.spread + row.win * row.win);
    return std::sqrt(std::max(squares - std::pow(ReturnToPlayer(), 2), 0.0));
}

std::string Odds::ToText() const {
    std::string text;
    for (const Row& row : rows) {
        text += Text::PadRight(row.name, 20);
        text += row.chance > 0
                    ? Format("1 in {0:0.0}, pays {1:0.00} bets: {2:0.0} %\n", 1 / row.chance, row.win, 100 * row.chance * row.win)
                    : Format("returns {0:0} % of its price\n", 100 * row.win);
    }
    return text + Format("Return to the player: {0:0.0} %, give or take {1:0.0}", 100 * ReturnToPlayer(), 100 * Error());
}

}
