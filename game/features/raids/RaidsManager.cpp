// The part of `RaidsManager` that talks to the raid server, and keeps the event and the player's items. RaidActions.cpp has the actions at
// the machine.
#include "game/features/raids/RaidsManager.h"

#include "engine/core/values/Random.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/time/CallAt.h"
#include "framework/core/time/ServerTime.h"
#include "game/ApplicationHooks.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/OutsidePayer.h"
#include "game/features/raids/RaidServices.h"
#include "game/features/raids/RaidStorage.h"
#include "game/features/raids/RaidsSettings.h"
#include "game/features/raids/lobby/RaidsAttackedNotificationView.h"
#include "game/features/raids/machine/RaidsGameController.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/menu/EventTileMessages.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(RaidSlotSymbolsPayout, RaidSlotSymbolsPayoutVO)

// Keeps the token for requests to the raid server. It comes with every reply of the backend, and the first reply comes before there is a
// `RaidsManager`.
class RaidTokenState : public FeatureState {
public:
    RaidTokenState() : FeatureState(Place{110}) {}

    std::string token;

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override {
        const std::string sent = reply.Slices.As<RaidsBatchSlice>()->RaidServerToken;
        if (sent.empty()) return;
        token = sent;
        if (auto* raids = GameEngine::FindService<RaidsManager>()) raids->SetLatestRaidServerToken(token);
    }
};

STATE_CONTROLLER(RaidTokenState)

namespace {

const StartUpStep startUp(StartUp::Raids, [] {
    if (!RaidsManager::Enabled()) return;
    const auto raids = Create<RaidsManager>(CorvaneEngine::ActiveRaidServerUrl);
    GameEngine::RegisterService<RaidsManager>(raids);
    GameEngine::RegisterService<IRaids>(raids);
    raids->SetLatestRaidServerToken(GameEngine::GetStateController<RaidTokenState>()->token);
});

const StartUpStep connect(StartUp::ConnectRaids, [] {
    if (auto* raids = GameEngine::FindService<RaidsManager>()) raids->InitializeGateway();
});

const OutsidePayer payer([] {
    const auto* raids = GameEngine::FindService<RaidsManager>();
    return raids && raids->IsStashDue();
});

const ApplicationHooks<RaidsManager> hooks({.shutDown = [](RaidsManager& raids) { raids.Destroy(); }});

}

bool RaidsManager::Enabled() { return GameSettings<RaidsSettings>().AllowRaids(); }
Ref<IMessagingManager> RaidsManager::TargetMessagingManager() const { return GameEngine::FindService<CompetitiveSocketManager>(); }

void RaidsManager::OnCreated() {
    storage = Create<RaidStorage>(*this);
    GameEngine::GetService<IStorageManager>()->RegisterStorage(storage);
    ListenToMessage<RaidAttackMessageSTO>(CorvaneSocketsEventsEnum::RAID_ATTACK_ALERT, {this, &RaidsManager::OnRaidAttackerAlert});
}

void RaidsManager::Destroy() {
    if (gateway) std::exchange(gateway, nullptr)->Destroy();
    UnloadRaidMachine();
    NodeMessagesReceiver::Destroy();
}

void RaidsManager::InitializeGateway() {
    if (gateway) gateway->Destroy();
    gateway = Create<RaidsGateway>(gatewayUrlAction(), Delegate<std::string()>(this, &RaidsManager::GetLatestRaidServerToken));
    RequestRaidsInfo();
}

void RaidsManager::SetLatestRaidServerToken(const std::string& token) {
    latestRaidServerToken = token;
    if (isInfoWaitingForToken) RequestRaidsInfo();
}

void RaidsManager::UpdateRaidTokens(const UserRaidData& data) {
    if (!data.nextRequestId.empty()) latestSpinToken = data.nextRequestId;
    if (!data.raidServerToken.empty()) SetLatestRaidServerToken(data.raidServerToken);
}

void RaidsManager::RequestRaidsInfo() {
    isInfoWaitingForToken = latestRaidServerToken.empty();
    if (!isInfoWaitingForToken) Start(Informing());
}

