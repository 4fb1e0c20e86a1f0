#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Turns the first `count` kinds of symbols to gold, in the order of the machine file. Kinds without a golden form don't count. The file
// must list each golden form right after its plain symbol, with the same id plus `ending`.
void ShowGold(const Spin& spin, Face& face, std::string_view ending, int count);
// Shows some symbols in their golden forms, which pay more: one symbol for each level of the side bet. The ids of the golden forms end in
// "_G". Call this before wins are counted (hook `show`).
void ShowGoldSymbols(const Spin& spin, Face& face);

}
