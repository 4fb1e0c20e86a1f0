#pragma once
#include "tools/cook/machines/MachineFile.h"

#include <cmath>

namespace Com::Velquor::Cook {

// In canvas units. x and y are the box's centre.
struct Box {
    double x, y, width, height;
};

inline JsonValue WholePair(double x, double y) { return JsonValue::Array({std::round(x), std::round(y)}); }

// The machine's rules are told on cards, with pictures of symbols. Returns the children of a template that shows a card's pictures, as
// large as the box allows. The card's "show" or "reels" says which pictures (docs/mechanics.md). With `hasHero`, the first one is much
// larger than the others.
JsonValue PictureOf(const MachineFile& machine, const JsonValue& card, const Box& box, bool hasHero);

}
