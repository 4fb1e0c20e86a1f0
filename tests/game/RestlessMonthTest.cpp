#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/slots/Machine.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Pointer.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/economy/IStorage.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/services/gateway/BaseGateway.h"
#include "framework/services/purchases/PurchaseRecords.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/data/economy/PlayerLevelVO.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/store/StoreRecords.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/SlotMachine.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/Weather.h"

namespace Com::Velquor::Corvane {
namespace {

// A player who acts at random, for thirty days of the backend's clock and with all features on. He taps what he has tapped least, wherever
// it leads. His connection breaks, his phone dies, much happens at the same moment, and he also plays on another phone. Yet he must never
// be stuck, and each evening client and backend must agree on what he owns. The seed also decides on which day of the year he begins. If
// CORVANE_FUZZ_SECONDS is set, he plays on after the thirty days until the test has run for that many seconds.
class RestlessMonthTest : public LobbyScreenTest {
protected:
    RestlessMonthTest() {
        Random::SeedAll(seed);
        WallClock::Advance(TimeSpan::FromDays(whim.Index(365)));
        for (const char* command : {"features on", "luck off", "clan live", "jackpot live"}) backend.Command(command);
        AddRows(JsonValue::Object({{"Settings", backend.Table("Settings")}, {"HolidayEvents", backend.Table("HolidayEvents")}}).ToText());
    }

    void Visit(int moves) {
        // On some days his connection is bad, and on some he is in a hurry.
        const double trouble = whim.Pick(List<double>{0.01, 0.03, 0.15});
        const int patience = whim.Pick(List<int>{3, 15, 15});
        const bool hasOtherPhone = whim.Chance(0.4);
        weather.SetFair(false);
        for (int method = 0; method < 4; ++method) LoseNextReplyOfAnyMethod();
        for (; moves > 0 && !HasFailure(); --moves) {
            if (whim.Chance(trouble)) BreakSomething();
            if (whim.Chance(0.03)) LetMuchHappenAtOnce();
            if (whim.Chance(0.05)) AskForAnyOutcome();
            if (whim.Chance(0.01)) FollowALink();
            if (hasOtherPhone && whim.Chance(0.15)) ActOnOtherPhone();
            if (whim.Chance(0.01)) BeInterrupted();
            if (whim.Chance(0.02)) GetAMessage();
            if (whim.Chance(0.02))
                LetHappen(
                    AnyOf("clan kick|clan promote|clan demote|clan apply|clan share|clan break|chat say hello|chat jackpot|chat enter|"
                          "chat leave|jackpot win MysteryLobby|invitational invite|notify gift|message hello|news fresh|withdraw"));
            if (whim.Chance(0.1) && CanTap(Games)) Do(Format("fling {0} {1} 0", Games, whim.Pick(List<int>{-1500, -900, 900})));
            else if (whim.Chance(0.3) && IsHome() && CorvaneEngine::IsStandard()) EnterAMachineHeNeverSaw();
            else if (whim.Chance(0.4)) TapSomething(Plays);
            else TapSomething();
            weather.Rest(whim.Index(whim.Chance(0.3) ? 10 * patience : patience));
            CheckErrors();
        }
    }

    void GoHome() {
        backend.Command("heal");
        weather.SetFair(true);
        ExpectNoSoundToPlayForEver();
        // He taps what he has tapped least. His earlier taps don't count on the way to the lobby, so that he tries every control.
        const std::map<std::string, int> known = std::exchange(taps, {});
        for (int looks = 0, quietLooks = 0; quietLooks < 3; ++looks) {
            if (looks > 300) BeStuck("He can't get back to the lobby");
            StepSeconds(1.5);
            EXPECT_TRUE(MayLeave() || !IsAtRestingMachine()) << "The home button is dead";
            if (IsHome()) ++quietLooks;
            else quietLooks = 0, TapSomething(MayLeave() ? List<std::string>{"homeButton/"} : WaysOut);
        }
        taps = known;
        CheckErrors();
    }

