#pragma once
#include "engine/core/values/DateTime.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"

namespace Com::Velquor::Corvane {

// A mini tournament that is repeated in cycles: it runs, and then a pause follows. The "current" cycle is the present one, so during the
// pause its tournament has just ended. The cycles follow one another from the Unix epoch on.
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
