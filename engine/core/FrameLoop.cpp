#include "engine/core/FrameLoop.h"

#include <csignal>
#include <stdexcept>

namespace Com::Velquor {

namespace {

List<FrameSystem*>& Systems() {
    static auto& systems = *new List<FrameSystem*>;
    return systems;
}

}

FrameSystem::FrameSystem(FramePhase phase, int order) : phase(phase), order(order) {
    const int later =
        Systems().FindIndex([&](FrameSystem* other) { return std::pair(other->phase, other->order) > std::pair(phase, order); });
    Systems().Insert(later < 0 ? Systems().Count() : later, this);
}

FrameSystem::~FrameSystem() { Systems().Remove(this); }

void FrameLoop::Step(double realSeconds) {
    ++Clock::frame;
    Clock::realTime += Clock::realDeltaTime = realSeconds;
    Clock::time += Clock::deltaTime = realSeconds * Clock::timeScale;
    for (int phase = 0; phase <= int(FramePhase::Cleanup); ++phase) Run(FramePhase(phase));
    Creation::FreeRetired();
}

void FrameLoop::Run(FramePhase phase) {
    for (int i = 0; i < Systems().Count(); ++i) {
        FrameSystem* system = Systems()[i];
        if (system->phase < phase) continue;
        if (system->phase > phase) return;
        Guarded([&] { system->Step(); });
        while (i < Systems().Count() - 1 && Systems()[i] != system) ++i; // others may have joined before it meanwhile
    }
}

// Last phase first: the scene goes before the systems that its destroy hooks still speak to.
void FrameLoop::Reset() {
    for (int i = Systems().Count() - 1; i >= 0; --i) Guarded([&] { Systems()[i]->Reset(); });
    Creation::FreeRetired();
    Clock::timeScale = 1;
}

void FrameLoop::Restore() {
    Reset();
    for (int i = Systems().Count() - 1; i >= 0; --i) Guarded([&] { Systems()[i]->Restore(); });
    Creation::FreeRetired();
    Clock::deltaTime = Clock::time = Clock::realDeltaTime = Clock::realTime = 0;
}

List<std::string> FrameLoop::Report() {
    List<std::string> lines;
    for (const FrameSystem* system : Systems()) system->Report(lines);
    return lines;
}

void FrameLoop::TrapArithmeticFaults() {
    struct sigaction action {};
    action.sa_handler = [](int) { throw std::domain_error("Division by zero"); };
    action.sa_flags = SA_NODEFER;
    sigaction(SIGFPE, &action, nullptr);
}

}
