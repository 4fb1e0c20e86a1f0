#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseReelView;

// Another name for `BaseReelView`. There is no separate interface, as all reels derive from that class.
using IReelView = BaseReelView;

}
