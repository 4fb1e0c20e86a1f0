#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A screen that can open the player's own profile.
class IProfileHost {
public:
    virtual ~IProfileHost() = default;

    virtual void OpenPlayerProfile(bool isCompetitive = false) = 0;
    virtual void ClosePlayerProfile() = 0;
};

}
