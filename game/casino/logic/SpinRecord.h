#pragma once
#include "game/analytics/AnalyticsRecords.h"
#include "game/casino/logic/ISlotsLogicController.h"

#include <functional>

namespace Com::Velquor::Corvane::SpinRecord {

// Sends the logic's current spin to analytics, with the fields that `change` sets. The view must set whether turbo, auto spins or a bought
// feature were on, as the logic doesn't know.
void Send(const BaseSlotsLogicController& logic, const std::function<void(FinishedSpin&)>& change);

}
