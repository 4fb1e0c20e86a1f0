#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor::Pelmont {

// Shows a question in the game itself, such as whether it may use the microphone. This stands in for the question that a phone's system
// would ask.
void AskAsStandIn(std::string_view questionKey, Delegate<void(bool isAllowed)> onAnswer);

}
