#pragma once
#include "game/features/gamepass/GamePassRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The player's record, the tables of the game pass, and what can be calculated from them. Client and backend both use it, so the player
// gets what the window has shown. Ids that aren't in the tables are ignored.
struct GamePassSheet {
    using Levels = List<Ptr<GamePassLevelsVO>>;

    static constexpr PassTrack Tracks[] = {PassTrack::Free, PassTrack::Premium};

    // Null if the player has reached the last level.
    Ptr<GamePassLevelsVO> NextLevelVO() const {
        Ptr<GamePassLevelsVO> next;
        for (const Ptr<GamePassLevelsVO>& level : levels)
            if (std::int64_t(level->Level) - 1 == record.Level) next = level;
        return next;
    }
    std::int64_t ExpToNextLevel() const { return NextLevelVO() ? NextLevelVO()->XPRequirement : 0; }
    float PercentageToNextLevel() const { return ExpToNextLevel() > 0 ? float(record.Exp) / float(ExpToNextLevel()) : 1; }

    // The levels that have a reward and that the player hasn't reached yet.
    Levels LockedLevelsVOs() const {
        return levels.Where([&](const auto& level) { return level->DisplayReward() && !IsUnlocked(*level, PassTrack::Free); });
    }

    bool IsComplete() const {
        int last = 0;
        for (const Ptr<GamePassLevelsVO>& level : levels) last = std::max(last, level->Level);
        return record.Level == last && UnclaimedRewards() == 0;
    }

    bool IsUnlocked(const GamePassLevelsVO& level, PassTrack track) const {
        return record.UnlockedTiers && record.UnlockedTiers->Contains(level.Id) &&
               (track == PassTrack::Free || record.IsPremiumPassUnlocked);
    }
    bool IsClaimed(const GamePassLevelsVO& level, PassTrack track) const {
        return record.ClaimedOn(track) && record.ClaimedOn(track)->Contains(level.Id);
    }

    // The levels of which the player can claim the reward on that track.
    Levels UnclaimedLevelsVOs(PassTrack track) const {
        if (!record.ClaimedOn(track)) return {};
        return levels.Where([&](const Ptr<GamePassLevelsVO>& level) {
            return IsUnlocked(*level, track) && !IsClaimed(*level, track) && !level->RewardData(track).StorageItemId.empty();
        });
    }
    std::int64_t UnclaimedRewards() const {
        return UnclaimedLevelsVOs(PassTrack::Free).Count() + UnclaimedLevelsVOs(PassTrack::Premium).Count();
    }

    Ptr<GamePassRCVO> FindActiveConversion(std::string_view itemId) const {
        if (!record.ActiveConversionIds) return nullptr;
        for (const std::string& id : *record.ActiveConversionIds)
            for (const Ptr<GamePassRCVO>& row : conversions)
                if (row->Id == id && row->RewardType == itemId) return row;
        return nullptr;
    }

    bool HasLockedConversions() const {
        return LockedLevelsVOs().Any([&](const Ptr<GamePassLevelsVO>& level) {
            return FindActiveConversion(level->RewardType) || FindActiveConversion(level->PremiumRewardType);
        });
    }

    bool HasUnclaimedConversions() const {
        for (const PassTrack track : Tracks)
            for (const Ptr<GamePassLevelsVO>& level : UnclaimedLevelsVOs(track))
                if (FindActiveConversion(level->RewardData(track).StorageItemId)) return true;
        return false;
    }

    // The reward to show for this level of the free or the premium track; null if there is none. If the player would get something else in
    // exchange for it when he claims it, returns that instead.
    Ptr<StorageItemSTO> ExtractStorageItem(const GamePassLevelsVO& level, PassTrack track) const {
        const StorageItemSTO reward = level.RewardData(track);
        if (reward.StorageItemId.empty()) return nullptr;
        const Ptr<GamePassRCVO> conversion = IsClaimed(level, track) ? nullptr : FindActiveConversion(reward.StorageItemId);
        return Create<StorageItemSTO>(conversion ? conversion->Convert(reward.AmountToStore) : reward);
    }

    AvailableRewardsResponse AvailableRewards() const {
        AvailableRewardsResponse claim;
        const auto exchange = [&](std::int64_t amount, const GamePassRCVO& conversion) {
            claim.ExcessRewards.Add(Create<StorageItemSTO>(StorageItemSTO{conversion.RewardType, amount}));
            claim.ConvertedRewards.Add(Create<StorageItemSTO>(conversion.Convert(amount)));
        };
        for (const PassTrack track : Tracks) {
            for (const Ptr<GamePassLevelsVO>& level : UnclaimedLevelsVOs(track)) {
                const StorageItemSTO reward = level->RewardData(track);
                if (const auto conversion = FindActiveConversion(reward.StorageItemId)) exchange(reward.AmountToStore, *conversion);
                else AddReward(claim.Rewards, reward);
            }
        }

        const auto gems = claim.Rewards.Find([&](const auto& reward) { return reward->StorageItemId == gemsId; });
        const auto price = conversions.Find([&](const auto& row) { return row->RewardType == gemsId && row->ConversionType == coinsId; });
        if (const std::int64_t excess = gems ? gems->AmountToStore - std::max<std::int64_t>(gemRoom, 0) : 0; excess > 0) {
            gems->AmountToStore -= excess;
            if (price) exchange(excess, *price);
        }
        claim.Rewards.RemoveAll([](const auto& reward) { return reward->AmountToStore < 1; });
        return claim;
    }

    // All rewards that the player can claim, with one entry for each item.
    List<Ptr<StorageItemSTO>> UnclaimedStorageItems() const {
        return AvailableRewards().MergedRewards().Where([](const auto& reward) { return reward->AmountToStore > 0; });
    }

    PlayerGamePassTO record;
    Levels levels;
    List<Ptr<GamePassRCVO>> conversions;
    std::string coinsId, gemsId;
    std::int64_t gemRoom = 0; // how many more gems the player can have
};

}
