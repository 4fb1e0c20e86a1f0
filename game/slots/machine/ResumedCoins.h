#pragma once
#include <cstdint>

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// A resumed game starts with the whole balance on the coin counter, less what its feature has won, which reaches it only at the end. Where
// the records tell more or less than that, this moves the counter. In a tournament it shows no balance.
void CorrectCoinCounter(const BaseSlotsMachineView& machine, std::int64_t by);

}
