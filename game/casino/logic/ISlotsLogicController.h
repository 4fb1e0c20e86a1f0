#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsLogicController;
class BaseGameLogicController;
class BaseFreeGameLogicController;
class BaseBonusGameLogicController;

// The logic of all machines derives from these four classes. The code calls each by two names, which mean the same: those with an I aren't
// interfaces.
using ISlotsLogicController = BaseSlotsLogicController;
using IBaseGameLogicController = BaseGameLogicController;
using IFreeGameLogicController = BaseFreeGameLogicController;
using IBonusGameLogicController = BaseBonusGameLogicController;

}