// Asks the server for the event and the player's state. If that fails, no more requests are sent. In the lobby, only the tile shows the
// failure; while the machine is loading, an error popup opens.
Routine RaidsManager::Informing() {
    auto info = RaidServices::RaidInfo();
    co_await info;
    if (info) {
        Adopt(*info.Reply());
        if (gameController) gameController->OnStateKnown();
    } else if (gameController) {
        HasFailed(info, "Unable to get Raid Info.", "Raids Info Failure");
    } else if (info.HasCome()) {
        OnRaidCallFailure();
    }
}

void RaidsManager::OnRaidCallFailure() {
    receivedServerError = true;
    GameEngine::Dispatch<RaidsEvent>(RaidsEvents::OnRaidServerError);
}

void RaidsManager::Adopt(const RaidEventInfo& info) {
    SetLatestRaidEventInfo(info);
    UpdateRaidTokens(info.userRaidData);
}

void RaidsManager::SetLatestRaidEventInfo(const RaidEventInfo& info) {
    if (info.eventId.empty()) return;
    const Ptr<RaidEventInfo> previous = std::exchange(latestRaidEventInfo, Create<RaidEventInfo>(info));
    const bool isNewEvent = !previous || previous->eventId != info.eventId;
    if (isNewEvent) {
        for (const std::string& type : storage->SupportedItems()) storage->Show(type, info.userRaidData.AmountOf(type));
        OnTileLoaded(tile);
    } else if (!isShowing) CatchUp();
    if (!previous || *previous != info) {
        const auto updated = Create<RaidsEvent>(RaidsEvents::OnRaidEventInfoUpdated);
        updated->Current = latestRaidEventInfo;
        updated->Previous = previous;
        GameEngine::DispatchEvent(updated);
    }
    if (!isNewEvent) return;
    AnnounceAt(info.Window().start, RaidsEvents::OnRaidsEventStarted);
    AnnounceAt(info.Window().end, RaidsEvents::OnRaidsEventEnded);
}

// Sends the event `eventType` at `moment`, when a raid event starts or ends. Then asks the server for the new state of the raids, after a
// random delay, so that not all clients ask at once. Doesn't ask while the player is at the raid machine, as his next spin could fail.
void RaidsManager::AnnounceAt(DateTime moment, const char* eventType) {
    constexpr int LongestDelayMS = 10'000;
    const auto ask = [this] {
        if (gateway && !gameController) RequestRaidsInfo();
    };
    const auto announce = [this, ask, eventType] {
        GameEngine::Dispatch<RaidsEvent>(eventType);
        CallAfter(Random::Shared().Range(0, LongestDelayMS) / 1000.0, {this, ask});
    };
    if (moment > ServerTime::UtcNow()) CallAt(moment, {this, announce});
}

// Asks for the next event if the latest one has ended. While the player is at the machine, this does nothing, as the machine may still show
// the ended event.
void RaidsManager::CatchUpWithEndedEvent() {
    if (gateway && !gameController && latestRaidEventInfo && latestRaidEventInfo->Window().HasEnded()) RequestRaidsInfo();
}

Ptr<MenuTileInfo> RaidsManager::ActiveMenuTileInfo() {
    const auto info = Create<MenuTileInfo>("Raid", GameSettings<RaidsSettings>().RaidTileId(), "");
    info->messages = GetTileMessageInfo();
    info->onLoaded = {this, &RaidsManager::OnTileLoaded};
    return info;
}

List<TileMessageInfo> RaidsManager::GetTileMessageInfo() const {
    return latestRaidEventInfo ? EventTileMessages(latestRaidEventInfo->Window()) : List<TileMessageInfo>{{"Ended", true}};
}

void RaidsManager::OnTileLoaded(Ref<BaseLobbyTile> loaded) {
    tile = loaded;
    if (tile && Initialized()) tile->RefreshTileMessageInfo(GetTileMessageInfo());
}

void RaidsManager::Store(const std::string& itemType, std::int64_t amount) {
    GameEngine::GetService<IStorageManager>()->Store(Create<RaidStep>(itemType, amount));
}

bool RaidsManager::IsReplyDue() const { return gateway && !gateway->IsIdle(); }
bool RaidsManager::IsRecordDue() const { return isShowing || IsReplyDue(); }

