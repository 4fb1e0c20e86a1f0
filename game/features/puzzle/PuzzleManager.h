#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/puzzle/PuzzleContract.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/features/quests/QuestItemVO.h"

namespace Com::Velquor::Corvane {

class MenuTileInfo;

// The names of the puzzle's events. Only `MilestoneClaimed` is sent with an object of this class, the others by name alone.
struct PuzzleGameEvent : BaseGameEvent {
    static constexpr const char* PuzzleTOUpdated = "PuzzleGameEvent.PuzzleTOUpdated";
    static constexpr const char* MilestoneClaimed = "PuzzleGameEvent.MilestoneClaimed";
    static constexpr const char* PuzzlePiecePlaced = "PuzzleGameEvent.PuzzlePiecePlaced";
    static constexpr const char* PuzzleEventEnded = "PuzzleGameEvent.PuzzleEventEnded";

    explicit PuzzleGameEvent(Ptr<MilestoneClaimedResponse> reply) : BaseGameEvent(MilestoneClaimed), Claim(std::move(reply)) {}

    Ptr<MilestoneClaimedResponse> Claim;
};

// The jigsaw puzzle: play earns points, points unlock milestones, and most milestones bring a piece. The backend counts all this.
class PuzzleManager : public Object, public virtual IPuzzle {
public:
    static constexpr int TotalNumberOfPieces = 15;

    // The puzzle that is on now, with the player's progress. Null if there is none.
    Ptr<PuzzleInfo> ActivePuzzleInfo();
    bool IsEventActive();
    std::optional<std::int64_t> EarnedPoints() override { return ActivePuzzleInfo() ? std::optional(Points()) : std::nullopt; }

    // Call the functions in this group only if `ActivePuzzleInfo()` isn't null.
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
    // How full the progress bar is, from 0 to 1. `markers` is the number of icons on the bar, which stand for the milestones that bring a
    // piece of the puzzle, and for the last milestone.
    float ProgressAlong(int markers);

    // The pieces in the tray: those that the player has earned but not placed yet. None once the puzzle's week has ended.
    List<int> UnplacedPieceIndexes();
    // The rewards of all milestones that the player has reached but not claimed.
    List<Ptr<StorageItemSTO>> RewardsToClaim();
    int NumberOfUnclaimedMilestones() { return IsEventActive() ? ActivePuzzleTO().UnlockedMilestones.Count() : 0; }

    // Fetches the state of the puzzle from the backend. Then tells `onRefresh` whether that has succeeded.
    void Refresh(Delegate<void(bool)> onRefresh) { Start(Fetch(std::move(onRefresh))); }
    // Counts the piece as placed at once, without waiting for the backend.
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
