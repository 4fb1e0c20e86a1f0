#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Corvane {

// The schedules of tournaments: regular ones, invitationals, and those of battles.
ENUM(TournamentDataSource, None, Regular, Invitational, Battle)

}
