/*
 * Plays small animator templates frame by frame and checks the poses, the calls and the
 * parameters. Make builds an object with a "window" and an inactive "glow", and the clips' calls
 * write into the notes of its AnimatorTestView. Notes() takes these and empties them, so each
 * check sees just what came since the one before. The step counts rely on 30 frames making one
 * second.
 */
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

class AnimatorTestView : public Component {
public:
    // Appends, so that one string shows both the order and the number of the calls.
    void Note(std::string text) { notes += text; }
    void Done(bool isOut) { notes += isOut ? "out" : "in"; }
    void Hide() { OwnerSceneObject().SetActive(false); }

    std::string notes;

    CALLS(AnimatorTestView, Note, Done, Hide)
    FIELDS(AnimatorTestView, Component)
};

COMPONENT(AnimatorTestView)

struct AnimatorTest : EngineTest {
    AnimatorTest() {
        Resources::Add("clip", "appear", R"({"scale": [[0, 0.5], [1, 1]], "alpha": [[0, 0], [1, 1]]})");
        // Without a key at time 0, the clip moves from whatever alpha it finds when it begins.
        Resources::Add("clip", "vanish", R"({"alpha": [[1, 0]]})");
        Resources::Add("clip", "bob", R"({"loop": true, "dy": [[0, 0], [1, 30], [2, 0]]})");
    }

    void Make(const std::string& fields) {
        // The window's place and scale are not neutral, so a factor or an offset can be told from
        // an absolute value.
        object = Instantiate(R"({"component": "AnimatorTestView", "Animator": {)" + fields +
                             R"(}, "children": {"window": {"at": [0, 100], "scale": 2, "Image": {}}, "glow": {"active": false}}})");
        animator = object->Get<Animator>();
        window = object->Find("window");
    }
    std::string Notes() { return std::exchange(object->Get<AnimatorTestView>()->notes, ""); }
    float Alpha() const { return window->Get<CanvasGroup>()->Alpha(); }

    Ref<SceneObject> object, window;
    Ref<Animator> animator;
};

TEST_F(AnimatorTest, ABoolStartsHiddenAndEachSideReportsItsEndOnce) {
    Make(R"x("on": {"IsVisible": ["appear@window > Done(false)", "vanish@window:0.5 > Done(true)"]})x");
    // The bool is still false, and the window already waits in the first pose of "appear".
    EXPECT_EQ(Alpha(), 0);
    // Gives the hidden side time for a false report. The first Notes() below would show it.
    StepSeconds(2);
    animator->SetBool("IsVisible", true);
    // Half of the clip's second: the factor is 0.75, and 0.75 * 2 = 1.5. The call comes with frame
    // 30, not with frame 29.
    Step(15);
    EXPECT_NEAR(window->Scale().x, 1.5, 1e-4) << "a factor on its own scale";
    Step(14);
    EXPECT_EQ(Notes(), "");
    EXPECT_TRUE(animator->IsBusy());
    Step();
    EXPECT_EQ(Notes(), "in");
    EXPECT_EQ(Alpha(), 1);

    animator->SetBool("IsVisible", false);
    StepSeconds(0.5);
    EXPECT_EQ(Notes(), "out");
    StepSeconds(2);
    EXPECT_EQ(Notes(), "");
    EXPECT_FALSE(animator->IsBusy());
}

TEST_F(AnimatorTest, AReplacedClipDropsItsCallsAndIsNotLeftHalfway) {
    Make(R"x("start": "appear@window > Done(false)", "on": {"Dismiss": "vanish@window > Done(true)"})x");
    StepSeconds(0.5);
    animator->SetTrigger("Dismiss");
    StepSeconds(0.5);
    // "appear" had brought alpha to 0.5, and half of "vanish" halves that. The scale, which
    // "vanish" doesn't move, goes back to its own 2 and doesn't stay at 1.5.
    EXPECT_NEAR(Alpha(), 0.25, 1e-4) << "from where it was";
    EXPECT_EQ(window->Scale().x, 2);
    StepSeconds(2);
    // No "in" is heard, because the replaced clip lost its call.
    EXPECT_EQ(Notes(), "out");
}

