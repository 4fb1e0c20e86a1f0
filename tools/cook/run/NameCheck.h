#pragma once
#include "engine/core/JsonValue.h"

namespace Com::Velquor::Cook {

struct Harvest;

// Reports rows and templates that name a sound or a machine's setting which the configuration lacks. The game itself would only stay
// silent.
void CheckNames(Harvest& harvest, const JsonValue& config);

}
