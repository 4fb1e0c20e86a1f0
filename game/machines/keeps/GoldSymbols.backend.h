#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// For a `show` hook: each golden symbol ("…_G") stands right behind its plain one, in the order of the side bet's levels.
void ShowGoldSymbols(const Spin& spin, Face& face);

}
