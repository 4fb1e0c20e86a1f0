/*
 * Drives triggers with dispatched events and follows their progress from start to satisfaction.
 * Watch starts a trigger and notes each report in steps, and Happen sends the count events it
 * listens to. GoalRow supplies type, target amount and items, while keys stands for what the
 * player holds when a trigger asks for it. The last test puts a requirements manager on top, which
 * gets its triggers from a registered factory.
 */
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/triggers/BaseAcquireTrigger.h"
#include "framework/core/triggers/BaseRequirementsManager.h"
#include "framework/core/triggers/BaseUseTrigger.h"
#include "framework/core/triggers/ITriggersManager.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using enum TriggerTypesEnum;
using testing::ElementsAre;

// The fixed id goal also appears in the logged errors, which is how the tests recognize them.
struct GoalRow : BaseValueObject, IRequirementVO {
    GoalRow(TriggerTypesEnum type, std::int64_t amount, List<std::string> items) : type(type), amount(amount), items(items) { Id = "goal"; }

    TriggerTypesEnum TriggerTypeEnum() const override { return type; }
    const std::string& TriggerSubtype() const override { return Id; }
    List<std::string> TriggerTargetItemId() const override { return items; }
    std::int64_t TriggerAmount() const override { return amount; }
    std::string TriggerString() const override { return Id; }
    bool IsIncrementCount() const override { return true; }

    TriggerTypesEnum type;
    std::int64_t amount;
    List<std::string> items;
};

Ptr<GoalRow> Goal(TriggerTypesEnum type, std::int64_t amount, List<std::string> items = {}) { return Create<GoalRow>(type, amount, items); }
void Happen(const char* itemId, std::int64_t count) { GameEngine::Dispatch<BaseCountEvent>("Counted", itemId, count); }

class TriggersTest : public FrameworkTest {
public:
    void Watch(const Ptr<ITrigger>& made) {
        trigger = made;
        // The listener has to be there before Start, since a trigger may report during it. A step
        // is the current progress, with an exclamation mark once the trigger is satisfied.
        trigger->AddTriggerListener(
            {this, [this](Ref<ITrigger> t) { steps.Add(Format(t->IsSatisfied() ? "{0}!" : "{0}", t->CurrentProgress())); }});
        EXPECT_TRUE(trigger->Start());
    }

    Ptr<BaseAcquireTrigger> Acquire(const Ptr<GoalRow>& row, bool isIncremental = true) {
        // The inventory delegate stays empty on purpose: a Have trigger without items needs it and
        // is refused, which a test below relies on. Counts of named items come from Held.
        return Create<BaseAcquireTrigger>(row, "Counted", InventoryCountDelegate(), ItemCountDelegate(this, &TriggersTest::Held),
                                          isIncremental);
    }

    std::int64_t Held(const std::string& itemId) { return itemId == "Keys" ? keys : 0; }

    Ptr<ITrigger> trigger;
    List<std::string> steps;
    std::int64_t keys = 0;
};

TEST_F(TriggersTest, APlainEventCountsOnceUnlessPaused) {
    // The trigger starts with a progress of 1, so the first event makes it 2. The event sent
    // during the pause is lost rather than made up for, and the one after Resume reaches 3.
    Watch(Create<BaseEventTrigger>(Goal(Event, 3), "Spun", true, 1));
    GameEngine::DispatchEvent("Spun");
    trigger->Pause();
    GameEngine::DispatchEvent("Spun");
    EXPECT_THAT(steps, ElementsAre("2"));
    trigger->Resume();
    GameEngine::DispatchEvent("Spun");
    EXPECT_THAT(steps, ElementsAre("2", "3!"));
    // A satisfied trigger takes its listener away by itself.
    EXPECT_EQ(GameEngine::EventsManager()->NumberOfListeners("Spun"), 0);
}

TEST_F(TriggersTest, OnlyPositiveCountsOfTheTargetItemCount) {
    Watch(Create<BaseUseTrigger>(Goal(Use, 10, {"Keys"}), "Counted"));
    // Without this the trigger would stop listening at 10, and the last event would add no step.
    trigger->SetKeepListenersOnTriggerSatisfied(true);
    // The wrong item, the zero and the negative count leave no step. After 4, adding INT64_MAX
    // must neither overflow nor pass the target, so progress stops at 10.
    for (auto [id, count] : {std::pair{"Gems", 5L}, {"Keys", 0}, {"Keys", -2}, {"Keys", 4}, {"Keys", INT64_MAX}, {"Keys", 1}})
        Happen(id, count);
    EXPECT_THAT(steps, ElementsAre("4", "10!", "10!"));
    // This event carries no count, so the trigger can't use it and logs an error.
    GameEngine::DispatchEvent("Counted");
    ExpectError("implements ICountEvent. goal", 1);
}

