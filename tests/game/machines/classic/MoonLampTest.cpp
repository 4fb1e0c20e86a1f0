#include "engine/core/text/Parse.h"
#include "game/machines/classic/MoonLampMax/MoonLampMax.h"
#include "game/machines/classic/MoonLampMax/MoonLampMaxSettings.h"
#include "game/slots/blocks/RisingScale.h"
#include "tests/support/Celebration.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct MoonLampTest : MachineFixture {
    static Ptr<const CascadeSlotDataSTO> Record() { return Machine()->Data<CascadeSlotDataSTO>(); }
    static std::int64_t Meter() { return Machine()->ResultsRenderer()->WinMeter().Shown(); }
    static std::string TextOf(const char* path) { return AsWritten(Child(path)->Get<Label>()->Text()); }

    static List<Cell> Explosions() {
        List<Cell> cells;
        for (const auto& reel : Machine()->Reels())
            for (const auto& view : reel->CurrentResultSymbols())
                if (view->SymbolId().ends_with("_EX")) cells.Add({reel->ReelNumber(), view->ResultIndex()});
        return cells;
    }

    static List<std::string> RewardLabels() {
        List<std::string> texts;
        for (const auto& label : Machine()->OwnerSceneObject().GetAllInChildren<Label>())
            if (label->OwnerSceneObject().Name() == "rewardText") texts.Add(label->Text());
        return texts;
    }

    void SpinUntilReply(const char* outcome) {
        replies.Clear();
        Ask(outcome);
        Spin();
        PlayUntil([&] { return Machine()->IsResultReceived(); });
    }

    void PlayToNextBurst() {
        PlayUntil([] { return Explosions().IsEmpty(); });
        PlayUntil([] { return !Explosions().IsEmpty(); });
    }
};

