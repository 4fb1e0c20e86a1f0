// The players' card albums: spins drop chests, chests contain cards, and complete books pay prizes.
#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/players/Announcements.h"
#include "backend/slots/Machine.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "game/features/collections/CollectionsRecords.h"
#include "game/features/holiday/Catalog.backend.h"
#include "game/features/inbox/Inbox.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// When the players can collect the cards of an album. The books of a small album (a mini collection) open one after the other, in `stages`,
// with a short break between them.
struct SeasonPlan {
    bool IsMini() const { return stages > 0; }
    bool HasItsTurn(std::int64_t now) const { return IsMini() || schedule.Latest(now).TurnOf(LargeAlbums) == turn; }

    static constexpr int LargeAlbums = 2;
    const char *id, *starSetting, *chestsSetting;
    Schedule schedule;
    int turn = 0; // a large album's place in the order in which these albums run
    int stages = 0;
};

constexpr Schedule EightWeeks{.length = TimeSpan::FromDays(56)};
constexpr SeasonPlan SeasonPlans[] = {
    {"TimeMachine", "StarCurrencyId", "CollectionChestCurrencyIds", EightWeeks},
    {"GrandTour", "StarCurrencyId", "CollectionChestCurrencyIds", EightWeeks, 1},
    {"SweetShop", "MiniStarCurrencyId", "MiniCollectionChestCurrencyIds", {.length = TimeSpan::FromDays(12)}, 0, 3}};
constexpr std::int64_t StageBreakSeconds = 10 * 60;

// A player's album of one season. It starts empty again each time the season runs.
struct KeptAlbum {
    std::int64_t Run = -1;
    bool IsRewardClaimed = false;
    int PrestigeCount = 0;
    PlayerCardCollectionsTO Collected;

    FIELDS(KeptAlbum, void, Run, IsRewardClaimed, PrestigeCount, Collected)
};

const FeatureSwitch chestSwitch("chests");

// For tests: cards that a developer's command has put into the player's next chests.
struct StackedCards {
    List<std::string> Ids;

    FIELDS(StackedCards, void, Ids)
};

List<Ptr<StorageItemSTO>> ItemsOf(const CollectionPrizeVO& prize) {
    List<Ptr<StorageItemSTO>> items;
    for (const auto& [itemId, amount] : prize.Rewards()) items.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
    return items;
}

// The calling player's album of a season, in the current run of that season.
class Album {
public:
    // The plans of the seasons that are running now.
    static List<const SeasonPlan*> Plans(Call& call) {
        return KnownPlans(call).Where([&](const SeasonPlan* plan) { return plan->HasItsTurn(call.Now()); });
    }
    // The calling player's album of the season, or nothing if that isn't running.
    static std::optional<Album> Find(Call& call, const std::string& seasonId) {
        const SeasonPlan* plan = Plans(call).Find([&](const SeasonPlan* each) { return each->id == seasonId; });
        return plan ? std::optional(Album(call, *plan)) : std::nullopt;
    }

    // The running season for whose album the item is, if it is a star or a chest with cards. Null for other items.
    static const SeasonPlan* PlanOfItem(Call& call, const std::string& itemId) {
        return Plans(call).Find([&](const SeasonPlan* plan) {
            return itemId == call.Config().Setting(plan->starSetting) ||
                   Text::Split(call.Config().Setting(plan->chestsSetting), '&').Contains(itemId);
        });
    }

    Album(Call& call, const SeasonPlan& plan)
        : call(call), plan(plan), row(call.Config().Row<CardCollectionSeasonVO>("CardCollectionSeason", plan.id)),
          run(plan.schedule.Latest(call.Now())), kept(call.Player().Get<KeptAlbum>(plan.id)), collected(kept->Collected) {}

    // Starts a new run of the season. The player keeps the stars and unopened chests of his last album. Prizes that he hasn't claimed go to
    // the inbox.
    void BeginRun() {
        KeptAlbum fresh{.Run = run.number};
        List<Ptr<StorageItemSTO>> due;
        for (const SeasonPlan* last : KnownPlans(call))
            if (last->IsMini() == plan.IsMini() && call.Player().Has<KeptAlbum>(last->id)) Album(call, *last).Close(fresh.Collected, due);
        *kept = fresh;
        PostLeftovers(call, "AlbumLeftovers", due);
    }

