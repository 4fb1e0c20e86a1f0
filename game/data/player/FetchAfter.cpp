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

// Each game looks so often, from a moment of its own on, so that the backend is not asked by all of them at once.
constexpr int SecondsBetweenLooks = 10;
constexpr TimeSpan TimeForAReply = TimeSpan::FromMinutes(1);
// The clocks differ a little, and a reply may tell of the time before it was on its way.
constexpr TimeSpan Doubt = TimeSpan::FromSeconds(2);

// What has ended, or will, since the backend last told all that the player has. Whoever leaves a machine is told by that, too. With each
// hour much begins and ends that no view may have shown him yet, such as a clan tournament, a raffle, a sale or the hour's jackpot.
class ShownEnds : public PlayerShare {
public:
    void Add(DateTime end) {
        if (end > known && end < DateTime::MaxValue() && !ends.Contains(end)) ends.Add(end);
    }

protected:
    void OnCreated() override { Start(Watching()); }

    // By the payload's own time: an answer that was lost comes again as it was, and the phone may have slept meanwhile.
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
