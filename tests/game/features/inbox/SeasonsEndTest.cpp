#include "framework/core/economy/StorageItemUtils.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/gamepass/GamePassRecords.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/features/quests/QuestsRecords.h"
#include "game/features/scratchers/ScratchersState.h"
#include "tests/game/features/holiday/HolidayTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player with a full inbox, who has earned something in each feature with seasons and has claimed none of it.
struct SeasonsEndTest : HolidayTest {
    SeasonsEndTest() {
        SetSetting("InboxRewardMessageLimit", 1);
        for (const char* command : {"pass on", "puzzle on", "quest on"}) backend.Command(command);
    }

    static Ref<InboxManager> Inbox() { return GameEngine::GetService<InboxManager>(); }

    static std::int64_t WelcomeCoins() {
        return Inbox()->AllMessages().Find([](const auto& message) { return message->TemplateId == "Welcome"; })->RewardAmount;
    }

    // Collects all messages, the oldest first, and lists what each has brought.
    static std::string CollectAll() {
        List<std::string> lines;
        while (Inbox()->MessageCount() > 0 && lines.Count() < 20) {
            const Ptr<InboxMessageTO> message = Inbox()->AllMessages().Last();
            std::string line = message->TemplateId;
            for (const auto& reward : message->Rewards) line += Format(" {0} {1}", reward->AmountToStore, reward->StorageItemId);
            lines.Add(line);
            Inbox()->InvokeInboxService(message->Id);
            StepSeconds(0.5);
        }
        return Text::Join(lines, "\n");
    }

    void ReturnAfter(int days) {
        StartIn(1, {"HolidayEventPoints 4000", "Star 9", "CardChest1 2"});
        for (const char* command : {"pass premium", "pass level 3", "puzzle points 250", "cards GrandTour 2", "quest do FirstStepsWins",
                                    "inbox QuestRewardCollection"})
            backend.Command(command);
        Kill();
        backend.Command(Format("clock +{0}d", days));
        Start();
    }

    // What he had earned before he went away, as `CollectAll` lists it.
    static std::string Earned() {
        using StorageItemUtils::SumOfRewards;
        std::int64_t album = 0, puzzle = 0;
        List<Ptr<StorageItemSTO>> pass;
        for (const char* page : {"Reef", "Safari"}) album += GameEngine::GetVO<CardCollectionBookVO>(page)->RegularCurrencyReward();
        for (const char* level : {"Level1", "Level2", "Level3"})
            for (const PassTrack track : {PassTrack::Free, PassTrack::Premium})
                pass.Add(Create<StorageItemSTO>(GameEngine::GetVO<GamePassLevelsVO>(level)->RewardData(track)));
        for (const char* piece : {"Reef1", "Reef2"})
            puzzle += SumOfRewards(GameEngine::GetVO<PuzzleMilestoneVO>(piece)->RewardStorageItems(), "Coins");
        return Format(
            "AlbumLeftovers {0} Coins\nGamePassLeftovers {1} Coins {2} Gems\nHolidayLeftovers {3} Coins\nPuzzleLeftovers {4} Coins\n"
            "QuestRewardCollection {5} Coins",
            album, SumOfRewards(pass, "Coins"), SumOfRewards(pass, "Gems"),
            4 * GameEngine::GetVO<HolidayEventBundlesVO>("FrostFairBundle1000")->StaticCoinReward, puzzle,
            GameEngine::GetVO<QuestItemVO>("FirstStepsWins")->RewardAmount1);
    }

    void ExpectAllOnce() {
        EXPECT_EQ(Inbox()->MessageCount(), 6) << "all but the quest's, which waits for room";
        EXPECT_EQ(CollectAll(), Format("Welcome {0} Coins\nQuestRewardCollection 75000 Coins\n", WelcomeCoins()) + Earned());
        EXPECT_TRUE(IsInSync());
        Restart();
        EXPECT_EQ(CollectAll(), "");
        CollectionsManager::Current()->RefreshCardCollectionState({});
        StepSeconds(1);
        const auto album = CollectionsManager::Current()->GetCardCollectionSeason("TimeMachine");
        EXPECT_EQ(album->Stars(), 9);
        EXPECT_EQ(album->Chests(), 2);
    }
};

TEST_F(SeasonsEndTest, WhatWasEarnedWaitsInTheInboxOnce) {
    ReturnAfter(58);
    ExpectAllOnce();
}

TEST_F(SeasonsEndTest, AlsoAfterManySeasons) {
    ReturnAfter(400);
    ExpectAllOnce();
}

TEST_F(SeasonsEndTest, OfHundredsOfScratchCardsAFewStayAndTheOthersComeAsCoins) {
    StartIn(3, {"GoldKey 2000", "GoldLootBox 2000"});
    backend.Command(R"(inbox General {"Rewards": [{"StorageItemId": "GoldScratcher", "AmountToStore": 101}]})");
    Kill();
    backend.Command("clock +20d");
    Start();
    const auto leftovers = Inbox()->AllMessages().Find([](const auto& message) { return message->TemplateId == "HolidayLeftovers"; });
    ASSERT_TRUE(leftovers);
    EXPECT_EQ(StorageItemUtils::SumOfRewards(leftovers->Rewards, "BronzeScratcher"), 10);
    const std::int64_t coins = StorageItemUtils::SumOfRewards(leftovers->Rewards, "Coins");
    EXPECT_EQ(leftovers->RewardAmount, coins);

    const std::int64_t before = Coins(), welcome = WelcomeCoins(), leastOnACard = GameEngine::GetVO<ScratcherVO>("Gold1")->RewardAmount;
    CollectAll();
    EXPECT_GE(Coins(), before + welcome + coins + 91 * leastOnACard);
    EXPECT_EQ(Inbox()->MessageCount(), 0);
    EXPECT_TRUE(IsInSync());
    const auto cards = GameEngine::GetStateController<ScratchersState>()->Scratchers();
    for (const char* type : {"Bronze", "Silver", "Gold"})
        EXPECT_EQ(cards.Count([&](const auto& card) { return card->ScratcherType == type; }), 10) << type;
}

}
}
