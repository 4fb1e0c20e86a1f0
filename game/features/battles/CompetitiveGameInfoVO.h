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
    int DisplayOrder = 0; // 0 if there are no battles at this machine

    FIELDS(CompetitiveGameInfoVO, BaseValueObject, CasinoGame, UnlockLevel, BattleTile, GameLogo, DisplayOrder)
};

// Returns the machine's row, or null if it has none.
Ptr<CompetitiveGameInfoVO> GetCompetitiveGameInfoVO(CasinoGamesEnum game);

}
