#include "engine/animation/Skeleton.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/collections/album/CollectionsZoneViews.h"
#include "game/features/collections/album/chests/CollectionButtons.h"
#include "game/features/collections/album/chests/CollectionsChestPopup.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "tests/game/features/RewardsTest.h"

#include <numeric>

namespace Com::Velquor::Corvane {
namespace {

struct CollectionsTest : RewardsTest {
    static Ref<CollectionsManager> Manager() { return CollectionsManager::Current(); }
    static Ptr<CardCollectionSeason> Season(std::string_view id = "GrandTour") { return Manager()->GetCardCollectionSeason(id); }
    // The coins that a book or a whole season pays.
    template <class Row> static std::int64_t CoinsOf(std::string_view id) { return GameEngine::GetVO<Row>(id)->RegularCurrencyReward(); }
    static std::string SceneShows() { return ScriptPlayer::FindShown("sceneAnimation")->Get<Skeleton>()->AnimationName(); }
    static void Refresh() {
        bool isDone = false;
        Manager()->RefreshCardCollectionState({Manager().Get(), [&](bool) { isDone = true; }});
        ASSERT_TRUE(StepUntil([&] { return isDone; }));
    }

    void OpenAlbum(const List<std::string>& commands = {}, const std::string& seasonId = "GrandTour") {
        for (const std::string& command : commands) backend.Command(command);
        Home()->OpenCardCollectionsView(seasonId);
        Play("wait for claimChestButton \n wait 600ms");
    }

    // Whether the client has counted cards, stars and chests like the backend: a fetch must not change them.
    testing::AssertionResult HasTheBackendsAlbum() {
        const auto counts = [] {
            return Format("{0} {1} {2}", Text::Join(Season()->PlayerTO()->CollectedCards, ","), Season()->Stars(), Season()->Chests());
        };
        const std::string counted = counts();
        Refresh();
        return counted == counts() ? IsInSync() : testing::AssertionFailure() << counted << " is not " << counts();
    }

