/*
 * Checks when a machine that makes no headway gives up with an error and a popup, and when a long
 * wait is fine. Each test brings about one kind of wait, through a hold, a paused reel, stopped
 * tweens or lost replies, and then lets time pass.
 */
#include "framework/ui/popups/BaseModalPopupView.h"
#include "game/slots/respins/RespinMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct HangWatchTest : MachineFixture {
    static bool HasGivenUp() {
        return Machine()->ActiveController()->IsFatalGameError() && Scene::Root().GetInChildren<BaseModalPopupView>();
    }
    // Looks 3 seconds before and 3 seconds after the limit, so call it at the moment when the wait
    // begins.
    void ExpectToGiveUpAfter(int seconds, const char* reason) {
        StepSeconds(seconds - 3);
        EXPECT_FALSE(HasGivenUp());
        StepSeconds(6);
        EXPECT_TRUE(HasGivenUp());
        ExpectError(Format("hangs: it waits for {0}", reason), 1);
    }
};

TEST_F(HangWatchTest, AHoldWaitsForThePlayerOnlyWhileThereIsSomethingToPress) {
    Enter("SavannaHunt");
    const auto choice = Instantiate(R"({"base": "button"})", &Machine()->OwnerSceneObject());
    const auto answer = Machine()->Hold("a choice", {}, Waits::ForPlayer);
    // The button can be pressed all this time, so the time doesn't count. Once it is switched off,
    // the full patience starts.
    StepSeconds(70);
    EXPECT_TRUE(Errors().IsEmpty());
    choice->Get<Button>()->SetInteractable(false);
    ExpectToGiveUpAfter(HangWatch::Patience, "a choice");
    ExpectError("still held by [a choice]", 1);
}

TEST_F(HangWatchTest, TheDeafNextButtonOfABrokenCollectionIsNothingToPress) {
    Enter("MaskedRider");
    Ask("noNewCoin");
    Spin();
    PlayUntil([] { return Machine()->WaitsFor() == "the respins' collection"; });
    // Ends the animations that the collection depends on, so its button stays deaf.
    Tween::KillAll();
    ExpectToGiveUpAfter(HangWatch::Patience, "the respins' collection");
    ExpectError("still held by");
}

TEST_F(HangWatchTest, ReelsThatHaveTheirResultGetLessTime) {
    Enter("SavannaHunt");
    Spin();
    // The last reel can't land while it is paused, so the machine waits for it alone after the
    // others stand.
    Machine()->Reels().Last()->SetIsPaused(true);
    ASSERT_TRUE(StepUntil([] { return Machine()->Reels()[3]->IsStopped(); }));
    ExpectToGiveUpAfter(HangWatch::PatienceWithReels, "the reels");
}

TEST_F(HangWatchTest, ASpinEndsOnAPhoneThatDrawsFourPicturesASecond) {
    Enter("AmberFields");
    SetTurbo(false);
    Ask("lose");
    Spin();
    while (!Machine()->IsAtRest() && !HasGivenUp()) FrameLoop::Step(0.25);
    EXPECT_FALSE(HasGivenUp());
}

TEST_F(HangWatchTest, ARestALongShowAndASlowNetworkAreNoHang) {
    Enter("SavannaHunt");
    StepSeconds(65);
    const auto answer = Machine()->Hold("a long show", {});
    // This takes 75 seconds in all, but no more than 25 pass without a note of progress.
    for (int step = 0; step < 3; ++step) {
        StepSeconds(25);
        Machine()->NoteProgress();
    }
    answer();
    EXPECT_TRUE(Errors().IsEmpty());

    // Three lost replies lead to three retries, and the fourth try brings the result.
    backend.Command("fail silence spinV2 3");
    PlayOutcome("lose");
    ExpectError("Retrying execution", 3);
    ForgetErrors();
    EXPECT_FALSE(HasGivenUp());
}

}
}
