#pragma once
#include "engine/core/List.h"

namespace Com::Velquor::Rules {

// The strips of a spin in which some reels carry a stack: such a reel has `stackSize` of `stackedOn(reel)` in front of its strip of
// `stackStrips`, any other its strip of `normalStrips`.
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
