/*
 * Checks the SilkRoadSecret machine, whose reels change their heights with each free spin and
 * whose bowl fills up in the base game. The names of the reel sets are tested on a bare record.
 * The other tests play the machine and read heights, badge and bowl from the scene, one of them
 * with replies changed on arrival.
 */
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretBowl.h"
#include "game/machines/picks/SilkRoadSecret/SilkRoadSecretSlotDataSTO.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using SilkRoadSecret::SilkRoadSecretBowl;

struct SilkRoadSecretTest : PickMachineFixture {
    using Look = SilkRoadSecretBowl::CoinStackState;

    static SilkRoadSecretBowl& Bowl() { return *Child("coinBowl")->Get<SilkRoadSecretBowl>(); }
    // A reel that is switched off counts as 0, whatever number of symbols it has.
    static List<int> Heights() {
        return Machine()->Reels().Select(
            [](const auto& reel) { return reel->IsActiveAndEnabled() ? reel->NumberOfDisplayedSymbols() : 0; });
    }
};

TEST(SilkRoadSecretSets, FollowEachReelsHeightAndTheFamilyOfASpecialSpin) {
    // With family -1 the set is the height less three: 3, 4, 5, 6 give 0, 1, 2, 3. A family from 0
    // on selects the "sp_" sets; in family 1 the heights 3 and 5 share sp_2, and 4 and 6 share
    // sp_3. Without heights each reel gets sp_0, even in family 1.
    const struct {
        int family;
        List<int> heights;
        const char* sets;
    } cases[] = {{-1, {3, 4, 5, 6, 3}, "0 1 2 3 0"},
                 {0, {3, 4, 5, 3, 4}, "sp_0 sp_1 sp_2 sp_0 sp_1"},
                 {1, {3, 4, 3, 5, 6}, "sp_2 sp_3 sp_2 sp_2 sp_3"},
                 {1, {}, "sp_0 sp_0 sp_0 sp_0 sp_0"}};
    for (const auto& [family, heights, sets] : cases) {
        SilkRoadSecretSlotDataSTO record;
        record.SpecialSpinReelSetIndex = family;
        record.ReelSetInfo = heights;
        for (int reel = 0; reel < 5; ++reel) EXPECT_EQ(record.ReelSetIdOf(reel), "srs_free_set_" + Text::Split(sets, ' ')[reel]) << sets;
    }
}

TEST_F(SilkRoadSecretTest, EachFreeSpinHasItsHeightsAndWaysAndTheBaseGameGetsItsFaceBack) {
    Enter("SilkRoadSecret");
    Ask("freeGames stairs richerSpin allSixRows allSixRows allSixRows allSixRows allSixRows allSixRows");
    Spin();
    AwaitResultsOf(1);
    // Noted before the free spins bring other faces, to be compared when the base game is back.
    const std::string trigger = ShownFace();
    PlayUntil([&] { return replies.Count() == 2; });
    AwaitResultsOf(2);
    EXPECT_THAT(Heights(), testing::ElementsAre(3, 4, 5, 6, 3));
    // The ways are the product of the heights: 3 x 4 x 5 x 6 x 3 = 1,080.
    EXPECT_EQ(TextOf("lineBadge"), "1,080 Ways");
    EXPECT_TRUE(IsShown("freeLogo") && !IsShown("coinBowl"));
    for (const int reply : {2, 3, 4}) {
        AwaitResultsOf(reply);
        EXPECT_EQ(ShownFace(), LastFace());
    }
    // Reply 4 is the first with six rows on all five reels, 6 x 6 x 6 x 6 x 6 = 7,776 ways. The
    // 243 of the base game are three rows on each.
    EXPECT_EQ(TextOf("lineBadge"), "7,776 Ways");
    EXPECT_EQ(Child("reelTransforms4")->Height(), 1656);

    WaitIdle();
    StepSeconds(1);
    EXPECT_EQ(TextOf("lineBadge"), "243 Ways");
    // Half of the height above, as three rows of 276 replace six.
    EXPECT_EQ(Child("reelTransforms4")->Height(), 828);
    EXPECT_EQ(ShownFace(), trigger);
    EXPECT_TRUE(IsShown("logo") && IsShown("coinBowl"));
    // The free game has reels of its own. Their symbols must no longer be lit for its last win, as the next free game would show them like
    // that.
    for (const auto& symbol : Child("reelsContainer")->GetAllInChildren<BaseReelSymbolComponent>(Search::IncludeInactive))
        EXPECT_FALSE(symbol->IsWinning()) << symbol->OwnerSceneObject().Path();
}

TEST_F(SilkRoadSecretTest, TheBowlRisesOneStepACollectionAndAPickEmptiesIt) {
    Enter("SilkRoadSecret");
    // Changes each reply to say that the bowl now holds 60 coins. These would fill three quarters of it, but each collection raises it by
    // one step only.
    for (const Look look : {Look::OneQuarter, Look::Half, Look::ThirdQuarter, Look::ThirdQuarter}) {
        Ask("bronze");
        Spin();
        auto& record = Forge(AwaitReply<SilkRoadSecretSlotDataSTO>());
        // This outcome wins a jackpot, and the pick would empty the bowl, so the win is taken out
        // of the reply.
        record.IsJackpotTriggered = false;
        record.NumberOfCoinInsideBowl = 60;
        WaitIdle();
        // The last two rounds expect the same look: three quarters is what 60 coins fill, so the
        // bowl rises no further.
        EXPECT_EQ(Bowl().Look(), look);
    }
    // This reply is left as it is, so the pick takes place.
    PlayOutcome("bronze");
    EXPECT_EQ(Bowl().Look(), Look::Empty);
    EXPECT_TRUE(IsShown("jackpotLogo"));

    PlayOutcome("purseCaravan");
    Restart();
    Enter("SilkRoadSecret");
    // The bowl was empty before the last spin, so the one quarter comes from that single
    // collection and has outlived the restart.
    EXPECT_EQ(Bowl().Look(), Look::OneQuarter);
}

}
}
