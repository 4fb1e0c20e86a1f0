#pragma once
#include "engine/render/Pixels.h"

#include <string_view>
#include <vector>

namespace Com::Velquor {

// A part of an atlas page, as the cook packs it: a page is a row of WebP pictures without loss, one below the other and equally wide. So
// threads decode it side by side, and none needs room for all of it. Colours are multiplied by their alpha already.
struct PageStrip {
    // The strips from the top; none when the bytes are no page. Only the headers are read.
    static std::vector<PageStrip> Of(std::string_view page);

    // If `isHalved`, the result is half as wide and as high. It is empty when the strip is damaged. Any thread may call this.
    Pixels Decode(bool isHalved) const;

    std::string_view webp;
    int width = 0, height = 0;
};

}
