#include "engine/core/Clock.h"
#include "engine/core/text/Text.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ViewFieldsTest : MachineFixture {
    template <class T> static List<Ref<T>> Parts() { return Machine()->OwnerSceneObject().GetAllInChildren<T>(Search::IncludeInactive); }
    double SecondsUntil(const std::function<bool()>& holds) {
        const double start = Clock::Time();
        while (!holds() && Clock::Time() < start + 10) Step();
        return Clock::Time() - start;
    }
};

struct IntroTimes {
    const char* title;
    double untilButton, untilDone;
};
struct IntroTimesTest : ViewFieldsTest, testing::WithParamInterface<IntroTimes> {};

TEST_P(IntroTimesTest, AreThoseOfTheTemplate) {
    Enter(GetParam().title);
    const auto intro = Parts<BaseFreeGameIntroSequenceView>().First();
    Ask("freeGames");
    Spin();
    PlayUntil([&] { return intro->CurrentStep() == SequenceStep::Message; });
    EXPECT_NEAR(SecondsUntil([&] { return intro->IsNextButtonInteractionEnabled(); }), GetParam().untilButton, 0.15);
    intro->OnNextButtonClick();
    EXPECT_NEAR(SecondsUntil([&] { return !intro->OwnerSceneObject().IsActive(); }), GetParam().untilDone, 0.15);
}

INSTANTIATE_TEST_SUITE_P(, IntroTimesTest, testing::Values(IntroTimes{"SavannaHunt", 0.8, 0.5}, IntroTimes{"SirenCove", 0.8, 3}),
                         [](const auto& info) { return info.param.title; });

TEST_F(ViewFieldsTest, AnOfferTakesItsParameterFromASetting) {
    Enter("MoonLamp");
    Machine()->OnHyperBonusButtonClick();
    const auto sent = Parts<BaseHyperBonusButtonView>().Select([](const auto& offer) { return offer->AdditionalParam(); });
    EXPECT_EQ(sent.Count(), 3);
    EXPECT_EQ(Text::Join(sent, "&"), Machine()->OwnSetting("HyperBonusMultiplierStr"));
}

}
}
