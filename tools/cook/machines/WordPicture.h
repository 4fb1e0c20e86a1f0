#pragma once
#include "tools/cook/machines/MachineFile.h"

#include <cmath>

namespace Com::Velquor::Cook {

// In canvas units. x and y are the box's centre.
struct Box {
    double x, y, width, height;
};

inline JsonValue WholePair(double x, double y) { return JsonValue::Array({std::round(x), std::round(y)}); }

// Returns the children of a template that shows a card's pictures, as large as the box allows. The words in the card's "show" or "reels"
// name the pictures (docs/mechanics.md). With `hasHero`, the first one is much larger than the others.
JsonValue PictureOf(const MachineFile& machine, const JsonValue& card, const Box& box, bool hasHero);

}
