#pragma once

namespace Com::Velquor::Cook {

struct Harvest;

// Builds every template with the real components: whatever that logs as an error is a fault, and so is a text that does not exist.
// The resources that a bundle's templates ask for tell which other bundles it needs.
void CheckTemplates(Harvest& harvest);

}
