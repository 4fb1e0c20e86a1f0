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

// The game checks every 10 s. Each player's game starts at a random moment, so that not all call the server at the same time.
constexpr int SecondsBetweenLooks = 10;
constexpr TimeSpan TimeForAReply = TimeSpan::FromMinutes(1);
// Allows for small differences between the clocks, and for the time that a reply needs.
constexpr TimeSpan Doubt = TimeSpan::FromSeconds(2);

// The times passed to FetchAfter, and the time up to which the player's data is known. There is also a fetch after each full hour, as much
// begins or ends then that no view has shown before, such as a raffle or a sale.
class ShownEnds : public FeatureState {
public:
    void Add(DateTime end) {
        if (end > known && end < DateTime::MaxValue() && !ends.Contains(end)) ends.Add(end);
    }

protected:
    void OnCreated() override { Start(Watching()); }

    // Uses the time in the reply and not the present one: if a reply was lost, the server sends the same old data again.
    void TakePayload(const FetchPlayerServiceResponse& reply) override {
        const DateTime told = DateTime::TryParse(reply.PlayerTO->LastCommunication).value_or(ServerTime::UtcNow()).ToUniversalTime();
        known = told - Doubt;
        askedAt = {};
        ends.RemoveAll([this](DateTime end) { return end <= known; });
        Add(told.Date().AddHours(told.Hour() + 1));
    }

private:
    Routine Watching() {
        for (double wait = Random::Shared().Range(0, SecondsBetweenLooks * 1000) / 1000.0;; wait = SecondsBetweenLooks) {
            co_await Seconds{wait};
            const DateTime now = ServerTime::UtcNow();
            if (askedAt + TimeForAReply > now || !ends.Any([&](DateTime end) { return end <= now - Doubt; })) continue;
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
