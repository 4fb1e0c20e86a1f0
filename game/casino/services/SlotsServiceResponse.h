#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/services/BaseSlotDataSTO.h"

// The replies of slotsService. Their slot data is of the machine's own class; what belongs to other features passes through as JSON.
namespace Com::Velquor::Corvane::Backend {

// What one spin awarded to one season of cards.
struct CollectionRewardsSTO {
    std::string SeasonId;
    List<Ptr<StorageItemSTO>> Rewards;

    FIELDS(CollectionRewardsSTO, void, SeasonId, Rewards)
};

struct BaseSpinSlotsServiceResponse : BaseServiceResponse {
    Ptr<BaseSlotDataSTO> SlotData;
    JsonValue ProgressivesDataTO;
    std::int64_t LastCompetitivePlayerInfoUpdate = 0;
    JsonValue LastCompetitivePlayerInfo;
    bool F = false;
    int FI = 0;
    float FR = 0;
    std::int64_t TournamentRank = 0;
    std::string TournamentTier;
    std::int64_t PiggyBankAmount = 0;
    bool ME = false;
    List<Ptr<StorageItemSTO>> Rewards;
    List<Ptr<CollectionRewardsSTO>> CollectionRewards;
    JsonValue CurrentMysteryProgressivesTO, ActiveMiniTournamentDetailsTO, ActiveClanTournamentInfoTO, BingoCardTO;
    std::int64_t GiftBoxValue = 0;
    std::int64_t SpinToken = 0;

    FIELDS(BaseSpinSlotsServiceResponse, BaseServiceResponse, SlotData, ProgressivesDataTO, LastCompetitivePlayerInfoUpdate,
           LastCompetitivePlayerInfo, F, FI, FR, TournamentRank, TournamentTier, PiggyBankAmount, ME, Rewards, CollectionRewards,
           CurrentMysteryProgressivesTO, ActiveMiniTournamentDetailsTO, ActiveClanTournamentInfoTO, BingoCardTO, GiftBoxValue, SpinToken)
};

struct RequestNewGameServiceResponse : BaseServiceResponse {
    Ptr<BaseSlotDataSTO> SlotData;
    JsonValue BingoCardTO;
    std::int64_t SpinToken = 0;

    FIELDS(RequestNewGameServiceResponse, BaseServiceResponse, SlotData, BingoCardTO, SpinToken)
};

struct RequestResumeGameServiceResponse : BaseServiceResponse {
    Ptr<BaseSlotDataSTO> BaseGameSlotData;
    Ptr<BaseSlotDataSTO> CurrentGameSTO; // of the mode that was interrupted
    JsonValue BingoCardTO;
    std::int64_t SpinToken = 0;

    FIELDS(RequestResumeGameServiceResponse, BaseServiceResponse, BaseGameSlotData, CurrentGameSTO, BingoCardTO, SpinToken)
};

struct PurchaseFreeGameServiceResponse : BaseServiceResponse {
    Ptr<BaseSlotDataSTO> SlotData;
    JsonValue BingoCardTO;
    std::int64_t PiggyBankAmount = 0;
    int HyperBonusIndex = 0;

    FIELDS(PurchaseFreeGameServiceResponse, BaseServiceResponse, SlotData, BingoCardTO, PiggyBankAmount, HyperBonusIndex)
};

}
