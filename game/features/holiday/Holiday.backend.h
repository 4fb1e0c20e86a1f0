#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// Whether the running holiday trades that item. What it doesn't trade waits, perhaps for months, until one does.
bool HasHolidayUseFor(Call& call, const std::string& itemId);

}
