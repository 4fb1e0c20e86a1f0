#pragma once
#include "engine/core/Fields.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/time/TimeWindow.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"

#include <algorithm>

// The records that the raid server and the client exchange. Times are in Unix seconds.
namespace Com::Velquor::Corvane::Backend {

// The token with which the client proves to the raid server who the player is. Every reply of the backend brings it. It's secret: never log
// it.
struct RaidsBatchSlice {
    std::string RaidServerToken;

    FIELDS(RaidsBatchSlice, void, RaidServerToken)
};

// What three equal symbols pay for each point of energy that was bet. The row without a `SlotSymbol` is for a spin without a match.
struct RaidSlotSymbolsPayoutVO : BaseValueObject {
    std::string SlotSymbol, RewardItem;
    int RewardAmount = 0;

    FIELDS(RaidSlotSymbolsPayoutVO, BaseValueObject, SlotSymbol, RewardItem, RewardAmount)
};

struct RaidStorageItem {
    bool operator==(const RaidStorageItem&) const = default;

    static std::int64_t& AmountIn(List<RaidStorageItem>& items, std::string_view type) {
        const int at = items.FindIndex([&](const RaidStorageItem& item) { return item.itemType == type; });
        return (at >= 0 ? items[at] : items.Add({std::string(type)})).amount;
    }

    std::string itemType;
    std::int64_t amount = 0;

    FIELDS(RaidStorageItem, void, itemType, amount)
};

// A raid of another player against this one.
struct AttackerInfo {
    bool operator==(const AttackerInfo& other) const {
        return playerId == other.playerId && playerName == other.playerName && raidTimeStamp == other.raidTimeStamp &&
               coinsRaided == other.coinsRaided;
    }

    std::string playerId, playerName;
    std::int64_t raidTimeStamp = 0, coinsRaided = 0;
    std::string playerImageURL;
    std::int64_t facebookId = 0;

    FIELDS(AttackerInfo, void, playerId, playerName, raidTimeStamp, coinsRaided, playerImageURL, facebookId)
};

// How energy is refilled: one point per interval, up to a limit. Both client and server compute it with this.
struct EnergyRefill {
    // Returns how many points have been refilled by `now`. Sets `nextTime` to when the next one comes, or to 0 if the energy is full.
    std::int64_t Take(std::int64_t energy, std::int64_t& nextTime, std::int64_t now) const {
        const std::int64_t step = std::max<std::int64_t>(seconds, 1), room = std::max<std::int64_t>(limit - energy, 0);
        if (nextTime <= 0) nextTime = now + step;
        const std::int64_t due = nextTime > now ? 0 : std::min(room, 1 + (now - nextTime) / step);
        nextTime = due == room ? 0 : nextTime + due * step;
        return due;
    }

    std::int64_t limit = 0, seconds = 0;
};

struct UserRaidData {
    // Whether both have the same state. The amounts of items needn't be compared, as `nextRequestId` changes whenever they do.
    bool operator==(const UserRaidData& other) const {
        return playerId == other.playerId && nextEnergyRefillTime == other.nextEnergyRefillTime && nextRequestId == other.nextRequestId;
    }
    std::int64_t AmountOf(std::string_view type) const {
        return storageItemList.Find([&](const RaidStorageItem& item) { return item.itemType == type; }).amount;
    }
    DateTime NextEnergyRefillDateTime() const { return TimeWindow::FromUnixSeconds(nextEnergyRefillTime, 0).start; }

    std::string playerId;
    List<RaidStorageItem> storageItemList;
    std::int64_t nextEnergyRefillTime = 0;
    List<AttackerInfo> attackerList;
    double vipBoost = 0;
    std::string nextRequestId;   // the id for the next action, by which the server recognises a repeated request
    std::string raidServerToken; // secret: never log it

    FIELDS(UserRaidData, void, playerId, storageItemList, nextEnergyRefillTime, attackerList, vipBoost, nextRequestId, raidServerToken)
};

// The base of the raid server's replies. Their body has neither a result code nor an error message. The code is the HTTP status, and the
// message comes from the connection.
struct BaseRaidsServiceResponse : BaseServiceResponse {
    bool IsSuccessful() const override { return ErrorMsg.empty(); }

