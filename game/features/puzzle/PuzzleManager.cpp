#include "game/features/puzzle/PuzzleManager.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/puzzle/PuzzleSettings.h"
#include "game/features/puzzle/PuzzleState.h"
#include "game/features/scratchers/WonCards.h"
#include "game/hud/rewards/Payout.h"
#include "game/lobby/tiles/menu/EventTileMessages.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Puzzle, RegisterNew<PuzzleManager, IPuzzle>);

bool HasGifts(const MenuTileConfigTO&) {
    return GameEngine::HasService<PuzzleManager>() && Puzzle().ActivePuzzleInfo() &&
           (Puzzle().NumberOfUnclaimedMilestones() > 0 || !Puzzle().UnplacedPieceIndexes().IsEmpty());
}

const MenuTileType tile("Puzzle", {.info = MenuTileType::InfoOf<PuzzleManager>, .window = "Puzzle", .hasGifts = HasGifts});

// The first field of each service is the game's version.
constexpr BackendService<PuzzleServiceResponse, std::string> GetPlayerStatsService{"puzzleService", "getPlayerStats"};
constexpr BackendService<PuzzleServiceResponse, std::string, int> SavePuzzleProgressService{"puzzleService", "savePuzzleProgress"};
constexpr BackendService<MilestoneClaimedResponse, std::string, std::string, std::string> ClaimMilestoneService{"puzzleService",
                                                                                                                "claimMileStone"};

bool GivesPiece(const Ptr<PuzzleMilestoneVO>& milestone) { return milestone->HasPuzzlePiece(); }

}

PuzzleManager& Puzzle() { return *GameEngine::GetService<PuzzleManager>(); }

Ptr<PuzzleInfo> PuzzleManager::ActivePuzzleInfo() {
    const Ptr<PuzzleInfo> info = GameEngine::GetStateController<PuzzleState>()->Records().PuzzleInfo;
    if (!info || !info->PuzzleEvent) return nullptr;
    if (!info->PuzzleTO) info->PuzzleTO = Create<PlayerPuzzleTO>();
    return info;
}

bool PuzzleManager::IsEventActive() {
    const Ptr<PuzzleInfo> info = ActivePuzzleInfo();
    return info && info->PuzzleEvent->Time().IsActive();
}

PuzzleMilestoneList PuzzleManager::PuzzlePieceMilestones() { return ActiveMilestones().Where(GivesPiece); }

List<Ptr<QuestItemVO>> PuzzleManager::ActiveRequirements() {
    List<Ptr<QuestItemVO>> rules;
    for (const std::string& id : ActivePuzzleInfo()->PuzzleEvent->Rules)
        if (const auto rule = GameEngine::GetVO<QuestItemVO>(id)) rules.Add(rule);
    return rules;
}

List<int> PuzzleManager::UnplacedPieceIndexes() {
    List<int> unplaced;
    if (!IsEventActive()) return unplaced;
    for (const int index : ActivePuzzleTO().PuzzlePiecesUnlocked)
        if (!unplaced.Contains(index) && !PlacedPieceIndexes().Contains(index)) unplaced.Add(index);
    return unplaced;
}

List<Ptr<StorageItemSTO>> PuzzleManager::RewardsToClaim() {
    List<Ptr<StorageItemSTO>> rewards;
    if (!IsEventActive()) return rewards;
    const auto state = GameEngine::GetStateController<PuzzleState>();
    for (const Ptr<PuzzleMilestoneVO>& milestone : ActiveMilestones())
        if (!IsMilestoneClaimed(*milestone) && (IsMilestoneUnlocked(*milestone) || state->HasAnnounced(*milestone)))
            rewards.AddRange(milestone->RewardStorageItems());
    return rewards;
}

