#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor::Pelmont {

// Asks for a permission in the place of the device's system.
void AskAsStandIn(std::string_view questionKey, Delegate<void(bool isAllowed)> onAnswer);

}
