#include "tools/cook/run/Workers.h"

#include <thread>
#include <vector>

namespace Com::Velquor::Cook {

struct Workers::Loop {
    std::size_t count;
    const std::function<void(std::size_t)>& work;
    std::atomic<std::size_t> next = 0;
};

Workers::Workers() : freeCores(int(std::thread::hardware_concurrency()) - 1) {}

void Workers::ForEach(std::size_t count, const std::function<void(std::size_t)>& work) {
    Loop loop{count, work};
    Work(loop);
    --freeCores;
}

// Does pieces of the loop until none is left. While there are free cores, starts further threads that help.
void Workers::Work(Loop& loop) {
    std::vector<std::jthread> helpers;
    for (std::size_t piece; (piece = loop.next++) < loop.count;) {
        if (loop.next < loop.count && TakeCore()) helpers.emplace_back([this, &loop] { Work(loop); });
        loop.work(piece);
    }
    ++freeCores;
}

bool Workers::TakeCore() {
    for (int free = freeCores; free > 0;)
        if (freeCores.compare_exchange_weak(free, free - 1)) return true;
    return false;
}

}
