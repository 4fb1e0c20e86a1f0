// Plays every outcome of every machine in four ways: by hand, by auto-spin, with impatient taps, and with a restart in the middle of a
// feature. A new machine needs no change here.
#include "engine/assets/CookedContent.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/pooling/BaseObjectPoolManager.h"
#include "game/casino/controllers/BaseCasinoSlotController.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/sequences/StageVeil.h"
#include "tests/game/machines/CoveredParts.h"
#include "tests/support/Celebration.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/ProjectFolder.h"

#include <filesystem>
#include <set>

namespace Com::Velquor::Corvane {
namespace {

using Server::Outcome;

struct MachineCase {
    std::string title, outcome;
    friend void PrintTo(const MachineCase& tested, std::ostream* out) { *out << tested.title << "_" << tested.outcome; }
};

// The part of a machine's plan that `AllCases` reads. It must be quick, as every run of the test program lists the cases.
struct OutcomeName {
    std::string name, in;
    FIELDS(OutcomeName, void, name, in)
};
struct OutcomeNames {
    List<OutcomeName> outcomes;
    FIELDS(OutcomeNames, void, outcomes)
};

List<MachineCase> AllCases() {
    List<MachineCase> cases;
    for (const std::string& title : Server::Machine::Titles(CookedContent::Folder())) {
        OutcomeNames plan;
        ReadJson(Files::Read(Format("{0}/{1}/{2}.json", CookedContent::Folder(), Server::MachinePlanFolder, title)).value(), &plan,
                 TypeOf<OutcomeNames>());
        // Some outcomes come only in spins that another outcome has awarded (`Outcome::Again`). They are played together with that outcome,
        // so they are no cases of their own.
        for (const OutcomeName& outcome : plan.outcomes)
            if (outcome.in != Outcome::Again) cases.Add({title, outcome.name});
    }
    return cases;
}

// One player at a machine, who plays outcome after outcome.
class Visit : public MachineFixture {
public:
    explicit Visit(const std::string& title) : title(title) { MachineFixture::SetUp(); }
    ~Visit() override { MachineFixture::TearDown(); }

    const std::string title;

    // If the machine keeps a state, the player leaves it and the state is cleared. Otherwise one outcome would change the next one's wins.
    void ForgetState() {
        const auto player = backend.Core().Store().Find(Stats()->PlayerId());
        if (!player->Has<Server::BetStates>(title)) return;
        Velquor::Play("leave");
        *player->Get<Server::BetStates>(title) = {};
        load.Clear();
    }

    void Play(const std::string& outcome) {
        tested = outcome;
        Prepare();
        ExpectKnownFields();
        int paidSpins = 0;
        RunAndCheck("by hand", [&] { return paidSpins = ByHand(); });
        const int replyCount = played.Count();
        const bool hasFeature = replyCount > std::max(paidSpins, 1);

        if (BoughtOption() < 0) RunAndCheck("by auto spin", [&] { return ByAutoSpin(); });
        RunAndCheck("impatiently", [&] { return Impatiently(paidSpins); });
        if (hasFeature) RunAndCheck("resumed", [&] { return Resumed(replyCount / 2); });
    }

private:
    static constexpr int AutoSpins = 10;
    // In this time the last coins land and the last message disappears.
    static constexpr double SettleSeconds = 4;

    void TestBody() override {}

    void Prepare() {
        const bool isFirst = load.IsEmpty();
        if (isFirst) Enter(title);
        SetCoins(StartCoins);
        if (Machine()->ActiveController()->AdditionalBetIndex() != Tested().sideBet) SetSideBet(Tested().sideBet);
        StartDrawsAnew();
        // Spins once before the checks begin, as the first spin creates objects that stay for the whole visit. `ExpectClean` would report
        // them as left over.
        PlayOutcome("lose");
        StepSeconds(SettleSeconds);
        controls = Controls();
        if (isFirst) load = Load();
    }

    const Outcome& Named(const std::string& name) const {
        return Server::Machine::OfTitle(CookedContent::Folder(), Plan().title).OutcomeNamed(name);
    }
    const Outcome& Tested() const { return Named(tested); }

    // The names of the outcomes that lead to this one, and its own.
    std::string Path(const Outcome& outcome) const {
        return outcome.after.empty() ? outcome.name : Path(Named(outcome.after)) + " " + outcome.name;
    }

    int BoughtOption() const {
        for (int option = 0; option < Plan().buy.Count(); ++option)
            if (Tested().name == Server::MachinePlan::BuyOutcome(option)) return option;
        return -1;
    }

