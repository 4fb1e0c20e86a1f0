#pragma once
#include <chrono>
#include <functional>
#include <future>
#include <memory>

namespace Com::Velquor {

class AsideThreads {
public:
    // Set where frames last as long as they say. Elsewhere the caller does the work himself, so that every run takes as many frames.
    inline static bool areFree = false;

    // For frames that follow each other at once: by the next one of a game, all that is begun is usually done.
    static void AwaitAll();

protected:
    // On a thread that stays for more: to start one costs a frame as much as many a piece of work.
    static void Begin(std::function<void()> work);
};

// Work with nothing but bytes and files that another thread does while frames go by:
//     Aside<Bundle::Shared> opening([path] { return Bundle::Open(path); });
//     while (!opening.IsDone()) co_await NextFrame{};
//     bundle = opening.Take(); // throws what the work has thrown
// Dropping it waits for the thread.
template <class T> class Aside : public AsideThreads {
public:
    explicit Aside(std::function<T()> work, bool hasThread = areFree) {
        if (!hasThread) {
            result = std::async(std::launch::deferred, std::move(work));
            return;
        }
        const auto task = std::make_shared<std::packaged_task<T()>>(std::move(work));
        result = task->get_future();
        Begin([task] { (*task)(); });
    }
    Aside(const Aside&) = delete;
    ~Aside() {
        if (result.valid() && !IsDone()) result.wait();
    }

    // Also for work that `Take` does itself.
    bool IsDone() const { return result.wait_for(std::chrono::seconds(0)) != std::future_status::timeout; }
    T Take() { return result.get(); }

private:
    std::future<T> result;
};

}
