#include "game/features/chainsales/ChainSalesState.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(ChainSalesState)

}
