/*
 * Checks by the alpha of a hint's CanvasGroup that it fades out while an object with News is
 * active and returns once that is gone.
 */
#include "game/notifications/News.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Corvane {
namespace {

using NewsTest = EngineTest;

TEST_F(NewsTest, AHintStaysAwayWhileOneComesRightAfterAnother) {
    const auto hint = SceneObject::Create("hint"), sign = SceneObject::Create("sign");
    hint->Add<GivesWayToNews>();
    sign->Add<News>();
    const auto alpha = [&] { return hint->Get<CanvasGroup>()->Alpha(); };
    StepSeconds(1);
    EXPECT_EQ(alpha(), 0);
    sign->SetActive(false);
    // Two steps already raise the alpha above 0, so the next sign must bring it down again from
    // there.
    Step(2);
    EXPECT_GT(alpha(), 0);
    sign->SetActive(true);
    StepSeconds(1);
    EXPECT_EQ(alpha(), 0);
    sign->SetActive(false);
    StepSeconds(1);
    EXPECT_EQ(alpha(), 1);
}

}
}
