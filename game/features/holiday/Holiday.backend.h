#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Whether the running holiday event has a use for the item. If not, the player keeps it until an event does, perhaps for months.
bool HasHolidayUseFor(Call& call, const std::string& itemId);

}
