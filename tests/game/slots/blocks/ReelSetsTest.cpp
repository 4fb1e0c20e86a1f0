/*
 * Switches a running machine between sets of reels and checks what each set shows and owns. A set
 * is added with its reels, or with a controller to make them from, and with the parent and frame
 * that they lie in; `Use` then shows one frame and hides the other.
 */
#include "game/slots/blocks/ReelSets.h"

#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ReelSetsTest : MachineFixture {
    // Makes an object for the reels of a set. It lies in a hidden frame, which `ReelSets` shows while this set is in use.
    static Ref<SceneObject> NewParent() {
        const Ref<SceneObject> frame = SceneObject::Create("frame"), parent = SceneObject::Create("parent");
        frame->SetParentAndResetTransform(&Machine()->OwnerSceneObject());
        parent->SetParentAndResetTransform(frame);
        frame->SetActive(false);
        return parent;
    }
    // A symbol counts as lit while it is marked as winning or still moves.
    static bool HasLights() {
        const auto isLit = [](const auto& symbol) { return symbol->IsWinning() || symbol->IsAnimating(); };
        return Machine()->Reels().Any([&](const auto& reel) { return reel->CurrentResultSymbols().Any(isLit); });
    }
};

TEST_F(ReelSetsTest, ASetWithReelsOfItsOwnPlaysWhileTheOtherKeepsItsFaceButNotItsLights) {
    Enter("SavannaHunt");
    PlayOutcome("win");
    ASSERT_TRUE(HasLights());
    const Ref<SceneObject> base = Machine()->Reels()[0]->Transform()->Parent(), own = NewParent();
    // Taken before the switch, as it must come back unchanged after another set has played a spin
    // of its own.
    const std::string face = ShownFace();
    ReelSets sets(*Machine());
    sets.Add("Base", Machine()->Reels(), base, base->Parent());
    sets.Add("Own", *Machine()->ActiveController(), own, own->Parent());

    sets.Use("Own");
    EXPECT_FALSE(base->IsActiveInHierarchy());
    PlayOutcome("win");
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    EXPECT_TRUE(IsInSync());

    sets.Use("Base");
    EXPECT_FALSE(own->IsActiveInHierarchy());
    // The results renderer serves both sets, so it must not vanish along with a hidden frame.
    EXPECT_TRUE(Machine()->ResultsRenderer()->OwnerSceneObject().IsActiveInHierarchy());
    EXPECT_EQ(ShownFace(), face);
    EXPECT_FALSE(HasLights());
}

TEST_F(ReelSetsTest, EachGroupTakesItsShareOfTheRowsAndNumbersItsReelsFromZero) {
    Enter("ScorchPepper");
    const List<Ref<SceneObject>> parents = {NewParent(), NewParent(), NewParent()};
    ReelSets sets(*Machine());
    sets.AddGroups("Height", *Machine()->ActiveController(), parents, {});
    ASSERT_EQ(sets["Height2"].Count(), 1);
    // The third group holds one reel, which shares its data with the machine's reel 2 but has the
    // number 0, as numbers start anew in each group.
    const auto reel = sets["Height2"].First();
    EXPECT_EQ(reel->ReelNumber(), 0);
    EXPECT_EQ(reel->ReelVO(), Machine()->Reels()[2]->ReelVO());
    EXPECT_TRUE(reel->OwnerSceneObject().IsInside(*parents[2]));
}

}
}
