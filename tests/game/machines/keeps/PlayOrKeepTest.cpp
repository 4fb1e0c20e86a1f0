/*
 * Plays one family of machines up to the point where the player may play a bonus game now or keep
 * collecting for a higher tier, and checks what the client shows and what is charged and paid. The
 * client tests ask for an outcome, spin, wait for the choice and tap a button; then they compare
 * the screen with the logic, the replies and the coin balance. The second fixture leaves the
 * client out and calls the slot game directly, with a session and bet states that outlive a single
 * spin.
 */
#include "backend/slots/SlotGame.h"
#include "engine/animation/Skeleton.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Parse.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "game/machines/keeps/PlayOrKeepSequences.h"
#include "game/slots/results/CallOutView.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

// Both suites below run over these titles. A title picks the machine and also becomes the test's
// name.
constexpr const char* Family[] = {"LotusNights", "ApeIdol", "SandOpal", "KingTouch", "LuckyPouch", "UndeadEmpress"};
// GoogleTest accepts letters, digits and underscores in these names, so a title with a blank or a
// dash would not do.
const auto titleOf = [](const auto& info) { return std::string(info.param); };

struct PlayOrKeepTest : WildMachineFixture, testing::WithParamInterface<const char*> {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter(GetParam());
    }

    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    // For SandOpal the label is not looked up and the same constant comes back, so comparing two
    // calls cannot fail there.
    static std::string PromiseOfNextPrize() { return View().Title() == "SandOpal" ? "" : TextOf("nextRewardText"); }
    static const PlayOrKeepMachineView& View() { return *Cast<PlayOrKeepMachineView>(Machine()); }
    static PlayOrKeepLogic& Logic() { return View().Logic(); }

    // Waits for the button first, then makes sure that it belongs to the prompt and not to another
    // step of the intro. A failed ASSERT leaves this helper, but not the test that called it.
    void AwaitChoice() {
        const auto choice = Child("bonusGamesSequenceView")->Get<PlayOrKeepIntroView>();
        ASSERT_TRUE(StepUntil([&] { return choice->IsNextButtonInteractionEnabled(); }));
        ASSERT_EQ(choice->CurrentStep<BonusIntroStep>(), BonusIntroStep::Prompt);
    }
    // Stops with the choice still open, so the caller has to tap "collectMoreButton" or
    // "playNowButton" to go on.
    void Reach(const char* outcome) {
        Ask(outcome);
        Spin();
        AwaitChoice();
    }

    // Plays the bonus game to its end, and compares its reward with the table of prizes.
    void ExpectReward(BonusTier tier, std::int64_t coinsBefore) {
        // The bonus game must be over before the last reply is read, since the checks below need
        // its final count and reward.
        WaitIdle();
        // The base type is paired with the machine's own data type for the parsing, because the
        // cast below needs the fields of PlayOrKeepSlotDataSTO.
        const Type* machinesOwn = MachineDescription::Find(Machine()->CasinoGameEnum())->slotData;
        const auto reply = FromJsonValue<SlotsSlice>(JsonValue::Object({{"LastSpinSTO", replies.Last().record}}),
                                                     {&TypeOf<BaseSlotDataSTO>(), machinesOwn});
        const auto last = Cast<PlayOrKeepSlotDataSTO>(reply->LastSpinSTO);
        const int collected = last->Collected().bonusCount;
        std::int64_t pay = 0;
        // Takes the best pay among the rows whose count has been reached, whatever their order.
        // With rows for 5, 10 and 15 symbols and 12 collected, the rows for 5 and 10 compete; with
        // 4 collected, none does and the pay stays 0.
        for (const auto& [id, row] : Plan().tables[Plan().title + "BonusGamePays"].Members())
            if (row["SymbolCount"].AsInt() <= collected) pay = std::max(pay, row[std::string(NameOf(tier)) + "Pay"].AsInt64());
        EXPECT_EQ(last->BonusGameTypeEnum(), tier);
        // The table holds pays for a multiplier of one: a pay of 50 at a multiplier of 100 makes a
        // reward of 5,000.
        EXPECT_EQ(last->BonusGameReward, pay * Plan().multipliers.First());
        // The balance must have grown by the reward alone, so coinsBefore has to be read after the
        // paid spin was charged and before the reward arrives.
        EXPECT_EQ(Stats()->RegularCurrency() - coinsBefore, pay * Plan().multipliers.First());
        EXPECT_TRUE(IsInSync());
        EXPECT_FALSE(View().UseBonusReels());
        // Gives the win number time to count up to its final value.
        StepSeconds(1);
        EXPECT_EQ(Machine()->WinNumberText()->Text(), FormatCount(last->BonusGameReward));
    }
};

