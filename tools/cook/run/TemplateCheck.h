#pragma once
#include <string>

namespace Com::Velquor::Cook {

struct Harvest;

// Builds every template with the real components. Whatever they log as an error is a fault, and so is the key of a text that doesn't exist.
// Also finds out which other bundles a bundle needs, as its templates use things from them. Skips a bundle if nothing that its templates
// use has changed since the last run; `notes` is what this function returned then.
std::string CheckTemplates(Harvest& harvest, const std::string& notes);

}
