#pragma once
#include <atomic>
#include <functional>

namespace Com::Velquor::Cook {

// Spreads loops over the cores. A loop inside a loop takes the cores that are free, so about one thread a core is at work.
class Workers {
public:
    Workers();

    // Calls `work` with each number from 0 to `count` - 1, on several threads, and returns when all calls are over. `work` must not throw.
    void ForEach(std::size_t count, const std::function<void(std::size_t)>& work);

private:
    struct Loop;

    void Work(Loop& loop);
    bool TakeCore();

    std::atomic<int> freeCores;
};

}
