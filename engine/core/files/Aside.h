#pragma once
#include <atomic>
#include <chrono>
#include <functional>
#include <future>
#include <memory>

namespace Com::Velquor {

class AsideThreads {
public:
    // Whether work is given to other threads. False where frames are played without a pause, as in tests: there the caller does the work
    // itself, so that each run takes the same number of frames.
    inline static bool areFree = false;

    // Waits for all work that has been given to other threads. For tests and benchmarks, which play frames faster than the threads work.
    static void AwaitAll();

protected:
    // Runs the work on one of a few threads, which are kept because starting one takes long.
    static void Begin(std::function<void()> work);
};

// Lets another thread do some work while frames go by. The work must use nothing but bytes and files:
//     Aside<Bundle::Shared> opening([path] { return Bundle::Open(path); });
//     while (!opening.IsDone()) co_await NextFrame{};
//     bundle = opening.Take(); // throws what the work has thrown
//
// `Take` does the work itself if no thread has begun it, so it never waits for other work. The destructor waits for work that has begun and
// drops work that has not: call `Take` if it must happen.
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

    // True once the work is done, or if there is no thread for it, so that `Take` will do it.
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
