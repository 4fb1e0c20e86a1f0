#pragma once
#include "benchmarks/support/FrameWatch.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {

// A player at the machines, in a 1920 x 1080 window whose frames are timed.
struct WatchedPlayer : MachineFixture {
    WatchedPlayer() { SetUp(); }
    ~WatchedPlayer() override { TearDown(); }
    void TestBody() override {}

    // Whether the backend can give this outcome to any spin. Other outcomes come only within a feature, after another outcome, with a side
    // bet, or if the player buys them.
    static bool ComesInAnySpin(const Server::Outcome& outcome) {
        return outcome.in.empty() && outcome.after.empty() && !outcome.sideBet && !outcome.name.starts_with("buy");
    }

    Window window{{.isOffScreen = true}};
    FrameWatch watch{window, TestBackend::HostName};
};

}
