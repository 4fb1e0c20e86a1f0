#pragma once
#include "tools/cook/machines/MachineFile.h"

#include <cmath>

namespace Com::Velquor::Cook {

// Around its centre, in canvas units.
struct Box {
    double x, y, width, height;
};

inline JsonValue WholePair(double x, double y) { return JsonValue::Array({std::round(x), std::round(y)}); }

// Lays out what the rows of words at "show" or "reels" name (docs/mechanics.md), as large as the box allows: the children of a template. A
// hero leads its row, much larger than the rest.
JsonValue PictureOf(const MachineFile& machine, const JsonValue& card, const Box& box, bool hasHero);

}
