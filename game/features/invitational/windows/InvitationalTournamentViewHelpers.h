#pragma once
#include "engine/scene/Template.h"
#include "game/features/tournaments/TournamentsRecords.h"

namespace Com::Velquor::Corvane::InvitationalTournamentViewHelpers {

std::string Title(const TournamentTO& tournament);
// The title with the tournament's number in the series.
std::string LongTitle(const TournamentTO& tournament);
// The prize in words; empty if it is null.
std::string PrizeText(const Ptr<InvitationalRewardConfig>& prize);
// Fills `parent` with a row for each prize. The row of the prize that the player has won is highlighted.
void AddPrizeViews(const TournamentTO& tournament, const Template& rowTemplate, const Ref<SceneObject>& parent);

void OpenTerms();
void ContactSupport();

}
