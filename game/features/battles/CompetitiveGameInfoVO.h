#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// How a machine appears in battles. The cook makes a row for each, whose logo is also the journey's key art.
struct CompetitiveGameInfoVO : BaseValueObject {
    CasinoGamesEnum CasinoGameEnum() const;

    std::string CasinoGame;
    int UnlockLevel = 0;
    std::string BattleTile, GameLogo;
    int DisplayOrder = 0; // 0 keeps it out of the battle lobby

    FIELDS(CompetitiveGameInfoVO, BaseValueObject, CasinoGame, UnlockLevel, BattleTile, GameLogo, DisplayOrder)
};

// Empty for a game without a row.
Ptr<CompetitiveGameInfoVO> GetCompetitiveGameInfoVO(CasinoGamesEnum game);

}
