#pragma once
#include "backend/slots/Spin.h"

namespace Com::Velquor::Server {

// Gives the spin its windows, stopped where they fulfil its step, and their wins. `shownBy` has the fields that change what is shown. Logs
// an error when the strips cannot show the step. A step that wins less than `least` coins wins about that much, as far as the strips allow.
void TurnReels(Spin& spin, const JsonValue& shownBy, std::int64_t least = 0);

// Writes stops, faces and wins into the record.
void DescribeWindows(Spin& spin);

}