    // The game is in the background or killed overnight. He often returns just before the end of an hour or a day, when tournaments and
    // seasons end as well.
    void Sleep() {
        const bool isKilled = whim.Chance(0.5);
        Note(isKilled ? "is killed and sleeps" : "sleeps");
        if (isKilled) Kill();
        else Device::SetPaused(true), Step();
        LetHappen(AnyOf("clan join|clan found Restless|clan apply|clan promote|clan kick|clan cycle 60|tournament win 1|mini win 1|"
                        "clancup rank 1|ranks winnings 1|invitational invite|invitational join|scratcher Gold|give CardChest1 3|"
                        "give Star 200|cards GrandTour 10|inbox RaffleWinnerReward|inbox CoinCollection|raffle win|giftbox 5000|"
                        "bonusday 7|rewards ready|notify gift|reward gift 5000|terms 2|message hello|news fresh|withdraw|vip 3|"
                        "tournament win 1 invitational"));
        const DateTime morning = DateTime::UtcNow().AddHours(whim.Range(12, 24));
        const TimeSpan toTheHour = TimeSpan::FromMinutes(59 - morning.Minute()) + TimeSpan::FromSeconds(whim.Range(0, 50)) +
                                   TimeSpan::FromHours(whim.Chance(0.5) ? 23 - morning.Hour() : 0);
        WallClock::Advance(morning - DateTime::UtcNow() + (whim.Chance(0.5) ? toTheHour : TimeSpan()));
        if (isKilled) Launch();
        else Device::SetPaused(false), Step();
        Arrive();
    }

    void ExpectBothSidesToOwnTheSame() {
        EXPECT_TRUE(IsInSync());
        const auto shownCoins = [] { return PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(); };
        // The counter adds the coins of a new level when he collects them in the level-up popup, which may come after other popups.
        const auto hasCollectedAll = [&] {
            if (CanTap("levelUpPopupView/collectButton")) Do("tap levelUpPopupView/collectButton");
            return shownCoins() == Stats()->RegularCurrency();
        };
        EXPECT_TRUE(StepUntil(hasCollectedAll, 30)) << "The counter shows " << shownCoins();
        // With the raid server's next reply he learns what others took from him while the socket was down.
        if (Raids().Initialized()) Raids().RequestRaidsInfo(), StepSeconds(1);
        Holidays().ForgetFormerEvent();          // by itself, the client does this only when it next needs the points
        Holidays().RefreshAll(), StepSeconds(1); // fetches what he has won on the other phone
        Server::Call call = *Server::CallOf(backend.Core(), Stats()->PlayerId());
        const auto storages = GameEngine::GetService<IStorageManager>();
        // The album of cards fetches his chests only when he opens it. Until then, they can't be compared.
        const Ref<CollectionsManager> album = CollectionsManager::Current();
        for (const Ptr<EconomyItemVO>& item : GameEngine::GetVOList<EconomyItemVO>()) {
            const std::string& id = item->Id;
            const Ref<IStorage> storage = storages->GetStorage(id);
            const bool isLeftToOthers = id == GameSettings().ClanXpId() || (!Raids().Initialized() && id.starts_with("Raid"));
            if (!storage || storage->IsStandInFor(id) || isLeftToOthers || (album->NeedsRefresh() && album->SupportedItems().Contains(id)))
                continue;
            // Leaves out the items of former holidays, as he can't use them any more.
            if (Holidays().Inventory().SupportedItems().Contains(id) && !Holidays().HasUseFor(id)) continue;
            EXPECT_EQ(storages->GetStoredAmount(id), Server::Account(call).Holds(id)) << id;
        }
    }

    bool IsToLiveOn() const {
        const char* seconds = std::getenv("CORVANE_FUZZ_SECONDS");
        return day < 30 || (seconds && std::chrono::steady_clock::now() - birth < std::chrono::seconds(std::atoi(seconds)));
    }

