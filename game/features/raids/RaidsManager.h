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

// Something that has happened in a raid. The names of these events are in `RaidsEvents`. Each sets only the members that belong to it.
class RaidsEvent : public BaseGameEvent {
public:
    using BaseGameEvent::BaseGameEvent;

    Ptr<RaidEventInfo> Current, Previous;
    Ptr<Backend::StealResponse> StealResponse;
    Ptr<Backend::OpenStashResponse> OpenStashResponse;
    Backend::EnemyUserInfo EnemyUserInfo;
    bool IsUserSelected = false;
};

// Talks to the raid server, and keeps its latest record of the event and the player. While the machine shows a reply, the player still sees
// the older amounts of his items, which change step by step. Afterwards they are set to those in the record.
class RaidsManager : public NodeMessagesReceiver, public IRaids {
public:
    static constexpr const char* REVENGE_HISTORY_KEY = "Raid.RevengeHistory";
    static constexpr int REVENGE_HISTORY_MAX = 5;

    static bool Enabled();
    explicit RaidsManager(std::string (*gatewayUrlAction)()) : gatewayUrlAction(gatewayUrlAction) {}
    Ref<IMessagingManager> TargetMessagingManager() const override;
    void Destroy() override;

    void InitializeGateway();
    const Ptr<RaidsGateway>& Gateway() const { return gateway; }
    std::string GetLatestRaidServerToken() const { return latestRaidServerToken; }
    void SetLatestRaidServerToken(const std::string& token);
    const std::string& LatestSpinToken() const { return latestSpinToken; }
    // Asks the raid server for the event and the player's state. Before the backend has sent the token for that server, waits for it.
    void RequestRaidsInfo();
    // Whether a request has failed since the game was started. Then there are no raids until the next start.
    bool ReceivedServerError() const { return receivedServerError; }

    // Whether the raid server has reported an event, and no request has failed. Before the first report, `LatestRaidEventInfo` and
    // `LatestUserRaidData` are null.
    bool Initialized() const { return !receivedServerError && latestRaidEventInfo; }
    bool IsEventActive() const override { return latestRaidEventInfo && latestRaidEventInfo->IsActive(); }
    const Ptr<RaidEventInfo>& LatestRaidEventInfo() const { return latestRaidEventInfo; }
    UserRaidData* LatestUserRaidData() const { return latestRaidEventInfo ? &latestRaidEventInfo->userRaidData : nullptr; }
    Ptr<MenuTileInfo> ActiveMenuTileInfo();

    // Changes how much the player sees of a raid item, such as energy. A negative `amount` takes some away. The amounts in
    // `LatestUserRaidData()` don't change, as the server's replies bring new ones.
    static void Store(const std::string& itemType, std::int64_t amount);
    static std::int64_t MaxEnergy();
    std::int64_t StoredEnergy() const;
    std::int64_t StoredCoins() const;
    std::int64_t StoredShields() const;
    std::int64_t StoredSteal() const;
    std::int64_t StoredStash() const;
    // Whether a reply of the raid server is on its way, or the machine hasn't finished showing one.
    bool IsRecordDue() const;
    // Adds an item to `LatestUserRaidData()`. Needed if the player has got it outside of the raids, for example in the store.
    void AddToRecord(std::string_view itemType, std::int64_t amount);
    // Whether the player has opened his stash, but its coins have not been added to his balance yet.
    bool IsStashDue() const { return bool(openedStash); }
    bool CanRaid() const { return StoredSteal() > 0; }
    bool CanOpenStash() const { return StoredStash() > 0; }
    // Adds the energy that the player has got back by waiting. If none is due yet, does nothing.
    void EnergyCountdownExpired();
    // How much three of this symbol pay. An empty id stands for a spin without a match.
    static std::int64_t GetRewardAmountForSymbol(std::string_view symbolId);

    void LoadRaidMachine(CasinoGameDelegate onSuccess, Delegate<void()> onFailure);
    // Unloads the machine. The player gets the rewards that it hasn't shown yet.
    void UnloadRaidMachine();
    // The controller of the raid's machine. Null while the machine isn't loaded.
    const Ptr<RaidsGameController>& GameController() const { return gameController; }
    // Call `OnSpinReplied` when a spin's reply has come, and `OnSpinResultReceived` when its rewards have been stored. In between, the
    // player still sees older amounts of his raid items than those in the reply.
    void OnSpinReplied(const SpinResponse& reply) { BeginShow(reply); }
    void OnSpinResultReceived() { EndShow(); }

    // To steal, first pick an enemy, then call `InvokeSteal`, and when its reply has been shown, `OnStealSequenceCompleted`. Without a
    // running event, these functions send no request.
    void InvokePickEnemyRandomly();
    void InvokePickEnemyById(const std::string& enemyPlayerId, bool isRevenge, std::int64_t raidTimestamp);
    const EnemyUserInfo& SelectedEnemyInfo() const { return selectedEnemyInfo; }
    const List<AttackerInfo>& RevengeList() const { return revengeList; }
    void InvokeSteal();
    void OnStealSequenceCompleted(const Ptr<StealResponse>& stealResponse);

    void InvokeOpenStash();
    // Adds the coins of the opened stash to the player's balance. Does nothing if that has been done: this is called when the coins fly to
    // their counter, and again when the player leaves the machine.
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
    // Set while the player opens his stash of raided coins: how many coins it has brought him, or 0 until the server has told that.
    std::optional<std::int64_t> openedStash;

    EnemyUserInfo selectedEnemyInfo;
    List<AttackerInfo> revengeList;
    std::string revengeTargetId;
    std::int64_t revengeRaidTime = 0;

    Ptr<RaidsGameController> gameController;
    Ref<BaseLobbyTile> tile;
};

inline RaidsManager& Raids() { return *GameEngine::GetService<RaidsManager>(); }

}
