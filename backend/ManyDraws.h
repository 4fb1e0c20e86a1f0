#pragma once
#include <algorithm>
#include <cstdint>

namespace Com::Velquor::Server {

// Draws the prizes of `count` things that are opened at once. `draw(times)` must draw once and count the result `times` times. Above 10,000
// things, several share one draw, as the backend mustn't keep other requests waiting.
template <class Draw> void DrawForEach(std::int64_t count, Draw draw) {
    constexpr std::int64_t MostDraws = 10'000;
    const std::int64_t draws = std::min(count, MostDraws);
    for (std::int64_t i = 0; i < draws; ++i) draw(count / draws + (i < count % draws));
}

}
