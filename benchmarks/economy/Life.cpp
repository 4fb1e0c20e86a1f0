/*
 * Plays a simulated player's days against a backend that runs in the same process and takes its
 * time from the variable `now`. `LiveADay` moves that clock and, in one or more visits, collects
 * gifts, raids, claims rewards and spins. `Ask` sends a request, keeps the reply in `latest`,
 * where later steps read quests and scratch cards, and books the change of coins in `income`.
 * Spins go around `Ask`: a hook sums their stakes and wins in `takings`, and `PlayRound` books the
 * difference. Raids and tournament scores change the player's data directly, so they commit it
 * themselves.
 */
#include "benchmarks/economy/Life.h"

#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/Turns.h"
#include "backend/slots/MachineVisit.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/assets/CookedContent.h"
#include "game/features/chainsales/ChainSalesRecords.h"
#include "game/features/clans/ClansRecords.h"
#include "game/features/dailyrewards/DailyRewardsRecords.h"
#include "game/features/gamepass/GamePassRecords.h"
#include "game/features/gifts/GiftRecords.h"
#include "game/features/holiday/HolidayRecords.h"
#include "game/features/inbox/InboxRecords.h"
#include "game/features/invitational/InvitationalReplyRecords.h"
#include "game/features/journey/JourneyRecords.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/features/quests/QuestsRecords.h"
#include "game/features/raids/server/Raider.backend.h"
#include "game/features/store/StoreRecords.h"
#include "game/features/tournaments/Tournaments.backend.h"
#include "game/features/tournaments/mini/MiniTournamentRecords.h"
#include "game/lobby/games/LobbyGames.backend.h"
#include "tests/support/BasicStrategy.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The visits of a day are spread over the 16 waking hours: with 8 visits, one is due every 2
// hours.
constexpr std::int64_t SpinMs = 6'000, FreeSpinMs = 3'000, Waking = 16 * Dates::HourMs;
constexpr int SpinsAtOneMachine = 10;

// The backend's time, in milliseconds. One variable is enough, as only one `Life` is played at a time.
std::int64_t now = 0;

// The coins that players have staked and won at machines, in all spins. They don't include the coins that a player gets for a new level.
struct Takings {
    // These sums aren't reset between lives, so only differences count. `PlayRound` copies them
    // before a round and subtracts the copy afterwards.
    std::int64_t staked = 0, won = 0;
} takings;

const SpinHook bookkeeper({.answer = [](Server::Call&, const Server::Spin& spin, JsonValue&) {
    takings.staked += spin.cost;
    takings.won += spin.record.AllWinnings() + spin.record.MysteryProgressivesWins;
}});

// The source of a call's coins, as a key of `income`: the service's name, or the id of a daily reward.
std::string SourceOf(std::string_view method, const List<std::string>& fields) {
    // "giftBoxService/claimGiftBox" gives "giftBox". A method that starts with "dailyReward" must
    // have a field, as its first one becomes the key.
    return method.starts_with("dailyReward") ? fields.First() : std::string(method.substr(0, method.find("Service")));
}

// The machine's folder: "SavannaHunt" for the game "SavannaHuntSlots".
std::string TitleOf(std::string_view game) { return std::string(game.substr(0, game.rfind("Slots"))); }

}

Life::Life(const Habits& habits, int number)
    : habits(habits), start(Dates::FromText("2026-01-05T08:00:00Z")), taste(std::uint64_t(number)) {
    Random::SeedAll(std::uint64_t(number));
    // The clock must be set before the core is created, because the core reads `now` through its
    // time source. Otherwise it would start at 0, or at the time when the previous life ended.
    now = start;
    core = Create<BackendCore>(
        BackendOptions{.authority = "life.test", .cookedFolder = CookedContent::Folder(), .timeSource = [] { return now; }});
    // `me` is still null during this call, so `Send` passes 0 as the secret and `Ask` books no
    // income. The coins that a new player starts with therefore don't appear in `income`.
    const auto made = Ask<FetchPlayerServiceResponse>("playerService/requestCreateNewPlayer", {"1", "Android", "Guest", "phone"});
    id = made->PlayerTO->PlayerId;
    me = core->Store().Find(id);
}

