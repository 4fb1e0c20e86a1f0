/*
 * Exercises the basic types that the engine's code is written in: pointers, delegates, listeners,
 * lists, dictionaries and routines. Most tests let an Ear or a delegate append marks to a string
 * and compare it after some frames, so both order and timing show in one value. A common rule runs
 * through them: an exception in a callback or routine is logged, which ExpectError then counts,
 * and costs that one call while the rest goes on.
 */
#include "engine/core/Dictionary.h"
#include "engine/core/Routine.h"
#include "tests/support/EngineTest.h"

#include <map>
#include <random>

namespace Com::Velquor {
namespace {

using DialectTest = EngineTest;

struct INamed {
    virtual ~INamed() = default;
    virtual std::string Name() const = 0;
};

struct Note {
    // The virtual destructor makes the type polymorphic, which a checked cast to LoudNote needs.
    virtual ~Note() = default;
};
struct LoudNote : Note {
    int volume = 11;
};

struct Ear : Object, INamed {
    explicit Ear(std::string* heard = nullptr, char mark = 'e') : heard(heard), mark(mark) {}
    std::string Name() const override { return "ear"; }
    // Needs a string. The constructor's default of null is just for ears that never hear.
    void Hear() { *heard += mark; }
    void HearLoud(const LoudNote& note) { *heard += std::to_string(note.volume); }

    Routine Sleep(double seconds) {
        co_await Seconds{seconds};
        Hear();
    }
    Routine SleepTwice() {
        // The routine is kept in a variable while it is awaited. The second one begins in the
        // frame in which the first ends.
        Routine first = Sleep(0.1);
        co_await first;
        Routine second = Sleep(0.1);
        co_await second;
        *heard += '.';
    }
    Routine Ask(Delegate<void(int)>* reply) {
        Answer<int> answer;
        *reply = answer;
        // Resumes both when the answer is given and when the last delegate that could give it is
        // gone. HasCome() tells the two apart.
        co_await answer;
        *heard += answer.HasCome() ? std::to_string(answer.value) : "lost";
    }
    Routine Fail() {
        co_await NextFrame{};
        // Throws, as the list is empty, so the line after it is never reached.
        List<int>().First();
        Hear();
    }

