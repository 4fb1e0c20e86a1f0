#pragma once
#include <atomic>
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
//
// Nobody waits in the queue. `Take` does the work itself when no thread has begun it, so it lasts no longer than the work. Dropping waits
// for work that a thread has begun, and what nobody has begun is never done: whatever must happen is taken.
template <class T> class Aside : public AsideThreads {
public:
    explicit Aside(std::function<T()> work, bool hasThread = areFree)
        : task(std::make_shared<Task>(std::move(work))), result(task->work.get_future()), hasThread(hasThread) {
        if (hasThread) Begin([task = task] { task->DoOnce(); });
    }
    Aside(const Aside&) = delete;
    ~Aside() {
        if (task->isBegun.exchange(true) && result.valid()) result.wait();
    }

    // Also for work that `Take` does itself because there is no thread for it.
    bool IsDone() const { return !hasThread || result.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    T Take() {
        task->DoOnce();
        return result.get();
    }

private:
    struct Task {
        explicit Task(std::function<T()> work) : work(std::move(work)) {}
        void DoOnce() {
            if (!isBegun.exchange(true)) work();
        }

        std::packaged_task<T()> work;
        std::atomic<bool> isBegun = false;
    };

    std::shared_ptr<Task> task;
    std::future<T> result;
    bool hasThread;
};

}
