#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/data/economy/GemsConversionVO.h"
#include "game/data/economy/PlayerLevelVO.h"

namespace Com::Velquor::Corvane {

class PlayerLevelsConfigController : public BaseGameConfigController<PlayerLevelVO> {
public:
    Ptr<PlayerLevelVO> GetPlayerLevelVO(int level) const { return byLevel.Get(level); }
    void OnParentConfigParsed() override;

private:
    Dictionary<int, Ptr<PlayerLevelVO>> byLevel;
};

// Holds the prices of gems in loyalty fragments.
class GemsConversionConfigController : public BaseGameConfigController<GemsConversionVO> {
public:
    Ptr<GemsConversionVO> GetGemsConversionVOForGems(std::int64_t gems) const;
    void OnParentConfigParsed() override { bands = GetVOList(); }

private:
    List<Ptr<GemsConversionVO>> bands;
};

}
