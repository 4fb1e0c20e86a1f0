#pragma once
#include "engine/core/Routine.h"
#include "framework/core/services/IGameService.h"
#include "game/GameModeEnum.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

// The parts of the game that have mystery jackpots of their own.
ENUM(MysteryProgressiveDataSource, Lobby, HighRoller, Battle)

namespace MysteryProgressiveDataSourceExtensions {
constexpr MysteryProgressiveDataSource ToMysteryProgressiveDataSource(GameMode mode) {
    using enum MysteryProgressiveDataSource;
    return mode == GameMode::HighRoller ? HighRoller : mode == GameMode::Battle ? Battle : Lobby;
}
}

// Writes the promise that players read, such as "Must hit by 2,000,000", into `text`. Views call this in every frame, so it reuses the
// memory of `text`. Returns false if the jackpot's type is unknown.
bool WriteConditionText(const MysteryProgressiveConfigTO& config, std::string& text);

// Knows which mystery jackpots can be won at which machines. Their amounts are in the ProgressivesManager, like those of all pools.
class MysteryProgressivesManager : public Object, public virtual IGameService {
public:
    using Source = MysteryProgressiveDataSource;
    using Config = Ptr<MysteryProgressiveConfigTO>;

    static Ref<MysteryProgressivesManager> Get();
    // Each of the lobby, the high-roller room and the battles has mystery jackpots of its own. This says which of them the player can win
    // now.
    static Source CurrentSource();
    static bool ValidBetLevelForMysteryProgressive(std::int64_t betLevel, bool isHighRoller);

    // The mystery jackpot that all machines share in the lobby, in the high-roller room or in battles, as `source` says. It may also be one
    // that starts only later.
    Config GlobalMysteryProgressive(Source source) const;
    Config LobbyGlobalMysteryProgressive() const { return GlobalMysteryProgressive(Source::Lobby); }

    bool HasMysteryProgressive(const std::string& gameId, Source source) const;
    Config GetMysteryProgressiveConfig(const PoolRow& row, Source source) const;
    // Returns the mystery jackpot that only certain machines have, if this is one of them. Otherwise returns the one that all machines
    // share, or null if `includeGlobal` is false.
    Config GetMysteryProgressiveConfig(const std::string& gameId, Source source, bool includeGlobal) const;
    PoolRows GetMysteryProgressivesByGameId(const std::string& gameId, Source source, bool includeGlobal) const;
    // The largest of the game's mystery jackpots, by the amount on the meter. Null while all amounts are 0.
    PoolRow GetLargestMysteryProgressivesByGameId(const std::string& gameId, Source source, bool includeGlobal) const;

    void RemoveMysteryJackpot(const std::string& configId);
    void Destroy() override;

protected:
    void OnCreated() override;

private:
    struct DataSource {
        const MysteryConfigs& started;
        Config global;
    };

    // The mystery jackpots that are running, and those that will start next.
    static Ptr<CurrentMysteryProgressiveTO> Current();
    static Ptr<CurrentMysteryProgressiveTO> Next();

    DataSource GetDataSource(Source source) const;
    void OnMysteryProgressivesUpdated();
    void AwaitNextStart(const CurrentMysteryProgressiveTO& next);

    CurrentMysteryProgressiveTO started;
    Running waiting;
};

}
