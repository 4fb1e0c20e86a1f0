#include "game/features/collections/CollectionsManager.h"

#include "framework/core/economy/IStorageManager.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/features/collections/CollectionsState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Collections, [] {
    if (CollectionsManager::IsCollectionsEnabled()) RegisterNew<CollectionsManager, ICollections>();
});

constexpr const char* CardService = "cardCollectionService";
constexpr BackendService<GetPlayerCardCollectionResponse> GetCardCollectionDataService{CardService, "getCardCollectionData"};
constexpr BackendService<OpenChestResponse, std::string, std::string> OpenChestService{CardService, "openChest"};
constexpr BackendService<ExchangeStarsResponse, std::string, std::string> ExchangeStarsService{CardService, "exchangeStars"};
constexpr BackendService<CardCollectionRewardResponse, std::string, std::string> ClaimCollectionBookRewardService{
    CardService, "claimCollectionBookReward"};
constexpr BackendService<CardCollectionRewardResponse, std::string> ClaimCollectionSeasonRewardService{CardService,
                                                                                                       "claimCollectionSeasonReward"};
constexpr BackendService<GetPlayerCardCollectionResponse, std::string> PrestigeCardCollectionSeason{CardService, "prestigeSeason"};

// The chest that the player has opened last. The device stores it until he has seen its cards, as the game may end before that, or even
// before the backend's reply.
struct OpenedChest {
    void KeepFor(const CardCollectionSeason& season) const {
        GameEngine::LocalPlayerDataManager()->SetString(KeyOf(season), ToJson(*this));
    }
    static std::string KeyOf(const CardCollectionSeason& season) { return "OpenedChest_" + season.CollectionTO().Id; }

    void Announce() const {
        OpenChestResponse chest;
        chest.CardIds = cards;
        CollectionsEvent::Cards newCards, ownedCards;
        for (const Ptr<CollectionCardVO>& card : chest.CardVOs()) (cardsBefore.Contains(card->Id) ? ownedCards : newCards).Add(card);
        GameEngine::Dispatch<CollectionsEvent>(id, newCards, ownedCards);
    }

    std::string id;
    std::int64_t seasonStart = 0;
    List<std::string> cardsBefore; // the cards in the album before the chest was opened
    List<std::string> cards;       // empty until the reply has come

    FIELDS(OpenedChest, void, id, seasonStart, cardsBefore, cards)
};

}

bool CollectionsManager::IsCollectionsEnabled() {
    return GameSettings<CollectionsSettings>().AllowCollections() &&
           (!GameEngine::IsPossiblyLowEndDevice() || GameSettings<CollectionsSettings>().AllowCollectionsOnLowEnd());
}

Ref<CollectionsManager> CollectionsManager::Current() { return GameEngine::FindService<CollectionsManager>(); }

void CollectionsManager::OnCreated() {
    GameEngine::GetService<IStorageManager>()->RegisterStorage(this);
    for (const char* event :
         {CollectionsEvents::CollectionEnded, CollectionsEvents::CollectionTimelineEnded, BasePlayerStateEvent::OnStateUpdate})
        GameEngine::AddEventListener(event, {this, &CollectionsManager::MarkOutdated});
    GameEngine::AddEventListener(GameEngineEvent::OnApplicationPauseChange, {this, &CollectionsManager::OnPauseChange});
    GameEngine::AddOnUpdateListener({this, &CollectionsManager::OnUpdate});
}

void CollectionsManager::OnUpdate(float) {
    for (const auto& [id, season] : cardCollectionSeasons) season->OnUpdate();
}

List<Ptr<CardCollectionSeasonTO>>& CollectionsManager::AllActiveCardCollectionSeasonTOs() {
    return GameEngine::GetStateController<CollectionsState>()->Records().ActiveCardCollectionSeasons;
}

