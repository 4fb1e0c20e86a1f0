#pragma once
#include "game/machines/kit/collect/Forms.backend.h"

// Functions for the machines with golden moose.
namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance);
// For `settle`: writes the forms on the reels into the record, and in the free game counts the golden moose.
Forms::Tally Tell(Spin& spin);

}
