#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

ENUM(QuetzalStoneWheelPrizesEnum, None, FreeSpins, JackpotPick, ExtraWilds, Multiplier, CreditPrize)

struct QuetzalStoneWheelWedgeVO : BaseValueObject {
    std::string PrizeType, Jackpot;
    // By `PrizeType`: free spins, a multiplier, extra wilds, or credits for each unit of the bet multiplier.
    std::int64_t Amount = 0;
    // Its place on the wheel: 0, 1, 2 and so on.
    int Rotation = 0;

    QuetzalStoneWheelPrizesEnum PrizeTypeEnum() const {
        using Prize = QuetzalStoneWheelPrizesEnum;
        return NamesOf(Prize()).Find(PrizeType) ? ValueOf<Prize>(PrizeType) : Prize::None;
    }

    FIELDS(QuetzalStoneWheelWedgeVO, BaseValueObject, PrizeType, Jackpot, Amount, Rotation)
};

}

namespace Com::Velquor::Corvane::Backend {

struct QuetzalStoneSlotDataSTO : BaseSlotDataSTO {
    // Empty when the wheel does not turn.
    std::string WheelWedgeVoId;
    // Whether the wedge starts the jackpot pick.
    bool IsFeatureGameStarted = false;
    // The cells of the extra wilds: "2@1,3@0,".
    std::string WildIndices;
    // The jackpots that the player's picks reveal, in their order. The last one is won.
    List<std::string> JackpotWinsArray;
    std::int64_t CreditPrize = 0;

    FIELDS(QuetzalStoneSlotDataSTO, BaseSlotDataSTO, WheelWedgeVoId, IsFeatureGameStarted, WildIndices, JackpotWinsArray, CreditPrize)
};

}
