// What the lobby shows of the card albums: their window, their tile, and the coins of a season's prize in the popup that announces the
// season.
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/collections/CollectionsManager.h"
#include "game/features/collections/album/CollectionsView.h"
#include "game/lobby/bottombar/LobbyEventButton.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

// Shows the coins of a season's prize in an announcement.
class CollectionsWhatsNewHelperView : public BaseViewComponent, public ISeasonPrizeView {
public:
    void Populate(const std::string& contextId) override {
        const Ref<CollectionsManager> manager = CollectionsManager::Current();
        if (!manager) return;
        const std::string id = contextId.empty() ? manager->FirstActiveSeasonId() : contextId;
        if (id.empty()) return GameEngine::LogWarning("Unable to correctly render Grand Prize Amount - couldn't find prize for " + id);
        const Ptr<CardCollectionSeasonVO> row = GameEngine::GetVO<CardCollectionSeasonVO>(id);
        if (row) grandPrizeAmount->SetText(FormatCount(row->RegularCurrencyReward()));
        else GameEngine::LogWarning("Unable to correctly render Grand Prize Amount - couldn't find Card Collection VO for " + id);
    }

private:
    Ref<Label> grandPrizeAmount;

    FIELDS(CollectionsWhatsNewHelperView, BaseViewComponent, grandPrizeAmount)
};

// How many chests and prizes the player can collect. 0 if the season isn't running.
static std::int64_t ThingsToCollect(const std::string& season) {
    const auto* collections = GameEngine::FindService<ICollections>();
    const auto record = collections ? collections->GetCardCollectionSeasonTO(season) : nullptr;
    return record && record->IsCollectionEventActive() ? collections->ThingsToCollect(season) : 0;
}

// Shows on a season's tile how many chests and prizes the player can collect.
class AlbumTileBadge : public BaseViewComponent {
    void OnComponentReady() override {
        for (const char* event : {BasePlayerStateEvent::OnStateUpdate, CollectionsEvents::CardCollectionTOUpdated})
            GameEngine::AddEventListener(event, {this, &AlbumTileBadge::Refresh});
        Refresh();
    }

    void Refresh() {
        const std::int64_t things = ThingsToCollect(season);
        notification->SetActive(things > 0);
        count->SetText(LobbyEventButton::BadgeText(things));
    }

    std::string season;
    Ref<SceneObject> notification;
    Ref<Label> count;

    FIELDS(AlbumTileBadge, BaseViewComponent, season, notification, count)
};

// The text above the countdown on an album's tile: "Next book in" for a small album whose next book has yet to open, otherwise "Ends in".
class AlbumTileCaption : public BaseViewComponent {
    void OnEnable() override {
        const auto* collections = GameEngine::FindService<ICollections>();
        const auto record = collections ? collections->GetCardCollectionSeasonTO(season) : nullptr;
        captionText->SetText(GetLocalizedString(record ? record->CountdownCaption() : "EndsIn"));
    }

    std::string season;
    Ref<Label> captionText;

    FIELDS(AlbumTileCaption, BaseViewComponent, season, captionText)
};

COMPONENT(CollectionsWhatsNewHelperView)
COMPONENT(AlbumTileCaption)
COMPONENT(AlbumTileBadge)

