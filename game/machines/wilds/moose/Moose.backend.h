#pragma once
#include "game/machines/kit/collect/Forms.backend.h"

// What the machines with golden moose share.
namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance);
// For `settle`: lists the forms in view, and in the free game adds the golden moose.
Forms::Tally Tell(Spin& spin);

}
