#pragma once
#include <algorithm>
#include <cstdint>

namespace Com::Velquor::Server {

// Draws for `count` things that are opened at once: `draw(times)` draws once, for so many of them. If there are very many, several share a
// draw, as the backend serves others, too.
template <class Draw> void DrawForEach(std::int64_t count, Draw draw) {
    constexpr std::int64_t MostDraws = 10'000;
    const std::int64_t draws = std::min(count, MostDraws);
    for (std::int64_t i = 0; i < draws; ++i) draw(count / draws + (i < count % draws));
}

}
