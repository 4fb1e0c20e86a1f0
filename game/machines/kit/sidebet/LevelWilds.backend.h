#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// For a `show` hook: the strips have the machine's first wild, and the others follow it in the order of the side bet's levels.
void ShowLevelWilds(const Spin& spin, Face& face);

}
