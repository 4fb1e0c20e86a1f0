#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/pooling/IPoolObject.h"
#include "framework/core/services/IGameService.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsEnum.h"

namespace Com::Velquor::Corvane {

ENUM(MysteryProgressiveDataSource, Lobby, HighRoller, Battle)

namespace MysteryProgressiveDataSourceExtensions {
constexpr MysteryProgressiveDataSource ToMysteryProgressiveDataSource(GameMode mode) {
    using enum MysteryProgressiveDataSource;
    return mode == GameMode::HighRoller ? HighRoller : mode == GameMode::Battle ? Battle : Lobby;
}
}

// When a mystery jackpot must be hit at the latest.
struct MustHitBy {
    std::string MysteryProgressiveType; // "RNG", "MustHitByAmount" or "MustHitByTime"
    std::int64_t MustHitByAmount = 0;
    DateTime End;
};

// The jackpots that can fall on any spin.
class IMysteryJackpots : public virtual IGameService {
public:
    // The machine's own, else the one of the whole room; for an empty id, the latter. Empty when there is none.
    virtual Ptr<MustHitBy> GetMysteryProgressiveConfig(const std::string& configId, MysteryProgressiveDataSource source) const = 0;
    virtual bool HasMysteryProgressive(const std::string& configId, MysteryProgressiveDataSource source) const = 0;
    virtual bool ValidBetLevelForMysteryProgressive(int betLevel, bool isHighRoller) const = 0;
};

// A view of a machine's running jackpots, on its tile or its launcher.
class IJackpotTicker : public virtual IPoolObject {
public:
    static constexpr const char* OnProgressivesValuesUpdated = "BaseProgressivesManagerEvent.OnProgressivesValuesUpdated";
    static constexpr std::int64_t HighestMultiplier = -1;

    struct Options {
        std::string configId;
        std::int64_t multiplier = HighestMultiplier;
        List<JackpotTypeEnum> excludedTypes;
        bool hidesStandard = false, hidesMystery = false;
        std::string overrideTitle;
    };

    virtual void Populate(const Options& options) = 0;
    // Whether any of its pools shows more than 0.
    virtual bool HasValueToShow() const = 0;
};

}
