#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// Returns the sounds of a machine's mode, as the fields of a SlotAudioConfigVO. They follow from the machine's theme, unless "audio" in the
// mode names others.
JsonValue AudioOf(const MachineFile& machine, const MachineMode& mode);

}