    Ptr<CardCollectionSeasonTO> Season() const {
        const auto season = Create<CardCollectionSeasonTO>();
        season->Id = plan.id;
        season->StartTimeStamp = run.start / 1000;
        season->EndTimeStamp = run.end / 1000;
        season->CollectionBookList = row.BookIds();
        season->IsRewardClaimed = kept->IsRewardClaimed;
        season->PrestigeCount = kept->PrestigeCount;
        season->CollectionType = plan.IsMini() ? season->COLLECTION_TYPE_MINI : season->COLLECTION_TYPE_REGULAR;
        for (int stage = 0; stage < plan.stages; ++stage) season->CollectionTimeLines.Add(Timeline(stage));
        return season;
    }

    Ptr<PlayerCardCollectionsTO> Record() const {
        const auto record = Create<PlayerCardCollectionsTO>(collected);
        record->ActiveSeason = Season();
        return record;
    }

    // A mini collection runs in stages, with a break before each further one. Returns the current stage, or during a break the one that has
    // just ended. Null for the other seasons.
    Ptr<CardCollectionTimeLinesTO> Stage() const {
        return plan.IsMini() ? Timeline(int((call.Now() - run.start) * plan.stages / (run.end - run.start))) : nullptr;
    }
    bool IsRunning() const { return !plan.IsMini() || call.Now() / 1000 < Stage()->EndTimeStamp; }
    bool IsStar(const std::string& itemId) const { return itemId == call.Config().Setting(plan.starSetting); }

    std::int64_t Count(const std::string& itemId) const {
        const Ptr<StorageItemSTO> chest = collected.FindChest(itemId);
        return IsStar(itemId) ? collected.CollectedStars : chest ? chest->AmountToStore : 0;
    }

    std::int64_t UnopenedChests() const {
        std::int64_t count = 0;
        for (const Ptr<StorageItemSTO>& chest : collected.CollectedChests) count += chest->AmountToStore;
        return count;
    }

    void Add(const std::string& itemId, std::int64_t amount) {
        if (IsStar(itemId)) collected.CollectedStars += amount;
        else collected.AddChests(itemId, amount);
    }

    List<Ptr<CollectionCardVO>> CardsOf(const List<std::string>& bookIds) const {
        const auto& cards = call.Config().Rows<CollectionCardVO>("CollectionCard");
        return cards.Values().Where([&](const auto& card) { return bookIds.Contains(card->CollectionBookId); });
    }

    List<std::string> OpenBooks() const {
        const Ptr<CardCollectionTimeLinesTO> stage = Stage();
        return row.BookIds().Where([&](const std::string& id) { return !stage || !stage->LockedBooks.Contains(id); });
    }

    bool IsPrizeDue(const std::string& bookId) const {
        return row.BookIds().Contains(bookId) && !collected.ClaimedBookRewards.Contains(bookId) &&
               CardsOf({bookId}).All([&](const auto& card) { return collected.CollectedCards.Contains(card->Id); });
    }
    bool IsSeasonPrizeDue() const { return collected.ClaimedBookRewards.Count() >= row.BookIds().Count() && !kept->IsRewardClaimed; }
    int PrizesDue() const {
        return row.BookIds().Count([this](const std::string& bookId) { return IsPrizeDue(bookId); }) + IsSeasonPrizeDue();
    }

    Call& call;
    const SeasonPlan& plan;
    const CardCollectionSeasonVO& row;
    const Occurrence run;
    const Ptr<KeptAlbum> kept;
    PlayerCardCollectionsTO& collected;

private:
    static List<const SeasonPlan*> KnownPlans(Call& call) {
        List<const SeasonPlan*> plans;
        for (const SeasonPlan& plan : SeasonPlans)
            if (call.Config().Rows<CardCollectionSeasonVO>("CardCollectionSeason").Contains(plan.id)) plans.Add(&plan);
        return plans;
    }

    void Close(PlayerCardCollectionsTO& next, List<Ptr<StorageItemSTO>>& due) {
        for (const std::string& bookId : row.BookIds()) {
            if (!IsPrizeDue(bookId)) continue;
            due.AddRange(ItemsOf(call.Config().Row<CardCollectionBookVO>("CardCollectionBook", bookId)));
            collected.ClaimedBookRewards.Add(bookId);
        }
        if (IsSeasonPrizeDue()) due.AddRange(ItemsOf(row));
        next.CollectedStars += collected.CollectedStars;
        for (const Ptr<StorageItemSTO>& chest : collected.CollectedChests) next.AddChests(chest->StorageItemId, chest->AmountToStore);
        *kept = {};
    }

