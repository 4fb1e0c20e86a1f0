#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Pelmont {

ENUM(AudioChannelTypeEnum, None, Ambience, GamePlay, Music, Narration, SFX, UI)

}
