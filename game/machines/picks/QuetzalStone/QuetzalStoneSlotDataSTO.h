#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

ENUM(QuetzalStoneWheelPrizesEnum, None, FreeSpins, JackpotPick, ExtraWilds, Multiplier, CreditPrize)

struct QuetzalStoneWheelWedgeVO : BaseValueObject {
    std::string PrizeType, Jackpot;
    // Depending on `PrizeType`: the number of free spins or extra wilds, the multiplier, or the coins at bet multiplier 1.
    std::int64_t Amount = 0;
    // The wedge's position on the wheel: 0, 1, 2 and so on.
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
    // The row of the wedge at which the wheel stops. Empty if the wheel doesn't turn after this spin.
    std::string WheelWedgeVoId;
    // Whether the wheel wins the jackpot pick, a game in which the player picks until he finds the jackpot that he wins.
    bool IsFeatureGameStarted = false;
    // The cells of the wilds that the wheel adds: "2@1,3@0,".
    std::string WildIndices;
    // The jackpots that the player's picks reveal one after the other. The last one is won.
    List<std::string> JackpotWinsArray;
    std::int64_t CreditPrize = 0;

    FIELDS(QuetzalStoneSlotDataSTO, BaseSlotDataSTO, WheelWedgeVoId, IsFeatureGameStarted, WildIndices, JackpotWinsArray, CreditPrize)
};

}
