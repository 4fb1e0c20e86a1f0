#pragma once
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"

namespace Com::Velquor::Corvane::ChimeraTrail::ChimeraTrailHelper {

// Returns the id of the symbol that says how often `symbolId` counts in this spin: "CHT_AA_2" for "CHT_AA_X" if it counts twice. A wild
// counts `level` times.
std::string GetSplitSymbol(const ChimeraTrailSlotDataSTO& data, const std::string& symbolId, int level = 1);

}
