/*
 * Lists the kinds of scratch card, with `None` for no card.
 */
#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(ScratcherTypeEnum, None, Bronze, Silver, Gold, Platinum, Diamond)

}
