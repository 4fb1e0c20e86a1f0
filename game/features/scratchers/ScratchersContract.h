#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct ScratchersEvents {
    static constexpr const char* OnShown = "ScratchersManagerEvent.OnShown";
};

}
