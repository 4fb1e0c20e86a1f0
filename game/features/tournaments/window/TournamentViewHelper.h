#pragma once
#include "game/features/tournaments/TournamentsRecords.h"
#include "game/features/tournaments/board/TournamentInfoViews.h"

namespace Com::Velquor::Corvane::TournamentViewHelper {

inline constexpr int RewardTileCount = 4;

std::string GetTournamentTitle(const TournamentTO& tournament);
// The name of the only game at which the tournament is played. Empty if all machines count.
std::string OnlyGameOf(const TournamentTO& tournament);
// Shows the prizes on `tiles`. If the tournament has tiers, shows those of the player's tier.
void RenderTournamentRewards(const TournamentTO& tournament, const List<Ref<TournamentInfoRewardTile>>& tiles);
// Shows the markers for the kinds of wins that count in the tournament. `markers` must have one object for each `TournamentScoreSourceEnum`
// except `None`, in the same order.
void UpdateSourceModifiers(const TournamentTO& tournament, const List<Ref<SceneObject>>& markers);
void UpdateScoreTypeModifiers(const TournamentTO& tournament, const List<Ref<SceneObject>>& markers);

}