    // Describes a stage of a mini collection (a small album) for the client. Each stage opens one more of its books. Only in the last stage
    // can the player start the collection again.
    Ptr<CardCollectionTimeLinesTO> Timeline(int stage) const {
        const std::int64_t seconds = (run.end - run.start) / 1000 / plan.stages;
        const int stagesLeft = plan.stages - 1 - stage;
        const auto timeline = Create<CardCollectionTimeLinesTO>();
        timeline->Id = Format("{0}{1}", plan.id, stage + 1);
        timeline->StartTimeStamp = run.start / 1000 + stage * seconds;
        timeline->EndTimeStamp = timeline->StartTimeStamp + seconds - (stagesLeft > 0 ? StageBreakSeconds : 0);
        timeline->IsPrestigeEnabled = stagesLeft == 0;
        const List<std::string> books = row.BookIds();
        for (int i = std::max(1, books.Count() - stagesLeft); i < books.Count(); ++i) timeline->LockedBooks.Add(books[i]);
        return timeline;
    }
};

template <class Reply> Reply WithAlbums(Call& call, Reply reply) {
    for (const SeasonPlan* plan : Album::Plans(call)) reply.PlayerCardCollectionsTOList.Add(Album(call, *plan).Record());
    return reply;
}

GetPlayerCardCollectionResponse GetAlbums(Call& call) { return WithAlbums(call, GetPlayerCardCollectionResponse()); }

// Picks a random card from the open books. `place` is a number from 0 to 1, and the chest's `RarityPercentages` say which rarity it stands
// for. Avoids the cards in `drawnIds` if there are others of that rarity.
Ptr<CollectionCardVO> DrawCard(const Album& album, const ChestPayoutVO& chest, const List<std::string>& drawnIds, double place,
                               Random& random) {
    const List<Ptr<CollectionCardVO>> cards = album.CardsOf(album.OpenBooks());
    if (List<std::string>& stacked = album.call.Player().Get<StackedCards>()->Ids; !stacked.IsEmpty()) {
        const std::string id = stacked.TakeAt(0);
        if (const Ptr<CollectionCardVO> card = cards.Find([&](const auto& each) { return each->Id == id; })) return card;
    }
    int rarity = 1;
    for (double left = place; rarity < CollectionCardVO::Rarities && (left -= chest.RarityPercentages()[rarity - 1]) >= 0;) ++rarity;
    const List<Ptr<CollectionCardVO>> choice = cards.Where([&](const auto& card) { return card->Rarity == rarity; });
    const List<Ptr<CollectionCardVO>> others = choice.Where([&](const auto& card) { return !drawnIds.Contains(card->Id); });
    return random.Pick(others.IsEmpty() ? choice : others);
}

// Opens a chest. If the season has ended in the meantime, the player keeps the chest for the next season instead.
OpenChestResponse OpenChest(Call& call, const std::string& id, const std::string& seasonId) {
    std::optional<Album> album = Album::Find(call, seasonId);
    if (!album) return {};
    const Ptr<ChestPayoutVO> chest =
        call.Config().Rows<ChestPayoutVO>("ChestPayout").Values().Find([&](const auto& row) { return row->Chest == id; });
    if (!chest || album->Count(id) < 1) RefuseDeviceBehind("The player has no such chest");
    album->Add(id, -1);

    // Gives each card a number from 0 to 1, by which `DrawCard` picks its rarity. The numbers are spread evenly, so that a high rarity
    // doesn't come twice: a small album has only one such card.
    Random random;
    const double firstPlace = random.Value();
    OpenChestResponse reply;
    for (int i = 0; i < chest->CardsAwarded; ++i) {
        const Ptr<CollectionCardVO> card = DrawCard(*album, *chest, reply.CardIds, (i + firstPlace) / chest->CardsAwarded, random);
        reply.CardIds.Add(card->Id);
        if (album->collected.CollectedCards.Contains(card->Id)) album->collected.CollectedStars += card->Rarity;
        else album->collected.CollectedCards.Add(card->Id);
    }
    return WithAlbums(call, reply);
}

