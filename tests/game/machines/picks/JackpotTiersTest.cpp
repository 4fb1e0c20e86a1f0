#include "engine/core/text/Parse.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct TiersCase {
    const char* title;
    // The outcomes that win the jackpots, from the lowest to the highest. If there is only one, it wins all of them, one after the other.
    const char* outcomes;
    const char* meters = "jackpots";
    friend void PrintTo(const TiersCase& tested, std::ostream* out) { *out << tested.title; }
};

struct JackpotTiersTest : PickMachineFixture, testing::WithParamInterface<TiersCase> {
    static std::int64_t AmountOn(const ProgressivesValuesDisplayView& meters, int slot) {
        for (const Ref<Label>& label : meters.Slot(slot)->GetAllInChildren<Label>(Search::IncludeInactive))
            if (label->OwnerSceneObject().Name().starts_with("progressiveValueText"))
                return Parse::Long(Text::Replace(label->Text(), ",", "")).value();
        return -1;
    }
};

TEST_P(JackpotTiersTest, EachLightsItsMeterAndPaysWhatThatShowed) {
    Enter(GetParam().title);
    ChangeBet(1);
    const List<std::string> outcomes = Text::Split(GetParam().outcomes, ' ');
    const auto lit = Child(GetParam().meters)->Get<JackpotRow>();
    const int tiers = Plan().jackpots.Count();
    // Adds a different sum to each of the player's own pools, so that a meter that follows the wrong pool shows a wrong amount.
    for (int slot = 1; slot < tiers; ++slot) backend.Command(Format("jackpot add {0} {1}", lit->PoolVOs()[slot]->Id, slot * 700));
    PlayOutcome("lose");
    StepSeconds(5);
    List<std::int64_t> shown;
    for (int slot = 0; slot < tiers; ++slot) shown.Add(AmountOn(*Machine()->ProgressivesView(), slot));
    const int repliesBefore = replies.Count();

    for (int tier = 0; tier < tiers; ++tier) {
        SCOPED_TRACE(tier);
        const int slot = tiers - 1 - tier;
        if (outcomes.HasIndex(tier)) WaitIdle(), Ask(outcomes[tier]), Spin();
        PlayUntil([&] { return lit->LitSlot() == slot; });
        StepSeconds(0.2);
        const JsonValue& record = replies.Last().record;
        const std::int64_t paid = record["ProgressivesWins"].AsInt64(), onLitMeter = AmountOn(*lit, slot);
        EXPECT_EQ(record["ProgressiveVoId"].AsText(), lit->PoolVOs()[slot]->Id);

        // A jackpot pays a little more than its meter has shown. Each bet since then has added less than a hundredth of its coins, and the
        // meter of the highest jackpot, which all players share, may lag behind.
        std::int64_t gap = slot == 0 ? paid / 50 : 0;
        for (int reply = repliesBefore; reply < replies.Count(); ++reply) gap += replies[reply].cost / 100;
        for (const std::int64_t amount : {shown[slot], onLitMeter})
            EXPECT_THAT(paid - amount, testing::AllOf(testing::Ge(0), testing::Le(gap)));
    }
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

INSTANTIATE_TEST_SUITE_P(, JackpotTiersTest,
                         testing::Values(TiersCase{"AshCityMax", "bronze silver gold platinum", "featureView/prizes"},
                                         TiersCase{"SilkRoadSecret", "bronze silver gold platinum", "featureView/prizes"},
                                         TiersCase{"QuetzalStone", "bronze silver gold platinum", "featureView/prizes"},
                                         TiersCase{"JadeKoi", "allWords"},
                                         TiersCase{"CorvaneJackpots", "threeCrowns fourCrowns fiveCrowns sixCrowns"},
                                         TiersCase{"PrizeRush", "fiveCups sixCups sevenCups eightCups nineCups tenCups"},
                                         TiersCase{"CoralStorm", "jackpot"}),
                         testing::PrintToStringParamName());

}
}
