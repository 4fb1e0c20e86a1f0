#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/time/TimeWindow.h"
#include "game/data/economy/SizedVO.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A number of points, and what reaching it brings.
struct PuzzleMilestoneVO : BaseValueObject {
    List<Ptr<StorageItemSTO>> RewardStorageItems() const;
    bool HasPuzzlePiece() const;

    int Level = 0;
    std::string PuzzleId, Title;
    std::int64_t TotalPointsRequired = 0;
    std::string Rewards; // "Coins~5000&PuzzlePiece~1"

    FIELDS(PuzzleMilestoneVO, BaseValueObject, Level, PuzzleId, Title, TotalPointsRequired, Rewards)
};

using PuzzleMilestoneList = List<Ptr<PuzzleMilestoneVO>>;

inline PuzzleMilestoneList OrderedByLevel(PuzzleMilestoneList milestones) {
    milestones.Sort([](const auto& a, const auto& b) { return a->Level < b->Level; });
    return milestones;
}

// One picture.
struct PuzzleVO : SizedVO {
    const PuzzleMilestoneList& Milestones() const;

    std::string Title, PuzzleAssetId;
    int NumberOfPieces = 0; // the client cuts every picture into fifteen

    mutable std::optional<PuzzleMilestoneList> milestones;

    FIELDS(PuzzleVO, SizedVO, Title, PuzzleAssetId, NumberOfPieces)
};

// The days in which one picture can be earned.
struct PuzzleEvent {
    Ptr<Backend::PuzzleVO> PuzzleVO() const;
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartTimeStamp, EndTimeStamp); }

    std::string Id, MinAppVersion;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;
    std::string PuzzleId;
    List<std::string> Rules; // rows of "QuestsItems": how points are earned
    std::string TileAssetId;

    FIELDS(PuzzleEvent, void, Id, MinAppVersion, StartTimeStamp, EndTimeStamp, PuzzleId, Rules, TileAssetId)
};

// How far the player is. A piece or a milestone is in one of its two lists at most: "unlocked" is what still waits for him.
struct PlayerPuzzleTO {
    // Changes nothing for a piece that does not wait.
    void Arrange(int piece) {
        if (PuzzlePiecesUnlocked.Remove(piece)) PuzzlePiecesArranged.Add(piece);
    }
    // Unlocked and claimed ones, by level.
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

// Part of the player's payload.
struct PuzzleShare {
    Ptr<Backend::PuzzleInfo> PuzzleInfo;

    FIELDS(PuzzleShare, void, PuzzleInfo)
};

// Part of the batch reply after milestones were reached.
struct PuzzleBatchShare {
    List<std::string> CompletedPuzzleMilestones;

    FIELDS(PuzzleBatchShare, void, CompletedPuzzleMilestones)
};

}