    void TearDown() override {
        if (day > 30)
            std::cout << Format("Seed {0}, {1} days. He never saw: {2} {3}\n", seed, day, Text::Join(unseenMachines, " "),
                                Text::Join(unseenWindows, " "));
        if (HasFailure()) weather.TellStory();
        LobbyScreenTest::TearDown();
    }

    const std::uint64_t seed = Weather::Seed();
    Weather weather{backend, seed};
    Random whim{seed};
    int day = 0;
    bool hasPlayedElsewhere = false; // today

private:
    static constexpr const char* Games = "gamesListView/scrollView";
    const List<std::string> Plays = Text::Split("selectButton/|tableButton/|betButton/|spinButton/|standButton/|findMatchButton/", '|');
    const List<std::string> WaysOut = Text::Split("closeButton/|backButton/|homeButton/|primaryButton/|secondaryButton/|continueButton/"
                                                  "|collectButton/|spinButton/|symbolButton/|chatCloseButton/",
                                                  '|');

    // Adds what he does to the story, which is printed if the test fails. If client and backend count different coins, also adds how many
    // more the client has. During a spin this is no fault, as the client adds a win only when the reels have stopped.
    void Note(std::string_view deed) {
        const std::int64_t surplus = Stats() ? Stats()->RegularCurrency() - ServerStats().RegularCurrency : 0;
        weather.Note(Format("{0}{1}", deed, surplus ? Format("   [{0}]", surplus) : ""));
    }

    static List<std::string> AllMachines() {
        return MachineDescription::All().Select([](const auto& machine) { return std::string(machine.TitleOf(machine.game)); });
    }

    void CrossOffWhatIsOpen() {
        if (const Ref<BaseSlotsMachineView> machine = Scene::Root().GetInChildren<BaseSlotsMachineView>())
            unseenMachines.Remove(machine->Title());
        unseenWindows.RemoveAll([](const std::string& window) { return Home() && Home()->Windows().ViewOf(window); });
    }

    std::string AnyOf(const char* choices) { return whim.Pick(Text::Split(choices, '|')); }

    void Do(const std::string& step) {
        Note(step);
        Play(step);
    }

    // Taps what he has tapped least, but first any control with one of the `preferred` names.
    void TapSomething(const List<std::string>& preferred = {}) {
        // Controls count as the same one if their paths end alike, numbers aside: for example all tiles of a shop, or the settings button
        // of all machines.
        const auto nameOf = [](const Ref<Selectable>& control, int parts) {
            std::string name;
            for (Ref<SceneObject> at = &control->OwnerSceneObject(); at && parts-- > 0; at = at->Parent()) name = at->Name() + "/" + name;
            std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
            return name;
        };
        List<Ref<Selectable>> controls = Scene::Root().GetAllInChildren<Selectable>();
        whim.Shuffle(controls);
        std::ranges::stable_sort(controls, {}, [&](const Ref<Selectable>& control) {
            const auto isMeant = [name = nameOf(control, 2)](const std::string& part) { return Text::Contains(name, part); };
            return std::pair(!preferred.Any(isMeant), taps[nameOf(control, 3)]);
        });
        const auto isInReach = [](const Ref<Selectable>& control) {
            return control && control->CanBeUsed() && ScriptPlayer::CanTap(control->OwnerSceneObject());
        };
        const Ref<Selectable> chosen = controls.Find([&](const Ref<Selectable>& control) {
            const SceneObject& object = control->OwnerSceneObject();
            const bool isRefusal = List<std::string>{"cancelButton", "failButton"}.Contains(object.Name()) &&
                                   object.Path().starts_with("StandIn"); // the game logs a refusal as an error
            return isInReach(control) && !isRefusal;
        });
        if (!chosen) return;
        const std::string name = nameOf(chosen, 3);
        ++taps[name];
        Note(chosen->OwnerSceneObject().Path());
        CrossOffWhatIsOpen();
        weather.Tap(chosen->OwnerSceneObject());
        // Taps again before the backend can have answered.
        while (whim.Chance(0.2) && isInReach(chosen)) Note("once more"), weather.Tap(chosen->OwnerSceneObject());
        if (chosen && Cast<InputField>(chosen) && Pointer::Selected()) Do(Format("type {0}", AnyOf("Robin|robin@corvane.example|4711")));
        // If he taps the same control twice in a row, there is little else to tap. So he waits for the game to go on.
        if (std::exchange(latest, name) == name) StepSeconds(3);
    }

