#pragma once
#include <string>

namespace Com::Velquor::Cook {

struct Harvest;

// Builds every template with the real components: whatever that logs as an error is a fault, and so is a text that does not exist.
// The resources that a bundle's templates ask for tell which other bundles it needs.
// A bundle whose templates would get just what they got before is not built again: `notes` is what the last run's call gave.
std::string CheckTemplates(Harvest& harvest, const std::string& notes);

}
