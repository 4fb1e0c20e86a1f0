#pragma once
#include "game/machines/kit/collect/Forms.backend.h"

namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance);
// When the wins are known (hook `settle`): writes into the record which symbols on the reels have become golden or got a multiplier. In the
// free game, also counts the golden moose.
Forms::Tally Tell(Spin& spin);

}
