#pragma once
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"

namespace Com::Velquor::Corvane::ChimeraTrail::ChimeraTrailHelper {

// Ids on the strips end in "_X". Returns the id for this spin: "CHT_AA_X" may be "CHT_AA_2", which counts twice. For wilds, the number is
// `level`.
std::string GetSplitSymbol(const ChimeraTrailSlotDataSTO& data, const std::string& symbolId, int level = 1);

}
