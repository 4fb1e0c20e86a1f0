#include "framework/core/modules/BaseGameModule.h"
#include "framework/core/modules/BaseGameModulesManager.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {

namespace {

// A module whose transition ends when the test says so.
struct PatientModule : BaseGameModule {
    using BaseGameModule::BaseGameModule, BaseGameModule::OnModuleTransitionSuccess, BaseGameModule::OnModuleTransitionFailed;
    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override { SetTransitionCallbacks(onSuccess, onFailure); }
};

struct ModulesTest : FrameworkTest {
    ModulesTest() {
        manager->Init({start, lobby, slots}, start);
        for (const char* event : {BaseGameModuleEvent::PreTransitionOut, BaseGameModuleEvent::TransitionedOut,
                                  BaseGameModuleEvent::PreTransitionIn, BaseGameModuleEvent::TransitionedIn})
            GameEngine::AddEventListener(event, {this, &ModulesTest::OnEvent});
    }

    void OnEvent(const BaseGameModuleEvent& event) {
        story.Add(event.EventType().substr(event.EventType().find('.') + 1) + " " + event.GameModule()->ModuleName());
    }
    bool Go(std::string_view name) {
        return manager->TransitionToModule(name, {this, [this](Ref<IGameModule> module) { story.Add("done " + module->ModuleName()); }},
                                           {this, [this](Ref<IGameModule> module) { story.Add("failed " + module->ModuleName()); }});
    }
    void Begin() {
        Go("start");
        start->OnModuleTransitionSuccess();
        story.Clear();
    }

    Ptr<PatientModule> start = Create<PatientModule>("start"), lobby = Create<PatientModule>("lobby"),
                       slots = Create<PatientModule>("slots");
    Ptr<BaseGameModulesManager> manager = Create<BaseGameModulesManager>();
    List<std::string> story;
};

using testing::ElementsAre;

}

TEST_F(ModulesTest, ATransitionLeavesThenEntersAndAdmitsNoOther) {
    Begin();
    EXPECT_TRUE(Go("lobby"));
    EXPECT_FALSE(Go("slots"));
    ExpectError("An ongoing transition is taking place from [start] to [lobby], aborting new module transition to [slots]");
    EXPECT_TRUE(manager->IsCurrentModule("start"));

    lobby->OnModuleTransitionSuccess();
    EXPECT_TRUE(manager->IsCurrentModule("lobby"));
    EXPECT_THAT(story, ElementsAre("PreTransitionOut start", "TransitionedOut start", "PreTransitionIn lobby", "TransitionedIn lobby",
                                   "done lobby"));
}

TEST_F(ModulesTest, OnlyARefusalByRuleCallsBack) {
    EXPECT_FALSE(Go("lobby"));
    ExpectError("is not the starting module");
    Begin();
    EXPECT_FALSE(Go("bingo"));
    ExpectError("[bingo] does not exist");
    slots->SetTransitionFromRule("lobby");
    EXPECT_FALSE(Go("slots"));
    ExpectError("Invalid module transition from [start] to [slots]");
    EXPECT_THAT(story, ElementsAre("failed slots"));
    EXPECT_TRUE(Go("lobby"));
}

TEST_F(ModulesTest, AModuleThatFailsToEnterIsCurrentAllTheSame) {
    Begin();
    Go("lobby");
    lobby->OnModuleTransitionFailed();
    ExpectError("Module transition in error [lobby]");
    EXPECT_EQ(story.Last(), "failed lobby");
    EXPECT_TRUE(manager->IsCurrentModule("lobby"));
    EXPECT_TRUE(Go("slots"));
}

TEST_F(ModulesTest, AModuleCanBeLeftForItself) {
    Begin();
    Go("start");
    start->OnModuleTransitionSuccess();
    EXPECT_EQ(story.Last(), "done start");
}

TEST_F(ModulesTest, TwoModulesOfOneNameAreRefused) {
    const auto other = Create<BaseGameModulesManager>();
    EXPECT_FALSE(other->Init({lobby, Create<PatientModule>("lobby")}, lobby));
    ExpectError("already exist");
    EXPECT_FALSE(other->StartingGameModule());
}

}
