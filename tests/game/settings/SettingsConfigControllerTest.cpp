/*
 * Checks how the settings controller turns texts from the configuration into numbers, lists, maps
 * and rows, and what it does when a text is missing or malformed. Each test writes its settings
 * first and then reads them through a named getter or through Get with a kind, as the kind decides
 * about parsing, errors and caching. Answers that depend on the player come from a scripted
 * service that the fixture registers.
 */
#include "game/settings/SettingsConfigController.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/piggybank/PiggyBankSettings.h"
#include "game/features/tournaments/TournamentsSettings.h"
#include "game/machines/wilds/MooseBucks/MooseBucksSettings.h"
#include "game/settings/SettingsCatalogue.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::Pair;

struct ScriptedSettingsPlayer : Object, ISettingsPlayer {
    // One flag answers both this and HasInvitationalNumber, so a test cannot make them disagree.
    bool IsInvitational() const override { return isInvitational; }
    bool IsHighRoller() const override { return isHighRoller; }
    bool HasInvitationalNumber() const override { return isInvitational; }
    std::string VIPSupportURL() const override { return "vip"; }
    void Destroy() override {}

    bool isInvitational = false, isHighRoller = false;
};

class SettingsConfigControllerTest : public FrameworkTest {
public:
    // The members' initialisers run before this body, so `player` already exists here.
    SettingsConfigControllerTest() { GameEngine::RegisterService<ISettingsPlayer>(player); }

    Ref<SettingsConfigController> settings = GameEngine::GetConfigController<SettingsConfigController>();
    Ptr<ScriptedSettingsPlayer> player = Create<ScriptedSettingsPlayer>();
};

TEST_F(SettingsConfigControllerTest, EveryGetterAnswersOverTheCookedConfiguration) {
    // A key known to be absent must be reported first. Otherwise the empty list below could come
    // from a check that finds nothing.
    EXPECT_TRUE(SettingsCatalogue::MissingKeys(*settings).Contains("PuzzlePointId"));
    UseCookedContent(false);
    EXPECT_THAT(SettingsCatalogue::MissingKeys(*settings), ElementsAre());
    for (const SettingsCatalogue::Line& line : SettingsCatalogue::Lines()) {
        // A key may be present and its value still unreadable, so each getter is also called once.
        EXPECT_NO_THROW(line.read(*settings, line.getter)) << line.getter;
    }
}

TEST_F(SettingsConfigControllerTest, OnlyAFewSettingsMayBeMissing) {
    // A required setting throws and names its key, while the optional ones have defaults. A
    // default stands only for a missing value: the unreadable "half" gives 0 and an error, not the
    // default of 1.
    EXPECT_THAT([&] { settings->XPId(); }, testing::ThrowsMessage<std::exception>(testing::HasSubstr("[XPId]")));
    EXPECT_EQ(settings->HolidayEventPointsId(), "HolidayEventPoints");
    EXPECT_EQ(settings->OfferDisplayedEventSampleRate(), 1);
    SetSetting("AnalyticsOfferDisplayedSampleRate", "half");
    EXPECT_EQ(settings->OfferDisplayedEventSampleRate(), 0);
    ExpectError("Attempting to convert [half]", 1);
}

