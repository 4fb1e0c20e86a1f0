#pragma once
#include "backend/slots/Spin.h"

#include <functional>

namespace Com::Velquor::Server {

// Plays a machine on a session. It knows no player and no request: the caller takes a spin's cost and pays its wins.
// A Spin that it answers lasts as long as this object.
class SlotGame {
public:
    struct Bet {
        std::int64_t multiplier = 1;
        int sideBet = 0;
        std::string parameter;
    };

    // Has the last word on the wins of a spin or a purchase, before they are summed.
    using Settle = std::function<void(Spin&)>;

    SlotGame(const Machine& machine, SlotSession& session, BetStates& states, Settle settle = {});

    // Gives up whatever was running.
    Spin NewGame(std::int64_t multiplier);
    // The bet counts only for a paid spin. These two throw for a request that no client in step with the session would send.
    Spin Play(const ModePlan& mode, const Bet& bet);
    Spin Purchase(int option, const Bet& bet);

    // The mode that a client would name next.
    const ModePlan& NextMode() const { return *machine.FindMode(round.mode); }
    // Which outcome the latest step was taken from; empty for a respin that follows none.
    const std::string& PlayedOutcome() const { return outcome; }

private:
    void StartRound(const Bet& bet);
    Step NextStep(const Spin& spin);
    Step TakeStep();
    // The `in` of the outcomes from which the next spin is drawn.
    std::string NextIn(const ModePlan& mode) const { return round.again ? Outcome::Again : mode.name; }
    const Outcome& Draw(const ModePlan& mode, bool onlyPlain);
    bool MayBeLast(const Spin& spin) const;
    void Run(Spin& spin);
    JsonValue ComposeFields(Spin& spin);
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
    bool isWritten = false; // whether the latest step is not the first of its outcome
};

// The record from which a client resumes an open round.
JsonValue InterruptedRecord(const Round& round);

}
