#pragma once

// All that a hold-and-respin machine's own classes derive from.

#include "game/slots/SlotMachine.h"
#include "game/slots/respins/BaseRespinMachineView.h"
#include "game/slots/respins/BaseRespinResultRenderer.h"
#include "game/slots/respins/RespinSequenceViews.h"
