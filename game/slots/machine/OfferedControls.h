#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor::Corvane {

// The controls that the player could press at a machine, but for those in the top and the bottom bar.
List<Ref<Selectable>> OfferedControls();

}
