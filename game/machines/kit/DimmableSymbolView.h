#pragma once
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// A symbol that turns pale if it counts for nothing in a feature. Back in its pool it has its colours again.
class DimmableSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleSymbolDimmer(bool isDimmed);

private:
    bool isDimmable = true;

    FIELDS(DimmableSymbolView, BaseReelSymbolComponent, isDimmable)
};

}
