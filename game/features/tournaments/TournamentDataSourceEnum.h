#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Corvane {

// The three schedules of tournaments.
ENUM(TournamentDataSource, None, Regular, Invitational, Battle)

}
