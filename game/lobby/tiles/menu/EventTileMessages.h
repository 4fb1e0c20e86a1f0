#pragma once
#include "framework/core/time/TimeWindow.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

// What the tile of a timed event says before, during and after it, in that order. An app that is too old for it only asks for its update.
List<TileMessageInfo> EventTileMessages(const TimeWindow& time, std::string_view minAppVersion = {});

}
