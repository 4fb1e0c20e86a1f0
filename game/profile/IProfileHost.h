#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A screen on which the player's own profile opens.
class IProfileHost {
public:
    virtual ~IProfileHost() = default;

    virtual void OpenPlayerProfile(bool isCompetitive = false) = 0;
    virtual void ClosePlayerProfile() = 0;
};

}
