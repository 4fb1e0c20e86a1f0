/*
 * Runs the enlisted steps from `first` to `last`, both included, sorted by place because static
 * objects enlist in no fixed order.
 */
#include "game/casino/modules/StartUpStep.h"

namespace Com::Velquor::Corvane {

void StartUpStep::Run(StartUp first, StartUp last) {
    auto steps = All().Where([&](const StartUpStep* step) { return first <= step->place && step->place <= last; });
    steps.Sort([](const StartUpStep* a, const StartUpStep* b) { return a->place < b->place; });
    for (const StartUpStep* step : steps) step->run();
}

}
