#pragma once
#include "framework/core/time/TimeWindow.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

// The messages on the tile of a temporary event: before, during and after it. If the app is older than `minAppVersion`, the only message
// asks for an update.
List<TileMessageInfo> EventTileMessages(const TimeWindow& time, std::string_view minAppVersion = {});

}
