#include "game/data/player/FetchAfter.h"

#include "engine/core/Routine.h"
#include "engine/core/values/Random.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

namespace {

// How often the game checks whether it must fetch the player's data. The first check comes at a random moment, so that not all games call
// the server at the same time.
constexpr int SecondsBetweenLooks = 10;
constexpr TimeSpan TimeForAReply = TimeSpan::FromMinutes(1);
// When a time passed to `FetchAfter` has come, the game waits this much longer before it fetches the player's data, as the server's clock
// may be a little behind.
constexpr TimeSpan ClockTolerance = TimeSpan::FromSeconds(2);

// Keeps the times passed to FetchAfter, and fetches the player's data after each. Does the same after every full hour, when raffles and
// sales may begin.
class ShownEnds : public FeatureState {
public:
    void Add(DateTime end) {
        if (end > known && end < DateTime::MaxValue() && !ends.Contains(end)) ends.Add(end);
    }

protected:
    void OnCreated() override { Start(Watching()); }

    // Notes in `known` when the server made the reply: whatever began before then, such as a sale, is in the player's data. The present
    // time could be too late, as the server sends the same reply again if it was lost.
    void TakePayload(const FetchPlayerServiceResponse& reply) override {
        const DateTime told = DateTime::TryParse(reply.PlayerTO->LastCommunication).value_or(ServerTime::UtcNow()).ToUniversalTime();
        known = told - ClockTolerance;
        askedAt = {};
        ends.RemoveAll([this](DateTime end) { return end <= known; });
        Add(told.Date().AddHours(told.Hour() + 1));
    }

private:
    Routine Watching() {
        for (double wait = Random::Shared().Range(0, SecondsBetweenLooks * 1000) / 1000.0;; wait = SecondsBetweenLooks) {
            co_await Seconds{wait};
            const DateTime now = ServerTime::UtcNow();
            if (askedAt + TimeForAReply > now || !ends.Any([&](DateTime end) { return end <= now - ClockTolerance; })) continue;
            askedAt = now;
            CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
        }
    }

    List<DateTime> ends;
    DateTime known, askedAt;
};

STATE_CONTROLLER(ShownEnds)

}

void FetchAfter(DateTime end) {
    if (GameEngine::HasStateController<ShownEnds>()) GameEngine::GetStateController<ShownEnds>()->Add(end);
}

}
