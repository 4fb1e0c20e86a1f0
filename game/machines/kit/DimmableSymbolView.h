#pragma once
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// A symbol that can be dimmed while it doesn't count in a feature. It is bright again once its view has returned to the pool.
class DimmableSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleSymbolDimmer(bool isDimmed);

private:
    bool isDimmable = true;

    FIELDS(DimmableSymbolView, BaseReelSymbolComponent, isDimmable)
};

}
