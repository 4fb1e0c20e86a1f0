#include "game/machines/kit/MusicMessages.h"

#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(MusicIntroView)
COMPONENT(MusicOutroView)

}