namespace {

// Offers the prize of a season to a player who has run out of coins. The amount is 0, as it is only calculated when he claims the prize.
const WaitingCoins waitingPrize(25, {.icon = "albumFan", .name = "LobbyBarCollections", .window = "Collections", .find = [] {
                                         const Ref<CollectionsManager> manager = CollectionsManager::Current();
                                         return manager && !manager->SeasonWithPrize().empty() ? std::optional<std::int64_t>(0)
                                                                                               : std::nullopt;
                                     }});

// The season's id in `parameters`. If there is none, the season of which the player can claim a prize.
std::string SeasonIdOf(const JsonValue& parameters) {
    const JsonValue& id = parameters["CardCollectionSeason"];
    return id.IsNull() ? CollectionsManager::Current()->SeasonWithPrize() : id.AsText();
}

// The assets of the season's album. Empty if the season isn't running; then the lobby shows a message instead of the album.
List<std::string> AlbumAssetIds(const JsonValue& parameters) {
    const Ref<CollectionsManager> manager = CollectionsManager::Current();
    const std::string id = SeasonIdOf(parameters);
    const Ptr<CardCollectionSeasonVO> row = RowNamed<CardCollectionSeasonVO>(id);
    return row && (manager->NeedsRefresh() || manager->GetCardCollectionSeason(id)) ? row->AssetIds() : List<std::string>();
}

// Frees the pictures of all albums, some hundred of them, when the player closes an album.
void UnloadAlbums() {
    List<std::string> assetIds{"CollectionsZoneView"};
    for (const Ptr<CardCollectionSeasonVO>& season : GameEngine::GetVOList<CardCollectionSeasonVO>()) assetIds.AddRange(season->AssetIds());
    List<std::string> kept = GameEngine::GetAllVOs<IAssetBundleVO>().Keys();
    for (const std::string& id : assetIds)
        if (const Ptr<IAssetManifestVO> asset = GameEngine::GetVO<IAssetManifestVO>(id)) kept.Remove(asset->BundleId());
    GameEngine::AssetsManager()->UnloadAllAssetsBundles(false, kept);
}

const LobbyWindow
    album("Collections",
          {.traits = LobbyWindow::OutlivesToggle | LobbyWindow::MadeAnew | LobbyWindow::OwnBackground,
           .fill =
               [](Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
                   Cast<CollectionsView>(view)->Populate(lobby,
                                                         CollectionsManager::Current()->GetCardCollectionSeason(SeasonIdOf(parameters)));
               },
           .isActive = [] { return bool(CollectionsManager::Current()); },
           .assetIds = AlbumAssetIds,
           .refresh = [](const JsonValue&, Delegate<void(bool)> done) { CollectionsManager::Current()->RefreshCardCollectionState(done); },
           .needsRefresh = [] { return CollectionsManager::Current()->NeedsRefresh(); },
           .closed =
               [](PlayerHomeView&, const JsonValue&) {
                   UnloadAlbums();
                   return false;
               }});

List<TileMessageInfo> TileMessagesOf(const Ptr<CardCollectionSeasonTO>& season) {
    List<TileMessageInfo> messages;
    DateTime lastEnd = DateTime::MinValue();
    const auto announce = [&](const CollectionWindowTO& window, DateTime countdownFrom) {
        messages.Add({"CollectionsStartsIn", true, window.StartDateTime(), lastEnd, window.StartDateTime()});
        messages.Add({"", false, window.EndDateTime(), countdownFrom, window.EndDateTime()});
        lastEnd = window.EndDateTime();
    };
    if (season && season->IsRegularCollection()) announce(*season, season->EndDateTime().AddDays(-3));
    if (season && season->IsMiniCollection())
        for (const Ptr<CardCollectionTimeLinesTO>& timeline : season->CollectionTimeLines) announce(*timeline, timeline->StartDateTime());
    messages.Add({"CollectionsEnded", true, DateTime::MinValue(), lastEnd});
    return messages;
}

Ptr<MenuTileInfo> MenuTileInfoForSeason(const MenuTileConfigTO& config) {
    const Ref<CollectionsManager> manager = CollectionsManager::Current();
    const Ptr<CardCollectionSeasonVO> row = RowNamed<CardCollectionSeasonVO>(config.Name);
    if (!manager || !row || row->TileAssetId.empty()) return nullptr;
    const auto tile = Create<MenuTileInfo>("Collection", row->TileAssetId, "");
    tile->contextId = row->Id;
    tile->messages = TileMessagesOf(manager->GetCardCollectionSeasonTO(row->Id));
    return tile;
}

const MenuTileType tile("Collections",
                        {.info = MenuTileInfoForSeason,
                         .open = [](PlayerHomeView& home, const std::string& seasonId) { home.OpenCardCollectionsView(seasonId); },
                         .hasGifts = [](const MenuTileConfigTO& config) { return ThingsToCollect(config.Name) > 0; }});

const TimerTargetEnd seasonEnd(TimerTarget::CardCollectionExpire, [] {
    const Ref<CollectionsManager> manager = CollectionsManager::Current();
    const auto season = manager ? manager->GetCardCollectionSeasonTO(manager->FirstActiveSeasonId()) : nullptr;
    return season ? season->EndDateTime() : DateTime();
});

}

}