    void SkipTo(DateTime time, int secondsBefore) {
        backend.Command(Format("clock +{0}s", std::int64_t((time - ServerTime::UtcNow()).TotalSeconds()) - secondsBefore));
        Refresh();
        StepSeconds(0.2);
    }
};

TEST_F(CollectionsTest, AnAlbumIsNewsUntilHeHasACardOfIt) {
    const auto isNews = [] {
        return WhatsNewPopups::GetActiveWhatsNewPopups().Any([](const auto& row) { return row->PrimaryAction == "Collections"; });
    };
    backend.Command("chests on");
    SetLevel(12);
    Restart();
    EXPECT_TRUE(isNews());
    backend.Command("cards GrandTour 1");
    Restart();
    EXPECT_FALSE(isNews());
    for (const char* change : {"Collected.CollectedCards []", "PrestigeCount 1"})
        backend.Command(Format("set KeptAlbum:GrandTour.{0}", change));
    Restart();
    EXPECT_FALSE(isNews()) << "he fills it for the second time";
}

TEST_F(CollectionsTest, FromADroppedChestToAClaimedSeasonAndPrestige) {
    AddRows(R"({"SlotSpinChestDrop": [{"Id": "GrandTour2", "CollectionSeasonId": "GrandTour", "SlotBetLevel": 2,
                                      "RewardDropWeight": "CardChest1~1", "TotalWeight": 1}]})");
    for (const char* command : {"chests on", "cards GrandTour 9 claimed", "cards next Cosmos8 Reef7"}) backend.Command(command);
    Refresh();
    Play("enter ScorchPepper \n wait idle \n tap betUpButton \n wait 500ms \n expect economyItemTooltip \n tap spinButton \n wait idle \n "
         "wait 1s");
    EXPECT_EQ(Season()->Chests(), 1);
    EXPECT_TRUE(HasTheBackendsAlbum());

    Play("leave \n wait lobby \n wait for collectionsButton \n tap collectionsButton");
    Press("claimChestButton");
    Press("CollectionsChestPopup/claimButton");
    Press("tapArea");
    Play("wait for CollectionsRewardsPopup/claimButton \n expect cardSlots0/titleText Rocket \n expect cardSlots0/newTag"
         "\n expect cardSlots1/starsWon/label +4 \n tap CollectionsRewardsPopup/claimButton \n wait 500ms"
         "\n expect openFoldoutButton/count 4 \n expect claimChestButton/hint \n expect zoneTiles9/progressBar/label 1/8");
    EXPECT_FALSE(IsShown("CollectionsChestPopup"));
    EXPECT_TRUE(HasTheBackendsAlbum());

    backend.Command("cards GrandTour 10");
    Manager()->RefreshCardCollectionState({});
    Play("wait 1s \n tap GrandTourAlbum/closeButton");
    const std::int64_t before = Coins();
    OpenAlbum();
    EXPECT_EQ(SceneShows(), "Unlocked09Idle");
    Press("zoneTiles9");
    Press("CosmosPage/claimButton");
    Play("wait for GrandTourAlbum/claimButton");
    EXPECT_EQ(SceneShows(), "Unlocked10Idle");
    EXPECT_EQ(ShownCoins(), before);

    // He has claimed the prize for the album's last page, but its coins haven't flown to the counter yet. He claims the prize for the whole
    // album at once.
    Tap("GrandTourAlbum/claimButton");
    ASSERT_TRUE(StepUntil([] { return SceneShows() == "VaultComplete"; }));
    Play("expect prizeBanner/doneCaption \n wait 10s \n expect completeRibbon");
    EXPECT_EQ(SceneShows(), "VaultCompleteIdle");
    EXPECT_EQ(ShownCoins(), before + CoinsOf<CardCollectionBookVO>("Cosmos") + CoinsOf<CardCollectionSeasonVO>("GrandTour"));
    EXPECT_TRUE(HasTheBackendsAlbum());

    Press("prestigeButton");
    Press("primaryButton");
    ASSERT_TRUE(StepUntil([] { return !Manager() || !Manager()->IsInitialized(); }));
    AwaitStart();
    OpenAlbum();
    Play("expect prestigeTag \n expect zoneTiles0/progressBar/label 0/8 \n expect openFoldoutButton/count 4");
    EXPECT_EQ(HearerOf("zoneTiles0/progressBar"), "selectButton");
    EXPECT_EQ(ScriptPlayer::FindShown("sceneAnimation")->Get<Skeleton>()->Skin(), "Prestige");
    EXPECT_TRUE(IsInSync());

    Season()->PlayerTO()->ActiveSeason->IsRewardClaimed = true;
    EXPECT_FALSE(Season()->EligibleForPrestige()) << "once is all";
}

// The reply to the purchase of a feature has no field for a chest, so the backend must not drop one.
TEST_F(CollectionsTest, ABoughtFeatureDropsNothing) {
    AddRows(R"({"SlotSpinChestDrop": [{"Id": "GrandTour1", "CollectionSeasonId": "GrandTour", "SlotBetLevel": 1,
                                      "RewardDropWeight": "CardChest1~1", "TotalWeight": 1}]})");
    backend.Command("chests on");
    GiveCoins(100'000'000);
    Refresh();
    Play("enter SavannaHunt \n wait idle \n tap hyperBonusButton \n wait 2s \n tap buttons0/mainButton \n wait 1s"
         "\n tap hyperBonusPopupView/window/confirmButton \n wait for freeGamesSequenceView/message/window/nextButton");
    EXPECT_TRUE(HasTheBackendsAlbum());
}

