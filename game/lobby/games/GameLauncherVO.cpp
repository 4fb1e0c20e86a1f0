#include "game/lobby/games/GameLauncherVO.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/extensions/StringExtensions.h"
#include "game/casino/config/SlotsConfigVO.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(GamesLauncher, GameLauncherVO, GamesLauncherConfigController)

CasinoGamesEnum GameLauncherVO::CasinoGameEnum() const { return MiscUtils::TryParseEnum<CasinoGamesEnum>(CasinoGame); }

SlotTileTickerTypeEnum GameLauncherVO::TickerTypeEnum() const { return MiscUtils::TryParseEnum<SlotTileTickerTypeEnum>(TickerType); }

Ptr<SlotsConfigVO> GameLauncherVO::BaseGameConfigVo() const { return RowNamed<SlotsConfigVO>(BaseGameConfigId); }

List<int> GameLauncherVO::LobbyLauncherBetLevelsList() const { return StringExtensions::StringToValueList<int>(LobbyLauncherBetLevels); }

List<int> GameLauncherVO::HighRollerLauncherBetLevelsList() const {
    return StringExtensions::StringToValueList<int>(HighRollerLauncherBetLevels);
}

bool GameLauncherVO::ShouldLauncherShowBetLevel(int level, bool isHighRoller, bool isInvitational) const {
    return isInvitational || (isHighRoller && HighRollerLauncherBetLevelsList().Contains(level)) ||
           LobbyLauncherBetLevelsList().Contains(level);
}

std::string GameLauncherVO::TickerAssetId(bool isHalf) const {
    return isHalf && !HalfTickerAssetId.empty() ? HalfTickerAssetId : FullTickerAssetId;
}

bool GameLauncherVO::IsHighRoller() const {
    const auto config = BaseGameConfigVo();
    return config && config->IsHighRoller;
}

bool GameLauncherVO::IsHighRollerOnly() const {
    const auto config = BaseGameConfigVo();
    return config && config->IsHighRollerOnly;
}

Ptr<GameLauncherVO> GamesLauncherConfigController::GetByCasinoGame(CasinoGamesEnum game) const {
    if (byGame.IsEmpty())
        for (const Ptr<GameLauncherVO>& row : GetVOList())
            if (Ptr<GameLauncherVO>& known = byGame.Ensure(row->CasinoGameEnum()); !known) known = row;
    return byGame.Get(game);
}

void GamesLauncherConfigController::UpdateData(RowsById rows) {
    byGame.Clear();
    BaseGameConfigController::UpdateData(std::move(rows));
}

}
