#pragma once

// Includes everything that a hold-and-respin machine's own classes derive from or call.

#include "game/slots/SlotMachine.h"
#include "game/slots/respins/BaseRespinMachineView.h"
#include "game/slots/respins/BaseRespinResultRenderer.h"
#include "game/slots/respins/RespinSequenceViews.h"