Ptr<CardCollectionSeason> CollectionsManager::GetCardCollectionSeason(std::string_view seasonId) const {
    const Ptr<CardCollectionSeason> season = cardCollectionSeasons.Get(seasonId);
    return season && season->IsCollectionEventActive() && season->CollectionVO() ? season : nullptr;
}

std::string CollectionsManager::FirstActiveSeasonId() const {
    const Ptr<CardCollectionSeasonTO> first = AllActiveCardCollectionSeasonTOs().At(0);
    return first ? first->Id : "";
}

Ptr<CardCollectionSeasonTO> CollectionsManager::GetCardCollectionSeasonTO(std::string_view seasonId) const {
    return AllActiveCardCollectionSeasonTOs().Find([&](const auto& season) { return season && season->Id == seasonId; });
}

bool CollectionsManager::IsRewardedByActiveSeason(std::string_view itemId) const {
    return AllActiveCardCollectionSeasonTOs().Any([&](const auto& season) {
        return season && season->IsCollectionEventActive() && season->ChestItemIds().Contains(std::string(itemId));
    });
}

List<std::string> CollectionsManager::PossibleEconomyItemsPerBetLevel(int betLevel, bool isCIVT, bool includeMini) const {
    List<std::string> itemIds;
    if (isCIVT) return itemIds;
    for (const Ptr<CardCollectionSeasonTO>& season : AllActiveCardCollectionSeasonTOs()) {
        if (!season || (season->IsMiniCollection() && !(includeMini && season->ActiveTimeline()))) continue;
        const Ptr<SlotSpinChestDropVO> drops = GameEngine::GetVOList<SlotSpinChestDropVO>().Find(
            [&](const auto& row) { return row->CollectionSeasonId == season->Id && row->SlotBetLevel == betLevel; });
        for (const std::string& id : drops ? drops->RewardDrops() : List<std::string>())
            if (!itemIds.Contains(id)) itemIds.Add(id);
    }
    return itemIds;
}

void CollectionsManager::ProcessBaseResponse(const BaseCardCollectionServiceResponse& reply) {
    const auto records = reply.PlayerCardCollectionsTOList.Where([](const auto& record) { return record && record->ActiveSeason; });
    AllActiveCardCollectionSeasonTOs() = records.Select([](const auto& record) { return record->ActiveSeason; });
    isOutdated = wasAway = false;
    isInitialized = true;
    for (const Ptr<PlayerCardCollectionsTO>& record : records) {
        const std::string& id = record->ActiveSeason->Id;
        if (id.empty()) continue;
        if (!cardCollectionSeasons.Contains(id)) cardCollectionSeasons.Set(id, Create<CardCollectionSeason>());
        cardCollectionSeasons[id]->SetPlayerTO(record);
    }
}

CardCollectionProgress CollectionsManager::ProgressOf(const CardCollectionSeason& season) {
    CardCollectionProgress progress{.eventId = season.CollectionTO().AnalyticsId(),
                                    .booksCompleted = season.NumberOfCompletedBooks(),
                                    .booksClaimed = season.NumberOfClaimedBooks(),
                                    .chestsOwned = season.Chests(),
                                    .starsOwned = season.Stars(),
                                    .isPrestige = season.IsPrestige()};
    for (int rarity = 1; rarity <= CollectionCardVO::Rarities; ++rarity) progress.cardsOwned.Add(season.NumberOfOwnedCardsOfRarity(rarity));
    return progress;
}

Routine CollectionsManager::Refreshing(Delegate<void(bool)> onDone) {
    auto fetch = GetCardCollectionDataService({.hasSpinner = false});
    co_await fetch;
    if (fetch) ProcessBaseResponse(*fetch.Reply());
    onDone(bool(fetch));
}

void CollectionsManager::OpenChest(Ptr<CardCollectionSeason> season, std::string chestId, Delegate<void()> onFailed) {
    Start(Opening(std::move(season), std::move(chestId), std::move(onFailed)));
}

