#include "framework/core/extensions/MiscUtils.h"
#include "game/features/quests/QuestItemVO.h"
#include "game/features/scratchers/ScratchersRecords.h"

namespace Com::Velquor::Corvane::Backend {

bool QuestItemVO::HasScratcher() const {
    return MiscUtils::TryParseEnum<ScratcherTypeEnum>(ScratcherType) != ScratcherTypeEnum::None &&
           MiscUtils::TryParseEnum<ScratcherWinTypeEnum>(ScratcherWinType) != ScratcherWinTypeEnum::None;
}

}
