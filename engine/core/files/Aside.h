#pragma once
#include <chrono>
#include <functional>
#include <future>

namespace Com::Velquor {

struct AsideThreads {
    // Set where frames last as long as they say. Elsewhere the caller does the work himself, so that every run takes as many frames.
    inline static bool areFree = false;
};

// Work with nothing but bytes and files that another thread does while frames go by:
//     Aside<Bundle::Shared> opening([path] { return Bundle::Open(path); });
//     while (!opening.IsDone()) co_await NextFrame{};
//     bundle = opening.Take(); // throws what the work has thrown
template <class T> class Aside : AsideThreads {
public:
    explicit Aside(std::function<T()> work, bool isQuick = false)
        : result(std::async(isQuick || !areFree ? std::launch::deferred : std::launch::async, std::move(work))) {}

    // Also for work that `Take` does itself, as it does what is quick.
    bool IsDone() const { return result.wait_for(std::chrono::seconds(0)) != std::future_status::timeout; }
    T Take() { return result.get(); }

private:
    std::future<T> result;
};

}
