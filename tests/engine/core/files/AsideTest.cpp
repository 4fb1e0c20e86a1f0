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

TEST(AsideTest, AFaultReachesWhoTakesTheResultAndDroppingItWaits) {
    Aside<int> faulty([]() -> int { throw std::runtime_error("no"); }, true);
    EXPECT_THROW(faulty.Take(), std::runtime_error);

    std::atomic isDone = false;
    const auto work = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        isDone = true;
    };
    { Aside<void> dropped(work, true); }
    EXPECT_TRUE(isDone);
}

}
}
