#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor {

ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InExpo, OutExpo, InOutExpo,
     InBack, OutBack, InOutBack, OutBounce, OutElastic, Step)

// How far a movement has come after the share `t` of its time: exactly 0 at 0 and 1 at 1, and possibly beyond in between.
float Eased(Ease ease, float t);

}
