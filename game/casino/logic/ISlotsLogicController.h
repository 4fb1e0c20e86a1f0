#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsLogicController;
class BaseGameLogicController;
class BaseFreeGameLogicController;
class BaseBonusGameLogicController;

// Every machine's logic derives from these classes, so their public members are the interfaces that views and controllers use.
using ISlotsLogicController = BaseSlotsLogicController;
using IBaseGameLogicController = BaseGameLogicController;
using IFreeGameLogicController = BaseFreeGameLogicController;
using IBonusGameLogicController = BaseBonusGameLogicController;

}
