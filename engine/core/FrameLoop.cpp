#include "engine/core/FrameLoop.h"

#include <array>
#include <csignal>
#include <stdexcept>

namespace Com::Velquor {

namespace {

constexpr int PhaseCount = int(FramePhase::Cleanup) + 1;

List<FrameSystem*>& SystemsOf(FramePhase phase) {
    static auto& byPhase = *new std::array<List<FrameSystem*>, PhaseCount>;
    return byPhase[int(phase)];
}

template <class F> void ForEachFromLast(F call) {
    for (int phase = PhaseCount - 1; phase >= 0; --phase) {
        const List<FrameSystem*>& systems = SystemsOf(FramePhase(phase));
        for (int i = systems.Count() - 1; i >= 0; --i) Guarded([&] { call(*systems[i]); });
    }
}

}

FrameSystem::FrameSystem(FramePhase phase, int order) : phase(phase), order(order) {
    List<FrameSystem*>& systems = SystemsOf(phase);
    const int later = systems.FindIndex([&](const FrameSystem* other) { return other->order > order; });
    systems.Insert(later < 0 ? systems.Count() : later, this);
}

FrameSystem::~FrameSystem() { SystemsOf(phase).Remove(this); }

void FrameLoop::Step(double realSeconds) {
    ++Clock::frame;
    Clock::realTime += Clock::realDeltaTime = realSeconds;
    Clock::time += Clock::deltaTime = realSeconds * Clock::timeScale;
    for (int phase = 0; phase < PhaseCount; ++phase) Run(FramePhase(phase));
    Creation::FreeRetired();
}

void FrameLoop::Run(FramePhase phase) {
    const List<FrameSystem*>& systems = SystemsOf(phase);
    for (int i = 0; i < systems.Count(); ++i) {
        FrameSystem* system = systems[i];
        if (!system->isStepped) continue;
        Guarded([&] { system->Step(); });
        while (i < systems.Count() - 1 && systems[i] != system) ++i; // other systems may have been added before this one meanwhile
    }
}

// Resets the last phase first, so that the scene is destroyed while the systems that its OnDestroy functions call still work.
void FrameLoop::Reset() {
    ForEachFromLast([](FrameSystem& system) { system.Reset(); });
    Creation::FreeRetired();
    Clock::timeScale = 1;
}

void FrameLoop::Restore() {
    Reset();
    ForEachFromLast([](FrameSystem& system) { system.Restore(); });
    Creation::FreeRetired();
    Clock::deltaTime = Clock::time = Clock::realDeltaTime = Clock::realTime = 0;
}

List<std::string> FrameLoop::Report() {
    List<std::string> lines;
    for (int phase = 0; phase < PhaseCount; ++phase)
        for (const FrameSystem* system : SystemsOf(FramePhase(phase))) system->Report(lines);
    return lines;
}

// Makes a division by zero throw, but only on processors that signal it. Code that divides by a number from data uses `NonZero`, which
// throws on all of them.
void FrameLoop::TrapArithmeticFaults() {
    struct sigaction action {};
    action.sa_handler = [](int) { throw std::domain_error("Division by zero"); };
    action.sa_flags = SA_NODEFER;
    sigaction(SIGFPE, &action, nullptr);
}

}
