#include "benchmarks/support/Memory.h"

#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <new>

namespace {
thread_local std::int64_t allocationCount = 0;
}

void* operator new(std::size_t size) {
    ++allocationCount;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace Com::Velquor::Memory {

std::int64_t AllocationCount() { return allocationCount; }

double ResidentMegabytes() {
    double pages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages;
    return residentPages * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

double OwnMegabytes() {
    double pages = 0, residentPages = 0, filePages = 0;
    std::ifstream("/proc/self/statm") >> pages >> residentPages >> filePages;
    return (residentPages - filePages) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

}
