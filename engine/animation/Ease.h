#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor {

ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InExpo, OutExpo, InOutExpo,
     InBack, OutBack, InOutBack, OutBounce, OutElastic, Step)

// How far a movement has come after the fraction `t` of its time. The result is 0 at the start and 1 at the end; in between, some eases go
// beyond.
float Eased(Ease ease, float t);

}
