#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// The fields of a mode's SlotAudioConfigVO: its "audio" over what the theme chooses.
JsonValue AudioOf(const MachineFile& machine, const MachineMode& mode);

}
