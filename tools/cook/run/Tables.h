#pragma once
#include "engine/core/JsonValue.h"

namespace Com::Velquor::Cook {

struct Harvest;

// The configuration: the content's rows as far as they fit their tables, the manifest tables, and the rows that code gives as defaults.
JsonValue BuildConfig(Harvest& harvest);
// The localization document.
JsonValue BuildTexts(const Harvest& harvest);

// The version that is written in a configuration, and in a localization document.
std::string ConfigVersionOf(const JsonValue& config);
std::string TextsVersionOf(const JsonValue& texts);

}
