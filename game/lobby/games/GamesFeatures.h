#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/pooling/IPoolObject.h"
#include "framework/core/services/IGameService.h"
#include "game/CasinoGamesEnum.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsEnum.h"

// What tiles, launchers and countdowns ask the features around them. Each service exists only while its feature does.
namespace Com::Velquor::Corvane {

ENUM(TournamentDataSource, None, Regular, Invitational, Battle)
ENUM(MysteryProgressiveDataSource, Lobby, HighRoller, Battle)

namespace MysteryProgressiveDataSourceExtensions {
constexpr MysteryProgressiveDataSource ToMysteryProgressiveDataSource(GameMode mode) {
    using enum MysteryProgressiveDataSource;
    return mode == GameMode::HighRoller ? HighRoller : mode == GameMode::Battle ? Battle : Lobby;
}
}

// A tournament, as far as the lobby shows it.
struct TournamentListing {
    bool HasStarted() const;
    bool HasEnded() const;
    bool IsRunning() const { return HasStarted() && !HasEnded(); }
    // Whether it is played at that slot machine.
    bool Admits(const std::string& gameName) const { return CasinoGameList.IsEmpty() || CasinoGameList.Contains(gameName); }

    std::string Title, ShortTitleLocalizationKey, AbbreviationLocalizationKey;
    DateTime Start, End;
    List<std::string> CasinoGameList;
    bool IsBlackjack = false, IsInvitational = false;
    int SourceIcon = 0, ScoreTypeIcon = 0; // indexes into the countdown's pictures
};

// The tournaments of all kinds. A tournament is empty when there is none.
class ITournamentListings : public virtual IGameService {
public:
    static constexpr const char* OnLinkSuccess = "InvitationalEvent.OnLinkSuccess";
    static constexpr const char* OnTournamentEnded = "TournamentsManagerEvent.OnTournamentEnded";

    // These three also answer while there is no such service.
    static Ptr<TournamentListing> Active(TournamentDataSource source);
    static Ptr<TournamentListing> Next(TournamentDataSource source);
    static Ptr<TournamentListing> Running(TournamentDataSource source);

    virtual Ptr<TournamentListing> ActiveTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> NextTournament(TournamentDataSource source) const = 0;
    virtual Ptr<TournamentListing> GetTournamentById(std::string_view id) const = 0;
    virtual bool ShouldShowBetLevel(int level, bool isInvitational) const = 0;

    virtual bool IsBattleGame(CasinoGamesEnum game) const = 0;
    // What a tile opens in the battle room, in place of the launcher.
    virtual void OpenBattleBetPopup(CasinoGamesEnum game) = 0;

    virtual bool IsInvitationalMember() const = 0;
    virtual bool ShouldDisplayInvitationalTile() const = 0;
    virtual Ptr<TournamentListing> TournamentForInvitationalTile() const = 0;

    virtual List<CasinoGamesEnum> TeamMiniTournamentsCasinoGames() const = 0;
    virtual List<std::int64_t> FindBetMultipliersForLauncher(CasinoGamesEnum game) const = 0;
};

// The way to a blackjack table.
class IBlackjackTables : public virtual IGameService {
public:
    virtual void LoadBlackjackTable(int betLevelIndex) = 0;
};

// The game's page in the social network.
class IFanPage : public virtual IGameService {
public:
    virtual bool ShouldHideFBLikeButton() const = 0;
    virtual void OpenFanPage() = 0;
};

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
