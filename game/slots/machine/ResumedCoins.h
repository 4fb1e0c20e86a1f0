#pragma once
#include <cstdint>

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// What an unfinished feature has won is paid, but reaches the coin counter only at its end. In a tournament it shows no balance.
void WithholdResumedCoins(const BaseSlotsMachineView& machine, std::int64_t coins);

}
