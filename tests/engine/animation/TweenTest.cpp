/*
 * Steps a box through frames of a thirtieth of a second and compares its state with what tweens
 * and sequences should have made of it by then. The fixture gives a test its own box and the
 * string notes, to which callbacks append one character, so that a single comparison shows which
 * callbacks came, how often and in what order. Most positions are compared halfway and at the end,
 * the latter exactly. The curve tests at the end need no frames and evaluate eases and curves
 * directly.
 */
#include "engine/animation/Tween.h"
#include "engine/animation/Curve.h"
#include "engine/render/Material.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

struct TweenTest : EngineTest {
    Delegate<void()> Note(char mark) {
        return {this, [this, mark] { notes += mark; }};
    }
    float X() const { return box->LocalPosition().x; }
    // Linear, so that a position can be read off the time: Slide(10, 1) from 0 stands at 5 after
    // half a second.
    Tween Slide(float to, float seconds) { return Tween::MoveX(box, to, seconds).Ease(Ease::Linear); }

    Ref<SceneObject> box = SceneObject::Create("box");
    std::string notes;
};

TEST_F(TweenTest, StartsWhereTheTargetIsAtItsFirstStepAndEndsOnceOnTime) {
    // The start is taken when the delay is over, so the move to 20.1 made meanwhile counts. After
    // one second the tween has run for half its time, and the ease it has by default has covered
    // three quarters of the way: 20.1 + 0.75 * 80 = 80.1.
    const Tween tween = Tween::MoveX(box, 100.1f, 1).Delay(0.5).OnComplete(Note('!'));
    StepSeconds(0.4);
    box->SetLocalPosition({20.1f, 7});
    StepSeconds(0.6);
    EXPECT_NEAR(X(), 80.1, 1e-3) << "three quarters of the way at half time";
    // Delay and duration make 1.5 seconds, or 45 frames. 30 have passed, so these 14 must not end
    // it and the next one must.
    Step(14);
    EXPECT_TRUE(tween.IsPlaying());
    EXPECT_EQ(notes, "");
    Step();
    EXPECT_EQ(box->LocalPosition(), (Vec2{100.1f, 7}));
    EXPECT_TRUE(tween.IsComplete());
    // Completing a tween that has already completed must not call its callback again.
    tween.Kill(true);
    Step(5);
    EXPECT_EQ(notes, "!");
    EXPECT_EQ(Tween::ActiveCount(), 0);
}

TEST_F(TweenTest, WithoutDurationItSetsAtOnceUnlessItStartsLater) {
    Slide(5, 0).OnComplete(Note('a'));
    EXPECT_EQ(X(), 5);
    // The value is set within the call, but the callback waits for a frame.
    EXPECT_EQ(notes, "");
    // The interval lasts three frames, so the jump to 9 may not show in the first two.
    Sequence::New().AppendInterval(0.1f).Append(Slide(9, 0));
    Step(2);
    EXPECT_EQ(X(), 5);
    EXPECT_EQ(notes, "a");
    Step();
    EXPECT_EQ(X(), 9);
}

TEST_F(TweenTest, ASequenceKeepsItsOrderAlsoInOneLongFrame) {
    // With a frame of 10 seconds the whole sequence falls into one step, and its order can't come
    // from the frames.
    for (const double frame : {1.0 / 30, 10.0}) {
        notes.clear();
        box->SetLocalPosition({});
        // Before the last interval is prepended, the slide to 10 fills 0 to 1, the move in y 0 to
        // 0.5, both callbacks stand at 1, and the second slide fills 1.3 to 2. Prepending shifts
        // everything by 1, which makes 3 seconds. The callback b also checks that the first slide
        // has arrived and the second hasn't begun.
        Sequence::New()
            .Append(Slide(10, 1).OnComplete(Note('a')))
            .Join(Tween::MoveY(box, 3, 0.5).OnComplete(Note('j')))
            .AppendCallback({this, [this] { notes += X() == 10 ? 'b' : '?'; }})
            .AppendInterval(0.3f)
            .Append(Slide(20, 0.7f))
            .InsertCallback(1, Note('c'))
            .PrependInterval(1)
            .OnComplete(Note('!'));
        double seconds = 0;
        for (; Tween::ActiveCount() > 0; seconds += frame) FrameLoop::Step(frame);
        // The two joined tweens may report their ends in either order, as one long frame contains
        // both. What follows them may not.
        EXPECT_THAT(notes, testing::AnyOf("jabc!", "ajbc!"));
        EXPECT_EQ(box->LocalPosition(), (Vec2{20, 3}));
        EXPECT_NEAR(seconds, std::max(frame, 3.0), 0.01);
    }
}

