#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseReelView;

// There is no separate interface: all reels derive from this class.
using IReelView = BaseReelView;

}
