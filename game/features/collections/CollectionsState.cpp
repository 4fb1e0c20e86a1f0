/*
 * Registers `CollectionsState`, the feature state built on `CollectionsSlice`, as a state
 * controller.
 */
#include "game/features/collections/CollectionsState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(CollectionsState)

}
