/*
 * Runs a seeded random storm of starts and endings over up to a dozen listed views and counts what
 * calls back. The test calls Mayhem::Act from outside, and Act either begins something on a view
 * or disturbs it. Whatever calls back ends in MayhemView::Hear, which counts it and calls Act
 * again, so new actions also happen in the middle of a callback. The global `mayhem` links the
 * views to the world and must be set before the first view is made. After the storm the scene is
 * emptied, and the counts must then stand still.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/core/values/Random.h"
#include "engine/net/InProcess.h"
#include "engine/scene/Template.h"
#include "tests/support/EngineTest.h"

// Tweens, routines, requests and listeners can be ended at any moment, also from inside their own callbacks. The sanitizers check the
// memory. The test checks that nothing calls a destroyed object, and that nothing is left over.

namespace Com::Velquor {
namespace {

class MayhemView;

// It is an Object so that it can start routines and delayed calls itself, and an IHost so that it
// answers the views' requests. Both draw from the same generator, so a seed also decides delays
// and fates of replies.
struct Mayhem : Object, IHost {
    void Act(MayhemView* caller);
    void Begin(MayhemView& view);
    void Disturb(MayhemView& view);

    HostReply OnRequest(const HttpRequest&) override {
        return {.body = "answer", .delaySeconds = random.Value() / 2, .fate = HostReply::Fate(random.Index(3))};
    }
    bool AcceptsSocket(const std::string&) override { return false; }
    void OnSocketOpened(Ptr<ISocketPeer>, const std::string&) override {}
    void OnSocketMessage(ISocketPeer&, const std::string&, bool) override {}
    void OnSocketClosed(ISocketPeer&) override {}
    void OnTick() override {}

    Random random{1};
    // A Ref turns false when its view is gone. Act drops those before it counts or picks.
    List<Ref<MayhemView>> views;
    Listeners<> event;
    Dictionary<std::string, int> callbacks;
    // Limits the actions of one frame. Hear calls Act and Act can cause further callbacks at once,
    // so without a limit they could nest without end.
    int actionsLeft = 0;
};

// While this is null, Hear still checks that its view lives, but counts nothing and starts
// nothing.
Mayhem* mayhem = nullptr;

// An object that a `MayhemView` owns through a Ptr, as a view of the game may own its controller.
struct MayhemPart : Object {};

class MayhemView : public Component {
public:
    void Hear(const std::string& from) {
        EXPECT_TRUE(GetWatch()) << from << " reached a view that is gone";
        if (!mayhem) return;
        ++mayhem->callbacks.Ensure(from);
        mayhem->Act(this);
    }
    // The 30 spaces make the text too long for the buffer inside a std::string, so it lies on the
    // heap, where a sanitizer notices a read after its release. Hear gets the part before the
    // first space. The last character is read after Hear returns, when the action may already have
    // ended the owner of this closure.
    Delegate<void()> Ear(const char* from) {
        return {this, [this, text = std::string(from) + std::string(30, ' ')] {
                    Hear(text.substr(0, text.find(' ')));
                    EXPECT_EQ(text.back(), ' ') << "the closure lives until its call is over";
                }};
    }
    // A member function rather than a closure, so that Disturb can name the same delegate again to
    // remove it. It counts as "listener" also when a sequence's value tween or the skeleton's
    // Event calls it.
    void OnEvent() { Hear("listener"); }

    // Waits for a tween, for the end of a frame and for a nested routine, so that it can be
    // stopped in each kind of wait. The Answer lives in the routine while the view holds the tween
    // that completes it, so either may end before the other.
    Routine Wander() {
        Answer<> arrived;
        tween = Tween::MoveX(&OwnerSceneObject(), 50, 0.2f).OnComplete(arrived);
        co_await arrived;
        Hear("routine");
        co_await EndOfFrame{};
        Hear("routine");
        Routine rest = Rest();
        co_await rest;
    }
    Routine Rest() {
        co_await Seconds{0.1};
        Hear("routine");
    }

    Tween tween;
    Running routine;
    Ptr<HttpCall> request;
    Ptr<MayhemPart> part;

protected:
    // These hooks can run in the middle of a SetActive or Destroy, and through Hear they may then
    // begin or end other things.
    void OnEnable() override { Hear("hook"); }
    void OnDisable() override { Hear("hook"); }
    void OnDestroy() override { Hear("hook"); }

    CALLS(MayhemView, Hear)
    FIELDS(MayhemView, Component)
};

COMPONENT(MayhemView)

constexpr const char* ViewTemplate = R"x({
    "component": "MayhemView",
    "Animator": {
        "start": "Hear(clip) + arm.rotation=90:0.2 > Hear(clip)",
        "on": {"Go": "arm.active=false + .alpha=0:0.1 > Hear(clip) > .active=false", "IsOn": ["beat", "arm.active=true > Hear(clip)"]},
        "clips": {"beat": {"loop": true, "arm.dy": [[0, 0], [0.1, 9]], "calls": {"end": "Hear(clip)"}}}
    },
    "Skeleton": {"clips": {"Wave": "arm.x=5:0.1 > Snap(now) > 0.1"}},
    "Particles": {"rate": 20, "life": 0.3},
    "AudioSource": {},
    "children": {"arm": {}}
})x";

void Mayhem::Begin(MayhemView& view) {
    SceneObject& object = view.OwnerSceneObject();
    switch (random.Index(9)) {
    case 0:
        view.tween = Tween::Scale(&object, 2, random.Range(0.0f, 0.3f)).OnUpdate(view.Ear("tween")).OnComplete(view.Ear("tween"));
        break;
    case 1:
        view.tween =
            Sequence::New()
                .Append(Tween::MoveY(&object, 9, 0.1f).OnComplete(view.Ear("sequence")))
                .AppendCallback(view.Ear("sequence"))
                .Append(
                    Sequence::New().Append(Tween::Value(0, 1, 0.1f, {&view, &MayhemView::OnEvent})).AppendCallback(view.Ear("sequence")))
                .Loops(random.Range(-1, 3), LoopType(random.Index(3)))
                .OnComplete(view.Ear("sequence"));
        break;
    // If the view's object is inactive, the world starts the routine in its place. The handle goes
    // to the view either way, so Disturb can stop both.
    case 2: view.routine = object.IsActiveInHierarchy() ? view.Start(view.Wander()) : Start(view.Wander()); break;
    case 3: event.Add({&view, &MayhemView::OnEvent}, random.Chance(0.5) ? Priority::High : Priority::Normal); break;
    case 4: view.request = Http::Get("http://mayhem.test/", {&view, view.Ear("request")}, 1); break;
    case 5:
        random.Chance(0.5) ? object.Get<Animator>()->SetTrigger("Go") : object.Get<Animator>()->SetBool("IsOn", random.Chance(0.5));
        break;
    case 6: {
        const auto skeleton = object.Get<Skeleton>();
        // Otherwise each visit would leave one more "skeleton" closure in Completed.
        skeleton->Completed.Clear();
        skeleton->Completed.Add({&view, view.Ear("skeleton")});
        skeleton->Event.Add({&view, &MayhemView::OnEvent});
        skeleton->SetAnimation(random.Index(2), "Wave", random.Chance(0.5));
        break;
    }
    case 7: {
        const auto source = object.Get<AudioSource>();
        source->SetSound(Sound::Silence("hush", 0.2));
        source->SetLoops(random.Chance(0.5));
        source->Play();
        Tween::Volume(source, 0, 0.2f).OnComplete(view.Ear("sound"));
        break;
    }
    // The call is bound to the part, and the closure inside it to the view. Replacing the part, or
    // clearing it in Disturb, can therefore end the wait before its 0.1 seconds are over.
    default: view.part = Create<MayhemPart>(); CallAfter(0.1, {view.part.Get(), view.Ear("part")});
    }
}

// Of the 16 equally likely numbers, two switch the object on or off and only 15 reaches the
// default. KillAll thus comes about once in 160 calls, and loading the scene anew once in 1600.
void Mayhem::Disturb(MayhemView& view) {
    SceneObject& object = view.OwnerSceneObject();
    switch (random.Index(16)) {
    case 0: object.Destroy(); break;
    case 1:
    case 2: object.SetActive(!object.IsActive()); break;
    case 3: view.tween.Kill(random.Chance(0.5)); break;
    case 4: view.tween.Complete(true); break;
    case 5: view.tween.Rewind(), view.tween.Play(); break;
    case 6: view.routine.Stop(); break;
    case 7: event.Remove({&view, &MayhemView::OnEvent}); break;
    case 8: event(); break;
    case 9: view.part = nullptr; break;
    case 10: object.Get<Animator>()->SetController(*Template::Load("mayhem")->Prototype().Get<Animator>()); break;
    case 11: object.Get<Animator>()->Replay(); break;
    case 12: object.Get<Skeleton>()->SetEmptyAnimation(0); break;
    case 13: Tween::KillAllOf(object, random.Chance(0.5)); break;
    case 14:
        // Empties the field first. The local pointer keeps the call alive during Abort, even if a
        // callback stores a new request in the view.
        if (const auto request = std::exchange(view.request, nullptr)) request->Abort();
        break;
    default:
        if (random.Chance(0.1)) Tween::KillAll();
        if (random.Chance(0.01)) Scene::Load("mayhem");
    }
}

// A null `caller` means the test itself is calling. Only then are views added, so callbacks can't
// make the scene grow.
void Mayhem::Act(MayhemView* caller) {
    if (actionsLeft <= 0 || (caller && random.Chance(0.4))) return;
    --actionsLeft;
    views.RemoveAll([](const Ref<MayhemView>& view) { return !view; });
    if (!caller && views.Count() < 12) {
        // About four in ten new views become children of another one, so that destroying or hiding
        // a parent also hits views that nobody picked.
        const auto parent = views.IsEmpty() || random.Chance(0.6) ? nullptr : &random.Pick(views)->OwnerSceneObject();
        views.Add(Template::Load("mayhem")->Instantiate<MayhemView>(parent));
    }
    MayhemView* view = caller && random.Chance(0.7) ? caller : views.IsEmpty() ? nullptr : random.Pick(views).Get();
    // Calls from outside mostly begin things (80%), and callbacks mostly disturb them (70%). This
    // keeps enough running to be ended.
    if (view) random.Chance(caller ? 0.3 : 0.8) ? Begin(*view) : Disturb(*view);
}

struct DestructionTest : EngineTest, testing::WithParamInterface<int> {
    // This body runs before `world` and the base class are destroyed, so a hook called during the
    // teardown finds null and not a dying world.
    ~DestructionTest() override { mayhem = nullptr; }

    Mayhem world;
};

TEST_P(DestructionTest, AnythingCanEndAtAnyMoment) {
    mayhem = &world;
    world.random.Seed(GetParam());
    AddTemplate("mayhem", ViewTemplate);
    InProcess::Mount("mayhem.test", &world);

    for (int frame = 0; frame < 2500; ++frame) {
        world.actionsLeft = 40;
        for (int i = 0; i < 4; ++i) world.Act(nullptr);
        // One frame in fifty lasts 0.7 seconds, longer than any single tween that Begin makes, so
        // many endings fall into the same frame.
        FrameLoop::Step(world.random.Chance(0.02) ? 0.7 : Clock::FrameSeconds);
    }
    // Each kind must have been heard often, or the silence checked below would say little about
    // it.
    for (const char* kind : {"tween", "sequence", "routine", "listener", "request", "clip", "skeleton", "sound", "part", "hook"})
        EXPECT_GT(world.callbacks.Get(kind), 50) << kind;

    // Callbacks are still counted from here on, but start nothing new. The hooks of the removal
    // and of one more step belong to the life of the views, so the counts are taken after them.
    world.actionsLeft = 0;
    Scene::Root().RemoveAllChildren();
    Step();
    const auto heardInLife = world.callbacks.Values();
    StepSeconds(2);
    EXPECT_EQ(world.callbacks.Values(), heardInLife);
    EXPECT_EQ(world.event.Count(), 0);
    EXPECT_THAT(FrameLoop::Report(), testing::ElementsAre());
}

// The end of the range is excluded, so the seeds are 1 to 4.
INSTANTIATE_TEST_SUITE_P(Seeds, DestructionTest, testing::Range(1, 5));

}
}
