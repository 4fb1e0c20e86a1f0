#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor::Corvane {

// The controls that the player could press at a machine, without those in the top and the bottom bar.
List<Ref<Selectable>> OfferedControls();

}
