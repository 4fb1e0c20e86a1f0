#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// How a machine appears in battles. There is a row for each machine. The feature Journey shows `GameLogo` too.
struct CompetitiveGameInfoVO : BaseValueObject {
    CasinoGamesEnum CasinoGameEnum() const;

    std::string CasinoGame;
    int UnlockLevel = 0;
    std::string BattleTile, GameLogo;
    int DisplayOrder = 0; // 0 keeps the machine out of the battle room

    FIELDS(CompetitiveGameInfoVO, BaseValueObject, CasinoGame, UnlockLevel, BattleTile, GameLogo, DisplayOrder)
};

// The game's row for battles; null if it has none.
Ptr<CompetitiveGameInfoVO> GetCompetitiveGameInfoVO(CasinoGamesEnum game);

}
