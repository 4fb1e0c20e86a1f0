/*
 * Turns the ids held by card album records into configuration rows, and answers the questions that
 * need the settings or the clock. Books, collected cards and chest cards share one lookup,
 * `RowsOf`, while a season finds its own row by its `Id`. Whether a season or stage is running is
 * worked out anew at each call, so the answer can change between two calls.
 */
#include "game/features/collections/CollectionsRecords.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/time/TimeWindow.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(CardCollectionSeason, CardCollectionSeasonVO)
CONFIG_TABLE(CardCollectionBook, CardCollectionBookVO)
CONFIG_TABLE(CollectionCard, CollectionCardVO)
CONFIG_TABLE(ChestPayout, ChestPayoutVO)
CONFIG_TABLE(SlotSpinChestDrop, SlotSpinChestDropVO)

namespace {

// Keeps the order of the ids and skips those without a row, so the result can be shorter than
// `ids`. An id listed twice gives its row twice, which keeps a chest's duplicates.
template <class Row> List<Ptr<Row>> RowsOf(const List<std::string>& ids) {
    List<Ptr<Row>> rows;
    for (const std::string& id : ids)
        if (const Ptr<Row> row = GameEngine::GetVO<Row>(id)) rows.Add(row);
    return rows;
}

}

std::int64_t CollectionPrizeVO::RegularCurrencyReward() const { return Rewards().Get(GameSettings().RegularCurrencyId()); }

List<Ptr<CardCollectionBookVO>> CardCollectionSeasonVO::Books() const { return RowsOf<CardCollectionBookVO>(BookIds()); }

List<std::string> CardCollectionSeasonVO::AssetIds() const {
    List<std::string> ids{Asset};
    for (const Ptr<CardCollectionBookVO>& book : Books()) ids.Add(book->Asset);
    return ids;
}

bool CollectionWindowTO::IsActive() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp).IsActive(); }

Ptr<CardCollectionSeasonVO> CardCollectionSeasonTO::SeasonVO() const { return RowNamed<CardCollectionSeasonVO>(Id); }

// If stages overlap, the first in list order wins.
Ptr<CardCollectionTimeLinesTO> CardCollectionSeasonTO::ActiveTimeline() const {
    return CollectionTimeLines.Find([](const Ptr<CardCollectionTimeLinesTO>& timeline) { return timeline && timeline->IsActive(); });
}

// Any type other than MINI, even an unknown one, gets the regular list.
List<std::string> CardCollectionSeasonTO::ChestItemIds() const {
    return IsMiniCollection() ? GameSettings().MiniCollectionChestCurrencyList() : GameSettings().CollectionChestCurrencyList();
}

List<Ptr<CollectionCardVO>> PlayerCardCollectionsTO::CollectedCardVOs() const { return RowsOf<CollectionCardVO>(CollectedCards); }

List<Ptr<CollectionCardVO>> OpenChestResponse::CardVOs() const { return RowsOf<CollectionCardVO>(CardIds); }

}
