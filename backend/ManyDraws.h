#pragma once
#include <algorithm>
#include <cstdint>

namespace Com::Velquor::Server {

// Draws random prizes for `count` things, such as chests, that are opened at once. Calls `draw(times)`, which must draw one prize and count
// it `times` times. Above 10,000 things, several share one prize, as the backend mustn't keep other requests waiting.
template <class Draw> void DrawForEach(std::int64_t count, Draw draw) {
    constexpr std::int64_t MostDraws = 10'000;
    const std::int64_t draws = std::min(count, MostDraws);
    for (std::int64_t i = 0; i < draws; ++i) draw(count / draws + (i < count % draws));
}

}
