#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The links that lead into the game.
class IDeepLinks : public virtual IGameService {
public:
    // Also gets the link that led to the installation.
    virtual void onDeeplink(const std::string& url) = 0;
};

}