    FIELDS(BaseRaidsServiceResponse, void)
};

struct RaidEventInfo : BaseRaidsServiceResponse {
    bool operator==(const RaidEventInfo& other) const {
        return eventId == other.eventId && startTimeStamp == other.startTimeStamp && endTimeStamp == other.endTimeStamp &&
               userRaidData == other.userRaidData;
    }
    TimeWindow Window() const { return TimeWindow::FromUnixSeconds(startTimeStamp, endTimeStamp).OpenEndedAtZero(); }
    bool IsActive() const { return Window().IsActive(); }

    std::string eventId; // empty if there is no event
    std::int64_t startTimeStamp = 0, endTimeStamp = 0;
    UserRaidData userRaidData;

    FIELDS(RaidEventInfo, BaseRaidsServiceResponse, eventId, startTimeStamp, endTimeStamp, userRaidData)
};

struct EnemyUserInfo : BaseRaidsServiceResponse {
    std::string playerId, playerName, playerImageURL;
    std::int64_t facebookId = 0;
    double raidScore = 0;
    std::int64_t raidRank = 0;
    std::int64_t raidCoins = 0; // the coins in his chests

    FIELDS(EnemyUserInfo, BaseRaidsServiceResponse, playerId, playerName, playerImageURL, facebookId, raidScore, raidRank, raidCoins)
};

struct PickEnemyResponse : BaseRaidsServiceResponse {
    EnemyUserInfo enemyUserInfo;
    List<AttackerInfo> revengeList;

    FIELDS(PickEnemyResponse, BaseRaidsServiceResponse, enemyUserInfo, revengeList)
};

// The reply to an action at the machine. It includes the event and the player's state after that action.
struct RaidRemoteResponse : BaseRaidsServiceResponse {
    RaidEventInfo raidEventInfo;

    FIELDS(RaidRemoteResponse, BaseRaidsServiceResponse, raidEventInfo)
};

struct RaidSpinResult {
    // The spin's rewards. For shields that the player has no room for, he gets energy (`returnedEnergy`). It is added to the energy that he
    // has won, so that he sees one amount.
    List<RaidStorageItem> AllRewards(std::string_view energyType) const {
        List<RaidStorageItem> all = rewards;
        if (returnedEnergy > 0) RaidStorageItem::AmountIn(all, energyType) += returnedEnergy;
        return all;
    }

    std::string playerId;
    std::int64_t betMultiplier = 0;
    std::string winSymbol;     // the id of a row in "RaidSlotSymbolsPayout"
    List<std::string> reelSet; // the symbol that each reel shows
    List<RaidStorageItem> rewards;
    std::int64_t returnedEnergy = 0;
    std::string requestId;

    FIELDS(RaidSpinResult, void, playerId, betMultiplier, winSymbol, reelSet, rewards, returnedEnergy, requestId)
};

struct SpinResponse : RaidRemoteResponse {
    RaidSpinResult spinResult;

    FIELDS(SpinResponse, RaidRemoteResponse, spinResult)
};

struct StealResponse : RaidRemoteResponse {
    // The values in `chestStatus`: `BLOCKED` if a shield has protected the chest, and `OPENED` if it is open.
    static constexpr int BLOCKED = 1, OPENED = 2;

    int Openings() const { return std::min(chestStatus.Count(), pickedChests.Count()); }

    std::int64_t totalReward = 0, totalRewardAfterMultipliers = 0;
    List<RaidStorageItem> pickedChests; // what the player got from each chest, in the order in which they were opened
    List<int> chestStatus;              // in the same order
    EnemyUserInfo enemyUserInfo;
    int betMultiplier = 0;
    double vipBoost = 0;

    FIELDS(StealResponse, RaidRemoteResponse, totalReward, totalRewardAfterMultipliers, pickedChests, chestStatus, enemyUserInfo,
           betMultiplier, vipBoost)
};

struct OpenStashResponse : RaidRemoteResponse {
    std::int64_t totalCoinsAdded = 0;

    FIELDS(OpenStashResponse, RaidRemoteResponse, totalCoinsAdded)
};

// A message on the game's socket: another player has just raided this one.
struct RaidAttackMessageSTO : BaseNodeJSIncomingMessageSTO {
    std::string playerId, attackerPlayerId, attackerName;
    std::int64_t coinsStolen = 0; // the change of the player's stash of raided coins, a negative number
    std::int64_t timeStamp = 0;

    FIELDS(RaidAttackMessageSTO, BaseNodeJSIncomingMessageSTO, playerId, attackerPlayerId, attackerName, coinsStolen, timeStamp)
};

}
