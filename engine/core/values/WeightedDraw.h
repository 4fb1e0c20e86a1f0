#pragma once
#include "engine/core/values/Random.h"

namespace Com::Velquor {

// Draws one of several items by weight in a single loop. Whenever `Takes` returns true, this item replaces the one taken before:
//
//     for (const Wedge& wedge : wedges)
//         if (draw.Takes(wedge.weight)) drawn = &wedge;
class WeightedDraw {
public:
    explicit WeightedDraw(Random& random) : random(random) {}

    bool Takes(double weight) {
        if (weight <= 0) return false;
        sum += weight;
        return random.Chance(weight / sum);
    }

private:
    Random& random;
    double sum = 0;
};

}
