#pragma once
#include "engine/core/Routine.h"
#include "framework/core/economy/UnlimitedStorage.h"
#include "game/features/collections/CardCollectionSeason.h"
#include "game/features/collections/CollectionsEvent.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

struct CardCollectionProgress;

// The service of the card albums, which also stores stars and chests. It knows the seasons only after the album has been opened for the
// first time. Until then, only the backend counts the stars and chests that the player gets.
class CollectionsManager : public Object, public virtual ICollections, public UnlimitedStorage {
public:
    static bool IsCollectionsEnabled();
    static Ref<CollectionsManager> Current();

    bool IsInitialized() const { return isInitialized; }
    // Whether the album must fetch its records when it is opened next, as they may have changed: the game was in the background, a season
    // has ended, the player's data was fetched, or the album has never been opened.
    bool NeedsRefresh() const { return !KnowsSeasons() || wasAway; }
    static List<Ptr<CardCollectionSeasonTO>>& AllActiveCardCollectionSeasonTOs();
    // The season with the player's album; null if it isn't running.
    Ptr<CardCollectionSeason> GetCardCollectionSeason(std::string_view seasonId) const;

    std::string FirstActiveSeasonId() const override;
    Ptr<CardCollectionSeasonTO> GetCardCollectionSeasonTO(std::string_view seasonId) const override;
    bool IsRewardedByActiveSeason(std::string_view itemId) const override;
    std::int64_t ThingsToCollect(std::string_view seasonId) const override;
    std::int64_t PrizesToClaim(std::string_view seasonId) const;
    // The id of a running season with a prize to claim; empty if there is none.
    std::string SeasonWithPrize() const;
    List<std::string> PossibleEconomyItemsPerBetLevel(int betLevel, bool isCIVT, bool includeMini) const override;

    void RefreshCardCollectionState(Delegate<void(bool)> onDone) { Start(Refreshing(std::move(onDone))); }
    // Opens a chest. The result comes as a `CollectionsEvent`. `onFailed` is called if the request fails, so that a view can enable its
    // buttons again.
    void OpenChest(Ptr<CardCollectionSeason> season, std::string chestId, Delegate<void()> onFailed = {});
    // Sends the `CollectionsEvent` with the cards of the player's last chest again, if the app was closed before he saw them.
    static void TellOfUnseenCards(const CardCollectionSeason& season);
    static void ForgetUnseenCards(const CardCollectionSeason& season);
    void ExchangeStars(std::string catalogItemId, Ptr<CardCollectionSeason> season, Delegate<void()> onFailed = {});
    void ClaimBookReward(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> book) { Start(Claiming(season, book)); }
    void ClaimSeasonReward(Ptr<CardCollectionSeason> season) { Start(Claiming(season, nullptr)); }
    // Lets the player fill the album once more: he loses its cards, and the game restarts.
    void PrestigeActiveSeason(Ptr<CardCollectionSeason> season) { Start(Prestiging(season)); }
    void ProcessBaseResponse(const BaseCardCollectionServiceResponse& reply);

    // Gives the player the rewards at once, and lets their coins fly to the counter. Between `PauseStoreRewards` and `ResumeStoreRewards`,
    // the coins wait, and then fly together.
    void StoreRewards(const List<Ptr<StorageItemSTO>>& rewards);
    void PauseStoreRewards();
    void ResumeStoreRewards();

    List<std::string> SupportedItems() const override;
    std::int64_t CurrentStoredAmount(std::string_view itemId) const override;

    void Destroy() override {}

protected:
    void OnCreated() override;
    void AddToStorage(const std::string& itemId, std::int64_t amount) override;

private:
    static CardCollectionProgress ProgressOf(const CardCollectionSeason& season);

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
