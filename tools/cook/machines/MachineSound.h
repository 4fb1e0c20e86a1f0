#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// The fields of a mode's SlotAudioConfigVO. What the theme chooses is replaced by the mode's own "audio".
JsonValue AudioOf(const MachineFile& machine, const MachineMode& mode);

}
