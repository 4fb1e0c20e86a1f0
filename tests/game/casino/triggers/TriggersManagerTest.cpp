#include "game/casino/triggers/TriggersManager.h"
#include "engine/core/Json.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/triggers/IRequirementsManager.h"
#include "game/casino/triggers/TriggerVO.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct TriggersManagerTest : GameTest {
    static Ptr<ITriggerVO> Row(const char* type, const char* subtype, std::int64_t amount, const char* target = "ANY", bool adds = false) {
        return FromJsonValue<GlobalTriggerVO>(JsonValue::Object({{"Id", subtype},
                                                                 {"TriggerType", type},
                                                                 {"TriggerSubtype", subtype},
                                                                 {"TriggerAmount", amount},
                                                                 {"TriggerTargetItemId", target},
                                                                 {"IsIncrementCount", adds}}));
    }
    static Ref<ITriggersManager> Triggers() { return GameEngine::GetService<ITriggersManager>(); }
    static void Bet() { GameEngine::Dispatch<BaseCountEvent>("SlotsControllerEvent.OnBetDeducted", "Coins", 60); }
    static void GainALevel() { Stats()->UpdateXP(170); }
    static void StoreGems() { GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>("Gems", 4)); }
    static void LogIn() { Stats()->UpdateDailyLoginCount(Stats()->GetDailyLoginCount() + 1); }
};

TEST_F(TriggersManagerTest, EachKindIsSatisfiedByItsSecondStep) {
    const struct {
        Ptr<ITriggerVO> row;
        void (*step)();
    } cases[] = {{Row("Have", "PlayerLevel", 3), GainALevel},
                 {Row("Event", "PlayerLevel", 2), [] { Stats()->UpdateXP(300); }},
                 {Row("get", "StorageItem", 8, "Keys&&Gems"), StoreGems},
                 {Row("Have", "StorageItem", 21, "Gems"), StoreGems}, // the row above has left him with 13 gems
                 {Row("Have", "DailyLogin", 3), LogIn},
                 {Row("Use", "Bet", 120, "ANY", true), Bet}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.row->TriggerString());
        const Ptr<ITrigger> trigger = Triggers()->CreateTrigger(c.row);
        ASSERT_TRUE(trigger->Start());
        c.step();
        EXPECT_FALSE(trigger->IsSatisfied());
        c.step();
        EXPECT_TRUE(trigger->IsSatisfied());
    }
}

TEST_F(TriggersManagerTest, APausedTriggerCountsNothingAndOneBetAloneMustReachAPlainTarget) {
    const auto total = Triggers()->CreateTrigger(Row("Use", "Bet", 500, "ANY", true), 100),
               single = Triggers()->CreateTrigger(Row("Use", "Bet", 100));
    total->Start(), single->Start();
    Bet();
    Triggers()->Pause();
    Bet();
    Triggers()->Resume();
    Bet();
    EXPECT_EQ(total->CurrentProgress(), 220);
    EXPECT_EQ(single->CurrentProgress(), 60);
}

TEST_F(TriggersManagerTest, RowsThatFitNoKindGiveNoTrigger) {
    EXPECT_FALSE(Triggers()->CreateTrigger(Row("Have", "playerlevel", 2)));
    EXPECT_FALSE(Triggers()->CreateTrigger(Row("Use", "PlayerLevel", 2)));
    ExpectError("Failed to create a trigger for ITriggerVO", 2);
    EXPECT_FALSE(Triggers()->CreateTrigger(Row("", "Bet", 2)));
    ExpectError("Invalid trigger type for ITriggerVO [Bet]", 1);
}

TEST_F(TriggersManagerTest, ARequirementOfTheConfigurationIsMetWithTheLevel) {
    AddRows(R"({"Requirements": [{"Id": "second", "TriggerType": "Have", "TriggerSubtype": "PlayerLevel", "TriggerAmount": 2}]})");
    const auto isMet = [] {
        return GameEngine::GetService<IRequirementsManager>()->MeetsRequirement(GameEngine::GetVO<IRequirementVO>("second"));
    };
    EXPECT_FALSE(isMet());
    GainALevel();
    EXPECT_TRUE(isMet());
}

TEST_F(TriggersManagerTest, TheLoginTriggerFollowsTheCountDownToo) {
    const auto trigger = Create<DailyLoginTrigger>(Row("Get", "DailyLogin", 5));
    trigger->Start();
    for (const int count : {4, 0, 9}) {
        Stats()->UpdateDailyLoginCount(count);
        EXPECT_EQ(trigger->CurrentProgress(), std::min(count, 5));
    }
    EXPECT_TRUE(trigger->IsSatisfied());
}

}
}