Life::~Life() {
    // The core goes first, so that objects which are retired while it is destroyed are freed by
    // the next call too.
    core = nullptr;
    Creation::FreeRetired();
}

std::string Life::EntryOf(std::string_view name, const List<std::string>& fields) const {
    const ServiceMethod* method = ServiceMethod::All().Find([&](const ServiceMethod* each) { return each->name == name; });
    // With the lead `PlayerAndConfig`, the entry is "name/id/1/fields", with any other lead except
    // `Nothing` it is "name/1/fields", and with `Nothing` the fields follow the name at once. They
    // are escaped one by one, so that a slash in a field can't split it.
    std::string entry(name);
    if (method->options.lead == Lead::PlayerAndConfig) entry += "/" + id;
    if (method->options.lead != Lead::Nothing) entry += "/1";
    for (const std::string& field : fields) entry += "/" + Url::Escape(field);
    return entry;
}

// Returns just the body, whatever the outcome. Callers have to find out themselves whether the
// backend refused: `Ask` looks at the batch reply, `PlayRound` at the count of turns. Each request
// gets a new number as its id.
std::string Life::Send(const std::string& path, std::string body) {
    return core
        ->OnRequest({.method = "POST",
                     .url = Format("/gateway/{0}?playerId={1}&secret={2}", path, id, me ? me->Secret() : 0),
                     .body = std::move(body),
                     .headers = {{Pelmont::RequestIdHeader, ToText(++requests)}}})
        .body;
}

std::string Life::Ask(std::string_view name, const List<std::string>& fields) {
    const std::int64_t before = me ? Coins() : 0;
    const std::string entry = EntryOf(name, fields);
    // The call travels as a batch with a single entry. The whole batch reply stays in `latest`
    // until the next `Ask`, as its slices show quests, scratch cards and the game pass after this
    // call.
    latest = FromJson<BaseBatchResponse>(Send("batchExecutor/executeBatch", Url::EncodeForm({{"batch", entry}})));
    if (!latest->IsSuccessful()) Throw(Format("{0} was refused: {1}", entry, latest->BatchResponses.At(0)));
    if (me) income.Ensure(SourceOf(name, fields)) += Coins() - before;
    return latest->BatchResponses.First();
}

std::int64_t Life::LowestBet(const Machine& machine) { return machine.plan.multipliers.First() * machine.plan.minBets.First(); }

void Life::LiveADay() {
    // Read before the new day starts, so that `spinsAfterRuin` measures the free coins of the day
    // after the ruin, not of the same day.
    const bool wasRuined = daysWithoutCoins > 0;
    BeginDay();
    for (int visit = 0; visit < habits.visits; ++visit) {
        // `BeginDay` has already counted the day up, hence `day - 1`. With 2 visits, they are due
        // 0 and 8 hours after the day's start. The maximum keeps the clock from going back if an
        // earlier visit lasted longer than that.
        now = std::max(now, start + (day - 1) * Dates::DayMs + visit * Waking / habits.visits);
        const std::int64_t before = Coins();
        OpenGifts();
        // 50,000 free coins at a lowest bet of 1,000 make 50 spins. The value is set once and then
        // kept, even if he runs out of coins again.
        if (wasRuined && !spinsAfterRuin) spinsAfterRuin = (Coins() - before) / LowestBet(ChooseMachine());
        Raid();
        Collect();
        if (habits.playsInvitationals) PlayInvitational();
        // 200 spins in 8 visits are 25 in each. The division drops a remainder.
        Spin(habits.spinsPerDay / habits.visits);
        now += Dates::MinuteMs;
        // The second round of collecting takes what the spins have just completed.
        Collect();
    }
    NoteStanding();
}

