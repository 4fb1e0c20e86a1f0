#pragma once
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"

namespace Com::Velquor::Corvane::ChimeraTrail::ChimeraTrailHelper {

// What a symbol with "_X" in its id is in this spin: "CHT_AA_X" may be "CHT_AA_2". The wild's number is the level.
std::string GetSplitSymbol(const ChimeraTrailSlotDataSTO& data, const std::string& symbolId, int level = 1);

}
