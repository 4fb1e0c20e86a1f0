#pragma once
#include "backend/slots/Spin.h"

#include <functional>

namespace Com::Velquor::Server {

// Plays a machine, and keeps in the session how far the player has got. It knows neither his account nor his request: the caller takes a
// spin's cost and pays its wins. A Spin that it returns must not outlive this object.
class SlotGame {
public:
    struct Bet {
        std::int64_t multiplier = 1;
        int sideBet = 0;
        std::string parameter;
    };

    // Called for each spin and purchase before its wins are summed, and may still change them.
    using Settle = std::function<void(Spin&)>;

    SlotGame(const Machine& machine, SlotSession& session, BetStates& states, Settle settle = {});

    // Opens the machine. An unfinished round is given up.
    Spin NewGame(std::int64_t multiplier);
    // `Play` plays one spin, and `Purchase` buys a feature. Both throw if that isn't possible now, such as for a free spin when none is
    // left. `Play` needs the bet only for a paid spin.
    Spin Play(const ModePlan& mode, const Bet& bet);
    Spin Purchase(int option, const Bet& bet);

    const ModePlan& NextMode() const { return *machine.FindMode(round.mode); }
    // The name of the latest spin's outcome; empty for a respin that no outcome has planned.
    const std::string& PlayedOutcome() const { return outcome; }

private:
    void StartRound(const Bet& bet);
    Step NextStep(const Spin& spin);
    Step TakeStep();
    // The next spin can bring the outcomes that have this value in `Outcome::in`.
    std::string NextIn(const ModePlan& mode) const { return round.again ? Outcome::Again : mode.name; }
    const Outcome& Draw(const ModePlan& mode, bool onlyPlain);
    bool MustWinOwed(const Spin& spin) const;
    void Run(Spin& spin);
    void ComposeFields(Spin& spin);
    void CountSpins(Spin& spin);
    void Describe(Spin& spin);
    void Remember(const Spin& spin);

    const Machine& machine;
    SlotSession& session;
    BetStates& states;
    const Settle settle;
    RoundState round;
    Random random;
    std::string outcome;
    // Whether the latest spin is a second or later step of its outcome. Such a spin wins just what its step says, and doesn't make up for
    // what the round still owes the player (`RoundState::owed`).
    bool isWinPlanned = false;
};

// The record from which a client resumes an open round.
JsonValue InterruptedRecord(const Round& round);

}