void Life::BeginDay() {
    Creation::FreeRetired();
    // The first day begins at `start` itself, as `day` is raised after its use. From then on it is
    // 1, the number under which `Note` records what he reaches that day.
    now = start + day++ * Dates::DayMs;
}

void Life::NoteStanding() {
    // A player of level 30 notes 10 and 25 again on each day, but `Note` keeps the day that it
    // recorded first.
    for (const int level : {10, 25, 50, 100})
        if (Stats().Level >= level) Note(Format("level {0}", level));
    Server::Call call = Call();
    // Counts down from the current tier, so that a player who jumps from VIP 1 to VIP 3 gets a day
    // for VIP 2 as well.
    for (int tier = Account(call).VipStatus()->VIPTierVO->Level; tier > 0; --tier) Note(Format("VIP {0}", tier));
}

void Life::OpenGifts() {
    const auto payload = Ask<FetchPlayerServiceResponse>("playerService/fetchPlayer");
    const OtherMembers& slices = payload->Slices;
    const auto daily = slices.As<DailyRewardsSlice>();
    for (const auto& reward : daily->DailyRewards)
        if (reward->RewardTime <= now) Ask("dailyRewardService/collectDailyRewards", {reward->RewardId});
    if (Dates::FromText(payload->PlayerTO->NextBonusDate) <= now) Ask("playerService/collectDailyBonus");
    // Claimed at each visit without a look at whether it is ready. `Ask` throws on a refusal, so
    // this relies on the backend accepting such a claim.
    Ask("giftBoxService/claimGiftBox");
    if (slices.As<HolidaySlice>()->IsHolidayCalendarAvailableToClaim) Ask("holidayEventService/collectCalendarReward");
    if (const auto sale = slices.As<ChainSalesSlice>()->ChainSalesPlayerInfoTO) TakeFreeLink(sale->LevelId);

    // This comes from the payload fetched above. A player who joins a clan below therefore sends
    // his first gifts at a later visit.
    const bool isInClan = !slices.As<ClansSlice>()->PlayerClanInfoTO->ClanId.empty();
    if (isInClan) {
        SendGifts();
        // `std::exchange` stores today and returns the day of the last purchase, so the command
        // runs once a day, at the first visit in a clan. The initial 0 differs from any day, as
        // days count from 1.
        if (std::exchange(dayOfMatesPurchase, day) != day) Command("clan share");
    } else if (Stats().Level >= core->Config().WholeSetting("JoinClanMinPlayerLevel")) Command("clan join");
}

void Life::TakeFreeLink(const std::string& levelId) {
    // An unknown level gives null and is skipped, and so is a product that costs something. The
    // number of requests so far makes each "Free-" text different from the earlier ones of this
    // life.
    const Ptr<ChainSalesLevelVO> level = core->Config().Rows<ChainSalesLevelVO>("ChainSalesLevels").Get(levelId);
    if (level && core->Config().Row<StoreProductVO>("StoreProducts", level->ProductId).IsFree())
        Ask("StoreService/buyProduct", {"1", "Android", level->ProductId, "null", Format("Free-{0}", requests)});
}

// Sends gifts to the player's clan mates. They send some back, which he finds in his inbox.
void Life::SendGifts() {
    const auto friends = Ask<GetFriendsInfoServiceResponse>("giftService/getFriendsInfo", {"null"})->clanFriendInfoList;
    const List<std::string> ids = friends.Select([](const Ptr<FriendInfo>& one) { return one->PlayerId; });
    // All mates go into one field, such as "id1&id2".
    Ask("giftService/sendGifts", {Text::Join(ids, "&"), GiftType::COINS, "5000"});
}