TEST_F(CollectionsTest, ChestsOpenByThemselvesOneAfterAnotherAndALostReplyOpensOne) {
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    OpenAlbum({"give CardChest1 1", "give CardChest2 2", "cards next Reef8 Reef8 Reef1 Reef1 Safari1 Safari2", "fail lose openChest"});
    Press("claimChestButton");
    Press("CollectionsChestPopup/infoButton");
    Play("wait 500ms \n expect chestLabel Each card in the Bronze Chest \n expect dropRatesPercentageTextField3 4.50%");
    EXPECT_FALSE(IsOn("chestButtons2/selectionButton"));

    Play("tap CollectionsChestPopup/claimButton \n wait for CollectionsRewardsPopup/claimButton \n expect cardSlots0/newTag \n expect "
         "cardSlots1/newTag");
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    EXPECT_EQ(Season()->Chests(), 2);
    EXPECT_EQ(Season()->Stars(), 5);
    EXPECT_TRUE(Text::Contains(analytics->Take(), "'CardChest2'"));

    // He opens another chest of the same kind. This request differs from the previous one only in how many of these chests he has. The
    // backend must not take it for a repeat.
    Press("CollectionsChestPopup/claimButton");
    Play("wait for CollectionsRewardsPopup/claimButton \n expect cardSlots0/titleText Buffalo \n expect cardSlots2/starsWon");
    EXPECT_EQ(Season()->Chests(), 1);
    EXPECT_TRUE(HasTheBackendsAlbum());
}

TEST_F(CollectionsTest, AChestThatHeBuysWhileHeLooksAtHisChestsIsAmongThem) {
    OpenAlbum({"paid 100", "give CardChest1 1", "give CardChest3 1"});
    Press("claimChestButton");
    Press("chestButtons0/selectionButton");
    Press("storeButton");
    Press("StoreTile_CoinsSack/buyButton"), Press("payButton"), Press("StorePurchasePopupView/confirmButton");
    Play("wait 1s \n expect chestButtons2/itemAmountText 2 \n expect chestButtons0/chosen");
    Press("CollectionsChestPopup/closeButton");
    Play("wait 500ms \n expect claimChestButton/count 3");
}

TEST_F(CollectionsTest, CardsThatHeHasNotSeenWhenTheGameEndsAreToldOnceByTheAlbum) {
    backend.Command("cards GrandTour 1");
    for (const bool isAnswered : {true, false}) {
        SCOPED_TRACE(isAnswered);
        OpenAlbum({"give CardChest1 1", isAnswered ? "cards next Reef8 Safari1" : "cards next Reef8 Safari2"});
        Press("claimChestButton");
        Play(Format("backend {0} \n tap CollectionsChestPopup/claimButton \n wait 500ms", isAnswered ? "heal" : "fail lose openChest"));
        EXPECT_EQ(IsShown("tapArea"), isAnswered);
        backend.Command("heal");
        Restart();
        Home()->OpenCardCollectionsView("GrandTour");
        Play("wait for tapArea \n tap tapArea \n wait for CollectionsRewardsPopup/claimButton \n expect cardSlots0/newTag");
        EXPECT_EQ(IsShown("cardSlots1/starsWon"), isAnswered) << "else only the new one is known";
        Tap("CollectionsRewardsPopup/claimButton");
        EXPECT_TRUE(HasTheBackendsAlbum());
        Restart();
        OpenAlbum();
        EXPECT_FALSE(IsShown("tapArea"));
        Restart();
    }
}

