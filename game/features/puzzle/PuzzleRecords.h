#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/time/TimeWindow.h"
#include "game/data/economy/SizedVO.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

// The rewards for reaching a number of points.
struct PuzzleMilestoneVO : BaseValueObject {
    List<Ptr<StorageItemSTO>> RewardStorageItems() const;
    bool HasPuzzlePiece() const;

    int Level = 0;
    std::string PuzzleId, Title;
    std::int64_t TotalPointsRequired = 0;
    std::string Rewards; // such as "Coins~5000&PuzzlePiece~1"

    FIELDS(PuzzleMilestoneVO, BaseValueObject, Level, PuzzleId, Title, TotalPointsRequired, Rewards)
};

using PuzzleMilestoneList = List<Ptr<PuzzleMilestoneVO>>;

inline PuzzleMilestoneList OrderedByLevel(PuzzleMilestoneList milestones) {
    milestones.Sort([](const auto& a, const auto& b) { return a->Level < b->Level; });
    return milestones;
}

struct PuzzleVO : SizedVO {
    const PuzzleMilestoneList& Milestones() const;

    std::string Title, PuzzleAssetId;
    int NumberOfPieces = 0; // must be 15, as the client cuts every picture into so many

    mutable std::optional<PuzzleMilestoneList> milestones;

    FIELDS(PuzzleVO, SizedVO, Title, PuzzleAssetId, NumberOfPieces)
};

// The week in which the player can put together one picture.
struct PuzzleEvent {
    Ptr<Backend::PuzzleVO> PuzzleVO() const;
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp); }

    std::string Id, MinAppVersion;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;
    std::string PuzzleId;
    List<std::string> Rules; // ids of rows in "QuestsItems", which say how to earn points
    std::string TileAssetId;

    FIELDS(PuzzleEvent, void, Id, MinAppVersion, StartTimeStamp, EndTimeStamp, PuzzleId, Rules, TileAssetId)
};

// The player's progress. "Unlocked" pieces are earned but not placed yet, and "unlocked" milestones reached but not claimed yet.
struct PlayerPuzzleTO {
    void Arrange(int piece) {
        if (PuzzlePiecesUnlocked.Remove(piece)) PuzzlePiecesArranged.Add(piece);
    }
    // All milestones that the player has reached, the lowest first.
    PuzzleMilestoneList EarnedMilestoneVOs() const;

    std::int64_t PuzzlePoint = 0;
    List<int> PuzzlePiecesUnlocked, PuzzlePiecesArranged;
    List<std::string> ClaimedMilestones, UnlockedMilestones;

    FIELDS(PlayerPuzzleTO, void, PuzzlePoint, PuzzlePiecesUnlocked, PuzzlePiecesArranged, ClaimedMilestones, UnlockedMilestones)
};

struct PuzzleInfo {
    Ptr<PlayerPuzzleTO> PuzzleTO;
    Ptr<Backend::PuzzleEvent> PuzzleEvent;

    FIELDS(PuzzleInfo, void, PuzzleTO, PuzzleEvent)
};

struct PuzzleServiceResponse : BaseServiceResponse {
    Ptr<Backend::PlayerPuzzleTO> PlayerPuzzleTO;

    FIELDS(PuzzleServiceResponse, BaseServiceResponse, PlayerPuzzleTO)
};

struct MilestoneClaimedResponse : PuzzleServiceResponse {
    List<Ptr<StorageItemSTO>> Rewards;
    List<Ptr<ScratcherTO>> Scratchers;
    Ptr<VIPStatusTO> VIPStatus;

    FIELDS(MilestoneClaimedResponse, PuzzleServiceResponse, Rewards, Scratchers, VIPStatus)
};

// The puzzle in the player's data, which the client fetches at its start and after each visit to a machine.
struct PuzzleSlice {
    Ptr<Backend::PuzzleInfo> PuzzleInfo;

    FIELDS(PuzzleSlice, void, PuzzleInfo)
};

// Comes with the reply to a batch of requests when the player has reached milestones of the puzzle.
struct PuzzleBatchSlice {
    List<std::string> CompletedPuzzleMilestones;

    FIELDS(PuzzleBatchSlice, void, CompletedPuzzleMilestones)
};

}
