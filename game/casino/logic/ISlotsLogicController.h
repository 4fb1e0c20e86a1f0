#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsLogicController;
class BaseGameLogicController;
class BaseFreeGameLogicController;
class BaseBonusGameLogicController;

// The logic of all machines derives from these four classes. The names with an I mean the same, and aren't interfaces. The code uses only
// IBaseGameLogicController, as several classes have a function `BaseGameLogicController`.
using ISlotsLogicController = BaseSlotsLogicController;
using IBaseGameLogicController = BaseGameLogicController;
using IFreeGameLogicController = BaseFreeGameLogicController;
using IBonusGameLogicController = BaseBonusGameLogicController;

}