void Life::Raid() {
    const std::int64_t before = Coins();
    // The raider works on the player's data without requests. That is why the result is committed
    // and booked as "raids" here, which `Ask` would otherwise do for the coins.
    Raider raider(Call());
    while (raider.Holds("RaidEnergy") >= habits.raidBet) {
        raider.Spin(habits.raidBet);
        while (raider.Holds("RaidAttack") > 0) raider.Steal(raider.PickRandomly().enemyUserInfo.playerId);
        while (raider.Holds("RaidChest") > 0) raider.OpenStash();
    }
    core->Store().Commit();
    income.Ensure("raids") += Coins() - before;
}

void Life::PlayInvitational() {
    const auto payload = Ask<FetchPlayerServiceResponse>("playerService/fetchPlayer");
    Server::Call call = Call();
    const Ptr<TournamentTO> running = RunningTournament(call, TournamentDataSource::Invitational);
    // Being enrolled means that he has played already, so he plays each tournament once.
    if (!running || running->IsEnrolled) return;
    std::string code = InvitationalCode(*running->InvitationalTournamentConfig);
    for (const auto& message : payload->Slices.As<InboxSlice>()->InboxTO->Messages)
        if (!message->InvitationalCode.empty()) code = message->InvitationalCode;
    if (code.empty()) return;
    Ask("playerService/enrollInvitationalPlayer", {code, "null"});
    // The chips are played here, outside the backend, and just their total is handed over as the
    // score.
    ScoreInTournament(call, TournamentDataSource::Invitational, WinWithChips(*running));
    core->Store().Commit();
}

// Buys a code with which the player can join the invitational. Empty if codes aren't sold to everybody, or if he can't pay.
std::string Life::InvitationalCode(const InvitationalConfig& config) {
    // No cost means that the code is free. It is still requested, with "null" for both the type
    // and the value of the price.
    const Ptr<InvitationalCost> cost = config.FirstCost(false);
    if (!config.IsOpenForAll || (cost && Stats().PremiumCurrency < cost->ToStorageItem()->AmountToStore)) return {};
    const List<std::string> price = cost ? List<std::string>{cost->CostType, cost->CostValue} : List<std::string>{"null", "null"};
    return Ask<PurchaseInvitationalCodeResponse>("playerService/purchaseInvitationalCode", {"null", price[0], price[1]})->InvitationalCode;
}

std::int64_t Life::WinWithChips(const TournamentTO& tournament) {
    constexpr int Hours = 2, HandsAnHour = 300, SpinsAnHour = 900;
    std::int64_t chips = tournament.InvitationalTournamentConfig->InvitationalBalance, won = 0;
    if (tournament.TournamentTypeEnum() == TournamentTypeEnum::BlackJack) {
        constexpr std::int64_t Bet = 1000;
        Blackjack::Table table;
        // He plays at most 600 hands, and starts one only with 4,000 chips or more. That covers
        // four bets, as when he splits a pair and doubles both hands.
        for (int hand = 0; hand < Hours * HandsAnHour && chips >= 4 * Bet; ++hand) {
            table.Deal(Bet, taste);
            while (table.IsInPlay()) table.Play(Blackjack::BasicStrategy(table));
            // The bets are read after the hand is played, because doubling and splitting change
            // them. `chips` decides how long he can go on, while the result is the sum of the
            // scores.
            for (const Blackjack::Hand& played : table.hands) chips -= played.bet;
            chips += table.Won(), won += table.Score();
        }
        return won;
    }
    const Machine& machine = ChooseMachine();
    MachineVisit visit{.machine = &machine, .session = {.seed = std::int64_t(taste.NextBits() >> 1)}};
    // At most 1,800 spins. With 10,000 chips, 3,000 staked and 1,500 won, he has 8,500 left and
    // goes on if that pays the lowest bet. The result is the 1,500 that he won, not the chips
    // left.
    for (int spin = 0; spin < Hours * SpinsAnHour && double(chips) + visit.won - visit.cost >= double(LowestBet(machine)); ++spin)
        visit.Play({machine.plan.multipliers.First()});
    return std::int64_t(visit.won);
}