Routine CollectionsManager::Opening(Ptr<CardCollectionSeason> season, std::string chestId, Delegate<void()> onFailed) {
    OpenedChest chest{chestId, season->CollectionTO().StartTimeStamp, season->PlayerTO()->CollectedCards};
    chest.KeepFor(*season);
    auto open = OpenChestService(chestId, season->CollectionTO().Id);
    co_await open;
    if (!open || open->CardIds.IsEmpty()) co_return onFailed(); // if there are no cards, the season has just ended

    chest.cards = open->CardIds;
    chest.KeepFor(*season);
    ProcessBaseResponse(*open.Reply());
    chest.Announce();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordCollectionLootBoxOpen(chestId, open->CardIds, ProgressOf(*season));
}

// Shows the player the cards of his last chest if he hasn't seen them. If the reply that lists them was lost, shows the cards that are new
// in the album.
void CollectionsManager::TellOfUnseenCards(const CardCollectionSeason& season) {
    const std::string kept = GameEngine::LocalPlayerDataManager()->GetString(OpenedChest::KeyOf(season));
    if (kept.empty()) return;
    const Ptr<OpenedChest> chest = FromJson<OpenedChest>(kept);
    if (chest->cards.IsEmpty())
        chest->cards = season.PlayerTO()->CollectedCards.Where([&](const std::string& id) { return !chest->cardsBefore.Contains(id); });
    if (chest->cards.IsEmpty() || chest->seasonStart != season.CollectionTO().StartTimeStamp) ForgetUnseenCards(season);
    else chest->Announce();
}

void CollectionsManager::ForgetUnseenCards(const CardCollectionSeason& season) {
    GameEngine::LocalPlayerDataManager()->DeleteEntry(OpenedChest::KeyOf(season));
}

void CollectionsManager::ExchangeStars(std::string catalogItemId, Ptr<CardCollectionSeason> season, Delegate<void()> onFailed) {
    Start(Exchanging(std::move(catalogItemId), std::move(season), std::move(onFailed)));
}

Routine CollectionsManager::Exchanging(std::string catalogItemId, Ptr<CardCollectionSeason> season, Delegate<void()> onFailed) {
    auto exchange = ExchangeStarsService(catalogItemId, season->CollectionTO().Id);
    co_await exchange;
    if (!exchange) co_return onFailed();

    GameEngine::Dispatch<CollectionsEvent>(exchange->LootBoxRewardTO);
    if (exchange->LootBoxRewardTO) StoreRewards(exchange->LootBoxRewardTO->Rewards);
    ProcessBaseResponse(*exchange.Reply());
}

Routine CollectionsManager::Claiming(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> book) {
    const std::string seasonId = season->CollectionTO().Id, bookId = book ? book->Id : "";
    Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner("CollectionsClaimingPrize");
    auto claim = book ? ClaimCollectionBookRewardService(bookId, seasonId, {.hasSpinner = false})
                      : ClaimCollectionSeasonRewardService(seasonId, {.hasSpinner = false});
    co_await claim;
    spinner = nullptr;
    if (!claim || !claim->CardCollectionRewardTO) co_return ResumeStoreRewards();

    const Ptr<CardCollectionRewardTO> reward = claim->CardCollectionRewardTO;
    ProcessBaseResponse(*claim.Reply());
    GameEngine::Dispatch<CollectionsEvent>(book, book ? nullptr : season->CollectionVO(), reward);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) {
        const std::string coinsId = GameSettings().RegularCurrencyId();
        const auto coins = reward->Rewards.Find([&](const auto& one) { return one && one->StorageItemId == coinsId; });
        analytics->RecordCardCollectionEventClaim(bookId, coinsId, coins ? coins->AmountToStore : 0, ProgressOf(*season));
    }
    StoreRewards(reward->Rewards);
}

Routine CollectionsManager::Prestiging(Ptr<CardCollectionSeason> season) {
    auto prestige = PrestigeCardCollectionSeason(season->CollectionTO().Id);
    co_await prestige;
    if (prestige) GameEngine::Reload();
    else GameEngine::LogError("Failed to Prestige Season");
}

