#pragma once
#include "engine/core/values/DateTime.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

namespace Com::Velquor::Corvane {

// A mini tournament, which is repeated in cycles. The "current" cycle is the running one or, between two cycles, the one that has just
// ended. Cycles are counted from the Unix epoch on, no matter when the first one took place.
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
    // Whether the mini tournament is running now, not pausing between two cycles. Also check `Started()`: before the first cycle, this may
    // be true, too.
    bool Live() const;
    std::string CurrentDetailsId() const;

private:
    Ptr<MiniTournamentTO> config;
    MiniTournamentTypeEnum type;
    int gapInMinutes;
};

}
