#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"
#include "game/data/gateway/BackendService.h"

namespace Com::Velquor::Corvane {

// New amounts have arrived, or another player has won a jackpot.
class BaseProgressivesManagerEvent : public BaseGameEvent {
public:
    static constexpr const char* OnProgressivesValuesUpdated = "BaseProgressivesManagerEvent.OnProgressivesValuesUpdated";
    static constexpr const char* OnJackpotWin = "BaseProgressivesManagerEvent.OnJackpotWin";

    explicit BaseProgressivesManagerEvent(std::string_view eventType, Ptr<ProgressivesMessageWinEntry> winner = {})
        : BaseGameEvent(eventType), WinnerInfo(std::move(winner)) {}

    Ptr<ProgressivesMessageWinEntry> WinnerInfo;
};

// Knows what every jackpot pool holds, and counts up the one number that all its meters show. When a shared pool's number arrives, it drops
// back by the pool's buffer and climbs again; without a buffer it rests. No pool falls while a spin is on show: that would give its win
// away.
class ProgressivesManager : public NodeMessagesReceiver, public virtual IGameService {
public:
    static Ref<ProgressivesManager> Get();

    // 0 for a pool of which nothing is known.
    std::int64_t GetProgressiveTweenedValue(const PoolRow& row) const { return pools.Get(row).tweened; }
    // What the jackpot pays now at this multiplier: its seed, and the pool, which belongs to those who play with coins. In a battle the
    // seed shrinks with the bets.
    std::int64_t WorthAt(const PoolRow& row, std::int64_t multiplier, double minBetRatio = 1) const;

    Ref<IMessagingManager> TargetMessagingManager() const override;
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    using Event = BaseProgressivesManagerEvent;
    struct Pool {
        std::int64_t current = 0, start = 0, tweened = 0;
        bool isLocal = false;
    };

    void RegisterNodeListeners();
    void UpdateLocalProgressivesValues();
    void OnValuesRecieved(Ptr<ProgressivesMessageSTO> message);
    void UpdateSharedProgressivesValues();
    void OnWinRecieved(Ptr<ProgressivesMessageSTO> message);
    void OnUpdate();

    std::int64_t GetPoolSize(const SlotsProgressivesDataVO& row) const;
    void SetCurrentValue(const PoolRow& row, std::int64_t value);

    Ptr<ProgressivesMessageSTO> currentMessageSTO;
    bool hasUnannouncedValues = false, hasFallen = false;
    List<Ptr<ProgressivesMessageWinEntry>> newJackpotWinNotificationsList;
    Dictionary<PoolRow, Pool> pools;
    const Ptr<Event> cachedValuesUpdateEvent = Create<Event>(Event::OnProgressivesValuesUpdated);
};

// Asks for the player's own pools alone, by the game's version. They also come with the player and with every spin.
inline constexpr BackendService<GetPlayerProgressivesDataServiceResponse, std::string> GetPlayerProgressivesDataService{
    "playerService", "getProgressivesData"};

}
