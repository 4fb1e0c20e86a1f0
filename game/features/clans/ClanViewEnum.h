#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The views of the clans' window. Those before `Info` are for a player without a clan, those from `Info` on are a member's tabs.
ENUM(ClanViewEnum, NoClan, ListClans, CreateInfo, CreateCongratulate, CreateBanner, Info, Chat, Event, Tournament)

}
