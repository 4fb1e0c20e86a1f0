#include "engine/audio/AudioDevice.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/reels/ResultSymbols.h"
#include "tests/support/MachineFixture.h"

#include <numeric>

namespace Com::Velquor::Corvane {
namespace {

struct ThemedSpinTest : MachineFixture {
    ~ThemedSpinTest() override { AudioDevice::Close(); }

    // The loudness of the loudest 0.4 s from the spin until the machine rests, in decibels.
    double LoudnessOf(const char* outcome) {
        Ask(outcome);
        Spin();
        List<double> powers;
        double most = 0;
        EXPECT_TRUE(StepUntil([&] {
            const List<float> samples = AudioDevice::Record(Clock::FrameSeconds);
            powers.Add(std::inner_product(samples.begin(), samples.end(), samples.begin(), 0.0) / samples.Count());
            if (powers.Count() > 12) powers.RemoveAt(0);
            most = std::max(most, std::accumulate(powers.begin(), powers.end(), 0.0) / 12);
            return Machine()->IsAtRest();
        }));
        return 10 * std::log10(most);
    }
};

TEST_F(ThemedSpinTest, SymbolsAreBlurredWhileTheReelRunsAndOnlyWildsAndScattersPlayALanding) {
    Enter("SavannaHunt");
    const auto isSharp = [](const Ref<BaseReelView>& reel) {
        return reel->Transform()->Find("maskedSymbolsContainer")->Get<CanvasGroup>()->Alpha() == 1;
    };
    Ask("nearMiss");
    Spin();
    Step(7);
    EXPECT_FALSE(Machine()->Reels().Any(isSharp));

    int landedScatters = 0;
    for (const auto& each : Machine()->Reels()) {
        ASSERT_TRUE(StepUntil([&] { return each->IsStopped(); }));
        EXPECT_TRUE(isSharp(each));
        for (const auto& view : each->CurrentResultSymbols()) {
            EXPECT_EQ(view->RectTransform()->Find("landingLight")->IsActive(), view->AlwaysOnTop()) << view->SymbolId();
            landedScatters += view->IsScatterSymbol();
        }
    }
    EXPECT_EQ(landedScatters, 2);
}

TEST_F(ThemedSpinTest, WildsAndScattersOnRestingReelsShimmerInTurn) {
    Enter("SavannaHunt");
    Ask("nearMiss");
    Spin();
    WaitIdle();
    const SymbolViews symbols = ResultSymbols(Machine()->Reels());
    SymbolViews seen;
    for (int frame = 0; frame < 600; ++frame, Step()) {
        const SymbolViews shining = symbols.Where([](const auto& symbol) {
            const Ptr<Material>& material = symbol->SymbolImage()->GetMaterial();
            return material && material->GetFloat("_Panner") > 0;
        });
        ASSERT_LE(shining.Count(), 1);
        if (!shining.IsEmpty() && !seen.Contains(shining[0])) seen.Add(shining[0]);
    }
    EXPECT_GE(seen.Count(), 2);
    EXPECT_THAT(seen, testing::UnorderedElementsAreArray(symbols.Where([](const auto& symbol) { return symbol->PlaysLanding(); })));
}

TEST_F(ThemedSpinTest, TheSmallestWinIsLouderThanALossAndABigOneLouderStill) {
    ASSERT_TRUE(AudioDevice::OpenRecorder());
    // One machine with shared music and two with their own, each with another kind of leading instrument.
    for (const char* title : {"SavannaHunt", "StripeFang", "PeakPrize"}) {
        Enter(title);
        const double loss = LoudnessOf("lose"), smallWin = LoudnessOf("smallWin"), bigWin = LoudnessOf("bigWin");
        EXPECT_GT(smallWin, loss + 2) << title;
        EXPECT_GT(bigWin, smallWin) << title;
        Play("leave \n wait lobby");
    }
}

}
}