void Life::Collect() {
    const OtherMembers slices = Ask<FetchPlayerServiceResponse>("playerService/fetchPlayer")->Slices;
    ClaimQuest();
    if (const auto pass = slices.As<GamePassSlice>()->GamePassConfig) {
        // `slices` dates from before `ClaimQuest`, but `latest` is the reply to its last claim, so
        // the level is up to date.
        const std::int64_t level = latest->Slices.As<GamePassBatchSlice>()->PlayerGamePass->Level;
        if (level >= core->Config().Rows<GamePassLevelsVO>("GamePassLevels").Count()) Note("whole pass");
        Ask("gamePassService/claimGamePassReward", {pass->Id});
    }
    if (const auto journey = slices.As<JourneySlice>()->PlayerJourneyData; journey && journey->UnclaimedLocationCount > 0) {
        if (journey->CurrentLocation->IsComplete()) Note("journey map");
        Ask("journeyService/claimRewards", {journey->CurrentMap->Id, "1"});
    }
    if (const auto puzzle = slices.As<PuzzleSlice>()->PuzzleInfo)
        for (const std::string& milestone : puzzle->PuzzleTO->UnlockedMilestones) {
            Ask("puzzleService/claimMileStone", {"1", puzzle->PuzzleEvent->Id, milestone});
            if (core->Config().Row<PuzzleMilestoneVO>("PuzzleMilestones", milestone).Title == "PuzzleGrandPrize") Note("puzzle");
        }
    ClaimContests(slices.As<TournamentsSlice>()->WonTournaments, '@', "tournamentsService/claimTournamentReward");
    ClaimContests(slices.As<MiniTournamentsSlice>()->WonMiniTournaments, '#', "miniTournamentsService/claimTournamentReward");
    const auto inbox = slices.As<InboxSlice>()->InboxTO;
    for (const auto& message : inbox->Messages)
        if (!message->Rewards.IsEmpty()) {
            Ask("inboxService/collectMessage", {ToText(message->Id)});
            // `Ask` has booked the message's coins under "inbox". They move to the message's
            // template, and "inbox" goes back to 0 for the next message.
            income.Ensure(message->TemplateId) += std::exchange(income.Ensure("inbox"), 0);
        }
    // The albums come first, as `ScratchCards` starts from the reply that they leave in `latest`.
    FillAlbums();
    ScratchCards();
}

// Collects the quest's tasks until none is finished. After each one, the next may be finished already.
void Life::ClaimQuest() {
    // Reads `latest` anew on each call, as each claim replaces it. Without an active quest, the
    // loop ends at once.
    const auto nextDone = [&] {
        const Ptr<QuestTO> quest = latest->Slices.As<QuestsBatchSlice>()->ActiveQuestTO;
        return quest ? quest->QuestItemsTOs.Find([](const auto& item) { return item->Is(AchievementStateEnum::Completed); }) : nullptr;
    };
    while (const Ptr<QuestItemTO> item = nextDone()) Ask("questService/collectQuestItem", {item->AchievementId});
}

void Life::ClaimContests(const std::string& won, char separator, const char* method) {
    // With '@' as the separator, "a@1,b@2" leads to claims for "a" and "b". An empty text leads to
    // none.
    for (const std::string& contest : Text::Split(won, ',', Text::Empties::Drop)) Ask(method, {Text::Split(contest, separator).First()});
}

void Life::ScratchCards() {
    while (const Ptr<ScratcherTO> card = latest->Slices.As<ScratchersBatchSlice>()->Scratchers.At(0))
        Ask("scratchersService/collectScratcher", {card->ScratcherVoId, card->ScratcherGUID});
}

void Life::FillAlbums() {
    // The flag is cleared as a pass begins, and set again if an album did anything. Another pass
    // then fetches fresh data, until one pass finds nothing to do.
    for (bool isBusy = true; std::exchange(isBusy, false);) {
        const auto albums = Ask<GetPlayerCardCollectionResponse>("cardCollectionService/getCardCollectionData");
        for (const auto& album : albums->PlayerCardCollectionsTOList) isBusy |= FillAlbum(*album);
    }
}