    // The lobby has far more machines than he would find by chance.
    void EnterAMachineHeNeverSaw() {
        const std::string title = whim.Pick(unseenMachines.IsEmpty() ? AllMachines() : unseenMachines);
        Note("enters " + title);
        const auto game = GameOf(title);
        const auto row = GameEngine::GetVO<SlotsConfigVO>(MachineDescription::Setting(game, "ConfigId"));
        GameEngine::GetService<CorvaneGameModulesManger>()->LoadCasinoGame(game, row->MinBet, row->GetMultiplierFromBetLevel(1));
    }

    // Asks for an outcome that may come at any time on the machine where he is.
    void AskForAnyOutcome() {
        const Ref<BaseSlotsMachineView> machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
        if (!machine || machine->Title().empty()) return;
        const Server::Machine& rules = Server::Machine::OfTitle(backend.Core().Options().cookedFolder, machine->Title());
        const auto outcomes =
            rules.plan.outcomes.Where([](const Server::Outcome& each) { return each.weight > 0 && each.in.empty() && each.sideBet == 0; });
        LetHappen("next " + whim.Pick(outcomes).name);
    }

    // Opens the link of a web page that gives him coins.
    void FollowALink() {
        const std::string id = Format("day{0}", day);
        LetHappen(Format("reward {0} 5000", id));
        Device::OpenLink("corvane-vq://reward/" + id);
    }

