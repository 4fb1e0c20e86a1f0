#include "engine/render/Sprite.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::AllOf, testing::Contains, testing::Each, testing::EndsWith, testing::Not;

struct LiveryTest : MachineFixture {
    // The names of all sprites and styles that are shown inside this view.
    static List<std::string> LooksOf(const Component& view) {
        List<std::string> names;
        for (const auto& image : view.OwnerSceneObject().GetAllInChildren<Image>())
            if (image->GetSprite()) names.Add(image->GetSprite()->Name());
        for (const auto& label : view.OwnerSceneObject().GetAllInChildren<Label>()) names.Add(label->Style()->Name());
        for (const auto& particles : view.OwnerSceneObject().GetAllInChildren<Particles>())
            for (const auto& sprite : particles->Sprites()) names.Add(sprite->Name());
        return names;
    }

    template <class View> List<std::string> LooksAfter(const char* outcome) {
        Ask(outcome);
        Spin();
        EXPECT_TRUE(StepUntil([] { return bool(Scene::Root().GetInChildren<View>()); }));
        StepSeconds(1.5);
        return LooksOf(*Scene::Root().GetInChildren<View>());
    }
};

TEST_F(LiveryTest, CelebrationsWearTheLooksOfTheMachineOnScreenSaveWhatItsTemplateNames) {
    Enter("SavannaHunt");
    EXPECT_THAT(LooksAfter<BaseCoinShowerViewComponent>("bigWin"),
                AllOf(Contains("SavannaHuntHero"), Contains("SavannaHuntThemedIcon1"), Each(Not(EndsWith("Themed")))));
    WaitIdle();
    Play("leave \n wait lobby");

    Enter("MoonLamp");
    EXPECT_THAT(LooksAfter<BaseFreeGameIntroSequenceView>("freeGames"),
                AllOf(Contains("MoonLampHero"), Contains("MoonLampThemedTitle"), Contains("ML_MLImage"), Each(Not(EndsWith("Themed")))));
}

TEST_F(LiveryTest, TheOutroGrowsWithTheWinAndShrinksAgain) {
    Enter("SavannaHunt");
    const auto outro = Scene::Root().GetInChildren<BaseFreeGameOutroSequenceView>(Search::IncludeInactive);
    const auto spoils = outro->OwnerSceneObject().Find("spoils");
    for (const auto& [bets, tiers] : {std::pair{60, 4}, {0, 0}, {5, 1}, {15, 2}, {59, 3}, {4, 0}}) {
        outro->StartSequence(Machine(), bets * Machine()->ActiveController()->PendingPlayerBet());
        EXPECT_EQ(spoils->Children().Where([](const SceneObject* tier) { return tier->IsActive(); }).Count(), tiers) << bets;
    }
}

}
}
