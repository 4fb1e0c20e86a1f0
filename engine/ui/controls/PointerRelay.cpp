#include "engine/ui/controls/PointerRelay.h"

namespace Com::Velquor {

COMPONENT(PointerRelay)
COMPONENT(DragRelay)

}