TEST_P(PlayOrKeepTest, KeepingAimsAtTheNextTierAndTheNextSpinIsPaid) {
    // Read before the first spin, to show later that a spin after keeping costs the full bet.
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBet();
    // The first element is spelled out as std::pair because the type of the list is deduced from
    // it; the bare braces after it follow that type. The rounds share one machine, so symbols kept
    // in one round still count in the next.
    for (const auto& [outcome, next] :
         {std::pair{"bronze", BonusTier::Silver}, {"silver", BonusTier::Gold}, {"gold", BonusTier::Platinum}}) {
        SCOPED_TRACE(outcome);
        Reach(outcome);
        const int collected = Logic().NumberCollected();
        // With a target of 20 and 12 symbols collected, the prompt has to say 8.
        EXPECT_EQ(TextOf("later/amount"), ToText(Logic().Targets().Of(next) - collected));
        // Medals and tier badges are indexed one below the number of the tier they stand for.
        EXPECT_TRUE(Child("later/medals")->Children()[int(next) - 1]->IsActive());
        Tap("collectMoreButton");
        // Looks at the meter while the sequence is still running. After WaitIdle() a meter that
        // had dropped to zero and filled again would go unnoticed.
        StepSeconds(0.5);
        EXPECT_GT(Child("collectMeter")->Get<Meter>()->Value(), 0) << "as if all were lost";
        WaitIdle();
        EXPECT_EQ(Logic().NumberCollected(), collected);
        EXPECT_EQ(Logic().NextBonusTarget(), Logic().Targets().Of(next));
        EXPECT_TRUE(Child("tierBadges" + ToText(int(next) - 1))->IsActive());
        EXPECT_EQ(Child("collectionMeterSkeleton")->Get<Skeleton>()->AnimationName(), "Alive");
        PlayOutcome("lose");
        EXPECT_EQ(replies.Last().cost, bet);
    }
    EXPECT_TRUE(IsInSync());
}

TEST_P(PlayOrKeepTest, WhoKeepsOnCollectingIsNotAskedAgainAfterFreeGamesThatHeBuys) {
    if (!Machine()->HasHyperBonus()) return;
    Reach("bronze");
    Tap("collectMoreButton");
    WaitIdle();
    Buy(0);
    // Two waits are needed: the machine is still in the standard game right after the purchase, so
    // waiting for that alone would end at once.
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    PlayUntil([] { return Machine()->IsInStandardGame(); });
    EXPECT_FALSE(View().IsBonusPending());
    // The kept symbols are still enough for Bronze, yet the target stays at Silver and no bonus is
    // pending.
    EXPECT_EQ(Logic().NextBonusTarget(), Logic().Targets().Of(BonusTier::Silver));
}

