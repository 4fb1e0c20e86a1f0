/*
 * Queues writes, some of which must fail, and checks that they run one at a time and that failures
 * come back while frames are stepped. The failure handler queues another write, which tests that
 * `Begin` may be called from within it. Destroying the queue has to finish what is still waiting.
 */
#include "engine/core/files/LaterWrites.h"
#include "engine/core/files/Files.h"
#include "tests/support/EngineTest.h"

#include <atomic>

namespace Com::Velquor {
namespace {

struct LaterWritesTest : EngineTest {
    LaterWritesTest() { AsideThreads::areFree = true; }
    ~LaterWritesTest() override { AsideThreads::areFree = false; }

    void Write(const std::string& path) {
        writes->Begin(
            [this, path] {
                // The old count is above zero if another write is still running; the sleep gives
                // an overlap time to show.
                if (runningCount++ > 0) hasMetAnother = true;
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
                --runningCount;
                Files::Write(path, "saved");
            },
            {this, [this](const std::string&) {
                 ++failureCount;
                 if (failureCount == 1) Write(TemporaryFolder() + "/after a failure");
             }});
    }

    std::unique_ptr<LaterWrites> writes = std::make_unique<LaterWrites>();
    std::atomic<int> runningCount = 0;
    std::atomic<bool> hasMetAnother = false;
    int failureCount = 0;
};

TEST_F(LaterWritesTest, WhoHearsOfAFailureMaySaveAgainAndEveryWriteIsCarriedOutAlone) {
    const std::string folder = TemporaryFolder(), occupied = folder + "/occupied";
    Files::CreateFolder(occupied);
    // A folder stands at `occupied`, so both writes to it fail, while the one between them
    // succeeds.
    for (const auto& path : {occupied, folder + "/next", occupied}) Write(path);
    EXPECT_EQ(failureCount, 0); // a failure is only reported in a later frame
    ASSERT_TRUE(StepUntil([&] { return failureCount == 2; }, 36'000));
    Write(folder + "/last");
    // No frame is stepped after the last `Write`, so the destructor must see to it that the file
    // exists.
    writes = nullptr;
    EXPECT_EQ(Files::FilesIn(folder), (List<std::string>{"after a failure", "last", "next"}));
    EXPECT_FALSE(hasMetAnother);
}

}
}
