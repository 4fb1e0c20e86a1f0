#include "game/slots/machine/ReelWindow.h"

namespace Com::Velquor::Corvane {

COMPONENT(ReelWindow)

}