// Adds the amount to `LatestUserRaidData()`. A reply that is on its way may still have the old amount, so this then requests the data once
// more.
void RaidsManager::AddToRecord(std::string_view itemType, std::int64_t amount) {
    std::int64_t& held = RaidStorageItem::AmountIn(LatestUserRaidData()->storageItemList, itemType);
    held = Saturate::Add(held, amount);
    if (IsReplyDue()) RequestRaidsInfo();
}

// Updates the raid items that the player sees, such as his energy, to the amounts in the server's record. The two differ, for example, when
// others have stolen coins from him.
void RaidsManager::CatchUp() {
    for (const std::string& type : storage->SupportedItems())
        if (const std::int64_t change = Saturate::Subtract(LatestUserRaidData()->AmountOf(type), storage->CurrentStoredAmount(type)))
            Store(type, change);
}

std::int64_t RaidsManager::MaxEnergy() { return GameSettings<RaidsSettings>().RaidsMaxFreeEnergy(); }
std::int64_t RaidsManager::StoredEnergy() const { return storage->CurrentStoredAmount(GameSettings().RaidEnergyCurrencyId()); }
std::int64_t RaidsManager::StoredCoins() const { return storage->CurrentStoredAmount(GameSettings<RaidsSettings>().RaidCoinCurrencyId()); }
std::int64_t RaidsManager::StoredShields() const {
    return storage->CurrentStoredAmount(GameSettings<RaidsSettings>().RaidShieldCurrencyId());
}
std::int64_t RaidsManager::StoredSteal() const {
    return storage->CurrentStoredAmount(GameSettings<RaidsSettings>().RaidAttackCurrencyId());
}
std::int64_t RaidsManager::StoredStash() const { return storage->CurrentStoredAmount(GameSettings<RaidsSettings>().RaidChestCurrencyId()); }

void RaidsManager::EnergyCountdownExpired() {
    UserRaidData* data = LatestUserRaidData();
    if (!data) return;
    const std::string& type = GameSettings().RaidEnergyCurrencyId();
    std::int64_t& energy = RaidStorageItem::AmountIn(data->storageItemList, type);
    const EnergyRefill refill{MaxEnergy(), GameSettings<RaidsSettings>().RaidEnergyRefillTimeSec()};
    const std::int64_t points = refill.Take(energy, data->nextEnergyRefillTime, ServerTime::UtcNow().UnixMilliseconds() / 1000);
    energy += points;
    if (points > 0) Store(type, points);
}

// Called when somebody has raided the player. Adds the raid to `LatestUserRaidData()`, unless it is already there, or a reply is on its way
// that will include it.
void RaidsManager::OnRaidAttackerAlert(Ptr<RaidAttackMessageSTO> message) {
    GameEngine::Dispatch<RaidsAttackedNotificationView::Event>(message);
    UserRaidData* data = LatestUserRaidData();
    const auto isThatRaid = [&](const AttackerInfo& raid) {
        return raid.playerId == message->attackerPlayerId && raid.raidTimeStamp == message->timeStamp;
    };
    if (!data || IsReplyDue() || data->attackerList.Any(isThatRaid)) return;
    data->attackerList.Insert(0, {.playerId = message->attackerPlayerId,
                                  .playerName = message->attackerName,
                                  .raidTimeStamp = message->timeStamp,
                                  .coinsRaided = Saturate::Subtract(0, message->coinsStolen)});
    std::int64_t& coins = RaidStorageItem::AmountIn(data->storageItemList, GameSettings<RaidsSettings>().RaidCoinCurrencyId());
    coins = Saturate::Add(coins, message->coinsStolen);
    std::int64_t& shields = RaidStorageItem::AmountIn(data->storageItemList, GameSettings<RaidsSettings>().RaidShieldCurrencyId());
    shields = std::max<std::int64_t>(shields - 1, 0); // every raid uses up a shield
    if (!isShowing) CatchUp();
}

std::int64_t RaidsManager::GetRewardAmountForSymbol(std::string_view symbolId) {
    for (const auto& [id, row] : GameEngine::GetAllVOs<RaidSlotSymbolsPayoutVO>())
        if (row->SlotSymbol == symbolId) return row->RewardAmount;
    return 0;
}

}
