#pragma once
#include <cstdint>

namespace Com::Velquor::Memory {

// How often this thread has called `new`.
std::int64_t AllocationCount();
double ResidentMegabytes();
// Without the mapped files, whose memory the system takes back when it needs it.
double OwnMegabytes();

}
