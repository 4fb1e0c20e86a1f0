#include "game/casino/modules/StartUpStep.h"

namespace Com::Velquor::Corvane {

namespace {

struct Step {
    StartUpStage stage;
    int order;
    void (*run)();
};

List<Step>& Steps() {
    static auto& steps = *new List<Step>;
    return steps;
}

}

StartUpStep::StartUpStep(StartUpStage stage, int order, void (*run)()) { Steps().Add({stage, order, run}); }

void StartUpStep::RunAll(StartUpStage stage) {
    Steps().Sort([](const Step& a, const Step& b) { return a.order < b.order; });
    for (const Step& step : Steps())
        if (step.stage == stage) step.run();
}

}