TEST_F(TweenTest, KillAndCompleteDifferInWhatTheyCall) {
    const auto half = [&] {
        notes.clear();
        box->SetLocalPosition({});
        // Lasts 2 seconds, with c in the middle. It is handed over after half a second, when X()
        // is 5, and outcome() then steps long enough for whatever still runs to finish.
        const Tween tween = Sequence::New().Append(Slide(10, 1)).AppendCallback(Note('c')).Append(Slide(30, 1)).OnComplete(Note('!'));
        StepSeconds(0.5);
        return tween;
    };
    const auto outcome = [&] {
        StepSeconds(2);
        return std::to_string(std::lround(X())) + notes;
    };
    half().Kill(false);
    EXPECT_EQ(outcome(), "5");
    // Kill(true) jumps to the end and calls OnComplete but skips the callbacks in between.
    // Complete(true) calls those as well, hence the c below.
    half().Kill(true);
    EXPECT_EQ(outcome(), "30!");
    half().Complete(true);
    EXPECT_EQ(outcome(), "30c!");
    // An empty delegate replaces the earlier OnComplete, so nothing is noted.
    half().OnComplete({}).Kill(true);
    EXPECT_EQ(outcome(), "30");
    half();
    Tween::KillAll();
    EXPECT_EQ(outcome(), "5");
    const Tween rewound = half();
    // Rewinding also pauses: 2 seconds later the box is still at 0, until Play() runs the sequence
    // from its start.
    rewound.Rewind();
    EXPECT_EQ(outcome(), "0");
    rewound.Play();
    EXPECT_EQ(outcome(), "30c!");
}

TEST_F(TweenTest, LoopsOfTweensAndSequences) {
    const struct {
        // The value 0.2 seconds into the second pass of a slide from 0 to 10, and the one after
        // three passes. Yoyo is on its way back then, at 8, and ends at 10 because its third pass
        // goes forward again.
        LoopType type;
        float inSecondPass, atEnd;
    } cases[] = {{LoopType::Restart, 2, 10}, {LoopType::Yoyo, 8, 10}, {LoopType::Incremental, 12, 30}};
    for (const auto& [type, inSecondPass, atEnd] : cases)
        for (const bool inSequence : {false, true}) {
            box->SetLocalPosition({});
            // The joined move in y stretches a pass of the sequence to 1 second, while X() is done
            // after half of it. So at 1.2 seconds Yoyo, running backwards, is still in the part
            // where X() rests at 5, and Incremental stands at 5 + 2 = 7.
            const Tween tween =
                (inSequence ? Sequence::New().Append(Slide(5, 0.5)).Join(Tween::MoveY(box, 1, 1)) : Slide(10, 1)).Loops(3, type);
            const float scale = inSequence ? 0.5 : 1;
            StepSeconds(1.2);
            if (inSequence) EXPECT_NEAR(X(), type == LoopType::Restart ? 2 : type == LoopType::Yoyo ? 5 : 7, 1e-3);
            else EXPECT_NEAR(X(), inSecondPass, 1e-3);
            StepSeconds(1.8);
            EXPECT_EQ(X(), atEnd * scale);
            EXPECT_TRUE(tween.IsComplete());
        }
}

TEST_F(TweenTest, PunchesThatOverlapLeaveTheScaleAsItWas) {
    box->SetScale(Vec2{0.8f, 0.8f});
    // A punch lasts 12 frames, so the second one begins while the first has the scale enlarged. If
    // it took that for the scale to return to, the box would stay too big.
    for (const int framesApart : {0, 3, 5}) {
        Tween::Punch(box, 0.2f, 0.4f);
        Step(framesApart);
        Tween::Punch(box, 0.2f, 0.4f);
        Step(4);
        EXPECT_GT(box->Scale().x, 0.85f);
        StepSeconds(1);
        EXPECT_EQ(box->Scale(), (Vec2{0.8f, 0.8f}));
    }
}

TEST_F(TweenTest, ItRunsOnWhileHiddenAndLetsGoWithItsTarget) {
    Answer<> done;
    Slide(30, 1).OnComplete(done);
    Sequence::New().Append(Tween::Scale(box, 2, 1)).Loops(Tween::Endless);
    box->SetActive(false);
    Step(3);
    EXPECT_NEAR(X(), 3, 1e-3);
    EXPECT_THAT(FrameLoop::Report(), testing::Contains(testing::HasSubstr("tween of box")));
    box->Destroy();
    Step(2);
    // The answer is over without having come: the callback was let go with the tween, not called.
    EXPECT_TRUE(done.IsOver());
    EXPECT_FALSE(done.HasCome());
    EXPECT_EQ(Tween::ActiveCount(), 0);
}

TEST_F(TweenTest, ACallbackMayThrowOrEndItsOwnSequence) {
    Sequence sequence = Sequence::New();
    sequence.AppendCallback({this, [] { Throw("bad step"); }}).AppendCallback(Note('a'));
    // The exchange empties the variable before the kill, so the sequence ends from within its own
    // callback. OnComplete is still called, but b is not. The earlier exception is logged and
    // costs just the callback that threw it.
    sequence.AppendCallback({this, [&] { std::exchange(sequence, {}).Kill(true); }}).AppendCallback(Note('b')).OnComplete(Note('!'));
    Step(2);
    EXPECT_EQ(notes, "a!");
    ExpectError("bad step", 1);
}

