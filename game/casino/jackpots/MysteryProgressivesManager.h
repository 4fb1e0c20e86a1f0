#pragma once
#include "engine/core/Routine.h"
#include "framework/core/services/IGameService.h"
#include "game/GameModeEnum.h"
#include "game/casino/jackpots/ProgressivesRecords.h"
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

namespace Com::Velquor::Corvane {

// The rooms that have mystery jackpots of their own.
ENUM(MysteryProgressiveDataSource, Lobby, HighRoller, Battle)

namespace MysteryProgressiveDataSourceExtensions {
constexpr MysteryProgressiveDataSource ToMysteryProgressiveDataSource(GameMode mode) {
    using enum MysteryProgressiveDataSource;
    return mode == GameMode::HighRoller ? HighRoller : mode == GameMode::Battle ? Battle : Lobby;
}
}

// `ConditionText` for a view that asks in every frame: `text` keeps its memory. False when the kind of the promise is unknown.
bool WriteConditionText(const MysteryProgressiveConfigTO& config, std::string& text);

// Knows which jackpots can fall on any spin of which machine. Their amounts are pools like the others, with the ProgressivesManager.
class MysteryProgressivesManager : public Object, public virtual IGameService {
public:
    using Source = MysteryProgressiveDataSource;
    using Config = Ptr<MysteryProgressiveConfigTO>;

    static Ref<MysteryProgressivesManager> Get();
    // The room that the player is in.
    static Source CurrentSource();
    static bool ValidBetLevelForMysteryProgressive(std::int64_t betLevel, bool isHighRoller);

    // The one for all games of the room, whether it has started or not.
    Config GlobalMysteryProgressive(Source source) const;
    Config LobbyGlobalMysteryProgressive() const { return GlobalMysteryProgressive(Source::Lobby); }
    Config HighRollerGlobalMysteryProgressive() const { return GlobalMysteryProgressive(Source::HighRoller); }
    Config BattleMysteryProgress() const { return GlobalMysteryProgressive(Source::Battle); }

    bool HasMysteryProgressive(const std::string& gameId, Source source) const;
    Config GetMysteryProgressiveConfig(const PoolRow& row, Source source) const;
    // The game's own before the global one.
    Config GetMysteryProgressiveConfig(const std::string& gameId, Source source, bool includeGlobal) const;
    PoolRows GetMysteryProgressivesByGameId(const std::string& gameId, Source source, bool includeGlobal) const;
    // The jackpot whose meter shows most; empty while all show 0.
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

    // What the backend says is running, and what it has announced.
    static Ptr<CurrentMysteryProgressiveTO> Current();
    static Ptr<CurrentMysteryProgressiveTO> Next();

    DataSource GetDataSource(Source source) const;
    void OnMysteryProgressivesUpdated();
    void AwaitNextStart(const CurrentMysteryProgressiveTO& next);

    CurrentMysteryProgressiveTO started;
    Running waiting;
};

}