// Gives the player the rewards, except the card album's stars and chests. The backend's reply also says how many of these he now has, and
// `ProcessBaseResponse` takes those numbers over.
void CollectionsManager::StoreRewards(const List<Ptr<StorageItemSTO>>& rewards) {
    if (!heldPayout) heldPayout.emplace();
    for (const Ptr<StorageItemSTO>& reward : rewards)
        if (reward && !SupportedItems().Contains(reward->StorageItemId)) heldPayout->Store(reward->StorageItemId, reward->AmountToStore);
    if (!storeRewardPaused) ResumeStoreRewards();
}

void CollectionsManager::PauseStoreRewards() {
    ResumeStoreRewards();
    storeRewardPaused = true;
}

void CollectionsManager::ResumeStoreRewards() {
    storeRewardPaused = false;
    if (std::optional<Payout> payout = std::exchange(heldPayout, std::nullopt)) payout->Fly();
}

List<std::string> CollectionsManager::SupportedItems() const {
    const auto settings = GameSettings<CollectionsSettings>();
    List<std::string> ids{settings.StarCurrencyId(), settings.MiniStarCurrencyId()};
    ids.AddRange(settings.CollectionChestCurrencyList());
    ids.AddRange(settings.MiniCollectionChestCurrencyList());
    return ids;
}

std::int64_t CollectionsManager::CurrentStoredAmount(std::string_view itemId) const {
    for (const auto& [id, season] : cardCollectionSeasons) {
        if (!season->CollectionTO().IsActive()) continue; // other seasons have the same items, so only the running one counts
        if (season->StarItemId() == itemId && season->IsCollectionEventActive()) return season->Stars();
        if (const Ptr<StorageItemSTO> chest = season->PlayerTO()->FindChest(itemId)) return chest->AmountToStore;
    }
    return 0;
}

// How many chests and prizes the player has. Until the album's records are fetched, `CollectionsSlice` tells this.
std::int64_t CollectionsManager::ThingsToCollect(std::string_view seasonId) const {
    const auto season = KnowsSeasons() ? GetCardCollectionSeason(seasonId) : nullptr;
    const CollectionsSlice& slice = GameEngine::GetStateController<CollectionsState>()->Records();
    return (season ? season->Chests() : slice.UnopenedChests.Get(seasonId)) + PrizesToClaim(seasonId);
}

std::int64_t CollectionsManager::PrizesToClaim(std::string_view seasonId) const {
    const auto season = KnowsSeasons() ? GetCardCollectionSeason(seasonId) : nullptr;
    return season ? season->PrizesToClaim() : GameEngine::GetStateController<CollectionsState>()->Records().PrizesToClaim.Get(seasonId);
}

std::string CollectionsManager::SeasonWithPrize() const {
    const Ptr<CardCollectionSeasonTO> found = AllActiveCardCollectionSeasonTOs().Find(
        [this](const auto& season) { return season && season->IsCollectionEventActive() && PrizesToClaim(season->Id) > 0; });
    return found ? found->Id : "";
}

void CollectionsManager::AddToStorage(const std::string& itemId, std::int64_t amount) {
    if (!KnowsSeasons())
        for (const Ptr<CardCollectionSeasonTO>& season : AllActiveCardCollectionSeasonTOs())
            if (season->IsCollectionEventActive() && season->ChestItemIds().Contains(itemId))
                GameEngine::GetStateController<CollectionsState>()->Records().UnopenedChests.Ensure(season->Id) += amount;
    for (const auto& [id, season] : cardCollectionSeasons) {
        if (itemId == season->StarItemId()) season->PlayerTO()->CollectedStars += amount;
        else if (season->SupportedItems().Contains(itemId)) season->PlayerTO()->AddChests(itemId, amount);
    }
}

}
