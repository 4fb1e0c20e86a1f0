#pragma once
#include "engine/scene/Template.h"
#include "game/features/tournaments/TournamentsRecords.h"

// What several of the invitational's views show and do.
namespace Com::Velquor::Corvane::InvitationalTournamentViewHelpers {

std::string Title(const TournamentTO& tournament);
// The title with the tournament's number in the series.
std::string LongTitle(const TournamentTO& tournament);
// Empty for no prize.
std::string PrizeText(const Ptr<InvitationalRewardConfig>& prize);
// Fills `parent` with a row for each prize. The one that the player has won wears its decorations.
void AddPrizeViews(const TournamentTO& tournament, const Template& rowTemplate, const Ref<SceneObject>& parent);

void OpenTerms();
void ContactSupport();

}
