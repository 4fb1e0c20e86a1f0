#include "game/slots/machine/WaitingCoins.h"

#include "game/features/dailybonus/BonusManager.h"
#include "game/features/gamepass/GamePassManager.h"
#include "game/features/journey/JourneyManager.h"
#include "game/features/puzzle/PuzzleManager.h"
#include "game/features/quests/QuestsManager.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct WaitingCoinsTest : UnstartedGameTest {
    static std::int64_t CoinsOf(std::string_view name) {
        return WaitingCoins::All().Find([&](const auto* source) { return source->hooks.name == name; })->hooks.find().value_or(0);
    }
};

TEST_F(WaitingCoinsTest, WhatHeHasEarnedAtTheMachineIsNamedWithTheCoinsThatItsClaimPays) {
    for (const char* command : {"pass on", "quest on", "puzzle on", "journey on"}) backend.Command(command);
    Start();
    for (const char* command : {"usualbet 1000000", "quest deal FirstSteps", "quest do FirstStepsSpins 14", "puzzle begin Reef",
                                "puzzle points 50", "bonusday 28"})
        backend.Command(command);
    Restart();
    constexpr struct {
        const char* name;
        void (*claim)();
    } Sources[] = {{"LobbyBarBonus", [] { GameEngine::GetService<BonusManager>()->CollectDailyBonus(); }},
                   {"GamePassTitle", [] { GamePass().ClaimAllRewards(); }},
                   {"QuestsTitle", [] { Quests().CollectQuestItem("FirstStepsSpins", {}); }},
                   {"PuzzleTitle", [] { Puzzle().ClaimMilestone(*Puzzle().ActiveMilestones()[0]); }},
                   {"JourneyTitle", [] {
                        Journey().Refresh({&Journey(), [](bool) { Journey().ClaimAll(); }});
                    }}};
    const auto earlier = List<std::int64_t>{CoinsOf("QuestsTitle"), CoinsOf("PuzzleTitle"), CoinsOf("JourneyTitle")};
    EXPECT_THAT(earlier, testing::Each(0));

    Play("enter SavannaHunt \n wait idle \n backend journey step \n backend next lose \n tap spinButton \n wait idle \n wait 1s");
    List<std::int64_t> named;
    for (const auto& source : Sources) named.Add(CoinsOf(source.name));
    backend.Command("usualbet 1000"); // makes new rewards smaller, but not those that he has already earned
    Play("leave \n wait lobby \n wait 1s");
    for (int i = 0; i < named.Count(); ++i) {
        SCOPED_TRACE(Sources[i].name);
        const std::int64_t before = Stats()->RegularCurrency();
        Sources[i].claim();
        StepSeconds(5);
        EXPECT_GT(named[i], 0);
        EXPECT_EQ(Stats()->RegularCurrency(), before + named[i]);
        EXPECT_EQ(CoinsOf(Sources[i].name), 0);
    }
    EXPECT_TRUE(IsInSync());
}

TEST_F(WaitingCoinsTest, OfMoreThanItHasRoomForTheMessageNamesTheMostCoins) {
    Start();
    for (const char* command : {"giftbox 500", "rewards ready", "bonusday 1", "set PlayerStatsTO.RegularCurrency 1"})
        backend.Command(command);
    // More features have coins for him than the popup can name. It must name the inbox, whose welcome message has the most: 250,000.
    Play("fetch \n wait 1s \n enter ScorchPepper \n wait idle \n tap spinButton \n wait for LowCoinsPopup/LobbyBarInbox");
}

TEST_F(WaitingCoinsTest, ABankThatBreaksForNothingAndAFreeDealLeadToTheirWindows) {
    constexpr struct {
        const char *command, *card, *window;
    } Sources[] = {{"chain TreasureTrail", "ChainSalesFreeDeal", "ChainSalesView"},
                   {"piggy breaks 4", "LobbyBarPiggyBank", "PiggyBankView"}};
    for (const auto& [command, card, window] : Sources) {
        Start();
        for (const char* each : {command, "set PlayerStatsTO.RegularCurrency 1"}) backend.Command(each);
        Play(Format("fetch \n wait 1s \n enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s \n tap LowCoinsPopup/{0} \n wait for "
                    "{1}/closeButton",
                    card, window));
    }
}

}
}
