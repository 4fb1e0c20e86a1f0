#include "game/features/puzzle/PuzzleRecords.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/core/economy/StorageItemExtensions.h"
#include "game/features/puzzle/PuzzleSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(Puzzles, PuzzleVO)
LASTING_CONFIG_TABLE(PuzzleMilestones, PuzzleMilestoneVO)

List<Ptr<StorageItemSTO>> PuzzleMilestoneVO::RewardStorageItems() const { return ParseRewards(Rewards); }

bool PuzzleMilestoneVO::HasPuzzlePiece() const {
    return bool(StorageItemExtensions::Find(RewardStorageItems(), GameSettings<PuzzleSettings>().PuzzlePieceId()));
}

const PuzzleMilestoneList& PuzzleVO::Milestones() const {
    if (!milestones)
        milestones = OrderedByLevel(GameEngine::GetVOList<PuzzleMilestoneVO>().Where([&](const auto& row) { return row->PuzzleId == Id; }));
    return *milestones;
}

Ptr<PuzzleVO> PuzzleEvent::PuzzleVO() const { return GameEngine::GetVO<Backend::PuzzleVO>(PuzzleId); }

PuzzleMilestoneList PlayerPuzzleTO::EarnedMilestoneVOs() const {
    PuzzleMilestoneList earned;
    for (const List<std::string>* ids : {&UnlockedMilestones, &ClaimedMilestones})
        for (const std::string& id : *ids)
            if (const auto row = GameEngine::GetVO<PuzzleMilestoneVO>(id)) earned.Add(row);
    return OrderedByLevel(std::move(earned));
}

}
