/*
 * Runs short scripts against a screen on which one button covers another of the same name, and
 * judges them by the count of clicks, the clock and the text of a ScriptFailure. The conditions
 * and the command at the top have names that the scripts use. They share one flag that outlives a
 * single test, so a script that waits for it clears it first.
 */
#include "engine/core/files/Files.h"
#include "engine/ui/controls/Button.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor {
namespace {

bool hasLanded = true;
const ScriptCondition landed("landed", [] { return hasLanded; });
// Has the same name as the one above and holds at once, so a wait that was content with either of
// them would end too early for the test of waits below.
const ScriptCondition landedToo("landed", [] { return true; });
const ScriptCommand takeOff("takeOff", [](ScriptPlayer&, std::string_view) { hasLanded = false; });

struct ScriptPlayerTest : EngineTest {
    void SetUp() override {
        // Only the upper button is counted, so a tap that reached the lower one would be missing
        // from the sum.
        screen->Find("upper/go")->Get<Button>()->OnClick().Add({this, [this] { ++clicks; }});
    }
    static std::string FailureOf(std::string_view script) {
        try {
            ScriptPlayer().Run(script, "test.play");
        } catch (const ScriptFailure& failure) {
            return failure.what();
        }
        return "";
    }

    int clicks = 0;
    Ref<SceneObject> screen = Instantiate(R"({ "children": {
        "lower": { "children": { "go": { "size": 100, "Image": {}, "Button": {} } } },
        "upper": { "children": { "go": { "size": 100, "Image": {}, "Button": {} } } },
        "away": { "size": 100, "Image": { "raycastTarget": true }, "at": [2000, 0] },
        "secret": { "size": 100, "Image": { "raycastTarget": true }, "active": false } } })");
};

TEST_F(ScriptPlayerTest, RepeatsNestAndTimeIsStepped) {
    StepSeconds(0.5); // a tap waits until a player could have seen the button, which would add to the frames counted below
    const auto start = Clock::Frame();
    Play("# warm up\n repeat 2\n repeat 3 # inner\n tap go\n end\n repeat 0\n tap go\n end\n wait 1s\n end\n wait 100ms\n wait 2 frames");
    EXPECT_EQ(clicks, 6) << "of two that share a name, the one that a finger reaches";
    // Thirty frames make a second: six taps of 2 frames, two waits of 30, then 100 ms as 3 frames
    // and the last 2, which is 77.
    EXPECT_EQ(Clock::Frame() - start, 6 * 2 + 2 * 30 + 3 + 2);
}

TEST_F(ScriptPlayerTest, AWaitEndsAsSoonAsAllOfItsNameHolds) {
    // Both calls are timed from the start, so the second wait has only one more second to go.
    CallAfter(1, {this, [] { hasLanded = true; }});
    CallAfter(2, {this, [this] { screen->Find("secret")->SetActive(true); }});
    Play("takeOff \n wait landed");
    EXPECT_NEAR(Clock::Time(), 1, 0.05);
    Play("wait for secret");
    EXPECT_NEAR(Clock::Time(), 2, 0.05);
}

TEST_F(ScriptPlayerTest, AFailingStepSaysItsLineAndWhy) {
    const std::pair<const char*, const char*> cases[] = {
        {"\n\ntap nothing", "test.play:3: tap nothing: there is no nothing"},
        {"tap secret", "secret is hidden"},
        {"tap away", "away is off the screen"},
        {"tap lower/go", "is covered by test/upper/go"},
        {"takeOff\nwait landed within 2s", "test.play:2: wait landed within 2s: waited 2 s in vain for landed"},
        {"wait gone go within 1s", "in vain"},
        {"wait lunch", "no such condition"},
        {"hold go", "a time such as"},
        {"expect secret", "not shown"},
        {"picture ../up", "plain file name"},
        {"tap go\njump", "test.play:2: jump: there is no such step"},
        {"repeat 2\ntap go", "test.play:1: repeat 2: its end is missing"},
        {"repeat often\nend", "a count is expected"},
        {"end", "no repeat"},
    };
    // Two of these scripts hold a good tap besides their mistake. The count stays 0 only if the
    // whole text is checked before its first step runs.
    for (const auto& [script, failure] : cases) EXPECT_THAT(FailureOf(script), testing::HasSubstr(failure));
    EXPECT_EQ(clicks, 0) << "a script that can't be read doesn't start";
}

TEST_F(ScriptPlayerTest, AScriptFindsOthersFromItsOwnFolder) {
    const auto write = [this](const char* name, const char* script) { Files::Write(Files::Combine(TemporaryFolder(), name), script); };
    // A path counts from the folder of the script that names it: one.play is found in parts,
    // though the run began in visit. One tap each in one, two and all makes 3 before last.play
    // fails.
    write("visit/all.play", "play ../parts/two.play\ntap go\nplay last.play");
    write("parts/two.play", "play one.play\ntap go");
    write("parts/one.play", "tap go");
    write("visit/last.play", "tap nothing");
    try {
        ScriptPlayer().RunFile(Files::Combine(TemporaryFolder(), "visit/all.play"));
    } catch (const ScriptFailure& failure) {
        EXPECT_THAT(failure.what(), testing::AllOf(testing::HasSubstr("all.play:3: "), testing::HasSubstr("last.play:1: tap nothing")));
    }
    EXPECT_EQ(clicks, 3);
}

}
}
