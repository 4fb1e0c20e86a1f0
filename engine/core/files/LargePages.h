#pragma once
#include <cstddef>
#include <cstdint>
#include <sys/mman.h>

namespace Com::Velquor {

// Asks the system to provide megabytes of fresh memory in large pages: getting it 4 KB at a time takes longer than filling it.
inline void PreferLargePages([[maybe_unused]] void* memory, [[maybe_unused]] std::size_t size) {
#ifdef MADV_HUGEPAGE
    constexpr std::uintptr_t Page = 4096;
    const auto start = reinterpret_cast<std::uintptr_t>(memory);
    const auto first = (start + Page - 1) / Page * Page, end = (start + size) / Page * Page;
    if (first < end) madvise(reinterpret_cast<void*>(first), end - first, MADV_HUGEPAGE);
#endif
}

}
