#pragma once
#include <cstdint>

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// Keeps the coins of an unfinished feature, which are paid already, out of the coin counter until the feature ends. Does nothing in a
// tournament, where the counter shows no balance.
void WithholdResumedCoins(const BaseSlotsMachineView& machine, std::int64_t coins);

}
