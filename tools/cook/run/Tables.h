#pragma once
#include "engine/core/JsonValue.h"

namespace Com::Velquor::Cook {

struct Harvest;

// Returns the game's configuration: the rows of the content's files, a row for each asset and bundle, and the code's default rows, unless a
// file replaces them. Reports rows that don't fit their tables.
JsonValue BuildConfig(Harvest& harvest);
// Returns all texts of the game, as the document that the game loads.
JsonValue BuildTexts(const Harvest& harvest);

// The version that is written in a configuration, and in a localization document.
std::string ConfigVersionOf(const JsonValue& config);
std::string TextsVersionOf(const JsonValue& texts);

}
