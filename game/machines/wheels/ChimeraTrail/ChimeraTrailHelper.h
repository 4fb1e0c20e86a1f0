#pragma once
#include "game/machines/wheels/ChimeraTrail/ChimeraTrailRecords.h"

namespace Com::Velquor::Corvane::ChimeraTrail::ChimeraTrailHelper {

// A symbol can count several times in a spin. The strips' ids end in "_X", which this replaces by the number: "CHT_AA_2" for "CHT_AA_X"
// counts twice. For wilds, the number is `level`.
std::string GetSplitSymbol(const ChimeraTrailSlotDataSTO& data, const std::string& symbolId, int level = 1);

}
