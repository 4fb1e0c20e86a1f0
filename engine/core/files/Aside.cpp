#include "engine/core/files/Aside.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace Com::Velquor {
namespace {

// More threads would take processor time from the main thread, and each keeps some memory.
constexpr int MostThreads = 4;

struct Crew {
    void Work() {
        std::unique_lock lock(mutex);
        for (;;) {
            ++idleCount;
            if (idleCount == threadCount) allAreIdle.notify_all();
            hasWork.wait(lock, [this] { return !waiting.empty(); });
            --idleCount;
            std::function<void()> work = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            work();
            work = {}; // frees what `work` holds before `AwaitAll` can return
            lock.lock();
        }
    }

    std::mutex mutex;
    std::condition_variable hasWork, allAreIdle;
    std::deque<std::function<void()>> waiting;
    int threadCount = 0, idleCount = 0;
};

// The threads that do the work aside. This object is never destroyed, as they run until the process ends.
Crew& TheCrew() {
    static auto& crew = *new Crew;
    return crew;
}

}

void AsideThreads::Begin(std::function<void()> work) {
    Crew& crew = TheCrew();
    const std::lock_guard lock(crew.mutex);
    crew.waiting.push_back(std::move(work));
    if (crew.idleCount < int(crew.waiting.size()) && crew.threadCount < MostThreads) {
        ++crew.threadCount;
        std::thread([&crew] { crew.Work(); }).detach();
    }
    crew.hasWork.notify_one();
}

void AsideThreads::AwaitAll() {
    Crew& crew = TheCrew();
    std::unique_lock lock(crew.mutex);
    crew.allAreIdle.wait(lock, [&crew] { return crew.waiting.empty() && crew.idleCount == crew.threadCount; });
}

}
