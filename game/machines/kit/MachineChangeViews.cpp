#include "game/machines/kit/MachineChangeViews.h"

namespace Com::Velquor::Corvane {

COMPONENT(MachineChangeIntroView)
COMPONENT(MachineChangeOutroView)

}