    // `ByHand`, `ByAutoSpin`, `Impatiently` and `Resumed` play the outcome in different ways, with the same replies from the same seed.
    // Each returns how many spins the player has asked for.

    int Begin() {
        if (BoughtOption() >= 0) {
            Buy(BoughtOption());
            promisedBet = Machine()->HyperBonusPopupView()->BetAfter(BoughtOption());
            ExpectDifferentOffers();
            return 0;
        }
        Ask(Path(Tested()));
        return Spin(), 1;
    }

    int Finish(int spins) {
        for (WaitIdle(); HasStepsLeft(); WaitIdle(), ++spins) Spin();
        return spins;
    }

    int ByHand() {
        Machine()->BottomBarView()->TournamentTab()->SetActive(true); // as during a mini tournament, when there is the least room
        GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, &Visit::ExpectNothingCovered});
        GameEngine::AddEventListener(SlotsViewEvent::OnViewSwitchedToBaseGame, {this, &Visit::ExpectNoOldWin});
        bars.clear();
        isPraised = false;
        Running praise = Routines::Start(WatchPraise());
        const int spins = WatchingBars([&] { return Finish(Begin()); });
        ExpectPraise();
        GameEngine::RemoveEventListener(SlotsViewEvent::OnReelsStopped, {this, &Visit::ExpectNothingCovered});
        GameEngine::RemoveEventListener(SlotsViewEvent::OnViewSwitchedToBaseGame, {this, &Visit::ExpectNoOldWin});
        return spins;
    }

    int ByAutoSpin() {
        SetTurbo(true);
        Ask("lose lose " + Path(Tested()) + " " + Text::Join(List<std::string>::Filled(AutoSpins, "lose"), " "));
        StartAutoSpins(AutoSpins);
        WaitIdle();
        EXPECT_EQ(PaidSpins(), AutoSpins);
        LiveSession().asked.Clear();
        return Finish(AutoSpins);
    }

    int Impatiently(int paidSpins) {
        Begin();
        PlayUntil([&, button = Machine()->SpinButton()] {
            if (!replies.IsEmpty() && !HasStepsLeft()) return true;
            const auto offers = Machine()->HyperBonusPopupView();
            // Taps even while the button is grey, as a tap anywhere speeds up long animations.
            if ((!offers || !offers->IsVisible()) && ScriptPlayer::CanTap(button->OwnerSceneObject())) Tap(button->OwnerSceneObject());
            return false;
        });
        WaitIdle();
        return paidSpins;
    }

    int Resumed(int middleReply) {
        int spins = Begin();
        PlayUntil([&] {
            if (replies.Count() >= middleReply && Session().round) return true;
            if (!Machine()->IsAtRest() || IsFeatureOpen()) return false;
            // `PlayUntil` presses buttons at random, and so may have declined the feature. Then this asks for it again.
            if (!HasStepsLeft()) Ask(Path(Tested()));
            return Spin(), ++spins, false;
        });
        RestartAndResume();
        wasResumed = true;
        return WatchingBars([&] { return Finish(spins); });
    }