TEST_F(CollectionsTest, TheBackendDrawsAtTheRatesThatAreShown) {
    for (const Ptr<ChestPayoutVO>& chest : GameEngine::GetVOList<ChestPayoutVO>()) {
        const auto shares = chest->RarityPercentages();
        EXPECT_NEAR(std::accumulate(shares.begin(), shares.end(), 0.0), 1, 1e-5) << chest->Id;
    }
    ChestPayoutVO big = *GameEngine::GetVO<ChestPayoutVO>("CardChest4");
    big.CardsAwarded = 2000;
    AddRows(JsonValue::Object({{"ChestPayout", JsonValue::Array({JsonValueOf(big)})}}).ToText());
    backend.Command("give CardChest4 1");
    Refresh();

    CollectionsEvent::Cards cards;
    GameEngine::AddEventListener(CollectionsEvents::CardsCollected,
                                 {Season().Get(), [&](const Ptr<IGameEvent>& event) { cards = Cast<CollectionsEvent>(event)->NewCards; }});
    Manager()->OpenChest(Season(), "CardChest4");
    ASSERT_TRUE(StepUntil([&] { return !cards.IsEmpty(); }));
    for (int rarity = 1; rarity <= 5; ++rarity)
        EXPECT_NEAR(cards.Count([&](const auto& card) { return card->Rarity == rarity; }) / 2000.0, big.RarityPercentages()[rarity - 1],
                    0.03);
}

TEST_F(CollectionsTest, AChestHoldsNoCardTwiceEvenWhileOneBookIsOpen) {
    SkipTo(Manager()->GetCardCollectionSeasonTO("SweetShop")->EndDateTime(), -5);
    backend.Command("give MiniChest3 20");
    Refresh();
    int opened = 0;
    GameEngine::AddEventListener(CollectionsEvents::CardsCollected,
                                 {Season("SweetShop").Get(), [&](const Ptr<IGameEvent>& event) {
                                      CollectionsEvent::Cards cards = Cast<CollectionsEvent>(event)->NewCards;
                                      cards.AddRange(Cast<CollectionsEvent>(event)->OwnedCards);
                                      for (const auto& card : cards)
                                          EXPECT_EQ(cards.Count([&](const auto& each) { return each == card; }), 1) << card->Id;
                                      ++opened;
                                  }});
    for (int i = 1; i <= 20; ++i) {
        Manager()->OpenChest(Season("SweetShop"), "MiniChest3");
        ASSERT_TRUE(StepUntil([&] { return opened == i; }));
    }
}

TEST_F(CollectionsTest, StarsBuyAChestThatOpensAtOnceAlsoOnAPhoneWhoseClockIsSlow) {
    WallClock::Advance(TimeSpan::FromMinutes(-5));
    backend.Command("clock +5m");
    const std::int64_t before = Coins();
    OpenAlbum({"give Star 150"});
    Play("tap openFoldoutButton \n wait 1s \n expect GrandTourSellsCardChest5/claimTooltip \n expect timerTextField");
    EXPECT_FALSE(IsShown("GrandTourSellsCardChest6/claimButton"));
    EXPECT_FALSE(IsOn("settingsButton"));

    Play("tap GrandTourSellsCardChest5/claimButton \n wait 2s \n expect openFoldoutButton/count 50 \n expect claimChestButton/count 1");
    EXPECT_TRUE(IsOn("settingsButton"));
    EXPECT_TRUE(IsOn("claimChestButton"));
    EXPECT_GT(Coins(), before);

    Manager()->ExchangeStars("GrandTourSellsCardChest6", Season());
    StepSeconds(3);
    EXPECT_EQ(Season()->Stars(), 50) << "too dear";
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(HasTheBackendsAlbum());
}

TEST_F(CollectionsTest, ABooksCoinsWaitForTheSceneAndFlyWhenTheAlbumCloses) {
    const std::int64_t before = Coins();
    OpenAlbum({"cards GrandTour 4", "cards GrandTour 3 claimed"});
    Tap("zoneTiles3/claimTag");
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner()) << "the pages are still being made";
    EXPECT_TRUE(StepUntil([] { return IsShown("DunesPage"); }, 1)) << "and hurry now";
    Press("DunesPage/claimButton");
    Play("wait for GrandTourAlbum/closeButton");
    EXPECT_EQ(SceneShows(), "Unlocked04");
    EXPECT_EQ(ShownCoins(), before);

    Play("tap GrandTourAlbum/closeButton \n wait 5s");
    EXPECT_EQ(ShownCoins(), before + CoinsOf<CardCollectionBookVO>("Dunes"));
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
    for (const char* asset : {"GrandTourAlbum", "ReefPage", "CollectionsZoneView"})
        EXPECT_FALSE(GameEngine::AssetsManager()->IsBundleLoaded(GameEngine::GetVO<IAssetManifestVO>(asset)->BundleId())) << asset;
}

