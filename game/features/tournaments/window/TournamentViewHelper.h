#pragma once
#include "game/features/tournaments/TournamentsRecords.h"
#include "game/features/tournaments/board/TournamentInfoViews.h"

// What a tournament's screen and its rules both show.
namespace Com::Velquor::Corvane::TournamentViewHelper {

inline constexpr int RewardTileCount = 4;

std::string GetTournamentTitle(const TournamentTO& tournament, bool appendTournament = true);
// The name of the one game that counts; empty when all machines do.
std::string OnlyGameOf(const TournamentTO& tournament);
// Shows the prizes; where there are tiers, those of the player's.
void RenderTournamentRewards(const TournamentTO& tournament, const List<Ref<TournamentInfoRewardTile>>& tiles, bool animate);
// There is one marker for each value but `None`.
void UpdateSourceModifiers(const TournamentTO& tournament, const List<Ref<SceneObject>>& markers);
void UpdateScoreTypeModifiers(const TournamentTO& tournament, const List<Ref<SceneObject>>& markers);

}
