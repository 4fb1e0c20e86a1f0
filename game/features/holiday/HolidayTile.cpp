// The tile of the holiday event in the lobby. It stands before the tiles of the machines.
#include "framework/core/GameEngine.h"
#include "game/features/holiday/HolidayEventsManager.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/menu/MenuTiles.h"

namespace Com::Velquor::Corvane {

namespace {

// The running event; if there is none, the next one, or else the last one.
Ptr<HolidayEventsVO> HolidayEventVOForTile() {
    if (const Ptr<HolidayEventsVO> active = HolidayEventsManager::ActiveHolidayEvent()) return active;
    List<Ptr<HolidayEventsVO>> events = GameEngine::GetVOList<HolidayEventsVO>();
    events.Sort([](const auto& a, const auto& b) { return a->EndDateTime() < b->EndDateTime(); });
    const Ptr<HolidayEventsVO> next = events.Find([](const auto& event) { return !event->HasStarted(); });
    return next ? next : events.At(events.Count() - 1);
}

void OnMenuLoaded() {
    Holidays().RefreshHolidayEventCurrency();
    if (!Holidays().Inventory().HasLootBoxAndKeysData()) Holidays().RequestOwnedLootBoxesAndKeys({});
    if (!Holidays().HasCalendarRewards()) Holidays().GetCalendarRewards();
}

Ptr<MenuTileInfo> HolidayTile(const MenuTileConfigTO&) {
    const Ptr<HolidayEventsVO> event = HolidayEventVOForTile();
    if (!event || event->TileAssetId.empty()) return nullptr;
    const auto tile = Create<MenuTileInfo>("Holiday", event->TileAssetId, event->TileAssetId);
    tile->onLoaded = {&Holidays(), [] { OnMenuLoaded(); }};
    tile->messages = {{"HolidayEventStartsIn", true, event->StartDateTime(), DateTime::MinValue(), event->StartDateTime()},
                      {"HolidayEventEnded", true, DateTime::MinValue(), event->EndDateTime()}};
    return tile;
}

const MenuTileType tile("Holiday", {.info = HolidayTile, .window = "HolidayEvent"});

}

}