TEST_F(AnimatorTest, ClipsBesideEachOtherKeepTheirCallsAndTheNewestMoves) {
    Make(R"x("on": {"IsVisible": ["appear@window > Done(false)", ""], "Dismiss": "vanish@window:0.1"}, "values": {"IsVisible": true})x");
    Step(3);
    animator->SetTrigger("Dismiss");
    // Long enough for both clips to end. "appear" would bring alpha to 1, but the newer "vanish"
    // holds it at 0, while the call of "appear" is still made.
    StepSeconds(1);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_EQ(Notes(), "in");
}

TEST_F(AnimatorTest, TriggersWaitForTheirTurn) {
    Make(
        R"x("on": {"Free": "Base=false + Note(F)", "Base": "Note(B)", "Level=2": "Note(2)", "Level>2": "Note(+)",
                    "IsLocked & !IsClaimed": ["Note(L)", "Note(U)"]})x");
    // Both triggers are set in the same frame. The clip of "Free" withdraws "Base" before that
    // gets its turn, so only F is heard, although "Base" was set first.
    animator->SetTrigger("Base");
    animator->SetTrigger("Free");
    Step(3);
    EXPECT_EQ(Notes(), "F");
    animator->SetTrigger("Base");
    Step();
    EXPECT_EQ(Notes(), "B");
    animator->SetTrigger("Free");
    animator->ResetTrigger("Free");
    // Level 2, 3, 2 gives "2+2", and 1 matches no condition. Locking then gives L, and claiming
    // makes the combined condition false again, which gives U. The "Free" that was reset adds
    // nothing.
    for (const int level : {2, 3, 2, 1}) animator->SetInteger("Level", level), Step();
    for (const char* name : {"IsLocked", "IsClaimed"}) animator->SetBool(name, true), Step();
    EXPECT_EQ(Notes(), "2+2LU");

    // Names of parameters are compared with their case.
    animator->SetBool("isLocked", true);
    ExpectError("no parameter \"isLocked\"", 1);
}

TEST_F(AnimatorTest, ALongFrameMakesEveryCallOfEveryPass) {
    Make(
        R"x("start": "0.5 > Note(s) > tick", "clips": {"tick": {"loop": true, "length": 1, "calls": {"0.25": "Note(a)", "end": "Note(b)"}}})x");
    // s comes at 0.5, where the first pass of "tick" begins. a and b follow at 0.75 and 1.5, then
    // at 1.75 and 2.5, and a last a at 2.75, all within this one frame.
    FrameLoop::Step(2.8);
    EXPECT_EQ(Notes(), "sababa");
}

TEST_F(AnimatorTest, ALoopFollowsItsObjectAndEndsAtRest) {
    Make(R"("on": {"IsBobbing": ["bob@window", ""]})");
    animator->SetBool("IsBobbing", true);
    // The loop lasts 2 seconds, so this is 0.5 into the second pass: 100 + 15.
    StepSeconds(2.5);
    EXPECT_NEAR(window->AnchoredPosition().y, 115, 1e-3);
    // A position set during the loop becomes its new base. Half a second later the offset is at
    // its peak, which gives 530, and ending the loop leaves exactly 500.
    window->SetAnchoredPosition({0, 500});
    StepSeconds(0.5);
    EXPECT_NEAR(window->AnchoredPosition().y, 530, 1e-3);
    animator->SetBool("IsBobbing", false);
    Step();
    EXPECT_EQ(window->AnchoredPosition().y, 500);
}

