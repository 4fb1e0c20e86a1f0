#pragma once
#include <atomic>
#include <chrono>
#include <functional>
#include <future>
#include <memory>

namespace Com::Velquor {

class AsideThreads {
public:
    // Whether frames last as long in real time as on the clock. If not, as in tests, the caller does the work itself, so that each run
    // takes the same number of frames.
    inline static bool areFree = false;

    // Waits for all work that has begun. For runs that play frames without a pause: in a real game the work is done by the next frame.
    static void AwaitAll();

protected:
    // Runs the work on one of a few threads that are kept, as starting a thread takes long.
    static void Begin(std::function<void()> work);
};

// Work with nothing but bytes and files that another thread does while frames go by:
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

    // Also true for work that `Take` does itself because there is no thread for it.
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
