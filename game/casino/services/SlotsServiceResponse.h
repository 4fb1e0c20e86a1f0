#pragma once
#include "engine/core/OtherMembers.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/services/BaseSlotDataSTO.h"

// The replies of slotsService. Without slot data, a reply counts as failed. `Slices` contains the data of features.
namespace Com::Velquor::Corvane::Backend {

// The cards that a spin has won for one album.
struct CollectionRewardsSTO {
    std::string SeasonId;
    List<Ptr<StorageItemSTO>> Rewards;

    FIELDS(CollectionRewardsSTO, void, SeasonId, Rewards)
};

// The player's last spin, as a part of his data. It says whether he has left a game unfinished, such as free spins.
struct SlotsSlice {
    Ptr<BaseSlotDataSTO> LastSpinSTO;

    FIELDS(SlotsSlice, void, LastSpinSTO)
};

struct BaseSpinSlotsServiceResponse : BaseServiceResponse {
    bool IsSuccessful() const override { return Base::IsSuccessful() && SlotData; }

    Ptr<BaseSlotDataSTO> SlotData;
    std::int64_t LastCompetitivePlayerInfoUpdate = 0;
    JsonValue LastCompetitivePlayerInfo;
    bool F = false;
    int FI = 0;
    float FR = 0;
    std::int64_t TournamentRank = 0;
    std::string TournamentTier;
    bool ME = false;
    List<Ptr<StorageItemSTO>> Rewards;
    List<Ptr<CollectionRewardsSTO>> CollectionRewards;
    std::int64_t SpinToken = 0;
    OtherMembers Slices;

    FIELDS(BaseSpinSlotsServiceResponse, BaseServiceResponse, SlotData, LastCompetitivePlayerInfoUpdate, LastCompetitivePlayerInfo, F, FI,
           FR, TournamentRank, TournamentTier, ME, Rewards, CollectionRewards, SpinToken, Slices)
};

struct RequestNewGameServiceResponse : BaseServiceResponse {
    bool IsSuccessful() const override { return Base::IsSuccessful() && SlotData; }

    Ptr<BaseSlotDataSTO> SlotData;
    std::int64_t SpinToken = 0;
    OtherMembers Slices;

    FIELDS(RequestNewGameServiceResponse, BaseServiceResponse, SlotData, SpinToken, Slices)
};

struct RequestResumeGameServiceResponse : BaseServiceResponse {
    bool IsSuccessful() const override { return Base::IsSuccessful() && BaseGameSlotData; }

    Ptr<BaseSlotDataSTO> BaseGameSlotData;
    Ptr<BaseSlotDataSTO> CurrentGameSTO; // the record of the mode that was interrupted
    std::int64_t SpinToken = 0;
    OtherMembers Slices;

    FIELDS(RequestResumeGameServiceResponse, BaseServiceResponse, BaseGameSlotData, CurrentGameSTO, SpinToken, Slices)
};

struct PurchaseFreeGameServiceResponse : BaseServiceResponse {
    bool IsSuccessful() const override { return Base::IsSuccessful() && SlotData; }

    Ptr<BaseSlotDataSTO> SlotData;
    int HyperBonusIndex = 0;
    OtherMembers Slices;

    FIELDS(PurchaseFreeGameServiceResponse, BaseServiceResponse, SlotData, HyperBonusIndex, Slices)
};

}
