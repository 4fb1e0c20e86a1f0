/*
 * Runs scripted actions through their manager with rows and actions made for the tests. The
 * manager asks PuppetActions for an action, starts it, and goes on to the chained row when the
 * action reports its end. The tests trigger that end themselves through OnExecutionEnded, or let
 * the action do it while it starts. PuppetActions remembers its actions without owning them, so a
 * test can see when the manager lets go of one.
 */
#include "framework/core/triggers/actions/BaseScriptedAction.h"
#include "framework/core/triggers/actions/BaseScriptedActionsManager.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

// One id stands in for the category and both subcategory and key, so a test needs to name a row
// just once. The row owns the next one, which makes nested Create calls a whole chain.
struct ActionRow : BaseValueObject, IScriptedActionVO {
    ActionRow(std::string id, std::string params = {}, Ptr<ActionRow> next = {}) : params(params), next(next) { Id = id; }

    const std::string& ScriptedActionCategory() const override { return Id; }
    const std::string& ScriptedActionSubCategory() const override { return Id; }
    Ptr<IScriptedActionVO> ChainedScriptedAction() const override { return next; }
    const std::string& ScriptedActionCustomParams() const override { return params; }
    std::string GetActionParamValue(std::string_view) const override { return {}; }

    std::string params;
    Ptr<ActionRow> next;
};

// An action for tests. With the parameter "instant" it ends as soon as it starts, and with "fails" it can't start.
struct PuppetAction : BaseScriptedAction {
    using BaseScriptedAction::BaseScriptedAction;
    using BaseScriptedAction::OnExecutionEnded;

    bool ExecuteAction() override {
        // The end is reported before this method returns, so the manager has to cope with an
        // action that is over while it is still being started.
        if (GetProcessedParam("instant", false)) OnExecutionEnded();
        return !GetProcessedParam("fails", false);
    }
};

struct PuppetActions : BaseScriptedActionsManager {
    Ptr<IScriptedAction> InstantiateScriptedAction(const Ptr<IScriptedActionVO>& row,
                                                   const Ptr<IScriptedActionRuntimeParams>& params) override {
        const Ptr<PuppetAction> action = Create<PuppetAction>(row, params);
        made.Set(row->VOId(), action.Get());
        return action;
    }

    // These references don't keep an action alive. One that tests false belongs to an action that
    // has been released.
    Dictionary<std::string, Ref<PuppetAction>> made;
};

class ScriptedActionsTest : public FrameworkTest {
public:
    Ptr<PuppetActions> actions = Create<PuppetActions>();
};

TEST_F(ScriptedActionsTest, RuntimeParametersOverrideTheRowsInAnyCase) {
    // Blanks around names and values are ignored, and broken has no equals sign. It costs one
    // error, but the good entries beside it still count.
    const PuppetAction action(Create<ActionRow>("a", "Speed = 2 & Mode=fast&broken&gap="),
                              Create<BaseScriptedActionRuntimeParams>("", 0, "SPEED=3&a=b=c"));
    ExpectError("Invalid extra params for scripted action [a]", 1);
    ExpectError("Invalid runtime params for scripted action [a]", 1);
    // The runtime SPEED=3 wins over the 2 of the row, as names match in any case. The empty gap
    // counts as not given, so the default 9 is used.
    EXPECT_EQ(action.GetProcessedParam("Speed", 0), 3);
    EXPECT_EQ(action.GetProcessedParam<std::string>("mode"), "fast");
    EXPECT_EQ(action.GetProcessedParam("gap", 9), 9);
}

TEST_F(ScriptedActionsTest, AChainRunsRowAfterRowAndKeepsNoEndedAction) {
    EXPECT_TRUE(actions->ExecuteScriptedAction(Create<ActionRow>("a", "", Create<ActionRow>("b", "instant=true", Create<ActionRow>("c")))));
    // The next row is not instantiated until the action before it has ended.
    EXPECT_EQ(actions->made.Count(), 1);
    // Ending a starts b, which ends during its own start and so leads straight on to c, all within
    // this call.
    actions->made["a"]->OnExecutionEnded();
    EXPECT_FALSE(actions->made["a"] || actions->made["b"]);
    EXPECT_TRUE(actions->made["c"]);
}

TEST_F(ScriptedActionsTest, AFailedOrCancelledActionStartsNoChain) {
    EXPECT_FALSE(actions->ExecuteScriptedAction(Create<ActionRow>("a", "fails=true", Create<ActionRow>("next"))));
    ExpectError("Failed to execute scripted action [a].", 1);
    EXPECT_FALSE(actions->made["a"]);

    actions->ExecuteScriptedAction(Create<ActionRow>("b", "", Create<ActionRow>("next")));
    // This pointer keeps the action alive after the manager has dropped it. Otherwise there would
    // be nothing left on which to report the late end.
    const Ptr<PuppetAction> cancelled = PtrTo(actions->made["b"].Get());
    actions->CancelAllExecutions();
    cancelled->OnExecutionEnded();
    EXPECT_FALSE(actions->made.Contains("next"));
}

}
}
