#pragma once
#include "engine/core/Routine.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/casino/controllers/BaseCasinoGameController.h"
#include "game/features/raids/RaidsContract.h"
#include "game/features/raids/RaidsRecords.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

class BaseServiceCall;
class RaidsGameController;
class RaidsGateway;
class RaidStorage;

// One of the RaidsEvents, with whichever of these it is about.
class RaidsEvent : public BaseGameEvent {
public:
    using BaseGameEvent::BaseGameEvent;

    Ptr<RaidEventInfo> Current, Previous;
    Ptr<Backend::StealResponse> StealResponse;
    Ptr<Backend::OpenStashResponse> OpenStashResponse;
    Backend::EnemyUserInfo EnemyUserInfo;
    bool IsUserSelected = false;
};

// Keeps the raid event and the player's state in it, and does all the talking to the raid server. Its record counts as soon as it comes.
// What the player sees changes step by step as a reply is shown, and catches up with the record at the end of the show.
class RaidsManager : public NodeMessagesReceiver, public IRaids {
public:
    static constexpr const char* REVENGE_HISTORY_KEY = "Raid.RevengeHistory";
    static constexpr int REVENGE_HISTORY_MAX = 5;

    static bool Enabled();
    explicit RaidsManager(std::string (*gatewayUrlAction)()) : gatewayUrlAction(gatewayUrlAction) {}
    Ref<IMessagingManager> TargetMessagingManager() const override;
    void Destroy() override;

    // The server
    void InitializeGateway();
    const Ptr<RaidsGateway>& Gateway() const { return gateway; }
    std::string GetLatestRaidServerToken() const { return latestRaidServerToken; }
    void SetLatestRaidServerToken(const std::string& token);
    const std::string& LatestSpinToken() const { return latestSpinToken; }
    // Waits for a token, if there is none yet.
    void RequestRaidsInfo();
    // True from the first failure until the game starts again.
    bool ReceivedServerError() const { return receivedServerError; }

    // The event. Both records are missing until the first reply.
    bool Initialized() const { return !receivedServerError && latestRaidEventInfo; }
    bool IsEventActive() const override { return latestRaidEventInfo && latestRaidEventInfo->IsActive(); }
    const Ptr<RaidEventInfo>& LatestRaidEventInfo() const { return latestRaidEventInfo; }
    UserRaidData* LatestUserRaidData() const { return latestRaidEventInfo ? &latestRaidEventInfo->userRaidData : nullptr; }
    Ptr<MenuTileInfo> ActiveMenuTileInfo();

    // The balances

    // A cost or a reward of the raid itself.
    static void Store(const std::string& itemType, std::int64_t amount);
    static std::int64_t MaxEnergy();
    std::int64_t StoredEnergy() const;
    std::int64_t StoredCoins() const;
    std::int64_t StoredShields() const;
    std::int64_t StoredSteal() const;
    std::int64_t StoredStash() const;
    // Whether a reply is under way or being shown.
    bool IsRecordDue() const;
    // Adds an item that was bought or given to the record.
    void AddToRecord(std::string_view itemType, std::int64_t amount);
    // Whether the server may have paid a stash that is not among the player's coins yet.
    bool IsStashDue() const { return bool(openedStash); }
    bool CanRaid() const { return StoredSteal() > 0; }
    bool CanOpenStash() const { return StoredStash() > 0; }
    // Stores the energy that has fallen due, however many bars count down to it. A change of energy starts or ends the countdown.
    void EnergyCountdownExpired();
    // An empty id stands for a spin without a match.
    static std::int64_t GetRewardAmountForSymbol(std::string_view symbolId);

    // The machine
    void LoadRaidMachine(CasinoGameDelegate onSuccess, Delegate<void()> onFailure);
    // What the machine's show has not reached yet still counts for the player.
    void UnloadRaidMachine();
    // Empty while it is not loaded.
    const Ptr<RaidsGameController>& GameController() const { return gameController; }
    // To call when a spin's reply has come, and when its rewards have been stored.
    void OnSpinReplied(const SpinResponse& reply) { BeginShow(reply); }
    void OnSpinResultReceived() { EndShow(); }

    // A steal and the stash, each in its order. Outside the event nothing is asked.
    void InvokePickEnemyRandomly();
    void InvokePickEnemyById(const std::string& enemyPlayerId, bool isRevenge, std::int64_t raidTimestamp);
    const EnemyUserInfo& SelectedEnemyInfo() const { return selectedEnemyInfo; }
    const List<AttackerInfo>& RevengeList() const { return revengeList; }
    void InvokeSteal();
    void OnStealSequenceCompleted(const Ptr<StealResponse>& stealResponse);

    void InvokeOpenStash();
    // Adds the opened stash to the player's coins, once.
    void PayOpenedStash();
    void OnAwardMinimum(const Ptr<OpenStashResponse>& openStashResponse);

    static void RegisterRevengeAttack(std::string_view attackerId, std::int64_t raidTimestamp);
    static bool IsInRevengeAttackerHistory(std::string_view attackerId, std::int64_t raidTimestamp);

protected:
    void OnCreated() override;

private:
    bool IsReplyDue() const;
    void BeginShow(const RaidRemoteResponse& reply);
    void EndShow();
    void CatchUp();
    void Adopt(const RaidEventInfo& info);
    void SetLatestRaidEventInfo(const RaidEventInfo& info);
    void UpdateRaidTokens(const UserRaidData& data);
    void AnnounceAt(DateTime moment, const char* eventType);
    void CatchUpWithEndedEvent();
    List<TileMessageInfo> GetTileMessageInfo() const;
    void OnTileLoaded(Ref<BaseLobbyTile> loaded);
    void OnRaidAttackerAlert(Ptr<RaidAttackMessageSTO> message);

    Routine Informing();
    Routine PickingRandomly();
    Routine PickingById(std::string enemyPlayerId);
    void OnPickedEnemy(const EnemyUserInfo& enemy, bool isUserSelected);
    Routine Stealing();
    Routine OpeningStash();
    void OnRaidCallFailure();
    bool HasFailed(const BaseServiceCall& call, const std::string& complaint, const char* report);

    std::string (*gatewayUrlAction)();
    Ptr<RaidsGateway> gateway;
    Ptr<RaidStorage> storage;
    std::string latestRaidServerToken, latestSpinToken;
    bool isInfoWaitingForToken = false, receivedServerError = false;

    Ptr<RaidEventInfo> latestRaidEventInfo;
    bool isShowing = false;
    std::optional<std::int64_t> openedStash; // 0 until the server has told its coins

    EnemyUserInfo selectedEnemyInfo;
    List<AttackerInfo> revengeList;
    std::string revengeTargetId;
    std::int64_t revengeRaidTime = 0;

    Ptr<RaidsGameController> gameController;
    Ref<BaseLobbyTile> tile;
};

inline RaidsManager& Raids() { return *GameEngine::GetService<RaidsManager>(); }

}
