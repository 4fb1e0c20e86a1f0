#pragma once
#include "framework/core/time/ServerTime.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/Meddler.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {

// A new player in the lobby, with functions for tests of his rewards.
class RewardsTest : public LobbyScreenTest {
public:
    static void AwaitOn(std::string_view path) {
        if (!StepUntil([&] { return IsShown(path) && IsOn(path); })) Throw(Format("{0} stays off", path));
    }
    static std::string TextOf(std::string_view path) { return IsShown(path) ? Velquor::TextOf(path) : ""; }
    // As if the device's clock had been set ahead while the game runs. The next reply corrects it.
    static void SetDeviceAhead(TimeSpan time) { ServerTime::SetServerOffsetTimespan(ServerTime::ServerOffsetTimespan() + time); }

    // Runs these commands on the backend, and lets the client fetch what they have changed.
    void Tell(const List<std::string>& commands) {
        for (const std::string& command : commands) backend.Command(command);
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(1);
    }

    // Expects the error popup for this refusal, and restarts the game as the popup does.
    void ExpectRefusal(std::string_view reason) {
        Play("wait 1s \n wait for primaryButton");
        ExpectError(reason);
        ForgetErrors();
        EXPECT_TRUE(IsInSync());
        Restart();
    }

    // Changes the value of this member in the next reply that has it.
    void SpoilNext(const std::string& member, const JsonValue& value) {
        meddler.spoil = [member, value, isDone = false](JsonValue& answer) mutable {
            if (answer.Contains(member) && !std::exchange(isDone, true)) *answer.Find(member) = value;
        };
    }

protected:
    void SetUp() override { meddler.StepIn(), Start(); }

private:
    Meddler meddler{backend};
};

}
