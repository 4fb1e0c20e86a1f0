#pragma once
#include "game/analytics/AnalyticsRecords.h"
#include "game/casino/logic/ISlotsLogicController.h"

#include <functional>

namespace Com::Velquor::Corvane::SpinRecord {

// Tells analytics of the logic's current spin, with the fields that `change` sets. Turbo, auto spin and a bought feature are the view's to
// say. Nothing happens without the analytics manager, and a failure is only logged.
void Send(const ISlotsLogicController& logic, const std::function<void(FinishedSpin&)>& change);

}