// Opens chests and claims rewards. True if it did any of this, as the album may then have more to claim.
bool Life::FillAlbum(const PlayerCardCollectionsTO& album) {
    GameConfig& config = core->Config();
    const std::string& season = album.ActiveSeason->Id;
    bool isBusy = false;
    for (const Ptr<StorageItemSTO>& chest : album.CollectedChests)
        for (std::int64_t left = chest->AmountToStore; left > 0; --left, isBusy = true)
            Ask("cardCollectionService/openChest", {chest->StorageItemId, season});
    // The cards from these chests aren't in `album`, which was fetched before. The next pass sees
    // them and claims the pages that they complete.
    if (isBusy) return true;

    const auto isWanting = [&](const std::string& book) {
        return config.Rows<CollectionCardVO>("CollectionCard").Values().Any([&](const auto& card) {
            return card->CollectionBookId == book && !album.CollectedCards.Contains(card->Id);
        });
    };
    for (const std::string& book : album.ActiveSeason->CollectionBookList) {
        if (album.ClaimedBookRewards.Contains(book) || isWanting(book)) continue;
        Ask("cardCollectionService/claimCollectionBookReward", {book, season});
        Note("page of " + season);
        isBusy = true;
    }
    // The book rewards claimed just now aren't in `album` either, so the reward for the season
    // waits for a pass that claims no book.
    if (!isBusy && album.ClaimedBookRewards.Count() == album.ActiveSeason->CollectionBookList.Count() &&
        !album.ActiveSeason->IsRewardClaimed) {
        Ask("cardCollectionService/claimCollectionSeasonReward", {season});
        Note("whole " + season);
    }

    // He saves his stars for the best chest.
    Ptr<CatalogItemsVO> best;
    // The best chest is the one that costs the most stars in this season. He exchanges nothing
    // while he can't afford it, even if a cheaper one is within reach.
    for (const auto& [row, item] : config.Rows<CatalogItemsVO>("CatalogItems"))
        if (item->GroupId == season && (!best || item->Cost1Amount > best->Cost1Amount)) best = item;
    if (!best || album.CollectedStars < best->Cost1Amount) return isBusy;
    // The time stamp is in seconds and the clock in milliseconds: 90 becomes 90,000. If the next
    // exchange isn't allowed yet, the clock jumps to that moment.
    now = std::max(now, album.NextStarRedemptionTimeStamp * 1000);
    Ask("cardCollectionService/exchangeStars", {best->Id, season});
    return true;
}

void Life::Spin(int spins) {
    const Machine* machine = nullptr;
    for (int spin = 0; spin < spins; ++spin) {
        // This is true for spin 0 too, so `machine` is set before its first use. In 25 spins, he
        // chooses at 0, 10 and 20.
        if (spin % SpinsAtOneMachine == 0) machine = &ChooseMachine();
        if (Coins() < LowestBet(*machine)) {
            ++daysWithoutCoins;
            Note("no coins");
            return;
        }
        PlayRound(*machine, ChooseBet(*machine));
    }
}

// The machine that the journey's next task asks for, else the one of a quest's task, else any.
const Machine& Life::ChooseMachine() {
    Server::Call call = Call();
    // The candidates are added from the least to the most wanted, and the last one that isn't
    // empty wins. The random open game stays if neither a quest nor the journey names one.
    List<std::string> games{taste.Pick(OpenGames(call))};
    const auto journey = Ask<PlayerJourneyDetailsResponse>("journeyService/getPlayerData", {"1"})->PlayerJourneyData;
    if (const Ptr<QuestTO> quest = latest->Slices.As<QuestsBatchSlice>()->ActiveQuestTO)
        for (const Ptr<QuestItemTO>& item : quest->QuestItemsTOs)
            if (item->Is(AchievementStateEnum::InProgress))
                games.Add(core->Config().Row<QuestItemVO>("QuestsItems", item->AchievementId).TargetGame);
    games.Add(journey->CurrentLocation->GameId);
    games.RemoveAll([](const std::string& game) { return game.empty(); });
    return Machine::OfTitle(CookedContent::Folder(), TitleOf(games.Last()));
}

