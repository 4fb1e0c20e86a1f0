#pragma once
#include <cstdint>

namespace Com::Velquor::Memory {

// How often this thread has called `new`.
std::int64_t AllocationCount();
double ResidentMegabytes();
// The process's memory without mapped files, which the system can drop whenever it needs room.
double OwnMegabytes();

}
