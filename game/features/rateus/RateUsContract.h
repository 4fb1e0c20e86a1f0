#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The prompt to rate the game, which a big win may bring.
class IRateUs : public virtual IGameService {
public:
    // The popup to load with a machine; empty while no prompt is due.
    virtual std::string BigWinPromptAssetId() const = 0;
    // False when this is not the time to ask.
    virtual bool Ask(Delegate<void()> onAnswered) = 0;
};

}
