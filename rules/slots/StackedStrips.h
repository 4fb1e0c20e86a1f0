#pragma once
#include "engine/core/List.h"

namespace Com::Velquor::Rules {

// Returns the symbol strips of all reels for one spin. A reel with a stack begins with the same symbol `stackSize` times, which
// `stackedOn(reel)` returns; then comes the reel's strip of `stackStrips`. The other reels have their strips of `normalStrips`.
template <class Symbol, class StackedOn>
List<List<Symbol>> StackedStrips(const List<bool>& hasStack, const List<List<Symbol>>& normalStrips, const List<List<Symbol>>& stackStrips,
                                 int stackSize, StackedOn stackedOn) {
    List<List<Symbol>> strips;
    for (int reel = 0; reel < hasStack.Count(); ++reel) {
        List<Symbol>& strip = strips.Add();
        if (hasStack[reel]) strip = List<Symbol>::Filled(std::max(stackSize, 0), stackedOn(reel));
        strip.AddRange((hasStack[reel] ? stackStrips : normalStrips)[reel]);
    }
    return strips;
}

}
