#pragma once

#include <vector>

namespace Com::Velquor::Cook {

// Where the sprites of a bundle lie on its atlas pages, in pixels. If the width and height of all sprites are even, they also begin at even
// pixels. Then a page can be scaled to half its size, and no pixel mixes two sprites.
struct AtlasLayout {
    static constexpr int PageSize = 2048;
    static constexpr int Bleed = 4;

    struct Size {
        int width = 0, height = 0;
        bool isApart = false;
    };
    struct Place {
        int page = 0, x = 0, y = 0;
    };

    // Places the sprites on pages. One with `isApart`, or as large as a background, gets a page to itself, so that it takes memory only
    // while it is shown.
    explicit AtlasLayout(const std::vector<Size>& sprites);

    std::vector<Size> pages;
    std::vector<Place> places;
};

}
