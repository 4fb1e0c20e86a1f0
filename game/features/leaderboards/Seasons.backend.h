#pragma once
#include "backend/Call.h"
#include "game/features/leaderboards/SeasonRecords.h"

namespace Com::Velquor::Server {

// Adds to the calling player's score on that leaderboard of the current season. Winnings count for his clan, too.
void ScoreInSeason(Call& call, Corvane::LeaderboardType type, std::int64_t points);

}