TEST_F(SettingsConfigControllerTest, EachKindOfNumberFailsInItsOwnWay) {
    // The same texts go through different kinds. A plain int rejects both the comma and
    // 5000000000, which exceeds 32 bits, and gives 0 with one error each. Others accept "1,200" as
    // 1200, a 64-bit setting holds the five billion, and the strict kind throws.
    SetSettings({{"SDFPS", "1,200"},
                 {"MiniTournamentPollingInterval", "1,200"},
                 {"ChimeraTrailWheelWedgeCount", "1,200"},
                 {"XPCoinsConversion", "1,200"},
                 {"PiggyBankStampCount", "5000000000"},
                 {"LowCoinsThreashold", "5000000000"}});
    EXPECT_EQ(settings->SDFPS() + GameSettings<PiggyBankSettings>().PiggyBankStampCount(), 0);
    ExpectError("Attempting to convert", 2);
    EXPECT_EQ(GameSettings<TournamentsSettings>().MiniTournamentPollingInterval(), 1200);
    EXPECT_EQ(settings->XPCoinsConversion(), 1200);
    EXPECT_EQ(settings->LowCoinsThreashold(), 5'000'000'000);
    EXPECT_THROW(settings->Get<SettingKind::StrictInt>("ChimeraTrailWheelWedgeCount"), std::invalid_argument);
}

TEST_F(SettingsConfigControllerTest, SharedMachineCodeFindsAKeyByItsGettersName) {
    // The getter's name, title plus HyperSpinInfoDic, leads to a key that is spelled differently.
    // Pairs are split at `&` and `~`: a repeated 5 stays as a second pair and the extra `x` is
    // ignored. In the other text, the 2 has no partner, so it can be read as text but not as
    // pairs.
    SetSettings({{"MooseBucksHyperBonusInfoStr", "5~10&5~18~x"}, {"ZanyCoinHyperBonusSpinInfoStr", "1~100&2"}});
    const auto offersOf = [&](const std::string& title) { return settings->Get<SettingKind::BonusPairs>(title + "HyperSpinInfoDic"); };
    EXPECT_THAT(offersOf("MooseBucks"), ElementsAre(Pair(5, 10), Pair(5, 18)));
    EXPECT_EQ(settings->GetText("ZanyCoinHyperSpinInfoStr"), "1~100&2");
    EXPECT_ANY_THROW(offersOf("ZanyCoin"));
    EXPECT_FALSE(settings->Has("BrightCaratFreeGameConfigId"));
}

// Each machine's namespace has its own `GameSettings()`.
TEST_F(SettingsConfigControllerTest, AMachineReadsItsOwnSettingsAsItReadsAllOthers) {
    // One key belongs to the machine and one to the whole game, and both must be found through the
    // machine's own accessor.
    SetSettings({{"MooseBucksHyperBonusInfoStr", "5~10"}, {"XPId", "Stars"}});
    EXPECT_THAT(MooseBucks::GameSettings().MooseBucksHyperSpinInfoDic(), ElementsAre(Pair(5, 10)));
    EXPECT_EQ(MooseBucks::GameSettings().XPId(), "Stars");
}

TEST_F(SettingsConfigControllerTest, CachedListsOutliveANewConfiguration) {
    // The first values decide what is cached. The empty colour list is kept for good, so "red"
    // never shows. An empty currency list and a zero interval are not kept, but the next values
    // are: `x,y` and 6 then survive the third configuration. The models are read anew and follow
    // the change from `a` to `b`.
    SetSettings({{"ClansLogoColors", ""}, {"CollectionChestCurrencyIds", ""}, {"SDModels", "a"}, {"GiftingHourInterval", "0"}});
    const auto read = [&] {
        return Format("{0}|{1}|{2}|{3}", Text::Join(GameSettings<ClansSettings>().ClansLogoColorsList(), ","),
                      Text::Join(settings->CollectionChestCurrencyList(), ","), Text::Join(settings->SDModels(), ","),
                      settings->GiftingTimeSpanInterval().Hours());
    };
    EXPECT_EQ(read(), "||a|0");
    SetSettings({{"ClansLogoColors", "red"}, {"CollectionChestCurrencyIds", "x&&y"}, {"SDModels", "b"}, {"GiftingHourInterval", "6"}});
    EXPECT_EQ(read(), "|x,y|b|6");
    SetSettings({{"CollectionChestCurrencyIds", ""}, {"GiftingHourInterval", "12"}});
    EXPECT_EQ(read(), "|x,y|b|6");
}

TEST_F(SettingsConfigControllerTest, AFailedReadLeavesAPartOfSomeListsAndNothingOfOthers) {
    // 70000 does not fit a short. That kind caches its list before filling it, so the 3 read so
    // far remains and the second read returns it without an error. The other kind caches only a
    // complete list: the empty part makes it throw and leaves nothing behind, so the corrected
    // text is read in full.
    SetSettings({{"LockedReels", "3&70000&5"}, {"FlashTimes", "3&&5"}});
    const auto reels = [&] { return settings->Get<SettingKind::Shorts::CachedAtOnce>("LockedReels"); };
    const auto times = [&] { return settings->Get<SettingKind::StrictIntsByPlace::Cached>("FlashTimes"); };
    EXPECT_THROW(reels(), std::invalid_argument);
    EXPECT_THAT(reels(), ElementsAre(3));
    EXPECT_THROW(times(), std::invalid_argument);
    SetSetting("FlashTimes", "3&4&5");
    EXPECT_THAT(times(), ElementsAre(3, 4, 5));
}

TEST_F(SettingsConfigControllerTest, AMapMayBeSortedByItsKeys) {
    // Written with key 9 first, so the order 50, 90 can only come from sorting by key.
    SetSetting("Cashpots", "9~90&5~50");
    EXPECT_THAT(settings->Get<SettingKind::RisingLongsByInt>("Cashpots").Values(), ElementsAre(50, 90));
}

TEST_F(SettingsConfigControllerTest, BetLevelsUnlockByRoom) {
    const auto ask = [&](int betLevel) {
        // Starts at a value that is never expected, so a 0 in the result proves that the call
        // wrote it.
        std::int64_t level = -1;
        const bool isOpen = settings->IsBetLevelUnlocked(5, betLevel, level);
        return std::pair(isOpen, level);
    };
    player->isInvitational = true;
    EXPECT_THAT(ask(99), Pair(true, 0));
    player->isInvitational = false;
    // The player has level 5 and bet levels count from 0. Bet level 1 needs 5 and is open, while 2
    // needs 10 and is closed, with the 10 reported. Bet level 3 lies past the list and is closed
    // with 0, and a negative one throws. For a high roller the empty list closes nothing.
    SetSettings({{"BetLevelUnlockLevels", "1&5&10"}, {"HighRollerBetLevelUnlockLevels", ""}});
    EXPECT_THAT(ask(1), Pair(true, 0));
    EXPECT_THAT(ask(2), Pair(false, 10));
    EXPECT_THAT(ask(3), Pair(false, 0));
    EXPECT_ANY_THROW(ask(-1));
    player->isHighRoller = true;
    EXPECT_THAT(ask(3), Pair(true, 0));
}

TEST_F(SettingsConfigControllerTest, BlackjackTablesHaveTheirOwnBetsAndLevels) {
    SetSettings({{"BlackjackMinBetsStr", "10&50"}, {"BlackjackCIVTMinBetsStr", "5"}, {"BlackjackBetLevelUnlockLevels", "1&10"}});
    EXPECT_THAT(settings->BlackjackMinBetsList(false), ElementsAre(10, 50));
    EXPECT_THAT(settings->BlackjackMinBetsList(true), ElementsAre(5));
    std::int64_t level = 0;
    // Unlike the slots' check, this one reports the required level for an open bet too, here 1.
    // Bet 1 needs level 10 and stays closed at 5. An index past the list throws instead of
    // counting as closed.
    EXPECT_TRUE(settings->IsBlackjackBetLevelUnlocked(5, 0, level) && level == 1);
    EXPECT_FALSE(settings->IsBlackjackBetLevelUnlocked(5, 1, level));
    EXPECT_ANY_THROW(settings->IsBlackjackBetLevelUnlocked(5, 2, level));
}

TEST_F(SettingsConfigControllerTest, SupportGoesToTheMostPersonalAddress) {
    SetSettings({{"CustomerSupportURL", "common"}, {"InvitationalUserCustomerSupportURL", "invited"}});
    // The player's own address comes before the common one, and the argument false skips it. An
    // invitation outranks both.
    EXPECT_EQ(SettingsConfigController::TryGetCustomerSupportURL(), "vip");
    EXPECT_EQ(SettingsConfigController::TryGetCustomerSupportURL(false), "common");
    player->isInvitational = true;
    EXPECT_EQ(SettingsConfigController::TryGetCustomerSupportURL(), "invited");
}

TEST_F(SettingsConfigControllerTest, ASuffixWithoutItsRowFallsBack) {
    // The value of Theme is appended after an underscore, so Sky is read from `Sky_Winter`. Sea
    // has no such row and falls back to its plain one, which is logged.
    SetSettings({{"Theme", "Winter"}, {"Sky", "blue"}, {"Sky_Winter", "white"}, {"Sea", "green"}});
    EXPECT_EQ(settings->GetSettingsSuffixVO("Sky", "Theme")->Value, "white");
    EXPECT_EQ(settings->GetSettingsSuffixVO("Sea", "Theme")->Value, "green");
    EXPECT_TRUE(WasLogged("failed to find Sea_Winter. Attempting Sea as a fallback."));
}

TEST_F(SettingsConfigControllerTest, ListsOfRowsKeepThePlacesOfUnknownIds) {
    AddRows(R"({"EconomyItems": [{"Id": "Gems"}]})");
    SetSetting("JourneyEconomyItemIds", "Ore&Gems");
    // `none` is a null pointer: the unknown Ore leaves a null at its place, so Gems stays at index
    // 1.
    const Ptr<EconomyItemVO> gems = GameEngine::GetVO<EconomyItemVO>("Gems"), none;
    EXPECT_THAT(settings->JourneyEconomyItemArray(), ElementsAre(none, gems));
}

}
}
