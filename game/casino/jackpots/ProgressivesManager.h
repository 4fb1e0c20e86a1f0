#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"
#include "game/data/gateway/BackendService.h"

namespace Com::Velquor::Corvane {

// Dispatched when new amounts have arrived, or when another player has won a jackpot.
class BaseProgressivesManagerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnProgressivesValuesUpdated = "BaseProgressivesManagerEvent.OnProgressivesValuesUpdated";
    static constexpr const char* OnJackpotWin = "BaseProgressivesManagerEvent.OnJackpotWin";

    explicit BaseProgressivesManagerEvent(std::string_view eventType, Ptr<ProgressivesMessageWinEntry> winner = {})
        : BaseGameEvent(eventType), WinnerInfo(std::move(winner)) {}

    Ptr<ProgressivesMessageWinEntry> WinnerInfo;
};

// Knows how many coins are in every jackpot pool, and which number its meters show. This number counts up to the true amount from a little
// below it (by TickerBufferPercent). For a pool that all players share, the count begins again when it is over, so that the meter never
// stands still. While a spin is shown no amount is lowered, as that would give away what the spin has won.
class ProgressivesManager : public NodeMessagesReceiver, public virtual IGameService {
public:
    static Ref<ProgressivesManager> Get();

    // The number on the pool's meters; 0 for an unknown pool.
    std::int64_t GetProgressiveTweenedValue(const PoolRow& row) const { return pools.Get(row).tweened; }
    // What the jackpot pays now at this bet multiplier. In a battle, pass `MinBetRatio` of the machine's logic as `minBetRatio`.
    std::int64_t WorthAt(const PoolRow& row, std::int64_t multiplier, double minBetRatio = 1) const;

    Ref<IMessagingManager> TargetMessagingManager() const override;
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    using Event = BaseProgressivesManagerEvent;
    struct Pool {
        // `latest` is what is in the pool, `current` the amount to which the meters count up, and `tweened` the number that they show now.
        // `current` follows `latest`, but doesn't fall while a spin is shown, as that could give away a jackpot that it has won.
        std::int64_t latest = 0, current = 0, tweened = 0;
        bool isLocal = false;
    };

    void RegisterNodeListeners();
    void UpdateLocalProgressivesValues();
    void OnValuesRecieved(Ptr<ProgressivesMessageSTO> message);
    void OnWinRecieved(Ptr<ProgressivesMessageSTO> message);
    void OnUpdate();

    std::int64_t GetPoolSize(const SlotsProgressivesDataVO& row) const;
    void SetCurrentValue(const PoolRow& row, std::int64_t value);

    Ptr<ProgressivesMessageSTO> currentMessageSTO;
    bool hasUnannouncedValues = false;
    List<Ptr<ProgressivesMessageWinEntry>> newJackpotWinNotificationsList;
    Dictionary<PoolRow, Pool> pools;
    const Ptr<Event> cachedValuesUpdateEvent = Create<Event>(Event::OnProgressivesValuesUpdated);
};

// Fetches what is in the jackpots that only this player fills. The argument is the game's version.
inline constexpr BackendService<GetPlayerProgressivesDataServiceResponse, std::string> GetPlayerProgressivesDataService{
    "playerService", "getProgressivesData"};

}
