#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/data/player/PlayerStatsTO.h"

// What client and backend both know of the timed bonus.
namespace Com::Velquor::Corvane::Backend {

// One day of the calendar.
struct BonusCalendarVO : BaseValueObject {
    int CollectionIndex = 0; // its number, from 1
    std::string Title;       // the id of the text of a day with spins or a jackpot
    std::int64_t RewardAmount = 0;
    int NumberOfSpins = 0;
    bool HasJackpotReward = false;
    std::string TileColor, JackpotType;
    std::int64_t JackpotAmount = 0;

    FIELDS(BonusCalendarVO, BaseValueObject, CollectionIndex, Title, RewardAmount, NumberOfSpins, HasJackpotReward, TileColor, JackpotType,
           JackpotAmount)
};

// One wedge of the wheel, which the daily rewards and the login bonus turn too.
struct BonusWheelVO : BaseValueObject {
    int Index = 0;
    std::int64_t RewardAmount = 0;
    int Rotation = 0;  // the wheel's angle when it stops here
    std::string Color; // a colour's name; empty for the wheel's own

    FIELDS(BonusWheelVO, BaseValueObject, Index, RewardAmount, Rotation, Color)
};

// Part of the player's payload.
struct DailyBonusShare {
    std::int64_t TimesDailyCoins = 1; // how many times the coins of both tables this player gets

    FIELDS(DailyBonusShare, void, TimesDailyCoins)
};

// The row as this player gets it.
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
    List<std::string> BonusWheelVoIds; // where each spin stops
    std::int64_t JackpotReward = 0;

    FIELDS(CollectBonusServiceResponse, BaseServiceResponse, PlayerTO, ProgressivesDataTO, RewardAmount, NumberOfSpins, HasJackpots,
           BonusWheelVoId, BonusWheelVoIds, JackpotReward)
};

}