TEST_F(TriggersTest, WithoutIncrementsOneEventMustReachTheTarget) {
    Watch(Acquire(Goal(Get, 10, {"any"}), false));
    // Each event is measured alone: 7 follows 8 instead of making 15. The -1 changes nothing but
    // still reports the 7 again, and 12 is capped at the target of 10.
    for (int count : {8, 7, -1, 12}) Happen("Gems", count);
    EXPECT_THAT(steps, ElementsAre("8", "7", "7", "10!"));
}

TEST_F(TriggersTest, AHaveTriggerAsksWhatIsHeld) {
    keys = 2;
    Watch(Acquire(Goal(Have, 3, {"Keys"})));
    keys = 1;
    // The 50 in the event is ignored; it merely prompts the trigger to ask Held, which says 1.
    // Likewise a count of 0 is enough to notice the 4 keys, capped at 3.
    Happen("Keys", 50);
    keys = 4;
    Happen("Keys", 0);
    EXPECT_THAT(steps, ElementsAre("2", "1", "3!"));

    // Four keys are already held, so this trigger is satisfied during Start and leaves no listener
    // behind.
    Watch(Acquire(Goal(Have, 3, {"Keys"})));
    EXPECT_TRUE(trigger->IsSatisfied());
    EXPECT_EQ(GameEngine::EventsManager()->NumberOfListeners("Counted"), 0);
}

TEST_F(TriggersTest, ARowThatDoesNotFitRefusesToStart) {
    // A refusal logs two errors, the reason and then the general one, and both have to be claimed.
    const auto expectInvalid = [this](const Ptr<ITrigger>& made, const char* error) {
        EXPECT_FALSE(made->Start());
        ExpectError(error, 1);
        ExpectError("could not be started", 1);
    };
    expectInvalid(Create<BaseEventTrigger>(nullptr, "Spun"), "Invalid trigger params.");
    expectInvalid(Create<BaseUseTrigger>(Goal(Use, 0), "Counted"), "Invalid trigger data");
    expectInvalid(Create<BaseUseTrigger>(Goal(Use, 1), ""), "Invalid use event name for trigger [goal]");
    expectInvalid(Acquire(Goal(Use, 1)), "Invalid trigger data");
    expectInvalid(Acquire(Goal(Have, 1)), "Invalid inventoryCountDelegate for trigger [goal]");
}

TEST_F(TriggersTest, OneDestroyedDuringADispatchStaysQuiet) {
    // This listener is added before the one of the trigger, so that the trigger is destroyed while
    // the dispatch is still on its way to it. The lambda reads the member when the event comes, so
    // it may be added before Watch sets it.
    GameEngine::AddEventListener("Counted", {this, [this] { trigger->Destroy(); }});
    Watch(Acquire(Goal(Get, 1)));
    Happen("Keys", 1);
    EXPECT_FALSE(trigger->IsSatisfied());
}

struct UseTriggerFactory : Object, ITriggersManager {
    Ptr<ITrigger> CreateTrigger(const Ptr<ITriggerVO>& row, std::int64_t, std::string_view) override {
        // Requests that end in null are counted as well.
        ++made;
        return row->TriggerTypeEnum() == Use ? Create<BaseUseTrigger>(row, "Counted") : nullptr;
    }
    void Pause() override {}
    void Resume() override {}
    void Destroy() override {}

    int made = 0;
};

TEST_F(TriggersTest, CallersOfARequirementShareOneTriggerAndHearOnce) {
    const Ptr<UseTriggerFactory> factory = Create<UseTriggerFactory>();
    GameEngine::RegisterService<ITriggersManager>(factory);
    const Ptr<BaseRequirementsManager> requirements = Create<BaseRequirementsManager>();
    EXPECT_FALSE(requirements->MeetsRequirement(Goal(Get, 2)));
    ExpectError("Failed to check requirement [goal]", 1);

    for (const char* caller : {"first", "second"}) {
        const auto onMet = [&, caller](Ptr<IRequirementVO> row) {
            steps.Add(Format("{0} {1}", caller, requirements->MeetsRequirement(row)));
        };
        // Each caller passes a new row with the same id, so sharing the trigger can't depend on
        // the row being the same object.
        EXPECT_FALSE(requirements->MeetsRequirement(Goal(Use, 2), {this, onMet}));
    }
    Happen("Keys", 1);
    EXPECT_TRUE(steps.IsEmpty());
    Happen("Keys", 1);
    Happen("Keys", 1);
    // The requirement already counts as met while the callbacks run, hence True in both. The third
    // event adds nothing, as callers are told once.
    EXPECT_THAT(steps, ElementsAre("first True", "second True"));
    // One request was for the refused Get row and one for the trigger that both callers share.
    EXPECT_EQ(factory->made, 2);
}

}
}
