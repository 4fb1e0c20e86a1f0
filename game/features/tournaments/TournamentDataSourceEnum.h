#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Corvane {

// The schedules of tournaments. `Battle` has those in which players battle each other.
ENUM(TournamentDataSource, None, Regular, Invitational, Battle)

}