    int WatchingBars(const std::function<int()>& play) {
        GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, &Visit::ExpectSameBars});
        const int spins = play();
        GameEngine::RemoveEventListener(SlotsViewEvent::OnReelsStopped, {this, &Visit::ExpectSameBars});
        return spins;
    }

    void RunAndCheck(const char* way, const std::function<int()>& play) {
        if (HasFailure()) return;
        SCOPED_TRACE(way);
        replies.Clear();
        // Clears the win meter. At the start of a spin it still shows the last win, which the test would take for a win of this outcome.
        Machine()->ResultsRenderer()->WinMeter().Clear();
        highestWinShown = 0;
        wasResumed = false;
        lookedAt.reset();
        const std::string faceBefore = ShownFace();
        const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBet();
        coinsAtStart = Stats()->RegularCurrency();
        SetTurbo(false);
        StartDrawsAnew();
        const int spins = play();
        played = replies;
        StepSeconds(SettleSeconds);
        ExpectIdle();
        ExpectMoney(coinsAtStart - spins * bet - Price());
        EXPECT_EQ(Machine()->BettingView()->CurrentBet(), BoughtOption() < 0 ? bet : promisedBet) << "the total bet";
        ExpectFace(faceBefore);
        SetTurbo(true); // takes fewer frames
        ExpectAlive(bet);
        ExpectClean();
        EXPECT_TRUE(Errors().IsEmpty()) << "the errors stand below";
    }

    Routine WatchPraise() {
        for (; !isPraised; co_await Seconds{0.5})
            isPraised = CountOfShower() > 0 || Scene::Root().GetAllInChildren<Label>().Any([](const auto& label) {
                return label->Text().ends_with(" WIN!") || label->Text().ends_with("JACKPOT!");
            });
    }

    // The checks

    // If a single reply wins as much as earns a coin shower, the player must see one, or read words of praise.
    void ExpectPraise() {
        std::int64_t most = 0;
        for (const Reply& reply : replies) most = std::max(most, reply.won);
        const double bets = double(most) / double(Machine()->ActiveController()->PendingPlayerBet());
        EXPECT_TRUE(isPraised || !Machine()->WinMessageView()->TriggersCoinShower(bets)) << "nothing praises " << bets << " bets";
    }

    // Called when the reels stop. Checks that nothing covers a part of the machine, once in each mode and for each size of the reels.
    void ExpectNothingCovered() {
        int cells = 0;
        for (const auto& reel : Machine()->Reels()) cells += reel->NumberOfDisplayedSymbols();
        const std::pair look{Machine()->CurrentMode(), cells};
        if (std::exchange(lookedAt, look) != look) {
            SCOPED_TRACE(Format("{0}, {1} cells", NameOf(look.first), cells));
            EXPECT_EQ(CoveredParts::On(*Machine()), "");
        }
    }

    void ExpectNoOldWin() {
        for (const auto& symbol : ResultSymbols(Machine()->Reels()))
            EXPECT_FALSE(symbol->IsWinning() || symbol->IsAnimating()) << symbol->SymbolId() << " still celebrates in the base game";
    }

    // During a feature, the screen must show the same win, spins and coins after the same replies, whether the game was restarted or not.
    void ExpectSameBars() {
        if (Machine()->IsInStandardGame()) return;
        std::string way;
        for (const Reply& reply : replies) way += reply.record["SlotFace"].AsText() + ToText(reply.record["AccumulatedWinnings"].AsInt64());
        const auto text = [](const Ref<Label>& label) { return label ? label->Text() : ""; };
        const std::int64_t coins = Machine()->StatsView()->GetCurrentDisplayedRegularCurrency() - coinsAtStart;
        const std::string said = Format("won {0}, spin {1} of {2}, {3} more coins", text(Machine()->WinNumberText()),
                                        text(Machine()->CurrentSpinText()), text(Machine()->TotalSpinsText()), coins);
        EXPECT_EQ(said, bars.emplace(way, said).first->second) << "after " << replies.Count() << " replies";
    }

    void ExpectIdle() {
        EXPECT_EQ(Machine()->WaitsFor(), "");
        EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::Idle);
        EXPECT_TRUE(Machine()->IsInStandardGame());
        const auto veil = StageVeil::Of(*Machine());
        EXPECT_FALSE(veil && veil->IsDown()) << "the veil of a message";
        EXPECT_EQ(Machine()->SpinButtonSubText()->Text(), "HOLD FOR AUTO") << "no free spin is left that waits for a tap";
        EXPECT_EQ(&*Machine()->ActiveController(), &*Machine()->BaseGameLogicController());
    }

    void ExpectMoney(std::int64_t afterCosts) {
        std::int64_t won = 0, total = 0;
        // Some features end with a separate prize, such as an offer that the player has taken. The win meter may show it without the wins
        // before it.
        std::optional<std::int64_t> offer;
        for (const Reply& reply : replies) {
            won += reply.won;
            if (reply.record.Contains("FeatureRewardAmount") || reply.record.Contains("BonusGameReward")) offer = reply.won;
            for (const char* sum : {"AccumulatedWinnings", "HyperSpinsWin", "WildFeatureWin"})
                if (reply.record.Contains(sum)) total = std::max(total, reply.record[sum].AsInt64());
        }
        EXPECT_TRUE(IsInSync());
        EXPECT_EQ(Stats()->RegularCurrency(), afterCosts + won);
        EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency()) << "the top bar's counter";
        EXPECT_THAT(std::max(highestWinShown, Machine()->ResultsRenderer()->WinMeter().Shown()),
                    testing::AnyOf(total, offer.value_or(total)))
            << "the win meter";
    }

    // Two offers must not look the same, or the player would wonder what the higher price is for.
    void ExpectDifferentOffers() {
        std::set<std::pair<int, std::string>> told;
        for (const auto& offer :
             Machine()->HyperBonusPopupView()->OwnerSceneObject().GetAllInChildren<BaseHyperBonusButtonView>(Search::IncludeInactive))
            EXPECT_TRUE(told.emplace(offer->NumberOfSpins(), offer->Gift()).second) << offer->NumberOfSpins() << " " << offer->Gift();
    }

    // Checks the face of the reels at rest. It must be that of the last reply, of the last spin of the base game, or of the last spin on
    // these reels. `before` is the face that they had before the outcome. They may still show it, as some features turn reels of their own.
    void ExpectFace(const std::string& before) {
        const auto rows = [](const std::string& face) { return std::ranges::count(face, '~'); };
        const auto firstReel = Machine()->Reels().First();
        const std::string shown = ShownFace();
        const std::string recorded = Machine()->Data()->SlotFace;
        const bool isRecorded = replies.Last().record["SlotFace"] != recorded && rows(recorded) == rows(shown);
        std::string last, ofBaseGame, ofTheseReels = !wasResumed ? before : isRecorded ? recorded : shown;
        for (const Reply& reply : replies) {
            last = reply.record["SlotFace"].AsText();
            if (reply.record["SlotConfigId"] == Plan().title) ofBaseGame = last;
            // Leaves out spins on other reels or with another number of rows.
            if (reply.reel == firstReel && rows(last) == rows(shown)) ofTheseReels = last;
        }
        if (replies.Last().reel == firstReel && replies.Last().record["SlotConfigId"] != Plan().title)
            ExpectNothingOfFreeSpins(shown, last);
        else EXPECT_THAT(shown, testing::AnyOf(last, ofBaseGame, ofTheseReels)) << "the reels at rest";
        ChangeBet(1);
        ChangeBet(-1);
        WaitIdle(); // a machine may show the new bet before it enables its buttons again
        EXPECT_EQ(ShownFace(), shown) << "after changing the bet there and back";
        // On some machines a change of bet turns the side bet off.
        if (Machine()->ActiveController()->AdditionalBetIndex() < Tested().sideBet) SetSideBet(Tested().sideBet);
    }

    // The free spins of some machines turn the reels of the base game. After them, these reels must again show the spin that won the free
    // spins. If the machine has no record of it that fits these reels, they must at least not show the last free spin.
    void ExpectNothingOfFreeSpins(const std::string& shown, const std::string& last) {
        const auto record = Machine()->Data();
        const bool isShown = record->SlotConfigId == Plan().title && record->ResultIndices.Count() == Machine()->Reels().Count() &&
                             std::ranges::count(record->SlotFace, '~') == std::ranges::count(shown, '~');
        if (isShown) EXPECT_EQ(shown, record->SlotFace) << "the reels after free spins";
        else EXPECT_NE(shown, last) << "the reels after free spins";
    }

    void ExpectAlive(std::int64_t bet) {
        EXPECT_THAT(Controls(), testing::UnorderedElementsAreArray(controls));
        const std::int64_t before = Stats()->RegularCurrency();
        replies.Clear();
        PlayOutcome("lose");
        std::int64_t won = 0; // "lose" may fill a meter, and so lead to a feature
        for (const Reply& reply : replies) won += reply.won;
        EXPECT_EQ(Stats()->RegularCurrency(), before - bet + won) << "the next spin";
        EXPECT_TRUE(IsInSync());
    }

    // Waits until nothing is left of what the outcome has started. That may take 10 s, the interval at which the player's state is saved.
    void ExpectClean() {
        const auto more = [&](List<std::string> lines) {
            for (const std::string& line : load) lines.Remove(line);
            return lines;
        };
        List<std::string> leftOver;
        for (int seconds = 0;; ++seconds, StepSeconds(1)) {
            // `Load` is slow, so it is called only once `WhatRuns` finds nothing left over.
            const bool isLast = seconds == int(3 * SettleSeconds);
            leftOver = more(WhatRuns());
            if (leftOver.IsEmpty() || isLast) leftOver = more(Load());
            if (leftOver.IsEmpty() || isLast) break;
        }
        EXPECT_EQ(Text::Join(leftOver, "\n"), "") << "left over";
    }

    // The backend doesn't know the machine's own record type, so it wouldn't notice a misspelt field.
    void ExpectKnownFields() {
        const auto controller = Cast<BaseCasinoSlotController>(GameEngine::GetService<CasinoGamesManager>()->CurrentGameControler());
        const Fields& record = controller->SlotDataType().fields();
        List<JsonValue> given = Plan().modes.Select([](const Server::ModePlan& mode) { return mode.fields; });
        for (const Server::Step& step : Tested().steps) given.AddRange({step.set, step.keep});
        for (const JsonValue& fields : given)
            for (const auto& [key, value] : fields.Members()) EXPECT_TRUE(record.Find(key)) << record.className << " has no field " << key;
    }

    int PaidSpins() const {
        return replies.Count([](const Reply& reply) { return reply.record["DeductedBet"].AsInt64() > 0; });
    }
    std::int64_t Price() const { return BoughtOption() < 0 ? 0 : Plan().buy[BoughtOption()].price * Plan().multipliers.First(); }

    static List<std::string> Controls() {
        return UsableControls().Select([](const Ref<Selectable>& control) { return control->OwnerSceneObject().Path(); });
    }

    // One line for each tween, timed task, listener and looping sound.
    static List<std::string> WhatRuns() {
        List<std::string> lines;
        for (const std::string& line : FrameLoop::Report())
            if (line.starts_with("tween") || line.starts_with("sequence") || line.starts_with("time") ||
                (line.starts_with("sound") && line.ends_with("looping")))
                lines.Add(line.substr(0, line.find(',')));
        lines.Remove("timed task of BingoManager"); // may start or end at any time, with a round of bingo
        // Leaves out music that changes with each spin, as another part of it plays by now.
        const auto audio = Machine()->ActiveSlotsConfigVO()->AudioConfigVO();
        for (int phrase = 1; audio && phrase <= audio->InteractiveMusicLoopsCount; ++phrase)
            lines.Remove(Format("sound {0}{1}", audio->InteractiveMusicLoopsNamePrefix, phrase));

        std::string event;
        for (const std::string& line : Text::Split(GameEngine::EventsManager()->ServiceReport(), '\n')) {
            if (!line.starts_with('\t')) event = line;
            else lines.Add(event + line);
        }
        return lines;
    }

    // A line for each thing that could pile up from spin to spin: tweens, timed tasks, listeners, looping sounds, and symbols that are
    // neither in a pool nor on a reel.
    static List<std::string> Load() {
        List<std::string> lines = WhatRuns();
        List<Ref<BaseReelSymbolComponent>> strays;
        List<Ref<BaseReelView>> reels;
        for (const SceneObject* object : Scene::Root().Children())
            if (object->Name() != BaseObjectPoolManager::PoolManagerRootObjectName) {
                strays.AddRange(object->GetAllInChildren<BaseReelSymbolComponent>(Search::IncludeInactive));
                reels.AddRange(object->GetAllInChildren<BaseReelView>(Search::IncludeInactive));
            }
        for (const Ref<BaseReelView>& reel : reels) {
            for (const auto& view : reel->CurrentDisplayedSymbolsList()) strays.Remove(view);
            for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) strays.Remove(reel->Covers().At(row));
        }
        for (const auto& view : strays) lines.Add("a symbol in " + view->OwnerSceneObject().Parent()->Path());
        return lines;
    }

    std::string tested;
    List<std::string> controls, load;
    List<Reply> played;
    bool wasResumed = false, isPraised = false;
    std::optional<std::pair<MachineMode, int>> lookedAt;
    std::int64_t coinsAtStart = 0, promisedBet = 0;
    // The win, the spins and the coins that the screen showed during a feature, when the outcome was played by hand. The key is made of the
    // replies that had come by then.
    std::map<std::string, std::string> bars;
};

