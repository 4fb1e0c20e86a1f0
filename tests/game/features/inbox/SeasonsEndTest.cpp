#include "framework/core/economy/StorageItemUtils.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/scratchers/ScratchersState.h"
#include "tests/game/features/holiday/HolidayTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player who has earned something in every kind of season, has claimed none of it, and has a full inbox.
struct SeasonsEndTest : HolidayTest {
    SeasonsEndTest() {
        SetSetting("InboxRewardMessageLimit", 1);
        for (const char* command : {"pass on", "puzzle on", "quest on"}) backend.Command(command);
    }

    static Ref<InboxManager> Inbox() { return GameEngine::GetService<InboxManager>(); }

    // Takes all messages, the oldest first, and says what each has brought.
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

    void ExpectAllOnce() {
        EXPECT_EQ(Inbox()->MessageCount(), 6) << "all but the quest's, which waits for room";
        EXPECT_EQ(CollectAll(), "Welcome 250000 Coins\n"
                                "QuestRewardCollection 75000 Coins\n"
                                "AlbumLeftovers 110000 Coins\n"
                                "GamePassLeftovers 1350000 Coins 12 Gems\n"
                                "HolidayLeftovers 4000000 Coins\n"
                                "PuzzleLeftovers 20000 Coins\n"
                                "QuestRewardCollection 20000 Coins");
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

    const std::int64_t before = Coins();
    CollectAll();
    EXPECT_GE(Coins(), before + 250'000 + coins + 91 * 15'000);
    EXPECT_EQ(Inbox()->MessageCount(), 0);
    EXPECT_TRUE(IsInSync());
    const auto cards = GameEngine::GetStateController<ScratchersState>()->Scratchers();
    for (const char* type : {"Bronze", "Silver", "Gold"})
        EXPECT_EQ(cards.Count([&](const auto& card) { return card->ScratcherType == type; }), 10) << type;
}

}
}