// Sells the player a chest for stars. If the season has ended or he has too few stars, he gets nothing, but that is no error.
ExchangeStarsResponse ExchangeStars(Call& call, const std::string& id, const std::string& seasonId) {
    std::optional<Album> album = Album::Find(call, seasonId);
    if (!album) return WithAlbums(call, ExchangeStarsResponse());
    const Ptr<CatalogItemsVO> offer = call.Config().Rows<CatalogItemsVO>("CatalogItems").Get(id);
    if (!offer || offer->GroupId != seasonId) throw Refusal("The season sells no such chest");

    ExchangeStarsResponse reply;
    reply.LootBoxRewardTO = Create<LootBoxRewardTO>();
    if (album->Count(offer->Cost1Item) >= offer->Cost1Amount) {
        Random random;
        album->Add(offer->Cost1Item, -offer->Cost1Amount);
        Account(call).Grant(reply.LootBoxRewardTO->Rewards = DrawCatalogRewards(call, *offer, random));
    }
    return WithAlbums(call, reply);
}

CardCollectionRewardResponse PayPrize(Call& call, const CollectionPrizeVO& prize) {
    CardCollectionRewardResponse reply;
    reply.CardCollectionRewardTO = Create<CardCollectionRewardTO>();
    Account(call).Grant(reply.CardCollectionRewardTO->Rewards = ItemsOf(prize));
    return WithAlbums(call, reply);
}

// Refuses the claim, as the player has already claimed the prize on his other device. But in the first minute of a season the claim just
// has no effect: it was probably meant for the season before, whose prize is in the inbox.
void RefuseUnlessJustEnded(const std::optional<Album>& album, const char* reason) {
    if (album && album->call.Now() - album->run.start > Dates::MinuteMs) RefuseDeviceBehind(reason);
}

CardCollectionRewardResponse ClaimBook(Call& call, const std::string& bookId, const std::string& seasonId) {
    std::optional<Album> album = Album::Find(call, seasonId);
    if (!album || !album->IsPrizeDue(bookId)) {
        RefuseUnlessJustEnded(album, "The prize of this book is not due");
        return {};
    }
    album->collected.ClaimedBookRewards.Add(bookId);
    return PayPrize(call, call.Config().Row<CardCollectionBookVO>("CardCollectionBook", bookId));
}

CardCollectionRewardResponse ClaimSeason(Call& call, const std::string& seasonId) {
    const std::optional<Album> album = Album::Find(call, seasonId);
    if (!album || !album->IsSeasonPrizeDue()) {
        RefuseUnlessJustEnded(album, "The prize of this season is not due");
        return {};
    }
    album->kept->IsRewardClaimed = true;
    return PayPrize(call, album->row);
}

// Lets the player fill the album once more: he loses the cards, and keeps stars and unopened chests. Does nothing if the season has just
// ended.
GetPlayerCardCollectionResponse Prestige(Call& call, const std::string& seasonId) {
    std::optional<Album> album = Album::Find(call, seasonId);
    if (!album) return GetAlbums(call);
    const bool isAllowed = album->kept->PrestigeCount < call.Config().WholeSetting("PrestigeModeAllowedCount") &&
                           (!album->plan.IsMini() || album->Stage()->IsPrestigeEnabled);
    if (!isAllowed || !std::exchange(album->kept->IsRewardClaimed, false)) {
        RefuseUnlessJustEnded(album, "This season cannot be started anew");
        return GetAlbums(call);
    }
    ++album->kept->PrestigeCount;
    album->collected.CollectedCards.Clear();
    album->collected.ClaimedBookRewards.Clear();
    return GetAlbums(call);
}

void DropChests(Call& call, const Spin& spin, JsonValue& reply) {
    const std::optional<int> betLevel = DropLevelOf(spin);
    if (!betLevel || chestSwitch.IsOff(call)) return;
    if (Album::Plans(call).IsEmpty() || !call.Config().FlagSetting("AllowCollections")) return;

    Random random;
    List<Ptr<CollectionRewardsSTO>> drops;
    for (const auto& [id, row] : call.Config().Rows<SlotSpinChestDropVO>("SlotSpinChestDrop")) {
        std::optional<Album> album = row->SlotBetLevel == betLevel ? Album::Find(call, row->CollectionSeasonId) : std::nullopt;
        if (!album) continue;
        const int total = album->kept->PrestigeCount > 0 ? row->PrestigeTotalWeight : row->TotalWeight;
        const std::string itemId = DrawWeighted(WeightsOf(row->RewardDropWeight), total, random);
        if (itemId.empty() || !album->IsRunning()) continue;
        album->Add(itemId, 1);
        drops.Add(Create<CollectionRewardsSTO>(CollectionRewardsSTO{album->plan.id, {Create<StorageItemSTO>(StorageItemSTO{itemId, 1})}}));
    }
    SetIn(reply, &BaseSpinSlotsServiceResponse::CollectionRewards, drops);
}

