#include "game/features/journey/JourneyManager.h"

#include "framework/core/extensions/MiscUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/journey/JourneySettings.h"
#include "game/features/journey/JourneyState.h"
#include "game/features/scratchers/WonCards.h"
#include "game/hud/rewards/Payout.h"
#include "game/lobby/games/OpenTaskGame.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/menu/EventTileMessages.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Journey, RegisterNew<JourneyManager, IJourney>);

bool HasGifts(const MenuTileConfigTO&) {
    return GameEngine::HasService<JourneyManager>() && Journey().CurrentLocation() && Journey().UnclaimedRewards() > 0;
}

const MenuTileType tile("Journey", {.info = MenuTileType::InfoOf<JourneyManager>, .window = "Journey", .hasGifts = HasGifts});

// The last field of each service is the game's version.
constexpr BackendService<PlayerJourneyDetailsResponse, std::string> GetJourneyPlayerDataService{"journeyService", "getPlayerData"};
constexpr BackendService<JourneyRewardsClaimResponse, std::string, std::string> ClaimJourneyRewards{"journeyService", "claimRewards"};

}

JourneyManager& Journey() { return *GameEngine::GetService<JourneyManager>(); }

JourneyManager::JourneyManager() {
    GameEngine::AddEventListener(SlotsControllerEvent::OnGameLoadedAndReadyToStart, {this, &JourneyManager::MarkDirty});
    GameEngine::AddEventListener(JourneyEvents::CompletedPopupViewed, {this, &JourneyManager::OnCompletedPopupViewed});
}

Ptr<PlayerJourneyData>& JourneyManager::PlayerJourneyData() {
    return GameEngine::GetStateController<JourneyState>()->Records().PlayerJourneyData;
}

Ptr<JourneyLocation> JourneyManager::CurrentLocation() const {
    return PlayerJourneyData() ? PlayerJourneyData()->CurrentLocation : nullptr;
}

int JourneyManager::UnclaimedRewards() const { return PlayerJourneyData() ? PlayerJourneyData()->UnclaimedLocationCount : 0; }

List<Ptr<StorageItemSTO>> JourneyManager::RewardsToClaim() const {
    const Ptr<JourneyLocation> location = CurrentLocation();
    if (!location) return {};
    List<Ptr<StorageItemSTO>> rewards = PlayerJourneyData()->UnclaimedRewardList;
    if (!location->IsComplete() && GameEngine::GetStateController<JourneyState>()->HasAnnounced(*location))
        rewards.AddRange(RewardsList(*location));
    return rewards;
}

bool JourneyManager::IsFinalLocation(const JourneyLocation& location) const {
    if (!PlayerJourneyData() || !PlayerJourneyData()->CurrentMap || ActiveMap().Locations.IsEmpty()) return false;
    return ActiveMap().Locations.Last()->Id == location.Id;
}

List<Ptr<StorageItemSTO>> JourneyManager::RewardsList(const JourneyLocation& location) const {
    List<Ptr<StorageItemSTO>> rewards = location.OwnRewards();
    if (IsFinalLocation(location)) rewards.AddRange(PlayerJourneyData()->MapFinishRewards);
    return rewards;
}

List<Ptr<StorageItemSTO>> JourneyManager::RewardsToWin(const JourneyLocation& location) const {
    return location.IsComplete() ? List<Ptr<StorageItemSTO>>() : RewardsList(location);
}

std::string JourneyManager::GetJourneyKeyArtAssetIdFromGame(const std::string& gameId) {
    if (gameId.empty()) return GameSettings<JourneySettings>().JourneyDefaultKeyArtAssetId();
    const Ptr<CompetitiveGameInfoVO> game = GetCompetitiveGameInfoVO(MiscUtils::TryParseEnum<CasinoGamesEnum>(gameId));
    return game ? game->GameLogo : "";
}

Routine JourneyManager::Fetch(Delegate<void(bool)> onDone) {
    auto data = GetJourneyPlayerDataService(GameEngine::GameVersion(),
                                            {.hasSpinner = false, .caller = "JourneyManager", .failure = "Failed to get Journey Info"});
    co_await data;
    if (!data) co_return onDone(false);
    NeedsRefresh = false;
    PlayerJourneyData() = data->PlayerJourneyData;
    GameEngine::DispatchEvent(JourneyEvents::JourneyRefresh);
    RefreshTile();
    onDone(true);
}

Routine JourneyManager::Claim() {
    const std::string mapId = ActiveMap().Id;
    auto claim =
        ClaimJourneyRewards(mapId, GameEngine::GameVersion(), {.caller = "JourneyManager", .failure = "Failed to claim Journey rewards"});
    co_await claim;
    if (!claim) co_return;

    Payout payout(claim->RewardList);
    if (claim->RewardList.IsEmpty()) CorvaneEngine::PlayerStats()->OnCoinsDiffer();
    if (claim->PlayerData && claim->PlayerData->CurrentMap) PlayerJourneyData() = claim->PlayerData;
    if (ActiveMap().Id != mapId) DisplayCompletedPopup = true;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordJourneyRewardsClaim(PlayerJourneyData()->SeasonId, ActiveMap().Id,
                                             TotalsOfClaim(claim->RewardList, claim->ScratcherList));
    payout.Fly();
    RefreshTile();
    GameEngine::DispatchEvent(JourneyEvents::JourneyClaimAll);

    co_await NextFrame();
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    if (!ShowCardsAndReturnTo("Journey") && DisplayCompletedPopup && lobby) lobby->OpenJourneyView();
}

void JourneyManager::LoadCasinoGameForLocation(const JourneyLocation& location) {
    OpenTaskGame(location.GamesEnum(), CasinoGameLoadSource::Journey);
}

void JourneyManager::SendJourneyCompletedAnalyticsEvent(const JourneyLocationInfo& info) const {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordJourneyLocationCompletion(info.SeasonId, info.MapId, info.Index);
}

Ptr<MenuTileInfo> JourneyManager::ActiveMenuTileInfo() {
    const auto tile = Create<MenuTileInfo>("Journey", GameSettings<JourneySettings>().JourneyTileAssetId(), "");
    tile->messages = CreateMessageInfo();
    if (CurrentLocation()) tile->contextId = CurrentLocation()->Id;
    tile->onLoaded = {this, [this](Ref<BaseLobbyTile> loaded) { loadedLobbyTile = std::move(loaded); }};
    return tile;
}

List<TileMessageInfo> JourneyManager::CreateMessageInfo() const {
    const Ptr<JourneyLocation> location = CurrentLocation();
    if (!location || location->Id.empty()) return {{.MessageLocKey = "Ended", .EnableDimmer = true}};
    const TimeWindow time = location->Time();
    List<TileMessageInfo> messages = EventTileMessages(time, location->MinAppVersion);
    if (messages.Last().MessageLocKey == "Ended" && UnclaimedRewards() > 0)
        messages.Last() = {.MessageLocKey = "JourneyTileEndedHasRewards", .CountdownTimer = time.start, .DisplayStart = time.end};
    return messages;
}

void JourneyManager::RefreshTile() const {
    if (loadedLobbyTile) loadedLobbyTile->RefreshTileMessageInfo(CreateMessageInfo());
}

}
