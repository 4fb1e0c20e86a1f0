#include "game/settings/SettingsConfigController.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "game/settings/SettingsCatalogue.h"
#include "tests/support/FrameworkTest.h"

#include <bit>

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::Pair;

ENUM(SettingsTestJackpot, Mini, Major)

struct ScriptedSettingsPlayer : Object, ISettingsPlayer {
    bool IsInvitational() const override { return isInvitational; }
    bool IsHighRoller() const override { return isHighRoller; }
    bool HasInvitationalNumber() const override { return isInvitational; }
    std::string VIPSupportURL() const override { return "vip"; }
    void Destroy() override {}

    bool isInvitational = false, isHighRoller = false;
};

// Any getter. There are thousands, so the compiler gets a function only for each kind of result.
struct AnyGetter {
    using Plain = void (SettingsConfigController::*)() const;

    template <class Result> AnyGetter(const char* kind, const char* key, Result (SettingsConfigController::*getter)() const)
        : kind(kind), key(key), getter(std::bit_cast<Plain>(getter)), read([](const SettingsConfigController& all, Plain getter) {
              (all.*std::bit_cast<Result (SettingsConfigController::*)() const>(getter))();
          }) {}

    std::string_view kind;
    const char* key;
    Plain getter;
    void (*read)(const SettingsConfigController& all, Plain getter);
};

class SettingsConfigControllerTest : public FrameworkTest {
public:
    SettingsConfigControllerTest() { GameEngine::RegisterService<ISettingsPlayer>(player); }

    Ref<SettingsConfigController> settings = GameEngine::GetConfigController<SettingsConfigController>();
    Ptr<ScriptedSettingsPlayer> player = Create<ScriptedSettingsPlayer>();
};

TEST_F(SettingsConfigControllerTest, EveryGetterAnswersOverTheCookedConfiguration) {
    EXPECT_TRUE(SettingsCatalogue::MissingKeys(*settings).Contains("PuzzlePointId"));
    UseCookedContent(false);
    EXPECT_THAT(SettingsCatalogue::MissingKeys(*settings), ElementsAre());

    // Lists with one piece for each place have no empty form, so they are read once their machine has given them a value.
    const auto isUnset = [&](std::string_view kind, const char* key) {
        return kind.find("ByPlace") != kind.npos && settings->GetText(key).empty();
    };
    static const AnyGetter Getters[] = {
#define SETTING_AT(Kind, Name, Key, ...) {#Kind, #Key, &SettingsConfigController::Name},
#define OPTIONAL_SETTING SETTING_AT
#define SYMBOLS_SETTING(Name, Key)
#include "game/settings/Catalogue.def"
    };
    for (const auto& [kind, key, getter, read] : Getters) {
        if (isUnset(kind, key)) continue;
        EXPECT_NO_THROW(read(*settings, getter)) << key;
    }
}

TEST_F(SettingsConfigControllerTest, OnlyAFewSettingsMayBeMissing) {
    EXPECT_THAT([&] { settings->XPId(); }, testing::ThrowsMessage<std::exception>(testing::HasSubstr("[XPId]")));
    EXPECT_EQ(settings->HolidayEventPointsId(), "HolidayEventPoints");
    EXPECT_EQ(settings->OfferDisplayedEventSampleRate(), 1);
    SetSetting("AnalyticsOfferDisplayedSampleRate", "half");
    EXPECT_EQ(settings->OfferDisplayedEventSampleRate(), 0);
    ExpectError("Attempting to convert [half]", 1);
}