void BeginDueRuns(Call& call) {
    for (const SeasonPlan* plan : Album::Plans(call))
        if (call.Player().Peek<KeptAlbum>(plan->id).Run != plan->schedule.Latest(call.Now()).number) Album(call, *plan).BeginRun();
}

void AddSeasons(Call& call, FetchPlayerServiceResponse& payload) {
    CollectionsSlice slice;
    for (const SeasonPlan* plan : Album::Plans(call)) {
        const Album album(call, *plan);
        slice.ActiveCardCollectionSeasons.Add(album.Season());
        slice.UnopenedChests.Set(plan->id, album.UnopenedChests());
        slice.PrizesToClaim.Set(plan->id, album.PrizesDue());
    }
    payload.Slices.Add(std::move(slice));
}

// The developer's commands

// Fills the first books of an album, or sets the cards that the next chests contain. Chests and stars are given by the command `give`.
std::string GiveCards(Call& call, const DevCommand::Words& words) {
    if (words[0] == "next") {
        for (int i = 1; i < words.Count(); ++i) call.Player().Get<StackedCards>()->Ids.Add(words[i]);
        return "ok";
    }
    std::optional<Album> album = Album::Find(call, words[0]);
    if (!album) Throw("There is no such season now");
    const bool isClaimed = words.At(2) == "claimed";
    List<std::string> books = album->row.BookIds();
    books.Resize(std::min(books.Count(), Parse::Int(words[1]).value()));
    for (const Ptr<CollectionCardVO>& card : album->CardsOf(books))
        if (!album->collected.CollectedCards.Contains(card->Id)) album->collected.CollectedCards.Add(card->Id);
    for (const std::string& book : books)
        if (isClaimed && !album->collected.ClaimedBookRewards.Contains(book)) album->collected.ClaimedBookRewards.Add(book);
    return "ok";
}

const ServiceMethod cardMethods[] = {{"cardCollectionService/getCardCollectionData", GetAlbums},
                                     {"cardCollectionService/openChest", OpenChest, RunsOnce},
                                     {"cardCollectionService/exchangeStars", ExchangeStars, RunsOnce},
                                     {"cardCollectionService/claimCollectionBookReward", ClaimBook, RunsOnce},
                                     {"cardCollectionService/claimCollectionSeasonReward", ClaimSeason, RunsOnce},
                                     {"cardCollectionService/prestigeSeason", Prestige, RunsOnce}};
const ItemKeeper starsAndChests(
    {.keeps = [](Call& call, const std::string& id) { return Album::PlanOfItem(call, id) != nullptr; },
     .count = [](Call& call, const std::string& id) { return Album(call, *Album::PlanOfItem(call, id)).Count(id); },
     .add = [](Call& call, const std::string& id, std::int64_t amount) { Album(call, *Album::PlanOfItem(call, id)).Add(id, amount); }});
const SpinHook chestDrops({.answer = DropChests});
const DueHook albumRuns(BeginDueRuns);
const PlayerPayloadHook seasonsSlice(AddSeasons);
// Announces the new album to players who have no cards of it yet. Not in the album's last week, which is too short to fill it.
const Announcement newAlbum([](Call& call) -> Ptr<WhatsNewTO> {
    const SeasonPlan* plan = Album::Plans(call).Find([](const SeasonPlan* each) { return !each->IsMini(); });
    if (!plan || chestSwitch.IsOff(call)) return nullptr;
    if (const Album album(call, *plan); !album.collected.CollectedCards.IsEmpty() || album.kept->PrestigeCount > 0) return nullptr;
    const Occurrence run = plan->schedule.Latest(call.Now());
    return Create<WhatsNewTO>(WhatsNewTO{.Id = Format("Album{0}", run.number),
                                         .PopupAssetId = plan->id + std::string("NewsPopup"),
                                         .EndTime = run.end / 1000 - 7 * 24 * 3600,
                                         .CountdownTime = run.end / 1000,
                                         .ContextId = plan->id,
                                         .MinLevel = Announcement::LowestLevel,
                                         .UseLocalization = true,
                                         .Title = std::string("CollectionsTile") + plan->id,
                                         .Body = "CollectionsNewsBody",
                                         .PrimaryAction = "Collections",
                                         .PrimaryActionText = "CollectionsNewsButton",
                                         .IsCloseVisible = true});
});
const DevCommand chestsCommand("chests <on | off>", SwitchFeature<chestSwitch>);
const DevCommand cardsCommand("cards <season> <books> [claimed] | next <card>…", GiveCards);

}

}
