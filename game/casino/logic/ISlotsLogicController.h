#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsLogicController;
class BaseGameLogicController;
class BaseFreeGameLogicController;
class BaseBonusGameLogicController;

// There are no separate interfaces: the logic of all machines derives from these classes.
using ISlotsLogicController = BaseSlotsLogicController;
using IBaseGameLogicController = BaseGameLogicController;
using IFreeGameLogicController = BaseFreeGameLogicController;
using IBonusGameLogicController = BaseBonusGameLogicController;

}
