#pragma once
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"

namespace Com::Velquor::Corvane::ChimeraTrail::ChimeraTrailHelper {

// A symbol whose id ends in "_X" can count several times in a spin. Returns the id of the symbol that shows how often: "CHT_AA_2" for
// "CHT_AA_X" if it counts twice. For a wild, `level` says how often it counts.
std::string GetSplitSymbol(const ChimeraTrailSlotDataSTO& data, const std::string& symbolId, int level = 1);

}
