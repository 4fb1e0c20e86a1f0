#pragma once
#include "engine/core/Routine.h"
#include "framework/core/economy/UnlimitedStorage.h"
#include "game/features/collections/CardCollectionSeason.h"
#include "game/features/collections/CollectionsEvent.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

struct CardCollectionProgress;

// The service of the card collections, and the storage of stars and chests. Until the album is first opened it has no seasons: what drops
// before that is only counted by the backend.
class CollectionsManager : public Object, public virtual ICollections, public UnlimitedStorage {
public:
    static bool IsCollectionsEnabled();
    static Ref<CollectionsManager> Current();

    bool IsInitialized() const { return isInitialized; }
    // Whether the album fetches its records when it opens next: before the first opening, after a season's end or a new payload, and when
    // the game was in the background. His other device, a gift or a prize may have changed them.
    bool NeedsRefresh() const { return !KnowsSeasons() || wasAway; }
    static List<Ptr<CardCollectionSeasonTO>>& AllActiveCardCollectionSeasonTOs();
    List<Ptr<CardCollectionSeason>> AllActiveCardCollectionsSeason() const;
    // Empty unless it is running.
    Ptr<CardCollectionSeason> GetCardCollectionSeason(std::string_view seasonId) const;

    std::string FirstActiveSeasonId() const override;
    Ptr<CardCollectionSeasonTO> GetCardCollectionSeasonTO(std::string_view seasonId) const override;
    bool IsRewardedByActiveSeason(std::string_view itemId) const override;
    std::int64_t ThingsToCollect(std::string_view seasonId) const override;
    std::int64_t PrizesToClaim(std::string_view seasonId) const;
    // Empty when no album that is open has any.
    std::string SeasonWithPrize() const;
    List<std::string> PossibleEconomyItemsPerBetLevel(int betLevel, bool isCIVT, bool includeMini) const override;

    void RefreshCardCollectionState(Delegate<void(bool)> onDone) { Start(Refreshing(std::move(onDone))); }
    // What comes of these is told by a CollectionsEvent. `onFailed` lets a view give its buttons back.
    void OpenChest(Ptr<CardCollectionSeason> season, std::string chestId, Delegate<void()> onFailed = {});
    // Announces a chest's cards once more if the game has ended before the player saw them.
    static void TellOfUnseenCards(const CardCollectionSeason& season);
    static void ForgetUnseenCards(const CardCollectionSeason& season);
    void ExchangeStars(std::string catalogItemId, Ptr<CardCollectionSeason> season, Delegate<void()> onFailed = {});
    void ClaimBookReward(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> book) { Start(Claiming(season, book)); }
    void ClaimSeasonReward(Ptr<CardCollectionSeason> season) { Start(Claiming(season, nullptr)); }
    // Starts the season anew, and with it the game.
    void PrestigeActiveSeason(Ptr<CardCollectionSeason> season) { Start(Prestiging(season)); }
    void ProcessBaseResponse(const BaseCardCollectionServiceResponse& reply);

    // Rewards are the player's at once. During a pause their coins wait, and fly together when it ends.
    void StoreRewards(const List<Ptr<StorageItemSTO>>& rewards);
    void PauseStoreRewards();
    void ResumeStoreRewards();

    List<std::string> SupportedItems() const override;
    std::int64_t CurrentStoredAmount(std::string_view itemId) const override;

    void Destroy() override { Listen(false); }

protected:
    void OnCreated() override;
    void AddToStorage(const std::string& itemId, std::int64_t amount) override;

private:
    static CardCollectionProgress ProgressOf(const CardCollectionSeason& season);

    void Listen(bool isOn);
    void OnUpdate(float);
    void MarkOutdated() { isOutdated = true; }
    void OnPauseChange() { wasAway = true; }
    bool KnowsSeasons() const { return isInitialized && !isOutdated; }
    Routine Refreshing(Delegate<void(bool)> onDone);
    Routine Opening(Ptr<CardCollectionSeason> season, std::string chestId, Delegate<void()> onFailed);
    Routine Exchanging(std::string catalogItemId, Ptr<CardCollectionSeason> season, Delegate<void()> onFailed);
    Routine Claiming(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> book);
    Routine Prestiging(Ptr<CardCollectionSeason> season);

    Dictionary<std::string, Ptr<CardCollectionSeason>> cardCollectionSeasons;
    bool isInitialized = false, isOutdated = false, wasAway = false, storeRewardPaused = false;
    std::optional<Payout> heldPayout;
};

}
