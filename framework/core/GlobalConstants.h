#pragma once
#include "engine/core/Color.h"

namespace Com::Velquor::Pelmont {

// The characters that separate values in settings and rows, and the colours that many features share.
struct GlobalConstants {
    static constexpr char StringSplitDelimiter = '&';
    static constexpr char StringSplitSecondaryDelimiter = '~';
    static constexpr char EqualityStringDelimiter = '=';

    static constexpr Color CorvaneSlotsBlackColor{0.25f, 0.25f, 0.25f, 1};
    static constexpr Color CorvaneSlotsRedColor{1, 0, 0, 1};
    static constexpr Color CorvaneSlotsPurpleColor{0.67f, 0, 1, 1};
    static constexpr Color CorvaneSlotsYellowCurtains{1, 0.8333f, 0, 1};
    static constexpr Color CurrentPlayerHighlightColor{1, 235 / 255.f, 4 / 255.f, 1};
    static constexpr Color CoinEventColor{0, 1, 0, 1};
};

}