TEST_F(CollectionsTest, WhatIsNotEarnedIsRefused) {
    const auto book = [](const char* id) { return GameEngine::GetVO<CardCollectionBookVO>(id); };
    backend.Command("cards GrandTour 1 claimed");
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { Manager()->ClaimBookReward(Season(), book("Reef")); }, "this book is not due"},
        {[&] { Manager()->ClaimBookReward(Season(), book("Safari")); }, "this book is not due"},
        {[] { Manager()->ClaimSeasonReward(Season()); }, "this season is not due"},
        {[] { Manager()->OpenChest(Season(), "CardChest1"); }, "no such chest"},
        {[] { Manager()->PrestigeActiveSeason(Season()); }, "cannot be started anew"}};
    for (const auto& [ask, reason] : cases) {
        Refresh();
        ask();
        ExpectRefusal(reason);
    }
}

TEST_F(CollectionsTest, AMiniCollectionOpensItsBooksInStagesAndClosesWithEach) {
    SkipTo(Manager()->GetCardCollectionSeasonTO("SweetShop")->EndDateTime(), -5);
    backend.Command("give MiniChest1 1");
    Refresh();
    OpenAlbum({}, "SweetShop");
    Play("expect countdownTimer/caption Next book in");
    EXPECT_TRUE(IsShown("zoneTiles2/lock"));
    Play("tap zoneTiles1 \n wait for OrchardPage/cullingTransform");
    EXPECT_EQ(ScriptPlayer::FindShown("CollectionsZoneView")->Get<CollectionsZoneContainerView>()->Zones().Count(), 2);
    Step(2);
    EXPECT_FALSE(IsShown("CandyPage/zoneItems0")) << "it is off the screen";
    EXPECT_TRUE(Manager()->PossibleEconomyItemsPerBetLevel(1, false, true).Contains("MiniChest1"));
    EXPECT_FALSE(Manager()->PossibleEconomyItemsPerBetLevel(1, false, false).Contains("MiniChest1"));
    EXPECT_TRUE(Manager()->PossibleEconomyItemsPerBetLevel(1, true, true).IsEmpty());

    Play("tap CollectionsZoneView/closeButton \n wait 300ms \n expect claimChestButton/open \n tap openFoldoutButton");
    SkipTo(Season("SweetShop")->CollectionTO().ActiveTimeline()->EndDateTime(), 3);
    Play("wait 5s");
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsOn("settingsButton"));
    EXPECT_TRUE(Manager()->NeedsRefresh());
    EXPECT_FALSE(Manager()->IsRewardedByActiveSeason("MiniChest1"));
    const auto tile = MenuTiles::GetTileInfoForMenu(Create<MenuTileConfigTO>(MenuTileConfigTO{.Id = "Collections", .Name = "SweetShop"}));
    EXPECT_EQ(tile->messages.Find(std::mem_fn(&TileMessageInfo::IsActive)).MessageLocKey, "CollectionsStartsIn");

    backend.Command("clock +1h");
    Refresh();
    OpenAlbum({}, "SweetShop");
    EXPECT_FALSE(IsShown("zoneTiles2/lock"));
    EXPECT_TRUE(IsShown("zoneTiles3/lock"));

    SkipTo(Season("SweetShop")->CollectionTO().ActiveTimeline()->EndDateTime(), 3);
    backend.Command("clock +1h");
    Restart();
    Play("wait 1s \n drag scrollView -800 0 \n wait 1s \n expect SweetShopTile/caption Ends in");
}