float PuzzleManager::ProgressAlong(int markers) {
    if (ActivePuzzleTO().UnlockedMilestones.Count() == ActiveMilestones().Count()) return 1;
    const PuzzleMilestoneList earned = ActivePuzzleTO().EarnedMilestoneVOs().Where(GivesPiece);
    const Ptr<PuzzleMilestoneVO> last = earned.At(earned.Count() - 1);
    Ptr<PuzzleMilestoneVO> next = PuzzlePieceMilestones().Find([&](const auto& one) { return !last || one->Level > last->Level; });
    if (last && !next) next = ActiveMilestones().Last();

    float passed = float(earned.Count());
    const std::int64_t base = last ? last->TotalPointsRequired : 0;
    if (!next) GameEngine::LogError("Unable to find next milestone marker");
    else if (next->TotalPointsRequired == base) passed += 1;
    else passed += float(Points() - base) / float(next->TotalPointsRequired - base);
    return std::clamp(passed / float(markers), 0.f, 1.f);
}

Routine PuzzleManager::Fetch(Delegate<void(bool)> onRefresh) {
    auto stats = GetPlayerStatsService(GameEngine::GameVersion(), {.hasSpinner = false, .caller = "PuzzleManager.Refresh"});
    co_await stats;
    if (stats) OnPuzzlePieceServiceResponse(*stats.Reply());
    onRefresh(bool(stats));
}

void PuzzleManager::OnPuzzlePieceServiceResponse(const PuzzleServiceResponse& reply) {
    const Ptr<PuzzleInfo> info = ActivePuzzleInfo();
    if (!info || !reply.PlayerPuzzleTO) return;
    info->PuzzleTO = reply.PlayerPuzzleTO;
    // The backend doesn't know yet of the pieces that the player has just placed. Places them again here, or they would return to the tray.
    for (const int index : unconfirmedPieces) info->PuzzleTO->Arrange(index);
    GameEngine::DispatchEvent(PuzzleGameEvent::PuzzleTOUpdated);
}

void PuzzleManager::PlacePiece(int index) {
    Start(SavePlacement(index));
    ActivePuzzleTO().Arrange(index);
    GameEngine::DispatchEvent(PuzzleGameEvent::PuzzlePiecePlaced);
}

Routine PuzzleManager::SavePlacement(int index) {
    unconfirmedPieces.Add(index);
    auto save = SavePuzzleProgressService(GameEngine::GameVersion(), index, {.hasSpinner = false, .caller = "PuzzleManager.PlacePiece"});
    co_await save;
    unconfirmedPieces.Remove(index);
    if (save) OnPuzzlePieceServiceResponse(*save.Reply());
}

Routine PuzzleManager::Claim(std::string milestoneId) {
    const Ptr<PuzzleEvent> event = ActivePuzzleInfo()->PuzzleEvent;
    auto claim = ClaimMilestoneService(GameEngine::GameVersion(), event->Id, milestoneId, {.caller = "PuzzleManager.ClaimMilestone"});
    co_await claim;
    if (!claim) co_return;

    OnPuzzlePieceServiceResponse(*claim.Reply());
    Payout(claim->Rewards).Fly();
    if (claim->VIPStatus) CorvaneEngine::PlayerStats()->SetVIPStatusTO(claim->VIPStatus);
    GameEngine::Dispatch<PuzzleGameEvent>(claim.Reply());
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordPuzzleMilestoneClaimed(event->Id, event->PuzzleId, milestoneId, TotalsOfClaim(claim->Rewards, claim->Scratchers));

    co_await NextFrame();
    ShowCardsAndReturnTo("Puzzle");
}

void PuzzleManager::SendMilestoneCompleteAnalytics(const PuzzleMilestoneVO& milestone) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (const Ptr<PuzzleInfo> info = ActivePuzzleInfo(); info && analytics)
        analytics->RecordPuzzleMilestoneCompleted(info->PuzzleEvent->Id, info->PuzzleEvent->PuzzleId, milestone.Id);
}

Ptr<MenuTileInfo> PuzzleManager::ActiveMenuTileInfo() {
    const Ptr<PuzzleInfo> info = ActivePuzzleInfo();
    if (!info) return nullptr;
    const PuzzleEvent& event = *info->PuzzleEvent;
    const std::string assetId = event.TileAssetId.empty() ? GameSettings<PuzzleSettings>().PuzzleFallbackTileAssetId() : event.TileAssetId;
    const auto tile = Create<MenuTileInfo>("Puzzle", assetId, "");
    tile->messages = EventTileMessages(event.Time(), event.MinAppVersion);
    return tile;
}

}
