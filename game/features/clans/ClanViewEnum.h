#pragma once
#include "engine/core/Enum.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What the clans' window shows: the steps towards a clan, and from `Info` on a member's tabs.
ENUM(ClanViewEnum, NoClan, ListClans, CreateInfo, CreateCongratulate, CreateBanner, Info, Chat, Event, Tournament)

}
