#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Shows the first `count` symbols that have a golden form in that form. It stands right behind the plain symbol, with `ending` behind that
// one's id.
void ShowGold(const Spin& spin, Face& face, std::string_view ending, int count);
// For a `show` hook: each level of the side bet turns one more symbol ("…_G").
void ShowGoldSymbols(const Spin& spin, Face& face);

}
