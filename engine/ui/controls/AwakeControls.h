#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

// Every control that was ever active and still exists, whether it can be used now or not. Takes far less time than a search of the scene.
// The list is good until another one wakes.
const List<Ref<Selectable>>& AwakeControls();

}
