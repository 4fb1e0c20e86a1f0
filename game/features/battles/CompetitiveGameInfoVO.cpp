#include "game/features/battles/CompetitiveGameInfoVO.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(CompetitiveGamesInfo, CompetitiveGameInfoVO)

CasinoGamesEnum CompetitiveGameInfoVO::CasinoGameEnum() const { return MiscUtils::TryParseEnum<CasinoGamesEnum>(CasinoGame); }

Ptr<CompetitiveGameInfoVO> GetCompetitiveGameInfoVO(CasinoGamesEnum game) {
    return GameEngine::GetVOList<CompetitiveGameInfoVO>().Find([&](const auto& row) { return row->CasinoGameEnum() == game; });
}

}