TEST_F(TweenTest, CountsAreExactAndNeverPassTheirEnd) {
    const std::pair<std::int64_t, std::int64_t> cases[] = {
        {INT64_MIN, INT64_MAX}, {9007199254740993, 9007199254741003}, {1000, 250}, {5, 5}};
    for (const auto& [from, to] : cases) {
        List<std::int64_t> shown;
        // This ease overshoots at both ends, so the values have to be held between from and to.
        Tween::Count(from, to, 1, {this, [&](std::int64_t value) { shown.Add(value); }}).Ease(Ease::InOutBack);
        StepSeconds(1);
        EXPECT_EQ(shown.Last(), to);
        EXPECT_THAT(shown, testing::Each(testing::AllOf(testing::Ge(std::min(from, to)), testing::Le(std::max(from, to)))));
        // The fifteenth value is that of half time. Halving before adding keeps the sum in range,
        // and the 2 allows for the rounding of large doubles.
        EXPECT_NEAR(double(shown[14]), double(from) / 2 + double(to) / 2, std::abs(double(to) - double(from)) / 1e4 + 2);
    }
}

TEST_F(TweenTest, RotationShowsEveryTurnOrTakesTheShortWay) {
    box->SetRotation(-10);
    Tween::Rotate(box, 1450, 1).Ease(Ease::Linear);
    StepSeconds(0.5);
    // The start of -10 counts as 350, the same direction, and (350 + 1450) / 2 = 900.
    EXPECT_NEAR(box->Rotation(), 900, 0.01);
    StepSeconds(0.5);
    Tween::Rotate(box, 350, 1, Turn::Shortest).Ease(Ease::Linear);
    // 1450 is the direction of 10 or 370. The short way to 350 is 20 degrees down from 370,
    // through 360.
    StepSeconds(0.5);
    EXPECT_NEAR(box->Rotation(), 360, 0.01);
}

TEST_F(TweenTest, OtherTargets) {
    const auto image = box->Add<Image>();
    const auto group = box->Add<CanvasGroup>();
    const auto material = Create<Material>();
    Tween::Fade(image, 0.25, 1);
    Tween::Fade(group, 0, 1);
    Tween::Fill(image, 0.5, 1);
    Tween::MaterialFloat(material, "_Panner", 6, 1);
    Tween::Punch(box, 0.2f, 1).Ease(Ease::Linear);
    Tween::Path(box, {{3, 4}, {6, 0}}, 1).Ease(Ease::Linear);
    StepSeconds(0.5);
    // A punch is at its peak at half time.
    EXPECT_NEAR(box->Scale().x, 1.2, 1e-4);
    EXPECT_NEAR((box->WorldPosition() - Vec2{3, 4}).Length(), 0, 1e-3);
    StepSeconds(0.5);
    EXPECT_EQ(box->Scale(), (Vec2{1, 1}));
    // Path takes world positions. 6 of those units are 600 local ones here.
    EXPECT_EQ(box->LocalPosition(), (Vec2{600, 0}));
    EXPECT_EQ((List{image->Alpha(), group->Alpha(), image->FillAmount(), material->GetFloat("_Panner")}), (List{0.25f, 0.0f, 0.5f, 6.0f}));
}

TEST(CurveTest, EasesHaveNoJumpsAndCurvesFollowThem) {
    for (const Ease ease : ValuesOf<Ease>()) {
        // This one is meant to jump.
        if (ease == Ease::Step) continue;
        Curve curve;
        curve.ReadJson(NameOf(ease));
        for (int i = 0; i < 1000; ++i) {
            const float t = float(i) / 1000;
            ASSERT_NEAR(Eased(ease, t), Eased(ease, t + 0.001f), 0.02) << NameOf(ease) << " at " << t;
            ASSERT_NEAR(curve.Evaluate(t), Eased(ease, t), 0.04) << NameOf(ease) << " at " << t;
        }
    }
}

TEST(CurveTest, TangentsAndWrapping) {
    Curve square;
    // A key is time, value and slope. These two have the values and slopes of t * t at 0 and 2, so
    // the curve between them is that parabola: 1.5 gives 2.25.
    square.ReadJson(JsonValue::Parse("[[0, 0, 0], [2, 4, 4]]"));
    EXPECT_FLOAT_EQ(square.Evaluate(1.5), 2.25);
    EXPECT_EQ(square.Evaluate(2.5), 4);
    square.SetWrap(CurveWrap::Loop);
    // Loop takes -0.5 to 1.5. PingPong, below, takes 3.5 to 4 - 3.5 = 0.5, whose square is 0.25.
    EXPECT_FLOAT_EQ(square.Evaluate(-0.5), 2.25);
    square.SetWrap(CurveWrap::PingPong);
    EXPECT_FLOAT_EQ(square.Evaluate(3.5), 0.25);
    // Keys must be in the order of their times.
    EXPECT_THROW(square.ReadJson(JsonValue::Parse("[[1, 0], [0, 1]]")), JsonError);
}

}
}