TEST_F(CollectionsTest, AnAlbumStaysOpenWhenAnotherOneEnds) {
    Refresh();
    OpenAlbum();
    SkipTo(Manager()->GetCardCollectionSeasonTO("SweetShop")->EndDateTime(), 3);
    Play("wait 5s \n expect GrandTourAlbum");
}

TEST_F(CollectionsTest, TheTileOfASmallAlbumCountsItsChestsBeforeItIsOpened) {
    SkipTo(Manager()->GetCardCollectionSeasonTO("SweetShop")->EndDateTime(), -5);
    for (const char* command : {"give CardChest1 3", "give MiniChest1 2"}) backend.Command(command);
    Restart();
    Play("wait 1s \n drag scrollView -800 0 \n wait 1s \n expect SweetShopTile/badge/notification/label 2 \n expect SweetShopTile/caption "
         "Next book in");
}

TEST_F(CollectionsTest, TheAlbumKnowsWhatCameWhileTheGameWasInTheBackground) {
    Refresh();
    Device::SetPaused(true), Step();
    backend.Command("give CardChest1 3");
    Device::SetPaused(false), StepSeconds(2);
    OpenAlbum();
    EXPECT_EQ(Season()->Chests(), 3);
}

TEST_F(CollectionsTest, TheAlbumKnowsWhatHisOtherDeviceHasFound) {
    Refresh();
    backend.Command("give CardChest1 3");
    Stats()->RequestFetchStateIfInLobby(), StepSeconds(1);
    EXPECT_EQ(CollectionsManager::Current()->ThingsToCollect("GrandTour"), 3);
    OpenAlbum();
    EXPECT_EQ(Season()->Chests(), 3);
}

TEST_F(CollectionsTest, TheTileCountsAFullBookUntilItsPrizeIsClaimed) {
    const auto isCounted = [] { return IsShown("SweetShopTile/badge/notification"); };
    SkipTo(Manager()->GetCardCollectionSeasonTO("SweetShop")->EndDateTime(), -5);
    backend.Command("cards SweetShop 1");
    Restart();
    Play("wait 1s \n drag scrollView -800 0 \n wait 1s \n expect SweetShopTile/badge/notification/label 1");
    Refresh();
    EXPECT_TRUE(isCounted()) << "also by the album's own count";
    const auto season = Season("SweetShop");
    Manager()->ClaimBookReward(season, GameEngine::GetVO<CardCollectionBookVO>(season->CollectionTO().CollectionBookList[0]));
    StepSeconds(3);
    EXPECT_TRUE(IsShown("SweetShopTile"));
    EXPECT_FALSE(isCounted());
}

