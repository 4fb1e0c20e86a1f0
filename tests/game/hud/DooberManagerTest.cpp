#include "game/hud/doobers/DooberManager.h"

#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/hud/doobers/DooberView.h"
#include "game/hud/rewards/Payout.h"
#include "game/hud/rewards/RewardStripView.h"
#include "tests/game/hud/HudTest.h"

namespace Com::Velquor::Corvane {
namespace {

class DooberManagerTest : public HudTest {
protected:
    static Ref<DooberManager> Doobers() { return GameEngine::GetService<DooberManager>(); }
    static int CoinsInTheAir() { return Scene::Root().GetAllInChildren<DooberView>().Count(); }
    float Win(std::int64_t coins) {
        const float seconds = Doobers()->CollectDoobers(coins, DooberManager::DooberType::Coin, {this, [this] { ++completions; }});
        GameEngine::Dispatch<BaseCountEvent>(PlayerStatsEvent::OnWinPaid, "Coins", coins);
        Stats()->AppendRegularCurrency(coins);
        return seconds;
    }

    int completions = 0;
};

}

TEST_F(DooberManagerTest, AFlightGrowsWithItsAmountAndEndsOnTimeAtTheBalance) {
    struct Case {
        std::int64_t amount;
        int coins;
        float seconds;
    };
    for (const Case& expected : {Case{49, 0, 0.2f}, {50, 10, 3}, {2499, 10, 3}, {2500, 20, 3.5f}, {125'000, 30, 4}}) {
        SCOPED_TRACE(expected.amount);
        completions = 0;
        const std::int64_t before = ShownCoins();
        EXPECT_NEAR(Win(expected.amount), expected.seconds, 1e-4);

        int frames = 0;
        List<Ref<DooberView>> coins;
        for (; completions == 0 && frames < 300; ++frames, Step()) {
            EXPECT_TRUE(frames >= Clock::FramesPerSecond || ShownCoins() == before) << "rolled before the first coin landed";
            for (const auto& coin : Scene::Root().GetAllInChildren<DooberView>())
                if (!coins.Contains(coin)) coins.Add(coin);
        }
        EXPECT_NEAR(frames * Clock::FrameSeconds, expected.seconds, 0.07);
        EXPECT_EQ(coins.Count(), expected.coins);
        EXPECT_EQ(ShownCoins(), before + expected.amount);
        EXPECT_FALSE(Doobers()->HasDoobers());
    }
}

TEST_F(DooberManagerTest, ALoadingScreenEndsAFlightSilently) {
    Win(5000);
    StepSeconds(0.7);
    GameEngine::DispatchEvent(BaseLoadingScreenEvent::OnShown);
    Step();
    EXPECT_EQ(CoinsInTheAir(), 0);
    StepSeconds(5);
    EXPECT_EQ(completions, 0);
}

TEST_F(DooberManagerTest, AClearedFlightSendsNoMoreCoinsAndLeavesTheCounterAlone) {
    Win(125'000);
    Step(5);
    Doobers()->ClearCurrentDoober();
    StepSeconds(0.6);
    EXPECT_EQ(CoinsInTheAir(), 10);
    StepSeconds(5);
    EXPECT_EQ(CoinsInTheAir(), 0);
    EXPECT_EQ(ShownCoins(), 1000);
    EXPECT_EQ(completions, 0);
}

TEST_F(DooberManagerTest, AClaimAndAWinWhoseFlightsOverlapAreBothCounted) {
    Payout(RewardStripView::Parse("Coins~5000")).Fly();
    StepSeconds(0.8);
    EXPECT_EQ(ShownCoins(), 1000);
    Win(100'000);

    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), 106'000);
}

}