TEST_F(AnimatorTest, DeactivationPutsEverythingBack) {
    Make(
        R"x("start": "Note(s)", "on": {"IsOn": [], "Dismiss": "glow.active=true + window.color=#FF0000 + vanish@window > Hide() > Note(late)"})x");
    animator->SetBool("IsOn", true);
    Step();
    animator->SetTrigger("Dismiss");
    StepSeconds(0.5);
    EXPECT_TRUE(object->Find("glow")->IsActive());
    EXPECT_EQ(window->Get<Image>()->GetColor(), (Color{1, 0, 0}));
    // "vanish" ends within this second and Hide() switches the object off, so Note(late) is never
    // made.
    StepSeconds(1);
    // Colour, alpha, the child's state and the parameter are back at their first values at once,
    // before the next step. The start clip then plays again, hence the second s.
    object->SetActive(true);
    EXPECT_FALSE(object->Find("glow")->IsActive());
    EXPECT_EQ(window->Get<Image>()->GetColor(), Color::White());
    EXPECT_EQ(Alpha(), 1);
    EXPECT_FALSE(animator->GetBool("IsOn"));
    Step();
    EXPECT_EQ(Notes(), "ss");
}

TEST_F(AnimatorTest, WritesOnAnInactiveObject) {
    Make(R"x("on": {"IsOn": ["Note(on)"], "IsDropped": ["Note(?)"], "Pop": "glow.active=true + 5 > Note(pop)"})x");
    object->SetActive(false);
    // This value is kept and takes effect once the object is active. The one set with
    // SetBoolIfActive is dropped.
    animator->SetBool("IsOn", true);
    animator->SetBoolIfActive("IsDropped", true);
    // On an inactive object the call is made without the wait of 5 seconds, and "glow" stays as it
    // was.
    animator->SetTrigger("Pop");
    Step();
    EXPECT_EQ(Notes(), "pop");
    EXPECT_FALSE(object->Find("glow")->IsActive());
    // Unlike SetTrigger, this also activates the object. The kept IsOn is then heard, and "pop"
    // has to wait its 5 seconds.
    animator->Trigger("Pop");
    Step();
    EXPECT_EQ(Notes(), "on");
    EXPECT_TRUE(object->Find("glow")->IsActive());
}

TEST_F(AnimatorTest, ALaterMovementWaitsInItsFirstPose) {
    Make(R"("start": "1 > appear@window")");
    EXPECT_EQ(Alpha(), 0);
    // The wait of 1 second counts too: 1 + 1 = 2.
    EXPECT_EQ(animator->StartClipLength(), 2);
}

TEST_F(AnimatorTest, AMissingClipLastsHalfASecond) {
    Make(R"x("on": {"Go": "nowhere > Done(true)"})x");
    ExpectError("no clip \"nowhere\"", 1);
    animator->SetTrigger("Go");
    // Half a second is 15 frames, so the call is due with the next one.
    Step(14);
    EXPECT_EQ(Notes(), "");
    Step();
    EXPECT_EQ(Notes(), "out");
    ExpectError("no clip \"nowhere\"", 1);
    EXPECT_EQ(animator->CallNames(), List<std::string>{"Done"});
    EXPECT_EQ(animator->ParameterNames(), List<std::string>{"Go"});
}

TEST_F(AnimatorTest, MistakesAreReportedWithTheTemplate) {
    // Each first text is put into the template as the JSON value of "Go", so names of clips bring
    // their own quotes and objects are clips written in place.
    const std::pair<const char*, const char*> cases[] = {
        {R"("appear@door")", "no child \"door\""},
        {R"({"glow.fill": 1})", "has nothing with a \"fill\""},
        {R"({"window.opacity": 1})", "can't move \"opacity\""},
        {R"({"scale": [[1, 1], [0, 2]]})", "don't go by time"},
        {R"({"scale": [[1, 1, "springy"]]})", "no ease \"springy\""},
        {R"x("Vanish()")x", "no component has the call \"Vanish\""},
        {R"("Pop=false")", "no parameter \"Pop\""},
        {R"("appear >  > vanish")", "has a gap"},
        {R"("ping")", "nested in itself"},
    };
    for (const auto& [clip, error] : cases) {
        Make(std::string(R"("clips": {"ping": "pong", "pong": "ping"}, "on": {"Go": )") + clip + "}");
        // The trigger is never set, so the mistake must be found without playing the clip.
        ExpectError(error, 1);
    }
}

}
}
