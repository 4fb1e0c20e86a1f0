#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/puzzle/PuzzleContract.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/features/quests/QuestItemVO.h"

namespace Com::Velquor::Corvane {

class MenuTileInfo;

// Only a claim is dispatched as an object of this class; the others go by name.
struct PuzzleGameEvent : BaseGameEvent {
    static constexpr const char* PuzzleTOUpdated = "PuzzleGameEvent.PuzzleTOUpdated";
    static constexpr const char* MilestoneClaimed = "PuzzleGameEvent.MilestoneClaimed";
    static constexpr const char* PuzzlePiecePlaced = "PuzzleGameEvent.PuzzlePiecePlaced";
    static constexpr const char* PuzzleEventEnded = "PuzzleGameEvent.PuzzleEventEnded";

    explicit PuzzleGameEvent(Ptr<MilestoneClaimedResponse> reply) : BaseGameEvent(MilestoneClaimed), Claim(std::move(reply)) {}

    Ptr<MilestoneClaimedResponse> Claim;
};

// The jigsaw puzzle: play earns points, points unlock milestones, and most milestones bring a piece. The backend decides all of it.
class PuzzleManager : public Object, public virtual IPuzzle {
public:
    static constexpr int TotalNumberOfPieces = 15;

    // Empty without a puzzle.
    Ptr<PuzzleInfo> ActivePuzzleInfo();
    bool IsEventActive();
    std::optional<std::int64_t> EarnedPoints() override { return ActivePuzzleInfo() ? std::optional(Points()) : std::nullopt; }

    // These need a puzzle.
    PlayerPuzzleTO& ActivePuzzleTO() { return *ActivePuzzleInfo()->PuzzleTO; }
    std::int64_t Points() { return ActivePuzzleTO().PuzzlePoint; }
    const PuzzleMilestoneList& ActiveMilestones() { return ActivePuzzleInfo()->PuzzleEvent->PuzzleVO()->Milestones(); }
    PuzzleMilestoneList PuzzlePieceMilestones();
    List<Ptr<QuestItemVO>> ActiveRequirements();
    const List<int>& PlacedPieceIndexes() { return ActivePuzzleTO().PuzzlePiecesArranged; }
    bool HasUnclaimedMilestones() { return !ActivePuzzleTO().UnlockedMilestones.IsEmpty(); }
    bool HasUnplacedPieces() { return !ActivePuzzleTO().PuzzlePiecesUnlocked.IsEmpty(); }
    bool HasClaimedAllMilestones() { return ActivePuzzleTO().ClaimedMilestones.Count() == ActiveMilestones().Count(); }
    bool IsMilestoneUnlocked(const PuzzleMilestoneVO& milestone) { return ActivePuzzleTO().UnlockedMilestones.Contains(milestone.Id); }
    bool IsMilestoneClaimed(const PuzzleMilestoneVO& milestone) { return ActivePuzzleTO().ClaimedMilestones.Contains(milestone.Id); }
    bool IsMilestoneLocked(const PuzzleMilestoneVO& milestone) { return !IsMilestoneUnlocked(milestone) && !IsMilestoneClaimed(milestone); }
    // How full a bar is that has so many markers at equal distances: one for each piece, and the last milestone.
    float ProgressAlong(int markers);

    // Nothing waits once the event has ended.
    List<int> UnplacedPieceIndexes();
    // Includes the milestones that have been announced since the record was fetched.
    List<Ptr<StorageItemSTO>> RewardsToClaim();
    int NumberOfUnclaimedMilestones() { return IsEventActive() ? ActivePuzzleTO().UnlockedMilestones.Count() : 0; }

    // `onRefresh` learns whether it has succeeded.
    void Refresh(Delegate<void(bool)> onRefresh) { Start(Fetch(std::move(onRefresh))); }
    // The piece counts as placed at once, whatever the backend answers.
    void PlacePiece(int index);
    void ClaimMilestone(const PuzzleMilestoneVO& milestone) { Start(Claim(milestone.Id)); }

    Ptr<MenuTileInfo> ActiveMenuTileInfo();
    void SendMilestoneCompleteAnalytics(const PuzzleMilestoneVO& milestone);

    void Destroy() override {}

private:
    Routine Fetch(Delegate<void(bool)> onRefresh);
    Routine SavePlacement(int index);
    Routine Claim(std::string milestoneId);
    void OnPuzzlePieceServiceResponse(const PuzzleServiceResponse& reply);

    List<int> unconfirmedPieces;
};

PuzzleManager& Puzzle();

}
