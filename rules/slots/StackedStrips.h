#pragma once
#include "engine/core/List.h"

namespace Com::Velquor::Rules {

// Returns the strips of a spin in which some reels carry a stack of equal symbols. Such a reel starts with `stackSize` times the symbol
// `stackedOn(reel)`, followed by its strip of `stackStrips`. Any other reel has its strip of `normalStrips`.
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