Life::Bet Life::ChooseBet(const Machine& machine) const {
    // The lowest bet needs no check against his habits, so he has a bet even when his balance is
    // small.
    Bet best{machine.plan.multipliers.First(), LobbyTypeEnum::Lobby};
    // Later matches replace earlier ones, so multipliers must rise, and a high roller bet that he
    // can afford beats one of the lobby. With 100,000 coins and `leastBetsInBalance` 200, he bets
    // at most 500. The setting needs a level for each multiplier, as both lists share the index.
    const auto climb = [&](const List<std::int64_t>& multipliers, const char* unlockLevels, LobbyTypeEnum room) {
        const List<std::string> levels = Text::Split(core->Config().Setting(unlockLevels), '&');
        for (int i = 0; i < multipliers.Count(); ++i)
            if (Stats().Level >= Parse::Int(levels[i]).value() &&
                double(multipliers[i] * machine.plan.minBets.First()) * habits.leastBetsInBalance <= double(Coins()))
                best = {multipliers[i], room};
    };
    climb(machine.plan.multipliers, "BetLevelUnlockLevels", LobbyTypeEnum::Lobby);
    climb(machine.plan.highRollerMultipliers, "HighRollerBetLevelUnlockLevels", LobbyTypeEnum::HRR);
    return best;
}

// Plays a spin and the free spins that it wins. To save half of the time, it sends each spin without a batch, and reads what has happened
// from the backend's own data instead of the reply.
void Life::PlayRound(const Machine& machine, const Bet& bet) {
    const std::int64_t before = Coins();
    const Takings earlier = takings;
    const auto session = [&]() -> const SlotSession& { return me->Peek<SlotSession>(); };
    // What a machine has kept from earlier rounds goes along with the first spin only. It is
    // cleared after that, and the free spins send "null".
    std::string mode, collected = machine.plan.state.IsKept() ? machine.Collected(*me->Get<BetStates>(machine.plan.title)) : "";
    do {
        // An empty mode marks the paid spin. With 10 free spins, a round takes 6 + 30 = 36
        // seconds.
        now += mode.empty() ? SpinMs : FreeSpinMs;
        const std::int64_t turns = TurnsTaken(*me, "Slots");
        const std::string reply =
            Send(EntryOf("slotsService/spinV2", {machine.FindMode(mode)->id, ToText(bet.multiplier), "null", "0",
                                                 collected.empty() ? "null" : collected, ToText(turns), std::string(NameOf(bet.room))}));
        // A spin that the backend accepts raises the count of turns. If the count is unchanged,
        // the spin was refused, and going on could repeat the loop forever.
        if (TurnsTaken(*me, "Slots") == turns) Throw("A spin was refused: " + reply);
        collected.clear();
        // The backend's open round names the mode of the next spin. The loop ends when no round is
        // open any more.
        if (session().round) mode = session().round->mode;
        if (session().round && !session().round->offers.IsEmpty())
            Send(EntryOf("slotsService/grandCoinFeatureRewardSelect", {machine.plan.title, "0"}));
    } while (session().round);

    const std::int64_t cost = takings.staked - earlier.staked, won = takings.won - earlier.won;
    staked += cost;
    income.Ensure("machines") += won - cost;
    // What the spins don't explain counts as coins for new levels. If he stakes 100, wins 250 and
    // has 650 more than before, "machines" gets 150 and "levels" 650 - 250 + 100 = 500.
    income.Ensure("levels") += Coins() - before - won + cost;
}

}
