#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

// Every control that was ever active and still exists, whether it can be used now or not. This takes far less time than a search of the
// scene. The list is valid until another control becomes active for the first time.
const List<Ref<Selectable>>& AwakeControls();

}
