#include "game/data/player/FetchAfter.h"

#include "engine/core/Routine.h"
#include "engine/core/values/Random.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerShare.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

namespace {

// Each game looks every 10 s, but from a moment of its own, so that the backend isn't asked by all of them at once.
constexpr int SecondsBetweenLooks = 10;
constexpr TimeSpan TimeForAReply = TimeSpan::FromMinutes(1);
// Allows for clocks that differ a little, and for the time that a reply was on its way.
constexpr TimeSpan Doubt = TimeSpan::FromSeconds(2);

// The ends that views have shown, and the time up to which the backend has told all that the player has. He also needs a fetch after each
// full hour, as much begins and ends then that no view has shown him, such as a raffle or a sale.
class ShownEnds : public PlayerShare {
public:
    void Add(DateTime end) {
        if (end > known && end < DateTime::MaxValue() && !ends.Contains(end)) ends.Add(end);
    }

protected:
    void OnCreated() override { Start(Watching()); }

    // Counts from the payload's own time, as an answer that was lost comes again as it was.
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
