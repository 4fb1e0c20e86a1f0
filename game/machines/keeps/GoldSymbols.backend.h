#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Shows the first `count` symbols that have a golden form in that form. The machine file must list each golden form right after its plain
// symbol, with the same id plus `ending`.
void ShowGold(const Spin& spin, Face& face, std::string_view ending, int count);
// Turns symbols to gold: one more for each level of the side bet. The ids of the golden forms end in "_G". Call this before wins are
// counted (hook `show`).
void ShowGoldSymbols(const Spin& spin, Face& face);

}
