/*
 * Checks how a number on a label counts up: `Counter` directly, in its full and short forms, and
 * then the ticker that shows a growing prize. Time is stepped by hand, so each test can look at
 * the label in the middle of a count.
 */
#include "game/slots/blocks/Counter.h"

#include "game/slots/results/SimpleTickerView.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

class CounterTest : public FrameworkTest {};

TEST_F(CounterTest, ANewCountGoesOnFromTheShownNumberAndOnlyTheLastOneReports) {
    const Ref<Label> label = SceneObject::Create("amount")->Add<Label>();
    Counter counter;
    counter.Bind(label);
    std::string reports;
    counter.CountTo(1000, 1, {this, [&] { reports += "first"; }});
    StepSeconds(0.5);
    const std::int64_t midway = counter.Shown();
    ASSERT_GT(midway, 0);

    // This is 2^53 + 1, which a double can't hold, so a count that ended on a double would miss it
    // by one. "early" would mean that the report came before the count was over.
    counter.CountTo(9'007'199'254'740'993, 1, {this, [&] { reports += counter.IsCounting() ? "early" : "second"; }});
    EXPECT_EQ(counter.Shown(), midway);
    StepSeconds(1.1);
    EXPECT_EQ(label->Text(), "9,007,199,254,740,993");
    EXPECT_EQ(reports, "second");
}

TEST_F(CounterTest, AShortCountNeverRunsThroughLongNumbersNorBack) {
    const Ref<Label> label = SceneObject::Create("amount")->Add<Label>();
    Counter counter;
    counter.Bind(label, CountForm::Short);
    // At half time three quarters of the way is done: 631 + 0.75 x 1869 is about 2032, shown as
    // 2K. Numbers on the way are rounded more coarsely than both ends, such as 18.4K between
    // 18.25K and 18.45K.
    for (const auto& [from, to, first, midway, last] : {std::tuple{631, 2500, "631", "2K", "2.5K"},
                                                        {18'250, 18'450, "18.25K", "18.4K", "18.45K"},
                                                        {99'000, 1'250'000, "99K", "962K", "1.25M"}}) {
        counter.Set(from);
        counter.CountTo(to, 1);
        EXPECT_EQ(label->Text(), first);
        StepSeconds(0.5);
        EXPECT_EQ(label->Text(), midway);
        StepSeconds(0.6);
        EXPECT_EQ(label->Text(), last);
    }
}

TEST_F(CounterTest, ATickerStartsShortOfItsPrizeAndEndsOnItExactly) {
    const Ref<SceneObject> object = Instantiate(R"({"component": "SimpleTickerView", "children": {"progressiveValueText": {"text": ""}}})");
    const Ref<SimpleTickerView> ticker = object->Get<SimpleTickerView>();
    const Ref<Label> label = object->GetInChildren<Label>();
    ticker->Populate(1000, 2.5f, 0);
    EXPECT_EQ(label->Text(), "2,500");

    ticker->Populate(50);
    ticker->Populate(50);
    Step(2);
    EXPECT_EQ(label->Text(), "22");

    // A float would turn this prize into 123,456,792.
    ticker->Populate(123'456'789, 1, 100);
    Step(20);
    EXPECT_EQ(label->Text(), "123,456,789");
}

}
}
