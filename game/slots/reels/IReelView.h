#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseReelView;

// Every reel derives from this class, so its public members are the interface that machines and renderers use.
using IReelView = BaseReelView;

}
