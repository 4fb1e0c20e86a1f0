#pragma once
#include "engine/core/Fields.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// One way to pay for the entry: with a product of the store, or with an amount of an item such as gems.
struct InvitationalCost {
    static constexpr const char* COST_TYPE_PRODUCT = "Product";

    bool IsStoreProduct() const { return Text::ToLower(CostType) == Text::ToLower(COST_TYPE_PRODUCT); }
    std::optional<StorageItemSTO> ToStorageItem() const {
        if (IsStoreProduct()) return std::nullopt;
        return StorageItemSTO{CostType, Parse::Long(CostValue).value_or(0)};
    }

    std::string CostType, CostValue;

    FIELDS(InvitationalCost, void, CostType, CostValue)
};

// The prize for the places from `StartIndex` to `EndIndex`, which count from 0.
struct InvitationalRewardConfig {
    bool operator==(const InvitationalRewardConfig& other) const {
        return StartIndex == other.StartIndex && EndIndex == other.EndIndex && RewardLocalizationKey == other.RewardLocalizationKey;
    }
    bool HasItem() const { return Reward && !Reward->StorageItemId.empty(); }

    int StartIndex = 0, EndIndex = 0;
    std::string RewardLocalizationKey; // the prize's text, in which {0} is the item's amount and {1} its title
    Ptr<StorageItemSTO> Reward;
    bool SendToInbox = false;

    FIELDS(InvitationalRewardConfig, void, StartIndex, EndIndex, RewardLocalizationKey, Reward, SendToInbox)
};

// The settings that an invitational tournament has, and other tournaments don't.
struct InvitationalConfig {
    // What the entry costs, either as a product of the store or as an item such as gems. Null if the player can't pay in that way.
    Ptr<InvitationalCost> FirstCost(bool isStoreProduct) const {
        return Cost.Find([=](const Ptr<InvitationalCost>& cost) { return cost && cost->IsStoreProduct() == isStoreProduct; });
    }
    // The reward for this place, where 0 is the first. If none is listed for it, returns `DefaultRewardConfig`, which may be null.
    Ptr<InvitationalRewardConfig> RewardOfPlace(std::int64_t place) const {
        const auto row = RewardConfig.Find([=](const auto& each) { return each && each->StartIndex <= place && place <= each->EndIndex; });
        return row ? row : DefaultRewardConfig;
    }

    std::string RewardSummaryLocalizationKey, CostSummaryLocalizationKey;
    std::string TitleLocalizationKey, ShortTitleLocalizationKey, LongTitleLocalizationKey, AbbreviationLocalizationKey;
    int InvitationalNo = 0;
    std::int64_t InvitationalBalance = 0; // the chips that each member starts with
    bool IsOpenForAll = false;            // whether anybody can enter, not only players who were sent a code
    List<Ptr<InvitationalCost>> Cost;     // empty if the entry is free
    List<Ptr<InvitationalRewardConfig>> RewardConfig;
    Ptr<InvitationalRewardConfig> DefaultRewardConfig;

    FIELDS(InvitationalConfig, void, RewardSummaryLocalizationKey, CostSummaryLocalizationKey, TitleLocalizationKey,
           ShortTitleLocalizationKey, LongTitleLocalizationKey, AbbreviationLocalizationKey, InvitationalNo, InvitationalBalance,
           IsOpenForAll, Cost, RewardConfig, DefaultRewardConfig)
};

// Nothing reads this table. The prizes of an invitational tournament are in its `InvitationalConfig`.
struct InvitationalTournamentRewardsVO : BaseValueObject {
    int InvitationalNo = 0;
    std::int64_t StartRank = 0, EndRank = 0;
    std::string RewardKey;

    FIELDS(InvitationalTournamentRewardsVO, BaseValueObject, InvitationalNo, StartRank, EndRank, RewardKey)
};

// The player to whom an invitational code belongs.
struct InvitationalPlayerInfo {
    std::string InvitationalNumber, FirstName, LastName;

    FIELDS(InvitationalPlayerInfo, void, InvitationalNumber, FirstName, LastName)
};

}