    // On his other phone, which is in the lobby, he takes, buys or plays something.
    void ActOnOtherPhone() {
        if (!HasStarted() || !Stats()) return;
        std::optional<Server::Call> call = Server::CallOf(backend.Core(), Stats()->PlayerId());
        if (!call) return;
        hasPlayedElsewhere = true;
        OtherDevice phone(backend);
        if (toldThere.empty() || whim.Chance(0.7)) toldThere = Text::Replace(phone.Fetch(), "\\", "");
        // A random value among those that follow `words` in what the backend has told the other phone.
        const auto any = [&](const std::string& words) {
            List<std::string> found{"none"};
            for (std::size_t at = toldThere.find(words); at != toldThere.npos; at = toldThere.find(words, at + 1))
                found.Add(toldThere.substr(at + words.size(), toldThere.find_first_of("\",@#", at + words.size()) - at - words.size()));
            return whim.Pick(found);
        };
        const std::string season = AnyOf("TimeMachine|GrandTour|SweetShop");
        const auto mail = Server::InboxOf(*call)->Messages;
        const List<std::pair<std::string, std::string>> deeds{
            {"inboxService/collectMessage", mail.IsEmpty() ? "0" : ToText(whim.Pick(mail)->Id)},
            {"dailyRewardService/collectDailyRewards", AnyOf("LoginBonus|SmallChest|LargeChest|DailyWheel")},
            {"playerService/collectDailyBonus", ""},
            {"giftBoxService/claimGiftBox", ""},
            {"bingoService/claimReward", ""},
            {"journeyService/claimRewards", any(R"("CurrentMap":{"Id":")") + "/1"},
            {"puzzleService/claimMileStone", Format("1/{0}/{1}", any(R"("PuzzleEvent":{"Id":")"), any(R"("UnlockedMilestones":[")"))},
            {"questService/collectQuestItem", any(R"("AchievementId":")")},
            {"scratchersService/collectScratcher", Format("{0}/{1}", any(R"("ScratcherVoId":")"), any(R"("ScratcherGUID":")"))},
            {"cardCollectionService/openChest", "CardChest1/" + season},
            {"cardCollectionService/claimCollectionSeasonReward", season},
            {"holidayEventService/collectCalendarReward", ""},
            {"tournamentsService/claimTournamentReward", any(R"("WonTournaments":")")},
            {"miniTournamentsService/claimTournamentReward", any(R"("WonMiniTournaments":")")},
            {"ClanService/requestLeaveCurrentClan", ""},
            {"ClanService/requestJoinClan", Format("clan{0}", whim.Range(1, 40))},
            {"StoreService/buyProduct",
             Buying(AnyOf("CoinsSack|CoinsStack|PassPremium|PassLevels|piggyBank1|piggyBankDeal|clanBank|DailyMultiplier3|"
                          "ChainTrail2|ChainLinks1|offerRaffle|offerHappyHour|BonusSpin|offerRaidEnergy"))},
            {"slotsService/cancelResumeGameSession", ""},
            {"slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby"},
            {"BlackjackService/requestNewGame", "false"}};
        const auto& [method, fields] = whim.Pick(deeds);
        std::string answer = phone.Play(method, fields);
        Note(Format("on his other phone: {0}/{1}, {2}", method, fields, Text::Contains(answer, R"("ResultCode":30)") ? "refused" : "done"));
        for (int spins = method.ends_with("NewGameV2") ? whim.Range(1, 6) : 0; spins > 0; --spins)
            phone.Play("slotsService/spinV2", "SavannaHunt/10/null/0/null/0/Lobby");
    }
    std::string Buying(const std::string& productId) {
        const std::string id = Format("there{0}", ++boughtThere);
        const StandInReceipt receipt{ApplicationIdentifier, GameEngine::GetVO<StoreProductVO>(productId)->ProductId, id,
                                     Stats()->PlayerId()};
        return Format("1/Android/{0}/{1}/{2}", productId, Url::Escape(receipt.Signed()), id);
    }

    // A message box may come over whatever is open, like the question for a rating after a big win.
    void GetAMessage() {
        if (!HasStarted()) return;
        Note("gets a message");
        ShowMessageBox({.title = "LauncherFailedTitle", .content = "LauncherFailedContent", .confirmText = "Okay"});
    }

    // He takes a call, which puts the game into the background. Or he lays the phone down with the game still open, and events end
    // meanwhile.
    void BeInterrupted() {
        if (whim.Chance(0.5)) {
            weather.Pause(TimeSpan::FromMinutes(whim.Index(5)));
        } else if (HasStarted() && IsConnectionIdle()) {
            Note("lays the phone down");
            backend.Command("heal");
            for (int minutes = whim.Range(5, 70); minutes > 0; --minutes) WallClock::Advance(TimeSpan::FromMinutes(1)), Step(5);
        }
    }

    // Spoils the next reply of one service method, if he calls it. No method is chosen again before all others have been.
    void LoseNextReplyOfAnyMethod() {
        if (methodsToLose.IsEmpty())
            methodsToLose = Server::ServiceMethod::All().Select([](const auto* method) { return std::string(method->name); });
        const std::string method = methodsToLose.TakeAt(whim.Index(methodsToLose.Count()));
        backend.Command(Format("fail {0} {1}", AnyOf("lose|cut|damage"), method.substr(method.find('/') + 1)));
    }

    void RestartBackend() {
        backend.Kill();
        StepSeconds(whim.Pick(List<double>{0.1, 5, 20}));
        backend.Start();
        weather.StepIn();
        backend.Core().SetLatestPlayerId(CorvaneEngine::PlayerId());
        // If the backend is down when the game starts, the game turns to the real server in its build settings. So it is started again.
        if (!HasStarted()) Kill(), Launch(), Arrive();
    }

    void BreakSomething() {
        const std::string trouble =
            AnyOf("fail http|fail silence|fail lose|fail cut|fail damage|fail echo|fail 1|fail lose spinV2|"
                  "fail cut collect|kill socket|refuse socket|mute pong|fail 13|fail 2005 spinV2|fail cut AssetBundles|"
                  "fail damage AssetBundles 4|fail http raids|fail lose raids|delay 300|delay 2500|heal|kill|restart");
        Note(trouble);
        if (trouble == "kill") Kill(), Launch(), Arrive();
        else if (trouble != "restart") backend.Command(trouble);
        else if (HasStarted()) RestartBackend();
    }

    void LetHappen(const std::string& event) { weather.LetHappen(event); }

    // Makes his next spin complete a level, a quest, a location, pieces of the puzzle and a round of bingo.
    void LetMuchHappenAtOnce() {
        if (!HasStarted()) return;
        for (const char* event :
             {"quest do all", "journey step", "pass exp 3000", "puzzle points 500", "bingo win", "piggy full", "raid attack"})
            LetHappen(event);
        PlayerStatsTO& stats = *Stats()->PlayerStatsTO();
        const Ptr<PlayerLevelVO> next = GameEngine::GetVO<PlayerLevelVO>(ToText(stats.Level + 1));
        if (!next || !IsConnectionIdle() || !IsInSync()) return;
        stats.XP = next->XPRequired - 1;
        // The command below is for the player who called last. A late request may have come from another of his accounts.
        backend.Core().SetLatestPlayerId(stats.PlayerId);
        backend.Command(Format("set PlayerStatsTO.XP {0}", stats.XP));
    }

    void Arrive() {
        for (int looks = 0; !HasStarted(); ++looks) {
            if (looks == 60) backend.Command("heal"); // every broken connection works again at some time
            if (looks > 80) BeStuck("The game doesn't start");
            StepSeconds(3);
            if (CanTap("primaryButton")) Do("tap primaryButton");
        }
    }

    static bool IsConnectionIdle() { return Cast<BaseGateway>(GameEngine::Gateway())->IsIdle(); }

    static bool IsHome() {
        return HasStarted() && Home() && !Home()->IsSuspended() && CanTap(Games) && CanTap("settingsButton") &&
               !GameEngine::UIManager()->HasBlockerSpinner() && !Home()->Rooms().AreCurtainsMoving() && IsConnectionIdle();
    }

    static bool MayLeave() {
        const Ref<SceneObject> home = ScriptPlayer::FindShown("homeButton");
        return home && home->Get<Selectable>()->CanBeUsed() && ScriptPlayer::CanTap(*home);
    }

    // Whether he may leave the machine. He may not while it owes him respins.
    static bool IsAtRestingMachine() {
        const Ref<BaseSlotsMachineView> machine = Scene::Root().GetInChildren<BaseSlotsMachineView>();
        return machine && machine->IsAtRest() && machine->IsInStandardGame() && !machine->ActiveController()->IsFreeOfCharge() &&
               CanTap("homeButton");
    }

    void BeStuck(std::string what) {
        for (const Ref<Selectable>& control : Scene::Root().GetAllInChildren<Selectable>())
            if (control->CanBeUsed() && ScriptPlayer::CanTap(control->OwnerSceneObject()))
                what += "\n  he can tap " + control->OwnerSceneObject().Path();
        throw ScriptFailure(what + "\n" + Text::Join(FrameLoop::Report(), "\n"));
    }

    // A looping sound plays until the game stops it. If the game forgets that, another copy plays after each start of the sound. So the
    // test fails if three copies play at once.
    void ExpectNoSoundToPlayForEver() {
        std::map<std::string, int> loops;
        for (const std::string& line : FrameLoop::Report())
            if (line.starts_with("sound ") && line.ends_with("looping")) ++loops[line.substr(0, line.find(','))];
        for (const auto& [sound, count] : loops) EXPECT_LT(count, 3) << sound;
    }

    // Fails the test for each logged error, unless a broken connection explains it, or something that he may do, such as cancelling a
    // purchase, or looking for a holiday's offer before the game has fetched it, some seconds after the holiday's start.
    void CheckErrors() {
        static const List<std::string> expected =
            Text::Split("HTTP error|server connection error|download had an error|Forced failure|Failed to execute service batch|"
                        "Batch execution failed|HandleExecutionError|fetchPlayer] failed|Failed to sync player state|"
                        "RegisterPushNotificationTokenService failed|OnCollectRewardServiceFail|OnGetAccount failed|"
                        "OnGetOwnedRaffleTickets had an error|Failed to award|Failed to verify|This receipt was honoured before|"
                        "This free product is not due|linked to another account|Error downloading environment|Unable to download T&S|"
                        "The battle has no spin left|The connection broke while a battle was starting|OnPurchaseFailed|"
                        "Unable to find offer for current holiday event",
                        '|');
        // These errors come when this phone learns late what he has done on the other one.
        static const List<std::string> surprises =
            Text::Split("player stats state are out of sync|ValidateOnPlayerStatsRecieved|OnValidateStateServiceSuccess|State sync failed|"
                        "serviceErrorCode[2005]|is not ready to be collected yet|A service in the batch returned an error|"
                        "Service [slotsService|Service [Blackjack",
                        '|');
        // One of the `defeats` shows that the game has given up its connection. After that, everything that waits for a reply or a picture
        // may log one of the `laments`.
        static const List<std::string> defeats = Text::Split("HandleExecutionError|Failed to load bundle|Failed to execute service [", '|');
        static const List<std::string> laments =
            Text::Split("Failed to |failed to load|State sync failed|due to missing|in error|Unable to |customErrorMessage[Raids ", '|');
        const auto hasAny = [](const std::string& error, const List<std::string>& parts) {
            return parts.Any([&](const std::string& part) { return Text::Contains(error, part); });
        };
        hasGivenUp |= Errors().Any([&](const std::string& error) { return hasAny(error, defeats); });
        for (const std::string& error : Errors())
            if (!hasAny(error, expected) && !(hasGivenUp && hasAny(error, laments)) && !(hasPlayedElsewhere && hasAny(error, surprises)))
                ADD_FAILURE() << error;
        ForgetErrors();
        const auto gateway = Cast<BaseGateway>(GameEngine::Gateway());
        hasGivenUp &= !gateway || gateway->IsSuspended();
    }

    const std::chrono::steady_clock::time_point birth = std::chrono::steady_clock::now();
    std::map<std::string, int> taps;
    std::string latest;
    bool hasGivenUp = false;
    List<std::string> unseenMachines = AllMachines();
    List<std::string> unseenWindows =
        LobbyWindow::All().Select([](const LobbyWindow* window) { return std::string(window->name); }).Where([](const std::string& window) {
            return LobbyWindow::Of(window)->fill;
        });
    List<std::string> methodsToLose;
    std::string toldThere;
    int boughtThere = 0;
};

TEST_F(RestlessMonthTest, NeverStuckAndInSyncEachEvening) {
    Start();
    SetLevel(whim.Pick(List<int>{1, 20, 120}));
    GiveCoins(whim.Pick(List<int>{0, 10'000'000, 1'000'000'000}));
    while (IsToLiveOn() && !HasFailure()) {
        ++day;
        Visit(day > 30 || whim.Chance(0.1) ? 150 : 12);
        GoHome();
        // Lets the game fetch the coins that he has won or spent on his other phone. By itself it may do so only after the next full hour.
        if (hasPlayedElsewhere) Stats()->OnCoinsDiffer(), StepSeconds(4), GoHome();
        ExpectBothSidesToOwnTheSame();
        hasPlayedElsewhere = false;
        Sleep();
    }
}

}
}
