// A machine's look: its reels, and the parts of its screen that are there in some modes only.
#include "engine/animation/Animator.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct MachineLookTest : MachineFixture {
    static std::string Look() {
        std::string look = "reels in " + Machine()->Reels().First()->Transform()->Parent()->Path();
        for (const auto& part : Machine()->OwnerHomeView()->OwnerSceneObject().GetAllInChildren<OnlyIn>(Search::IncludeInactive)) {
            const SceneObject& object = part->OwnerSceneObject();
            const Ref<Animator> animator = object.Get<Animator>();
            const bool isShown = animator && animator->HasParameter("IsVisible") ? animator->GetBool("IsVisible") : object.IsActive();
            look += Format("\n{0} {1}", object.Name(), isShown);
        }
        return look;
    }
    bool HasPlayed(int spins) const { return replies.Count() == spins && !Machine()->IsSpinning() && !Machine()->IsHeld(); }
};

TEST_F(MachineLookTest, AFeatureLooksTheSameAfterARestartAndLeavesTheBaseGameAsItWas) {
    for (const auto& [title, outcome] : {std::pair{"MooseMaxTrove", "freeGames"},
                                         {"OlympusBoltMax", "freeGames"},
                                         {"PepperFiesta", "freeGames"},
                                         {"PalmIsle", "freeGames"},
                                         {"PalmIsle", "cashSpinsX2"},
                                         {"VeldTrek", "freeGames"},
                                         {"TwinArc", "freeGames"},
                                         {"GildedBough", "freeGames"},
                                         {"WyrmHoard", "freeGames"},
                                         {"CaravanTrove", "vision"},
                                         {"SunnySpree", "freeGames"},
                                         {"IslandMyth", "freeGames"},
                                         {"ValorShrine", "freeGames"},
                                         {"SkyTalon", "freeGames"},
                                         {"EruptionIsle", "ruby"},
                                         {"EruptionIsle", "lockNWin"},
                                         {"NileSpell", "mapStep"},
                                         {"HiddenShaft", "motherLode"},
                                         {"NeonBayDial", "freeGames"},
                                         {"KingTouch", "freeGames"},
                                         {"LotusNights", "freeGames"},
                                         {"JadeKoi", "prosperity"},
                                         {"SilkRoadSecret", "freeGames"},
                                         {"CauldronCoins", "freeGames"},
                                         {"NeonStripMax", "rowsOpen"},
                                         {"StarPurse", "noNewPurse"}}) {
        SCOPED_TRACE(Format("{0} {1}", title, outcome));
        Enter(title);
        const std::string base = Look();
        Ask(outcome);
        Spin();
        PlayUntil([&] { return HasPlayed(3); });
        const std::string feature = Look();
        EXPECT_NE(feature, base);
        RestartAndResume();
        EXPECT_EQ(Look(), feature);
        WaitIdle();
        EXPECT_EQ(Look(), base);
        Play("leave");
        replies.Clear();
    }
}

}
}
