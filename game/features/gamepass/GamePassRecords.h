#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/core/time/TimeWindow.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The game pass has two rows of rewards: one for everybody, and one for players who have bought the premium pass.
enum class PassTrack { Free, Premium };

// A level of the season. If the reward type of a track is empty, the level has no reward there.
struct GamePassLevelsVO : BaseValueObject {
    StorageItemSTO RewardData(PassTrack track) const {
        return track == PassTrack::Premium ? StorageItemSTO{PremiumRewardType, PremiumRewardAmount}
                                           : StorageItemSTO{RewardType, RewardAmount};
    }
    bool DisplayReward() const { return !RewardType.empty() || !PremiumRewardType.empty(); }

    int Level = 0;
    int XPRequirement = 0; // the experience needed to reach this level from the one below
    std::string RewardType;
    std::int64_t RewardAmount = 0;
    std::string PremiumRewardType;
    std::int64_t PremiumRewardAmount = 0;

    FIELDS(GamePassLevelsVO, BaseValueObject, Level, XPRequirement, RewardType, RewardAmount, PremiumRewardType, PremiumRewardAmount)
};

// The player gets `Exp` experience for every `Amount` of an activity. Only the backend reads this table.
struct GamePassExpVO : BaseValueObject {
    std::string TriggerSubtype;
    int Exp = 0;
    std::int64_t Amount = 0;

    FIELDS(GamePassExpVO, BaseValueObject, TriggerSubtype, Exp, Amount)
};

// A rule that pays something else in place of a reward: `ConversionAmount` of `ConversionType` for each `RewardType`. It applies while the
// player's `ActiveConversionIds` contain the row's id. The row from gems to coins always applies to gems for which he has no room.
struct GamePassRCVO : BaseValueObject {
    StorageItemSTO Convert(std::int64_t amount) const { return {ConversionType, Saturate::Multiply(amount, ConversionAmount)}; }

    std::string RewardType, ConversionType;
    std::int64_t ConversionAmount = 0;

    FIELDS(GamePassRCVO, BaseValueObject, RewardType, ConversionType, ConversionAmount)
};

// A season of the game pass.
struct GamePassConfigTO {
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp); }

    std::string Id;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;

    FIELDS(GamePassConfigTO, void, Id, StartTimeStamp, EndTimeStamp)
};

// The player's progress in the season. `ClaimedTiers` lists the levels whose free reward he has claimed, and `PremiumClaimedTiers` those
// whose premium reward he has claimed. Without such a list, it isn't known what he can still claim, so he is offered none of these rewards.
struct PlayerGamePassTO {
    using Ids = std::optional<List<std::string>>;

    Ids& ClaimedOn(PassTrack track) { return track == PassTrack::Premium ? PremiumClaimedTiers : ClaimedTiers; }
    const Ids& ClaimedOn(PassTrack track) const { return track == PassTrack::Premium ? PremiumClaimedTiers : ClaimedTiers; }

    std::int64_t Exp = 0; // the experience that he has gained towards the next level
    std::int64_t Level = 0, CoinSink = 0;
    bool IsPremiumPassUnlocked = false;
    Ids ClaimedTiers, UnlockedTiers, PremiumClaimedTiers; // ids of levels
    Ids ActiveConversionIds;

    FIELDS(PlayerGamePassTO, void, Exp, Level, CoinSink, IsPremiumPassUnlocked, ClaimedTiers, UnlockedTiers, PremiumClaimedTiers,
           ActiveConversionIds)
};

// What the player would get if he claimed all rewards now.
struct AvailableRewardsResponse : BaseServiceResponse {
    // Rewards that are exchanged for coins: either the gems, or all others. `given` is the number of them.
    struct Exchange {
        std::int64_t given = 0, coins = 0;
        List<Ptr<StorageItemSTO>> items; // the rewards that are exchanged
    };

    // All rewards that the player gets, with one entry for each item.
    List<Ptr<StorageItemSTO>> MergedRewards() const {
        List<Ptr<StorageItemSTO>> merged;
        for (const auto* list : {&Rewards, &ConvertedRewards})
            for (const Ptr<StorageItemSTO>& reward : *list) AddReward(merged, *reward);
        return merged;
    }
    // Sum up the rewards that are exchanged for coins: the first function those that aren't gems, the second the gems. Only the client can
    // call them, as they need the game's settings.
    Exchange CalculatedConvertedRewardsAndCoins() const;
    Exchange CalculatedConvertedGemsAndCoins() const;

    List<Ptr<StorageItemSTO>> Rewards; // the rewards that the player gets as they are, not exchanged for others
    // Each of `ExcessRewards` is exchanged for the one with the same index in `ConvertedRewards`.
    List<Ptr<StorageItemSTO>> ExcessRewards, ConvertedRewards;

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

// What the reply `FetchPlayerServiceResponse` says about the game pass.
struct GamePassSlice {
    Ptr<GamePassConfigTO> GamePassConfig;

    FIELDS(GamePassSlice, void, GamePassConfig)
};

// What each reply of the backend (`BaseBatchResponse`) says about the game pass. If this is missing, the player has no game pass any more.
struct GamePassBatchSlice {
    Ptr<PlayerGamePassTO> PlayerGamePass;

    FIELDS(GamePassBatchSlice, void, PlayerGamePass)
};

}