    std::string* heard;
    char mark;
};

TEST_F(DialectTest, TheLastPtrSilencesAnObjectAtOnceAndFreesItAtFrameEnd) {
    std::string heard;
    auto ear = Create<Ear>(&heard);
    const Ref<INamed> named = ear;
    // Clearing ear gives up the last Ptr within the object's own call. The memory has to last
    // until the end of the frame, or the next statement would use freed memory.
    const Delegate<void()> giveUp{ear.Get(), [&, self = ear.Get()] {
                                      ear = nullptr;
                                      self->Hear();
                                  }};
    EXPECT_EQ(Cast<Ear>(named)->Name(), "ear");
    EXPECT_EQ(PtrTo(named.Get()).Get(), named.Get());

    giveUp();
    // Does nothing, because the delegate's owner is gone by now. That is why a single e is heard.
    giveUp();
    EXPECT_EQ(heard, "e");
    EXPECT_FALSE(named);
    EXPECT_THROW(named->Name(), std::runtime_error);
}

TEST_F(DialectTest, MethodsAreEqualByObjectAndMethodClosuresOnlyToTheirCopies) {
    Ear one, other;
    using Call = Delegate<void()>;
    const auto closure = [] {};
    const Call first{&one, closure}, copy = first;
    EXPECT_EQ(Call(&one, &Ear::Hear), Call(&one, &Ear::Hear));
    EXPECT_NE(Call(&one, &Ear::Hear), Call(&other, &Ear::Hear));
    EXPECT_EQ(first, copy);
    // Two closures can't be compared, so the same one wrapped twice counts as different. To remove
    // such a listener, a copy of its delegate must be kept.
    EXPECT_NE(first, Call(&one, closure));
}

TEST_F(DialectTest, AMethodMayTakeItsArgumentAsASubclass) {
    std::string heard;
    Ear ear(&heard);
    const Delegate<void(const Ptr<Note>&)> listener{&ear, &Ear::HearLoud};
    listener(Create<LoudNote>());
    // A plain Note isn't a LoudNote. The failed cast is logged and the caller goes on.
    listener(Create<Note>());
    EXPECT_EQ(heard, "11");
    ExpectError("bad_cast", 1);
}

TEST_F(DialectTest, ListenersAreCalledAsTheyWereWhenTheCallBegan) {
    std::string heard;
    Ear high(&heard, 'H'), removed(&heard, 'r'), added(&heard, 'a');
    Listeners<> event;
    // Changes the list in the midst of a call and then throws. In the first call, removed is still
    // heard and added isn't yet. The second call has it the other way round.
    event.Add({this, [&] {
                   event.Remove({&removed, &Ear::Hear});
                   event.Add({&added, &Ear::Hear});
                   Throw("broken listener");
               }});
    event.Add({&removed, &Ear::Hear});
    event.Add({&high, &Ear::Hear}, Priority::High);
    // An equal listener isn't added twice and keeps its first priority: H comes once in a call,
    // and before the others.
    event.Add({&high, &Ear::Hear});

    event();
    event();
    EXPECT_EQ(heard, "HrHa");
    ExpectError("broken listener", 2);
}

TEST_F(DialectTest, ALoopSurvivesAListThatGrowsAndThrowsOnOneThatShrinks) {
    List<int> numbers{1, 2, 3};
    // The loop runs over the three numbers that were there when it began, or it would never end.
    for (const int number : numbers) numbers.Add(number * 10);
    EXPECT_THAT(numbers, testing::ElementsAre(1, 2, 3, 10, 20, 30));
    EXPECT_THROW(for (const int number : numbers) numbers.Remove(number), std::out_of_range);
    // 2^32 cut to 32 bits would be 0, a valid index.
    EXPECT_THROW(numbers[std::int64_t(1) << 32], std::out_of_range);
}

TEST_F(DialectTest, ADictionaryAgreesWithAMapThroughRandomChangesAndKeepsItsOrder) {
    Dictionary<std::string, int> dictionary;
    std::map<std::string, int> firstSetAt;
    // A fixed seed, so a failure can be repeated. With 90 keys in 4000 steps, keys are often
    // removed and set again.
    std::mt19937 random(7);
    for (int step = 0; step < 4000; ++step) {
        const std::string key = std::to_string(random() % 90);
        ASSERT_EQ(dictionary.Contains(key), firstSetAt.contains(key));
        if (random() % 2) ASSERT_EQ(dictionary.Remove(key), firstSetAt.erase(key) == 1);
        else dictionary.Set(key, firstSetAt.emplace(key, step).first->second);
    }
    for (const auto& [key, step] : firstSetAt) EXPECT_EQ(dictionary[key], step);
    EXPECT_TRUE(std::ranges::is_sorted(dictionary.Values()));
    EXPECT_THROW(dictionary["missing"], std::out_of_range);
}

TEST_F(DialectTest, NestedRoutinesEndInTheFrameTheirTimeIsUp) {
    std::string heard;
    Ear ear(&heard);
    const Running running = Start(ear.SleepTwice());
    // Two sleeps of 0.1 seconds are 6 frames. If the change from one routine to the next cost a
    // frame, the end would come in the seventh.
    Step(5);
    EXPECT_EQ(heard, "e");
    EXPECT_THAT(FrameLoop::Report(), testing::Contains(testing::HasSubstr("SleepTwice")));
    Step();
    EXPECT_EQ(heard, "ee.");
    EXPECT_FALSE(running);
}

TEST_F(DialectTest, ARoutineEndsWhenStoppedWhenItThrowsAndWithItsOwner) {
    std::string heard;
    Ear ear(&heard);
    Start(ear.SleepTwice()).Stop();
    Start(ear.Fail());
    // The only Ptr to this Ear is a temporary, so the owner is gone when the statement ends, and
    // its routine must not be heard.
    Start(Create<Ear>(&heard)->Sleep(0));
    StepSeconds(1);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Routines::Count(), 0);
    ExpectError("Index 0 is outside a list of 0", 1);
}

TEST_F(DialectTest, AnAnswerWakesItsRoutineWhetherItIsCalledOrLetGo) {
    std::string heard;
    Ear ear(&heard);
    Delegate<void(int)> called, dropped;
    Start(ear.Ask(&called));
    Start(ear.Ask(&dropped));
    Step(3);
    EXPECT_EQ(heard, "");
    called(7);
    // An answer counts once: the 8 is ignored.
    called(8);
    dropped = {};
    Step();
    EXPECT_EQ(heard, "7lost");
}

TEST_F(DialectTest, DelayedCallsStandWhileTheTimeScaleIsZero) {
    std::string heard;
    Ear ear(&heard);
    CallAfter(0.5, {&ear, &Ear::Hear});
    Clock::SetTimeScale(0);
    // These 2 seconds don't count for the delay. After them it still takes the full 15 frames.
    StepSeconds(2);
    Clock::SetTimeScale(1);
    Step(14);
    EXPECT_EQ(heard, "");
    Step();
    EXPECT_EQ(heard, "e");
}

// Divides without the sanitizer, which would end the program at a division by zero. The release build has no sanitizer either.
[[gnu::no_sanitize("undefined")]] std::int64_t Divide(std::int64_t amount, std::int64_t parts) { return amount / parts; }

struct Cashier : Object {
    // The division comes before the adding, so a failed one leaves no entry.
    void Share(int parts) { shares.Add(Divide(600, parts)); }
    Routine ShareLater(int parts) {
        co_await NextFrame();
        Share(parts);
    }
    void Begin(int parts) { Start(ShareLater(parts)); }

    List<std::int64_t> shares;
};

TEST_F(DialectTest, ADivisionByZeroCostsOneCallbackOrRoutine) {
#ifndef __x86_64__
    GTEST_SKIP() << "this processor does not notice one";
#endif
    const auto cashier = Create<Cashier>();
    const Delegate<void(int)> share(cashier.Get(), &Cashier::Share);
    // The delegates run at once and add 600 / 2 = 300 and 600 / 3 = 200. The routines wait for a
    // frame and add the same again. Both zeros fail in both ways, which makes 4 errors.
    for (const int parts : {0, 2, 0, 3}) share(parts), cashier->Begin(parts);
    Step(2);
    EXPECT_THAT(cashier->shares, testing::ElementsAre(300, 200, 300, 200));
    ExpectError("Division by zero", 4);
}

}
}