TEST_P(PlayOrKeepTest, PlayingCostsTheTierAndPaysItsRewardOnce) {
    for (const auto& [outcome, tier] : {std::pair{"bronze", BonusTier::Bronze},
                                        {"silver", BonusTier::Silver},
                                        {"gold", BonusTier::Gold},
                                        {"platinum", BonusTier::Platinum}}) {
        SCOPED_TRACE(outcome);
        // Reach() will not do here, as it waits for a choice that the highest tier does not offer.
        Ask(outcome);
        Spin();
        // At the highest tier there is nothing more to collect, so the bonus game starts without a choice.
        if (tier != BonusTier::Platinum) {
            AwaitChoice();
            Tap("playNowButton");
        }
        PlayUntil([] { return Child("bonusMachine")->Get<Animator>()->GetBool("IsVisible"); });
        // Read as soon as the bonus machine is visible, and again once its reels are in use. From
        // the second round on, a text left over from the round before would differ between the
        // two.
        const std::string promise = PromiseOfNextPrize();
        PlayUntil([] { return View().UseBonusReels(); });
        StepSeconds(0.1);
        EXPECT_EQ(Machine()->SpinButtonSubText()->Text(), "TAP TO SPIN") << "the bonus spins wait for him";
        EXPECT_EQ(PromiseOfNextPrize(), promise) << "that of the last bonus game was still there";
        EXPECT_TRUE(IsHeard(Machine()->FreeGameLogicController()->SlotsConfigVO()->AudioConfigVO()->MusicLoopId));
        // The balance is passed as an argument, so it is read before ExpectReward() starts to play
        // the bonus spins.
        ExpectReward(tier, Stats()->RegularCurrency());
        // When the base game's reels come back, no symbol of the earlier win may be lit.
        for (const auto& reel : Machine()->Reels())
            EXPECT_FALSE(reel->CurrentResultSymbols().Any([](const auto& symbol) { return symbol->IsWinning(); }));
    }
}

TEST_P(PlayOrKeepTest, ARestartFindsTheChoiceAndThenTheBonusGameAsTheyWere) {
    Reach("extraSpins");
    const std::string toGo = TextOf("later/amount");
    Restart();
    Play(Format("enter {0}", GetParam()));
    AwaitChoice();
    EXPECT_EQ(TextOf("later/amount"), toGo);
    Tap("playNowButton");

    const std::int64_t before = Stats()->RegularCurrency();
    // From here on the replies are those of the bonus game: two before the restart and four after
    // it make the six at the end.
    replies.Clear();
    PlayUntil([&] { return replies.Count() == 2; });
    const std::string face = replies.Last().record["SlotFace"].AsText();
    RestartAndResume();
    EXPECT_TRUE(View().UseBonusReels());
    EXPECT_EQ(ShownFace(), face);
    EXPECT_EQ(TextOf("bonusNumberText"), "17");
    EXPECT_THAT(TextOf("bonusNumberOfSpinsText"), testing::StartsWith("2 "));
    if (View().Title() != "SandOpal") {
        EXPECT_THAT(TextOf("nextRewardText"), testing::StartsWith("3 MORE FOR "));
    }
    // The balance was read before the restart, so a reward that the restart lost or paid twice
    // would show up here.
    ExpectReward(BonusTier::Silver, before);
    EXPECT_EQ(replies.Count(), 6);
}

TEST_P(PlayOrKeepTest, ExtraSpinsAreCalledOverTheReelsAndCountedOnce) {
    if (View().Title() == "KingTouch") return; // there, extra spins are stars that fly to the counter
    Reach("extraSpins");
    Tap("playNowButton");
    // From 2 spins left, a spin that uses one and brings two leaves 3. The blank after the digit
    // keeps "2 " from matching a number such as 20.
    for (const auto& [call, left] : {std::pair{"+1 SPIN", "2 "}, {"+2 SPINS", "3 "}}) {
        // Whether the call is shown is asked first, so that text left in a hidden label does not
        // count.
        PlayUntil([&] { return IsShown("callOut/timesText") && TextOf("callOut/timesText") == call; });
        PlayUntil([] { return Machine()->IsAtRest(); });
        EXPECT_THAT(TextOf("bonusNumberOfSpinsText"), testing::StartsWith(left));
    }
}

