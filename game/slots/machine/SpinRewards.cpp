#include "game/slots/machine/SpinRewards.h"

#include "engine/core/text/Text.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/features/collections/CollectionsContract.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/notifications/EconomyItemNotificationView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// Returns where the player finds the cards that a spin has won: a temporary album has a tile with its name, and the other albums are in the
// lobby's collections.
std::string PlaceOf(const Ptr<CardCollectionSeasonTO>& season) {
    const Ptr<CardCollectionSeasonVO> album = season && season->IsMiniCollection() ? season->SeasonVO() : nullptr;
    return album ? Text::ToUpper(GameEngine::GetLocalizedString(album->Title)) : GameEngine::GetLocalizedString("LobbyBarCollections");
}

void Award(const BaseSlotsLogicController& logic, const List<Ptr<StorageItemSTO>>& records, const std::string& place,
           OptionalText collectionEventId, bool isPrestige = false) {
    const auto storage = GameEngine::GetService<IStorageManager>();
    List<Ptr<BaseStorageItem>> items;
    for (const Ptr<StorageItemSTO>& record : records)
        if (const auto item = record ? BaseStorageItem::FromStorageItemSTO(*record) : nullptr; item && storage->CanStore(item))
            items.Add(item);
    if (items.IsEmpty()) return;

    GameEngine::Dispatch<EconomyItemNotificationView::Event>(items, place);
    const auto* holidays = collectionEventId ? nullptr : GameEngine::FindService<IHoliday>();
    const OptionalText holidayEventId = holidays && holidays->ActiveEvent() ? OptionalText(holidays->ActiveEvent()->Id) : OptionalText();
    const SlotsConfigVO& game = *logic.SlotsConfigVO();
    for (const Ptr<BaseStorageItem>& item : items) {
        storage->Store(item);
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
            analytics->RecordSpinLootDrop(game.Id, game.CasinoGamesEnum(), logic.CurrentSpinMultiplierBetLevel(), item->StorageItemId(),
                                          item->AmountToStore(), collectionEventId, holidayEventId, isPrestige);
    }
}

}

void SpinRewards::EvaluateRegularRewards(BaseSlotsLogicController& logic) {
    const auto rewards = logic.Rewards();
    logic.SetRewards({});
    const auto* holidays = GameEngine::FindService<IHoliday>();
    Award(logic, rewards, holidays && holidays->ActiveEvent() ? GameEngine::GetLocalizedString("LobbyBarHoliday") : "", {});
}

void SpinRewards::EvaluateCollectionRewards(BaseSlotsLogicController& logic) {
    const auto seasons = logic.CollectionsRewards();
    logic.SetCollectionsRewards({});
    const auto* collections = GameEngine::FindService<ICollections>();
    for (const Ptr<CollectionRewardsSTO>& drop : seasons) {
        if (!drop) continue;
        const Ptr<CardCollectionSeasonTO> season = collections ? collections->GetCardCollectionSeasonTO(drop->SeasonId) : nullptr;
        Award(logic, drop->Rewards, PlaceOf(season), season ? season->AnalyticsId() : drop->SeasonId, season && season->IsPrestige());
    }
}

void SpinRewards::OnTournamentRankUp(std::int64_t rank) {
    currentTournamentRank = rank;
    // The first rank in a tournament is not announced. Rank 0 means that there is no tournament.
    if (lastDisplayedTournamentRank == 0 || rank == 0) lastDisplayedTournamentRank = rank;
}

std::int64_t SpinRewards::TakeRankToAnnounce() {
    const auto& settings = GameSettings();
    if (currentTournamentRank == 0 || currentTournamentRank >= settings.TournamentRankNotificationMinRank()) return 0;
    const int parts = settings.TournamentRankNotificationThreshold();
    if (currentTournamentRank >= lastDisplayedTournamentRank - (parts == 0 ? 0 : lastDisplayedTournamentRank / parts)) return 0;
    return lastDisplayedTournamentRank = currentTournamentRank;
}

}
