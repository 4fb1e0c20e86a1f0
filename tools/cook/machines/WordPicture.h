#pragma once
#include "tools/cook/machines/MachineFile.h"

#include <cmath>

namespace Com::Velquor::Cook {

// In canvas units. x and y are the box's centre.
struct Box {
    double x, y, width, height;
};

inline JsonValue WholePair(double x, double y) { return JsonValue::Array({std::round(x), std::round(y)}); }

// Draws what the rows of words in "show" or "reels" name (docs/mechanics.md), as large as the box allows, and returns the children of a
// template. With `hasHero`, the first picture is much larger than the others.
JsonValue PictureOf(const MachineFile& machine, const JsonValue& card, const Box& box, bool hasHero);

}
