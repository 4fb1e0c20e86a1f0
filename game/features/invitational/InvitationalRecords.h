#pragma once
#include "engine/core/Fields.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// One way to pay the entry: a product of the store by its id, or an amount of an item.
struct InvitationalCost {
    static constexpr const char* COST_TYPE_PRODUCT = "Product";

    bool IsStoreProduct() const { return Text::ToLower(CostType) == Text::ToLower(COST_TYPE_PRODUCT); }
    // Nothing for a product.
    std::optional<StorageItemSTO> ToStorageItem() const {
        if (IsStoreProduct()) return std::nullopt;
        return StorageItemSTO{CostType, Parse::Long(CostValue).value_or(0)};
    }

    std::string CostType, CostValue;

    FIELDS(InvitationalCost, void, CostType, CostValue)
};

// The prize of a range of places. They count from 0, and the last is part of it.
struct InvitationalRewardConfig {
    bool operator==(const InvitationalRewardConfig& other) const {
        return StartIndex == other.StartIndex && EndIndex == other.EndIndex && RewardLocalizationKey == other.RewardLocalizationKey;
    }
    bool HasItem() const { return Reward && !Reward->StorageItemId.empty(); }

    int StartIndex = 0, EndIndex = 0;
    std::string RewardLocalizationKey; // with an item, {0} is its amount and {1} its title
    Ptr<StorageItemSTO> Reward;
    bool SendToInbox = false;

    FIELDS(InvitationalRewardConfig, void, StartIndex, EndIndex, RewardLocalizationKey, Reward, SendToInbox)
};

// What an invitational has beyond other tournaments.
struct InvitationalConfig {
    // The first of its kind; empty when there is none.
    Ptr<InvitationalCost> FirstCost(bool isStoreProduct) const {
        return Cost.Find([=](const Ptr<InvitationalCost>& cost) { return cost && cost->IsStoreProduct() == isStoreProduct; });
    }
    // Places count from 0. Empty for one that wins nothing.
    Ptr<InvitationalRewardConfig> RewardOfPlace(std::int64_t place) const {
        const auto row = RewardConfig.Find([=](const auto& each) { return each && each->StartIndex <= place && place <= each->EndIndex; });
        return row ? row : DefaultRewardConfig;
    }

    std::string RewardSummaryLocalizationKey, CostSummaryLocalizationKey;
    std::string TitleLocalizationKey, ShortTitleLocalizationKey, LongTitleLocalizationKey, AbbreviationLocalizationKey;
    int InvitationalNo = 0;
    std::int64_t InvitationalBalance = 0; // the chips that each member starts with
    bool IsOpenForAll = false;            // else only those who have been sent a code can enter
    List<Ptr<InvitationalCost>> Cost;     // none: it is free
    List<Ptr<InvitationalRewardConfig>> RewardConfig;
    Ptr<InvitationalRewardConfig> DefaultRewardConfig;

    FIELDS(InvitationalConfig, void, RewardSummaryLocalizationKey, CostSummaryLocalizationKey, TitleLocalizationKey,
           ShortTitleLocalizationKey, LongTitleLocalizationKey, AbbreviationLocalizationKey, InvitationalNo, InvitationalBalance,
           IsOpenForAll, Cost, RewardConfig, DefaultRewardConfig)
};

// A row of a table that the configuration may carry. The prizes that are shown are those of `InvitationalConfig`.
struct InvitationalTournamentRewardsVO : BaseValueObject {
    int InvitationalNo = 0;
    std::int64_t StartRank = 0, EndRank = 0;
    std::string RewardKey;

    FIELDS(InvitationalTournamentRewardsVO, BaseValueObject, InvitationalNo, StartRank, EndRank, RewardKey)
};

// The person to whom a code was issued.
struct InvitationalPlayerInfo {
    std::string InvitationalNumber, FirstName, LastName;

    FIELDS(InvitationalPlayerInfo, void, InvitationalNumber, FirstName, LastName)
};

}
