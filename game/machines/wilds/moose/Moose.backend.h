#pragma once
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance);
// When the wins are known (hook `settle`): writes the forms on the reels into the record, and in the free game counts the golden moose.
Forms::Tally Tell(Spin& spin);

}
