#include "game/lobby/tiles/menu/EventTileMessages.h"

#include "framework/core/GameEngine.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane {

List<TileMessageInfo> EventTileMessages(const TimeWindow& time, std::string_view minAppVersion) {
    if (!minAppVersion.empty() && MiscUtils::CompareVersionString(GameEngine::GameVersion(), minAppVersion) < 0)
        return {{.MessageLocKey = "UpdateRequiredTitle", .EnableDimmer = true}};
    return {{.MessageLocKey = "StartsIn", .EnableDimmer = true, .CountdownTimer = time.start, .DisplayEnd = time.start},
            {.MessageLocKey = "EndsIn", .CountdownTimer = time.end, .DisplayStart = time.start, .DisplayEnd = time.end},
            {.MessageLocKey = "Ended", .EnableDimmer = true, .DisplayStart = time.end}};
}

}
