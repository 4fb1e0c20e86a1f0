#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/config/SlotsEnum.h"

namespace Com::Velquor::Pelmont {
class IStorageItem;
}

// The configuration's tables of pays, lines and jackpots: each struct is a row of one table. Functions that look up rows of other tables
// only exist in the client, not in the backend.
namespace Com::Velquor::Corvane {

struct SlotSymbolVO;

struct SlotsPayTableVO : BaseValueObject {
    PayTableTypesEnum PayTableTypeEnum() const;
    PayTableRewardTypesEnum RewardTypeEnum() const;
    PayTableLinePayTypes LinesPayTypeEnum() const;

    std::string PayTableType, RewardType, LinesPayType;

    FIELDS(SlotsPayTableVO, BaseValueObject, PayTableType, RewardType, LinesPayType)
};

// What a number of equal symbols, or a combination of symbols or tags, pays.
struct SlotsPayTableEntryVO : BaseValueObject {
    Ptr<SlotSymbolVO> MatchSymbolVO() const;
    // The rewards of the entry that have an id and an amount above 0.
    const List<Ptr<IStorageItem>>& Rewards() const;

    std::string ParentTable;
    int Order = 0;
    int MatchCount = 0;
    std::string MatchSymbol, SymbolsCombination, TagsCombination;
    std::string RewardId1, RewardId2, RewardId3;
    std::int64_t RewardAmount1 = 0, RewardAmount2 = 0, RewardAmount3 = 0;
    std::string MatchSound;
    bool IsMultiplier = false;

private:
    mutable std::optional<List<Ptr<IStorageItem>>> rewards;

    FIELDS(SlotsPayTableEntryVO, BaseValueObject, ParentTable, Order, MatchCount, MatchSymbol, SymbolsCombination, TagsCombination,
           RewardId1, RewardAmount1, RewardId2, RewardAmount2, RewardId3, RewardAmount3, MatchSound, IsMultiplier)
};

// A pay line: the row it passes on each reel.
struct SlotLineVO : BaseValueObject {
    std::string LinesSetTag;
    int LineNumber = 0;
    std::string LineColor;
    List<int> Reels;

    FIELDS(SlotLineVO, BaseValueObject, LinesSetTag, LineNumber, LineColor, Reels)
};

// A set of pay lines: all those with this tag and a number from StartIndex to EndIndex, both included.
struct SlotLineSetVO : BaseValueObject {
    bool Contains(const SlotLineVO& line) const {
        return line.LinesSetTag == Tag && line.LineNumber >= StartIndex && line.LineNumber <= EndIndex;
    }

    std::string Tag;
    int StartIndex = 0, EndIndex = 0;

    FIELDS(SlotLineSetVO, BaseValueObject, Tag, StartIndex, EndIndex)
};

// A tag for symbols that pay together, with the picture that stands for all of them.
struct SlotSymbolTagVO : BaseValueObject {
    std::string AssetId;

    FIELDS(SlotSymbolTagVO, BaseValueObject, AssetId)
};

// One jackpot of a machine at one bet. The rows with BetLevelMultiplier 0 are for all bets without rows of their own.
struct SlotsProgressivesDataVO : BaseValueObject {
    Corvane::JackpotTypeEnum JackpotTypeEnum() const;
    Corvane::ProgressiveTypeEnum ProgressiveTypeEnum() const;

    std::string PoolId, PoolTag;
    int UniqueIdentifier = 0;
    std::string BaseSlotConfigId, Title;
    int DisplayOrder = 0, PoolLevel = 0;
    std::string JackpotType, ProgressiveType;
    int BetLevelMultiplier = 0;
    std::int64_t PoolSeed = 0;
    float Increment = 0;
    bool IsSinglePool = false, IsDynamicSeed = false;
    std::int64_t LowerLimit = 0, UpperLimit = 0, Probability = 0;
    std::string GamesIDs, MysteryProgressiveType;
    bool SendNotification = false, SendClubNotification = false, ShouldAward = false;
    std::int64_t ForceTriggerBaseSpinNo = 0;
    std::string ForceTriggerReelSetId, ForceTriggerResultSets, ForceTriggerAdditionalBetIndices;

    FIELDS(SlotsProgressivesDataVO, BaseValueObject, PoolId, PoolTag, UniqueIdentifier, BaseSlotConfigId, Title, DisplayOrder, PoolLevel,
           JackpotType, ProgressiveType, BetLevelMultiplier, PoolSeed, Increment, IsSinglePool, IsDynamicSeed, LowerLimit, UpperLimit,
           Probability, GamesIDs, MysteryProgressiveType, SendNotification, SendClubNotification, ShouldAward, ForceTriggerBaseSpinNo,
           ForceTriggerReelSetId, ForceTriggerResultSets, ForceTriggerAdditionalBetIndices)
};

}
