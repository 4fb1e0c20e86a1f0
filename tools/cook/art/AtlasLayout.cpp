/*
 * Packs sprites in rows, from the tallest to the lowest, so that the first sprite of a row sets
 * its height and all later ones fit. `places` keeps the order of the input, and pages are only as
 * large as their content.
 */
#include "tools/cook/art/AtlasLayout.h"

#include <algorithm>
#include <numeric>

namespace Com::Velquor::Cook {

AtlasLayout::AtlasLayout(const std::vector<Size>& sprites) : places(sprites.size()) {
    std::vector<std::size_t> tallestFirst(sprites.size());
    std::iota(tallestFirst.begin(), tallestFirst.end(), 0);
    std::ranges::stable_sort(tallestFirst, std::greater(), [&](std::size_t i) { return sprites[i].height; });

    std::vector<Place> shelves; // for each row of sprites, where the next one goes
    int open = -1;              // the page to which new rows are added
    for (std::size_t i : tallestFirst) {
        int width = sprites[i].width + 2 * Bleed, height = sprites[i].height + 2 * Bleed;
        // The limit is 2048 * 2048 / 4 = 1048576 pixels with bleed: 1500 by 700 gets its own page,
        // 1000 by 1000 doesn't. Such a page has no bleed.
        if (sprites[i].isApart || std::max(width, height) > PageSize || width * height > PageSize * PageSize / 4) {
            places[i] = {int(pages.size()), 0, 0};
            pages.push_back(sprites[i]);
            continue;
        }
        auto shelf = std::ranges::find_if(shelves, [&](const Place& end) { return end.x + width <= PageSize; });
        if (shelf == shelves.end()) {
            // Older pages get no new rows, but their rows still take sprites that fit.
            if (open < 0 || pages[open].height + height > PageSize) {
                open = int(pages.size());
                pages.emplace_back();
            }
            shelf = shelves.insert(shelves.end(), {open, 0, pages[open].height});
            pages[open].height += height;
        }
        places[i] = {shelf->page, shelf->x + Bleed, shelf->y + Bleed};
        shelf->x += width;
        pages[shelf->page].width = std::max(pages[shelf->page].width, shelf->x);
    }
}

}
