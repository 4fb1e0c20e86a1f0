#pragma once
#include <string>

namespace Com::Velquor::Cook {

struct Harvest;

// Builds every template with the real components: whatever that logs as an error is a fault, and so is a text that does not exist. The
// resources that a bundle's templates ask for tell which other bundles it needs. A bundle is not built again if nothing that its templates
// use has changed. `notes` is what this function returned in the last run.
std::string CheckTemplates(Harvest& harvest, const std::string& notes);

}
