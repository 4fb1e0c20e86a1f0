#pragma once
#include "engine/core/values/DateTime.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

namespace Com::Velquor::Corvane {

// A mini tournament that is repeated in cycles of equal length, counted from the Unix epoch. In each cycle it first runs, and then pauses.
// `CurrentStartTime` and `CurrentEndTime` belong to the present cycle, so during the pause the end has already passed.
class MiniTournament {
public:
    MiniTournament(Ptr<MiniTournamentTO> config, int gapInMinutes)
        : config(std::move(config)), type(this->config->MiniTournamentTypeEnum()), gapInMinutes(gapInMinutes) {}

    const MiniTournamentTO& Config() const { return *config; }
    const std::string& Id() const { return config->Id; }
    MiniTournamentTypeEnum TournamentType() const { return type; }
    bool IsPlayedAt(const std::string& gameId, std::int64_t betLevel) const {
        return config->CasinoGames.Contains(gameId) && config->BetLevels.Contains(betLevel);
    }

    DateTime StartTime() const;
    DateTime CurrentStartTime() const;
    DateTime CurrentEndTime() const { return CurrentStartTime().AddMinutes(config->TimeInMinutes); }
    DateTime NextStartTime() const { return Started() ? CurrentEndTime().AddMinutes(gapInMinutes) : StartTime(); }
    bool Started() const;
    // Whether it is the time of a tournament, and not of the pause after it. Also check `Started()`, as this can be true even before the
    // first tournament.
    bool Live() const;
    std::string CurrentDetailsId() const;

private:
    Ptr<MiniTournamentTO> config;
    MiniTournamentTypeEnum type;
    int gapInMinutes;
};

}
