#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/core/time/TimeWindow.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The two rows of rewards.
enum class PassTrack { Free, Premium };

// One level of the season. A track whose type is empty has no reward here.
struct GamePassLevelsVO : BaseValueObject {
    StorageItemSTO RewardData(PassTrack track) const {
        return track == PassTrack::Premium ? StorageItemSTO{PremiumRewardType, PremiumRewardAmount}
                                           : StorageItemSTO{RewardType, RewardAmount};
    }
    bool DisplayReward() const { return !RewardType.empty() || !PremiumRewardType.empty(); }

    int Level = 0;
    int XPRequirement = 0; // to get here from the level below
    std::string RewardType;
    std::int64_t RewardAmount = 0;
    std::string PremiumRewardType;
    std::int64_t PremiumRewardAmount = 0;

    FIELDS(GamePassLevelsVO, BaseValueObject, Level, XPRequirement, RewardType, RewardAmount, PremiumRewardType, PremiumRewardAmount)
};

// So much experience for every `Amount` of an activity. Only the backend reads it.
struct GamePassExpVO : BaseValueObject {
    std::string TriggerSubtype;
    int Exp = 0;
    std::int64_t Amount = 0;

    FIELDS(GamePassExpVO, BaseValueObject, TriggerSubtype, Exp, Amount)
};

// What one of an item becomes while this row is in force. That from gems to coins also prices the gems above the player's cap.
struct GamePassRCVO : BaseValueObject {
    StorageItemSTO Convert(std::int64_t amount) const { return {ConversionType, Saturate::Multiply(amount, ConversionAmount)}; }

    std::string RewardType, ConversionType;
    std::int64_t ConversionAmount = 0;

    FIELDS(GamePassRCVO, BaseValueObject, RewardType, ConversionType, ConversionAmount)
};

// The season.
struct GamePassConfigTO {
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp); }

    std::string Id;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;

    FIELDS(GamePassConfigTO, void, Id, StartTimeStamp, EndTimeStamp)
};

// How far the player has come in it. A track whose list of claims is absent has nothing to claim.
struct PlayerGamePassTO {
    using Ids = std::optional<List<std::string>>;

    Ids& ClaimedOn(PassTrack track) { return track == PassTrack::Premium ? PremiumClaimedTiers : ClaimedTiers; }
    const Ids& ClaimedOn(PassTrack track) const { return track == PassTrack::Premium ? PremiumClaimedTiers : ClaimedTiers; }

    std::int64_t Exp = 0; // towards the next level
    std::int64_t Level = 0, CoinSink = 0;
    bool IsPremiumPassUnlocked = false;
    Ids ClaimedTiers, UnlockedTiers, PremiumClaimedTiers; // of level rows
    Ids ActiveConversionIds;

    FIELDS(PlayerGamePassTO, void, Exp, Level, CoinSink, IsPremiumPassUnlocked, ClaimedTiers, UnlockedTiers, PremiumClaimedTiers,
           ActiveConversionIds)
};

// What a claim would grant.
struct AvailableRewardsResponse : BaseServiceResponse {
    // So many rewards, or so many gems, become so many coins.
    struct Exchange {
        std::int64_t given = 0, coins = 0;
        List<Ptr<StorageItemSTO>> items; // those given
    };

    // All that arrives, each item once.
    List<Ptr<StorageItemSTO>> MergedRewards() const {
        List<Ptr<StorageItemSTO>> merged;
        for (const auto* list : {&Rewards, &ConvertedRewards})
            for (const Ptr<StorageItemSTO>& reward : *list) AddReward(merged, *reward);
        return merged;
    }
    // These exist only in the client.
    Exchange CalculatedConvertedRewardsAndCoins() const;
    Exchange CalculatedConvertedGemsAndCoins() const;

    List<Ptr<StorageItemSTO>> Rewards;                         // as they are
    List<Ptr<StorageItemSTO>> ExcessRewards, ConvertedRewards; // each of the first becomes the one at its place in the second

    FIELDS(AvailableRewardsResponse, BaseServiceResponse, Rewards, ExcessRewards, ConvertedRewards)
};

struct GamePassRewardResponse : BaseServiceResponse {
    List<Ptr<StorageItemSTO>> Rewards;
    List<Ptr<ScratcherTO>> Scratchers;
    Ptr<VIPStatusTO> VIPStatus;

    FIELDS(GamePassRewardResponse, BaseServiceResponse, Rewards, Scratchers, VIPStatus)
};

struct GamePassDataResponse : BaseServiceResponse {
    Ptr<Backend::PlayerGamePassTO> PlayerGamePassTO;

    FIELDS(GamePassDataResponse, BaseServiceResponse, PlayerGamePassTO)
};

// Part of the player's payload.
struct GamePassShare {
    Ptr<GamePassConfigTO> GamePassConfig;

    FIELDS(GamePassShare, void, GamePassConfig)
};

// Part of every batch reply. Its absence takes the pass away.
struct GamePassBatchShare {
    Ptr<PlayerGamePassTO> PlayerGamePass;

    FIELDS(GamePassBatchShare, void, PlayerGamePass)
};

}
