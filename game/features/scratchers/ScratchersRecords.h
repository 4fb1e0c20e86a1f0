#pragma once
#include "engine/core/Fields.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(ScratcherWinTypeEnum, None, MatchThree)
ENUM(ScratcherWinSourceEnum, None, Store, QuestItem, QuestComplete, Tournament, DailyRewards, FriendsGift, Other, ClanQuestItemComplete,
     BingoCardWin, LootBox, CardCollectionBook, GamePass, ChainSales, Journey, Admin, Puzzle)

// How many fields must have the same value to win.
inline constexpr int ScratcherMatchesToWin = 3;

// A kind of scratch card, with the coins that it wins.
struct ScratcherVO : BaseValueObject {
    Backend::ScratcherTypeEnum ScratcherTypeEnum() const;

    std::string ScratcherType;
    std::int64_t RewardAmount = 0;
    int GridSize = 0;
    std::string WinType;
    std::string Title; // the id of a text

    FIELDS(ScratcherVO, BaseValueObject, ScratcherType, RewardAmount, GridSize, WinType, Title)
};

// One of the player's scratch cards. The backend has already decided what it wins.
struct ScratcherTO {
    // `ScratcherType` and `WinSource` as enums, read in any letter case. An unknown name logs a warning and gives `None`.
    Backend::ScratcherTypeEnum ScratcherTypeEnum() const;
    ScratcherWinSourceEnum WinSourceEnum() const;
    bool IsValidSerialization() const { return !ScratcherVoId.empty(); }

    std::string ScratcherVoId;
    List<std::int64_t> ScratcherGrid; // the coins under each field; the player wins the amount that is there three times
    std::string ScratcherGUID, WinSource, ScratcherType;

    FIELDS(ScratcherTO, void, ScratcherVoId, ScratcherGrid, ScratcherGUID, WinSource, ScratcherType)
};

struct CollectScratcherServiceResponse : BaseServiceResponse {
    std::int64_t PlayerRegularCurrency = 0;

    FIELDS(CollectScratcherServiceResponse, BaseServiceResponse, PlayerRegularCurrency)
};

// In every batch reply: all of the player's scratch cards that he hasn't collected yet.
struct ScratchersBatchSlice {
    List<Ptr<ScratcherTO>> Scratchers;

    FIELDS(ScratchersBatchSlice, void, Scratchers)
};

}