// All outcomes of a machine are played in one game, as it takes longer to start one than to play most of them. After a failure a new game
// starts.
class MachineTest : public testing::TestWithParam<MachineCase> {
protected:
    static void TearDownTestSuite() { visit.reset(); }

    void SetUp() override {
        if (visit && visit->title != GetParam().title) visit.reset();
        if (!visit) visit = std::make_unique<Visit>(GetParam().title);
    }
    void TearDown() override {
        if (HasFailure()) visit.reset();
        else visit->ForgetState();
    }

    static inline std::unique_ptr<Visit> visit;
};

TEST_P(MachineTest, Plays) { visit->Play(GetParam().outcome); }

INSTANTIATE_TEST_SUITE_P(, MachineTest, testing::ValuesIn(AllCases()), testing::PrintToStringParamName());

// Without this test, nothing would fail if machines were cooked wrongly or not at all: they would just have no cases.
TEST(MachineCases, CoverEveryMachineFile) {
    List<std::string> titles;
    for (const auto& file : std::filesystem::recursive_directory_iterator(ProjectFolder() + "/game/machines"))
        if (const std::string name = file.path().filename(); name.ends_with(".machine.jsonc") && std::isupper(name.front()))
            titles.Add(name.substr(0, name.find('.')));
    EXPECT_THAT(Server::Machine::Titles(CookedContent::Folder()), testing::UnorderedElementsAreArray(titles));
}

}
}