TEST_P(PlayOrKeepTest, TheLadderIsClimbedToItsTopWithACall) {
    Reach("topPrize");
    Tap("playNowButton");
    const std::int64_t before = Stats()->RegularCurrency();
    const auto call = CallOutView::Of(*Machine());
    // The call has to be caught before ExpectReward(), whose WaitIdle() would run past it.
    PlayUntil([&] { return call->IsTelling() && TextOf("callOut/timesText") == "TOP PRIZE!"; });
    ExpectReward(BonusTier::Silver, before);
}

TEST_P(PlayOrKeepTest, AutoSpinsWaitForTheChoiceAndForTheBonusGame) {
    Ask("lose bronze lose lose silver lose");
    StartAutoSpins(6);
    AwaitChoice();
    Tap("collectMoreButton");
    // Nobody taps the spin button here: after the choice the auto spins must go on by themselves
    // within four seconds.
    ASSERT_TRUE(StepUntil([&] { return Machine()->IsSpinning(); }, 4));
    // Lose, bronze and lose have been started, so 3 of the 6 are left.
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 3);
    AwaitChoice();
    Tap("playNowButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 6);
    // Six paid spins and at least three bonus spins; the bonus spins do not count as paid.
    EXPECT_GE(replies.Count(), 9);
    EXPECT_FALSE(Machine()->IsAutoSpin());
}

INSTANTIATE_TEST_SUITE_P(, PlayOrKeepTest, testing::ValuesIn(Family), titleOf);

// How the backend plays these machines, without a client

struct PlayOrKeepGameTest : EngineTest, testing::WithParamInterface<const char*> {
    Server::Spin Play(const std::string& outcome, const std::string& parameter = {}) {
        // Without an outcome, what the session was asked for before is left as it is.
        if (!outcome.empty()) session.asked = {outcome};
        // A new game is built for each spin, so whatever carries over from spin to spin has to
        // live in the session or the bet states.
        game = std::make_unique<Server::SlotGame>(machine, session, states);
        return game->Play(game->NextMode(), {machine.plan.multipliers.First(), 0, parameter});
    }

    const Server::Machine& machine = Server::Machine::OfTitle(CookedContent::Folder(), GetParam());
    Server::SlotSession session{.seed = 1};
    Server::BetStates states;
    std::unique_ptr<Server::SlotGame> game;
};

TEST_P(PlayOrKeepGameTest, OnlyTheTierThatIsReachedCanBePlayed) {
    EXPECT_ANY_THROW(Play("lose", "Bronze"));
    session = {.seed = 1};
    Play("silver");
    for (const char* other : {"Bronze", "Gold"}) EXPECT_ANY_THROW(Play("", other));
    // The session starts afresh but the bet states stay, and Silver can still be played: the
    // reached tier is kept with the bet.
    session = {.seed = 1};
    EXPECT_EQ(Play("", "Silver").cost, 0);
    // The Silver bonus game is under way by now, so a switch to another tier is refused.
    EXPECT_ANY_THROW(Play("", "Gold"));
}

TEST_P(PlayOrKeepGameTest, ASymbolIsWorthMoreAtEachHigherTier) {
    const TierTargets targets([&](const std::string& setting) { return Parse::Int(machine.plan.settings[setting]).value(); });
    for (const auto& [id, row] : machine.plan.tables[machine.plan.title + "BonusGamePays"].Members()) {
        double worthBefore = 0;
        for (BonusTier tier : TierTargets::Tiers) {
            // Pay per symbol needed: 100 for 10 symbols is 10 each, so a tier of 20 symbols must
            // pay more than 200. The cast keeps the fraction that an integer division would drop.
            const double worth = double(row[std::string(NameOf(tier)) + "Pay"].AsInt64()) / targets.Of(tier);
            EXPECT_GT(worth, worthBefore) << id << " " << NameOf(tier);
            worthBefore = worth;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, PlayOrKeepGameTest, testing::ValuesIn(Family), titleOf);

}
}