TEST_F(SettingsConfigControllerTest, EachKindOfNumberFailsInItsOwnWay) {
    SetSettings({{"SDFPS", "1,200"},
                 {"MiniTournamentPollingInterval", "1,200"},
                 {"ChimeraTrailWheelWedgeCount", "1,200"},
                 {"XPCoinsConversion", "1,200"},
                 {"PiggyBankStampCount", "5000000000"},
                 {"LowCoinsThreashold", "5000000000"}});
    EXPECT_EQ(settings->SDFPS() + settings->PiggyBankStampCount(), 0);
    ExpectError("Attempting to convert", 2);
    EXPECT_EQ(settings->MiniTournamentPollingInterval(), 1200);
    EXPECT_EQ(settings->XPCoinsConversion(), 1200);
    EXPECT_EQ(settings->LowCoinsThreashold(), 5'000'000'000);
    EXPECT_THROW(settings->ChimeraTrailWheelWedgeCount(), std::invalid_argument);
}

TEST_F(SettingsConfigControllerTest, SharedMachineCodeFindsAKeyByItsGettersName) {
    SetSettings({{"MooseBucksHyperBonusInfoStr", "5~10&5~18~x"}, {"ZanyCoinHyperBonusSpinInfoStr", "1~100&2"}});
    EXPECT_THAT(settings->MooseBucksHyperSpinInfoDic(), ElementsAre(Pair(5, 10), Pair(5, 18)));
    EXPECT_EQ(settings->Get<SettingKind::BonusPairs>("MooseBucksHyperSpinInfoDic"), settings->MooseBucksHyperSpinInfoDic());
    EXPECT_EQ(settings->GetText("ZanyCoinHyperSpinInfoStr"), "1~100&2");
    EXPECT_ANY_THROW(settings->ZanyCoinHyperSpinInfoDic());
    EXPECT_FALSE(settings->Has("BrightCaratFreeGameConfigId"));
}

TEST_F(SettingsConfigControllerTest, CachedListsOutliveANewConfiguration) {
    SetSettings({{"ClansLogoColors", ""}, {"CollectionChestCurrencyIds", ""}, {"SDModels", "a"}, {"GiftingHourInterval", "0"}});
    const auto read = [&] {
        return Format("{0}|{1}|{2}|{3}", Text::Join(settings->ClansLogoColorsList(), ","),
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
    SetSettings({{"WyrmHoardLockedReelsStr", "3&70000&5"}, {"SkyTalonBGFlashTimeMS", "3&&5"}});
    EXPECT_THROW(settings->WyrmHoardLockedReels(), std::invalid_argument);
    EXPECT_THAT(settings->WyrmHoardLockedReels(), ElementsAre(3));
    EXPECT_THROW(settings->SkyTalonBGFlashTimeMSArray(), std::invalid_argument);
    SetSetting("SkyTalonBGFlashTimeMS", "3&4&5");
    EXPECT_THAT(settings->SkyTalonBGFlashTimeMSArray(), ElementsAre(3, 4, 5));
}

TEST_F(SettingsConfigControllerTest, BetLevelsUnlockByRoom) {
    const auto ask = [&](int betLevel) {
        std::int64_t level = -1;
        const bool isOpen = settings->IsBetLevelUnlocked(5, betLevel, level);
        return std::pair(isOpen, level);
    };
    player->isInvitational = true;
    EXPECT_THAT(ask(99), Pair(true, 0));
    player->isInvitational = false;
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
    EXPECT_TRUE(settings->IsBlackjackBetLevelUnlocked(5, 0, level) && level == 1);
    EXPECT_FALSE(settings->IsBlackjackBetLevelUnlocked(5, 1, level));
    EXPECT_ANY_THROW(settings->IsBlackjackBetLevelUnlocked(5, 2, level));
}

TEST_F(SettingsConfigControllerTest, SupportGoesToTheMostPersonalAddress) {
    SetSettings({{"CustomerSupportURL", "common"}, {"InvitationalUserCustomerSupportURL", "invited"}});
    EXPECT_EQ(SettingsConfigController::TryGetCustomerSupportURL(), "vip");
    EXPECT_EQ(SettingsConfigController::TryGetCustomerSupportURL(false), "common");
    player->isInvitational = true;
    EXPECT_EQ(SettingsConfigController::TryGetCustomerSupportURL(), "invited");
}

TEST_F(SettingsConfigControllerTest, ASuffixWithoutItsRowFallsBack) {
    SetSettings({{"Theme", "Winter"}, {"Sky", "blue"}, {"Sky_Winter", "white"}, {"Sea", "green"}});
    EXPECT_EQ(settings->GetSettingsSuffixVO("Sky", "Theme")->Value, "white");
    EXPECT_EQ(settings->GetSettingsSuffixVO("Sea", "Theme")->Value, "green");
    EXPECT_TRUE(WasLogged("failed to find Sea_Winter. Attempting Sea as a fallback."));
}

TEST_F(SettingsConfigControllerTest, MachinesComputeMapsAndSizes) {
    SetSettings(SettingsCatalogue::Seeds());
    SetSettings({{"CauldronCoinsCashpotsValues", "9~90&5~50"},
                 {"MirrorGardenDoubleSymbols", "Rose~Roses"},
                 {"EruptionIsleTwoThreeBlockSize", "2.5&3"},
                 {"KittyCrownWildSymbolId", "W"},
                 {"KittyCrownScatterSymbolId", "S"},
                 {"KittyCrownFishSymbolId", "F"},
                 {"KittyCrownMoonLandingSoundId", "moon"},
                 {"EmberTripleMaxExcludeProgressiveFromLauncherStr", "Major&mini&&Major"}});
    EXPECT_THAT(settings->CauldronCoinsCashpotsValuesDic().Values(), ElementsAre(50, 90));
    EXPECT_EQ(settings->GetMirrorGardenDoubleSymbolsId("Rose") + settings->GetMirrorGardenDoubleSymbolsId("Lily"), "RosesLily");
    EXPECT_EQ(settings->GetEruptionIsleBlockSize("TwoXThree"), (Vec2{2.5f, 3}));
    EXPECT_EQ(settings->GetEruptionIsleBlockSize("twoxthree"), Vec2{});
    EXPECT_EQ(settings->KittyCrownLandingSoundDict()["S"], "moon");
    EXPECT_THAT([&] { settings->MoonLampMaxLandingSoundsDic(); },
                testing::ThrowsMessage<std::exception>(testing::HasSubstr("given twice")));
    EXPECT_THAT(settings->EmberTripleMaxExcludeProgressiveFromLauncherList<SettingsTestJackpot>(),
                ElementsAre(SettingsTestJackpot::Major, SettingsTestJackpot::Major));
}

TEST_F(SettingsConfigControllerTest, ListsOfRowsKeepThePlacesOfUnknownIds) {
    AddRows(R"({"EconomyItems": [{"Id": "Gems"}]})");
    SetSettings({{"JourneyEconomyItemIds", "Ore&Gems"}, {"ApeIdolJackpotSymbolsArrStr", "Ore&Gems"}, {"TaikoStackRespinModes", "3~5&4~5"}});
    const Ptr<EconomyItemVO> gems = GameEngine::GetVO<EconomyItemVO>("Gems"), none;
    EXPECT_THAT(settings->JourneyEconomyItemArray(), ElementsAre(none, gems));
    EXPECT_THAT(settings->ApeIdolGoldJackpotSymbolsList<EconomyItemVO>(), ElementsAre(none, gems));
    EXPECT_THAT((settings->TaikoStackRespinModeInfoArray<std::pair<int, std::string>>()), ElementsAre(Pair(0, "3~5"), Pair(1, "4~5")));
}

}
}