TEST_F(CollectionsTest, WhoRunsOutOfCoinsIsLedToTheBookThatHeHasFilled) {
    SetSetting("LowCoinsThreashold", 0); // otherwise the piggy bank's offer would come first
    backend.Command("cards GrandTour 1");
    Restart();
    SetCoins(1);
    Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s \n tap LowCoinsPopup/lobbyButton \n wait lobby");
    const Ref<SceneObject> face = ScriptPlayer::FindShown("collectionsButton/face");
    const float place = face->AnchoredPosition().y;
    EXPECT_TRUE(StepUntil([&] { return std::abs(face->AnchoredPosition().y - place) > 10; }, 3)) << "it hops";

    Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s \n tap LowCoinsPopup/LobbyBarCollections \n wait for zoneTiles0 \n "
         "wait 1s \n tap zoneTiles0 \n wait for ReefPage/claimButton \n wait 1s \n tap ReefPage/claimButton \n wait 10s");
    EXPECT_EQ(Coins(), 1 + CoinsOf<CardCollectionBookVO>("Reef"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(CollectionsTest, TheNextAlbumClosesThisOneAndStartsWithItsStarsButWithoutCards) {
    OpenAlbum({"cards GrandTour 2", "give Star 9"});
    SkipTo(Season()->CollectionTO().EndDateTime(), 3);
    Play("wait 5s");
    EXPECT_TRUE(IsUsable());
    OpenAlbum({}, "TimeMachine");
    Play("expect zoneTiles0/progressBar/label 0/8 \n expect openFoldoutButton/count 9");
}

TEST_F(CollectionsTest, WhatReachesTheBackendAfterASeasonsEndChangesNothing) {
    for (const char* command : {"give CardChest1 1", "give Star 150"}) backend.Command(command);
    Refresh();
    const auto ended = Season();
    SkipTo(ended->CollectionTO().EndDateTime(), -1);
    Manager()->OpenChest(ended, "CardChest1");
    StepSeconds(1);
    Manager()->ExchangeStars("GrandTourSellsCardChest3", ended);
    StepSeconds(1);
    const auto next = Manager()->GetCardCollectionSeason("TimeMachine");
    ASSERT_TRUE(next);
    EXPECT_EQ(Format("{0} {1}", next->Chests(), next->Stars()), "1 150");
    Manager()->PrestigeActiveSeason(ended);
    ASSERT_TRUE(StepUntil([] { return !Manager() || !Manager()->IsInitialized(); }));
    AwaitStart();
    EXPECT_TRUE(IsUsable());
}

TEST_F(CollectionsTest, ADoubleTapClosesThePageAndATapAfterALookTheAlbumBelow) {
    const auto isOpen = [] { return IsShown("GrandTourAlbum/closeButton"); };
    const auto tapAt = [](Vec2 place) { Input::PressPointer(place), Step(2), Input::ReleasePointer(place), Step(); };
    OpenAlbum();
    Press("zoneTiles9");
    Play("wait for CollectionsZoneView/closeButton \n wait 1s");
    tapAt(ScriptPlayer::PlaceOf("CollectionsZoneView/closeButton"));
    const Vec2 cross = ScriptPlayer::PlaceOf("GrandTourAlbum/closeButton");
    StepSeconds(0.1), tapAt(cross);
    EXPECT_TRUE(isOpen());
    StepSeconds(0.2), tapAt(cross);
    EXPECT_TRUE(StepUntil([&] { return !isOpen(); }, 1));
}

TEST_F(CollectionsTest, AnAnnouncementNamesThePrizeAndTheProfileCountsChests) {
    backend.Command("give CardChest3 7");
    backend.Command(R"(news cards {"PopupAssetId": "CollectionsNewsPopup", "PrimaryAction": "Collections", "ContextId": "GrandTour"})");
    Restart();
    Play("wait for cta \n expect prize/label " + FormatCount(CoinsOf<CardCollectionSeasonVO>("GrandTour")));
    Press("cta");
    Press("GrandTourAlbum/closeButton");
    Stats()->PlayerStatsTO()->IsProfileSet = 1;
    Home()->OpenPlayerProfile();
    Play("wait 2s \n expect chestTextFields2 7");
}

TEST(StarBarTest, HasEqualPartsBetweenThePrices) {
    for (const auto& [stars, progress] : {std::pair(40, 0.f), {100, 0.f}, {175, 0.25f}, {300, 0.6f}, {600, 1.f}})
        EXPECT_FLOAT_EQ(CollectionButtons::ProgressOf({100, 250, 500}, stars), progress) << stars;
    EXPECT_EQ(CollectionButtons::ProgressOf({100}, 100), 1);
}

TEST(ChestOddsTest, AreExactForAHandOfCardsAndForAWholeAlbum) {
    const auto odds = CollectionsChestTooltip::HypergeometricDistribution;
    EXPECT_DOUBLE_EQ(odds(52, 4, 5, 2), 6. * 17'296 / 2'598'960); // the chance that five cards have two of the four aces
    EXPECT_DOUBLE_EQ(odds(400, 1, 200, 1), 0.5);
}

}
}
