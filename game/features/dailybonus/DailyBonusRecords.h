#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/data/player/PlayerStatsTO.h"

namespace Com::Velquor::Corvane::Backend {

// A day of the bonus calendar, and what the player gets on it.
struct BonusCalendarVO : BaseValueObject {
    int CollectionIndex = 0; // the number of the day, from 1
    std::string Title;       // for a day with spins or a jackpot: the key of its text
    std::int64_t RewardAmount = 0;
    int NumberOfSpins = 0;
    bool HasJackpotReward = false;
    std::string TileColor, JackpotType;
    std::int64_t JackpotAmount = 0;

    FIELDS(BonusCalendarVO, BaseValueObject, CollectionIndex, Title, RewardAmount, NumberOfSpins, HasJackpotReward, TileColor, JackpotType,
           JackpotAmount)
};

// A wedge of the wheel. The daily rewards and the login bonus use the same wheel.
struct BonusWheelVO : BaseValueObject {
    int Index = 0;
    std::int64_t RewardAmount = 0;
    int Rotation = 0;  // the angle of the wheel when it stops at this wedge
    std::string Color; // the name of a colour; if empty, the wedge has the wheel's usual colour

    FIELDS(BonusWheelVO, BaseValueObject, Index, RewardAmount, Rotation, Color)
};

// What the reply `FetchPlayerServiceResponse` says about the daily bonus.
struct DailyBonusSlice {
    std::int64_t TimesDailyCoins = 1; // the coins of the calendar and of the wheel are multiplied by this

    FIELDS(DailyBonusSlice, void, TimesDailyCoins)
};

inline BonusWheelVO Times(BonusWheelVO wedge, std::int64_t times) {
    wedge.RewardAmount *= times;
    return wedge;
}
inline BonusCalendarVO Times(BonusCalendarVO day, std::int64_t times) {
    day.RewardAmount *= times;
    day.JackpotAmount *= times;
    return day;
}

struct RefreshDailyBonusServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;

    FIELDS(RefreshDailyBonusServiceResponse, BaseServiceResponse, PlayerTO)
};

struct CollectBonusServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;
    Ptr<Backend::ProgressivesDataTO> ProgressivesDataTO;
    std::int64_t RewardAmount = 0;
    int NumberOfSpins = 0;
    bool HasJackpots = false;
    std::string BonusWheelVoId;
    List<std::string> BonusWheelVoIds; // for each spin, the wedge at which the wheel stops
    std::int64_t JackpotReward = 0;

    FIELDS(CollectBonusServiceResponse, BaseServiceResponse, PlayerTO, ProgressivesDataTO, RewardAmount, NumberOfSpins, HasJackpots,
           BonusWheelVoId, BonusWheelVoIds, JackpotReward)
};

}
