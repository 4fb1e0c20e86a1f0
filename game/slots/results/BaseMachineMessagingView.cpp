#include "game/slots/results/BaseMachineMessagingView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseMachineMessagingView)

}
