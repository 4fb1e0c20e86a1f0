#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsLogicController;
class BaseGameLogicController;
class BaseFreeGameLogicController;
class BaseBonusGameLogicController;

// Other names of the four classes from which the logic of all machines derives. They aren't interfaces.
using ISlotsLogicController = BaseSlotsLogicController;
using IBaseGameLogicController = BaseGameLogicController;
using IFreeGameLogicController = BaseFreeGameLogicController;
using IBonusGameLogicController = BaseBonusGameLogicController;

}
