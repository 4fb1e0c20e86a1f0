#pragma once
#include "engine/render/Pixels.h"

#include <string_view>
#include <vector>

namespace Com::Velquor {

// A part of an atlas page. The cook stores a page as several lossless WebP pictures of equal width, one below the other, so that threads
// can decode them at the same time, and none needs memory for the whole page. Colours are already premultiplied.
struct PageStrip {
    // The strips of an atlas page, from the top. Empty if the bytes aren't such a page. Only the headers are read.
    static std::vector<PageStrip> Of(std::string_view page);

    // The strip's pixels, at half the width and height if `isHalved`. Empty if the strip is damaged. Any thread may call this.
    Pixels Decode(bool isHalved) const;

    std::string_view webp;
    int width = 0, height = 0;
};

}