TEST_F(MoonLampTest, EveryStepBurstsItsCellsAndIsCountedWhetherItWinsOrNot) {
    for (const auto& [title, explosion] : {std::pair("MoonLamp", "ML_EX"), {"MoonLampMax", "MLM_EX"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        SetTurbo(false);
        SpinUntilReply("winlessMiddle");
        const auto record = Record();
        ASSERT_GE(record->BlowUpLocations.Count(), 3);
        ASSERT_EQ(record->GetResultPayByIndex(0), 0);

        std::int64_t counted = record->GetOriginalPay();
        for (int step = 0; step < record->BlowUpLocations.Count(); ++step) {
            PlayToNextBurst();
            EXPECT_EQ(Explosions(), Rules::CellText::Read(record->BlowUpLocations[step]));
            EXPECT_GE(Meter(), counted);
            EXPECT_LE(Meter(), counted + record->GetAdditionalPayByIndex(step)) << "the next grid is not seen yet";
            EXPECT_FALSE(Machine()->SpinButton()->Interactable());
            StepSeconds(0.2);
            EXPECT_GT(Machine()->GetOffScreenAnimationSceneObject(explosion)->Find("figure")->Scale().x, 1) << "the blast is late";
            counted += record->GetResultPayByIndex(step) + record->GetAdditionalPayByIndex(step);
        }
        PlayUntil([] { return !Machine()->IsHeld(); });
        EXPECT_EQ(Meter(), counted);
        EXPECT_EQ(counted, replies[0].won);
        WaitIdle();
        Play("leave \n wait lobby");
    }
}

TEST_F(MoonLampTest, AGreatGridIsCelebratedAtOnceAndOnlyOnce) {
    Enter("MoonLampMax");
    SpinUntilReply("allRows");
    PlayUntil([&] { return CountOfShower() > 0; });
    const auto record = Record();
    EXPECT_TRUE(Machine()->IsHeld()) << "the cascade isn't over";
    PlayUntil([&] { return CountOfShower() == 0; });
    PlayUntil([&] { return Record() != record || CountOfShower() > 0; });
    EXPECT_EQ(CountOfShower(), 0);
    EXPECT_EQ(Meter(), record->AccumulatedWinnings);
}

TEST_F(MoonLampTest, SmallGridsAreCelebratedAsSoonAsTheirSumIsGreat) {
    Enter("MoonLamp");
    const auto isGreat = [](std::int64_t coins) { return Machine()->ResultsRenderer()->EarnsCoinShower(coins); };
    std::int64_t counted = 0, sum = 0;
    int spins = 0;
    const auto isGreatOnlyTogether = [&] {
        counted = 0;
        sum = Record()->GetOriginalPay();
        for (int step = 0; step < Record()->BlowUpLocations.Count() && !isGreat(sum); ++step) {
            counted = sum + Record()->GetAdditionalPayByIndex(step);
            sum = counted + Record()->GetResultPayByIndex(step);
        }
        return isGreat(sum) && !isGreat(sum - counted);
    };
    do {
        ASSERT_LT(++spins, 100);
        WaitIdle();
        SpinUntilReply("longChain");
    } while (!isGreatOnlyTogether());
    EXPECT_EQ(AwaitCelebration(*this), sum);
    const auto shower = Scene::Root().GetInChildren<BaseCoinShowerViewComponent>();
    EXPECT_GE(Parse::Count(shower->OwnerSceneObject().Find("winningsText")->Get<Label>()->Text()), counted) << "it counts on from WIN";
    EXPECT_TRUE(Machine()->IsHeld()) << "the cascade isn't over";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(MoonLampTest, AFreeSpinWhoseLastGridWinsNothingDoesNotKeepTheNextOneWaiting) {
    Enter("MoonLamp");
    SetTurbo(false);
    Ask("freeGames freeBurst freeBurst freeBurst freeBurst");
    Spin();
    PlayUntil([&] {
        return Machine()->IsInFreeGame() && Machine()->IsResultReceived() && replies.Last().won > 0 && Record()->IsWildFeature() &&
               Record()->WildFeatureInfos.Last().WildFeaturePayResults.IsEmpty();
    });
    for (int step = 0; step < Record()->BlowUpLocations.Count(); ++step) PlayToNextBurst();
    PlayUntil([] { return Explosions().IsEmpty(); });
    const int spins = replies.Count();
    EXPECT_EQ(Meter(), Record()->AccumulatedWinnings);
    EXPECT_TRUE(StepUntil([&] { return replies.Count() > spins; }, 1.2));
}

TEST_F(MoonLampTest, WhatStaysFallsIntoTheGapsFromWhereItStood) {
    Enter("MoonLampMax");
    SpinUntilReply("twoWilds");
    PlayToNextBurst();
    const auto symbolsByHeight = [](const Ref<BaseReelView>& reel) {
        Dictionary<int, std::string> ids;
        for (const auto& view : reel->OwnerSceneObject().GetAllInChildren<BaseReelSymbolComponent>())
            if (!view->SymbolId().ends_with("_EX") && view->RectTransform()->AnchoredPosition().y <= reel->RowY(0))
                ids.Set(int(view->RectTransform()->AnchoredPosition().y), view->SymbolId());
        return ids;
    };
    const auto reel = Machine()->Reels()[Explosions().Last().col];
    const auto before = symbolsByHeight(reel);

    const auto standIns = reel->OwnerSceneObject().Find("extraSymbolsMasked");
    PlayUntil([&] { return standIns->GetAllInChildren<BaseReelSymbolComponent>(Search::IncludeInactive).Count() > 0; });
    const auto falling = standIns->GetAllInChildren<BaseReelSymbolComponent>(Search::IncludeInactive);
    int survivors = 0;
    for (const auto& view : falling)
        if (const float y = view->RectTransform()->AnchoredPosition().y; y <= reel->RowY(0)) {
            EXPECT_EQ(view->SymbolId(), before[int(y)]);
            ++survivors;
        }
    EXPECT_GE(survivors, 3);
}

TEST_F(MoonLampTest, IngotsTellTheirRewardsInOrderBeforeTheyBurst) {
    Enter("MoonLamp");
    for (const char* outcome : {"silver", "moreFreeGames"}) {
        SpinUntilReply(outcome);
        PlayUntil([] { return Machine()->IsHeld(); });
        const WildFeatureInfo first = Record()->WildFeatureInfos[0];
        const auto isGold = [](const std::string& text) { return text.ends_with("SPINS"); };
        EXPECT_EQ(RewardLabels().Where(std::not_fn(isGold)),
                  first.AdditionalRewards.Select([](auto coins) { return "+" + FormatCount(coins); }));
        EXPECT_EQ(RewardLabels().Where(isGold), List<std::string>::Filled(first.AwardedFreeSpins.Count(), "+8\nFREE SPINS"));
        EXPECT_GE(RewardLabels().Count(), 2);
        EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "cfs=1");
        PlayToNextBurst();
        EXPECT_TRUE(RewardLabels().IsEmpty());
        StepSeconds(0.2);
        EXPECT_EQ(Meter() > Record()->GetOriginalPay(), !first.AdditionalRewards.IsEmpty()) << "silver is counted as it bursts";
        EXPECT_EQ(IsHeard(RisingScale::NoteSoundId), !first.AdditionalRewards.IsEmpty());
        WaitIdle();
    }
}

TEST_F(MoonLampTest, EachFreeSpinLightsALanternAndTheLastOneSetsThemAllOff) {
    const auto lit = [] {
        return Child("lanternSky")->Children().Count([](const SceneObject* child) {
            return child->Name().starts_with("lanterns") && child->IsActive();
        });
    };
    Enter("MoonLamp");
    SpinUntilReply("freeGames");
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_EQ(lit(), 3);
    RestartAndResume();
    PlayUntil([] { return Machine()->IsSpinning(); });
    EXPECT_EQ(lit(), 4);
    PlayUntil([&] { return Machine()->IsInFreeGame() && Record()->NumberOfFreeSpins == 0 && Machine()->IsResultReceived(); });
    EXPECT_GE(lit(), 8);
    EXPECT_GE(Record()->BlowUpLocations.Count(), 3);
    for (int step = 0; step < Record()->BlowUpLocations.Count(); ++step) PlayToNextBurst();
    EXPECT_EQ(lit(), 0);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(MoonLampTest, AStepThatDoesNotFitTheReelsEndsTheShowButNotTheGame) {
    Enter("MoonLamp");
    const List<void (*)(CascadeSlotDataSTO&)> damages = {
        [](CascadeSlotDataSTO& record) { record.BlowUpLocations[1] = "2@7"; },
        [](CascadeSlotDataSTO& record) { record.BlowUpLocations.Add("0@0"); },
        [](CascadeSlotDataSTO& record) { record.WildFeatureInfos[1].WildFeatureSpinResults.TakeLast(); },
        [](CascadeSlotDataSTO& record) { record.WildFeatureInfos[0].WildFeatureSpinResults[4].WildFeatureReelSpinResults[0] = 999; }};
    for (const auto damage : damages) {
        SpinUntilReply("chain");
        damage(Forge(Record()));
        WaitIdle();
        ExpectError("does not fit the reels");
        EXPECT_EQ(Meter(), replies[0].won);
        EXPECT_TRUE(Explosions().IsEmpty());
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(MoonLampTest, LanternsOpenTheRowsOfMaxUntilTheFreeGameEnds) {
    const auto expectRows = [&](int locked) {
        constexpr const char* badges[] = {"7,776 WAYS", "3,125 WAYS", "1,024 WAYS", "243 WAYS"};
        EXPECT_EQ(Child("lockedOverlay")->Get<MoonLampMax::MoonLampMaxLockedOverlayView>()->CurrentUnlockedRowsCount(), 3 - locked);
        EXPECT_EQ(TextOf("waysBadge/label"), badges[locked]);
    };
    Enter("MoonLampMax");
    SpinUntilReply("allRows");
    for (int spin = 1; spin <= 3; ++spin) {
        SCOPED_TRACE(spin);
        PlayUntil([&] { return replies.Count() > spin && Machine()->IsResultReceived() && Machine()->IsShowingWinnings(); });
        const auto record = Machine()->Data<MoonLampMaxSlotDataSTO>();
        EXPECT_LE(record->LockedRows.Count(), 3 - spin);
        PlayUntil([] { return !Machine()->IsHeld(); });
        if (spin == 2) {
            RestartAndResume();
            StepSeconds(0.2);
        }
        expectRows(record->LockedRows.Count());
        EXPECT_EQ(TextOf("lanterns/count"), ToText(record->NumOfLanterns));
        EXPECT_EQ(TextOf("ingots/count"), ToText(record->NumOfGoldIngots));
    }
    EXPECT_THAT(Machine()->ActiveController()->ExtraAnalyticsParam(), testing::MatchesRegex("bul=[0-9>]+, rows=6, l=[0-9]+ gi=[0-9]+"));

    WaitIdle();
    PlayOutcome("lose");
    expectRows(3);
    EXPECT_EQ(TextOf("lanterns/count"), "0");
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "bul=0, l=0 gi=0");
}

TEST_F(MoonLampTest, MaxNamesTheIngotThatBringsTheNextSpins) {
    const auto hint = [] { return TextOf("ingots/hint"); };
    Enter("MoonLampMax");
    EXPECT_EQ(hint(), "BURST 3 FOR<br>FREE SPINS");
    Ask("freeGames retrigger lose");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !Machine()->IsSpinning() && TextOf("ingots/count") == "3"; });
    EXPECT_EQ(hint(), "EXTRA SPINS<br>AT 3") << "until they have been told";
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_EQ(hint(), "EXTRA SPINS<br>AT 6");
    RestartAndResume();
    EXPECT_EQ(hint(), "EXTRA SPINS<br>AT 6");
    WaitIdle();
    EXPECT_EQ(hint(), "BURST 3 FOR<br>FREE SPINS");
}

TEST_F(MoonLampTest, TheBellOfTheLastStepLeadsOnToItsSpinsWhoseBannerStaysTwoSeconds) {
    Enter("MoonLamp");
    SetTurbo(false);
    Ask("freeGames");
    SpinUntilReply("retrigger");
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsHeld(); });
    ASSERT_EQ(Record()->BlowUpLocations.Count(), 1);
    PlayToNextBurst();
    const auto banner = Child("additionalFreeSpinsSequenceView/message");
    ASSERT_TRUE(StepUntil([&] { return banner->IsActiveInHierarchy(); }, 2.3)) << "without a pause, once the last grid is there";
    EXPECT_TRUE(Explosions().IsEmpty());
    StepSeconds(1.8);
    EXPECT_TRUE(banner->Get<Animator>()->GetBool("IsVisible"));
    EXPECT_EQ(Meter(), Record()->AccumulatedWinnings);
    StepSeconds(0.3);
    EXPECT_FALSE(banner->IsActiveInHierarchy());
}

struct MoonLampMaxSettingsTest : FrameworkTest {};

TEST_F(MoonLampMaxSettingsTest, NoTwoLandingSoundsAreForTheSameSymbol) {
    SetSettings({{"MoonLampMaxIngotSymbolId", "I"},
                 {"MoonLampMaxWildSymbolId", "I"},
                 {"MoonLampMaxLanternSymbolId", "L"},
                 {"MoonLampMaxGoldIngotLandingSoundId", "ingot"},
                 {"MoonLampMaxWildLandingSoundId", "wild"},
                 {"MoonLampMaxLanternLandingSoundId", "lantern"}});
    const auto sounds = [] { return MoonLampMax::GameSettings().MoonLampMaxLandingSoundsDic(); };
    EXPECT_THAT(sounds, testing::ThrowsMessage<std::exception>(testing::HasSubstr("given twice")));
    SetSetting("MoonLampMaxWildSymbolId", "W");
    EXPECT_EQ(sounds()["W"], "wild");
}

}
}
