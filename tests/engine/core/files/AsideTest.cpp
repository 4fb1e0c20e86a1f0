/*
 * Queues functions on shared threads and checks what their owner gets back. An `Aside` takes its
 * function on construction, and `Take` hands over the result or rethrows what was thrown. Its
 * destructor waits for a function that has begun and discards one that has not.
 */
#include "engine/core/files/Aside.h"

#include <gtest/gtest.h>

#include <atomic>
#include <stdexcept>
#include <thread>

namespace Com::Velquor {
namespace {

TEST(AsideTest, FarMoreWorkThanThereAreThreadsIsDoneToTheLast) {
    std::vector<std::unique_ptr<Aside<int>>> works;
    for (int i = 1; i <= 100; ++i) works.push_back(std::make_unique<Aside<int>>([i] { return i; }, true));
    AsideThreads::AwaitAll();
    int sum = 0;
    for (const auto& work : works) {
        EXPECT_TRUE(work->IsDone());
        sum += work->Take();
    }
    EXPECT_EQ(sum, 5050);
}

TEST(AsideTest, AFaultReachesWhoTakesTheResultAndDroppingWaitsForWhatHasBegun) {
    Aside<int> faulty([]() -> int { throw std::runtime_error("no"); }, true);
    EXPECT_THROW(faulty.Take(), std::runtime_error);

    std::atomic isBegun = false, isDone = false;
    const auto work = [&] {
        isBegun = true, isBegun.notify_all();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        isDone = true;
    };
    {
        Aside<void> dropped(work, true);
        // Without this wait the block could end before the work begins; it would then be
        // discarded, and `isDone` would stay false.
        isBegun.wait(false);
    }
    EXPECT_TRUE(isDone);
}

TEST(AsideTest, WhileAllThreadsAreBusyWhoNeedsAResultGetsItAndDroppedWorkIsNotDone) {
    std::atomic isOver = false, isDroppedDone = false;
    std::vector<std::unique_ptr<Aside<void>>> busy;
    for (int i = 0; i < 50; ++i) busy.push_back(std::make_unique<Aside<void>>([&] { isOver.wait(false); }, true));
    Aside<int> needed([] { return 7; }, true);
    EXPECT_FALSE(needed.IsDone());
    // The waiting functions hold the threads until `isOver`, so `Take` must get the 7 without
    // waiting for one of them.
    EXPECT_EQ(needed.Take(), 7);
    {
        Aside<void> dropped([&] { isDroppedDone = true; }, true);
    }

    isOver = true;
    isOver.notify_all();
    AsideThreads::AwaitAll();
    EXPECT_FALSE(isDroppedDone);
}

}
}
