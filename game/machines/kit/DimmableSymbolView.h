#pragma once
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// A symbol that may be one of those which count for nothing in a feature, and then turns pale. Its pool takes that back.
class DimmableSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleSymbolDimmer(bool isDimmed);

private:
    bool isDimmable = true;

    FIELDS(DimmableSymbolView, BaseReelSymbolComponent, isDimmable)
};

}
