#pragma once
#include "game/machines/kit/collect/Forms.backend.h"

// What the machines with golden moose share.
namespace Com::Velquor::Server::Moose {

List<Forms::Form> GoldenForms(const Spin& spin, double multiplierChance, double goldChance);
// Adds the golden moose in view, and tells the record.
Forms::Tally CountGolden(Spin& spin);

}
